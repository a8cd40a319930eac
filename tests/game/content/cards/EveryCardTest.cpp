// What holds for all cards, whoever adds one.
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

std::array<int, 4> sumsOf(CardColor color, int upgrades) {
    std::array<int, 4> sums{};
    for (const auto& registered : CardLibrary::cardsOfColor(color)) {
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
    std::map<std::string, std::string> owners; // of names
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
    for (const auto character :
         {PlayerClass::ZEZAZUZI, PlayerClass::THE_SILENT, PlayerClass::DEFECT, PlayerClass::WATCHER})
        for (const auto& [count, id] : CharacterRow::of(character).deck)
            EXPECT_TRUE(CardLibrary::cardById(id)) << id;
}

// Seeded runs hang on the pools and their order; the sums show a slip in any row.
TEST_F(EveryCard, OfAClimberIsInItsPlace) {
    const struct {
        CardColor color;
        size_t offered;
        const char *first, *last;
        std::array<int, 4> plain, upgraded; // cost, damage, block, magic number
    } COLORS[] = {{CardColor::RED, 72, "Carnage", "Exhume", {89, 316, 107, 92}, {79, 407, 144, 137}},
                  {CardColor::BLUE, 71, "Aggregate", "Fusion", {83, 218, 91, 85}, {75, 296, 126, 113}},
                  {CardColor::PURPLE, 71, "BowlingBash", "Sanctity", {89, 236, 83, 160}, {80, 321, 118, 216}},
                  {CardColor::GREEN, 71, "PiercingWail", "Expertise", {70, 267, 61, 73}, {61, 354, 86, 106}}};
    for (const auto& row : COLORS) {
        SCOPED_TRACE(row.first);
        Settings::isDailyRun = true; // nothing is locked
        CardList pool;
        CardLibrary::addCardsToPool(row.color, pool);
        Settings::isDailyRun = false;
        ASSERT_EQ(pool.size(), row.offered);
        EXPECT_EQ(pool.front()->cardId, row.first);
        EXPECT_EQ(pool.back()->cardId, row.last);
        EXPECT_EQ(sumsOf(row.color, 0), row.plain);
        EXPECT_EQ(sumsOf(row.color, 1), row.upgraded);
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
    Settings::biggerText = true; // as players have it at first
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
        for (const auto& draw : drawn([&] { card->renderPlain(batch); })) {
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
