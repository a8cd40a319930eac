#include "game/run/screens/end/DoorUnlockScreen.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/GameCursor.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/Prefs.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/CurrentRun.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

namespace {

constexpr float WIDTH = 1920, HEIGHT = 1200, LEFT_HINGE = 470, RIGHT_HINGE = 1450; // in the door's pictures
constexpr float SECONDS_PER_LOCK = 1, SWING_TIME = 2;

float coveringScale() { return std::max(onScreenX(1) / WIDTH, onScreenY(1) / HEIGHT); }

// One of the door's pictures, narrowed towards a hinge.
void drawLayer(SpriteBatch& batch, const TextureRef& picture, float hinge = 0, float share = 1) {
    const float unit = coveringScale();
    batch.drawTextureRect(picture, onScreenX(0.5f) + unit * (hinge * (1 - share) - WIDTH / 2),
                          onScreenY(0.5f) - unit * HEIGHT / 2, unit * WIDTH * share, unit * HEIGHT);
}

class DoorFlashEffect final : public AbstractGameEffect {
public:
    explicit DoorFlashEffect(TextureRef lock) : lock(std::move(lock)) { duration = startDuration = 1.3f; }
    void update() override { done = (duration -= frameTime()) <= 0; }
    void render(SpriteBatch& batch) override {
        const float left = duration / startDuration;
        const float size = coveringScale() * Interpolation::swingIn.easeBetween(0.95f, 1.3f, left);
        batch.setTint({1, 1, 1, Interpolation::fade.ease(left)});
        drawGlowing(batch, [&] {
            for (const float more : {1.f, 1.1f})
                drawCentered(batch, lock, onScreenX(0.5f), onScreenY(0.5f), size * more);
        });
    }

private:
    const TextureRef lock;
};

struct DoorShineParticleEffect final : Particle {
    DoorShineParticleEffect(float x, float y, float size = between(0.5f, 1.5f))
        : Particle({.image = anyOf({Images::COMBAT_STRIKE_LINE_3, Images::GLOW_SPARK_2}),
                    .life = between(0.2f, 1),
                    .x = x,
                    .y = y,
                    .speedX = scaled(around(2000)),
                    .speedY = scaled(between(-1500, 2500)),
                    .gravity = scaled(3000) / size,
                    .size = size,
                    .flicker = 0.1f,
                    .stamps = 2,
                    .color = {between(0.7f, 1), between(0.6f, 0.7f), between(0.1f, 0.3f), 1},
                    .fadeOut = {1, flashes},
                    .pointsAhead = true,
                    .glows = true}) {}
};

} // namespace

DoorUnlockScreen::DoorUnlockScreen()
    : proceedButton(LocalizedStrings::getUIStrings("Proceed Button").TEXT[0]) {}
DoorUnlockScreen::~DoorUnlockScreen() = default;

void DoorUnlockScreen::openInRun() {
    becomeCurrent(CurrentScreen::DOOR_UNLOCK);
    begin({Lock::DUE, Lock::DUE, Lock::DUE}, nullptr);
}

void DoorUnlockScreen::openInMenu(PlayerClass winner, std::function<void()> leave) {
    const auto lockOf = [&](PlayerClass climber) {
        const bool hasWon = Services::playerPrefs->readBoolOr(nameOf(climber) + std::string("_WIN"), false);
        return climber == winner ? Lock::DUE : hasWon ? Lock::OPEN : Lock::SHUT;
    };
    begin({lockOf(PlayerClass::ZEZAZUZI), lockOf(PlayerClass::THE_SILENT), lockOf(PlayerClass::DEFECT)},
          std::move(leave));
}

void DoorUnlockScreen::loadPictures() {
    const auto load = [](const std::string& name) {
        return Images::loadImage("images/ui/door/" + name + ".png");
    };
    wall = load("wall");
    leftHalf = load("left");
    rightHalf = load("right");
    for (int i = 0; i < 3; ++i) lockPictures[i] = load("lock" + std::to_string(i + 1));
}

void DoorUnlockScreen::begin(std::array<Lock, 3> newLocks, std::function<void()> leave) {
    loadPictures();
    locks = newLocks;
    leaveToMenu = std::move(leave);
    phase = Phase::LOCKS;
    timer = SECONDS_PER_LOCK;
    swing = 0;
    effects.clear();
    proceedButton.hideAtOnce();
    GameCursor::hidden = true;
}

void DoorUnlockScreen::update() {
    if (leaveToMenu && takePress(CInputActionSet::cancel)) return end();
    updateEffects(effects);
    if (phase == Phase::DOOR) swing = std::min(swing + frameTime() / SWING_TIME, 1.0f);
    if (phase == Phase::WAITING) {
        if (proceedButton.update() || std::exchange(InputHelper::justClickedLeft, false)) end();
    } else if (phase != Phase::OVER && (timer -= frameTime()) <= 0) {
        advance();
    }
}

void DoorUnlockScreen::advance() {
    if (const auto due = std::ranges::find(locks, Lock::DUE); due != locks.end()) {
        *due = Lock::OPEN;
        Services::sound->play("ATTACK_MAGIC_SLOW_2");
        effects.push_back(make<DoorFlashEffect>(std::move(lockPictures[due - locks.begin()])));
        timer = SECONDS_PER_LOCK;
    } else if (phase == Phase::LOCKS && std::ranges::count(locks, Lock::SHUT) == 0) {
        for (int i = 0; i < 50; ++i)
            effects.push_back(make<DoorShineParticleEffect>(onScreenX(between(0.45f, 0.55f)),
                                                            onScreenY(between(0.45f, 0.55f))));
        phase = Phase::DOOR;
        timer = SWING_TIME;
    } else {
        GameCursor::hidden = false;
        phase = Phase::WAITING;
        leaveToMenu ? proceedButton.showButton() : end();
    }
}

void DoorUnlockScreen::end() {
    phase = Phase::OVER;
    GameCursor::hidden = false;
    if (leaveToMenu) {
        CurrentRun::showDoor = false;
        return leaveToMenu();
    }
    CurrentRun::nextDungeon = "DuvAvuvir";
    Services::mode = GameMode::GAMEPLAY;
    AbstractDungeon::dungeonFinished = true;
    AbstractDungeon::startFadeOut();
}

void DoorUnlockScreen::render(SpriteBatch& batch) {
    const float share = Interpolation::fade.easeBetween(1, 0.3f, swing), light = 0.4f + 0.6f * share;
    batch.setTint(Color::WHITE);
    drawLayer(batch, wall);
    batch.setTint({light, light, light, 1});
    drawLayer(batch, leftHalf, LEFT_HINGE, share);
    drawLayer(batch, rightHalf, RIGHT_HINGE, share);
    for (int i = 0; i < 3; ++i)
        if (locks[i] != Lock::OPEN) drawLayer(batch, lockPictures[i]);
    renderEffects(batch, effects, false);
    if (phase != Phase::WAITING) return;
    FontHelper::drawScreenHint(batch, LocalizedStrings::getUIStrings("DoorUnlockScreen").TEXT[swing > 0],
                               scaled(96), Settings::CREAM_COLOR);
    proceedButton.render(batch);
}

} // namespace quillmarn
