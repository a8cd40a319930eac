#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// One line of typed text. While it is open it stands over the frame and takes all keys; Enter, Escape or a
// press beside it end that.
class TextBox {
public:
    enum class End : int8_t { ENTERED, GIVEN_UP, LEFT };
    static constexpr int MAX_LENGTH = 20; // in UTF-16 units

    struct Place { // its middle and its width, in pixels of the window with y upwards
        float x, y, width;
    };

    // Opens the box; one that is open keeps what was typed. Without a place it stands above the middle. A text
    // that is only offered makes way for what is typed.
    static void open(std::string_view initialText, std::optional<Place> place = {}, bool isOffered = false);
    static const std::optional<Place>& place();
    static bool isEditing();
    static const std::string& text();         // as it stands now, or as it stood when editing ended
    static std::optional<std::string> poll(); // none until editing has ended
    static End end();                         // how editing ended
    static std::string_view composition();    // what an input method is about to add, if there is room

    // What the player does while the box is open.
    static void type(std::string_view typed);
    static void compose(std::string_view text);
    static std::string takeComposition(); // into the text
    static void backspace();
    static void addLetter();              // an "a", also to a text that was offered
    static void turnLastLetter(int step); // to the next of the alphabet, or the one before
    static void clear();
    // With `isFull` no letter comes in until one is taken away: those behind a letter that found no room are
    // left out too.
    static void set(std::string text, bool isFull);
    static void finish(End how = End::LEFT);
};

} // namespace platform
