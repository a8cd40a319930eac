// Relics for the time between fights: hearths, shops, chests, rewards and the map.
#include "game/content/relics/RelicOf.h"
#include "game/run/rooms/AbstractRoom.h"

namespace quillmarn {

namespace {

bool isShop(const AbstractRoom* room) { return room && room->mapSymbol == "$"; }

// Resting heals more. The rest site asks for it.
struct RegalPillow final : RelicOf<RegalPillow> {
    static constexpr RelicRow row{.id = "Zorav Odeziv",
                                  .image = "regal_pillow.png",
                                  .tier = COMMON,
                                  .sound = MAGICAL,
                                  .numbers = {15},
                                  .lastFloor = 48};
};

// Taking cards out always costs the same. The shop asks for it.
struct SmilingMask final : RelicOf<SmilingMask> {
    static constexpr RelicRow row{.id = "Smiling Mask",
                                  .image = "merchantMask.png",
                                  .tier = COMMON,
                                  .sound = FLAT,
                                  .numbers = {50},
                                  .lastFloor = 48};
    void reactToRoomEntered(AbstractRoom& room) override {
        pulsing = isShop(&room);
        if (pulsing) startLongGlow();
    }
    bool canAppearNow() const override {
        return AbstractRelic::canAppearNow() && !isShop(AbstractDungeon::roomOfCurrentNode());
    }
};

} // namespace

RelicList roomRelics() { return oneOfEachRelic<RegalPillow, SmilingMask>(); }

} // namespace quillmarn
