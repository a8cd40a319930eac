#include "support/autoPlayer/Hands.h"

#include "compat/WorkerPool.h"
#include "engine/math/MathUtils.h"
#include "game/QuillmarnGame.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/prefs/AsyncSaver.h"
#include "game/menus/mainMenu/MainMenuScreen.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "support/Menu.h"

#include <fmt/format.h>

#include <cmath>
#include <tuple>

namespace support {

using namespace quillmarn;

namespace {

constexpr float PATIENCE = 60; // seconds

// Which screen is up. While that stays the same, the things of its room exist.
auto scene() {
    const auto& menu = QuillmarnGame::mainMenuScreen;
    return std::tuple(menu ? int(menu->screen) : -1, bool(QuillmarnGame::dungeon), QuillmarnGame::isPopupOpen,
                      AbstractDungeon::screen, AbstractDungeon::floorNum, AbstractDungeon::isFadingOut);
}

} // namespace

// Runs the game, but leaves out the drawing of most frames, or of all.
struct Hands::Game final : engine::ApplicationListener {
    explicit Game(Hands& hands) : hands(hands) {}
    void create() override {
        // What the game makes at its start sways by chance, and a restless run depends on every frame. With a
        // fixed seed all of it sways alike each time.
        engine::MathUtils::sharedRandom() = engine::RandomXS128(1);
        game.create();
    }
    void dispose() override { game.dispose(); }
    void render() override {
        const float length = engine::Engine::graphics->rawFrameDelta();
        if (length < 0 || length > 0.25f) return; // the clock was set
        seconds += length;
        hands.driver.recordingGL.clear();
        ++frame;
        hands.drawsEvery > 0 && frame % hands.drawsEvery == 0 ? game.render() : game.update();
        if (QuillmarnGame::dungeon && hands.afterFrame) hands.afterFrame();
    }

    Hands& hands;
    QuillmarnGame game;
    int frame = 0;
    double seconds = 0;
};

Hands::Hands(support::Screen screen, ScreenSize size)
    : game(std::make_unique<Game>(*this)), driver(*game, screen, Player::NEW, size) {
    reachMenu(driver);
    finishWriting();
}

void Hands::finishWriting() {
    AsyncSaver::flushAndWait();
    compat::WorkerPool::finish();
}

Hands::~Hands() = default;

void Hands::countFramesAnew() { game->frame = 0; }

bool Hands::insist(const char* what, const Condition& isDone, const std::function<void()>& attempt) {
    const auto before = scene();
    for (const double end = game->seconds + PATIENCE; scene() == before; attempt()) {
        if (isDone()) return true;
        if (game->seconds > end) throw Fault(fmt::format("hangs: cannot {}", what));
    }
    return false;
}

bool Hands::waitFor(const char* what, const Condition& isDone) {
    return insist(what, isDone, [this] { driver.frames(); });
}

bool Hands::tapUntil(const char* what, const Hitbox& box, const Condition& isDone) {
    return insist(what, isDone, [&] { tap(middleOf(box)); });
}

void Hands::tapAway(const char* what, const Hitbox& box) {
    tapUntil(what, box, [] { return false; });
}

bool Hands::waitUntilStill(const Place& place) {
    std::optional<Point> last;
    return waitFor("find it at rest", [&] {
        const Point now = place();
        const std::optional<Point> before = std::exchange(last, now);
        return before && std::hypot(now.x - before->x, now.y - before->y) < scaled(30) * driver.frameLength;
    });
}

bool Hands::scrollTo(const Place& place) {
    for (std::optional<float> before; waitUntilStill(place);) {
        const float y = place().y, above = y - onScreenY(0.5f);
        if (std::abs(above) < onScreenY(0.2f) || (before && std::abs(y - *before) < scaled(20))) return true;
        before = y;
        int steps = int(above / Settings::scrollSpeed);
        const auto turn = [&] {
            const int step = steps > 0 ? 1 : -1;
            driver.turnWheel(step);
            steps -= step;
        };
        if (!insist(
                "scroll", [&] { return steps == 0; }, turn))
            break;
    }
    return false;
}

Point Hands::inWindow(Point point) const {
    return {point.x + float(Settings::letterboxOffsetX), point.y + float(Settings::letterboxOffsetY)};
}

void Hands::look() { driver.frames(int(0.5f / driver.frameLength) + 1); }

void Hands::tap(Point point) {
    if (point.x < 0 || point.x > onScreenX(1) || point.y < 0 || point.y > onScreenY(1))
        return void(driver.frames());
    const auto [x, y] = inWindow(point);
    driver.tap(x, y);
}

void Hands::drag(Point from, Point to) {
    driver.drag(inWindow(from).x, inWindow(from).y, inWindow(to).x, inWindow(to).y, 1);
}

void Hands::pointAt(Point point) { driver.pointAt(inWindow(point).x, inWindow(point).y); }

} // namespace support
