// Frame by frame: what the player has is updated, and a controller finds its way from the hand up to the
// creatures, the orbs, the relics and, in the top panel, the potions.
#include <algorithm>

#include "engine/Engine.h"
#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/powers/AbstractPower.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/stances/AbstractStance.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

namespace {

template <class Things> int hoveredIndex(const Things& things) {
    const auto place = std::ranges::find_if(things, [](const auto& thing) { return thing->hitbox.hovered; });
    return place == things.end() ? -1 : int(place - things.begin());
}

int sidewaysStep() { return int(CInputHelper::rightPressed()) - int(CInputHelper::leftPressed()); }
int wrap(int index, size_t count) { return (index + int(count)) % int(count); }

// So that whoever has the focus next does not move on at once.
void clearUpAndDown() {
    using Set = CInputActionSet;
    for (CInputAction* action : {&Set::lsYPositive, &Set::lsYNegative, &Set::dNorth, &Set::dSouth})
        action->clearPress();
}

} // namespace

// ---- frame

void AbstractPlayer::updateOwnedThings() {
    if (cardInUse) cardInUse->frameUpdate();
    limbo.updateAll();
    exhaustPile.updateAll();
    walk(powers, [](AbstractPower& power) { power.tickEachFrame(); });
    for (const auto& orb : orbs) orb->update();
    stance->updateStance();
}

void AbstractPlayer::updateCombatInput() {
    updateControllerFocus();
    hitbox.update();
    healthHitbox.update();
    stepBars();
    scanPowers();
    fadeTargetReticle();
    tint.update();
    if (AbstractDungeon::roomOfCurrentNode()->phase != RoomPhase::EVENT)
        for (const auto& orb : orbs) orb->updateAnimation();
    updateEscape();
}

void AbstractPlayer::updateEscape() {
    if (escapeTimer == 0) return;
    const float delta = engine::Engine::graphics->frameDelta();
    escapeTimer -= delta;
    drawX += delta * (flipX ? -400 : 500) * Settings::scale;
    if (escapeTimer > 0) return;
    escapeTimer = 0;
    flipX = escaping = false;
    AbstractRoom& room = *AbstractDungeon::roomOfCurrentNode();
    if (!room.battleOver) room.endBattle();
}

// ---- a controller's focus

void AbstractPlayer::inspect(const Hitbox& box) {
    if (!inspectMode) releaseCard();
    viewingRelics = false;
    inspectMode = true;
    inspectHitbox = &box;
    CInputHelper::moveCursorToHitbox(&box);
    clearUpAndDown();
}

void AbstractPlayer::updateControllerFocus() {
    if (!Settings::isControllerMode || viewingRelics || AbstractDungeon::isScreenUp ||
        AbstractDungeon::topPanel->hasFocus())
        return;
    const int step = sidewaysStep();
    const bool up = CInputHelper::upPressed(), down = CInputHelper::downPressed();

    std::vector<const Hitbox*> creatures{&hitbox};
    const bool inCombat = AbstractDungeon::inCombat();
    if (inCombat) {
        for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
            if (!monster->isGoneFromFight()) creatures.push_back(&monster->hitbox);
    }

    if (!inspectMode) {
        const bool isOnTheRight = InputHelper::mX > Settings::screenWidth / 2 && creatures.size() > 1;
        if (up && inCombat && !isDraggingCard) inspect(*creatures[isOnTheRight]);
        return;
    }
    if (const int orb = hoveredIndex(orbs); orb >= 0) {
        if (up)
            viewBar();
        else if (down)
            inspect(hitbox);
        else if (step != 0) // the ring runs from right to left
            inspect(orbs[wrap(orb - step, orbs.size())]->hitbox);
    } else if (up) {
        orbs.empty() ? viewBar() : inspect(orbs.front()->hitbox);
    } else if (down) {
        inspectMode = false;
        inspectHitbox = nullptr;
    } else if (step != 0) {
        const auto place = std::ranges::find_if(creatures, [](const Hitbox* box) { return box->hovered; });
        const int start = place == creatures.end() ? (step > 0 ? -1 : 0) : int(place - creatures.begin());
        inspect(*creatures[wrap(start + step, creatures.size())]);
    }
}

// From below, where the blights hang.
void AbstractPlayer::viewBar() { blights.empty() ? viewRelic(0) : viewBlight(0); }

void AbstractPlayer::viewBlight(int index) {
    viewingRelics = true;
    inspectMode = false;
    inspectHitbox = nullptr;
    CInputHelper::moveCursorToHitbox(&blights[index]->hitbox);
    clearUpAndDown();
}

void AbstractPlayer::viewRelic(int index) {
    if (relics.empty()) return;
    const int page = index / AbstractRelic::relicsPerPage();
    if (page != AbstractRelic::relicPage) {
        AbstractRelic::relicPage = page;
        AbstractDungeon::topPanel->layoutRelics();
    }
    viewingRelics = true;
    inspectMode = false;
    inspectHitbox = nullptr;
    CInputHelper::moveCursorToHitbox(&relics[index]->hitbox);
    clearUpAndDown();
}

void AbstractPlayer::updateRelicBarFocus() {
    const int step = sidewaysStep(), relic = hoveredIndex(relics), blight = hoveredIndex(blights);
    const auto letGo = [this] {
        viewingRelics = false;
        InputHelper::moveCursorAside();
        clearUpAndDown();
    };
    const auto leave = [&] { // outside a fight, what lies below has a focus of its own
        if (!AbstractDungeon::inCombat() || AbstractDungeon::isScreenUp) return letGo();
        inspect(orbs.empty() ? hitbox : orbs.front()->hitbox);
    };
    if (takePress(CInputActionSet::cancel)) {
        letGo();
    } else if (relic >= 0) {
        if (step != 0) {
            viewRelic(wrap(relic + step, relics.size()));
        } else if (CInputHelper::upPressed()) {
            viewingRelics = false;
            AbstractDungeon::topPanel->selectionMode = true;
            CInputHelper::moveCursorToHitbox(&potions.front()->hitbox);
            clearUpAndDown();
        } else if (CInputHelper::downPressed()) {
            blights.empty() ? leave() : viewBlight(0);
        }
    } else if (blight >= 0) {
        if (step != 0)
            viewBlight(wrap(blight + step, blights.size()));
        else if (CInputHelper::upPressed())
            viewRelic(0);
        else if (CInputHelper::downPressed())
            leave();
    } else {
        viewRelic(AbstractRelic::relicPage * AbstractRelic::relicsPerPage());
    }
}

} // namespace quillmarn
