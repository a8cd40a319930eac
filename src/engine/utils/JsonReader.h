#pragma once
// Reads relaxed JSON: comments, names and texts without quotes, a line end in place of a comma, and a comma
// too many at either end of a list or an object.
#include "engine/utils/JsonValue.h"

#include <memory>
#include <stdexcept>
#include <string_view>

namespace engine {

class FileHandle;

class SerializationException : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

// Both give none when there is no value at all, and fail with the line of what is wrong.
struct JsonReader {
    static std::unique_ptr<JsonValue> parse(std::string_view text);
    static std::unique_ptr<JsonValue> parse(const FileHandle& file);
};

} // namespace engine
