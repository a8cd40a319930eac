#include "game/run/shop/MerchantLines.h"

#include <string_view>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/dungeons/AbstractDungeon.h"

namespace quillmarn {

namespace {

struct Saying {
    const char* textsId;
    std::string_view voices; // a letter for each family of recordings
};

// In the order of MerchantLines::Occasion.
constexpr Saying SAYINGS[] = {{"Merchant Greeting", "3"}, {"Merchant Idle", "M3"}, {"Shop Welcome", "3"},
                              {"Shop Chat", "M3"},        {"Shop Purchase", "K"},  {"Shop Refusal", "2"},
                              {"StorePotion", ""},        {"Shop No Card", "2"}};

template <class List> auto oneOf(const List& list) {
    return list[size_t(MathUtils::randomIntUpTo(std::max(int(list.size()) - 1, 0)))];
}

} // namespace

std::string MerchantLines::utter(Occasion occasion) {
    const Saying& saying = SAYINGS[occasion];
    if (!saying.voices.empty())
        Services::sound->play(std::string("VO_MERCHANT_") + oneOf(saying.voices) + anyOf({'A', 'B', 'C'}));
    const bool isFarewell = (occasion == IDLE || occasion == CHAT) && AbstractDungeon::actId == "DuvAvuvir";
    return oneOf(LocalizedStrings::getUIStrings(isFarewell ? "Merchant Last" : saying.textsId).TEXT);
}

float MerchantLines::pause() { return between(40, 60); }

} // namespace quillmarn
