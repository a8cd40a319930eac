#pragma once
// The four acts. ActRow.h tells how to add one.
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

struct Vadidova final : AbstractDungeon {
    Vadidova();
};

struct DurAriv final : AbstractDungeon {
    DurAriv();
};

struct VerOvidev final : AbstractDungeon {
    VerOvidev();
};

// Nothing in it is left to chance.
struct DuvAvuvir final : AbstractDungeon {
    DuvAvuvir();

private:
    void buildMonsterLists() override;
    void chooseBosses() override;
    MapRows buildActMap() override;
};

} // namespace quillmarn
