#pragma once
// A page of settings, shown over a run.
#include <memory>

#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/RunScreen.h"
#include "game/run/screens/options/OptionsPage.h"

namespace quillmarn {

class OptionsScreen : public RunScreen {
public:
    void reopen() override;
    void onClose() override;
    void update() override;
    void render(SpriteBatch& batch) override { page->render(batch); }

    std::unique_ptr<OptionsPage> page;

protected:
    void openAs(CurrentScreen id);

private:
    virtual std::unique_ptr<OptionsPage> makePage() const = 0;
};

// The settings, with the ways out of the run.
class SettingsScreen final : public OptionsScreen {
public:
    void open() { openAs(CurrentScreen::SETTINGS); }

private:
    std::unique_ptr<OptionsPage> makePage() const override;
};

// The page of keys and buttons. It takes the place of SettingsScreen, and leads back there.
class InputSettingsScreen final : public OptionsScreen {
public:
    void open() { openAs(CurrentScreen::INPUT_SETTINGS); }
    void cancel() override;
    void onClose() override;

private:
    std::unique_ptr<OptionsPage> makePage() const override;
};

} // namespace quillmarn
