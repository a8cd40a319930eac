#pragma once
// Every text the player reads, by the id of the thing it describes.
// A missing record or entry shows itself on screen as "[MISSING_...]" and never stops the game.
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace quillmarn {

// A list of texts that answers "[MISSING_n]" past its end.
class Texts {
public:
    Texts() = default;
    Texts(std::vector<std::string> texts) : texts(std::move(texts)) {}
    const std::string& operator[](size_t index) const;
    size_t size() const { return texts.size(); }
    bool empty() const { return texts.empty(); }
    auto begin() const { return texts.begin(); }
    auto end() const { return texts.end(); }

private:
    std::vector<std::string> texts;
};

struct MonsterStrings {
    std::string NAME;
    Texts DIALOG, MOVES;
};
struct PowerStrings {
    std::string NAME;
    Texts DESCRIPTIONS;
};
struct CardStrings {
    std::string NAME, DESCRIPTION, UPGRADE_DESCRIPTION;
    Texts EXTENDED_DESCRIPTION;
};
struct RelicStrings {
    std::string NAME, FLAVOR;
    Texts DESCRIPTIONS;
};
struct EventStrings {
    std::string NAME;
    Texts DESCRIPTIONS, OPTIONS;
};
struct PotionStrings {
    std::string NAME;
    Texts DESCRIPTIONS;
};
struct CreditStrings {
    std::string HEADER;
    Texts NAMES;
};
struct TutorialStrings {
    Texts TEXT, LABEL;
};
struct Keyword {
    Texts NAMES;
    std::string DESCRIPTION;
};
struct KeywordStrings {
    std::unordered_map<std::string, Keyword> keywords; // by field name: "BLOCK"
    Texts TEXT;
};
struct ScoreBonusStrings {
    std::string NAME;
    Texts DESCRIPTIONS;
};
struct CharacterStrings {
    Texts NAMES, TEXT, OPTIONS, UNIQUE_REWARDS;
};
struct UIStrings {
    Texts TEXT, EXTRA_TEXT;
    std::unordered_map<std::string, std::string> TEXT_DICT;
};
struct OrbStrings {
    std::string NAME;
    Texts DESCRIPTION;
};
struct StanceStrings {
    std::string NAME;
    Texts DESCRIPTION;
};
struct RunModStrings {
    std::string NAME, DESCRIPTION;
};
struct BlightStrings {
    std::string NAME;
    Texts DESCRIPTION;
};
struct AchievementStrings {
    Texts NAMES, TEXT;
};

// The getters hand out the stored record (or a shared placeholder): it lives until the next `load`.
class LocalizedStrings {
public:
    static void load(); // of the language that is shown; what it lacks comes from English
    static bool hasTexts(std::string_view language); // "DEU"

    static const MonsterStrings& getMonsterStrings(std::string_view id);
    static const PowerStrings& getPowerStrings(std::string_view id);
    static const CardStrings& getCardStrings(std::string_view id);
    static const RelicStrings& getRelicStrings(std::string_view id);
    static const EventStrings& getEventStrings(std::string_view id);
    static const PotionStrings& getPotionStrings(std::string_view id);
    static const CreditStrings& getCreditStrings(std::string_view id);
    static const TutorialStrings& getTutorialStrings(std::string_view id);
    static const KeywordStrings& getKeywordStrings(std::string_view id);
    static const ScoreBonusStrings& getScoreBonusStrings(std::string_view id);
    static const CharacterStrings& getCharacterStrings(std::string_view id);
    static const UIStrings& getUIStrings(std::string_view id);
    static const OrbStrings& getOrbStrings(std::string_view id);
    static const StanceStrings& getStanceStrings(std::string_view id);
    static const RunModStrings& getRunModStrings(std::string_view id);
    static const BlightStrings& getBlightStrings(std::string_view id);
    static const AchievementStrings& getAchievementStrings(std::string_view id);

    static inline std::string periodText;
    static inline std::string breakCharacters; // empty when the language has none of its own
};

} // namespace quillmarn
