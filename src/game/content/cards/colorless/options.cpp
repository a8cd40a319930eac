// Cards that are only shown, for the player to choose what a Wish does or which stance to enter.
#include "game/content/cards/colorless/options.h"

#include "game/content/cards/CardOf.h"
#include "game/content/powers/ArmorPowers.h"
#include "game/content/vfx/AuraEffects.h"
#include "game/content/vfx/FireEffects.h"
#include "game/content/vfx/StageEffects.h"
#include "game/run/actions/StanceActions.h"
#include "game/run/vfx/combat/CreatureEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

// Gain Strength.
struct BecomeAlmighty final : ColorlessPower<BecomeAlmighty> {
    static constexpr auto row = special("BecomeAlmighty", NONE, {.cost = UNPLAYABLE, .magic = {3, 4}});
    void onOptionChosen() override { play(); }
    void play() {
        effect<BorderLongFlashEffect>(0, Color::FIREBRICK);
        effect<InflameEffect>(1, *player());
        gain<StrengthPower>(magicNumber);
    }
};

struct SpotlightPlayerEffect final : SpotlightEffect {
    explicit SpotlightPlayerEffect(const AbstractPlayer& player)
        : SpotlightEffect("INTIMIDATE", player.drawX + 2 * player.hitbox.width) {}
};

// Gain gold.
struct FameAndFortune final : ColorlessSkill<FameAndFortune> {
    static constexpr auto row = special("FameAndFortune", NONE, {.cost = UNPLAYABLE, .magic = {25, 30}});
    void onOptionChosen() override { play(); }
    void play() {
        show<RainingGoldEffect>(2 * magicNumber, true);
        queueEffect(make<SpotlightPlayerEffect>(*player()));
        queueLast<GainGoldAction>(magicNumber);
    }
};

// Gain Plated Armor.
struct LiveForever final : ColorlessPower<LiveForever> {
    static constexpr auto row = special("LiveForever", NONE, {.cost = UNPLAYABLE, .magic = {6, 8}});
    void onOptionChosen() override { play(); }
    void play() {
        effect<BorderFlashEffect>(0, Palette::POISON, true);
        effect<MiracleEffect>(1, Palette::POISON, Palette::HEAL, "BLOCK_GAIN_1");
        gain<PlatedArmorPower>(magicNumber);
    }
};

// A card that is shown when the player chooses a stance. Picking it enters the stance of its id.
template <class Card> struct StanceOption : CardOf<Card, CardColor::COLORLESS, CardType::STATUS> {
    void play() {}
    void onOptionChosen() override { queueLast<ChangeStanceAction>(Card::row.id); }
    const std::string& typeLabel() const override { // a stance is not labelled as a status
        return LocalizedStrings::getUIStrings("SingleCardViewPopup").TEXT[8];
    }
};

struct ChooseWrath final : StanceOption<ChooseWrath> {
    static constexpr auto row = common("Wrath", NONE, {.cost = UNPLAYABLE, .image = "colorless/skill/wrath"});
};

struct ChooseCalm final : StanceOption<ChooseCalm> {
    static constexpr auto row = common("Calm", NONE, {.cost = UNPLAYABLE, .image = "colorless/skill/calm"});
};

} // namespace

CardList optionCards() { return oneOfEach<BecomeAlmighty, FameAndFortune, LiveForever>(); }

CardList stanceOptions() { return oneOfEach<ChooseWrath, ChooseCalm>(); }

} // namespace quillmarn
