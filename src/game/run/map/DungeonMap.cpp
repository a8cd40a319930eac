#include "game/run/map/DungeonMap.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/map/keyTips.h"
#include "game/run/map/mapLook.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/ui/panels/TopPanel.h"
#include "game/run/vfx/hud/MapEffects.h"

namespace quillmarn {

namespace {

using Dungeon = AbstractDungeon;
using Landing = DungeonMap::Landing;

constexpr float COLUMN = 140.8f, ROW = 150, FIRST_ROW = 255, BOSS_ABOVE_LAST_ROW = 410, ROOF_ABOVE_BOSS = 440;
constexpr float STEP_HEIGHT = 11, ABOVE_ROOM = 34, BELOW_ROOM = 52, BELOW_BOSS = 296;

constexpr std::pair<const char*, const char*> BOSS_PICTURES[] = {
    {"The Guardian", "guardian"}, {"Dezavuriz", "dezavuriz"},  {"Slime Boss", "slime"},
    {"Collector", "collector"},   {"Automaton", "automaton"},  {"Champ", "champ"},
    {"Awakened One", "awakened"}, {"Time Eater", "timeeater"}, {"Donu and Deca", "donu"},
    {"The Heart", "heart"}};

TextureRef loadPicture(const std::string& name) {
    return Images::loadImage("images/ui/map/" + name + ".png");
}

TextureRef loadBossPicture(const std::string& key) {
    for (const auto& [boss, name] : BOSS_PICTURES)
        if (key == boss) return loadPicture(std::string("boss/") + name);
    logRunWarning("UNKNOWN BOSS ICON: {}", key);
    return nullptr;
}

// The act's own colour, as a light on the walls.
Color lightOfAct() {
    const Color& act = Dungeon::fadeColor;
    const float most = std::max({act.r, act.g, act.b, 0.01f});
    return {0.7f + 0.3f * act.r / most, 0.7f + 0.3f * act.g / most, 0.7f + 0.3f * act.b / most, 1};
}

float columnX(int column) { return onScreenX(0.5f) + scaled(COLUMN) * float(column - 3); }

std::vector<DungeonMap::MapDot> stepsBetween(const Landing& from, float toX, float toY) {
    const float lean = std::clamp(toX - from.x, -scaled(COLUMN), scaled(COLUMN)) / 5;
    const float fromX = from.x + lean, fromY = from.y + scaled(ABOVE_ROOM), dx = toX - lean - fromX,
                dy = toY - fromY;
    const int gaps = std::max(int(std::max(dy, std::abs(dx)) / scaled(STEP_HEIGHT)), 1);
    std::vector<DungeonMap::MapDot> steps;
    for (int i = 0; i <= gaps; ++i) {
        const float way = float(i) / float(gaps);
        steps.push_back({fromX + dx * way, fromY + dy * way});
    }
    return steps;
}

const mapLook::RoomSign& signOf(const MapRoomNode& node) {
    const auto sign =
        std::ranges::find_if(mapLook::SIGNS, [&](const auto& it) { return node.isOfKind(it.kind); });
    return sign == std::end(mapLook::SIGNS) ? mapLook::SIGNS[0] : *sign;
}

} // namespace

struct DungeonMap::Pictures {
    const TextureRef top = loadPicture("mapTop"), walls = loadPicture("mapMid"), foot = loadPicture("mapBot"),
                     ledge = loadPicture("ledge"), lantern = loadPicture("lantern");
    std::string bossKey;
    TextureRef boss;
};

DungeonMap::DungeonMap() : bossHitbox(scaled(500), scaled(520)) {}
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
    pictures = nullptr;
}

