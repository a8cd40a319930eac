#pragma once
#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace quillmarn {

// The rule changes of daily and custom runs. Each rule stands where its id is asked for.
struct ModHelper {
    static bool isModActive(std::string_view id) {
        return std::find(activeMods.begin(), activeMods.end(), id) != activeMods.end();
    }
    static const std::vector<std::string>& activeModIds() { return activeMods; }
    static void setMods(std::vector<std::string> ids) { activeMods = std::move(ids); }

private:
    static inline std::vector<std::string> activeMods;
};

} // namespace quillmarn
