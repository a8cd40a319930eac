#pragma once
// Every effect that a header offers, as its users make it. CheckEffects.cmake tells when one is left out.
#include "game/base/drawing/ImageMaster.h"
#include "game/content/vfx/AuraEffects.h"
#include "game/content/vfx/Beams.h"
#include "game/content/vfx/BloodEffects.h"
#include "game/content/vfx/CardOwnEffects.h"
#include "game/content/vfx/FireEffects.h"
#include "game/content/vfx/HeartEffects.h"
#include "game/content/vfx/IntenseZoomEffect.h"
#include "game/content/vfx/LightEffects.h"
#include "game/content/vfx/MonsterEffects.h"
#include "game/content/vfx/MonsterFire.h"
#include "game/content/vfx/SceneEffects.h"
#include "game/content/vfx/SlashEffects.h"
#include "game/content/vfx/SmokeEffects.h"
#include "game/content/vfx/StageEffects.h"
#include "game/content/vfx/ThrownEffects.h"
#include "game/content/vfx/WeatherEffects.h"
#include "game/content/vfx/WebEffects.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/orbs/Orbs.h"
#include "game/run/potions/AbstractPotion.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/powers/PowerLibrary.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/vfx/LightFlareParticleEffect.h"
#include "game/run/vfx/campfire/CampfireCovers.h"
#include "game/run/vfx/campfire/CampfireParticles.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/combat/ImpactEffects.h"
#include "game/run/vfx/combat/IntentEffects.h"
#include "game/run/vfx/combat/OrbEffects.h"
#include "game/run/vfx/combat/PowerEffects.h"
#include "game/run/vfx/combat/StanceEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"
#include "game/run/vfx/hud/EndEffects.h"
#include "game/run/vfx/hud/GameSavedEffect.h"
#include "game/run/vfx/hud/HudGlowEffects.h"
#include "game/run/vfx/hud/ItemEffects.h"
#include "game/run/vfx/hud/MapEffects.h"
#include "game/run/vfx/hud/PanelEffects.h"
#include "game/run/vfx/hud/RestartForChangesEffect.h"
#include "game/run/vfx/hud/RewardEffects.h"
#include "game/run/vfx/hud/TurnEffects.h"
#include "game/run/vfx/sparks.h"
#include "game/run/vfx/speech/ShopSpeechBubble.h"
#include "game/run/vfx/speech/SpeechBubble.h"
#include "game/run/vfx/speech/SpeechTextEffect.h"
#include "game/run/vfx/speech/ThoughtBubble.h"

#include <functional>

