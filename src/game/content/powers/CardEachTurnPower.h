#pragma once
#include "game/content/Verbs.h"
#include "game/run/actions/common/MakeCardActions.h"

namespace quillmarn {

// Adds as many of one card to the hand as its amount says, at the start of each turn.
template <class Power, class Card> struct CardEachTurnPower : PlayerPower<Power> {
    using PlayerPower<Power>::PlayerPower;
    void whenTurnBegins() override {
        if (Verbs::isFightWon()) return;
        this->flashIcon();
        queueLast<MakeTempCardInHandAction>(make<Card>(), this->amount, false);
    }
};

} // namespace quillmarn
