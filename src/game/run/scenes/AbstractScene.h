#pragma once
// The backdrop of an act, in layers from far to near, furnished anew for each room. Nothing in it draws from
// a stream of the run. Each act brings a SceneRow and what moves in its air: content/acts/Scenes.cpp.
#include <memory>
#include <vector>

#include "engine/graphics/Color.h"
#include "game/base/core/Types.h"
#include "game/base/drawing/Edges.h"

namespace quillmarn {

struct SceneRow {
    struct Point { // as in the drawing: from the upper left corner of a screen of 1920 x 1080
        float x, y;
    };
    struct Wall {
        const char* name;                  // its folder in "walls/"
        std::vector<Point> hooks, torches; // where something may hang or burn
    };
    using Things = std::vector<const char*>; // none is in a room twice

    const char* folder;             // holds the atlas of the act's floor and things
    const char* ambience = nullptr; // the sound that loops
    std::vector<Wall> walls;
    Wall bossWall;
    std::vector<Color> tints;
    Color lampLight, bossLight;
    std::vector<std::vector<Point>> lamps; // one of these sets hangs in a room, clear of the enemies' signs
    Things hanging, standing;
};

class AbstractScene {
public:
    explicit AbstractScene(const SceneRow& row);
    virtual ~AbstractScene();

    void fadeAmbienceIn();
    void fadeAmbienceOut(); // for a boss, and when the act is over
    void applyAmbienceSetting();

    virtual void randomizeScene();
    void enterRoom(AbstractRoom& room);
    void expectFirstRoom(); // loads its pictures while the act's map still hides it
    void update();
    void renderCombatRoomBg(SpriteBatch& batch);
    void renderCombatRoomFg(SpriteBatch& batch);
    void renderCampfireRoom(SpriteBatch& batch);
    void renderEventRoom(SpriteBatch& batch, const Edges& behindPanel);

protected:
    enum class Depth : int8_t { BEHIND_WALL, ON_WALL, IN_FRONT };
    virtual void updateAir() = 0;
    virtual void renderAir(SpriteBatch& batch, Depth depth) = 0;
    void showBehindWall(SpriteBatch& batch);             // shows the haze where the wall is open
    SceneRow::Point onWall(SceneRow::Point point) const; // in pixels of the screen, y upwards

    const SceneRow::Wall* wall = nullptr;

private:
    class Atlas;
    enum class Setting : int8_t { PLAIN, BOSS, SHOP };
    struct Prop {
        const char* name;
        SceneRow::Point spot;
    };

    void furnish(const std::vector<SceneRow::Point>& spots, SceneRow::Things things);
    Atlas& atlasOfWall(const char* name);
    float driftOfFar() const;
    void drawLayer(SpriteBatch& batch, Atlas& atlas, const char* name, float shift = 0,
                   const Color& color = Color::WHITE);
    void renderLamp(SpriteBatch& batch, SceneRow::Point place);
    void renderBossLight(SpriteBatch& batch);

    const SceneRow& row;
    std::unique_ptr<Atlas> act, shownWall;
    int64_t ambienceId = 0; // 0 while no ambience runs
    std::vector<Prop> props;
    std::vector<SceneRow::Point> lamps;
    Color tint{1, 1, 1, 1};
    float farShift = 0, wallShift = 0, time = 0;
    Edges hidden{}; // covered by an event's panel: no layer is drawn there
    Setting setting = Setting::PLAIN;
    bool wasDrawn = false;
};

} // namespace quillmarn
