#pragma once
// A screen over the room. A new one is its class, a value of CurrentScreen, a typed field of AbstractDungeon,
// and in RunScreens.cpp that field's definition and a row:
//
//     std::unique_ptr<ShopScreen> Dungeon::shopScreen;
//     {SHOP, kept<Dungeon::shopScreen>, CHOICE},
//
//     void ShopScreen::open() {
//         becomeCurrent(CurrentScreen::SHOP);
//         reopen();
//     }
//     void ShopScreen::reopen() { coverRoom(), showCancelButton(label); }
//     void ShopScreen::onClose() { play("SHOP_CLOSE"), RunScreen::onClose(); }
//
// Every screen closes through AbstractDungeon::closeCurrentScreen, which leads back to `previousScreen`. As a
// rule the caller of `open` sets that. RunScreens::rememberCurrent does it, and keeps the way back that the
// current screen has itself.
#include <string>
#include <vector>

#include "game/base/widgets/Screen.h"

namespace quillmarn {

class RunScreen : public Screen {
public:
    virtual void reopen() {}     // a screen over this one has closed
    virtual void onClose();      // the room is seen again; an override calls this, too
    virtual void onClosed() {}   // whatever this screen leads back to is up again
    virtual void cancel();       // the cancel button was pressed: closes the screen
    virtual void onRoomLeft() {} // also when the run ends, whether this screen is open or not
    virtual bool takesEscape() const { return false; } // Escape belongs to the screen, cancel button or not

protected:
    static void becomeCurrent(CurrentScreen id); // what every `open` does first
    // Takes the proceed button and a fight's panels away and dims the room.
    static void coverRoom(float darkness = 0.85f);
    static void showCancelButton(std::string label);
    static void hideCancelButton();
};

struct ScreenRow {
    // What the top panel's buttons do while the screen is open.
    enum Kind : int8_t {
        CHOICE, // the buttons' views open over the screen and lead back to it
        VIEW,   // another view takes the screen's place
        ALONE   // the buttons do nothing
    };
    enum Room : int8_t { WAITS, RUNS, RUNS_WHILE_PEEKING }; // what the room below the screen does
    struct Field {
        RunScreen* (*get)();
        void (*make)(); // null: whoever opens the screen makes it, and it goes with the run
        void (*drop)();
    };

    CurrentScreen id;
    Field field;
    Kind kind;
    Room room = WAITS;
};

struct RunScreens {
    static const ScreenRow* rowOf(CurrentScreen id); // null for a value that has no screen
    static RunScreen* screenOf(CurrentScreen id);    // null also while the screen is not made
    static bool isOfKind(CurrentScreen id, ScreenRow::Kind kind);
    // Called before a VIEW opens. A screen of another kind is remembered, and the VIEW leads back to it; a
    // VIEW that is already open closes.
    static void makeWayForView();
    static void rememberCurrent(); // called before another screen opens over the current one
    // Called as a remembered screen comes back. Returns, and forgets, where that one leads back to.
    static CurrentScreen takeWayBack();
    static void forgetWaysBack() { waysBack.clear(); }

    static void makeAll();
    static void leaveRoom();
    static void leaveRun();
    static void dropAll();

private:
    static inline std::vector<CurrentScreen> waysBack; // of the screens that wait below, the topmost last
};

} // namespace quillmarn
