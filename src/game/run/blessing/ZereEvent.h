#pragma once
// Zere, in her armchair at the foot of the stair, sees every climber off: with a blessing to choose, with
// what the modifiers of a daily or custom run hand out, or with the blights of an endless run's next round.
#include <vector>

#include "game/base/core/Random.h"
#include "game/run/blessing/ZereReward.h"
#include "game/run/characters/AnimatedNpc.h"
#include "game/run/events/AbstractEvent.h"

namespace quillmarn {

class SpeechBubble;

class ZereEvent final : public AbstractEvent {
public:
    explicit ZereEvent(bool isDone); // the blessing was chosen before the run was saved
    ~ZereEvent() override;
    void init() override { begin(); } // Zere speaks in bubbles, and has no page
    void update() override;
    void render(SpriteBatch& batch) override { npc.draw(batch); }
    void recordBlessingChoice(std::string_view choice) { recordOutcome(choice); }

    std::vector<ZereReward> rewards; // on offer
    Random rng;                      // from the seed, apart from the run's streams

private:
    void begin() override;
    void talk(int firstLine, int lines = 1); // Zere says one of these lines
    void offerBlessings(bool isFull);
    void offerDailyBlessing();
    void offerSealedDeck();
    void offerEndlessBlessing();
    void offerFarewell();
    void saveWhenSettled();

    const bool isDone;
    AnimatedNpc npc;
    Ref<SpeechBubble> bubble;
    Deed whenScreenCloses;
    bool savePending = false;
    float settledFor = 0; // seconds
};

} // namespace quillmarn
