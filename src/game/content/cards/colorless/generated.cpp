#include "game/content/cards/colorless/generated.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/vfx/AuraEffects.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

struct ExpungeVFXAction final : VerbAction {
    explicit ExpungeVFXAction(Ref<AbstractMonster> target)
        : VerbAction([=] {
              if (!target || target->isGoneFromFight()) return;
              queueFirst<VFXAction>(make<AnimatedSlashEffect>(target->hitbox.cX,
                                                              target->hitbox.cY - scaled(30), -500, -500, 135,
                                                              4, Color::VIOLET, Palette::SILK));
              queueFirst<SFXAction>("ATTACK_MAGIC_BEAM_SHORT", 0.7f, true);
              queueFirst<SFXAction>("ATTACK_IRON_3", 0.2f);
          }) {}
};

// An icon rises above somebody who has an idea.
struct LightBulbEffect final : Particle {
    explicit LightBulbEffect(const Hitbox& box)
        : Particle({.image = AbstractPower::largeIconOf("curiosity"),
                    .life = 0.8f,
                    .x = box.cX,
                    .y = box.cY + box.height / 2 - scaled(50),
                    .toX = box.cX,
                    .toY = box.cY + box.height / 2 + scaled(70),
                    .way = eased<Interpolation::swingIn>,
                    .alpha = [](float left) { return left < 0.8f ? smoothly(2 * left) : 0; },
                    .glows = true}) {}
};

struct OmegaFlashEffect final : Particle {
    OmegaFlashEffect(float x, float y, const engine::AtlasRegion* icon)
        : Particle({.image = icon,
                    .life = 0.5f,
                    .x = x,
                    .y = y,
                    .size = 2,
                    .flicker = 0.03f,
                    .stamps = 2,
                    .glows = true}) {}
    void begin() override { Services::sound->playWithPitchOffset("BLOCK_ATTACK", -0.5f); }
};

struct OmegaPower final : PlayerPower<OmegaPower> {
    static constexpr PowerRow row{.id = "OmegaPower", .icon = "omega"};
    using PlayerPower::PlayerPower;
    void whenTurnEnds(bool isPlayer) override {
        if (!isPlayer) return;
        flashIcon();
        for (const auto& monster : livingMonsters())
            effectOn<OmegaFlashEffect>(monster.get(), pace(0, 0.2f), largeIcon());
        damageAll(nullptr, amount, FIRE, true);
    }
};

} // namespace

void Beta::play() { shuffleIntoDrawPile(make<Omega>()); }

void Expunger::play(AbstractMonster* target) {
    for (int i = 0; i < magicNumber; ++i) {
        queueLast<ExpungeVFXAction>(target);
        attack(target, NO_EFFECT);
    }
}

void Expunger::setHitCount(int count) {
    magicNumber = baseMagicNumber = upgraded ? count + 1 : count;
    describe(texts.EXTENDED_DESCRIPTION[magicNumber == 1]);
}

Ref<AbstractCard> Expunger::copyWithStats() const {
    const Ref<AbstractCard> copy = CardOf::copyWithStats();
    copy->magicNumber = magicNumber;
    copy->describe(rawDescription);
    return copy;
}

void Insight::play() {
    effect<LightBulbEffect>(pace(0, 0.2f), player()->hitbox);
    drawCards(magicNumber);
}

void Miracle::play() {
    if (!Settings::disableParticles) effect<BorderFlashEffect>(0, Color::GOLDENROD, true);
    effect<MiracleEffect>(0);
    gainEnergy(upgraded ? 2 : 1);
}

void Omega::play() { gain<OmegaPower>(magicNumber); }

Shiv::Shiv() {
    if (AbstractDungeon::inCombat()) damage = baseDamage += player()->powerAmount("Accuracy");
}

void ThroughViolence::play(AbstractMonster* target) {
    effectOn<ViolentAttackEffect>(target, pace(0, 0.4f), Color::VIOLET);
    attack(target, SLASH_HEAVY);
}

CardList generatedCards() {
    return oneOfEach<Beta, Expunger, Insight, Miracle, Omega, Safety, Shiv, Smite, ThroughViolence>();
}

PowerList powersOfGeneratedCards() { return powersOf<OmegaPower>(); }

} // namespace quillmarn
