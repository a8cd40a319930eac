#include "game/base/core/Options.h"
#include "game/content/cards/CardOf.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/powers/TurnPowers.h"
#include "game/content/vfx/AuraEffects.h"
#include "game/content/vfx/FireEffects.h"
#include "game/run/actions/common/CardPlayActions.h"
#include "game/run/powers/RulePowers.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

// Block stays.
struct Barricade final : RedPower<Barricade> {
    static constexpr auto row = rare("Barricade", SELF, {.cost = {3, 2}});
    void play() { gainOnce<BarricadePower>(); }
};

struct BerserkPower final : PlayerPower<BerserkPower> {
    static constexpr PowerRow row{.id = "Berserk", .icon = "berserk"};
    using PlayerPower::PlayerPower;
    void whenTurnBegins() override {
        flashIcon();
        gainEnergy(amount);
    }
};

// Become Vulnerable. Gain an energy each turn.
struct Berserk final : RedPower<Berserk> {
    static constexpr auto row = rare("Berserk", SELF, {.cost = 0, .magic = {2, 1}});
    void play() {
        gain<VulnerablePower>(magicNumber);
        gain<BerserkPower>(1);
    }
};

struct BrutalityPower final : PlayerPower<BrutalityPower> {
    static constexpr PowerRow row{.id = "Brutality", .icon = "brutality"};
    using PlayerPower::PlayerPower;
    void whenTurnBeginsAfterDraw() override {
        flashIcon();
        drawCards(amount);
        loseHp(amount);
    }
    int cardsDrawnThen() const override { return amount; }
};

// Each turn, draw a card and lose an HP.
struct Brutality final : RedPower<Brutality> {
    static constexpr auto row = rare("Brutality", SELF, {.cost = 0, .innate = {false, true}});
    void play() { gain<BrutalityPower>(1); }
};

struct CombustPower final : PlayerPower<CombustPower> {
    static constexpr PowerRow row{.id = "Combust", .icon = "combust"};
    using PlayerPower::PlayerPower;
    void refreshDescription() override { describe(0, hpLoss); }
    void stackAmount(int added) override {
        ++hpLoss;
        PlayerPower::stackAmount(added);
    }
    void whenTurnEnds(bool) override {
        if (isFightWon()) return;
        flashIcon();
        loseHp(hpLoss, FIRE);
        damageAll(nullptr, amount, FIRE);
    }
    int hpLoss = 1;
};

// After each turn, lose an HP and burn all enemies.
struct Combust final : RedPower<Combust> {
    static constexpr auto row = uncommon("Combust", SELF, {.cost = 1, .magic = {5, 7}});
    void play() { gain<CombustPower>(magicNumber); }
};

// Skills cost nothing, and exhaust.
struct Corruption final : RedPower<Corruption> {
    static constexpr auto row = rare("Corruption", SELF, {.cost = {3, 2}, .magic = 3});
    static void aura(float seconds, const Color& color) {
        effect<VerticalAuraEffect>(seconds, color, player()->hitbox.cX, player()->hitbox.cY);
    }
    void play() {
        aura(0.33f, Color::BLACK);
        sound("ATTACK_FIRE");
        aura(0.33f, Color::PURPLE);
        aura(0, Palette::WATER);
        queueLast<VFXAction>(make<BorderLongFlashEffect>(Color(0.7f, 0.1f, 0.7f, 0.6f)), 0, true);
        gainOnce<CorruptionPower>();
    }
};

struct DarkEmbracePower final : PlayerPower<DarkEmbracePower> {
    static constexpr PowerRow row{.id = "Dark Embrace", .icon = "darkembrace"};
    using PlayerPower::PlayerPower;
    void whenCardExhausted(AbstractCard&) override {
        if (isFightWon()) return;
        flashIcon();
        drawCards(amount);
    }
};

// Draw a card for each one that is exhausted.
struct DarkEmbrace final : RedPower<DarkEmbrace> {
    static constexpr auto row = uncommon("Dark Embrace", SELF, {.cost = {2, 1}});
    void play() { gain<DarkEmbracePower>(1); }
};

struct DemonFormPower final : PlayerPower<DemonFormPower> {
    static constexpr PowerRow row{.id = "Demon Form", .icon = "demonForm"};
    using PlayerPower::PlayerPower;
    void whenTurnBeginsAfterDraw() override {
        flashIcon();
        gain<StrengthPower>(amount);
    }
};

// Gain Strength each turn.
struct DemonForm final : RedPower<DemonForm> {
    static constexpr auto row = rare("Demon Form", NONE, {.cost = 3, .magic = {2, 3}});
    void play() { gain<DemonFormPower>(magicNumber); }
};

