#pragma once
#include <string>

#include "game/base/widgets/Screen.h"

namespace quillmarn {

// A page of settings, the same in the menu and in a run. It is made anew each time it is shown. Whoever shows
// it has the button that leads back, updates that after the page, and calls AsyncSaver::flush on leaving.
class OptionsPage : public Screen {
public:
    virtual bool isAsking() const = 0; // there is no way back until the page has its answer

protected:
    static void renderSheet(SpriteBatch& batch, const std::string& title);
};

} // namespace quillmarn
