#pragma once
// The profile of a game that a test plays: when it is there, and what its player has seen already.

namespace support {

class GameDriver;

// Through the splash, until the profile is loaded. No tip interrupts from then on.
void waitForProfile(GameDriver& driver);

// Whoever has not met an act's bosses yet meets them in a fixed order, whatever the seed.
void meetEveryBoss();

} // namespace support
