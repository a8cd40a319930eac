#include "game/run/screens/select/CardQuestion.h"

#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"

namespace quillmarn {

static const Texts& texts() { return LocalizedStrings::getUIStrings("CardQuestion").TEXT; }

std::string CardQuestion::countText(int chosen) const {
    return count == 1 ? "" : fillIn(texts()[0], {{"n", chosen}, {"all", count}});
}

const std::string& CardQuestion::changeText() const { return texts()[size_t(purpose)]; }

} // namespace quillmarn
