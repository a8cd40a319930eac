#pragma once
#include <concepts>
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// A node of a JSON document: an object, a list or a plain value. It owns what is below it.
struct JsonValue {
    enum class ValueType { object, array, stringValue, doubleValue, longValue, booleanValue, nullValue };

    explicit JsonValue(ValueType type = ValueType::object) : type(type) {}
    explicit JsonValue(std::string_view text) { set(text); }
    explicit JsonValue(double value, std::string_view text = {}) { set(value, text); }
    explicit JsonValue(int64_t value, std::string_view text = {}) { set(value, text); }
    explicit JsonValue(std::same_as<bool> auto value) { set(value); }
    JsonValue(JsonValue&& other) noexcept;

    JsonValue& set(std::string_view text);
    JsonValue& set(double value, std::string_view text = {});
    JsonValue& set(int64_t value, std::string_view text = {});
    JsonValue& set(std::same_as<bool> auto value) { // a plain `bool` would take a text in quotes too
        longValue = value;
        type = ValueType::booleanValue;
        return *this;
    }
    JsonValue& addChild(std::string childName, JsonValue child); // may move the other children

    ValueType type = ValueType::nullValue;
    std::string name;        // inside an object
    std::string stringValue; // of a number, the text it was read from, if any
    double doubleValue = 0;
    int64_t longValue = 0; // 1 or 0 for a boolean
    std::vector<JsonValue> children;
    JsonValue* parent = nullptr;

    auto begin() const { return children.begin(); }
    auto end() const { return children.end(); }
    int32_t size() const { return static_cast<int32_t>(children.size()); }
    bool isValue() const { return type > ValueType::array; }
    bool isNumber() const { return type == ValueType::doubleValue || type == ValueType::longValue; }

    // Names match whatever their letter case; the first match counts. None when there is no such child.
    const JsonValue* get(std::string_view childName) const;
    const JsonValue* get(int32_t index) const;
    const JsonValue* getChild(std::string_view childName) const; // the named child's first child
    bool has(std::string_view childName) const { return get(childName) != nullptr; }
    const JsonValue& require(std::string_view childName) const;

    // The value in the form that is asked for; fails when it has no such form.
    std::string asString() const;
    float asFloat() const;
    double asDouble() const;
    int64_t asLong() const;
    int32_t asInt() const;
    bool asBoolean() const;
    std::vector<float> asFloatArray() const;
    std::vector<int16_t> asShortArray() const;

    // The child's value. Without a fallback, a missing child is a failure.
    std::string getString(std::string_view childName) const { return named(childName).asString(); }
    float getFloat(std::string_view childName) const { return named(childName).asFloat(); }
    float getFloat(int32_t index) const;
    int32_t getInt(std::string_view childName) const { return named(childName).asInt(); }
    bool getBoolean(std::string_view childName) const { return named(childName).asBoolean(); }
    std::string getString(std::string_view childName, std::string_view fallback) const;
    float getFloat(std::string_view childName, float fallback) const;
    int64_t getLong(std::string_view childName, int64_t fallback) const;
    int32_t getInt(std::string_view childName, int32_t fallback) const;
    bool getBoolean(std::string_view childName, bool fallback) const;

    std::string toString() const; // "name: value"

private:
    const JsonValue& named(std::string_view childName) const;
    const JsonValue* plain(std::string_view childName) const;
    template <class T> T valueOr(std::string_view childName, T fallback, T (JsonValue::*as)() const) const;
    template <class Number> Number as(const char* kind) const;
    template <class Number> std::vector<Number> asArray(const char* kind) const;
};

} // namespace engine
