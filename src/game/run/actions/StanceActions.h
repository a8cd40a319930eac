#pragma once
#include <string>

#include "game/run/actions/AbstractGameAction.h"

namespace quillmarn {

// Puts the player into the stance "Calm", "Wrath", "Divinity" or "Neutral".
class ChangeStanceAction final : public AbstractGameAction {
public:
    explicit ChangeStanceAction(std::string stanceId);

private:
    void act() override;

    const std::string stanceId;
};

} // namespace quillmarn
