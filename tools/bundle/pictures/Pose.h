#pragma once
#include <string>

namespace bundle {

/// The drawing of a creature with some parts turned about their pivots, each taking along what hangs on it.
/// `pose` is "arm-near:-40,head:8", in degrees clockwise; "eyes:*.1" makes them a tenth as high instead,
/// and "eyes:*0" hides them.
std::string posed(std::string drawing, const std::string& pose);

} // namespace bundle
