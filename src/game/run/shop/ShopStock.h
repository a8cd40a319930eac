#pragma once
// What one shop has and what it costs. Making it draws from the run's random streams.
#include <vector>

#include "game/run/shop/Wares.h"

namespace quillmarn {

class ShopStock {
public:
    enum class Deal { MADE, TOO_DEAR, BELT_FULL, NO_CARD, NONE_YET };

    ShopStock();

    // All wares, also those that are sold. The pointers hold until the shop is left.
    std::vector<Ware*> wares();
    Deal buy(Ware& ware); // the removal first asks for a card, and is paid once one is chosen
    void scalePrices(float multiplier, bool alsoPurge);

    static constexpr size_t COLORED_CARDS = 5;
    std::vector<StoreCard> cards; // the colourless ones last
    std::vector<StoreRelic> relics;
    std::vector<StorePotion> potions;
    RemovalService removal;

private:
    void stockCards();
    void buyCard(StoreCard& ware);
    void buyRelic(StoreRelic& ware);
    Deal buyPotion(StorePotion& ware);
    Deal buyRemoval();
    void payForCardRemoval(AbstractCard& card);
};

} // namespace quillmarn
