#include "game/run/stances/AbstractStance.h"

#include "compat/LogManager.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/stances/Stances.h"

namespace quillmarn {

AbstractStance::AbstractStance(const char* id)
    : id(id), name(LocalizedStrings::getStanceStrings(id).NAME),
      description(LocalizedStrings::getStanceStrings(id).DESCRIPTION[0]) {}

Ref<AbstractStance> AbstractStance::getStanceFromName(std::string_view id) {
    if (id == "Calm") return make<CalmStance>();
    if (id == "Wrath") return make<WrathStance>();
    if (id == "Divinity") return make<DivinityStance>();
    if (id == "Neutral") return make<NeutralStance>();
    compat::LogManager::obtainLogger().logError("Unknown stance: " + std::string(id) +
                                                " called for in getStanceFromName()");
    return nullptr;
}

} // namespace quillmarn
