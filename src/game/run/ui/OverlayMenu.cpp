#include "game/run/ui/OverlayMenu.h"

#include <algorithm>

#include "engine/Engine.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/coverScreen.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/screens/FtueTip.h"
#include "game/run/ui/buttons/CancelButton.h"
#include "game/run/ui/buttons/EndTurnButton.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "game/run/ui/panels/PilePanel.h"

namespace quillmarn {

namespace {

constexpr float SCREEN_DARKNESS = 0.85f;

} // namespace

OverlayMenu::OverlayMenu(AbstractPlayer* newPlayer)
    : player(newPlayer), bottomBgPanel(std::make_unique<BottomBgPanel>()),
      energyPanel(std::make_unique<EnergyPanel>(*player)),
      drawPilePanel(std::make_unique<PilePanel>(PilePanel::Pile::DRAW, *player)),
      discardPilePanel(std::make_unique<PilePanel>(PilePanel::Pile::DISCARD, *player)),
      exhaustPanel(std::make_unique<PilePanel>(PilePanel::Pile::EXHAUST, *player)),
      endTurnButton(std::make_unique<EndTurnButton>()), proceedButton(std::make_unique<ProceedButton>()),
      cancelButton(std::make_unique<CancelButton>()) {}

OverlayMenu::~OverlayMenu() = default;

float OverlayMenu::HAND_HIDE_Y() { return 300 * Settings::scale; }

std::array<AbstractPanel*, 4> OverlayMenu::panels() const {
    return {energyPanel.get(), drawPilePanel.get(), discardPilePanel.get(), exhaustPanel.get()};
}

// ---- frame

void OverlayMenu::update() {
    hoverActive = false;
    bottomBgPanel->update();
    energyPanel->update();
    energyPanel->updateEnergy();
    player->hand.updateAll();
    for (PilePanel* panel : {drawPilePanel.get(), discardPilePanel.get(), exhaustPanel.get()})
        panel->update();
    endTurnButton->update();
    proceedButton->update();
    cancelButton->update();
    updateBlackScreen();
    walk(player->relics, [](AbstractRelic& relic) { relic.updateRelic(); });
    walk(player->blights, [](AbstractBlight& blight) { blight.update(); });
    for (const auto& relic : std::exchange(relicQueue, {}))
        AbstractDungeon::roomOfCurrentNode()->dropRelicAt(relic, float(Settings::screenWidth) / 2,
                                                          float(Settings::screenHeight) / 2);
    const float delta = engine::Engine::graphics->frameDelta();
    hoverTimer = std::max(hoverTimer + (hoverActive ? delta : -delta), 0.0f);
    if (hoverActive && hoverTimer > 0.01f) hoverTimer = 0.02f;
}

void OverlayMenu::updateBlackScreen() {
    const float step = 2 * engine::Engine::graphics->frameDelta(),
                missing = blackScreenTarget - blackScreenColor.a;
    blackScreenColor.a += std::clamp(missing, -step, step);
}

void OverlayMenu::render(SpriteBatch& batch) {
    endTurnButton->render(batch);
    proceedButton->render(batch);
    if (!Settings::hideLowerElements)
        for (AbstractPanel* panel : panels()) panel->render(batch);
    player->renderHandCards(batch);
    if (!AbstractDungeon::roomOfCurrentNode()->isBattleOver()) player->hand.renderAllHoverTips(batch);
}

void OverlayMenu::renderBlackScreen(SpriteBatch& batch) {
    if (blackScreenColor.a == 0) return;
    coverScreen(batch, blackScreenColor);
}

// ---- what is there

void OverlayMenu::showCombatPanels() {
    if (AbstractDungeon::roomOfCurrentNode()->battleOver) return; // after a fight the panels stay away
    combatPanelsShown = true;
    bottomBgPanel->changeMode(BottomBgPanel::Mode::NORMAL);
    for (AbstractPanel* panel : panels()) panel->showPanel();
    endTurnButton->showButton();
    if (!AbstractDungeon::ftue) proceedButton->hideButton();
    player->hand.layoutHand();
    player->hand.refreshGlow();
}

void OverlayMenu::hideCombatPanels() {
    combatPanelsShown = false;
    bottomBgPanel->changeMode(BottomBgPanel::Mode::HIDDEN);
    for (AbstractPanel* panel : panels()) panel->hidePanel();
    endTurnButton->hideButton();
    player->hand.lowerHand();
}

void OverlayMenu::setBlackScreenTarget(float alpha) { blackScreenTarget = alpha; }
void OverlayMenu::showBlackScreen() { blackScreenTarget = std::max(blackScreenTarget, SCREEN_DARKNESS); }
void OverlayMenu::hideBlackScreen() { blackScreenTarget = 0; }

} // namespace quillmarn
