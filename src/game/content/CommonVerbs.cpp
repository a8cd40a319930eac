#include "game/content/CommonVerbs.h"

#include "game/base/core/Options.h"

namespace quillmarn {

void CommonVerbs::addToDiscardPile(const Ref<AbstractCard>& card, int count) {
    queueLast<MakeTempCardInDiscardAction>(card, count);
}

void CommonVerbs::shuffleIntoDrawPile(const Ref<AbstractCard>& card, int count) {
    queueLast<MakeTempCardInDrawPileAction>(card, count, true, true);
}

void CommonVerbs::wait(float seconds) { queueLast<WaitAction>(seconds); }
void CommonVerbs::sound(std::string key, float pitchVariation) {
    queueLast<SFXAction>(std::move(key), pitchVariation);
}

float CommonVerbs::pace(float inFastMode, float seconds) { return Settings::fastMode ? inFastMode : seconds; }

} // namespace quillmarn
