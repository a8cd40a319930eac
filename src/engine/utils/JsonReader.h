#pragma once
// Reads relaxed JSON: comments, names and texts without quotes, a line end in place of a comma, and a comma
// too many at either end of a list or an object.
#include "engine/utils/JsonValue.h"

#include <memory>
#include <optional>
#include <stdexcept>
#include <string_view>

namespace engine {

class FileHandle;

class SerializationException : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Is told what a text holds, in the text's order. By itself it builds the tree; a subclass may do otherwise.
// Outside objects names are empty.
class JsonHandler {
public:
    virtual ~JsonHandler() = default;

    virtual void startObject(std::string name) { current = &add(std::move(name), JsonValue()); }
    virtual void startArray(std::string name) {
        current = &add(std::move(name), JsonValue(JsonValue::ValueType::array));
    }
    virtual void pop() { current = current ? current->parent : nullptr; }
    virtual void string(std::string name, std::optional<std::string_view> value) { // none for null
        add(std::move(name), value ? JsonValue(*value) : JsonValue(JsonValue::ValueType::nullValue));
    }
    virtual void number(std::string name, double value, std::string_view text) {
        add(std::move(name), JsonValue(value, text));
    }
    virtual void number(std::string name, int64_t value, std::string_view text) {
        add(std::move(name), JsonValue(value, text));
    }
    virtual void boolean(std::string name, bool value) { add(std::move(name), JsonValue(value)); }

    std::unique_ptr<JsonValue> root;

private:
    JsonValue& add(std::string name, JsonValue value);
    JsonValue* current = nullptr; // the innermost object or list that is open
};

// Faulty text fails with a SerializationException. For a file it is nested in another that names the file.
struct JsonReader {
    static void parse(std::string_view text, JsonHandler& handler);
    // None when there is no value at all.
    static std::unique_ptr<JsonValue> parse(std::string_view text);
    static std::unique_ptr<JsonValue> parse(const FileHandle& file);
};

} // namespace engine
