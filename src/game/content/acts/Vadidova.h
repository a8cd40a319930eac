#pragma once
// The first act.
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

class Vadidova : public AbstractDungeon {
public:
    Vadidova();
    void buildMonsterLists() override;
    void addStrongEncounters(int count) override;
    void addEliteEncounters(int count) override;
    void chooseBosses() override;
    std::unique_ptr<AbstractScene> createScene() const override;
};

} // namespace quillmarn
