#include "game/run/ui/panels/PilePanel.h"

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/views/PileViewScreens.h"
#include "game/run/ui/DynamicBanner.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/vfx/hud/HudGlowEffects.h"

namespace quillmarn {

namespace {

// Lengths at a screen height of 1080; x counts from the edge of the screen that the panel belongs to.
struct Point {
    float x, y;
};

constexpr float COUNT_FONT_SCALE = 0.72f;
constexpr float ICON_POP = 1.75f, ICON_HOVERED = 1.2f, HITBOX = 120;
constexpr size_t DRAW_GLOWS = 25, DISCARD_GLOWS = 9;
constexpr Color VIOLET{0xEE82EEFF};

AbstractPanel::Position atLeft(Point point) { return {point.x * Settings::scale, point.y * Settings::scale}; }
AbstractPanel::Position atRight(Point point) {
    return {float(Settings::screenWidth) + point.x * Settings::scale, point.y * Settings::scale};
}

} // namespace

struct PilePanel::Look {
    CardGroup AbstractPlayer::*cards;
    AbstractPanel::Position (*place)(Point);
    Point shown, hidden, icon, count, number, buttonSpot, tip;
    const char *tipRecord, *panelRecord;
    const CInputAction* button;
    const TextureRef* picture;
    CurrentScreen screen;
};

const PilePanel::Look& PilePanel::lookOf(Pile pile) {
    static const Look LOOKS[] = {{.cards = &AbstractPlayer::drawPile,
                                  .place = atLeft,
                                  .shown = {0, 0},
                                  .hidden = {-300, -300},
                                  .icon = {76, 74},
                                  .count = {118, 46},
                                  .number = {118, 48},
                                  .buttonSpot = {30, 40},
                                  .tip = {50, 470},
                                  .tipRecord = "Draw Tip",
                                  .panelRecord = "DrawPilePanel",
                                  .button = &CInputActionSet::drawPile,
                                  .picture = &ImageMaster::DECK_BUTTON_BASE,
                                  .screen = CurrentScreen::GAME_DECK_VIEW},
                                 {.cards = &AbstractPlayer::discardPile,
                                  .place = atRight,
                                  .shown = {-256, 0},
                                  .hidden = {0, -300},
                                  .icon = {180, 70},
                                  .count = {134, 46},
                                  .number = {134, 48},
                                  .buttonSpot = {220, 40},
                                  .tip = {1550, 470},
                                  .tipRecord = "Discard Tip",
                                  .panelRecord = "DiscardPilePanel",
                                  .button = &CInputActionSet::discardPile,
                                  .picture = &ImageMaster::DISCARD_BUTTON_BASE,
                                  .screen = CurrentScreen::DISCARD_VIEW},
                                 {.cards = &AbstractPlayer::exhaustPile,
                                  .place = atRight,
                                  .shown = {-70, 184},
                                  .hidden = {100, 184},
                                  .icon = {},
                                  .count = {0, 0},
                                  .number = {0, 2},
                                  .buttonSpot = {34, -42},
                                  .tip = {1550, 450},
                                  .tipRecord = "Exhaust Tip",
                                  .panelRecord = nullptr,
                                  .button = &CInputActionSet::pageRight,
                                  .picture = nullptr,
                                  .screen = CurrentScreen::EXHAUST_VIEW}};
    return LOOKS[int(pile)];
}

PilePanel::PilePanel(Pile newPile, AbstractPlayer& newPlayer)
    : AbstractPanel(lookOf(newPile).place(lookOf(newPile).shown),
                    lookOf(newPile).place(lookOf(newPile).hidden), newPile != Pile::EXHAUST),
      hitbox(HITBOX * Settings::scale, HITBOX * Settings::scale), pile(newPile), look(lookOf(newPile)),
      player(newPlayer), cards(player.*look.cards) {}

PilePanel::~PilePanel() = default;

void PilePanel::popIcon() { iconScale = ICON_POP; }

// ---- update

void PilePanel::update() {
    AbstractPanel::update();
    updateGlow();
    if (isHidden || (pile == Pile::EXHAUST && cards.isEmpty())) {
        hitbox.unhover();
        return;
    }
    if (pile == Pile::EXHAUST)
        hitbox.moveCenter(currentX, currentY);
    else
        hitbox.moveCorner(pile == Pile::DRAW ? 0 : float(Settings::screenWidth) - hitbox.width, 0);
    hitbox.update();
    if (pile == Pile::EXHAUST) smoulder();
    iconScale = MathHelper::easeHoverScale(iconScale, hitbox.hovered ? ICON_HOVERED : 1);
    updateClicks();
}

void PilePanel::updateGlow() {
    bob.update();
    updateEffects(glowBehind);
    updateEffects(glowInFront);
    if (Settings::disableParticles) return;
    switch (pile) {
    case Pile::DRAW:
        if (glowBehind.size() < DRAW_GLOWS) glowBehind.push_back(make<GameDeckGlowEffect>());
        break;
    case Pile::DISCARD:
        if (glowInFront.size() < DISCARD_GLOWS) glowInFront.push_back(make<DiscardGlowEffect>(true));
        if (glowBehind.size() < DISCARD_GLOWS) glowBehind.push_back(make<DiscardGlowEffect>(false));
        break;
    case Pile::EXHAUST: break;
    }
}

void PilePanel::smoulder() {
    particleTimer -= engine::Engine::graphics->frameDelta();
    if (particleTimer >= 0) return;
    particleTimer = 0.05f;
    show<ExhaustPileParticle>(currentX, currentY);
}

bool PilePanel::isInFight() const {
    const MonsterGroup* group = AbstractDungeon::monstersInRoom();
    return AbstractDungeon::overlayMenu->combatPanelsShown && group && !group->allDeadOrGone() &&
           !player.dead;
}

void PilePanel::updateClicks() {
    using Dungeon = AbstractDungeon;
    const CurrentScreen screen = Dungeon::screen;
    const bool isShown = screen == look.screen;
    const bool canPress = !Dungeon::isScreenUp || isShown || screen == CurrentScreen::HAND_SELECT ||
                          screen == CurrentScreen::CARD_REWARD || PeekButton::isPeeking;
    Dungeon::overlayMenu->hoverActive |= hitbox.hovered && canPress;
    if (hitbox.hovered && canPress && InputHelper::justClickedLeft) hitbox.clickStarted = true;
    // A tap while the last monster falls must not open anything in the next fight.
    const bool wasClicked = std::exchange(hitbox.clicked, false);
    if (!wasClicked && !look.button->wasJustPressed()) return;
    if (isShown) {
        Services::sound->play("DECK_CLOSE");
        Dungeon::closeCurrentScreen();
    } else if (isInFight() && !RunScreens::isOfKind(screen, ScreenRow::ALONE)) {
        openView();
    }
    hitbox.unhover();
}

void PilePanel::openView() {
    using Dungeon = AbstractDungeon;
    InputHelper::justClickedLeft = false;
    if (cards.isEmpty()) return player.think(LocalizedStrings::getUIStrings(look.panelRecord).TEXT[0]);
    Dungeon::dynamicBanner->hide();
    RunScreens::makeWayForView();
    static_cast<PileViewScreen*>(RunScreens::screenOf(look.screen))->open();
}

// ---- drawing

void PilePanel::render(SpriteBatch& batch) {
    if (look.picture)
        renderIcon(batch);
    else if (cards.isEmpty())
        return;

    const float unit = Settings::scale;
    batch.setTint(look.picture ? Color::WHITE : Settings::TWO_THIRDS_BLACK_COLOR);
    drawButtonPicture(batch, ImageMaster::TOP_PANEL_COUNT_CIRCLE, currentX + look.count.x * unit,
                      currentY + look.count.y * unit);
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::cardEnergyFont_L,
                                        std::to_string(cards.cardCount()), currentX + look.number.x * unit,
                                        currentY + look.number.y * unit,
                                        look.picture ? Settings::CREAM_COLOR : VIOLET, COUNT_FONT_SCALE);
    drawButtonKey(batch, *look.button, currentX + look.buttonSpot.x * unit,
                  currentY + look.buttonSpot.y * unit);
    if (isHidden) return;
    hitbox.render(batch);
    if (hitbox.hovered && PeekButton::isFightInView() && isInFight()) renderTip();
}