struct EvolvePower final : PlayerPower<EvolvePower> {
    static constexpr PowerRow row{.id = "Evolve", .icon = "evolve"};
    using PlayerPower::PlayerPower;
    void whenCardDrawn(AbstractCard& card) override {
        if (card.type != CardType::STATUS || owner->holds<NoDrawPower>()) return;
        flashIcon();
        drawCards(amount);
    }
};

// Draw cards for each status that is drawn.
struct Evolve final : RedPower<Evolve> {
    static constexpr auto row = uncommon("Evolve", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<EvolvePower>(magicNumber); }
};

struct FeelNoPainPower final : PlayerPower<FeelNoPainPower> {
    static constexpr PowerRow row{.id = "Feel No Pain", .icon = "noPain"};
    using PlayerPower::PlayerPower;
    void whenCardExhausted(AbstractCard&) override {
        flashIcon();
        queueLast<GainBlockAction>(owner, amount, Settings::fastMode);
    }
};

// Gain Block for each card that is exhausted.
struct FeelNoPain final : RedPower<FeelNoPain> {
    static constexpr auto row = uncommon("Feel No Pain", SELF, {.cost = 1, .magic = {3, 4}});
    void play() { gain<FeelNoPainPower>(magicNumber); }
};

struct FireBreathingPower final : PlayerPower<FireBreathingPower> {
    static constexpr PowerRow row{.id = "Fire Breathing", .icon = "firebreathing"};
    using PlayerPower::PlayerPower;
    void whenCardDrawn(AbstractCard& card) override {
        if (card.type != CardType::STATUS && card.type != CardType::CURSE) return;
        flashIcon();
        damageAll(nullptr, amount, FIRE, true);
    }
};

// Burn all enemies for each status or curse that is drawn.
struct FireBreathing final : RedPower<FireBreathing> {
    static constexpr auto row = uncommon("Fire Breathing", SELF, {.cost = 1, .magic = {6, 10}});
    void play() { gain<FireBreathingPower>(magicNumber); }
};

// Gain Strength.
struct Inflame final : RedPower<Inflame> {
    static constexpr auto row = uncommon("Inflame", SELF, {.cost = 1, .magic = {2, 3}});
    void play() {
        effect<InflameEffect>(1, *player());
        gain<StrengthPower>(magicNumber);
    }
};

struct JuggernautPower final : PlayerPower<JuggernautPower> {
    static constexpr PowerRow row{.id = "Juggernaut", .icon = "juggernaut"};
    using PlayerPower::PlayerPower;
    void whenOwnerGainsBlock(float block) override {
        if (block <= 0) return;
        flashIcon();
        queueLast<DamageRandomEnemyAction>(plainHit(amount), SLASH_HORIZONTAL);
    }
};

// Hurt a random enemy with each gain of Block.
struct Juggernaut final : RedPower<Juggernaut> {
    static constexpr auto row = rare("Juggernaut", SELF, {.cost = 2, .magic = {5, 7}});
    void play() { gain<JuggernautPower>(magicNumber); }
};

// Gain Block after each turn.
struct Metallicize final : RedPower<Metallicize> {
    static constexpr auto row = uncommon("Metallicize", SELF, {.cost = 1, .magic = {3, 4}});
    void play() { gain<MetallicizePower>(magicNumber); }
};

struct RupturePower final : PlayerPower<RupturePower> {
    static constexpr PowerRow row{.id = "Rupture", .icon = "rupture"};
    using PlayerPower::PlayerPower;
    void whenHpLost(DamageInfo& info, int damage) override {
        if (damage < 1 || info.owner != owner) return;
        flashIcon();
        gainFirst<StrengthPower>(amount);
    }
};

// Gain Strength for each loss of HP that is the player's own doing.
struct Rupture final : RedPower<Rupture> {
    static constexpr auto row = uncommon("Rupture", SELF, {.cost = 1, .magic = {1, 2}});
    void play() { gain<RupturePower>(magicNumber); }
};

} // namespace

CardList redPowers() {
    return oneOfEach<Barricade, Berserk, Brutality, Combust, Corruption, DarkEmbrace, DemonForm, Evolve,
                     FeelNoPain, FireBreathing, Inflame, Juggernaut, Metallicize, Rupture>();
}

PowerList powersOfRedPowers() {
    return powersOf<BerserkPower, BrutalityPower, CombustPower, DarkEmbracePower, DemonFormPower, EvolvePower,
                    FeelNoPainPower, FireBreathingPower, JuggernautPower, RupturePower>();
}

} // namespace quillmarn
