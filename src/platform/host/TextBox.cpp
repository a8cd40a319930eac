#include "platform/host/TextBox.h"

#include <cctype>
#include <cstdint>
#include <utility>

namespace platform {

namespace {
std::string content, composed;
bool editing = false, isFull = false;
bool isOnOffer = false; // what is typed next takes the place of all that stands there
TextBox::End lastEnd = TextBox::End::LEFT;
std::optional<TextBox::Place> wantedPlace;

bool isContinuation(char byte) { return (byte & 0xC0) == 0x80; }

void replaceOffer(std::string_view typed) {
    if (!typed.empty() && std::exchange(isOnOffer, false)) TextBox::clear();
}
} // namespace

void TextBox::open(std::string_view initialText, std::optional<Place> place, bool isOffered) {
    if (editing) return;
    wantedPlace = place;
    clear();
    type(initialText);
    isOnOffer = isOffered;
    editing = true;
}

const std::optional<TextBox::Place>& TextBox::place() { return wantedPlace; }
bool TextBox::isEditing() { return editing; }
const std::string& TextBox::text() { return content; }
std::optional<std::string> TextBox::poll() { return editing ? std::nullopt : std::optional(content); }
void TextBox::clear() { set("", false); }
TextBox::End TextBox::end() { return lastEnd; }
std::string_view TextBox::composition() { return isFull ? std::string_view() : composed; }
void TextBox::compose(std::string_view text) {
    if (!editing) return;
    replaceOffer(text);
    composed = text;
}

void TextBox::finish(End how) {
    if (std::exchange(editing, false)) lastEnd = how;
    composed.clear();
}

std::string TextBox::takeComposition() {
    const std::string taken = std::exchange(composed, {});
    type(taken);
    return taken;
}

void TextBox::set(std::string text, bool full) {
    content = std::move(text);
    isFull = full;
}

void TextBox::type(std::string_view typed) {
    replaceOffer(typed);
    if (isFull) return;
    for (char byte : typed)
        if (static_cast<unsigned char>(byte) >= ' ' && byte != 0x7F) content += byte;
    int units = 0;
    for (size_t i = 0; i < content.size(); ++i) {
        if (isContinuation(content[i])) continue;
        units += static_cast<unsigned char>(content[i]) >= 0xF0 ? 2 : 1;
        if (units > MAX_LENGTH) return set(content.substr(0, i), true);
    }
}

void TextBox::backspace() {
    isOnOffer = false;
    while (!content.empty() && isContinuation(content.back())) content.pop_back();
    if (!content.empty()) content.pop_back();
    isFull = false;
}

void TextBox::addLetter() {
    isOnOffer = false;
    type(content.empty() ? "A" : "a");
}

void TextBox::turnLastLetter(int step) {
    if (content.empty()) return type("A");
    const std::string_view wheel = content.size() == 1 ? "ABCDEFGHIJKLMNOPQRSTUVWXYZ0123456789"
                                                       : "abcdefghijklmnopqrstuvwxyz0123456789 ";
    const size_t place = wheel.find(content.size() == 1 ? char(std::toupper(uint8_t(content.back())))
                                                        : char(std::tolower(uint8_t(content.back()))));
    backspace();
    content += wheel[place == wheel.npos ? 0 : (place + wheel.size() + size_t(step)) % wheel.size()];
}

} // namespace platform
