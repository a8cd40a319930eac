#pragma once
// The profile of a game that a test plays: when it is there, and what its player has seen already.

namespace support {

class GameDriver;

// Gets past the splash and waits until the profile is loaded. No tip interrupts from then on.
void waitForProfile(GameDriver& driver);

// Marks every boss as met. A player meets those who are still new in a fixed order, whatever the seed.
void meetEveryBoss();

} // namespace support
