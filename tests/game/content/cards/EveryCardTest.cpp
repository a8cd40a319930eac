// What holds for all cards, whoever adds one.
#include "compat/joined.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureAtlas.h"
#include "game/base/core/Options.h"
#include "game/base/core/RunFlags.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/localization/GameDictionary.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/Characters.h"
#include "platform/console/ConsoleFiles.h"
#include "support/DrawingTest.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

using namespace quillmarn;
using testing::HasSubstr;
using testing::Not;

namespace {

class EveryCard : public support::DrawingTest {
protected:
    EveryCard() {
        engine::Engine::files = &bundle;
        LocalizedStrings::load();
        GameDictionary::loadKeywords();
        FontHelper::initialize();
        CardLibrary::loadAllCards();
    }
    platform::ConsoleFiles bundle;
};

std::string printOf(AbstractCard& card) {
    return fmt::format("{} {} {} {} {}{}{}{} {}", card.cost, card.baseDamage, card.baseBlock,
                       card.baseMagicNumber, card.exhaust, card.isEthereal, card.isInnate, card.selfRetain,
                       card.rawDescription);
}

std::array<int, 4> sumsOf(const CardList& cards, int upgrades) {
    std::array<int, 4> sums{};
    for (const auto& registered : cards) {
        const Ref<AbstractCard> card = CardLibrary::cardFromSave({registered->cardId, upgrades, 0});
        sums[0] += card->cost;
        sums[1] += std::max(card->baseDamage, 0);
        sums[2] += std::max(card->baseBlock, 0);
        sums[3] += std::max(card->baseMagicNumber, 0);
    }
    return sums;
}

// The text tells the truth, and fits.
void checkText(AbstractCard& card) {
    const std::string text = " " + card.rawDescription;
    EXPECT_THAT(card.name + text, Not(HasSubstr("[MISSING")));
    // An option of a choice has no cost either, but it works when it is chosen.
    const bool mayBeOption = card.color == CardColor::COLORLESS && card.type != CardType::STATUS;
    const bool isUnplayable = card.cost == CardRow::UNPLAYABLE && !mayBeOption;
    const std::pair<const char*, bool> rules[] = {{" Exhaust.", card.exhaust},
                                                  {" Fleeting.", card.isEthereal},
                                                  {" Handy.", card.isInnate},
                                                  {" Retain.", card.selfRetain},
                                                  {" Unplayable.", isUnplayable}};
    for (const auto& [sentence, isSo] : rules)
        EXPECT_EQ(text.find(sentence) != text.npos, isSo) << sentence << " in:" << text;
    EXPECT_EQ(card.name.find("Strike") != card.name.npos, card.carriesTag(CardTags::STRIKE)) << card.name;

    EXPECT_LE(card.lines().size(), 4u) << text;
    for (const DescriptionLine& line : card.lines()) {
        EXPECT_FALSE(line.empty()) << text;
        for (const DescriptionWord& word : line) {
            if (word.kind != DescriptionWord::NUMBER) continue;
            const char letter = word.text[0];
            const int number = letter == 'D'   ? card.baseDamage
                               : letter == 'B' ? card.baseBlock
                               : letter == 'M' ? card.baseMagicNumber
                                               : -1;
            EXPECT_GE(number, 0) << letter << " in:" << text;
        }
    }
}

TEST_F(EveryCard, IsBuiltUpgradedCopiedAndDescribed) {
    const engine::TextureAtlas portraits("cards/cards.atlas");
    std::map<std::string, std::string> owners; // card name -> id of the card that has it
    for (const auto& [hash, registered] : CardLibrary::cards) {
        SCOPED_TRACE(registered->cardId);
        const Ref<AbstractCard> card = registered->freshCopy();
        EXPECT_TRUE(portraits.findRegion(card->imagePath())) << card->imagePath();
        if (card->rarity != CardRarity::BASIC) {
            const std::string& owner = owners.try_emplace(card->name, card->cardId).first->second;
            EXPECT_EQ(owner, card->cardId) << "Both are called " << card->name;
        }
        checkText(*card);

        if (card->isUpgradable()) {
            card->applyUpgrade();
            EXPECT_NE(printOf(*card), printOf(*registered));
            EXPECT_EQ(card->timesUpgraded, 1);
            checkText(*card);
        }
        const Ref<AbstractCard> copy = card->copyWithStats();
        EXPECT_EQ(copy->name + printOf(*copy), card->name + printOf(*card));
        EXPECT_NE(copy->instanceId, card->instanceId);
        EXPECT_EQ(card->copySameInstance()->instanceId, card->instanceId);
        if (copy->upgraded && !copy->isUpgradable()) {
            copy->applyUpgrade();
            EXPECT_EQ(copy->name + printOf(*copy), card->name + printOf(*card)) << "upgraded once too often";
        }
    }
}

TEST_F(EveryCard, OfAStartingDeckExists) {
    for (const auto character : ALL_CLIMBERS)
        for (const auto& [count, id] : CharacterRow::of(character).deck)
            EXPECT_TRUE(CardLibrary::cardById(id)) << id;
}

// Saved runs name cards by id, and seeded runs depend on the cards' order, so a new card must change neither.
// The sums show a slip in any card's numbers.
TEST_F(EveryCard, OfAClimberKeepsItsIdItsPlaceAndItsNumbers) {
    const struct {
        CardColor color;
        std::string ids;
        std::array<int, 4> plain, upgraded; // cost, damage, block, magic number
    } COLORS[] = {
        {CardColor::RED,
         "Carnage, Entrench, Heavy Blade, Power Through, Burning Pact, Pummel, Dual Wield, Reaper, "
         "Clothesline, Bloodletting, Warcry, Combust, Rampage, Sword Boomerang, Feel No Pain, Double Tap, "
         "Flame Barrier, Body Slam, Rupture, Headbutt, True Grit, Metallicize, Pommel Strike, Blood for "
         "Blood, Ghostly Armor, Offering, Inflame, Corruption, Searing Blow, Thunderclap, Intimidate, "
         "Reckless Charge, Shockwave, Impervious, Immolate, Bludgeon, Dropkick, Barricade, Fiend Fire, "
         "Bash, Feed, Flex, Rage, Anger, Clash, Havoc, Twin Strike, Whirlwind, Armaments, Infernal Blade, "
         "Wild Strike, Perfected Strike, Seeing Red, Juggernaut, Defend_R, Dark Embrace, Iron Wave, Sever "
         "Soul, Hemokinesis, Demon Form, Battle Trance, Sentinel, Fire Breathing, Spot Weakness, Limit "
         "Break, Berserk, Uppercut, Strike_R, Second Wind, Shrug It Off, Brutality, Cleave, Disarm, "
         "Evolve, Exhume",
         {89, 316, 107, 92},
         {79, 407, 144, 137}},
        {CardColor::BLUE,
         "Aggregate, Heatsinks, Lockon, Melter, Machine Learning, Reboot, Scrape, Steam Power, Sunder, "
         "Core Surge, Consume, Rainbow, All For One, Rebound, Recycle, Hyperbeam, Rip and Tear, "
         "Multi-Cast, Compile Driver, Self Repair, Hello World, Blizzard, White Noise, Ball Lightning, "
         "Auto Shields, Cold Snap, Go for the Eyes, Thunder Strike, Double Energy, Hologram, Conserve "
         "Battery, Sweeping Beam, Force Field, Genetic Algorithm, BootSequence, Capacitor, Beam Cell, FTL, "
         "Zap, Gash, Leap, Loop, Defragment, Redo, Seek, Skim, Undo, Reinforced Body, Chaos, Chill, Stack, "
         "Steam, Storm, Turbo, Tempest, Defend_B, Amplify, Streamline, Fission, Static Discharge, "
         "Coolheaded, Creative AI, Barrage, Biased Cognition, Meteor Strike, Echo Form, Doom and Gloom, "
         "Reprogram, Glacier, Darkness, Strike_B, Dualcast, Electrodynamics, Buffer, Fusion",
         {83, 218, 91, 85},
         {75, 296, 126, 113}},
        {CardColor::PURPLE,
         "BowlingBash, SashWhip, SignatureMove, Scrawl, Swivel, WindmillStrike, Perseverance, Wallop, "
         "Collect, MasterReality, InnerPeace, ConjureBlade, CutThroughFate, Brilliance, Judgement, "
         "ClearTheMind, Crescendo, Omniscience, Worship, FearNoEvil, LessonLearned, Meditate, "
         "Establishment, Nirvana, TalkToTheHand, Conclude, Blasphemy, JustLucky, BattleHymn, "
         "DeceiveReality, Indignation, Wireheading, Halt, Pray, Wish, SpiritShield, Alpha, Study, Vault, "
         "Weave, Tantrum, Ragnarok, MentalFortress, Evaluate, FollowUp, ForeignInfluence, EmptyBody, "
         "EmptyFist, EmptyMind, WheelKick, Defend_P, CarveReality, CrushJoints, WreathOfFlame, "
         "WaveOfTheHand, Vengeance, Fasting2, Adaptation, DevaForm, Devotion, ThirdEye, Protect, "
         "Consecrate, Prostrate, PathToVictory, Eruption, DeusExMachina, ReachHeaven, Vigilance, "
         "LikeWater, FlyingSleeves, Strike_P, SandsOfTime, FlurryOfBlows, Sanctity",
         {89, 236, 83, 160},
         {80, 321, 118, 216}},
        {CardColor::GREEN,
         "PiercingWail, Flechettes, Backflip, Backstab, Leg Sweep, Accuracy, Underhanded Strike, Reflex, "
         "Bouncing Flask, Skewer, Riddle With Holes, Malaise, Terror, Unload, Survivor, Distraction, "
         "Predator, Prepared, Deflect, Noxious Fumes, Sucker Punch, Outmaneuver, Adrenaline, Storm of "
         "Steel, Finisher, Flying Knee, Venomology, Masterful Stab, Endless Agony, Phantasmal Killer, "
         "Caltrops, Die Die Die, Bane, Blur, Dash, Dodge and Roll, A Thousand Cuts, Burst, Choke, Envenom, "
         "Setup, Slice, Catalyst, Deadly Poison, Bullet Time, Quick Slash, Crippling Poison, After Image, "
         "Wraith Form v2, Footwork, All Out Attack, Poisoned Stab, Tools of the Trade, Neutralize, "
         "Defend_G, Dagger Spray, Dagger Throw, Glass Knife, Night Terror, Corpse Explosion, Acrobatics, "
         "Eviscerate, Tactician, Infinite Blades, Heel Hook, Blade Dance, Well Laid Plans, Doppelganger, "
         "Calculated Gamble, Grand Finale, Escape Plan, Concentrate, Strike_G, Cloak And Dagger, Expertise",
         {70, 267, 61, 73},
         {61, 354, 86, 106}}};
    for (const auto& row : COLORS) {
        CardList cards = CardLibrary::cardsOfColor(row.color), pool;
        Settings::isDailyRun = true; // in a daily run no card is locked
        CardLibrary::addCardsToPool(row.color, pool);
        Settings::isDailyRun = false;
        for (CardList* list : {&cards, &pool})
            std::erase_if(*list, [known = " " + row.ids + ","](const auto& card) {
                return known.find(" " + card->cardId + ",") == known.npos;
            });
        std::vector<std::string> ids;
        for (const auto& card : cards) ids.push_back(card->cardId);
        EXPECT_EQ(compat::joined(ids, ", "), row.ids);
        EXPECT_EQ(sumsOf(cards, 0), row.plain);
        EXPECT_EQ(sumsOf(cards, 1), row.upgraded);
        std::erase_if(cards, [](const auto& card) { return card->rarity == CardRarity::BASIC; });
        EXPECT_TRUE(pool == cards);
    }
}

TEST_F(EveryCard, ComesOutOfADamagedSave) {
    const auto bash = CardLibrary::cardFromSave({"Bash", 2000000000, -1});
    EXPECT_EQ(bash->idWithUpgradeCount(), "Bash+1");
    EXPECT_EQ(bash->misc, 0);
    EXPECT_TRUE(CardLibrary::cardFromSave({"No Such Card", -1, 0}));
}

TEST_F(EveryCard, IsNamedInARunsHistory) {
    const std::pair<const char*, const char*> NAMES[] = {{"Bash", "Claw Hammer"},
                                                         {"Bash+1", "Claw Hammer+"},
                                                         {"Searing Blow+3", "Anvil Drop+3"},
                                                         {"Bash+x", "Bash+x"},
                                                         {"Bash+99999999999", "Bash+99999999999"},
                                                         {"+", "+"},
                                                         {"No Such Card+1", "No Such Card+1"}};
    for (const auto& [text, name] : NAMES) EXPECT_EQ(CardLibrary::cardNameFromHistoryText(text), name);
}

TEST_F(EveryCard, LaysItsTextOutInLinesThatFit) {
    const Ref<AbstractCard> card = CardLibrary::newCardCopy("Bash");
    card->describe("Deal !D! damage, NL Apply !M! Vulnerable. Then nothing else happens for a while.");
    std::vector<std::string> lines;
    for (const DescriptionLine& line : card->lines()) {
        lines.emplace_back();
        for (const DescriptionWord& word : line) lines.back() += word.text + word.punctuation + " ";
    }
    EXPECT_THAT(lines, testing::ElementsAre("Deal D damage, ", "Apply M Vulnerable. ", "Then nothing else ",
                                            "happens for a while. "));
    EXPECT_THAT(card->tipKeywords(), testing::ElementsAre("vulnerable"));
}

TEST_F(EveryCard, KeepsItsTextInsideItsField) {
    engine::SpriteBatch batch;
    const auto drawn = [&](auto&& draw) {
        gl.draws.clear();
        batch.begin();
        draw();
        batch.end();
        return gl.draws;
    };
    Settings::biggerText = true; // the setting of a new player
    FontHelper::initialize();
    const int letters =
        drawn([&] { FontHelper::drawText(batch, FontHelper::cardDescFont_L, "x", 0, 0, Color::WHITE); })
            .at(0)
            .texture;
    for (const auto& [hash, card] : CardLibrary::cards) {
        card->layoutDescription();
        card->currentX = card->currentY = 0;
        card->drawScale = 2;
        size_t corners = 0;
        for (const auto& draw : drawn([&batch, &card = card] { card->renderPlain(batch); })) {
            if (draw.texture != letters) continue;
            for (size_t i = 0; i < draw.vertices.size(); i += engine::VERTEX_SIZE, ++corners) {
                ASSERT_LE(std::abs(draw.vertices[i]), 2 * 132) << card->cardId;
                ASSERT_LE(std::abs(draw.vertices[i + 1] + 2 * 116), 2 * 80) << card->cardId;
            }
        }
        EXPECT_GT(corners, 0u) << card->cardId;
    }
    Settings::biggerText = false;
}

} // namespace
