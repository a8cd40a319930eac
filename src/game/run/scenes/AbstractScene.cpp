#include "game/run/scenes/AbstractScene.h"

#include <algorithm>
#include <cmath>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/Haze.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/drawLayer.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/rooms/MonsterRoom.h"
#include "game/run/rooms/QuietRooms.h"

namespace quillmarn {

namespace {

using Point = SceneRow::Point;

constexpr Point LAYER_CORNER{-144, 1161}; // the layers reach beyond the screen, so that they can be shifted
constexpr float LAYER_WIDTH = 2208;
constexpr float PROP_SIZE = 320; // a prop's spot is the middle of its lower edge

const std::vector<Point> FLOOR_SPOTS{{130, 718}, {720, 718}, {950, 718}, {1810, 718}};

const SceneRow::Wall SHOP_WALL{"shop"};
constexpr float LIFT_X = 330; // right of the middle, where the merchant hangs

float unit() { return std::max(Settings::xScale, Settings::yScale); }

Point onScreen(Point point) {
    return {onScreenX(0.5f) + (point.x - 960) * unit(), AbstractDungeon::floorY() + (740 - point.y) * unit()};
}

// Seeds the look of a room, so that it is the same when the run is continued.
uint64_t numberOfRoom() { return uint64_t(Settings::seed.value_or(0)) + uint64_t(AbstractDungeon::floorNum); }

template <class T> size_t anyIndex(const std::vector<T>& list) {
    return size_t(MathUtils::randomIntUpTo(int(list.size()) - 1));
}

} // namespace

class AbstractScene::Atlas {
public:
    explicit Atlas(std::string folder) : folder(std::move(folder)) {}

    const engine::AtlasRegion* operator[](const char* name) {
        load();
        return atlas->findRegion(name);
    }

    void load() {
        if (!atlas) atlas = engine::TextureAtlas::shared(folder + "/scene.atlas");
    }

    // `width` is the part's width in the drawing, however many pixels it has.
    template <class Each> void forEachPiece(const char* name, Point lowerLeft, float width, Each&& each) {
        const engine::AtlasRegion* const part = (*this)[name];
        if (!part) return;
        const Point corner = onScreen(lowerLeft);
        quillmarn::forEachPiece(*atlas, name,
                                {corner.x, corner.y, unit() * width / float(part->originalWidth)}, each);
    }

    template <class Each> void forEachPieceOfLayer(const char* name, float shift, Each&& each) {
        forEachPiece(name, {LAYER_CORNER.x + shift, LAYER_CORNER.y}, LAYER_WIDTH, each);
    }

