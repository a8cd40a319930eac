#pragma once
// The keywords of the rules, by each of their spellings.
#include "game/base/localization/LocalizedStrings.h"

#include <functional>
#include <map>
#include <string>

namespace quillmarn {

struct GameDictionary {
    using Entries = std::map<std::string, std::string, std::less<>>;
    static inline Entries keywords;   // spelling to meaning; "[R]", "[G]", "[B]", "[W]" and "[E]" are energy
    static inline Entries parentWord; // spelling to main spelling; none for energy
    static inline std::string energyName;

    static void loadKeywords() { // of the current language
        const KeywordStrings& record = LocalizedStrings::getKeywordStrings("Game Dictionary");
        energyName = LocalizedStrings::getUIStrings("TipHelper").TEXT[0];
        for (const char* energy : {"[R]", "[G]", "[B]", "[W]", "[E]"}) keywords[energy] = record.TEXT[0];
        for (const auto& [field, keyword] : record.keywords) {
            for (const std::string& name : keyword.NAMES) {
                keywords[name] = keyword.DESCRIPTION;
                parentWord[name] = keyword.NAMES[0];
            }
        }
    }
};

} // namespace quillmarn
