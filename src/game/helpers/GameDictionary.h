#pragma once
// The keywords of the rules, by each of their spellings.
#include <functional>
#include <map>
#include <string>

namespace quillmarn {

struct GameDictionary {
    static void loadKeywords(); // of the current language

    using Texts = std::map<std::string, std::string, std::less<>>;
    static inline Texts keywords;   // what it means; "[R]", "[G]", "[B]", "[W]" and "[E]" are energy
    static inline Texts parentWord; // its main spelling; none for energy
    static inline std::string energyName;
};

} // namespace quillmarn
