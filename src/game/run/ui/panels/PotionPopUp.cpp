#include "game/run/ui/panels/PotionPopUp.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/GameCursor.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/actions/common/PileActions.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/powers/MarkerPowers.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "platform/host/TouchScreen.h"

namespace quillmarn {

namespace {

using Pad = CInputActionSet;

// No monster can be aimed at while a screen covers the fight.
bool canAim(const AbstractPotion& potion) { return !potion.targetRequired || !AbstractDungeon::isScreenUp; }

// No potion can be used while an event asks for one.
bool mayUse(const AbstractPotion& potion) {
    return potion.isUsableNow() && potion.canDiscard() && canAim(potion);
}

// Why a potion cannot be used or thrown away. What the potion itself rules out stands in its own text.
const std::string& refusalOf(const AbstractPotion& potion) {
    const Texts& texts = LocalizedStrings::getTutorialStrings("Potion Panel Tip").TEXT;
    if (!potion.canDiscard()) return texts[5];
    if (potion.row.worksByItself) return potion.description;
    if (!AbstractDungeon::inCombat()) return texts[3];
    const GameActionManager& actions = *AbstractDungeon::actionManager;
    if (actions.turnHasEnded || (potion.row.isForThisTurn && actions.isHandPutAway)) return texts[4];
    return canAim(potion) ? potion.description : texts[6];
}

bool isPressed(Hitbox& button) {
    const bool isTapped = std::exchange(button.clicked, false) && !InputHelper::hasRested();
    if (!isTapped && !(button.hovered && Pad::select.wasJustPressed())) return false;
    Pad::select.clearPress();
    return true;
}

// The smoke bomb does not work between two foes. The climber says so.
void explainRefusal(const AbstractPotion& potion) {
    const MonsterGroup* group = AbstractDungeon::monstersInRoom();
    if (potion.potionId != "SmokeBomb" || !group) return;
    if (std::ranges::any_of(group->monsters,
                            [](const Ref<AbstractMonster>& it) { return it->holds<BackAttackPower>(); }))
        AbstractDungeon::player->think(LocalizedStrings::getPotionStrings("SmokeBomb").DESCRIPTIONS[1]);
}

} // namespace

PotionPopUp::PotionPopUp()
    : useButton(scaled(312), scaled(126), Hitbox::Guard::NONE), discardButton(scaled(312), scaled(126)) {}
PotionPopUp::~PotionPopUp() = default;

void PotionPopUp::open(Ref<AbstractPotion> chosen) {
    stopAiming(); // another potion may have been aiming
    potion = std::move(chosen);
    x = potion->posX;
    y = onScreenY(1) - scaled(230);
    useGlow = discardGlow = 0;
    isHidden = false;
    useButton.moveCenter(x, y + scaled(67));
    discardButton.moveCenter(x, y - scaled(65));
    for (Hitbox* button : {&useButton, &discardButton}) button->clickStarted = button->clicked = false;
}

void PotionPopUp::update() {
    if (!isHidden && (takePress(Pad::cancel) || InputHelper::justClickedRight)) {
        isHidden = true;
    } else if (!isHidden) {
        if (Settings::isControllerMode) updateController();
        useButton.update();
        discardButton.update();
        updateButtons();
    } else if (targetMode) {
        if (Settings::isControllerMode) moveCursorToNextTarget();
        updateTarget();
    }
}

// ---- the two buttons

// Starts at the upper button, even a grey one: a second press must not throw the potion away.
void PotionPopUp::updateController() {
    const bool moves = CInputHelper::upPressed() || CInputHelper::downPressed();
    if (!moves && (useButton.hovered || discardButton.hovered)) return;
    CInputHelper::moveCursorToHitbox(useButton.hovered ? &discardButton : &useButton);
}

void PotionPopUp::updateButtons() {
    if (std::exchange(InputHelper::justClickedLeft, false)) {
        useButton.clickStarted = useButton.hovered;
        discardButton.clickStarted = !useButton.hovered && discardButton.hovered;
        isHidden = !useButton.hovered && !discardButton.hovered;
    }
    if (isPressed(useButton)) {
        pressUse();
    } else if (isPressed(discardButton) && potion->canDiscard()) {
        Services::sound->play("POTION_DROP_2");
        AbstractDungeon::player->emptyPotionSlot(potion.get());
        isHidden = true;
    }
}

void PotionPopUp::pressUse() {
    if (!mayUse(*potion)) return explainRefusal(*potion);
    isHidden = true;
    if (potion->targetRequired) {
        targetMode = startsAiming = GameCursor::hidden = true;
        hoveredMonster = nullptr;
        arrow.startAt(potion->posX, potion->posY);
        return;
    }
    Services::sound->play("POTION_1");
    use(nullptr);
}

void PotionPopUp::use(AbstractCreature* target) {
    AbstractPlayer& player = *AbstractDungeon::player;
    CurrentRun::metricData->potions_floor_usage.push_back(AbstractDungeon::floorNum);
    potion->applyPotionEffect(target);
    if (target && AbstractDungeon::inCombat()) queueLast<HandCheckAction>();
    walk(player.relics, [](AbstractRelic& relic) { relic.reactToPotionUsed(); });
    player.emptyPotionSlot(potion.get());
}

// ---- aiming

void PotionPopUp::stopAiming() {
    targetMode = GameCursor::hidden = false;
    hoveredMonster = nullptr;
}

void PotionPopUp::moveCursorToNextTarget() {
    const int step =
        std::exchange(startsAiming, false) + CInputHelper::rightPressed() - CInputHelper::leftPressed();
    if (step == 0) return;
    const AbstractMonster* const next = AbstractDungeon::monstersInRoom()->targetBeside(hoveredMonster, step);
    if (next) CInputHelper::moveCursorToHitbox(&next->hitbox);
}

void PotionPopUp::updateTarget() {
    AbstractPlayer& player = *AbstractDungeon::player;
    const float pointerY = float(InputHelper::mY);
    const bool leavesField = pointerY > onScreenY(1) - scaled(80) || pointerY < scaled(140);
    if (InputHelper::justClickedRight || leavesField || player.isDraggingCard || takePress(Pad::cancel) ||
        !mayUse(*potion))
        return stopAiming();

    hoveredMonster =
        AbstractDungeon::monstersInRoom()->targetAtPointer(HandInput::FIGHT_BOTTOM * Settings::scale);
    const bool clicked = std::exchange(InputHelper::justClickedLeft, false);
    if ((!takePress(Pad::select) && !clicked) || !hoveredMonster) return;
    player.turnTo(*hoveredMonster);
    use(hoveredMonster);
    stopAiming();
    if (platform::TouchScreen::isFinger) InputHelper::moveCursorAside(); // its tips would hide its neighbour
}

// ---- drawing

void PotionPopUp::render(SpriteBatch& batch) {
    if (!isHidden) drawMenu(batch);
    if (!targetMode) return;
    if (hoveredMonster) hoveredMonster->drawTargetReticle(batch);
    arrow.draw(batch, potion->posX, potion->posY - scaled(40), hoveredMonster);
}

void PotionPopUp::drawMenu(SpriteBatch& batch) {
    const Texts& labels = LocalizedStrings::getUIStrings("PotionPopUp").TEXT;
    const TutorialStrings& tips = LocalizedStrings::getTutorialStrings("Potion Panel Tip");
    batch.setTint(Color::WHITE);
    drawCentered(batch, Images::POTION_POP_UP_BG, x, y, scaled(1));
    const auto glow = [&](const Hitbox& button, float& alpha, const TextureRef& picture, const Color& color) {
        alpha = button.hovered ? 0.5f : MathHelper::easeFade(alpha, 0);
        batch.setTint(withAlpha(color, alpha));
        drawGlowing(batch, [&] { drawCentered(batch, picture, x, y, scaled(1)); });
    };
    glow(useButton, useGlow, Images::POTION_POP_UP_TOP, {0.5f, 0.9f, 1, 0});
    glow(discardButton, discardGlow, Images::POTION_POP_UP_BOT, {1, 0.4f, 0.3f, 0});

    const int use = potion->isThrown ? 0 : 1, discard = 2;
    const auto label = [&](int text, const Hitbox& button, bool isPossible, const Color& color) {
        FontHelper::drawTextCentered(batch, FontHelper::buttonLabelFont, labels[text], x, button.cY,
                                     isPossible ? color : Color::GRAY);
        button.render(batch);
    };
    const bool isUsable = mayUse(*potion), isFree = potion->canDiscard();
    label(use, useButton, isUsable, Settings::CREAM_COLOR);
    label(discard, discardButton, isFree, Settings::RED_TEXT_COLOR);

    if (!useButton.hovered && !discardButton.hovered)
        return TipHelper::queuePowerTips(x + scaled(180), y + scaled(70), potion->tips);
    const int button = useButton.hovered ? use : discard;
    const bool isPossible = useButton.hovered ? isUsable : isFree;
    TipHelper::queuePowerTips(x + scaled(174), y + scaled(20),
                              {{tips.LABEL[button], isPossible ? tips.TEXT[button] : refusalOf(*potion)}});
}

} // namespace quillmarn
