#include "game/base/localization/LocalizedStrings.h"

#include <gmock/gmock.h>

#include <cctype>
#include <set>

#include "compat/Json.h"
#include "compat/Text.h"
#include "engine/FileHandle.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/fillIn.h"
#include "platform/console/ConsoleFiles.h"
#include "support/DrawingTest.h"

namespace quillmarn {
namespace {

using compat::Json;

const char* const FILES[] = {"monsters", "powers",    "cards",    "relics",        "events",      "potions",
                             "credits",  "tutorials", "keywords", "score_bonuses", "characters",  "ui",
                             "orbs",     "stances",   "run_mods", "blights",       "achievements"};

class TextsTest : public testing::Test {
protected:
    void SetUp() override { engine::Engine::files = &files; }
    void TearDown() override { engine::Engine::files = nullptr; }

    Json read(const std::string& file) {
        return compat::JSONParser::fromJson(
            files.internalFile("localization/eng/" + file + ".json").readString());
    }

    platform::ConsoleFiles files;
};

// Every text of a record with the way to it: "cards/Bash/DESCRIPTION".
void visit(const Json& json, const std::string& path, auto&& check) {
    if (const auto* text = json.get<std::string>()) check(path, *text);
    if (const auto* list = json.get<Json::List>())
        for (size_t i = 0; i < list->size(); ++i) visit((*list)[i], path + "/" + std::to_string(i), check);
    if (const auto* map = json.get<Json::Map>())
        for (const auto& [key, value] : *map) visit(value, path + "/" + key, check);
}

std::string lowerCase(std::string_view word) {
    std::string text(word);
    for (char& c : text) c = char(std::tolower(uint8_t(c)));
    return text;
}

bool isWellFormed(std::string_view word) {
    if (word.starts_with('#'))
        return word.size() > 2 && std::string_view("rgbyp").find(word[1]) != std::string_view::npos;
    if (word.size() >= 3 && word[0] == '[' && word[2] == ']')
        return std::string_view("RGBWE").find(word[1]) != std::string_view::npos;
    if (word.size() >= 3 && word[0] == '!' && word[2] == '!')
        return std::string_view("DBM").find(word[1]) != std::string_view::npos;
    return !word.starts_with('!');
}

TEST_F(TextsTest, TheDrawingCodeUnderstandsEveryWord) {
    for (const char* file : FILES)
        visit(read(file), file, [](const std::string& path, const std::string& text) {
            EXPECT_THAT(text, Not(testing::HasSubstr("  "))) << path;
            EXPECT_FALSE(text.starts_with(' ') || text.ends_with(' ')) << path << " is no whole text";
            for (std::string_view word : compat::split(text))
                EXPECT_TRUE(isWellFormed(word)) << path << ": " << word;
        });
}

// Whether the code fills every place such as {gold} is checked by `bundle --check`.
TEST_F(TextsTest, APlaceIsAWordInBracesAndIsFilledOnce) {
    for (const char* file : FILES)
        visit(read(file), file, [&](const std::string& path, const std::string& text) {
            for (size_t at = 0; (at = text.find_first_of("{}", at)) != text.npos; ++at) {
                ASSERT_EQ(text[at], '{') << path;
                ++at;
                while (std::isalnum(uint8_t(text[at]))) ++at;
                ASSERT_EQ(text[at], '}') << path;
            }
        });
    EXPECT_EQ(fillIn("{a} of {b}, {c} {", {{"b", "{a}"}, {"a", 2}}), "2 of {a}, {c} {");
}

// What is yellow can be looked up: a keyword, or a card.
TEST_F(TextsTest, HighlightedWordsExist) {
    std::set<std::string> known{"orb", "orbs"};
    const auto learn = [&](const std::string&, const std::string& text) {
        for (std::string_view word : compat::split(text)) known.insert(lowerCase(word));
    };
    const Json cards = read("cards"), keywords = read("keywords");
    for (const auto& [id, card] : *cards.get<Json::Map>()) visit(*card.find("NAME"), id, learn);
    for (const auto& [id, keyword] : *keywords.find("Game Dictionary")->get<Json::Map>())
        if (const Json* names = keyword.find("NAMES")) visit(*names, id, learn);
    for (const char* file : FILES)
        visit(read(file), file, [&](const std::string& path, const std::string& text) {
            for (std::string_view word : compat::split(text)) {
                if (!word.starts_with("#y")) continue;
                word.remove_prefix(2);
                while (std::ispunct(uint8_t(word.back()))) word.remove_suffix(1);
                EXPECT_TRUE(known.contains(lowerCase(word))) << path << ": " << word;
            }
        });
}

TEST_F(TextsTest, ListsAreAsLongAsTheCodeReads) {
    struct {
        const char *file, *id, *list;
        size_t length;
    } const rows[] = {
        {"ui", "AbstractPlayer", "TEXT", 5},
        {"ui", "AbstractCreature", "TEXT", 5},
        {"ui", "ApplyPowerAction", "TEXT", 4},
        {"ui", "BetterToHandAction", "TEXT", 2},
        {"ui", "BattleStartEffect", "TEXT", 4},
        {"ui", "HandCardSelectScreen", "TEXT", 5},
        {"ui", "AbstractMonster", "TEXT", 18},
        {"ui", "AbstractMonster", "EXTRA_TEXT", 17},
        {"ui", "PotionPopUp", "TEXT", 3},
        {"ui", "End Turn Button", "TEXT", 2},
        {"ui", "DiscardAction", "TEXT", 1},
        {"ui", "ExhaustAction", "TEXT", 1},
        {"ui", "PutOnDeckAction", "TEXT", 1},
        {"ui", "AbstractCard", "TEXT", 2},
        {"ui", "SingleCardViewPopup", "TEXT", 14},
        {"ui", "TipHelper", "TEXT", 1},
        {"ui", "Period", "TEXT", 1},
        {"tutorials", "Main Tutorial", "TEXT", 3},
        {"tutorials", "Main Tutorial", "LABEL", 4},
        {"tutorials", "FTUE Tips", "LABEL", 2},
        {"tutorials", "Top Panel Tips", "TEXT", 8},
        {"tutorials", "Top Panel Tips", "LABEL", 6},
        {"tutorials", "Potion Panel Tip", "TEXT", 3},
        {"tutorials", "Potion Panel Tip", "LABEL", 3},
        {"tutorials", "Relic Tip", "TEXT", 3},
        {"tutorials", "Relic Tip", "LABEL", 4},
        {"tutorials", "Draw Tip", "TEXT", 2},
        {"tutorials", "Discard Tip", "TEXT", 1},
        {"tutorials", "Exhaust Tip", "TEXT", 1},
        {"tutorials", "Player Tips", "TEXT", 5},
        {"tutorials", "Player Tips", "LABEL", 2},
        {"tutorials", "Shuffle Tip", "TEXT", 1},
        {"tutorials", "Shuffle Tip", "LABEL", 1},
        {"tutorials", "Random Tips", "LABEL", 1},
        {"characters", "Zezazuzi", "NAMES", 1},
        {"characters", "Rizedi", "NAMES", 1},
        {"characters", "Vazadi", "NAMES", 1},
        {"characters", "Vuzudiz", "NAMES", 1},
    };
    for (const auto& row : rows) {
        const Json file = read(row.file);
        const Json* record = file.find(row.id);
        const Json* list = record ? record->find(row.list) : nullptr;
        ASSERT_TRUE(list) << row.file << "/" << row.id << "/" << row.list;
        EXPECT_GE(list->get<Json::List>()->size(), row.length) << row.file << "/" << row.id;
    }
}

TEST_F(TextsTest, AGapShowsItselfAndStopsNothing) {
    LocalizedStrings::load();
    EXPECT_EQ(LocalizedStrings::getCharacterStrings("Zezazuzi").NAMES[0], "Odda");
    EXPECT_EQ(LocalizedStrings::periodText, ".");
    EXPECT_EQ(LocalizedStrings::getCardStrings("No Such Card").NAME, "[MISSING_TITLE]");
    EXPECT_EQ(LocalizedStrings::getUIStrings("No Such Screen").TEXT[3], "[MISSING_3]");
}

TEST_F(TextsTest, WhatALanguageLacksComesFromEnglish) {
    support::MemoryFiles bundle;
    bundle.contents = {{"localization/eng/ui.json", R"({"A":{"TEXT":["one","two"]},"B":{"TEXT":["three"]}})"},
                       {"localization/deu/ui.json", R"({"A":{"TEXT":["eins"]}})"},
                       {"localization/eng/cards.json", R"({"C":{"NAME":"four"}})"}};
    engine::Engine::files = &bundle;
    Settings::shownLanguage = GameLanguage::DEU;
    LocalizedStrings::load();
    EXPECT_THAT(LocalizedStrings::getUIStrings("A").TEXT[0] + LocalizedStrings::getUIStrings("A").TEXT[1] +
                    LocalizedStrings::getUIStrings("B").TEXT[0] + LocalizedStrings::getCardStrings("C").NAME,
                "einstwothreefour");
    engine::Engine::files = &files;
    Settings::shownLanguage = GameLanguage::ENG;
    LocalizedStrings::load();
}

} // namespace
} // namespace quillmarn
