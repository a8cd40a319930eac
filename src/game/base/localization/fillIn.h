#pragma once
// Texts are whole sentences with named places, so that each language puts them where they belong:
//     fillIn("Heal #b{n} HP.", {{"n", 6}})
#include <initializer_list>
#include <string>
#include <string_view>

namespace quillmarn {

struct Place {
    Place(std::string_view name, std::string value) : name(name), value(std::move(value)) {}
    Place(std::string_view name, int value) : name(name), value(std::to_string(value)) {}

    std::string_view name;
    std::string value;
};

// A place without a value stays as it is, for everybody to see.
std::string fillIn(std::string_view text, std::initializer_list<Place> places);

} // namespace quillmarn
