#pragma once
#include "engine/utils/JsonValue.h"

#include <string>
#include <string_view>

namespace engine {

struct JsonWriter {
    // How much is written without quotes: nothing, names, or texts too.
    enum class OutputType { json, javascript, minimal };

    static std::string quoteName(std::string_view name, OutputType type);
    static std::string quoteValue(std::string_view value, OutputType type);

    // An object or a list gets a line for each child if it holds others, or is longer than
    // `singleLineColumns`. A long list of numbers is broken only with `wrapNumericArrays`.
    static std::string prettyPrint(const JsonValue& value, OutputType type = OutputType::minimal,
                                   int32_t singleLineColumns = 0, bool wrapNumericArrays = false);
};

} // namespace engine