void DungeonMap::layOut() {
    landings.clear();
    for (MapRoomNode* node : nodesOnWays(Dungeon::actMap))
        landings.push_back({node, columnX(node->x) + scaled(around(13)), rowY(node->y) + scaled(around(6)),
                            between(0, 360), Hitbox(scaled(114), scaled(114))});
    bossY = std::max(rowY(landings.back().node->y) + scaled(BOSS_ABOVE_LAST_ROW),
                     onScreenY(1) - scaled(ROOF_ABOVE_BOSS)); // a short map still fills the screen
    for (Landing& from : landings) {
        for (const MapEdge& edge : from.node->edges) {
            const Landing* const to = landingAt(edge.dstX, edge.dstY);
            from.ways.push_back(to ? stepsBetween(from, to->x, to->y - scaled(BELOW_ROOM))
                                   : stepsBetween(from, std::lerp(from.x, onScreenX(0.5f), 0.3f),
                                                  bossY - scaled(BELOW_BOSS)));
        }
    }
}

Landing* DungeonMap::landingAt(int x, int y) {
    const auto found =
        std::ranges::find_if(landings, [=](const Landing& it) { return it.node->x == x && it.node->y == y; });
    return found == landings.end() ? nullptr : &*found;
}

// Goes through the rows from the foot upwards, so that each room knows whether a way still leads to it.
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
    time += frameTime();
    alpha = MathHelper::easeFade(alpha, 1);
    if (DungeonMapScreen::mayLeaveRoom() && std::ranges::count(landings, Landing::OPEN, &Landing::state) == 0)
        markStates(); // the room may have been completed behind the open map
    for (Landing& landing : landings) updateLanding(landing);
    bossHitbox.moveCenter(onScreenX(0.5f), bossY + scrollY);
    bossHitbox.update();
    bossSize = MathHelper::easeHoverScale(bossSize, bossHitbox.hovered ? 1.08f : 1);
}

void DungeonMap::updateLanding(Landing& landing) {
    landing.hitbox.moveCenter(landing.x, landing.y + scrollY);
    landing.hitbox.update();
    const bool standsOut = landing.hitbox.hovered || legend.isIconHovered(*landing.node);
    const float size = landing.state == Landing::OPEN   ? 0.95f + 0.08f * std::cos(5 * time + landing.angle)
                       : landing.state == Landing::LOST ? 0.6f
                                                        : 0.72f;
    landing.size = MathHelper::easeHoverScale(landing.size, standsOut ? size + 0.2f : size);

    if (!landing.node->guardsKey()) return;
    if ((landing.keyFlameTimer -= frameTime()) <= 0) {
        landing.keyFlameTimer = between(0.2f, 0.4f);
        landing.keyFlames.push_back(make<FlameAnimationEffect>());
    }
    updateEffects(landing.keyFlames);
}

// ---- render

void DungeonMap::loadPictures() {
    if (!pictures) pictures = std::make_unique<Pictures>();
    if (pictures->bossKey != Dungeon::bossKey)
        pictures->boss = loadBossPicture(pictures->bossKey = Dungeon::bossKey);
}

void DungeonMap::render(SpriteBatch& batch) {
    renderWalls(batch);
    for (const Landing& landing : landings) renderWays(batch, landing);
    for (const Landing& landing : landings) renderLanding(batch, landing);
    renderBoss(batch);
    renderLantern(batch);
    for (const Landing& landing : landings)
        if (landing.state == Landing::OPEN) drawFocusCorners(batch, landing.hitbox, alpha);
    drawFocusCorners(batch, bossHitbox, alpha);
    coverEdge(batch, onScreenY(1), -scaled(TopPanel::DEPTH), 0.7f * alpha);
    legend.render(batch, alpha);
}

