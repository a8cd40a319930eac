#include "game/run/screens/options/OptionsPanel.h"

#include <fmt/format.h>

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/prefs/TipTracker.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/vfx/hud/RestartForChangesEffect.h"

namespace quillmarn {

namespace {

constexpr size_t LINES_IN_COLUMN = 10;
constexpr float BUTTON_WIDTH = 320, BUTTON_SPACING = 318;

const auto& words() { return LocalizedStrings::getUIStrings("OptionsPanel").TEXT_DICT; }
std::string word(const std::string& id) { return words().contains(id) ? words().at(id) : id; }

} // namespace

// ---- what there is to set

OptionsPanel::OptionsPanel(Deed applyAmbience) {
    addSoundLines(std::move(applyAmbience));
    addDisplayLines();
    addLanguageLine();
    addSwitches(*Settings::gamePrefs, Settings::gameSwitches());
    placeLines();
    addButton("Skip Tips", TipTracker::retireEveryTip, Images::OPTION_QUIT_BUTTON);
}

template <class Line, class... Parts> void OptionsPanel::add(const char* id, Parts... parts) {
    lines.push_back(std::make_unique<Line>(word(id), std::move(parts)...));
}

size_t OptionsPanel::rows() const { return std::max(LINES_IN_COLUMN, (lines.size() + 1) / 2); }

// Places the lines in two columns, the closer the more there are.
void OptionsPanel::placeLines() {
    const size_t rows = this->rows();
    const float height = OptionLine::HEIGHT * float(LINES_IN_COLUMN) / float(rows);
    for (size_t i = 0; i < lines.size(); ++i) {
        lines[i]->hitbox.resize(scaled(OptionLine::WIDTH), scaled(height));
        lines[i]->hitbox.moveCenter(onScreenX(0.5f) + scaled(i < rows ? -300 : 300),
                                    Settings::popupCenterY + scaled(250 - height * float(i % rows)));
    }
}

void OptionsPanel::addVolume(const char* key, float& volume) {
    add<SliderLine>(key, std::ref(volume), [key, &volume] {
        Settings::soundPrefs->writeFloat(key, volume);
        Settings::soundPrefs->save();
        Services::sound->play("UI_CLICK_1"); // a sample of the new volume
    });
}

void OptionsPanel::addSwitches(Prefs& store, std::span<const Switch> switches, Deed apply) {
    for (const Switch& option : switches) {
        if (option.line == Switch::NONE) continue;
        const auto isTicked = [&store, &option] {
            return Settings::isChosen(store, option) != (option.line == Switch::INVERTED);
        };
        add<ToggleLine>(option.key, isTicked, [this, &store, &option, apply] {
            Settings::flip(store, option);
            if (option.line == Switch::FOR_NEXT_START) askForRestart();
            if (apply) apply();
        });
    }
}

void OptionsPanel::addSoundLines(Deed applyAmbience) {
    addVolume("Master Volume", Settings::masterVolume);
    addVolume("Music Volume", Settings::musicVolume);
    addVolume("Sound Volume", Settings::soundVolume);
    addSwitches(*Settings::soundPrefs, Settings::soundSwitches(), std::move(applyAmbience));
}

void OptionsPanel::addDisplayLines() {
    enum { WINDOW, BORDERLESS, FULL_SCREEN };
    const auto mode = [] {
        return Settings::isWindowedFullscreen ? BORDERLESS : Settings::isFullscreen ? FULL_SCREEN : WINDOW;
    };
    add<ChoiceLine>("Display", std::vector{word("Window"), word("Borderless"), word("Full Screen")}, mode,
                    [this](int chosen) {
                        Settings::isWindowedFullscreen = chosen == BORDERLESS;
                        Settings::isFullscreen = chosen == FULL_SCREEN;
                        Settings::saveDisplayConfig();
                        askForRestart();
                    });

    std::vector<std::string> sizes;
    for (const auto [width, height] : Settings::displayOptions)
        sizes.push_back(fmt::format("{} x {}", width, height));
    const auto size = [] {
        return Settings::isWindowedFullscreen ? ChoiceLine::NO_CHOICE : Settings::displayIndex;
    };
    add<ChoiceLine>("Size", sizes, size, [this](int chosen) {
        Settings::chooseDisplayOption(chosen);
        askForRestart();
    });

    const auto isFast = [] { return Settings::maxFps <= 0 || Settings::maxFps >= 60; };
    add<ChoiceLine>("Frame Limit", std::vector<std::string>{"30", "60"}, isFast, [this](int chosen) {
        Settings::maxFps = chosen == 0 ? 30 : 60;
        Settings::saveDisplayConfig();
        askForRestart();
    });

    const auto isSynced = [] { return Settings::isVsync; };
    add<ToggleLine>("Vertical Sync", isSynced, [] {
        engine::Engine::graphics->setVerticalSync(Settings::isVsync = !Settings::isVsync);
        Settings::saveDisplayConfig();
    });
}

void OptionsPanel::addLanguageLine() {
    std::vector<GameLanguage> languages;
    std::vector<std::string> names;
    for (int number = 0; number < int(GameLanguage::WWW); ++number) {
        const char* const code = Settings::languageName(GameLanguage(number));
        if (!LocalizedStrings::hasTexts(code)) continue;
        languages.push_back(GameLanguage(number));
        names.push_back(word(code));
    }
    const auto current = [languages] { // English stands in for a language without texts
        return int(size_t(std::ranges::find(languages, Settings::language) - languages.begin()) %
                   languages.size());
    };
    add<ChoiceLine>("Language", names, current, [this, languages](int chosen) {
        Settings::setLanguage(languages[size_t(chosen)], false);
        Settings::gamePrefs->save();
        askForRestart();
    });
}

void OptionsPanel::addButton(const std::string& id, Deed deed, const TextureRef& picture,
                             ConfirmPopup::Weight weight) {
    Action action{
        Button({.width = BUTTON_WIDTH, .labelSize = 0.82f, .picture = &picture, .isShown = true}, word(id)),
        deed, nullptr, id};
    if (words().contains(id + "?"))
        action.question = std::make_unique<ConfirmPopup>(word(id), word(id + "?"), std::move(deed), weight);
    actions.push_back(std::move(action));
    for (float place = -float(actions.size() - 1) / 2; Action & each : actions)
        each.button.moveTo(onScreenX(0.5f) + scaled(BUTTON_SPACING * place++),
                           Settings::popupCenterY - scaled(430));
}

void OptionsPanel::askForRestart() { notices = {make<RestartForChangesEffect>()}; }

// ---- a frame

bool OptionsPanel::isAsking() const {
    return std::ranges::any_of(actions,
                               [](const Action& each) { return each.question && each.question->shown; });
}

void OptionsPanel::update() {
    updateEffects(notices);
    for (Action& action : actions)
        if (action.question && action.question->update()) return;
    const int before = focus;
    updateFocus();
    // The press that leads to a line does not change it.
    for (int index = 0; const auto& line : lines) line->update(focus == index++ && focus == before);
    for (Action& action : actions) {
        const bool isPressed =
            action.button.update() || (action.button.hitbox.hovered && takePress(Pad::select));
        if (isPressed) return action.question ? action.question->show() : action.deed();
    }
}

// Up and down lead through all lines and buttons. Left and right change a line, cross to the other column if
// the line has no use for them, or lead along the buttons.
void OptionsPanel::updateFocus() {
    const int firstButton = int(lines.size()), count = firstButton + int(actions.size());
    focus = stepFocus(focus, {.count = count});
    if (focus == NO_FOCUS) return;
    if (focus >= firstButton)
        focus = std::clamp(focus + stepSideways(), firstButton, count - 1);
    else if (stepSideways() != 0 && !lines[size_t(focus)]->takesSideways())
        focus = focus < int(rows()) ? std::min(focus + int(rows()), firstButton - 1) : focus - int(rows());
    pointAt(focus < firstButton ? lines[size_t(focus)]->hitbox
                                : actions[size_t(focus - firstButton)].button.hitbox);
}

void OptionsPanel::render(SpriteBatch& batch) {
    renderSheet(batch, word("Title"));
    for (const auto& line : lines) line->render(batch);
    for (const Action& action : actions) {
        action.button.render(batch);
        drawFocusCorners(batch, action.button.hitbox);
    }
    renderEffects(batch, notices, false);
    for (const Action& action : actions)
        if (action.question) action.question->render(batch);
}

} // namespace quillmarn
