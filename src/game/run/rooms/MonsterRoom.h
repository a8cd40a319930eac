#pragma once
// A room with a fight: the next encounter of the act's list.
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

class MonsterRoom : public AbstractRoom {
public:
    MonsterRoom();
    const char* savedName() const override { return "MonsterRoom"; }
    void enterRoom() override;
    void addCombatRewards() override;
    void setMonsters(std::unique_ptr<MonsterGroup> group) { monsters = std::move(group); } // before entering

protected:
    virtual std::unique_ptr<MonsterGroup> nextEncounter();
};

class MonsterRoomElite final : public MonsterRoom {
public:
    MonsterRoomElite();
    const char* savedName() const override { return "MonsterRoomElite"; }
    void prepareElite() override;     // the elite that holds the emerald key is stronger
    void addCombatRewards() override; // a relic, or two
    CardRarity cardRarityFor(int roll) override;

private:
    std::unique_ptr<MonsterGroup> nextEncounter() override;
};

class MonsterRoomBoss final : public MonsterRoom {
public:
    MonsterRoomBoss();
    const char* savedName() const override { return "MonsterRoomBoss"; }
    void addCombatRewards() override {}
    CardRarity cardRarityFor(int) override { return CardRarity::RARE; }
    bool endsTheClimb() const override;

private:
    std::unique_ptr<MonsterGroup> nextEncounter() override;
};

} // namespace quillmarn
