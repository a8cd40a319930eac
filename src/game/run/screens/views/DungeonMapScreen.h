#pragma once
// The map: to look at, and to choose the next room on once the current one is complete.
#include <optional>

#include "game/base/widgets/Scroller.h"
#include "game/run/map/DungeonMap.h"
#include "game/run/screens/RunScreen.h"

namespace quillmarn {

class DungeonMapScreen final : public RunScreen {
public:
    DungeonMapScreen();

    void open(bool scrollIn); // scrollIn: as an act starts, the view comes down from the boss
    void reopen() override;
    void onClose() override;
    void cancel() override;
    bool takesEscape() const override { return map.legend.hasFocus(); }
    void onRoomLeft() override;
    void update() override;
    bool hidesRoom() const { return map.isOpaque(); }
    void updateMove(); // each frame, whatever is on the screen
    void render(SpriteBatch& batch) override;

    // Nothing happens, and the answer is false, when the player may not go there now.
    bool choose(MapRoomNode& node);
    bool chooseBoss();

    static bool isNextRoom(const MapRoomNode& node); // a way, or a flight, leads there from here
    static bool mayLeaveRoom();
    bool isLeaving() const; // the next room is chosen

    DungeonMap map;
    bool dismissable = true; // the map may be closed without a choice

private:
    void scrollTo(float mapY, float shareOfScreen);
    bool readTap();
    void updateScrollIn();
    void updateFocus();

    Scroller scroller;
    float scrollInTimer = 0;
    bool isPressOnMap = false, panelHadFocus = false;
    int focus = NO_FOCUS;
    Ref<MapRoomNode> chosen; // the next room, while the circle around it is being drawn
    float moveDelay = 0;
};

} // namespace quillmarn