void PilePanel::renderIcon(SpriteBatch& batch) {
    const float unit = Settings::scale, lift = bob.y / 2;
    // The glow of the discard pile is laid out for the whole screen.
    const float glowX = pile == Pile::DISCARD ? currentX - 1664 * unit : currentX;
    for (const auto& glow : glowBehind) glow->renderAt(batch, glowX, currentY + lift);
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, *look.picture, currentX + look.icon.x * unit,
                      currentY + look.icon.y * unit + lift, iconScale);
    for (const auto& glow : glowInFront) glow->renderAt(batch, glowX, currentY + lift);
}

void PilePanel::renderTip() const {
    std::string header = LocalizedStrings::getTutorialStrings(look.tipRecord).LABEL[0];
    if (pile == Pile::EXHAUST) header += " (" + CInputHelper::captionOf(*look.button) + ")";
    TipHelper::renderGenericTip(look.tip.x * (pile == Pile::DRAW ? Settings::scale : Settings::xScale),
                                look.tip.y * Settings::scale, header, tipText());
}

std::string PilePanel::tipText() const {
    const Texts& text = LocalizedStrings::getTutorialStrings(look.tipRecord).TEXT;
    if (pile != Pile::DRAW) return text[0];
    return fillIn(text[player.holdsRelic("Frozen Eye") ? 1 : 0], {{"n", player.nextHandSize()}});
}

} // namespace quillmarn
