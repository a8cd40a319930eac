// Feeds any bytes to what reads preference stores, saved runs and the cloud's record.
#include "compat/Json.h"
#include "game/run/saveAndContinue/SaveFile.h"
#include "game/run/saveAndContinue/SavedRun.h"
#include "platform/console/SaveBundle.h"

#include <zlib.h>

#include <cstdlib>
#include <cstring>

using namespace quillmarn;
using compat::Json;
using compat::JSONParser;
using compat::JSONWriter;

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t most);

// Now and then puts in a sound saved run, which chance would not find.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t most, unsigned seed) {
    if (seed % 50 == 0 && most > support::SAVED_RUN.size()) {
        size = support::SAVED_RUN.size();
        std::memcpy(data, support::SAVED_RUN.data(), size);
    }
    return LLVMFuzzerMutate(data, size, most);
}

template <class Action> void tolerant(Action&& action) {
    try {
        action();
    } catch (const std::runtime_error&) { // damaged bytes may be refused
    }
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    const std::string text(reinterpret_cast<const char*>(data), size);
    bool damaged = false;
    const std::string kept = JSONWriter::toJson(JSONParser::recover(text, damaged));
    if (JSONWriter::toJson(JSONParser::fromJson(kept)) != kept) std::abort();

    tolerant([&] {
        const std::string written = saveText(readSaveText(text));
        if (saveText(readSaveText(written)) != written) std::abort();
    });
    tolerant([&] { platform::SaveBundle::unpack(text); });
    tolerant([&] {
        std::string packed(compressBound(size), '\0');
        uLongf length = packed.size();
        compress(reinterpret_cast<Bytef*>(packed.data()), &length, data, size);
        platform::SaveBundle::unpack(packed.substr(0, length));
    });
    return 0;
}
