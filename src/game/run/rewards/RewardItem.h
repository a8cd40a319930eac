#pragma once
// Something that a room has for the player, until it is taken or left behind: a row of the reward screen.
// Rooms make them (`room.addGoldReward(20)`). Sources: RewardItem.cpp (what it gives), RewardRow.cpp.
#include <optional>
#include <string>
#include <vector>

#include "game/base/input/Hitbox.h"
#include "game/run/vfx/AbstractGameEffect.h"

namespace quillmarn {

enum class RewardType : int8_t { CARD, GOLD, RELIC, POTION, STOLEN_GOLD, EMERALD_KEY, SAPPHIRE_KEY };
constexpr const char* nameOf(RewardType type) { // in saved runs
    constexpr const char* NAMES[] = {"CARD",        "GOLD",        "RELIC",       "POTION",
                                     "STOLEN_GOLD", "EMERALD_KEY", "SAPPHIRE_KEY"};
    return NAMES[int(type)];
}

class RewardItem final : public Shared {
public:
    RewardItem(); // cards to choose from, rolled now
    // With COLORLESS the cards are colourless, else the character's. The player's relics may upgrade them.
    explicit RewardItem(CardColor color);
    RewardItem(RewardType goldType, int gold);
    explicit RewardItem(Ref<AbstractRelic> relic);
    explicit RewardItem(Ref<AbstractPotion> potion);
    RewardItem(RewardItem* linked, RewardType keyType); // the sapphire key is taken in place of `linked`
    ~RewardItem() override;

    void addToGoldAmount(int amount);
    bool claim(); // true: the reward is used up. Cards stay until one of them is taken.
    // Notes in the run's record that no card was taken. A later recordPick replaces the note.
    void recordSkip();
    void recordPick(const std::string& picked, const std::vector<Ref<AbstractCard>>& notPicked);

    // ---- its row
    void placeAt(float y);
    void startFlash() { flashTimer = 0.5f; }
    void update(bool isInReach); // a click sets `isDone`
    void render(SpriteBatch& batch);

    const RewardType type;
    int goldAmount = 0, bonusGold = 0;
    const Ref<AbstractRelic> relic;
    const Ref<AbstractPotion> potion;
    std::vector<Ref<AbstractCard>> cards;
    RewardItem* linkedReward = nullptr; // a relic and the sapphire key name each other
    std::string text;
    Hitbox hitbox = rowHitbox();
    bool isDone = false; // the reward screen claims it next

private:
    static Hitbox rowHitbox();
    void refreshGoldBonus();
    void offerCards();
    bool claimPotion();
    void forfeitLinkedReward();

    void renderIcon(SpriteBatch& batch);
    void queueTips();

    bool isBossReward = false, isIgnored = false; // isIgnored: the linked reward was taken
    std::optional<size_t> recordEntry;
    TextureRef keyImage;          // loaded when first drawn
    Ref<AbstractGameEffect> glow; // a new pulse follows when one has ended
    float flashTimer = 0, reticleAlpha = 0;
};

// Writes into the run's record what was picked (a card, "SKIP", "Singing Bowl") and the cards that were not.
// Returns the number of the entry: that of `entry`, which is overwritten, or of a new one.
size_t recordCardChoice(const std::string& picked, const std::vector<Ref<AbstractCard>>& notPicked,
                        std::optional<size_t> entry = {});

} // namespace quillmarn
