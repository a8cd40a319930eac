#pragma once
// The colours of the map, and the picture of each kind of room.
#include "engine/graphics/Color.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/run/map/MapRoomNode.h"

namespace quillmarn::mapLook {

inline constexpr Color WALKED{0xFFB545FF}, OPEN{0xFFE3A0FF}, AHEAD{0xD8CCE8FF}, LOST{0x6C5F94FF},
    INK{0x15121DFF};

struct RoomSign {
    RoomKind kind;
    const TextureRef &icon, &outline;
    Color color;
};

// The kinds of rooms, in the order of the legend's texts.
inline const RoomSign SIGNS[] = {
    {RoomKind::EVENT, ImageMaster::MAP_EVENT, ImageMaster::MAP_EVENT_OUTLINE, Color(0x92E2F4FF)},
    {RoomKind::SHOP, ImageMaster::MAP_SHOP, ImageMaster::MAP_SHOP_OUTLINE, Color(0xBFE86BFF)},
    {RoomKind::TREASURE, ImageMaster::MAP_CHEST, ImageMaster::MAP_CHEST_OUTLINE, Color(0xFFCF4DFF)},
    {RoomKind::REST, ImageMaster::MAP_REST, ImageMaster::MAP_REST_OUTLINE, Color(0xFF9A4DFF)},
    {RoomKind::MONSTER, ImageMaster::MAP_MONSTER, ImageMaster::MAP_MONSTER_OUTLINE, Color(0xF4E7C9FF)},
    {RoomKind::ELITE, ImageMaster::MAP_ELITE, ImageMaster::MAP_ELITE_OUTLINE, Color(0xFF6F7DFF)}};

} // namespace quillmarn::mapLook
