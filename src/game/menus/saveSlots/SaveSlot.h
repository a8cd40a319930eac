#pragma once
// A row of the save-slot screen, as "KDRSaveSlots" has it.
#include <string>

#include "game/base/widgets/Button.h"

namespace quillmarn {

class SaveSlot {
public:
    enum class Wish : int8_t { NONE, PLAY, RENAME, DELETE };

    explicit SaveSlot(int index);
    Wish update();
    void render(SpriteBatch& batch, float alpha) const;

    std::string getName() const;
    void setName(const std::string& name) const; // also saves the name
    bool isEmpty() const { return getName().empty(); }

    const int index;
    Hitbox slotHb;
    Button renameButton, deleteButton;

private:
    std::string key(const char* name) const;
    void renderFilled(SpriteBatch& batch, float alpha) const;
};

} // namespace quillmarn
