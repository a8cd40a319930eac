#pragma once

union SDL_Event;

namespace platform {

// Brings typed text into the text box. Letters come from keys, or from an input method, which composes a
// syllable or a word out of several keys before it hands it over.
class Typing {
public:
    static void follow(int pictureHeight);      // on while the text box is open
    static bool handle(const SDL_Event& event); // true if it is meant for nothing else
    static void endFrame();
};

} // namespace platform
