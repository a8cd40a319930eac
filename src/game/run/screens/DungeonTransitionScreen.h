#pragma once
// Shows the name of the coming act, in the dark before it begins.
#include <string>

#include "game/base/widgets/Screen.h"

namespace quillmarn {

class DungeonTransitionScreen final : public Screen {
public:
    explicit DungeonTransitionScreen(const std::string& actId); // tells the dungeon the act's name and number
    void update() override;
    void render(SpriteBatch& batch) override;

    bool isComplete = false;

private:
    float progress = 0;
};

} // namespace quillmarn
