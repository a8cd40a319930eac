#pragma once
// Where the seed of the next run is typed. An empty one leaves it to chance.
#include "game/menus/TextPopup.h"

namespace quillmarn {

class SeedPanel final : public TextPopup {
public:
    SeedPanel();
    void open();
    void render(SpriteBatch& batch) override;

private:
    std::string filtered(std::string_view typed) const override;
    bool isForSeed() const override { return true; }
};

} // namespace quillmarn