namespace support {

struct EffectCase {
    const char* name;
    std::function<void()> start;
    std::function<void()> end = {}; // stops an effect that does not end by itself
    bool isSeen = true;
};

#define EFFECT(Class, ...)                                                                                   \
    EffectCase {                                                                                             \
#Class, [=] { showEffect(make<Class>(__VA_ARGS__)); }                                                \
    }
#define CALL(function, ...)                                                                                  \
    EffectCase {                                                                                             \
#function, [=] { function(__VA_ARGS__); }                                                            \
    }

// The effects that are shown in a fight.
inline std::vector<EffectCase> everyEffect() {
    using namespace quillmarn;
    using Wave = ShockWaveEffect::ShockWaveType;
    AbstractPlayer* const player = AbstractDungeon::player;
    AbstractMonster* const monster = AbstractDungeon::monstersInRoom()->monsters.front().get();
    const float x = monster->hitbox.cX, y = monster->hitbox.cY, ownX = player->hitbox.cX,
                ownY = player->hitbox.cY;
    const auto card = [] { return CardLibrary::newCardCopy("Strike_R"); };
    const Ref<AbstractPower> power = PowerLibrary::build("Strength", player, 1);
    const Ref<AbstractPower> pictured = PowerLibrary::build("Strength", player, 1);
    pictured->iconTexture = ImageMaster::WHITE_SQUARE_32;
    const Color red = Color::SCARLET, gold = Color::GOLD;
    const auto dismiss = [] {
        for (const auto& effect : AbstractDungeon::effectList)
            if (auto* bubble = dynamic_cast<SpeechBubble*>(effect.get())) bubble->dismiss();
    };
    std::vector<EffectCase> cases{
        // at a creature
        EFFECT(StrikeEffect, monster, x, y, 25),
        EFFECT(StrikeEffect, nullptr, x, y, 0),
        EFFECT(DamageImpactCurvyEffect, x, y),
        EFFECT(BlockedNumberEffect, x, y, 5),
        EFFECT(BlockedWordEffect, monster, x, y, "Blocked"),
        EFFECT(BlockImpactLineEffect, x, y),
        EFFECT(HbBlockBrokenEffect, x, y),
        EFFECT(HealEffect, ownX, ownY, 5),
        EFFECT(TextAboveCreatureEffect, x, y, "Stuck", red),
        EFFECT(RelicAboveCreatureEffect, ownX, ownY, player->relics.front().get()),
        EFFECT(GainPennyEffect, player, x, y, ownX, ownY, true),
        EFFECT(RainingGoldEffect, 120),
        EFFECT(FlashPowerEffect, *power),
        EFFECT(FlashPowerEffect, *pictured),
        EFFECT(GainPowerEffect, *power),
        EFFECT(PowerBuffEffect, x, y, "Strong"),
        EFFECT(PowerDebuffEffect, x, y, "Weak"),
        EFFECT(PowerExpireTextEffect, x, y, "Weak", power->largeIcon()),
        EFFECT(MoveNameEffect, x, y, "Thump"),
        EFFECT(FlashIntentEffect, ImageMaster::INTENT_DEFEND, monster),
        EFFECT(BuffParticleEffect, x, y),
        EFFECT(DebuffParticleEffect, x, y),
        EFFECT(ShieldParticleEffect, x, y),
        EFFECT(StunStarEffect, x, y),
        EFFECT(UnknownParticleEffect, x, y),
        // orbs and stances
        CALL(sparkleDark, x, y),
        CALL(sparkleFrost, x, y),
        CALL(sparkleLightning, x, y),
        CALL(sparklePlasma, x, y),
        CALL(burstDark, x, y),
        CALL(burstFrost, x, y),
        CALL(burstLightning, x, y),
        CALL(burstPlasma, x, y),
        EFFECT(OrbFlareEffect, make<Frost>().get(), red, gold),
        CALL(showCalmParticle),
        CALL(showWrathParticle),
        CALL(showDivinityParticle),
        CALL(showCalmAura),
        CALL(showWrathAura),
        CALL(showDivinityAura),
        EFFECT(StanceChangeParticleGenerator, "Wrath"),
        EFFECT(StanceChangeParticleGenerator, "Divinity"),
        // what cards and monsters let loose
        EFFECT(LightningEffect, x, y),
        EFFECT(VerticalAuraEffect, red, ownX, ownY),
        EFFECT(MiracleEffect),
        EFFECT(SmallLaserEffect, ownX, ownY, x, y),
        EFFECT(SweepingBeamEffect, ownX, ownY, false),
        EFFECT(LaserBeamEffect, x, y),
        EFFECT(MindblastEffect, ownX, ownY, false),
        EFFECT(HemokinesisEffect, player->hitbox, monster->hitbox),
        EFFECT(FlyingOrbEffect, x, y),
        EFFECT(AdrenalineEffect),
        EFFECT(CleaveEffect),
        EFFECT(WeightyImpactEffect, x, y),
        EFFECT(VerticalImpactEffect, x, y),
        EFFECT(IronWaveEffect, ownX, ownY, x),
        EFFECT(SearingBlowEffect, x, y, 3),
        EFFECT(WhirlwindEffect),
        EFFECT(OfferingEffect),
        EFFECT(ShockWaveEffect, ownX, ownY, red, Wave::ADDITIVE),
        EFFECT(ShockWaveEffect, ownX, ownY, red, Wave::NORMAL),
        EFFECT(ShockWaveEffect, ownX, ownY, gold, Wave::CHAOTIC),
        EFFECT(IntimidateEffect, ownX, ownY),
        EFFECT(InflameEffect, *player),
        EFFECT(FlameBarrierEffect, ownX, ownY),
        EFFECT(BloodShotEffect, x, y, ownX, ownY, 5),
        EFFECT(ViceCrushEffect, ownX, ownY),
        EFFECT(HeartBuffEffect, x, y),
        EFFECT(HeartMegaDebuffEffect),
        EFFECT(IntenseZoomEffect, x, y, true),
        EFFECT(IntenseZoomEffect, x, y, false),
        EFFECT(EmptyStanceEffect, ownX, ownY),
        EFFECT(DevotionEffect),
        EFFECT(SanctityEffect, ownX, ownY),
        EFFECT(ThirdEyeEffect, ownX, ownY),
        EFFECT(GiantEyeEffect, ownX, ownY + player->hitbox.height, Color::VIOLET),
        EFFECT(GiantTextEffect, x, y, "Judged"),
        EFFECT(FastingEffect, ownX, ownY, gold),
        EFFECT(PressurePointEffect, x, y),
        EFFECT(FlickCoinEffect, ownX, ownY, x, y),
        EFFECT(GoldenSlashEffect, ownX, ownY, false),
        EFFECT(RoomTintEffect, red, 0.8f),
        EFFECT(CollectorCurseEffect, ownX, ownY),
        EFFECT(GhostlyFireEffect, x, y),
        EFFECT(GhostlyWeakFireEffect, x, y),
        EFFECT(GlowyFireEyesEffect, x, y),
        EFFECT(StaffFireEffect, x, y),
        EFFECT(TorchHeadFireEffect, x, y),
        EFFECT(LightFlareParticleEffect, x, y, gold),
        EFFECT(GhostIgniteEffect, ownX, ownY),
        EFFECT(FireballEffect, x, y, ownX, ownY),
        EFFECT(ScreenOnFireEffect),
        EFFECT(BiteEffect, ownX, ownY),
        EFFECT(AnimatedSlashEffect, x, y, 500, 200, 290, 3, red, gold),
        EFFECT(AdditiveSlashImpactEffect, x, y, gold),
        EFFECT(ViolentAttackEffect, x, y, red),
        EFFECT(ClashEffect, x, y),
        EFFECT(ClawEffect, x, y, red, gold),
        EFFECT(RipAndTearEffect, x, y, red, gold),
        EFFECT(ScrapeEffect, x, y),
        EFFECT(WallopEffect, 9, x, y),
        EFFECT(Bouncing, upgradeSpark(x, y)),
        EFFECT(SmokeBombEffect, x, y),
        EFFECT(DarkSmokePuffEffect, x, y),
        EFFECT(ExplosionSmallEffect, x, y),
        EFFECT(SpotlightEffect),
        EFFECT(GrandFinalEffect),
        EFFECT(ThrowDaggerEffect, x, y),
        EFFECT(DaggerSprayEffect, false),
        EFFECT(DieDieDieEffect),
        EFFECT(PotionBounceEffect, player->hitbox, monster->hitbox),
        EFFECT(PotionBounceEffect, monster->hitbox, monster->hitbox),
        EFFECT(BlizzardEffect, 10, false),
        EFFECT(RainbowCardEffect, ownX, ownY),
        EFFECT(WebEffect, *player, x, y),
        EFFECT(WebEffect, *monster, ownX, ownY),
        EFFECT(EntangleEffect, x, y, ownX, ownY),
        EFFECT(EmpowerEffect, ownX, ownY),
        EFFECT(CardPoofEffect, x, y),
        EFFECT(DeckPoofEffect, x, y, true),
        // cards
        EFFECT(ShowCardAndAddToHandEffect, card().get()),
        EFFECT(ShowCardAndAddToDiscardEffect, card().get()),
        EFFECT(ShowCardAndAddToDrawPileEffect, card().get(), true, false),
        EFFECT(ShowCardAndObtainEffect, card().get(), x, y),
        {.name = "FastCardObtainEffect",
         .start = [=] { show<FastCardObtainEffect>(card().get(), x, y); },
         .isSeen = false},
        EFFECT(ZezarovovedoviEffect, card().get(), x, y),
        EFFECT(ShowCardBrieflyEffect, card().get()),
        EFFECT(ExhaustCardEffect, card().get()),
        EFFECT(CardDisappearEffect, card().get(), x, y),
        EFFECT(PurgeCardEffect, card().get()),
        EFFECT(UpgradeShineEffect, x, y),
        EFFECT(ExhaustEmberEffect, x, y),
        {"CardTrailEffect", [=] { showEffect(CardTrailEffect::obtain(x, y)); }},
        // words
        EFFECT(SpeechBubble, x, y, 2.f, "Who #rput ~out~ NL @my@ lamp?", false),
        EFFECT(MegaSpeechBubble, x, y, 2.f, "OUT!", false),
        {"InfiniteSpeechBubble", [=] { show<InfiniteSpeechBubble>(x, y, "Well?"); }, dismiss},
        EFFECT(ShopSpeechBubble, x, y, "Half price"),
        EFFECT(SpeechTextEffect, x, y, 2.f, "Mind the step"),
        EFFECT(ThoughtBubble, ownX, ownY, 3.f, "Stairs again.", true),
        // panels, map and screens
        EFFECT(BattleStartEffect),
        EFFECT(PlayerTurnEffect),
        EFFECT(EnemyTurnEffect),
        EFFECT(BorderFlashEffect, red),
        EFFECT(BorderLongFlashEffect, red),
        EFFECT(HealPanelEffect, x),
        EFFECT(PingHpEffect, x),
        EFFECT(GameSavedEffect),
        EFFECT(GameDeckGlowEffect),
        EFFECT(DiscardGlowEffect, true),
        EFFECT(EndTurnGlowEffect),
        EFFECT(EndTurnLongPressBarFlashEffect),
        EFFECT(RefreshEnergyEffect),
        EFFECT(ExhaustPileParticle, x, y),
        CALL(showItemGlow, player->relics.front()->image, x, y, 0),
        CALL(showSmokePuff, x, y),
        CALL(showPotionSparkle, *PotionHelper::potionById("FairyPotion")),
        CALL(showPotionSparkle, *PotionHelper::potionById("ElixirPotion")),
        EFFECT(RestartForChangesEffect),
        EFFECT(RewardGlowEffect),
        EFFECT(MapCircleEffect, x, y, 30),
        EFFECT(FlameAnimationEffect),
        EFFECT(FadeWipeParticle),
        EFFECT(LevelTransitionTextOverlayEffect, "The Hall", "Act 1"),
        EFFECT(ChestShineEffect, x, y),
        EFFECT(BossChestShineEffect),
        EFFECT(SpookyChestEffect, x, y),
        EFFECT(SpookierChestEffect, x, y),
        EFFECT(ObtainKeyEffect, ObtainKeyEffect::KeyColor::RED),
        EFFECT(AscensionUnlockedTextEffect),
        EFFECT(AscensionLevelUpTextEffect),
        EFFECT(BetaCardArtUnlockedTextEffect, 4),
        EFFECT(UnlockTextEffect),
        // rooms
        EFFECT(CampfireBurningEffect),
        EFFECT(CampfireEndingBurningEffect),
        EFFECT(CampfireBubbleEffect, true, x, y),
        EFFECT(CampfireSleepScreenCoverEffect),
        EFFECT(DustEffect),
        EFFECT(BottomFogEffect),
        EFFECT(FireFlyEffect, gold),
        EFFECT(ShinySparkleEffect),
        EFFECT(WobblyCircleEffect),
        EFFECT(CeilingDustEffect),
        {"InteractableTorchEffect", // this torch burns until its room is left
         [=] { show<InteractableTorchEffect>(InteractableTorchEffect::TorchSize::L, x, y, false); },
         [] { AbstractDungeon::effectList.clear(); }},
    };
    for (int kind = 0; kind <= int(AttackEffect::LIGHTNING); ++kind)
        if (AttackEffect(kind) != AttackEffect::NONE)
            cases.push_back(EFFECT(FlashAtkImgEffect, x, y, AttackEffect(kind)));
    return cases;
}

// The effects that are shown at a hearth.
inline std::vector<EffectCase> everyCampfireEffect() {
    using namespace quillmarn;
    const auto pickNothing = [] { AbstractDungeon::closeCurrentScreen(); };
    return {{"CampfireSmithEffect", [] { show<CampfireSmithEffect>(); }, pickNothing},
            {"CampfireTokeEffect", [] { show<CampfireTokeEffect>(); }, pickNothing},
            EFFECT(CampfireSleepEffect),
            EFFECT(CampfireLiftEffect),
            EFFECT(CampfireRecallEffect),
            EFFECT(CampfireDigEffect)};
}

#undef EFFECT
#undef CALL

} // namespace support
