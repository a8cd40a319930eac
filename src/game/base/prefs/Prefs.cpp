#include "game/base/prefs/Prefs.h"

#include <fmt/format.h>

#include <cmath>
#include <optional>
#include <stdexcept>

#include "compat/Json.h"
#include "compat/LogManager.h"
#include "compat/Text.h"
#include "game/base/prefs/AsyncSaver.h"
#include "platform/console/ConsoleSave.h"

namespace quillmarn {

namespace {

template <class T> std::optional<T> parse(std::string_view stored) {
    std::string text(compat::trimmed(stored));
    if constexpr (std::is_same_v<T, bool>) {
        text = compat::lowered(text);
        if (text != "true" && text != "false") return {};
        return text == "true";
    } else {
        if (std::is_floating_point_v<T>) std::erase(text, ','); // "1,234.5" is 1234.5
        T value{};
        if (compat::readNumber(text, value) != std::errc() || !std::isfinite(double(value))) return {};
        return value;
    }
}

template <class T> T readOr(const compat::OrderedMap<std::string>& data, std::string_view key, T fallback) {
    const std::string* text = data.find(key);
    if (!text) return fallback;
    const std::optional<T> value = parse<T>(*text);
    if (!value)
        compat::LogManager::obtainLogger().logError(fmt::format("Unreadable setting {}: {}", key, *text));
    return value.value_or(fallback);
}

} // namespace

std::string Prefs::readStringOr(std::string_view key, std::string_view fallback) const {
    const std::string* text = data.find(key);
    return text ? *text : std::string(fallback);
}

int32_t Prefs::readIntOr(std::string_view key, int32_t fallback) const { return readOr(data, key, fallback); }
int64_t Prefs::readLongOr(std::string_view key, int64_t fallback) const {
    return readOr(data, key, fallback);
}
float Prefs::readFloatOr(std::string_view key, float fallback) const { return readOr(data, key, fallback); }
bool Prefs::readBoolOr(std::string_view key, bool fallback) const { return readOr(data, key, fallback); }

bool Prefs::readBool(std::string_view key) const {
    const std::optional<bool> value = parse<bool>(readString(key));
    if (!value) throw std::runtime_error(fmt::format("{} is not set", key));
    return *value;
}

void Prefs::writeLong(std::string_view key, int64_t value) { data[key] = std::to_string(value); }
void Prefs::writeFloat(std::string_view key, float value) { data[key] = compat::numberText(value); }

void Prefs::save() const {
    if (isUnreadable) {
        compat::LogManager::obtainLogger().logError("Not saved over a file that could not be read: " +
                                                    filepath);
        return;
    }
    AsyncSaver::save(platform::ConsoleSave::documentsRoot() + filepath, compat::JSONWriter::toJson(data));
}

} // namespace quillmarn
