#include "game/run/events/AbstractImageEvent.h"

#include "game/base/core/Services.h"
#include "game/base/drawing/Haze.h"
#include "game/base/drawing/VfxImages.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/EventDialog.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/vfx/Particle.h"

namespace quillmarn {

namespace {

// A dim wisp that circles the panel.
class EventBgParticle final : public Particle {
public:
    explicit EventBgParticle(float radius)
        : Particle(
              {.image = MathUtils::randomBool() ? Images::EVENT_BG_PARTICLE_1 : Images::EVENT_BG_PARTICLE_2,
               .life = 20,
               .rotation = between(0, 360),
               .spin = between(0.01f, 7) + radius / 300,
               .size = between(0.3f, 3) + radius / 900,
               .color = shade(between(0.05f, 0.1f)),
               .fadeIn = {4},
               .fadeOut = {4},
               .behind = true}),
          radius(scaled(radius)) {}

private:
    static Color shade(float light) { return {4 * light, 3.5f * light, 6 * light, 0.3f}; }

    void move(float delta) override {
        Particle::move(delta);
        now.x = onScreenX(0.5f) - radius * MathUtils::cosDegLookup(rotation);
        now.y = onScreenY(0.5f) - radius * MathUtils::sinDegLookup(rotation);
    }

    const float radius;
};

} // namespace

AbstractImageEvent::AbstractImageEvent(const EventRow& row)
    : AbstractEvent(row, EventType::IMAGE,
                    std::make_unique<GenericEventDialog>(LocalizedStrings::getEventStrings(row.id).NAME,
                                                         row.picture)) {}

void AbstractImageEvent::setImage(std::string_view picture) {
    static_cast<GenericEventDialog&>(*dialog).setImage(picture);
}

void AbstractImageEvent::update() {
    if (fightRunning) return;
    updateEffects(wisps);
    if (MathUtils::randomChance(0.1f)) wisps.push_back(make<EventBgParticle>(between(600, 670)));
    AbstractEvent::update();
}

void AbstractImageEvent::render(SpriteBatch& batch) {
    AbstractEvent::render(batch);
    if (fightRunning) return;
    Haze::paint(batch, Haze::Kind::FOG, [&] { renderEffects(batch, wisps, true); });
    Haze::show(batch, {0, 0, onScreenX(1), onScreenY(1)}, dialog->hiddenPlace());
}

void AbstractImageEvent::beginEventCombat() {
    room().playerEscaped = false;
    AbstractEvent::beginEventCombat();
    Services::fadeInFromBlack(1.5f);
    AbstractDungeon::renderScene = AbstractDungeon::RenderScene::NORMAL;
}

void AbstractImageEvent::returnFromCombat() {
    room().phase = RoomPhase::EVENT;
    room().battleOver = false;
    room().monsters->monsters.clear();
    room().rewards.clear();
    focused = true;
    fightRunning = endsWithRewards = false;
    dialog->show();
    Services::fadeInFromBlack(1.5f);
    AbstractDungeon::renderScene = AbstractDungeon::RenderScene::EVENT;
}

} // namespace quillmarn
