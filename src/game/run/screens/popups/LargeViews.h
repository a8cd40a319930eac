#pragma once
#include <memory>

namespace quillmarn {

class SingleCardViewPopup;
class SingleRelicViewPopup;

// A card and a relic shown large, over every screen. QuillmarnGame derives from this.
struct LargeViews {
    static std::unique_ptr<SingleCardViewPopup> cardPopup;
    static std::unique_ptr<SingleRelicViewPopup> relicPopup;
    static inline bool isPopupOpen = false;
};

} // namespace quillmarn
