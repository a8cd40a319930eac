#pragma once
// Cards made for the fight. The card given is the template; copies of it appear.
#include "game/actions/AbstractGameAction.h"

namespace quillmarn {

class MakeTempCardInHandAction final : public AbstractGameAction {
public:
    explicit MakeTempCardInHandAction(AbstractCard* card, int amount = 1, bool isOtherCardInCenter = true,
                                      bool sameUuid = false);
    void frameUpdate() override;

private:
    Ref<AbstractCard> cardToMake;
    bool isOtherCardInCenter, sameUuid;
};

class MakeTempCardInDiscardAction final : public AbstractGameAction {
public:
    MakeTempCardInDiscardAction(AbstractCard* card, int count);
    static Ref<MakeTempCardInDiscardAction> one(AbstractCard* card, bool sameUuid);
    void frameUpdate() override;

private:
    Ref<AbstractCard> cardToMake;
    int numCards;
    bool sameUuid = false;
};

class MakeTempCardInDrawPileAction final : public AbstractGameAction {
public:
    MakeTempCardInDrawPileAction(AbstractCard* card, int amount, bool randomSpot, bool autoPosition,
                                 bool toBottom = false);
    MakeTempCardInDrawPileAction(AbstractCard* card, int amount, bool randomSpot, bool autoPosition,
                                 bool toBottom, float x, float y);
    void frameUpdate() override;

private:
    Ref<AbstractCard> cardToMake;
    bool randomSpot, autoPosition, toBottom;
    float x, y;
};

class MakeTempCardInDiscardAndDeckAction final : public AbstractGameAction {
public:
    explicit MakeTempCardInDiscardAndDeckAction(AbstractCard* card);
    void frameUpdate() override;

private:
    Ref<AbstractCard> cardToMake;
};

class ChooseOneColorless final : public AbstractGameAction {
public:
    ChooseOneColorless();
    void frameUpdate() override;

private:
    bool retrieved = false;
};

} // namespace quillmarn
