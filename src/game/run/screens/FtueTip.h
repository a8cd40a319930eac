#pragma once
// A first-time tip: stops the game and explains what has just come up. Whoever opens a tip that is to come
// only once retires it in TipTracker.
#include <functional>
#include <memory>
#include <string>

#include "game/run/screens/RunScreen.h"

namespace quillmarn {

class FtueTip : public RunScreen {
public:
    enum class TipType : int8_t {
        ENERGY,
        CREATURE,
        CARD,
        POTION,
        CARD_REWARD,
        INTENT,
        SHUFFLE,
        RELIC,
        POWER
    };
    using Picture = std::function<void(SpriteBatch&)>;

    // (x, y) is the middle of the box. `thing` draws what the tip is about, above the darkness. ENERGY and
    // SHUFFLE need none.
    static void open(TipType type, const std::string& header, const std::string& body, float x, float y,
                     Picture thing = {});
    // Three pages for the first fight. They come again until the last one has been read.
    static void openCombatTutorial();

    virtual const Hitbox& wayOn() const = 0; // the button that closes the tip or turns its page

protected:
    static void show(std::unique_ptr<FtueTip> tip);
};

} // namespace quillmarn
