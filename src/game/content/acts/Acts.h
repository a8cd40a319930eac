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

// The last act. Its map, its fights and its boss are always the same.
struct DuvAvuvir final : AbstractDungeon {
    DuvAvuvir();

private:
    void buildMonsterLists() override;
    void chooseBosses() override;
    MapRows buildActMap() override;
};

} // namespace quillmarn
