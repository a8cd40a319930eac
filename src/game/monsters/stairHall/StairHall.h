#pragma once
// Who lives in the Stair Hall. Sources: ordinary.cpp, great.cpp (elites and the boss).
#include "game/monsters/AbstractMonster.h"

namespace quillmarn {

// Builds up pressure, snips, and boils over when there is too much of it.
struct Kettleback final : MonsterOf<Kettleback> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
};

// Bottles flames and hits harder for each.
struct Snuffer final : MonsterOf<Snuffer> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
};

// Harmless for as long as somebody keeps it busy.
struct SackBoar final : MonsterOf<SackBoar> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void openingSetup() override;
    void pickMove(int roll) override;
};

// Spills feed each other when they fall.
struct GravyDrop final : MonsterOf<GravyDrop> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void openingSetup() override;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
};
struct GravyPuddle final : MonsterOf<GravyPuddle> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void openingSetup() override;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
};
struct CustardDrop final : MonsterOf<CustardDrop> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void openingSetup() override;
    void pickMove(int roll) override;
};

// Stair carpets: the red one trips you up, the green one leaves you out of breath.
struct RedRunner final : MonsterOf<RedRunner> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void openingSetup() override;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
};
struct GreenRunner final : MonsterOf<GreenRunner> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void openingSetup() override;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
};

// Irons you until you cannot duck.
struct Starcher final : MonsterOf<Starcher> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
};

// Paws the landing, then charges. Block all of it, and it is stuck in the wall.
struct NewelGoat final : MonsterOf<NewelGoat> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
    void switchState(std::string_view key) override;
};

// In pairs. Throws the first attack of each turn back.
struct MirrorHeron final : MonsterOf<MirrorHeron> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void openingSetup() override;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
};

// Checks papers, locks up, evicts, in this order and no other.
struct NightPorter final : MonsterOf<NightPorter> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void openingSetup() override;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
};

// Writes down each card you play. The audit hits once for every entry.
struct Rolltop final : MonsterOf<Rolltop> {
    static const MonsterRow row;
    using MonsterOf::MonsterOf;
    void openingSetup() override;
    void pickMove(int roll) override;
    void act(int8_t moveId) override;
    void switchState(std::string_view key) override;

private:
    int entries() const;
};

} // namespace quillmarn
