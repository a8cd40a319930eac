#pragma once
// JSON as the saved files hold it: compact, keys in insertion order, numbers written alike on every machine.
//
//   JSONWriter::toJson(Json::Map{{"floor", 3}, {"key", "REST"}})    {"floor":3,"key":"REST"}
//   readJson(JSONParser::fromJson(text), value)    into numbers, texts, lists and maps of them
#include <concepts>
#include <cstdint>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "compat/OrderedMap.h"

namespace compat {

class Json {
public:
    using List = std::vector<Json>;
    using Map = OrderedMap<Json>;
    struct Number {
        std::string text; // kept as it stood, so that reading and writing again changes nothing
        bool operator==(const Number&) const = default;
    };

    Json() = default; // null
    Json(std::same_as<bool> auto value) : value(value) {}
    template <std::integral T>
    requires(!std::same_as<T, bool>) Json(T value) : value(Number{std::to_string(value)}) {}
    Json(float value);
    Json(double value);
    Json(Number value) : value(std::move(value)) {}
    Json(std::string value) : value(std::move(value)) {}
    Json(std::string_view value) : value(std::string(value)) {}
    Json(const char* value) : value(std::string(value)) {}
    Json(List value) : value(std::move(value)) {}
    Json(Map value) : value(std::move(value)) {}
    template <class T> Json(const std::vector<T>& items) : value(List(items.begin(), items.end())) {}
    template <class T> Json(const OrderedMap<T>& entries) : value(Map()) {
        for (const auto& [key, item] : entries) std::get<Map>(value)[key] = item;
    }
    template <class T> Json(const std::optional<T>& item) {
        if (item) *this = Json(*item);
    }

    bool isNull() const { return std::holds_alternative<std::monostate>(value); }
    // The value as a T, or null when it is of another kind.
    template <class T> const T* get() const { return std::get_if<T>(&value); }
    const Json* find(std::string_view key) const; // null when the key is missing or this is no map
    const Json* findIgnoringCase(std::string_view key) const;

    bool operator==(const Json&) const = default;

private:
    std::variant<std::monostate, bool, Number, std::string, List, Map> value;
};

class JsonError : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

struct JSONWriter {
    static std::string toJson(const Json& value);
    static void appendString(std::string& out, std::string_view text); // quoted and escaped
};

struct JSONParser {
    static Json fromJson(std::string_view text); // fails with JsonError
    // Reads up to the damage, if there is any. A repeated key counts as damage, but reading goes on.
    static Json recover(std::string_view text, bool& damaged);
};

// Reading a number or a boolean fails with JsonError when `from` is something else. A text takes numbers and
// booleans as they are written. Any other mismatch reads as empty.
void readJson(const Json& from, bool& to);
void readJson(const Json& from, int32_t& to);
void readJson(const Json& from, int64_t& to);
void readJson(const Json& from, float& to);
void readJson(const Json& from, std::string& to);
inline void readJson(const Json& from, Json& to) { to = from; }
inline void readJson(const Json& from, Json::Map& to) {
    to = from.get<Json::Map>() ? *from.get<Json::Map>() : Json::Map();
}

template <class T> void readJson(const Json& from, std::vector<T>& to) {
    to.clear();
    if (const auto* list = from.get<Json::List>()) {
        for (const Json& item : *list) readJson(item, to.emplace_back());
    }
}

template <class T> void readJson(const Json& from, OrderedMap<T>& to) {
    to.clear();
    if (const auto* map = from.get<Json::Map>()) {
        for (const auto& [key, item] : *map) readJson(item, to[key]);
    }
}

template <class T> void readJson(const Json& from, std::optional<T>& to) {
    to = from.isNull() ? std::optional<T>() : T();
    if (to) readJson(from, *to);
}

// Reads the value that a map has under the key. Where there is none, `to` stays as it is.
template <class T> void readJson(const Json& map, std::string_view key, T& to) {
    if (const Json* found = map.find(key)) readJson(*found, to);
}

} // namespace compat
