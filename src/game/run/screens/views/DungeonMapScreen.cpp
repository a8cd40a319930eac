#include "game/run/screens/views/DungeonMapScreen.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/CurrentRun.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/vfx/hud/MapEffects.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;
using Landing = DungeonMap::Landing;

constexpr float SCROLL_IN_SECONDS = 3, MOVE_SECONDS = 0.25f;
enum Text { CHOOSE_A_ROOM, BACK };

const Texts& texts() { return LocalizedStrings::getUIStrings("DungeonMapScreen").TEXT; }

void playOneOfFour(const std::string& sound) {
    Services::sound->play(sound + std::to_string(MathUtils::randomIntUpTo(3) + 1));
}

} // namespace

DungeonMapScreen::DungeonMapScreen() : scroller({.from = onScreenY(1), .to = 0, .followsPad = true}) {}

// ---- open and close

void DungeonMapScreen::open(bool scrollIn) {
    becomeCurrent(CurrentScreen::MAP);
    Services::sound->play(MathUtils::randomChance(0.5f) ? "MAP_OPEN" : "MAP_OPEN_2");
    dismissable = !scrollIn;
    scrollInTimer = scrollIn ? SCROLL_IN_SECONDS : 0;
    if (scrollIn)
        showTopEffect(make<LevelTransitionTextOverlayEffect>(Dungeon::actName, Dungeon::actNumberText));
    reopen();
    scrollIn ? scrollTo(map.top(), 1) : scrollTo(map.rowY(Dungeon::currMapNode->y), 0.37f);
    map.update(scroller.onScreen(map.top()));
}

void DungeonMapScreen::reopen() {
    coverRoom();
    dismissable ? showCancelButton(texts()[BACK]) : hideCancelButton();
    map.showMap();
}

void DungeonMapScreen::onClose() {
    RunScreen::onClose();
    hideCancelButton();
    map.legend.clearSelection();
    if (!Dungeon::firstRoomChosen && Dungeon::nextRoom && !dismissable) {
        Dungeon::firstRoomChosen = true;
        Dungeon::beginActStartRoom();
    }
}

void DungeonMapScreen::cancel() {
    Services::sound->playWithPitchVariation("MAP_CLOSE", 0.05f);
    RunScreen::cancel();
}

void DungeonMapScreen::onRoomLeft() {
    chosen = nullptr;
    dismissable = true;
    if (!Dungeon::nextRoom) map.forget(); // the act is over
}

void DungeonMapScreen::scrollTo(float mapY, float shareOfScreen) {
    const float lowest = std::max(map.top() - onScreenY(1), 0.0f);
    scroller.jumpTo(std::clamp(map.top() - mapY - onScreenY(1 - shareOfScreen), 0.0f, lowest));
}

// ---- update

void DungeonMapScreen::update() {
    scroller.setFollowsPad(!map.legend.hasFocus());
    if (scrollInTimer > 0)
        updateScrollIn();
    else
        scroller.update(map.top());
    map.update(scroller.onScreen(map.top()));
    // A relic that is still on its way may have something to ask in this room.
    const bool isTapped = readTap() && Dungeon::player->allRelicsPlaced();
    if (isLeaving()) map.legend.clearSelection(); // its tip would stay bright while the map fades
    if (scrollInTimer > 0 || isLeaving()) return;
    map.legend.update();
    if (!map.legend.hasFocus()) updateFocus();

    for (Landing& landing : map.landings) {
        if (landing.state != Landing::OPEN || !landing.hitbox.hovered) continue;
        if (landing.hitbox.justHovered) playOneOfFour("MAP_HOVER_");
        if (!isTapped) continue;
        // The circle comes before the choice, or the blind that the choice brings would not cover it.
        showTopEffect(make<MapCircleEffect>(landing.hitbox.cX, landing.hitbox.cY, landing.angle));
        choose(*landing.node);
        return;
    }
    if (isTapped && map.bossHitbox.hovered) chooseBoss();
}

// A tap on the top panel, or on a potion's menu below it, does not reach the rooms behind them.
bool DungeonMapScreen::readTap() {
    const bool panelHasFocus = Dungeon::topPanel->hasFocus();
    const bool isOnMap =
        !std::exchange(panelHadFocus, panelHasFocus) && !panelHasFocus && !TopPanel::isPointedAt();
    if (InputHelper::justClickedLeft) isPressOnMap = isOnMap;
    return (scroller.isTap() && isPressOnMap && !InputHelper::hasRested()) ||
           (CInputActionSet::select.wasJustPressed() && isOnMap);
}

