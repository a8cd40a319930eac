#pragma once
// The encounters that no act names.
#include <string_view>

namespace support {

constexpr std::string_view IN_EVENTS[] = {"Colosseum Nobs", "Colosseum Slavers", "Lagavulin Event",
                                          "Masked Bandits", "Mysterious Sphere", "The Mushroom Lair"},
                           ON_NO_FLOOR[] = {"2 Orb Walkers",       "4 Byrds",
                                            "Flame Bruiser 1 Orb", "Flame Bruiser 2 Orb",
                                            "Slaver and Parasite", "Snecko and Mystics"};

} // namespace support
