#include "compat/Json.h"

#include "compat/Text.h"

#include <algorithm>

#include <fmt/format.h>

namespace compat {

namespace {

void append(std::string& out, const Json& value) {
    if (const auto* flag = value.get<bool>()) {
        out += *flag ? "true" : "false";
    } else if (const auto* number = value.get<Json::Number>()) {
        out += number->text;
    } else if (const auto* text = value.get<std::string>()) {
        JSONWriter::appendString(out, *text);
    } else if (const auto* list = value.get<Json::List>()) {
        char before = '[';
        for (const Json& item : *list) {
            out += std::exchange(before, ',');
            append(out, item);
        }
        out += list->empty() ? "[]" : "]";
    } else if (const auto* map = value.get<Json::Map>()) {
        char before = '{';
        for (const auto& [key, item] : *map) {
            out += std::exchange(before, ',');
            JSONWriter::appendString(out, key);
            out += ':';
            append(out, item);
        }
        out += map->empty() ? "{}" : "}";
    } else {
        out += "null";
    }
}

// Reads up to the first thing that is no JSON, and keeps what it has read.
class Reader {
public:
    explicit Reader(std::string_view text) : rest(text) {
        if (rest.starts_with("\xEF\xBB\xBF")) rest.remove_prefix(3);
    }

    Json document() {
        Json value = read(0);
        if (next() != 0) fail("there is more behind its end");
        return value;
    }

    const char* error = nullptr;
    bool repeatsAKey = false;

private:
    static constexpr int MOST_DEPTH = 64; // each level takes its part of the stack

    std::string_view rest;

    void fail(const char* why) {
        if (!error) error = why;
    }

    // The next character that is no white space, 0 at the end.
    char next() {
        rest.remove_prefix(std::min(rest.find_first_not_of(" \t\r\n\v\f"), rest.size()));
        return rest.empty() ? '\0' : rest.front();
    }
    bool take(char wanted) {
        const bool isThere = next() == wanted;
        if (isThere) rest.remove_prefix(1);
        return isThere;
    }

    Json read(int depth) {
        const char first = next();
        if (first == '"') return string();
        if (first != '{' && first != '[') return word();
        rest.remove_prefix(1);
        if (depth == MOST_DEPTH) {
            fail("it is nested too deeply");
            return {};
        }
        return first == '{' ? Json(map(depth + 1)) : Json(list(depth + 1));
    }

    Json::Map map(int depth) {
        Json::Map entries;
        if (take('}')) return entries;
        do {
            if (next() != '"') fail("a key is missing");
            const std::string key = error ? "" : string();
            if (!error && !take(':')) fail("a colon is missing");
            if (error) return entries;
            Json value = read(depth);
            // A value that was cut off is dropped, but the beginning of a list or a map is worth having.
            if (error && !value.get<Json::Map>() && !value.get<Json::List>()) return entries;
            repeatsAKey |= entries.contains(key);
            entries[key] = std::move(value);
        } while (!error && take(','));
        if (!error && !take('}')) fail("a brace is not closed");
        return entries;
    }

    Json::List list(int depth) {
        Json::List items;
        if (take(']')) return items;
        do {
            Json value = read(depth);
            if (error && !value.get<Json::Map>() && !value.get<Json::List>()) return items;
            items.push_back(std::move(value));
        } while (!error && take(','));
        if (!error && !take(']')) fail("a bracket is not closed");
        return items;
    }

    Json word() {
        const size_t length = std::min(rest.find_first_of(",:]}[{\" \t\r\n\v\f"), rest.size());
        const std::string_view token = rest.substr(0, length);
        rest.remove_prefix(length);
        if (token == "true") return true;
        if (token == "false") return false;
        if (token == "null") return {};
        double value = 0;
        if (readNumber(token, value) == std::errc::invalid_argument) {
            fail("a value is missing");
            return {};
        }
        return Json::Number{std::string(token)};
    }

    std::string string() {
        std::string text;
        rest.remove_prefix(1);
        for (;;) {
            const size_t plain = std::min(rest.find_first_of("\"\\"), rest.size());
            text += rest.substr(0, plain);
            rest.remove_prefix(plain);
            if (rest.size() < 2) {
                if (rest == "\"") {
                    rest = {};
                } else {
                    fail("a text is not closed");
                }
                return text;
            }
            const bool isEnd = rest.front() == '"';
            rest.remove_prefix(1);
            if (isEnd) return text;
            if (!takeEscape(rest, text)) text += '\\';
        }
    }
};

template <class T> void readNumberOf(const Json& from, T& to, const char* kind) {
    if (const auto* number = from.get<Json::Number>()) {
        if (readNumber(number->text, to) == std::errc()) return;
    }
    throw JsonError(fmt::format("{} is no {}", JSONWriter::toJson(from).substr(0, 40), kind));
}

} // namespace

Json::Json(float value) : value(Number{numberText(value)}) {}
Json::Json(double value) : value(Number{numberText(value)}) {}

const Json* Json::find(std::string_view key) const {
    const Map* map = get<Map>();
    return map ? map->find(key) : nullptr;
}

const Json* Json::findIgnoringCase(std::string_view key) const {
    if (const Json* exact = find(key); exact || !get<Map>()) return exact;
    const std::string wanted = lowered(key);
    for (const auto& [name, item] : *get<Map>())
        if (lowered(name) == wanted) return &item;
    return nullptr;
}

std::string JSONWriter::toJson(const Json& value) {
    std::string out;
    append(out, value);
    return out;
}

void JSONWriter::appendString(std::string& out, std::string_view text) {
    static constexpr std::string_view ESCAPED = "\"\\\n\r\t\b\f", LETTERS = "\"\\nrtbf";
    out += '"';
    for (const char c : text) {
        if (const size_t which = ESCAPED.find(c); which != std::string_view::npos) {
            out += {'\\', LETTERS[which]};
        } else if (uint8_t(c) < 0x20) {
            out += fmt::format("\\u{:04X}", c);
        } else {
            out += c;
        }
    }
    out += '"';
}

Json JSONParser::fromJson(std::string_view text) {
    Reader reader(text);
    Json value = reader.document();
    if (reader.error) throw JsonError(reader.error);
    return value;
}

Json JSONParser::recover(std::string_view text, bool& damaged) {
    Reader reader(text);
    Json value = reader.document();
    damaged = reader.error || reader.repeatsAKey;
    return value;
}

void readJson(const Json& from, bool& to) {
    const bool* flag = from.get<bool>();
    if (!flag) throw JsonError("true or false is missing");
    to = *flag;
}
void readJson(const Json& from, int32_t& to) { readNumberOf(from, to, "32-bit number"); }
void readJson(const Json& from, int64_t& to) { readNumberOf(from, to, "64-bit number"); }
void readJson(const Json& from, float& to) { readNumberOf(from, to, "number"); }

void readJson(const Json& from, std::string& to) {
    const auto* text = from.get<std::string>();
    to = text ? *text : from.get<Json::Number>() || from.get<bool>() ? JSONWriter::toJson(from) : "";
}

} // namespace compat
