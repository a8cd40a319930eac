#pragma once

namespace bundle {

class Workshop;

/// Every effect of assets/sounds.txt and every piece of assets/music.txt. Complains of each sound and piece
/// that the game asks for and nobody wrote.
void makeSounds(Workshop& workshop);

} // namespace bundle
