#pragma once
#include <string>
#include <string_view>

namespace platform {

// One line of typed text. The host only keeps it; whoever asked for it draws it.
class TextBox {
public:
    static constexpr int MAX_LENGTH = 20; // in UTF-16 units

    static void open(std::string_view initialText);
    static bool isEditing();
    static const std::string& text(); // as it stands now; what was entered once editing has ended

    // What the player does while the box is open.
    static void type(std::string_view typed);
    static void backspace();
    static void finish();
};

} // namespace platform
