#pragma once
#include <string>
#include <vector>

namespace support {

std::vector<std::string> complaintsIn(const std::string& log); // the first few errors and missing names

} // namespace support
