#include "engine/utils/JsonValue.h"

#include "compat/Text.h"
#include "compat/toInt.h"
#include "engine/utils/JsonWriter.h"

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

bool equalIgnoringCase(std::string_view a, std::string_view b) {
    const auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c - 'A' + 'a') : c; };
    return std::ranges::equal(a, b, {}, lower, lower);
}

std::string typeName(JsonValue::ValueType type) {
    static constexpr const char* NAMES[] = {"object",    "array",        "stringValue", "doubleValue",
                                            "longValue", "booleanValue", "nullValue"};
    return NAMES[static_cast<int>(type)];
}

[[noreturn]] void failToConvert(const std::string& kind, JsonValue::ValueType type) {
    throw std::logic_error("Value cannot be converted to " + kind + ": " + typeName(type));
}

} // namespace

JsonValue::JsonValue(JsonValue&& other) noexcept
    : type(other.type), name(std::move(other.name)), stringValue(std::move(other.stringValue)),
      doubleValue(other.doubleValue), longValue(other.longValue), children(std::move(other.children)),
      parent(other.parent) {
    for (JsonValue& child : children) child.parent = this;
}

JsonValue& JsonValue::set(std::string_view text) {
    stringValue = text;
    type = ValueType::stringValue;
    return *this;
}

JsonValue& JsonValue::set(double value, std::string_view text) {
    set(compat::toLong(value), text);
    doubleValue = value;
    type = ValueType::doubleValue;
    return *this;
}

JsonValue& JsonValue::set(int64_t value, std::string_view text) {
    stringValue = text;
    longValue = value;
    doubleValue = static_cast<double>(value);
    type = ValueType::longValue;
    return *this;
}

JsonValue& JsonValue::addChild(std::string childName, JsonValue child) {
    child.name = std::move(childName);
    child.parent = this;
    return children.emplace_back(std::move(child));
}

const JsonValue* JsonValue::get(std::string_view childName) const {
    if (type != ValueType::object) return nullptr; // the children of a list have no name
    const auto found = std::ranges::find_if(
        children, [&](const auto& child) { return equalIgnoringCase(child.name, childName); });
    return found == children.end() ? nullptr : &*found;
}

const JsonValue* JsonValue::get(int32_t index) const {
    index = std::max(index, 0);
    return index < size() ? &children[index] : nullptr;
}

const JsonValue* JsonValue::getChild(std::string_view childName) const {
    const JsonValue* child = get(childName);
    return child ? child->get(0) : nullptr;
}

float JsonValue::getFloat(int32_t index) const {
    const JsonValue* child = get(index);
    if (!child) throw std::invalid_argument("Indexed value not found: " + name);
    return child->asFloat();
}

std::string JsonValue::toString() const {
    return (name.empty() ? "" : name + ": ") + (isValue() ? asString() : JsonWriter::prettyPrint(*this));
}

const JsonValue& JsonValue::require(std::string_view childName) const {
    const JsonValue* child = get(childName);
    if (!child) throw std::invalid_argument("Child not found with name: " + std::string(childName));
    return *child;
}

const JsonValue& JsonValue::named(std::string_view childName) const {
    const JsonValue* child = get(childName);
    if (!child) throw std::invalid_argument("Named value not found: " + std::string(childName));
    return *child;
}

const JsonValue* JsonValue::plain(std::string_view childName) const {
    const JsonValue* child = get(childName);
    return child && child->isValue() ? child : nullptr;
}

template <class Number> Number JsonValue::as(const char* kind) const {
    switch (type) {
    case ValueType::stringValue: {
        Number number{};
        if (compat::readNumber(stringValue, number) != std::errc()) {
            throw std::invalid_argument("\"" + stringValue + "\" is no " + kind);
        }
        return number;
    }
    case ValueType::doubleValue:
        if constexpr (std::is_floating_point_v<Number>)
            return static_cast<Number>(doubleValue);
        else if constexpr (sizeof(Number) == 8)
            return compat::toLong(doubleValue);
        else
            return static_cast<Number>(compat::toInt(doubleValue));
    case ValueType::longValue:
    case ValueType::booleanValue: return static_cast<Number>(longValue);
    default: failToConvert(kind, type);
    }
}

template <class Number> std::vector<Number> JsonValue::asArray(const char* kind) const {
    if (type != ValueType::array) throw std::logic_error("Value is not an array: " + typeName(type));
    std::vector<Number> numbers;
    numbers.reserve(children.size());
    for (const JsonValue& child : children) numbers.push_back(child.as<Number>(kind));
    return numbers;
}

std::string JsonValue::asString() const {
    if (!isValue()) failToConvert("string", type);
    if (type == ValueType::booleanValue) return longValue ? "true" : "false";
    if (type == ValueType::nullValue) return "";
    if (!isNumber() || !stringValue.empty()) return stringValue;
    return type == ValueType::doubleValue ? compat::numberText(doubleValue) : std::to_string(longValue);
}
float JsonValue::asFloat() const { return as<float>("float"); }
double JsonValue::asDouble() const { return as<double>("double"); }
int64_t JsonValue::asLong() const { return as<int64_t>("long"); }
int32_t JsonValue::asInt() const { return as<int32_t>("int"); }
bool JsonValue::asBoolean() const {
    if (type == ValueType::stringValue) return equalIgnoringCase(stringValue, "true");
    return as<double>("boolean") != 0;
}
std::vector<float> JsonValue::asFloatArray() const { return asArray<float>("float"); }
std::vector<int16_t> JsonValue::asShortArray() const { return asArray<int16_t>("short"); }

std::string JsonValue::getString(std::string_view childName, std::string_view fallback) const {
    const JsonValue* child = plain(childName);
    return child && child->type != ValueType::nullValue ? child->asString() : std::string(fallback);
}
template <class T>
T JsonValue::valueOr(std::string_view childName, T fallback, T (JsonValue::*as)() const) const {
    const JsonValue* child = plain(childName);
    return child ? (child->*as)() : fallback;
}
float JsonValue::getFloat(std::string_view childName, float fallback) const {
    return valueOr(childName, fallback, &JsonValue::asFloat);
}
int64_t JsonValue::getLong(std::string_view childName, int64_t fallback) const {
    return valueOr(childName, fallback, &JsonValue::asLong);
}
int32_t JsonValue::getInt(std::string_view childName, int32_t fallback) const {
    return valueOr(childName, fallback, &JsonValue::asInt);
}
bool JsonValue::getBoolean(std::string_view childName, bool fallback) const {
    return valueOr(childName, fallback, &JsonValue::asBoolean);
}

} // namespace engine
