#pragma once
// Cards in flight between piles. A flight is only seen: the card is in its new pile from the start.
#include <memory>
#include <vector>

#include "game/core/Types.h"

namespace quillmarn {

class Soul;

class SoulGroup {
public:
    SoulGroup();
    ~SoulGroup();

    void discard(AbstractCard* card, bool visualOnly = false);
    void empower(AbstractCard* card);
    void obtain(AbstractCard* card, bool obtainCard);
    void shuffle(AbstractCard* card, bool hidden);
    void onToDeck(AbstractCard* card, bool randomSpot, bool visualOnly = false);
    void onToBottomOfDeck(AbstractCard* card);
    void update();
    void render(SpriteBatch& batch);
    void remove(const AbstractCard* card);
    static bool anySoulInFlight(); // in the current room

private:
    Soul& take();
    std::vector<std::unique_ptr<Soul>> souls;
};

} // namespace quillmarn
