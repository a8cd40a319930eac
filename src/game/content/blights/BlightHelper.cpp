#include "game/run/blights/BlightHelper.h"

#include "compat/LogManager.h"
#include "game/base/core/Random.h"
#include "game/content/joinFamilies.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

namespace {

void log(std::string_view text, std::string_view id) {
    compat::LogManager::obtainLogger().logInfo(std::string(text) + std::string(id));
}

const BlightList& allBlights() {
    static const BlightList blights = joinFamilies({endlessBlights, chestBlights});
    return blights;
}

std::vector<std::string> idsOf(const BlightList& blights) {
    std::vector<std::string> ids;
    for (const auto& blight : blights) ids.push_back(blight->blightId);
    return ids;
}

std::string drawFrom(const std::vector<std::string>& ids) {
    return ids.at(size_t(AbstractDungeon::relicRng->random(int(ids.size()) - 1)));
}

// Whether the blight would halve a maximum HP that is low already.
bool isTooMuch(const std::string& id) {
    return id == "BlightedDurian" && AbstractDungeon::player->maxHp <= 20;
}

} // namespace

Ref<AbstractBlight> BlightHelper::blightById(std::string_view id) {
    for (const auto& blight : allBlights())
        if (blight->blightId == id) return blight->createCopy();
    log("MISSING KEY: ", id);
    return nullptr;
}

std::vector<std::string> BlightHelper::allBlightIds() { return idsOf(allBlights()); }

Ref<AbstractBlight> BlightHelper::randomChestBlight() {
    const std::vector<std::string> ids = idsOf(chestBlights());
    std::string id = drawFrom(ids);
    while (isTooMuch(id)) id = drawFrom(ids);
    return blightById(id);
}

Ref<AbstractBlight> BlightHelper::chestBlightNotIn(const std::vector<std::string>& excluded) {
    std::vector<std::string> ids = idsOf(chestBlights());
    for (const std::string& id : excluded)
        if (std::erase(ids, id) > 0) log(id, " EXCLUDED");
    std::erase_if(ids, isTooMuch);
    return blightById(drawFrom(ids));
}

} // namespace quillmarn
