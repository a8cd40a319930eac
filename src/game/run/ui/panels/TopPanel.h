#pragma once
// The bar above everything in a run: name, hit points, gold, potions, floor, buttons; relics below it.
// Sources: TopPanel.cpp (layout, frame, tips), TopPanelButtons.cpp, TopPanelFocus.cpp, TopPanelDrawing.cpp.
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "game/base/core/Types.h"
#include "game/base/input/Hitbox.h"
#include "game/run/ui/panels/ModBar.h"

namespace quillmarn {

class PotionPopUp;

class TopPanel {
public:
    TopPanel();
    ~TopPanel();

    void layoutForPlayer(); // called as a run or an act begins
    void clearHover();      // called as something takes over the screen
    void update();
    void render(SpriteBatch& batch);

    void flashHealth();     // called when something has healed the player
    void flashPotionBelt(); // called when a potion finds no place in the belt
    void layoutRelics();    // called when the relics or their page have changed
    // Shows the word for a moment, in the place of the run's clock.
    void announce(const std::string& word);

    static float keysX(); // the middle of the run's keys
    static float keysY();
    static bool showsKeys();
    static inline float potionX = 0; // the first place of the belt

    // A potion's menu is open or the potion aims, or a controller walks the bar: the hand rests.
    bool hasFocus() const;
    // The pointer is on the bar or its relics. What has scrolled behind them gets no tap.
    static bool isPointedAt();
    static constexpr float DEPTH = 170; // with its relics, on a screen 1080 high
    bool selectionMode = false;         // a controller walks the bar

    // Opens a screen over the room and closes it again. Without `open` the button is dark.
    struct Button {
        CurrentScreen screen;
        std::function<void()> open;
        Hitbox hitbox;
        float angle = 0;
        bool isEnabled = false; // on the current screen
    };
    Button map, deck, settings;
    ModBar mods;
    std::unique_ptr<PotionPopUp> potionPopUp;

private:
    void updateGold();
    void updatePotions();
    void updateRelicPages();
    void updateTips();
    void updateButtons();
    bool isEscapeFree() const; // Escape has nothing to close: it opens the settings
    void updateButton(Button& button, bool keyPressed);
    static bool isOpen(const Button& button); // the button's screen is up, or one that belongs to it
    void press(Button& button);
    void warnOfLowHp();

    std::vector<const Hitbox*> sections() const; // where a controller may stop
    void updateFocus();
    void moveFocus();

    void drawName(SpriteBatch& batch);
    void drawNumbers(SpriteBatch& batch);
    void drawTimer(SpriteBatch& batch);
    void drawButtons(SpriteBatch& batch);
    void drawRelics(SpriteBatch& batch);
    void drawPotions(SpriteBatch& batch);
    void drawFocus(SpriteBatch& batch) const;

    std::string name, title;
    float nameX = 0, hpX = 0, goldX = 0, floorX = 0; // left edges
    Hitbox keysHitbox, hpHitbox, goldHitbox, floorHitbox, ascensionHitbox, timerHitbox, previousRelics,
        nextRelics;
    float potionFlash = 0, announcement = 0, wobble = 0; // seconds
};

} // namespace quillmarn
