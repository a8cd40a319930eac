#pragma once
// Hints for players, in random order.
#include "compat/Random.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/localization/LocalizedStrings.h"

#include <algorithm>
#include <string>
#include <vector>

namespace quillmarn {

class GameTips {
public:
    GameTips() { initialize(); }

    void initialize() { // every tip will be told once more
        pool.clear();
        add(LocalizedStrings::getTutorialStrings("Random Tips").TEXT);
        add(aboutKeys());
        compat::Collections::shuffle(pool, compat::util::Random());
    }
    std::string nextTip() {
        const auto suits = [](const std::string& tip) {
            return CInputHelper::isPlayedWithKeys() || std::ranges::count(aboutKeys(), tip) == 0;
        };
        if (std::ranges::none_of(pool, suits)) initialize();
        const auto next = std::ranges::find_if(pool, suits);
        if (next == pool.end()) return {}; // the language has no tips
        std::string tip = std::move(*next);
        pool.erase(next);
        return tip;
    }
    const std::string& tipLabel() const {
        return LocalizedStrings::getTutorialStrings("Random Tips").LABEL[0];
    }

private:
    static const Texts& aboutKeys() { return LocalizedStrings::getTutorialStrings("PC Tips").TEXT; }
    void add(const Texts& texts) { pool.insert(pool.end(), texts.begin(), texts.end()); }

    std::vector<std::string> pool;
};

} // namespace quillmarn
