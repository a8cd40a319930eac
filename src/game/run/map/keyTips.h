#pragma once
// What the run's three keys are for, and where they are.
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/PowerTip.h"

namespace quillmarn {

inline PowerTip tipOfThreeKeys() {
    const Texts& texts = LocalizedStrings::getUIStrings("Three Keys").TEXT;
    return {texts[0], texts[1]};
}

inline PowerTip tipOfBurningElite() {
    const Texts& texts = LocalizedStrings::getUIStrings("Three Keys").TEXT;
    return {texts[2], texts[3]};
}

} // namespace quillmarn
