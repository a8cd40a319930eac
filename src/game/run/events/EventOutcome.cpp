#include "game/run/events/EventOutcome.h"

#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

using compat::Json;

Json::Map EventOutcome::entry(std::string_view event, std::string_view choice) const {
    const auto listed = [](const Ids& ids) { return ids.empty() ? Json() : Json(ids); };
    return {{"event_name", event},
            {"player_choice", choice},
            {"floor", AbstractDungeon::floorNum},
            {"cards_obtained", listed(cardsObtained)},
            {"cards_removed", listed(cardsRemoved)},
            {"cards_transformed", listed(cardsTransformed)},
            {"cards_upgraded", listed(cardsUpgraded)},
            {"relics_obtained", listed(relicsObtained)},
            {"potions_obtained", listed(potionsObtained)},
            {"relics_lost", listed(relicsLost)},
            {"damage_taken", damageTaken},
            {"damage_healed", healed},
            {"max_hp_loss", maxHpLost},
            {"max_hp_gain", maxHpGained},
            {"gold_gain", goldGained},
            {"gold_loss", goldLost}};
}

} // namespace quillmarn
