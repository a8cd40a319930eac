#pragma once
// The chests of treasure rooms, and the one after a boss. What a chest
// holds is settled when it is made; its room updates and draws it.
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
        float width, height, below; // the drawn chest's size; its middle lies `below` that of the picture
    };
    explicit AbstractChest(const Look& look);

private:
    // Called while the chest is closed. Returns the seconds until the next call.
    virtual float shine() const = 0;

    const Look look;
    float shineTimer = 0;
};

// Holds a relic, and perhaps gold.
class RelicChest : public AbstractChest {
public:
    void open() override;

    RelicTier relicTier;
    int goldAmount = 0; // varied by up to a tenth, except in daily runs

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

// Offers one of three boss relics, or one of two blights.
class BossChest final : public AbstractChest {
public:
    BossChest();
    ~BossChest() override;
    void open() override;
    void close(); // nothing was taken: the chest can be opened again

    std::vector<Ref<AbstractRelic>> relics;
    std::vector<Ref<AbstractBlight>> blights;

private:
    float shine() const override;
};

} // namespace quillmarn
