#include "game/menus/OptionsInMenu.h"

#include "game/QuillmarnGame.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/screens/options/InputSettingsPanel.h"
#include "game/run/screens/options/OptionsPanel.h"

namespace quillmarn {

std::unique_ptr<MenuScreen> OptionsInMenu::ofGame() {
    return std::make_unique<OptionsInMenu>([]() -> std::unique_ptr<OptionsPage> {
        auto panel =
            std::make_unique<OptionsPanel>([] { QuillmarnGame::mainMenuScreen->applyAmbienceSetting(); });
        panel->addButton(
            "Quit", [] { engine::Engine::app->requestExit(); }, ImageMaster::OPTION_ABANDON);
        return panel;
    });
}

std::unique_ptr<MenuScreen> OptionsInMenu::ofControls() {
    return std::make_unique<OptionsInMenu>(
        []() -> std::unique_ptr<OptionsPage> { return std::make_unique<InputSettingsPanel>(); });
}

void OptionsInMenu::open() {
    MenuScreen::open();
    page = makePage();
}

void OptionsInMenu::update() {
    cancelButton.isHidden = page->isAsking();
    page->update();
    if (updateCancelButton()) AsyncSaver::flush();
}

void OptionsInMenu::render(SpriteBatch& batch) {
    cancelButton.render(batch);
    page->render(batch);
}

} // namespace quillmarn