void DungeonMap::renderWalls(SpriteBatch& batch) {
    const float width = std::max(onScreenX(1), scaled(1920)), left = onScreenX(0.5f) - width / 2;
    const auto draw = [&](const TextureRef& picture, float y, float height) {
        if (y < onScreenY(1) && y + height > 0) batch.drawTextureRect(picture, left, y, width, height);
    };
    batch.setTint(withAlpha(lightOfAct(), alpha));
    const float tile = scaled(900);
    for (float y = std::fmod(scrollY, tile) - tile; y < onScreenY(1); y += tile)
        draw(pictures->walls, y, tile);
    draw(pictures->top, top() + scrollY - scaled(740), scaled(740));
    draw(pictures->foot, scrollY, scaled(240));
    batch.setTint(withAlpha(mapLook::INK, alpha)); // what shows when the map is pulled past an end
    draw(Images::WHITE_SQUARE_32, top() + scrollY, onScreenY(1));
    draw(Images::WHITE_SQUARE_32, scrollY - onScreenY(1), onScreenY(1));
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
            drawCentered(batch, Images::MAP_DOT_1, dot.x, dot.y + scrollY, scaled(1));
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
    if (landing.state == Landing::OPEN) draw(Images::MAP_GLOW, withAlpha(mapLook::WALKED, 0.9f), size);
    batch.setTint(isDim ? Color(0.5f, 0.5f, 0.7f, alpha) : withAlpha(Color::WHITE, alpha));
    drawCentered(batch, pictures->ledge, x, y - scaled(44), scaled(0.8f));
    for (const auto& flame : landing.keyFlames)
        static_cast<const FlameAnimationEffect&>(*flame).renderScaled(batch, x, y, landing.size);
    draw(sign.outline, mapLook::INK, size);
    draw(sign.icon, isDim ? mapLook::LOST : sign.color, size);
    if (landing.state == Landing::WALKED)
        draw(Images::MAP_CIRCLE_5, mapLook::WALKED, size * 1.1f, landing.angle);
    const AbstractRelic* const wings =
        landing.state == Landing::OPEN ? Dungeon::currMapNode->wingsTo(*landing.node) : nullptr;
    if (wings) {
        batch.setTint(withAlpha(Color::WHITE, alpha));
        drawCentered(batch, wings->image, x + scaled(42), y - scaled(36), scaled(0.7f));
    }
    if (!landing.hitbox.hovered) return;
    std::vector<PowerTip> tips;
    if (wings) tips = wings->tips;
    if (landing.node->guardsKey()) tips.insert(tips.end(), {tipOfBurningElite(), tipOfThreeKeys()});
    if (!tips.empty()) TipHelper::queuePowerTips(x + scaled(70), y - scaled(60), tips);
}

void DungeonMap::renderBoss(SpriteBatch& batch) {
    const float x = onScreenX(0.5f), y = bossY + scrollY;
    const bool isOpen = Dungeon::currMapNode->leadsToBoss() && DungeonMapScreen::mayLeaveRoom();
    if (isOpen) {
        batch.setTint(withAlpha(mapLook::WALKED, alpha * (0.7f + 0.2f * std::cos(5 * time))));
        drawCentered(batch, Images::MAP_GLOW, x, y, scaled(2.6f));
    }
    batch.setTint(withAlpha(Color::WHITE, alpha));
    drawCentered(batch, pictures->boss, x, y - scaled(10), scaled(bossSize));
    FontHelper::drawTextCentered(batch, FontHelper::buttonLabelFont,
                                 MonsterHelper::encounterDisplayName(Dungeon::bossKey), x, y - scaled(250),
                                 withAlpha(isOpen ? Settings::GOLD_COLOR : Settings::CREAM_COLOR, alpha));
}

// The lantern hangs where the player is.
void DungeonMap::renderLantern(SpriteBatch& batch) {
    const MapRoomNode& here = *Dungeon::currMapNode;
    const Landing* const landing = landingAt(here.x, here.y);
    const float x = landing ? landing->x - scaled(74) : onScreenX(0.5f) - scaled(here.y < 0 ? 0 : 310);
    const float y = landing ? landing->y - scaled(14) : here.y < 0 ? scaled(155) : bossY - scaled(190);
    batch.setTint(withAlpha(Color::WHITE, alpha));
    drawCentered(batch, pictures->lantern, x, y + scrollY, scaled(1.2f), 6 * std::sin(2 * time));
}

} // namespace quillmarn
