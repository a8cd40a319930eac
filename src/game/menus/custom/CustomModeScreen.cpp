#include "game/menus/custom/CustomModeScreen.h"

#include "game/QuillmarnGame.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/buttonParts.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/daily/CustomTrial.h"
#include "game/run/daily/SeedHelper.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/unlock/CharStat.h"
#include "game/run/unlock/UnlockTracker.h"

namespace quillmarn {

namespace {

// Other ways to play, gifts and hardships, each in its colour.
const std::pair<char, std::vector<std::string>> MOD_GROUPS[] = {
    {'b',
     {"Daily Mods", "Draft", "SealedDeck", "The Ending", "Endless", "Blight Chests", "Hoarder", "Insanity",
      "Chimera", "Praise Snecko", "Shiny", "Specialized", "Vintage", "ControlledChaos", "Inception"}},
    {'g',
     {"Allstar", "Diverse", "Red Cards", "Green Cards", "Blue Cards", "Purple Cards", "Colorless Cards",
      "Heirloom", "Time Dilation", "Flight", "My True Form"}},
    {'r',
     {"DeadlyEvents", "Binary", "One Hit Wonder", "Cursed Run", "Elite Swarm", "Lethality", "Midas",
      "Night Terrors", "Terminal", "Uncertain Future", "Starter Deck"}}};

bool isOffered(std::string_view id) {
    if (id == "The Ending") return UnlockTracker::hasAchievement("THE_ENDING");
    return id != "Purple Cards" || !UnlockTracker::characterIsLocked("Vuzudiz");
}

// From the top of the page.
constexpr float TITLE_Y = 100, CHARACTER_Y = 290, ASCENSION_Y = 510, SEED_Y = 678, MODIFIERS_Y = 805;

enum Text { TITLE, NOT_COUNTED, CLIMBER, ASCENSION_HEADER, SEED_HEADER, RULES };
const Texts& texts() { return LocalizedStrings::getUIStrings("CustomModeScreen").TEXT; }
const Texts& sharedTexts() { return LocalizedStrings::getUIStrings("CharacterSelectScreen").TEXT; }

float fromLeft(float x) { return onScreenX(0.5f) + scaled(x - 600); }

Button arrow(const TextureRef& picture) {
    return Button({.width = 72, .height = 72, .picture = &picture, .isShown = true});
}

void playSoundOf(PlayerClass climber) {
    Services::sound->playWithPitchOffset(CharacterRow::of(climber).selectionSound, around(0.2f));
}

bool takeWithClick(CInputAction& key) {
    if (!takePress(key)) return false;
    Services::sound->playWithPitchOffset("UI_CLICK_1", -0.1f);
    return true;
}

// Never true with keys: none presses `pageLeft`, and the one for `pageRight` belongs to the exhaust pile.
bool takeShoulderButton(CInputAction& button) {
    return !CInputHelper::isPlayedWithKeys() && takeWithClick(button);
}

} // namespace

CustomModeScreen::CustomModeScreen()
    : ascensionBox({.width = 240, .height = 64, .isShown = true}, sharedTexts()[6]),
      lower(arrow(Images::CHAR_SELECT_TINY_LEFT_ARROW)), raise(arrow(Images::CHAR_SELECT_TINY_RIGHT_ARROW)),
      seedButton({.isShown = true}, sharedTexts()[13]), confirmButton(sharedTexts()[1]),
      scroller(
          {.from = onScreenY(1), .to = 0},
          ScrollBar(onScreenX(1) - scaled(177), onScreenY(0.5f) + scaled(100), onScreenY(1) - scaled(400))) {
    for (const auto& character : CurrentRun::characterManager->allCharacters())
        options.emplace_back(*character);
    for (const auto& [color, ids] : MOD_GROUPS)
        for (const std::string& id : ids)
            if (isOffered(id)) modList.emplace_back(id, color);
    for (CustomMod& mod : modList) mod.nameExcluded(modList);
}

void CustomModeScreen::open() {
    MenuScreen::open();
    confirmButton.showButton();
    if (!std::exchange(wasOpened, true)) playSoundOf(chosen);
    SeedHelper::applySeedText("");
    focus = NO_FOCUS;
    scroller.jumpTo(0);
    layOut();
}

float CustomModeScreen::layOut() {
    const auto place = [&](Button& button, float x, float y) {
        button.moveTo(fromLeft(x), scroller.onScreen(scaled(y)));
    };
    for (auto& option : options) place(option, 75 + 190 * float(option.character), CHARACTER_Y);
    place(ascensionBox, 115, ASCENSION_Y);
    place(lower, 290, ASCENSION_Y);
    place(raise, 490, ASCENSION_Y);
    place(seedButton, 155, SEED_Y);
    float length = scaled(MODIFIERS_Y);
    for (CustomMod& mod : modList) {
        mod.placeAt(fromLeft(0), scroller.onScreen(length));
        length += mod.hitbox.height;
    }
    return length + scaled(100);
}

// ---- a frame

void CustomModeScreen::update() {
    if (seedPanel.update() || updateCancelButton()) return;
    if (confirmButton.update()) return embark();
    scroller.update(layOut());
    layOut();
    updateFocus();
    updateCharacters();
    updateAscension();
    updateMods();
    if (isPressed(seedButton, focus == SEED)) seedPanel.open();
}

void CustomModeScreen::updateFocus() {
    focus = stepFocus(focus, {.count = MODIFIERS + int(modList.size()), .wraps = false});
    if (focus == NO_FOCUS) return;
    const int climbers = int(options.size());
    if (focus == CHARACTER)
        focusedCharacter = stepFocus(focusedCharacter, {.count = climbers, .columns = climbers});
    const Hitbox& box = focus == CHARACTER   ? options[size_t(focusedCharacter)].hitbox
                        : focus == ASCENSION ? ascensionBox.hitbox
                        : focus == SEED      ? seedButton.hitbox
                                             : modList[size_t(focus - MODIFIERS)].hitbox;
    pointAt(box);
    const float middle = scroller.offset() + onScreenY(1) - box.cY; // what is near the focus is in sight too
    scroller.reveal(middle - scaled(300), middle + scaled(300));
}

bool CustomModeScreen::isPressed(Button& button, bool hasFocus) {
    return (button.update() && !scroller.isDrag()) || (hasFocus && takeWithClick(Pad::select));
}

void CustomModeScreen::updateCharacters() {
    for (CustomModeCharacterButton& option : options) {
        const bool hasFocus = focus == CHARACTER && focusedCharacter == int(option.character);
        if (!isPressed(option, hasFocus) || option.locked || option.character == chosen) continue;
        chosen = option.character;
        playSoundOf(chosen);
    }
}

void CustomModeScreen::updateAscension() {
    const bool hasFocus = focus == ASCENSION;
    if (isPressed(ascensionBox, hasFocus) || takeWithClick(Pad::view)) {
        isAscensionMode = !isAscensionMode;
        ascensionLevel = std::max(ascensionLevel, 1);
    }
    int step = hasFocus ? stepSideways() : 0;
    if (isPressed(lower, false) || takeShoulderButton(Pad::pageLeft)) step = -1;
    if (isPressed(raise, false) || takeShoulderButton(Pad::pageRight)) step = 1;
    if (step < 0) ascensionLevel = ascensionLevel > 1 ? ascensionLevel - 1 : HIGHEST_ASCENSION;
    if (step > 0) ascensionLevel = ascensionLevel % HIGHEST_ASCENSION + 1, isAscensionMode = true;
}

void CustomModeScreen::updateMods() {
    for (int line = MODIFIERS; CustomMod & mod : modList) {
        if (!isPressed(mod, focus == line++)) continue;
        mod.selected = !mod.selected;
        for (CustomMod& other : modList)
            if (mod.selected && mod.excludes(other)) other.selected = false;
    }
}

void CustomModeScreen::embark() {
    AbstractTrial::Ids ticked;
    for (const CustomMod& mod : modList)
        if (mod.selected) ticked.push_back(mod.id);
    CurrentRun::trial = CustomTrial(ticked).forRun();
    CurrentRun::chosenCharacter = chosen;
    AbstractDungeon::ascensionLevel = isAscensionMode ? ascensionLevel : 0;
    if (!Settings::seed) SeedHelper::generateRandomSeed();
    QuillmarnGame::mainMenuScreen->embark();
}

// ---- drawing

void CustomModeScreen::render(SpriteBatch& batch) {
    renderHeaders(batch);
    for (const auto& option : options) option.render(batch, option.character == chosen);
    renderAscension(batch);
    seedButton.render(batch);
    if (Settings::seedSet)
        FontHelper::drawTextLeftMiddle(batch, FontHelper::topPanelInfoFont, SeedHelper::seedDisplayText(),
                                       fromLeft(335), seedButton.hitbox.cY, Settings::BLUE_TEXT_COLOR);
    for (const CustomMod& mod : modList)
        if (mod.hitbox.y < onScreenY(1) && mod.hitbox.y + mod.hitbox.height > 0) mod.render(batch);
    scroller.render(batch);
    cancelButton.render(batch);
    confirmButton.render(batch);
    seedPanel.render(batch);
}

void CustomModeScreen::renderHeaders(SpriteBatch& batch) const {
    const auto draw = [&](BitmapFont& font, Text text, float x, float y, const Color& color) {
        FontHelper::drawTextLeftMiddle(batch, font, texts()[text], x, scroller.onScreen(scaled(y)), color);
    };
    const float titleWidth = FontHelper::measureTextWidth(FontHelper::charTitleFont, texts()[TITLE]);
    draw(FontHelper::charTitleFont, TITLE, fromLeft(0), TITLE_Y, Settings::GOLD_COLOR);
    draw(FontHelper::tipBodyFont, NOT_COUNTED, fromLeft(30) + titleWidth, TITLE_Y + 8,
         Settings::RED_TEXT_COLOR);
    constexpr std::pair<Text, float> HEADERS[] = {{CLIMBER, CHARACTER_Y - 105},
                                                  {ASCENSION_HEADER, ASCENSION_Y - 65},
                                                  {SEED_HEADER, SEED_Y - 84},
                                                  {RULES, MODIFIERS_Y - 35}};
    for (const auto& [text, y] : HEADERS)
        draw(FontHelper::panelNameFont, text, fromLeft(0), y, Settings::GOLD_COLOR);
}

void CustomModeScreen::renderAscension(SpriteBatch& batch) const {
    const float y = lower.hitbox.cY;
    ascensionBox.render(batch, isAscensionMode);
    lower.render(batch);
    raise.render(batch);
    FontHelper::drawTextCentered(batch, FontHelper::topPanelInfoFont,
                                 fillIn(sharedTexts()[7], {{"n", ascensionLevel}}), fromLeft(390), y,
                                 isAscensionMode ? Settings::BLUE_TEXT_COLOR : Color::GRAY);
    drawButtonKey(batch, Pad::view, fromLeft(-50), y, 0.8f);
    if (!CInputHelper::isPlayedWithKeys()) {
        drawButtonKey(batch, Pad::pageLeft, lower.hitbox.cX, y - scaled(46), 0.7f);
        drawButtonKey(batch, Pad::pageRight, raise.hitbox.cX, y - scaled(46), 0.7f);
    }
    if (ascensionLevel == 0) return;
    FontHelper::drawTextLeftMiddle(
        batch, FontHelper::tipBodyFont,
        LocalizedStrings::getUIStrings("AscensionModeDescriptions").TEXT[size_t(ascensionLevel - 1)],
        fromLeft(550), y, isAscensionMode ? Settings::CREAM_COLOR : Color::GRAY);
}

} // namespace quillmarn
