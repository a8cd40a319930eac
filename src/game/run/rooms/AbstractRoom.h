#pragma once
// What happens on one floor. Its update is the heart of a fight: the short wait, the start sequence, the
// action manager, the end of a won fight.
// Sources: AbstractRoom.cpp (frame, drawing, what lies in the room), RoomCombat.cpp, RoomRewards.cpp.
#include <memory>
#include <string>
#include <vector>

#include "game/base/core/Types.h"
#include "game/run/cards/SoulGroup.h"
#include "game/run/monsters/MonsterGroup.h"

namespace quillmarn {

class AbstractEvent;
class RewardItem;
enum class RewardType : int8_t;

class AbstractRoom : public Shared {
public:
    ~AbstractRoom() override;

    template <class Room> bool is() const { return dynamic_cast<const Room*>(this) != nullptr; }

    virtual const char* savedName() const = 0; // players' saves hold this name: it never changes
    virtual void enterRoom() = 0;
    virtual void prepareElite() {}
    virtual void addCombatRewards() {}
    virtual bool endsTheClimb() const { return false; } // no rewards are offered after its fight
    virtual void renderOverlayHook(SpriteBatch&) {}

    virtual void update();
    virtual void render(SpriteBatch& batch);
    virtual void renderTopLayer(SpriteBatch& batch);
    void renderEventDialogs(SpriteBatch& batch);
    void clearEventDialogs();
    void navigateEventOptions();
    void updateRoomObjects();
    void endPlayerTurn();
    void endBattle();
    bool isBattleOver() const;
    void applyTurnEndRelics();
    void applyTurnEndPowers();
    void dropRelicAt(Ref<AbstractRelic> relic, float x, float y);
    void dropBlightAt(Ref<AbstractBlight> blight, float x, float y);
    void leaveRoom();
    virtual void disposeRoom(); // called once nothing in the room is needed; harmless when repeated
    void playTempTrack(const std::string& track);
    void playTempTrackNow(const std::string& track);

    // ---- rewards; gold of one kind becomes one item
    void addGoldReward(int amount);
    void addStolenGoldReward(int amount);
    void addRelicReward(RelicTier tier);
    void addFilteredRelicReward(RelicTier tier); // none that adds an option to rest sites
    void addGivenRelicReward(Ref<AbstractRelic> relic);
    void addPotionReward(Ref<AbstractPotion> potion);
    void addCardReward();
    void addCardRewardItem(Ref<RewardItem> reward); // unless it holds no card
    void addEmeraldKeyReward();
    void addSapphireKeyReward(RewardItem* linked); // to be taken in place of `linked`
    void removeFirstRelicReward();                 // the key that is linked to the relic goes, too
    void rollPotionDrop();
    virtual CardRarity cardRarityFor(int roll) { return cardRarityForAdjusted(roll, true); }
    CardRarity cardRarityForAdjusted(int roll, bool applyRelics);

    RoomPhase phase = RoomPhase::INCOMPLETE;
    std::unique_ptr<MonsterGroup> monsters; // null without a fight
    Ref<AbstractEvent> event;
    std::unique_ptr<SoulGroup> souls;
    std::vector<Ref<AbstractPotion>> droppedPotions;
    std::vector<Ref<AbstractRelic>> droppedRelics;
    std::vector<Ref<RewardItem>> rewards;
    std::string mapSymbol;

    bool battleOver = false, holdCombatOpen = false, countsAsElite = false, thiefEscaped = false,
         playerEscaped = false, fromEventRoll = false, rewardsEnabled = true, rewardScreenShown = false,
         skipEnemyTurn = false;
    float combatEndDelay = 0, proceedDelay = 1;
    int baseRareChance = 3, baseUncommonChance = 37;

    static inline int potionChanceBonus = 0;
    static inline float combatStartDelay = 0; // before a freshly entered fight starts

protected:
    AbstractRoom();

private:
    void updateCombat();
    void waitForCombat();
    void startCombat();
    void finishCombat();
    void addCombatGold();
    void offerRewards();
    void addGold(RewardType kind, int amount);
    void updateComplete();
};

} // namespace quillmarn
