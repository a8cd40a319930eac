#include "engine/utils/JsonWriter.h"

#include "compat/Text.h"

#include <algorithm>

namespace engine {
namespace {

using OutputType = JsonWriter::OutputType;
using ValueType = JsonValue::ValueType;

std::string escape(std::string_view text, std::string_view characters) {
    static constexpr std::string_view ESCAPED = "\\\r\n\t\"", LETTERS = "\\rnt\"";
    std::string result;
    for (const char c : text) {
        if (characters.find(c) == characters.npos) {
            result += c;
        } else {
            result += {'\\', LETTERS[ESCAPED.find(c)]};
        }
    }
    return result;
}
std::string bare(std::string_view text) { return escape(text, "\\\r\n\t"); }
std::string quoted(std::string_view text) { return '"' + escape(text, "\\\r\n\t\"") + '"'; }

bool holdsComment(std::string_view text) {
    return text.find("//") != text.npos || text.find("/*") != text.npos;
}

bool isIdentifier(std::string_view text) {
    const auto isLetter = [](char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || c == '_' || c == '$';
    };
    return !text.empty() && isLetter(text[0]) &&
           std::ranges::all_of(text, [&](char c) { return isLetter(c) || (c >= '0' && c <= '9'); });
}

struct Printer {
    OutputType outputType;
    int32_t singleLineColumns;
    bool wrapNumericArrays;
    std::string out;

    void print(const JsonValue& value, int indent) {
        switch (value.type) {
        case ValueType::object:
        case ValueType::array: {
            const bool isObject = value.type == ValueType::object;
            out += isObject ? '{' : '[';
            if (value.size() > 0) {
                const bool isFlat = std::ranges::all_of(value, &JsonValue::isValue);
                const size_t start = out.size() - 1;
                if (!isFlat || !printChildren(value, indent, false, start)) {
                    out.resize(start + 1);
                    printChildren(value, indent, true, start);
                    out.append(std::max(indent - 1, 0), '\t');
                }
            }
            out += isObject ? '}' : ']';
            break;
        }
        case ValueType::stringValue: out += JsonWriter::quoteValue(value.stringValue, outputType); break;
        case ValueType::doubleValue: out += compat::numberText(value.doubleValue); break;
        case ValueType::longValue: out += std::to_string(value.longValue); break;
        case ValueType::booleanValue: out += value.longValue ? "true" : "false"; break;
        case ValueType::nullValue: out += "null"; break;
        }
    }

    // Prints an object's or a list's children. False when one line is too short for them.
    bool printChildren(const JsonValue& value, int indent, bool newLines, size_t start) {
        const bool isWrapped = value.type == ValueType::object || wrapNumericArrays ||
                               !std::ranges::all_of(value, &JsonValue::isNumber);
        out += newLines ? '\n' : ' ';
        for (const JsonValue& child : value) {
            if (newLines) out.append(indent, '\t');
            if (value.type == ValueType::object) {
                out += JsonWriter::quoteName(child.name, outputType) + ": ";
            }
            print(child, indent + 1);
            const bool needsComma = !newLines || outputType != OutputType::minimal;
            if (&child != &value.children.back() && needsComma) out += ',';
            out += newLines ? '\n' : ' ';
            if (!newLines && isWrapped && out.size() - start > static_cast<size_t>(singleLineColumns)) {
                return false;
            }
        }
        return true;
    }
};

} // namespace

std::string JsonWriter::quoteName(std::string_view name, OutputType type) {
    const std::string text = bare(name);
    const bool isBare = type == OutputType::javascript ? isIdentifier(text)
                        : type == OutputType::minimal
                            ? !text.empty() && !holdsComment(name) && text.find_first_of("\":,}/ ") != 0 &&
                                  text.find(':') == text.npos
                            : false;
    return isBare ? text : quoted(name);
}

std::string JsonWriter::quoteValue(std::string_view value, OutputType type) {
    const std::string text = bare(value);
    const bool isWord = value == "true" || value == "false" || value == "null";
    const bool isBare = type == OutputType::minimal && !isWord && !text.empty() && !holdsComment(value) &&
                        text.back() != ' ' && text.find_first_of("\":,{[]/ ") != 0 &&
                        text.find_first_of("}],", 1) == text.npos;
    return isBare ? text : quoted(value);
}

std::string JsonWriter::prettyPrint(const JsonValue& value, OutputType type, int32_t singleLineColumns,
                                    bool wrapNumericArrays) {
    Printer printer{type, singleLineColumns, wrapNumericArrays, {}};
    printer.print(value, 0);
    return std::move(printer.out);
}

} // namespace engine
