#pragma once
#include "kit/Workshop.h"

namespace bundle {

/// Every picture and atlas of assets/tables, except the creatures.
void makePictures(Workshop& workshop);

/// Contact sheets of the finished bundle: one PNG for each folder and atlas.
void writeSheets(const Workshop& workshop, const std::filesystem::path& folder);

} // namespace bundle
