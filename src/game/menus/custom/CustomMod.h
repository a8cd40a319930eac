#pragma once
// What the custom run screen is made of: a line for each rule, and a button for each climber.
#include <string>
#include <vector>

#include "game/base/widgets/Button.h"

namespace quillmarn {

class CustomMod final : public Button {
public:
    CustomMod(std::string id, char color); // `color` is that of the name, a letter of rich text
    void placeAt(float left, float top);
    void render(SpriteBatch& batch) const;
    bool excludes(const CustomMod& other) const;
    void nameExcluded(const std::vector<CustomMod>& offered); // lists in the label which others it excludes

    const std::string id;
    bool selected = false;

private:
    void fitToLabel();
};

class CustomModeCharacterButton final : public Button {
public:
    explicit CustomModeCharacterButton(const AbstractPlayer& character);
    void render(SpriteBatch& batch, bool isSelected) const;

    const PlayerClass character;
    const bool locked;
};

} // namespace quillmarn
