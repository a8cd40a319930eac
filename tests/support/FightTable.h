#pragma once
// A fight that is played with a finger, as in the game:
//
//     FightTable table({"Strike_R"});
//     table.drag(table.card(0), table.monster());
//     EXPECT_EQ(table.fight.energy(), 2);
#include "game/base/core/Settings.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "support/Fight.h"
#include "support/GameDriver.h"

namespace support {

class FightTable {
    struct Game final : engine::ApplicationListener {
        Fight* fight = nullptr;

        void create() override {}
        void render() override {
            if (!fight) return;
            quillmarn::CInputHelper::updateFirst();
            quillmarn::InputHelper::updateFirst();
            fight->frames();
            quillmarn::InputHelper::updateLast();
            quillmarn::CInputHelper::updateLast();
        }
    };

    Game game;
    GameDriver driver{game};
    engine::Input* const finger = engine::Engine::input;

public:
    struct Point {
        float x, y;
    };

    explicit FightTable(std::vector<std::string> hand, std::string monsters = "Cultist")
        : fight{.hand = std::move(hand), .monsters = std::move(monsters)} {
        engine::Engine::input = finger; // a Fight by itself has no pointer
        quillmarn::InputHelper::initialize();
        quillmarn::InputHelper::moveCursorAside(); // the last test may have left the pointer on a card
        quillmarn::CInputActionSet::load();
        game.fight = &fight;
        rest();
    }

    Fight fight;

    Point card(int index) const { return middle(*fight.player().hand.cards.at(size_t(index))); }
    Point monster(int index = 0) const {
        const quillmarn::Hitbox& box = fight.monster(index).hitbox;
        return {box.cX, box.cY};
    }
    static Point middle(const quillmarn::AbstractCard& card) { return {card.currentX, card.currentY}; }

    ~FightTable() {
        quillmarn::Settings::isControllerMode = false; // arrow keys turn it on
        quillmarn::Settings::isTouchScreen = true;
    }

    void tap(Point at) {
        driver.tap(at.x, at.y);
        rest();
    }
    void drag(Point from, Point to) {
        driver.drag(from.x, from.y, to.x, to.y);
        rest();
    }
    void press(int key) { // a code of engine/Input_Keys.h
        driver.press(key);
        rest();
    }
    void pressButton(const quillmarn::CInputAction& button) { // of a controller
        quillmarn::CInputHelper::press(button.code());
        driver.frames();
        quillmarn::CInputHelper::release(button.code());
        rest();
    }
    void rest() { driver.frames(90); } // until all that moves has arrived
};

} // namespace support
