#pragma once
#include <memory>

namespace quillmarn {

class SingleCardViewPopup;
class SingleRelicViewPopup;

// The two that there are, over every screen. QuillmarnGame derives from this.
struct LargeViews {
    static std::unique_ptr<SingleCardViewPopup> cardPopup;
    static std::unique_ptr<SingleRelicViewPopup> relicPopup;
    static inline bool isPopupOpen = false;
};

} // namespace quillmarn
