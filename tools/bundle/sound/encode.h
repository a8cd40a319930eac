#pragma once
#include "sound/Wave.h"
#include <string>

namespace bundle {

/// Samples in a block of an effect's file: what loops must be a whole number of these long.
constexpr std::size_t blockSamples = 1017;

std::string encodeWav(const Wave& wave); // IMA ADPCM, one channel
std::string encodeVorbis(const Wave& left, const Wave& right);

} // namespace bundle
