#pragma once

namespace quillmarn {

class EndTurnButton {
public:
    void enableButton();
    void disableButton();
    void pressEndTurn(bool fromPlayer); // queues the end of the turn

    bool isEnabled = false;
    bool isGlowing = false; // nothing is left to play
};

} // namespace quillmarn
