#include "engine/utils/JsonReader.h"

#include "compat/Text.h"
#include "compat/toInt.h"
#include "engine/FileHandle.h"

#include <algorithm>
#include <exception>
#include <utility>

#include <fmt/format.h>

namespace engine {
namespace {

using ValueType = JsonValue::ValueType;

// Blanks: space, tab, carriage return. A line end counts too, and separates as a comma does.
class Parser {
public:
    explicit Parser(std::string_view text) : text(text) {}

    std::unique_ptr<JsonValue> document() {
        auto root = std::make_unique<JsonValue>();
        try {
            skipBlanks();
            readValue(*root);
            skipBlanks();
        } catch (const CutOff&) {
            if (!closer) return nullptr;
            throw SerializationException(closer == '}' ? "Error parsing JSON, unmatched brace."
                                                       : "Error parsing JSON, unmatched bracket.");
        }
        if (!atEnd()) fail();
        return root;
    }

private:
    static constexpr int MOST_DEPTH = 200; // each level takes its part of the stack
    struct CutOff {};

    const std::string_view text;
    size_t p = 0;
    char closer = 0; // of the innermost list or object
    int depth = 0;

    bool atEnd() const { return p >= text.size(); }
    bool at(std::string_view characters) const { return !atEnd() && characters.find(text[p]) != text.npos; }
    char peek() const { return atEnd() ? throw CutOff() : text[p]; }

    [[noreturn]] void fail() const {
        // The text around may be shown, so no character is cut in two.
        const auto isInside = [&](size_t i) { return i < text.size() && (text[i] & 0xC0) == 0x80; };
        size_t from = p - std::min<size_t>(p, 32), to = std::min(p + 64, text.size());
        while (from < p && isInside(from)) ++from;
        while (to > p && isInside(to)) --to;
        throw SerializationException(fmt::format("Error parsing JSON on line {} near: {}*ERROR*{}",
                                                 1 + std::ranges::count(text.substr(0, p), '\n'),
                                                 text.substr(from, p - from), text.substr(p, to - p)));
    }

    // Comments too. Tells whether a line ended on the way.
    bool skipBlanks() {
        bool lineEnded = false;
        for (; at(" \t\r\n/"); ++p) {
            if (text[p] == '/') {
                skipComment();
            } else if (text[p] == '\n') {
                lineEnded = true;
            }
        }
        return lineEnded;
    }
    void skipComment() { // up to its last character
        ++p;
        if (at("/")) {
            p = std::min(text.find('\n', p), text.size()) - 1;
        } else if (at("*")) {
            p = std::min(text.find("*/", p + 1), text.size() - 2) + 1;
        } else if (!atEnd()) {
            fail();
        }
    }

    void readValue(JsonValue& value) {
        switch (peek()) {
        case '{': return readChildren(value, ValueType::object, '}');
        case '[': return readChildren(value, ValueType::array, ']');
        case '"':
            value.type = ValueType::stringValue;
            value.stringValue = quoted();
            return;
        case ',':
        case ':':
        case ']': fail();
        default: classify(value, unquoted(",]}\r\n"));
        }
    }

    void readChildren(JsonValue& parent, ValueType type, char end) {
        if (depth == MOST_DEPTH) fail();
        ++depth;
        const char outerCloser = std::exchange(closer, end);
        parent.type = type;
        ++p;
        skipBlanks();
        if (takeComma()) skipBlanks();
        while (peek() != end) {
            JsonValue& child = parent.children.emplace_back();
            if (type == ValueType::object) child.name = readName();
            readValue(child);
            const bool lineEnded = skipBlanks();
            if (peek() == end) break;
            if (takeComma()) {
                skipBlanks();
                if (lineEnded && peek() == end) fail(); // the line end was the separator already
            } else if (!lineEnded) {
                fail();
            }
        }
        ++p;
        closer = outerCloser;
        --depth;
    }
    bool takeComma() {
        const bool isThere = at(",");
        p += isThere;
        return isThere;
    }

    std::string readName() {
        if (at(",:")) fail();
        const std::string name = at("\"") ? quoted() : unquoted(":\r\n");
        skipBlanks();
        if (peek() != ':') fail();
        ++p;
        skipBlanks();
        return name;
    }

    std::string quoted() {
        const size_t start = ++p;
        while (peek() != '"') p += text[p] == '\\' ? 2 : 1;
        std::string token = unescape(text.substr(start, p - start));
        ++p;
        return token;
    }
    std::string unquoted(std::string_view terminators) {
        const size_t start = p;
        while (!atEnd() && !at(terminators) && !text.substr(p).starts_with("//") &&
               !text.substr(p).starts_with("/*")) {
            ++p;
        }
        while (p > 0 && text[p - 1] == ' ') --p;
        if (p < start) fail(); // there was nothing but the blank before it
        if (closer) peek();
        return unescape(text.substr(start, p - start));
    }

    std::string unescape(std::string_view raw) const {
        static constexpr std::string_view LETTERS = "\"\\/nrtbf", MEANINGS = "\"\\/\n\r\t\b\f";
        std::string result;
        for (;;) {
            const size_t plain = std::min(raw.find('\\'), raw.size());
            result += raw.substr(0, plain);
            raw.remove_prefix(plain);
            if (raw.size() < 2) return result;
            const char letter = raw[1];
            raw.remove_prefix(2);
            if (const size_t which = LETTERS.find(letter); which != LETTERS.npos) {
                result += MEANINGS[which];
            } else if (letter != 'u' || !compat::takeUnicodeEscape(raw, result)) {
                fail();
            }
        }
    }

    // What only looks like a number is a text.
    void classify(JsonValue& value, std::string token) const {
        value.type = ValueType::stringValue;
        if (token == "true" || token == "false") {
            value.type = ValueType::booleanValue;
            value.longValue = token == "true";
        } else if (token == "null") {
            value.type = ValueType::nullValue;
            return;
        } else if (token.find_first_not_of("0123456789+-.eE") == token.npos) {
            const bool isDecimal = token.find_first_of(".eE") != token.npos;
            const std::errc problem = isDecimal ? compat::readNumber(token, value.doubleValue)
                                                : compat::readNumber(token, value.longValue);
            if (problem == std::errc::result_out_of_range) fail();
            if (problem == std::errc()) {
                value.type = isDecimal ? ValueType::doubleValue : ValueType::longValue;
                if (isDecimal) {
                    value.longValue = compat::toLong(value.doubleValue);
                } else {
                    value.doubleValue = static_cast<double>(value.longValue);
                }
            }
        }
        value.stringValue = std::move(token);
    }
};

} // namespace

std::unique_ptr<JsonValue> JsonReader::parse(std::string_view text) { return Parser(text).document(); }

std::unique_ptr<JsonValue> JsonReader::parse(const FileHandle& file) {
    try {
        return parse(file.readString());
    } catch (const std::exception&) {
        std::throw_with_nested(SerializationException("Error parsing file: " + file.path()));
    }
}

} // namespace engine
