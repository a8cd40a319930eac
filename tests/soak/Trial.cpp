#include "Trial.h"

#include "engine/math/MathUtils.h"
#include "game/menus/custom/CustomModeScreen.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/potions/PotionHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "support/AutoPlayer.h"
#include "support/Visit.h"
#include "support/complaints.h"
#include "support/encounters.h"

#include <fmt/format.h>

#include <algorithm>
#include <sstream>

namespace soak {

using namespace quillmarn;
using namespace support;

namespace {

constexpr std::string_view FAULT = "fault ", SUMMARY = "summary ", MET = "met ";

Journal play(Hands& hands, const Plan& plan, const std::function<void()>& meddle) {
    AutoPlayer player(hands, plan);
    player.beforeEachMove = meddle;
    return player.play();
}

void compareWithStraightRun(Hands& hands, Plan plan, const std::function<void()>& meddle,
                            const Journal& interrupted) {
    // No seed decides what The Courier brings into the shop. Where colorless cards are mixed in, some are
    // drawn in vain, and each of them changes the rewards to come.
    if (interrupted.met.contains("modifier Colorless Cards") && interrupted.met.contains("relic The Courier"))
        return;
    plan.quitsAtEverySave = false;
    const Journal straight = play(hands, plan, meddle);
    const auto [with, without] = std::ranges::mismatch(interrupted.lines, straight.lines);
    if (interrupted.lines == straight.lines) return;
    const std::string& line = with != interrupted.lines.end() ? *with : *without;
    throw Fault("goes another way when it is quit and continued, from " + line.substr(0, line.find(':')));
}

} // namespace

// Any 84 seeds in a row have each climber at each level.
Plan planOf(int64_t seed) {
    engine::RandomXS128 dice(seed);
    const auto oneIn = [&](int times) { return dice.nextInt(times) == 0; };
    Plan plan{.seed = seed, .climber = ALL_CLIMBERS[seed % 4], .ascension = int(seed % 21)};
    plan.isHelped = !oneIn(5);
    plan.seeksKeys = !oneIn(4);
    if (oneIn(3)) plan.modifiers = 1 + dice.nextInt(4);
    plan.isRestless = oneIn(3);
    plan.quitsAtEverySave = oneIn(32); // such a run takes as long as ten others
    plan.hasTouchscreen = oneIn(2);
    plan.isInFastMode = oneIn(2);
    if (oneIn(10)) plan.drawsEvery = 30;
    if (oneIn(10)) plan.frameLength = oneIn(4) ? 1 / 60.f : 0.07f;
    if (plan.climber == PlayerClass::ZEZAZUZI && plan.ascension == 0 && plan.modifiers == 0)
        plan.isNewcomer = oneIn(2);
    if (oneIn(8)) plan.lastAct = 13; // the last of the blights comes with the fifth climb
    plan.hasQuickHands = !plan.quitsAtEverySave && oneIn(4);
    plan.holdsOddThings = oneIn(6);
    // A card burns for a second: with longer frames the next card would hardly ever be played meanwhile.
    if (plan.holdsOddThings) plan.frameLength = std::min(plan.frameLength, 0.07f);
    return plan;
}

std::string playAndReport(Hands& hands, const Plan& plan, const std::function<void()>& meddle) {
    try {
        const Journal journal = play(hands, plan, meddle);
        if (plan.quitsAtEverySave && !plan.isRestless) compareWithStraightRun(hands, plan, meddle, journal);
        constexpr const char* ENDINGS[] = {"death", "victory", "the true ending"};
        std::string report = fmt::format("{}{} on floor {}, {:016x}\n", SUMMARY,
                                         journal.gaveUp ? "given up" : ENDINGS[int(journal.ending)],
                                         journal.floor, journal.fingerprint());
        for (const std::string& thing : journal.met) report += fmt::format("{}{}\n", MET, thing);
        return report;
    } catch (const Fault& fault) {
        return fmt::format("{}{}\n", FAULT, fault.what());
    }
}

Verdict::Verdict(const Outcome& outcome) {
    if (!outcome.trouble.empty()) faults.push_back(outcome.trouble);
    std::string line;
    for (std::istringstream report(outcome.answer); std::getline(report, line);) {
        if (line.starts_with(FAULT)) faults.push_back(line.substr(FAULT.size()));
        if (line.starts_with(SUMMARY)) summary = line.substr(SUMMARY.size());
        if (line.starts_with(MET)) met.insert(line.substr(MET.size()));
    }
    if (summary.empty() && faults.empty()) faults.push_back("crashes: it ends without a word");
    for (const std::string& complaint : complaintsIn(outcome.output)) faults.push_back("logs: " + complaint);
}

std::set<std::string> allContent() {
    Journal all;
    for (const auto& [hash, card] : CardLibrary::cards) all.noteMet("card", card->cardId);
    for (const PlayerClass owner :
         {PlayerClass::NONE, ALL_CLIMBERS[0], ALL_CLIMBERS[1], ALL_CLIMBERS[2], ALL_CLIMBERS[3]})
        for (const auto& relic : RelicLibrary::relicsOf(owner)) all.noteMet("relic", relic->relicId);
    for (const std::string& id : PotionHelper::buildPotionIdList(PlayerClass::NONE, true))
        all.noteMet("potion", id);
    for (const std::string& key : MonsterHelper::allKeys())
        if (std::ranges::count(support::ON_NO_FLOOR, key) == 0) all.noteMet("encounter", key);
    const CustomModeScreen custom;
    for (const CustomMod& line : custom.modList) all.noteMet("modifier", line.id);
    for (const std::string& id : allEventIds()) all.noteMet("event", id);
    return all.met;
}

} // namespace soak
