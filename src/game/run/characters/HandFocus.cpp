// A controller's way from the hand up to the creatures, the orbs, the relics and, in the top panel, the
// potions.
#include <algorithm>

#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/characters/HandInput.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/AbstractOrb.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/ui/buttons/PeekButton.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

namespace {

// `hovered` would not do: under a large view nothing is, and for a frame after it.
template <class Things> int hoveredIndex(const Things& things) {
    const auto place =
        std::ranges::find_if(things, [](const auto& thing) { return thing->hitbox.isPointedAt(); });
    return place == things.end() ? -1 : int(place - things.begin());
}

int sidewaysStep() { return int(CInputHelper::rightPressed()) - int(CInputHelper::leftPressed()); }
int wrap(int index, size_t count) { return (index + int(count)) % int(count); }

} // namespace

void HandInput::inspect(const Hitbox& box) {
    if (!player.inspectMode) releaseCard();
    player.viewingRelics = false;
    player.inspectMode = true;
    player.inspectHitbox = &box;
    CInputHelper::moveCursorToHitbox(&box);
    CInputHelper::clearUpAndDown();
}

void HandInput::stopInspecting() {
    player.inspectMode = false;
    player.inspectHitbox = nullptr;
}

void HandInput::updateControllerFocus() {
    if (!Settings::isControllerMode || player.viewingRelics || !PeekButton::isFightInView() ||
        AbstractDungeon::topPanel->hasFocus())
        return;
    // A screen that lay over the fight has moved the pointer.
    if (player.inspectMode && player.inspectHitbox && !player.inspectHitbox->isPointedAt())
        CInputHelper::moveCursorToHitbox(player.inspectHitbox);
    const int step = sidewaysStep();
    const bool up = CInputHelper::upPressed(), down = CInputHelper::downPressed();

    std::vector<const Hitbox*> creatures{&player.hitbox};
    const bool inCombat = AbstractDungeon::inCombat();
    if (inCombat) {
        for (const auto& monster : AbstractDungeon::monstersInRoom()->monsters)
            if (!monster->isGoneFromFight()) creatures.push_back(&monster->hitbox);
    }

    if (!player.inspectMode) {
        const bool isOnTheRight = InputHelper::mX > Settings::screenWidth / 2 && creatures.size() > 1;
        if (up && inCombat && !player.isDraggingCard) inspect(*creatures[isOnTheRight]);
        return;
    }
    if (const int orb = hoveredIndex(player.orbs); orb >= 0) {
        if (up)
            viewBar();
        else if (down)
            inspect(player.hitbox);
        else if (step != 0) // the ring of orbs runs from right to left
            inspect(player.orbs[wrap(orb - step, player.orbs.size())]->hitbox);
    } else if (up) {
        player.orbs.empty() ? viewBar() : inspect(player.orbs.front()->hitbox);
    } else if (down) {
        stopInspecting();
    } else if (step != 0) {
        const auto place = std::ranges::find_if(creatures, [](const Hitbox* box) { return box->hovered; });
        const int start = place == creatures.end() ? (step > 0 ? -1 : 0) : int(place - creatures.begin());
        inspect(*creatures[wrap(start + step, creatures.size())]);
    }
}

// Enters the relic bar from below, where the blights hang.
void HandInput::viewBar() { player.blights.empty() ? viewRelic(0) : viewBlight(0); }

void HandInput::viewBlight(int index) { viewInBar(player.blights[index]->hitbox); }

void HandInput::viewRelic(int index) {
    if (player.relics.empty()) return;
    const int page = index / AbstractRelic::relicsPerPage();
    if (page != AbstractRelic::relicPage) {
        AbstractRelic::relicPage = page;
        AbstractDungeon::topPanel->layoutRelics();
    }
    viewInBar(player.relics[index]->hitbox);
}

void HandInput::viewInBar(const Hitbox& box) {
    stopInspecting();
    player.viewingRelics = true;
    CInputHelper::moveCursorToHitbox(&box);
    CInputHelper::clearUpAndDown();
}

void HandInput::updateRelicBarFocus() {
    const int step = sidewaysStep(), relic = hoveredIndex(player.relics),
              blight = hoveredIndex(player.blights);
    const auto letGo = [this] {
        player.viewingRelics = false;
        InputHelper::moveCursorAside();
        CInputHelper::clearUpAndDown();
    };
    const auto leave = [&] { // outside a fight, what lies below has a focus of its own
        if (!AbstractDungeon::inCombat() || !PeekButton::isFightInView()) return letGo();
        inspect(player.orbs.empty() ? player.hitbox : player.orbs.front()->hitbox);
    };
    if (takePress(CInputActionSet::cancel)) {
        letGo();
    } else if (relic >= 0) {
        if (step != 0) {
            viewRelic(wrap(relic + step, player.relics.size()));
        } else if (CInputHelper::upPressed()) {
            player.viewingRelics = false;
            AbstractDungeon::topPanel->selectionMode = true;
            CInputHelper::moveCursorToHitbox(&player.potions.front()->hitbox);
            CInputHelper::clearUpAndDown();
        } else if (CInputHelper::downPressed()) {
            player.blights.empty() || !AbstractBlight::isRowInView() ? leave() : viewBlight(0);
        }
    } else if (blight >= 0) {
        if (step != 0)
            viewBlight(wrap(blight + step, player.blights.size()));
        else if (CInputHelper::upPressed())
            viewRelic(0);
        else if (CInputHelper::downPressed())
            leave();
    } else {
        viewRelic(AbstractRelic::relicPage * AbstractRelic::relicsPerPage());
    }
}

} // namespace quillmarn
