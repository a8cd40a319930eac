#include "support/Visit.h"

#include "game/QuillmarnGame.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/run/events/EventHelper.h"
#include "game/run/rooms/EventRoom.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/screens/select/GridCardSelectScreen.h"
#include "platform/console/ConsoleFiles.h"

#include <fstream>

namespace support {

using namespace quillmarn;
using Dungeon = AbstractDungeon;

void enterEvent(const std::string& id) {
    Dungeon::firstRoomChosen = true;
    if (id == "Drelt Heart")
        return Dungeon::enterRoom(
            make<MapRoomNode>(-1, 15, make<VictoryRoom>(VictoryRoom::EventType::HEART)));
    Dungeon::eventList = Dungeon::shrineList = Dungeon::specialOneTimeEventList = {};
    const std::vector<MapRoomNode*> nodes = nodesOnWays(Dungeon::actMap);
    MapRoomNode* const node =
        *std::ranges::find_if(nodes, [](auto* node) { return node->room->template is<EventRoom>(); });
    node->wasUnknown = true;
    Dungeon::enterRoom(node);
    AbstractRoom& room = *node->room;
    room.phase = RoomPhase::EVENT;
    room.event = EventHelper::eventById(id);
    room.event->onRoomEntered();
    if (room.event->isImageEvent()) Dungeon::renderScene = Dungeon::RenderScene::EVENT;
}

std::vector<std::string> allEventIds() {
    std::ifstream file(platform::ConsoleFiles::findBundle() + "/localization/eng/events.json");
    const auto texts = compat::JSONParser::fromJson(std::string(std::istreambuf_iterator<char>(file), {}));
    std::vector<std::string> ids;
    for (const auto& [id, record] : *texts.get<compat::Json::Map>()) ids.push_back(id);
    return ids;
}

Visit::Visit(const std::string& event, const Preparation& prepare, int ascension, int64_t seed)
    : Run{.seed = seed, .ascension = ascension, .frameLength = 0.1f} {
    player().maxHp = 80;
    player().currentHp = 40;
    player().gold = 200;
    // With the pools empty, every relic that is found is a Circlet, which changes nothing.
    Dungeon::commonRelicPool = Dungeon::uncommonRelicPool = Dungeon::rareRelicPool = {};
    if (prepare) prepare(player());
    enterEvent(event);
    framesUntil([&] { return dialog().isShown; });
}

void Visit::tap(const Hitbox& box) {
    InputHelper::mX = int(box.cX);
    InputHelper::mY = int(box.cY);
    frames();
    for (bool* moment : {&InputHelper::justClickedLeft, &InputHelper::justReleasedClickLeft}) {
        *moment = true;
        InputHelper::isMouseDown = InputHelper::justClickedLeft;
        frames();
        *moment = false;
    }
    InputHelper::mX = InputHelper::mY = 0;
}

void Visit::take(int option) {
    framesUntil([&] { return dialog().options.at(option).isReady(); });
    QuillmarnGame::screenTimer = 0; // only the whole game counts this down
    tap(dialog().options[option].hitbox);
}

void Visit::pick() {
    const GridCardSelectScreen& grid = *Dungeon::gridSelectScreen;
    frames(20);
    const Button& confirm = grid.confirmButton;
    for (size_t i = 0; Dungeon::screen == CurrentScreen::GRID && (confirm.isHidden || confirm.isDisabled);
         ++i)
        tap(grid.shownCards().cards.at(i)->hitbox);
    CInputActionSet::proceed.justPressed = Dungeon::screen == CurrentScreen::GRID;
    frames(2);
    CInputActionSet::proceed.clearPress();
}

void Visit::waitForCards() { frames(40); }

EventDialog& Visit::dialog() const { return *room().event->dialog; }

std::string Visit::shownText() {
    for (size_t before = -1; before != dialog().words.size(); frames(3)) before = dialog().words.size();
    std::string text;
    for (const DialogWord& word : dialog().words) text += word.word.text + " ";
    for (const auto& option : dialog().options) text += "\n" + option.text;
    return text;
}

const std::vector<compat::Json::Map>& Visit::entries() const {
    return QuillmarnGame::metricData->event_choices;
}

} // namespace support
