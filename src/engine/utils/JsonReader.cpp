#include "engine/utils/JsonReader.h"

#include "compat/Text.h"
#include "engine/FileHandle.h"

#include <algorithm>
#include <exception>
#include <utility>

#include <fmt/format.h>

namespace engine {
namespace {

// Reads relaxed JSON. Spaces, tabs and carriage returns are skipped. A line end separates as a comma does.
class Parser {
public:
    Parser(std::string_view text, JsonHandler& handler) : text(text), handler(handler) {}

    void document() {
        try {
            skipBlanks();
            readValue({});
            skipBlanks();
        } catch (const CutOff&) {
            if (!closer) return;
            throw SerializationException(closer == '}' ? "Error parsing JSON, unmatched brace."
                                                       : "Error parsing JSON, unmatched bracket.");
        }
        if (!atEnd()) fail();
    }

private:
    static constexpr int MOST_DEPTH = 200; // each level takes its part of the stack
    struct CutOff {};

    const std::string_view text;
    JsonHandler& handler;
    size_t p = 0;
    char closer = 0; // of the innermost list or object
    int depth = 0;

    bool atEnd() const { return p >= text.size(); }
    bool at(std::string_view characters) const { return !atEnd() && characters.find(text[p]) != text.npos; }
    char peek() const { return atEnd() ? throw CutOff() : text[p]; }

    [[noreturn]] void fail() const {
        // The message shows the text around the fault, with no character cut in two.
        const auto isInside = [&](size_t i) { return i < text.size() && (text[i] & 0xC0) == 0x80; };
        size_t from = p - std::min<size_t>(p, 32), to = std::min(p + 64, text.size());
        while (from < p && isInside(from)) ++from;
        while (to > p && isInside(to)) --to;
        throw SerializationException(fmt::format("Error parsing JSON on line {} near: {}*ERROR*{}",
                                                 1 + std::ranges::count(text.substr(0, p), '\n'),
                                                 text.substr(from, p - from), text.substr(p, to - p)));
    }

    // Skips comments too. Tells whether a line ended on the way.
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

    void readValue(std::string name) {
        switch (peek()) {
        case '{': return readChildren(std::move(name), '}');
        case '[': return readChildren(std::move(name), ']');
        case '"': return handler.string(std::move(name), quoted());
        case ',':
        case ':':
        case ']': fail();
        default: classify(std::move(name), unquoted(",]}\r\n"));
        }
    }

    void readChildren(std::string name, char end) {
        if (depth == MOST_DEPTH) fail();
        ++depth;
        const char outerCloser = std::exchange(closer, end);
        const bool isObject = end == '}';
        isObject ? handler.startObject(std::move(name)) : handler.startArray(std::move(name));
        ++p;
        skipBlanks();
        if (takeComma()) skipBlanks();
        while (peek() != end) {
            readValue(isObject ? readName() : "");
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
        handler.pop();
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
        if (p < start) fail(); // an empty text with a blank before it is an error
        if (closer) peek();
        return unescape(text.substr(start, p - start));
    }

    std::string unescape(std::string_view raw) const {
        std::string result;
        for (;;) {
            const size_t plain = std::min(raw.find('\\'), raw.size());
            result += raw.substr(0, plain);
            raw.remove_prefix(plain);
            if (raw.size() < 2) return result;
            raw.remove_prefix(1);
            if (!compat::takeEscape(raw, result)) fail();
        }
    }

    // What only looks like a number is a text.
    void classify(std::string name, const std::string& token) {
        if (token == "true" || token == "false") return handler.boolean(std::move(name), token == "true");
        if (token == "null") return handler.string(std::move(name), std::nullopt);
        if (token.find_first_not_of("0123456789+-.eE") == token.npos) {
            const bool isDecimal = token.find_first_of(".eE") != token.npos;
            if (isDecimal ? tellNumber<double>(name, token) : tellNumber<int64_t>(name, token)) return;
        }
        handler.string(std::move(name), token);
    }
    template <class Number> bool tellNumber(const std::string& name, std::string_view token) {
        Number number{};
        const std::errc problem = compat::readNumber(token, number);
        if (problem == std::errc::result_out_of_range) fail();
        if (problem == std::errc()) handler.number(name, number, token);
        return problem == std::errc();
    }
};

} // namespace

JsonValue& JsonHandler::add(std::string name, JsonValue value) {
    if (current) return current->addChild(std::move(name), std::move(value));
    return *(root = std::make_unique<JsonValue>(std::move(value)));
}

void JsonReader::parse(std::string_view text, JsonHandler& handler) { Parser(text, handler).document(); }

std::unique_ptr<JsonValue> JsonReader::parse(std::string_view text) {
    JsonHandler builder;
    parse(text, builder);
    return std::move(builder.root);
}

std::unique_ptr<JsonValue> JsonReader::parse(const FileHandle& file) {
    try {
        return parse(file.readString());
    } catch (const std::exception&) {
        std::throw_with_nested(SerializationException("Error parsing file: " + file.path()));
    }
}

} // namespace engine
