#include "support/paint.h"

#include "engine/graphics/g2d/Batch.h"
#include "game/QuillmarnGame.h"
#include "game/base/prefs/Prefs.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/screens/views/DungeonMapScreen.h"
#include "game/run/shop/ShopScreen.h"
#include "support/Run.h"
#include "support/Visit.h"

#include <cmath>

namespace support {

using namespace quillmarn;
using Dungeon = AbstractDungeon;

namespace {

struct Spot {
    double x, y;
};
using Shape = std::vector<Spot>;

// The part of a shape where `inside` is not below 0.
template <class Inside> Shape cut(const Shape& shape, Inside&& inside) {
    Shape kept;
    for (size_t i = 0; i < shape.size(); ++i) {
        const Spot from = shape[i], to = shape[(i + 1) % shape.size()];
        const double before = inside(from), after = inside(to);
        if (before >= 0) kept.push_back(from);
        if ((before < 0) == (after < 0)) continue;
        const double way = before / (before - after);
        kept.push_back({std::lerp(from.x, to.x, way), std::lerp(from.y, to.y, way)});
    }
    return kept;
}

double areaOf(const Shape& shape) {
    double sum = 0;
    for (size_t i = 0; i < shape.size(); ++i) {
        const Spot a = shape[i], b = shape[(i + 1) % shape.size()];
        sum += a.x * b.y - a.y * b.x;
    }
    return std::abs(sum) / 2;
}

void openTitle() {
    QuillmarnGame::saveSlotPrefs->writeInt("DEFAULT_SLOT", 0);
    QuillmarnGame::mainMenuScreen->open(CurScreen::MAIN_MENU);
}

void openFirstFight() { startInFirstFight(1); }

// Five enemies, and ten cards of all colours.
void openFullFight() {
    startBelowMap(1);
    for (const auto& [hash, card] : CardLibrary::cards)
        if (Dungeon::player->masterDeck.cardCount() < 60)
            Dungeon::player->masterDeck.cards.push_back(card->freshCopy());
    Dungeon::player->masterHandSize = 10;
    enterFight("Lots of Slimes");
}

void openMap() {
    startBelowMap(1);
    Dungeon::dungeonMapScreen->open(false);
}

void openShop() {
    startBelowMap(1);
    enterRoom(makeRoom(RoomKind::SHOP));
    Dungeon::shopScreen->open();
}

void openHearth() {
    startBelowMap(1);
    enterRoom(makeRoom(RoomKind::REST));
}

void openEvent() {
    startBelowMap(1);
    enterEvent("The Cleric");
}

} // namespace

double paintOf(const RecordingGL& gl, ScreenSize size) {
    const double width = size.width, height = size.height;
    double paint = 0, share = 1; // share: how much of the screen the viewport covers
    size_t next = 0;
    for (const RecordingGL::Call& call : gl.calls) {
        if (call.name == "glViewport") share = call.arguments[2] * call.arguments[3] / (width * height);
        if (call.name != "glDrawElements") continue;
        const RecordingGL::Draw& draw = gl.draws.at(next++);
        const auto corner = [&](uint16_t index) {
            const float* const at = &draw.vertices[size_t(index) * engine::VERTEX_SIZE];
            return Spot{at[0], at[1]};
        };
        for (size_t i = 0; i + 2 < draw.indices.size(); i += 3) {
            Shape shape{corner(draw.indices[i]), corner(draw.indices[i + 1]), corner(draw.indices[i + 2])};
            shape = cut(shape, [=](Spot at) { return width - at.x; });
            shape = cut(shape, [=](Spot at) { return at.x; });
            shape = cut(shape, [=](Spot at) { return height - at.y; });
            shape = cut(shape, [=](Spot at) { return at.y; });
            paint += areaOf(shape) / (width * height) * share;
        }
    }
    return paint;
}

const std::vector<View>& views() {
    static const std::vector<View> all{{"title", 4, openTitle},
                                       {"first fight", 4, openFirstFight},
                                       {"full fight", 5, openFullFight},
                                       {"map", 3, openMap},
                                       {"shop", 4, openShop},
                                       {"hearth", 4, openHearth},
                                       {"event", 4, openEvent}};
    return all;
}

double paintOf(GameDriver& driver, const View& view) {
    constexpr int SECONDS = 20, FRAMES = 60;
    view.open();
    driver.pointAt(1000, 700); // no card is held up
    const float usual = std::exchange(driver.frameLength, 0.05f);
    for (int frame = 0; frame < 20 * SECONDS; ++frame) {
        driver.frames();
        driver.recordingGL.clear();
    }
    driver.frameLength = usual;
    double paint = 0;
    for (int frame = 0; frame < FRAMES; ++frame) {
        driver.frames();
        paint += paintOf(driver.recordingGL) / FRAMES;
        driver.recordingGL.clear();
    }
    return paint;
}

} // namespace support
