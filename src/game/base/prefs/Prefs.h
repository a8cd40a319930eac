#pragma once
// A store of named values that outlives the program: settings, statistics, unlocks. SaveSlots::getPrefs
// opens one. A value that does not read as what is asked for is logged and answered with the default.
#include <cstdint>
#include <string>
#include <string_view>

#include "compat/OrderedMap.h"

namespace quillmarn {

class Prefs {
public:
    std::string readString(std::string_view key) const { return readStringOr(key, ""); }
    std::string readStringOr(std::string_view key, std::string_view fallback) const;
    int32_t readInt(std::string_view key) const { return readIntOr(key, -999); }
    int32_t readIntOr(std::string_view key, int32_t fallback) const;
    int64_t readLongOr(std::string_view key, int64_t fallback) const;
    float readFloatOr(std::string_view key, float fallback) const;
    bool readBoolOr(std::string_view key, bool fallback) const;
    bool readBool(std::string_view key) const; // fails with std::runtime_error when there is no such switch

    void writeString(std::string_view key, std::string_view value) { data[key] = value; }
    void writeInt(std::string_view key, int32_t value) { writeLong(key, value); }
    void writeLong(std::string_view key, int64_t value);
    void writeFloat(std::string_view key, float value);
    void writeBool(std::string_view key, bool value) { writeString(key, value ? "True" : "False"); }

    void save() const; // written by the next AsyncSaver::flush

    const compat::OrderedMap<std::string>& allEntries() const { return data; }

private:
    friend struct SaveSlots;
    compat::OrderedMap<std::string> data;
    std::string filepath; // relative to the documents folder
    bool isUnreadable = false;
};

} // namespace quillmarn