    const std::string folder;

private:
    std::shared_ptr<engine::TextureAtlas> atlas;
};

AbstractScene::AbstractScene(const SceneRow& row) : row(row), act(std::make_unique<Atlas>(row.folder)) {}

AbstractScene::~AbstractScene() = default;

// ---- the sound

void AbstractScene::fadeAmbienceIn() {
    if (ambienceId != 0 || !row.ambience) return;
    ambienceId = Services::sound->loopSoundAtVolume(row.ambience, 0);
    applyAmbienceSetting();
}

void AbstractScene::fadeAmbienceOut() {
    if (ambienceId == 0) return;
    if (Settings::ambienceOn)
        Services::sound->fadeOutInstance(row.ambience, ambienceId);
    else
        Services::sound->stopInstance(row.ambience, ambienceId); // a fade would start at full volume
    ambienceId = 0;
}

void AbstractScene::applyAmbienceSetting() {
    if (ambienceId == 0) return;
    if (Settings::ambienceOn)
        Services::sound->restoreInstanceVolume(row.ambience, ambienceId);
    else
        Services::sound->setInstanceVolume(row.ambience, ambienceId, 0);
}

// ---- another room

void AbstractScene::enterRoom(AbstractRoom& room) {
    setting = room.is<MonsterRoomBoss>() ? Setting::BOSS
              : room.is<ShopRoom>()      ? Setting::SHOP
                                         : Setting::PLAIN;
    const auto chance =
        std::exchange(MathUtils::sharedRandom(), engine::RandomXS128(int64_t(numberOfRoom())));
    randomizeScene();
    MathUtils::sharedRandom() = chance;
}

void AbstractScene::randomizeScene() {
    props.clear();
    farShift = wallShift = 0;
    switch (setting) {
    case Setting::PLAIN: {
        wall = &row.walls[numberOfRoom() % row.walls.size()]; // never the same twice in a row
        wallShift = around(80);
        farShift = wallShift + around(40);
        tint = row.tints[anyIndex(row.tints)];
        lamps = row.lamps[anyIndex(row.lamps)];
        furnish(wall->hooks, row.hanging);
        furnish(FLOOR_SPOTS, row.standing);
        break;
    }
    case Setting::BOSS:
        wall = &row.bossWall;
        tint = Color(0.72f, 0.68f, 0.76f, 1).lerp(row.bossLight, 0.2f);
        lamps = {{330, 280}}; // no lamp where the boss's intent is, nor behind texts over the climber
        break;
    case Setting::SHOP:
        wall = &SHOP_WALL;
        wallShift = LIFT_X * (Settings::scale / unit() - 1);
        tint = Color::WHITE;
        lamps = {{1076, 290}, {1514, 280}};
        break;
    }
}

void AbstractScene::furnish(const std::vector<Point>& spots, SceneRow::Things things) {
    for (const Point spot : spots) {
        if (things.empty() || MathUtils::randomChance(0.2f)) continue;
        const auto thing = things.begin() + ptrdiff_t(anyIndex(things));
        props.push_back({*thing, {spot.x + wallShift, spot.y}});
        things.erase(thing);
    }
}

Point AbstractScene::onWall(Point point) const { return onScreen({point.x + wallShift, point.y}); }

// A room's first frames are black, so nobody sees its wall being read.
AbstractScene::Atlas& AbstractScene::atlasOfWall(const char* name) {
    const std::string folder = std::string("walls/") + name;
    if (!shownWall || shownWall->folder != folder) shownWall = std::make_unique<Atlas>(folder);
    return *shownWall;
}

void AbstractScene::expectFirstRoom() {
    if (shownWall) return;
    act->load();
    atlasOfWall(wall->name).load();
}

// ---- a frame

void AbstractScene::update() {
    if (!std::exchange(wasDrawn, false)) return; // not drawn: at a rest site, or without a window
    time += frameTime();
    updateAir();
}

void AbstractScene::drawLayer(SpriteBatch& batch, Atlas& atlas, const char* name, float shift,
                              const Color& color) {
    atlas.forEachPieceOfLayer(
        name, shift, [&](const auto& piece, const Edges& at) { drawRound(batch, piece, at, hidden, color); });
}

void AbstractScene::renderEventRoom(SpriteBatch& batch, const Edges& behindPanel) {
    hidden = behindPanel;
    renderCombatRoomBg(batch);
    hidden = {};
}

void AbstractScene::renderCombatRoomBg(SpriteBatch& batch) {
    wasDrawn = true;
    Atlas& layers = atlasOfWall(wall->name);
    drawLayer(batch, layers, "far", driftOfFar(), tint);
    renderAir(batch, Depth::BEHIND_WALL);
    drawLayer(batch, layers, "middle", wallShift, tint);
    drawLayer(batch, setting == Setting::SHOP ? layers : *act, "floor", -farShift, tint);
    for (const auto& [name, spot] : props)
        act->forEachPiece(name, {spot.x - PROP_SIZE / 2, spot.y}, PROP_SIZE,
                          [&](const auto& piece, const Edges& at) { drawBetween(batch, piece, at, tint); });
    if (setting == Setting::BOSS) renderBossLight(batch);
    for (const Point lamp : lamps) renderLamp(batch, lamp);
    renderAir(batch, Depth::ON_WALL);
}

float AbstractScene::driftOfFar() const { return farShift + 14 * std::sin(time * 0.2f); }

void AbstractScene::showBehindWall(SpriteBatch& batch) {
    atlasOfWall(wall->name).forEachPieceOfLayer("far", driftOfFar(), [&](const auto&, const Edges& at) {
        Haze::show(batch, at, hidden);
    });
}

void AbstractScene::renderLamp(SpriteBatch& batch, Point place) {
    const float own = time + place.x; // no two lamps swing alike
    const float angle = 1.6f * std::sin(own * 1.1f) + 0.5f * std::sin(own * 0.37f);
    const float flicker = 1 + 0.07f * std::sin(own * 7.3f) + 0.05f * std::sin(own * 12.7f);
    const float cord = (place.y + 300) * unit();
    const Point rest = onWall(place);
    const float x = rest.x + cord * MathUtils::sinDegLookup(angle),
                y = std::min(rest.y, onScreenY(1) - scaled(170) - 90 * unit()); // below the relics

    if (row.lampLight.a > 0) {
        batch.setTint(withAlpha(row.lampLight, row.lampLight.a * flicker));
        drawGlowing(batch, [&] { drawCentered(batch, (*act)["light"], x, y, 2.4f * flicker * unit()); });
    }
    batch.setTint(Color(0x15121DFF));
    drawStretched(batch, Images::WHITE_SQUARE_32, (rest.x + x) / 2, y + cord / 2, 0.18f * unit(), cord / 32,
                  angle);
    batch.setTint(Color::WHITE);
    drawCentered(batch, (*act)["lamp"], x, y, unit(), angle);
}

// Draws a light that comes from behind the boss, and breathes.
void AbstractScene::renderBossLight(SpriteBatch& batch) {
    const Point middle = onScreen({1400, 520}), pool = onScreen({1400, 770});
    batch.setTint(withAlpha(row.bossLight, 0.36f + 0.07f * std::sin(time * 1.4f)));
    drawGlowing(batch, [&] {
        drawCentered(batch, (*act)["light"], middle.x, middle.y, 5.5f * unit());
        drawStretched(batch, (*act)["light"], pool.x, pool.y, 5 * unit(), 0.7f * unit());
    });
}

void AbstractScene::renderCombatRoomFg(SpriteBatch& batch) {
    renderAir(batch, Depth::IN_FRONT);
    if (setting != Setting::SHOP) drawLayer(batch, *act, "front");
}

void AbstractScene::renderCampfireRoom(SpriteBatch& batch) {
    Atlas& hearth = atlasOfWall("hearth");
    const bool isLit = !AbstractPlayer::fireIsOut;
    for (const char* layer : {isLit ? "lit" : "cold", "middle", "floor"}) drawLayer(batch, hearth, layer);
    if (isLit) drawLayer(batch, hearth, "fire");
}

} // namespace quillmarn
