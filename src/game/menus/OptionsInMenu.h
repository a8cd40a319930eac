#pragma once
// The pages of settings, in the title menu.
#include <memory>

#include "game/menus/MenuScreen.h"
#include "game/run/screens/options/OptionsPage.h"

namespace quillmarn {

class OptionsInMenu final : public MenuScreen {
public:
    static std::unique_ptr<MenuScreen> ofGame();
    static std::unique_ptr<MenuScreen> ofControls();

    explicit OptionsInMenu(std::unique_ptr<OptionsPage> (*makePage)()) : makePage(makePage) {}
    void open() override;
    void update() override;
    void render(SpriteBatch& batch) override;

    std::unique_ptr<OptionsPage> page;

private:
    std::unique_ptr<OptionsPage> (*const makePage)();
};

} // namespace quillmarn
