#pragma once
// Hints for players, in random order.
#include "compat/Random.h"
#include "game/base/localization/LocalizedStrings.h"

#include <string>
#include <vector>

namespace quillmarn {

class GameTips {
public:
    GameTips() { initialize(); }

    void initialize() { // each is to be told once more
        pool.clear();
        add("Random Tips");
        add("PC Tips");
        compat::Collections::shuffle(pool, compat::util::Random());
    }
    std::string nextTip() {
        if (pool.empty()) return {}; // there are none
        std::string tip = std::move(pool.back());
        pool.pop_back();
        if (pool.empty()) initialize();
        return tip;
    }
    const std::string& tipLabel() const {
        return LocalizedStrings::getTutorialStrings("Random Tips").LABEL[0];
    }

private:
    void add(std::string_view record) {
        const Texts& texts = LocalizedStrings::getTutorialStrings(record).TEXT;
        pool.insert(pool.end(), texts.begin(), texts.end());
    }
    std::vector<std::string> pool;
};

} // namespace quillmarn
