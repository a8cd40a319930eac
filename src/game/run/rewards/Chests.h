#pragma once
// What stands in a treasure room, and after a boss. Its contents are settled when it is made; its room
// updates and draws it.
#include <vector>

#include "game/base/input/Hitbox.h"

namespace quillmarn {

class AbstractChest : public Shared {
public:
    void update();
    void render(SpriteBatch& batch) const;
    virtual void open() = 0; // shows what is in it

    static float chestX();
    static float chestY();
    Hitbox hitbox;
    bool isOpen = false;

protected:
    struct Look {
        const TextureRef &closed, &opened;
        float width, height, below; // of the drawn chest, whose middle lies so far below the picture's
    };
    explicit AbstractChest(const Look& look);

private:
    virtual float shine() const = 0; // while it is closed; answers the seconds until the next time

    const Look look;
    float shineTimer = 0;
};

// Holds a relic, and perhaps gold.
class RelicChest : public AbstractChest {
public:
    void open() override;

    RelicTier relicTier;
    int goldAmount = 0; // about so much

protected:
    struct Odds {
        int common, uncommon, gold; // in percent; the other relics are rare
        int goldAmount;
    };
    RelicChest(const Look& look, const Odds& odds);

private:
    float shine() const override;
};

struct SmallChest final : RelicChest {
    SmallChest();
};
struct MediumChest final : RelicChest {
    MediumChest();
};
struct LargeChest final : RelicChest {
    LargeChest();
};

// One of three boss relics, or of two blights.
class BossChest final : public AbstractChest {
public:
    BossChest();
    ~BossChest() override;
    void open() override;
    void close(); // nothing was taken: it can be opened again

    std::vector<Ref<AbstractRelic>> relics;
    std::vector<Ref<AbstractBlight>> blights;

private:
    float shine() const override;
};

} // namespace quillmarn
