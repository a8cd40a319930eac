// The event at the top of the Root Lofts, where most climbs end.
#include "game/base/core/RunFlags.h"
#include "game/content/events/EventOf.h"
#include "game/content/monsters/AnimationListeners.h"
#include "game/run/characters/AnimatedNpc.h"
#include "game/run/events/EventDialog.h"
#include "game/run/screens/end/DoorUnlockScreen.h"
#include "game/run/screens/end/EndScreens.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

// A blow that lands near a point after `delay` seconds, and shows its damage.
class DamageHeartEffect final : public AbstractGameEffect {
public:
    DamageHeartEffect(AttackEffect blow, int damage, float delay, float x, float y)
        : blow(blow), damage(damage), x(x + scaled(around(150))), y(y + scaled(around(150))) {
        duration = delay;
    }

    void update() override {
        done = (duration -= frameTime()) <= 0;
        if (!done) return;
        queueEffect(make<FlashAtkImgEffect>(x, y, blow));
        queueEffect(make<StrikeEffect>(nullptr, x, y, damage));
    }
    void render(SpriteBatch&) override {}

private:
    const AttackEffect blow;
    const int damage;
    const float x, y;
};

struct DreltHeart final : EventOf<DreltHeart> {
    static constexpr EventRow row{.id = "Drelt Heart"};
    static constexpr int DAMAGE = 750;
    void begin() override {
        heart.addAnimationListener(std::make_shared<HeartAnimListener>());
        offerContinue(text(0), [this] {
            say(text(player().character.heartText));
            offer(option(0), [this] {
                strike();
                offerContinue(text(5, {{"n", DAMAGE}}), [this] { offerEnd(); });
            });
        });
    }

    void strike() const {
        show<BorderFlashEffect>(player().character.heartSlash);
        const auto& blows = player().character.heartAttacks;
        const int count = int(blows.size());
        float delay = 0;
        for (int i = 0; i < count; ++i, delay += between(0.05f, 0.2f))
            show<DamageHeartEffect>(blows[i], DAMAGE / count + (i < DAMAGE % count), delay, x,
                                    y + scaled(200));
    }

    void offerEnd() {
        const bool goesOn = Settings::isFinalActAvailable && Settings::hasRubyKey &&
                            Settings::hasEmeraldKey && Settings::hasSapphireKey;
        if (goesOn) Dungeon::doorUnlockScreen->loadPictures();
        say(text(goesOn ? 7 : 6));
        offer(option(goesOn ? 2 : 1), [=, this] {
            dialog->clear();
            goesOn ? Dungeon::doorUnlockScreen->openInRun() : DeathScreen::open();
        });
    }

    void render(SpriteBatch& batch) override { heart.draw(batch); }

    const float x = onScreenX(0.72f), y = Dungeon::floorY() - scaled(60);
    AnimatedNpc heart{x, y, "images/npcs/heart/skeleton.atlas", "images/npcs/heart/skeleton.json", "idle"};
};

} // namespace

EventList heartEvents() { return eventsOf<DreltHeart>(); }

} // namespace quillmarn
