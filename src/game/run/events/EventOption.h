#pragma once
// What an option of an event says and shows, and whether it can be taken:
//     option(0, {{"gold", 35}}).needs(gold(35)).showsCard("Regret")
#include <string>
#include <string_view>
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

struct Need {
    bool isMet;
    std::string reason; // why not
};

struct EventOption {
    EventOption(std::string text) : text(std::move(text)) {}

    // The first need that is not met disables the option, and its reason then stands behind the label:
    // "[Pay] Needs 35 gold."
    EventOption needs(const Need& need) &&;
    // The name of the card or relic takes the place of "{card}" or "{relic}" in the text.
    EventOption showsCard(std::string_view id, int upgrades = 0) &&;
    EventOption showsRelic(std::string_view id) &&;
    EventOption explains(const char* keyword) &&; // adds the keyword's tip

    std::string text;
    bool isDisabled = false;
    std::string cardId, relicId; // shown while it is pointed at
    int cardUpgrades = 0;
    std::vector<const char*> keywords;
};

} // namespace quillmarn