// A press ends the scrolling, and does nothing else.
void DungeonMapScreen::updateScrollIn() {
    const bool isSkipped = InputHelper::justClickedLeft || takePress(CInputActionSet::select);
    scrollInTimer = isSkipped ? 0 : scrollInTimer - frameTime() * (Settings::fastMode ? 3 : 1);
    const float left =
        Interpolation::fade.ease(std::clamp(scrollInTimer / (SCROLL_IN_SECONDS - 1), 0.0f, 1.0f));
    scrollTo(std::lerp(onScreenY(1), map.top(), left), 1);
}

// Left and right step through the rooms that may be entered; up and down scroll.
void DungeonMapScreen::updateFocus() {
    std::vector<const Hitbox*> stops;
    for (const Landing& landing : map.landings)
        if (landing.state == Landing::OPEN) stops.push_back(&landing.hitbox);
    if (mayLeaveRoom() && Dungeon::currMapNode->leadsToBoss()) stops = {&map.bossHitbox};
    const int count = int(stops.size()), before = std::exchange(focus, stepFocus(focus, {count, count}));
    if (focus == NO_FOCUS) return;
    const Hitbox& stop = *stops[size_t(focus)];
    const float depth = scroller.offset() + onScreenY(1) - stop.cY, room = scaled(2 * TopPanel::DEPTH);
    if (focus != before || CInputActionSet::select.wasJustPressed())
        scroller.reveal(depth - room, depth + room);
    pointAt(stop);
}

// ---- the way on

bool DungeonMapScreen::isNextRoom(const MapRoomNode& node) {
    if (!node.hasOutgoingEdges()) return false;
    const MapRoomNode& here = *Dungeon::currMapNode;
    return here.y < 0 ? node.y == 0 : here.leadsTo(node) || here.reachableByFlight(node);
}

bool DungeonMapScreen::mayLeaveRoom() {
    return Dungeon::roomOfCurrentNode()->phase == RoomPhase::COMPLETE && !Dungeon::player->dead;
}

bool DungeonMapScreen::isLeaving() const { return chosen || Dungeon::isFadingOut; }

bool DungeonMapScreen::choose(MapRoomNode& node) {
    if (isLeaving() || !mayLeaveRoom() || !isNextRoom(node)) return false;
    playOneOfFour("MAP_SELECT_");
    if (AbstractRelic* const wings = Dungeon::currMapNode->wingsTo(node))
        wings->assignCounter(wings->counter - 1);
    if (node.isOfKind(RoomKind::EVENT)) ++CurrentRun::mysteryMachine;
    if (!Settings::fastMode || !Dungeon::firstRoomChosen) showTopEffect(make<FadeWipeParticle>());
    Dungeon::firstRoomChosen = true;
    hideCancelButton();
    chosen = &node;
    moveDelay = MOVE_SECONDS;
    return true;
}

void DungeonMapScreen::updateMove() {
    if (!chosen || (moveDelay -= frameTime()) > 0) return;
    CurrentRun::metricData->path_taken.push_back(chosen->symbolText(true));
    focus = NO_FOCUS;
    Dungeon::goTo(*std::exchange(chosen, nullptr));
}

bool DungeonMapScreen::chooseBoss() {
    if (isLeaving() || !mayLeaveRoom() || !Dungeon::currMapNode->leadsToBoss()) return false;
    playOneOfFour("MAP_SELECT_");
    hideCancelButton();
    Dungeon::goToBoss();
    return true;
}

// ---- render

void DungeonMapScreen::render(SpriteBatch& batch) {
    map.render(batch);
    if (Dungeon::firstRoomChosen || scrollInTimer > 0 || !mayLeaveRoom()) return;
    const float belowRooms = scroller.onScreen(map.top()) + map.rowY(0) - scaled(160);
    FontHelper::drawScreenHint(batch, texts()[CHOOSE_A_ROOM], std::min(scaled(96), belowRooms),
                               Settings::CREAM_COLOR);
}

} // namespace quillmarn
