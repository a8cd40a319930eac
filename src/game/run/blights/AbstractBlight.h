#pragma once
// A burden that lasts the whole run. Blights are told of events after the relics, in the order in which they
// were obtained.
#include <string>

#include "game/base/localization/LocalizedStrings.h"
#include "game/run/relics/BarItem.h"

namespace quillmarn {

struct BlightRow {
    const char* id;    // finds the texts, too
    const char* image; // its name in the folders of blight pictures
    int counter = -1;  // starting value; shown from 0 up
    int number = 0;    // "{n}" in its text
};

class AbstractBlight : public BarItem {
public:
    void init() override { composeDescription(); }

    virtual Ref<AbstractBlight> createCopy() const = 0;
    virtual void composeDescription(); // text and tips anew
    virtual void composeOwnerDescription(PlayerClass) {}

    virtual void reactToAcquired() {}
    virtual void reactToDuplicateObtained() {} // told to the copy already held
    virtual void reactToCombatStart() {}
    virtual void reactToCombatWon() {}
    virtual void reactToTurnStart() {}
    virtual void reactToPlayerTurnEnd() {}
    virtual void reactToBossDefeated() {}
    virtual void reactToEnemyCreated(AbstractMonster&) {}
    virtual void reactToCardPlayedCount(AbstractCard&, AbstractMonster* /*target*/) {}
    virtual bool allowsCardPlay(AbstractCard&) { return true; }
    virtual float effectMultiplier() const { return 0; }
    virtual void raiseMultiplier() {} // called when the blight is given again, in an endless run
    virtual void assignCounter(int value) { counter = value; } // also called when a run is loaded
    std::string writeGameDataRow() const { return name + '\t' + description; }
    void setIncrements(int value) { increments = value; }

    void startGlow() { startLongGlow(); }
    void appearAt(float x, float y);
    void obtain();         // a second copy adds to the one held
    void addToBlightBar(); // the blight flies there, then `reactToAcquired` is called
    void placeInBlightBarAt(AbstractPlayer& player, int index, bool callHook);

    static bool isRowInView(); // in a room and on the map; other screens cover it
    void update();
    void renderInTopPanel(SpriteBatch& batch);
    void render(SpriteBatch& batch); // where the blight is offered
    void renderInLibrary(SpriteBatch& batch, const Color& outline);
    void renderTip();

    const BlightRow& row;
    const std::string blightId;
    int increments = 0; // how often its multiplier was raised

protected:
    explicit AbstractBlight(const BlightRow& row);

    const BlightStrings& strings;

private:
    void take() override { obtain(); }
    void land() override { reactToAcquired(); }
};

// A blight is a row and the hooks that concern it, like a relic. Each file ends with the list of its blights,
// and BlightHelper.cpp names the lists.
template <class Blight> struct BlightOf : AbstractBlight {
    Ref<AbstractBlight> createCopy() const override { return make<Blight>(); }

protected:
    BlightOf() : AbstractBlight(Blight::row) {}
};

} // namespace quillmarn
