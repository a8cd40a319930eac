#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace bundle {

class Workshop;

/// The texts of every language. The files of a folder such as eng/cards become one, eng/cards.json; an id may
/// stand in only one of them.
void makeTexts(Workshop& workshop);

/// The ids of the records in a file of texts, in their order.
std::vector<std::string> idsIn(std::string_view json);

} // namespace bundle
