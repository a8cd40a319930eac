#include "game/run/map/DungeonMap.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/map/mapLook.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/vfx/hud/MapEffects.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;
using Landing = DungeonMap::Landing;

constexpr float COLUMN = 140.8f, ROW = 150, FIRST_ROW = 300, BOSS_ABOVE_LAST_ROW = 316, ROOF_ABOVE_BOSS = 404;
constexpr float DOT_SPACING = 20, ROOM_CLEARANCE = 38, BOSS_CLEARANCE = 180;

constexpr std::pair<const char*, const char*> BOSS_PICTURES[] = {
    {"The Guardian", "guardian"}, {"Dezavuriz", "dezavuriz"},  {"Slime Boss", "slime"},
    {"Collector", "collector"},   {"Automaton", "automaton"},  {"Champ", "champ"},
    {"Awakened One", "awakened"}, {"Time Eater", "timeeater"}, {"Donu and Deca", "donu"},
    {"The Heart", "heart"}};

TextureRef loadBossPicture(const std::string& folder, const std::string& key) {
    for (const auto& [boss, name] : BOSS_PICTURES)
        if (key == boss) return Images::loadImage("images/ui/map/" + folder + "/" + name + ".png");
    logRun("WARNING: UNKNOWN BOSS ICON: {}", key);
    return nullptr;
}

float columnX(int column) { return onScreenX(0.5f) + scaled(COLUMN) * float(column - 3); }

std::vector<DungeonMap::MapDot> dotsBetween(const Landing& from, float toX, float toY, float clearance) {
    const float dx = toX - from.x, dy = toY - from.y, length = std::hypot(dx, dy);
    const float first = scaled(ROOM_CLEARANCE), span = length - first - scaled(clearance);
    const int gaps = std::max(int(std::lround(span / scaled(DOT_SPACING))), 1);
    const float angle = std::atan2(dy, dx) * 180 / std::numbers::pi_v<float> - 90;
    std::vector<DungeonMap::MapDot> dots;
    for (int i = 0; i <= gaps; ++i) {
        const float way = (first + span * float(i) / float(gaps)) / length;
        dots.push_back({from.x + dx * way + scaled(around(2)), from.y + dy * way, angle + around(8)});
    }
    return dots;
}

const mapLook::RoomSign& signOf(const MapRoomNode& node) {
    const auto sign =
        std::ranges::find_if(mapLook::SIGNS, [&](const auto& it) { return node.isOfKind(it.kind); });
    return sign == std::end(mapLook::SIGNS) ? mapLook::SIGNS[0] : *sign;
}

} // namespace

DungeonMap::DungeonMap() : bossHitbox(scaled(400), scaled(360)) {}
DungeonMap::~DungeonMap() = default;

// ---- where things stand

float DungeonMap::rowY(int row) const { return scaled(FIRST_ROW + ROW * float(row)); }
float DungeonMap::top() const { return bossY + scaled(ROOF_ABOVE_BOSS); }

void DungeonMap::showMap() {
    if (landings.empty() || landings.front().node != nodesOnWays(Dungeon::actMap).front()) layOut();
    markStates();
    alpha = 0;
}

void DungeonMap::forget() {
    landings.clear();
    legend.clearSelection();
}

void DungeonMap::layOut() {
    landings.clear();
    for (MapRoomNode* node : nodesOnWays(Dungeon::actMap))
        landings.push_back({node, columnX(node->x) + scaled(around(13)), rowY(node->y) + scaled(around(14)),
                            between(0, 360), between(0, 6.28f), Hitbox(scaled(114), scaled(114))});
    bossY = rowY(landings.back().node->y) + scaled(BOSS_ABOVE_LAST_ROW);
    for (Landing& from : landings) {
        for (const MapEdge& edge : from.node->edges) {
            const Landing* const to = landingAt(edge.dstX, edge.dstY);
            from.ways.push_back(to ? dotsBetween(from, to->x, to->y, ROOM_CLEARANCE)
                                   : dotsBetween(from, onScreenX(0.5f), bossY, BOSS_CLEARANCE));
        }
    }
}

Landing* DungeonMap::landingAt(int x, int y) {
    const auto found =
        std::ranges::find_if(landings, [=](const Landing& it) { return it.node->x == x && it.node->y == y; });
    return found == landings.end() ? nullptr : &*found;
}

// Rows from the foot upwards, so that each room knows whether a way still leads to it.
void DungeonMap::markStates() {
    const MapRoomNode& here = *Dungeon::currMapNode;
    for (Landing& landing : landings) {
        const MapRoomNode& node = *landing.node;
        const bool isNext = DungeonMapScreen::isNextRoom(node);
        const bool isAhead = std::ranges::any_of(node.parentList, [&](const MapRoomNode* parent) {
            const Landing* const below = landingAt(parent->x, parent->y);
            return below && parent->y > here.y && parent->leadsTo(node) && below->state != Landing::LOST;
        });
        landing.state = node.taken || &node == &here                 ? Landing::WALKED
                        : isNext && DungeonMapScreen::mayLeaveRoom() ? Landing::OPEN
                        : isNext || isAhead                          ? Landing::AHEAD
                                                                     : Landing::LOST;
    }
}

