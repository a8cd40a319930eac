#pragma once
// Cards in flight between piles. A flight is only seen: the card is in its new pile from the start. The next
// draw waits until all have landed.
#include <vector>

#include "game/base/core/Types.h"

namespace quillmarn {

struct Soul;

class SoulGroup {
public:
    SoulGroup();
    ~SoulGroup();

    void discard(Ref<AbstractCard> card, bool visualOnly = false);
    void empower(Ref<AbstractCard> card);                 // a played Power card, to the player
    void obtain(Ref<AbstractCard> card, bool obtainCard); // `obtainCard`: into the deck; else only the sound
    void shuffle(Ref<AbstractCard> card, bool hidden);    // back into the draw pile
    void onToDeck(Ref<AbstractCard> card, bool randomSpot, bool visualOnly = false);
    void onToBottomOfDeck(Ref<AbstractCard> card);
    void update();
    void render(SpriteBatch& batch);

    static SoulGroup& ofRoom(); // the current room's
    static bool anySoulInFlight() { return !ofRoom().souls.empty(); }

private:
    Soul& start(Ref<AbstractCard> card, CardGroup* destination);

    std::vector<Soul> souls;
};

} // namespace quillmarn
