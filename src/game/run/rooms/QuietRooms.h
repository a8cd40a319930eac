#pragma once
// Rooms without a fight and without an event.
#include <optional>

#include "game/run/cutscenes/Cutscene.h"
#include "game/run/rewards/Chests.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

class CampfireUI;
class Merchant;

// The room where an act starts.
class EmptyRoom final : public AbstractRoom {
public:
    EmptyRoom() { phase = RoomPhase::COMPLETE; }
    const char* savedName() const override { return "EmptyRoom"; }
    void enterRoom() override {}
};

class RestRoom final : public AbstractRoom {
public:
    RestRoom();
    ~RestRoom() override;
    const char* savedName() const override { return "RestRoom"; }
    void enterRoom() override;
    void update() override;
    void render(SpriteBatch& batch) override;
    void disposeRoom() override;
    CardRarity cardRarityFor(int roll) override { return cardRarityForAdjusted(roll, false); }

    // Called once the player has used the fire, other than to remove a card.
    static void resumeActMusic();
    void fadeOutFireSound();

    std::unique_ptr<CampfireUI> campfireUI; // while the player is here

private:
    int64_t fireSoundId = 0;
};

class ShopRoom final : public AbstractRoom {
public:
    ShopRoom();
    ~ShopRoom() override;
    const char* savedName() const override { return "ShopRoom"; }
    void enterRoom() override;
    void update() override;
    void render(SpriteBatch& batch) override;
    void disposeRoom() override;
    CardRarity cardRarityFor(int roll) override { return cardRarityForAdjusted(roll, false); }

    std::unique_ptr<Merchant> merchant; // while the player is here
};

// A room where a chest stands.
template <class Chest> class ChestRoom : public AbstractRoom {
public:
    void update() override {
        AbstractRoom::update();
        if (chest) chest->update();
    }
    void render(SpriteBatch& batch) override {
        if (chest) chest->render(batch);
        AbstractRoom::render(batch);
    }

    Ref<Chest> chest; // from the player's arrival on
};

class TreasureRoom final : public ChestRoom<AbstractChest> {
public:
    TreasureRoom();
    const char* savedName() const override { return "TreasureRoom"; }
    void enterRoom() override;
};

// The room behind a boss; from here the next act begins.
class TreasureRoomBoss final : public ChestRoom<BossChest> {
public:
    const char* savedName() const override { return "TreasureRoomBoss"; }
    void enterRoom() override;
    static bool holdsBlights(); // a chest of blights cannot be left without taking one

    bool choseRelic = false, isWarned = false; // isWarned: of leaving without a relic
};

// The room behind the last boss of all.
class TrueVictoryRoom final : public AbstractRoom {
public:
    const char* savedName() const override { return "TrueVictoryRoom"; }
    void enterRoom() override;
    void update() override;
    void renderTopLayer(SpriteBatch& batch) override;

private:
    std::optional<Cutscene> cutscene; // from the player's arrival on
};

} // namespace quillmarn
