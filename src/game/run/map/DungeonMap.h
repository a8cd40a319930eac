#pragma once
// The act's map as it is seen: the stairwell, its rooms and ways, and the boss at the top. It only shows;
// DungeonMapScreen scrolls it and acts on it.
#include <memory>
#include <vector>

#include "game/base/input/Hitbox.h"
#include "game/run/map/Legend.h"
#include "game/run/map/MapRoomNode.h"

namespace quillmarn {

class DungeonMap {
public:
    struct MapDot { // one step of a way
        float x, y;
    };
    // A node and how it looks. Positions count from the foot of the map.
    struct Landing {
        // LOST: no way leads there any more. OPEN: it may be entered now.
        enum State : int8_t { LOST, AHEAD, WALKED, OPEN };

        Ref<MapRoomNode> node;
        float x, y, angle;
        Hitbox hitbox;
        State state = AHEAD;
        float size = 1;
        std::vector<std::vector<MapDot>> ways; // one for each edge
        std::vector<Ref<AbstractGameEffect>> keyFlames;
        float keyFlameTimer = 0;
    };

    DungeonMap();
    ~DungeonMap();

    void showMap(); // fades the current act's map in
    void forget();
    void update(float newScrollY); // where the foot of the map is on the screen
    void loadPictures();           // to be called before `render`
    void render(SpriteBatch& batch);
    bool isOpaque() const { return alpha == 1; }

    float top() const;
    float rowY(int row) const;

    std::vector<Landing> landings;
    Hitbox bossHitbox;
    Legend legend;

private:
    struct Pictures;

    void layOut();
    void markStates();
    Landing* landingAt(int x, int y);
    void updateLanding(Landing& landing);
    void renderWalls(SpriteBatch& batch);
    void renderWays(SpriteBatch& batch, const Landing& landing);
    void renderLanding(SpriteBatch& batch, const Landing& landing) const;
    void renderBoss(SpriteBatch& batch);
    void renderLantern(SpriteBatch& batch);

    float scrollY = 0, alpha = 0, bossY = 0, bossSize = 1, time = 0;
    std::unique_ptr<Pictures> pictures;
};

} // namespace quillmarn