// ---- update

void DungeonMap::update(float newScrollY) {
    scrollY = newScrollY;
    alpha = MathHelper::easeFade(alpha, 1);
    for (Landing& landing : landings) updateLanding(landing);
    bossHitbox.moveCenter(onScreenX(0.5f), bossY + scrollY);
    bossHitbox.update();
    bossSize = MathHelper::easeHoverScale(bossSize, bossHitbox.hovered ? 1.08f : 1);
}

void DungeonMap::updateLanding(Landing& landing) {
    landing.hitbox.moveCenter(landing.x, landing.y + scrollY);
    landing.hitbox.update();
    landing.pulse += 5 * frameTime();
    const bool standsOut = landing.hitbox.hovered || legend.isIconHovered(*landing.node);
    const float size = landing.state == Landing::OPEN   ? 1.15f + 0.1f * std::cos(landing.pulse)
                       : landing.state == Landing::LOST ? 0.7f
                                                        : 0.85f;
    landing.size = MathHelper::easeHoverScale(landing.size, standsOut ? size + 0.25f : size);

    if (!landing.node->holdsEmeraldKey || Settings::hasEmeraldKey) return;
    if ((landing.keyFlameTimer -= frameTime()) <= 0) {
        landing.keyFlameTimer = between(0.2f, 0.4f);
        landing.keyFlames.push_back(make<FlameAnimationEffect>());
    }
    updateEffects(landing.keyFlames);
}

// ---- render

void DungeonMap::render(SpriteBatch& batch) {
    renderWalls(batch);
    for (const Landing& landing : landings) renderWays(batch, landing);
    for (const Landing& landing : landings) renderLanding(batch, landing);
    renderBoss(batch);
    legend.render(batch, alpha);
}

void DungeonMap::renderWalls(SpriteBatch& batch) {
    batch.setTint(withAlpha(Color(0x1E1931FF), alpha));
    batch.drawTextureRect(Images::WHITE_SQUARE_32, 0, 0, onScreenX(1), onScreenY(1));
}

void DungeonMap::renderWays(SpriteBatch& batch, const Landing& landing) {
    const MapRoomNode& node = *landing.node;
    for (size_t i = 0; i < node.edges.size(); ++i) {
        const bool isBehind = landing.state == Landing::LOST || node.taken;
        const Color color = node.edges[i].taken             ? mapLook::WALKED
                            : &node == Dungeon::currMapNode ? mapLook::OPEN
                            : isBehind                      ? withAlpha(mapLook::LOST, 0.6f)
                                                            : withAlpha(mapLook::AHEAD, 0.7f);
        batch.setTint(withAlpha(color, color.a * alpha));
        for (const MapDot& dot : landing.ways[i])
            drawCentered(batch, Images::MAP_DOT_1, dot.x, dot.y + scrollY, scaled(1), dot.rotation);
    }
}

void DungeonMap::renderLanding(SpriteBatch& batch, const Landing& landing) const {
    const float x = landing.x, y = landing.y + scrollY, size = scaled(landing.size);
    const auto draw = [&](const TextureRef& picture, const Color& color, float scale, float angle = 0) {
        batch.setTint(withAlpha(color, color.a * alpha));
        drawCentered(batch, picture, x, y, scale, angle);
    };
    const mapLook::RoomSign& sign = signOf(*landing.node);
    const bool isDim = landing.state == Landing::LOST && !legend.isIconHovered(*landing.node);
    if (landing.state == Landing::OPEN) draw(Images::MAP_GLOW, withAlpha(mapLook::WALKED, 0.7f), size * 0.8f);
    for (const auto& flame : landing.keyFlames)
        static_cast<const FlameAnimationEffect&>(*flame).renderScaled(batch, x, y, landing.size * 0.7f);
    draw(sign.outline, mapLook::INK, size);
    draw(sign.icon, isDim ? mapLook::LOST : sign.color, size);
    if (landing.state == Landing::WALKED) draw(Images::MAP_CIRCLE_5, mapLook::WALKED, size, landing.angle);
}

void DungeonMap::renderBoss(SpriteBatch& batch) {
    if (shownBoss != Dungeon::bossKey) {
        shownBoss = Dungeon::bossKey;
        bossIcon = loadBossPicture("boss", shownBoss);
        bossOutline = bossIcon ? loadBossPicture("bossOutline", shownBoss) : nullptr;
    }
    const float x = bossHitbox.cX, y = bossY + scrollY;
    batch.setTint(withAlpha(mapLook::INK, alpha));
    drawCentered(batch, bossOutline, x, y, scaled(bossSize));
    batch.setTint(withAlpha(mapLook::AHEAD, alpha));
    drawCentered(batch, bossIcon, x, y, scaled(bossSize));
}

} // namespace quillmarn
