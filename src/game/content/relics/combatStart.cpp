// Relics that act when a fight starts or is won.
#include "game/content/relics/RelicOf.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

namespace {

// Start each fight with Artifact.
struct ClockworkSouvenir final : RelicOf<ClockworkSouvenir> {
    static constexpr RelicRow row{
        .id = "ClockworkSouvenir", .image = "clockwork.png", .tier = SHOP, .sound = HEAVY};
    void reactToCombatStart() override {
        startLongGlow();
        gainFirst<ArtifactPower>(1);
    }
};

// The player speaks in a voice that is not their own.
struct CultistMask final : RelicOf<CultistMask> {
    static constexpr RelicRow row{.id = "CultistMask", .image = "cultistMask.png", .tier = SPECIAL};
    void reactToCombatStart() override {
        startLongGlow();
        showAbove();
        sound("VO_CULTIST_1A");
        queueLast<TalkAction>(player(), strings.DESCRIPTIONS[1], 1.f, 2.f);
    }
};

// Start each fight with Focus.
struct DataDisk final : RelicOf<DataDisk> {
    static constexpr RelicRow row{
        .id = "DataDisk", .image = "dataDisk.png", .tier = COMMON, .sound = FLAT, .numbers = {1}};
    void reactToCombatStart() override {
        startLongGlow();
        gainFirst<FocusPower>(row.numbers[0]);
        showAboveFirst();
    }
};

// The first loss of HP in each fight does not happen.
struct FossilizedHelix final : RelicOf<FossilizedHelix> {
    static constexpr RelicRow row{
        .id = "FossilizedHelix", .image = "helix.png", .tier = RARE, .sound = HEAVY};
    void reactToCombatStart() override {
        startLongGlow();
        showAbove();
        gain<BufferPower>(1);
        greyedOut = true;
    }
    void reactToRoomEnteredLate(AbstractRoom&) override { greyedOut = false; }
};

// Raise the maximum HP after each won fight.
struct FaceOfCleric final : RelicOf<FaceOfCleric> {
    static constexpr RelicRow row{.id = "FaceOfCleric", .image = "clericFace.png", .tier = SPECIAL};
    void reactToCombatWon() override {
        startLongGlow();
        player()->raiseMaxHp(1);
    }
};

// Elites start hurt.
struct PreservedInsect final : RelicOf<PreservedInsect> {
    static constexpr RelicRow row{.id = "PreservedInsect",
                                  .image = "insect.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .numbers = {25},
                                  .lastFloor = 52};
    void reactToCombatStart() override {
        if (!AbstractDungeon::roomOfCurrentNode()->countsAsElite) return;
        startLongGlow();
        for (const auto& monster : monsters()) {
            monster->currentHp = std::min(monster->currentHp, monster->maxHp * (100 - row.numbers[0]) / 100);
            monster->refreshHealthBarTarget();
        }
        showAboveFirst();
    }
};

// Start each fight with Strength.
struct Vajra final : RelicOf<Vajra> {
    static constexpr RelicRow row{.id = "Vajra", .image = "vajra.png", .tier = COMMON, .numbers = {1}};
    void reactToCombatStart() override {
        startLongGlow();
        gainFirst<StrengthPower>(row.numbers[0]);
        showAboveFirst();
    }
};

} // namespace

RelicList combatStartRelics() {
    return oneOfEachRelic<ClockworkSouvenir, CultistMask, DataDisk, FossilizedHelix, FaceOfCleric,
                          PreservedInsect, Vajra>();
}

} // namespace quillmarn
