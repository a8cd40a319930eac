#pragma once
// What the encounters and the monsters that call for help have to agree on.
namespace quillmarn {

// Gremlins are drawn from these: the plain kinds are twice as likely.
inline constexpr const char* GREMLIN_BAG[] = {"GremlinWarrior",  "GremlinWarrior", "GremlinThief",
                                              "GremlinThief",    "GremlinFat",     "GremlinFat",
                                              "GremlinTsundere", "GremlinWizard"};
// Where gremlins stand in front of their leader.
inline constexpr struct { float x, y; } GREMLIN_PLACES[] = {{-366, -4}, {-170, 6}, {-532, 0}};

} // namespace quillmarn
