#pragma once
// Whether the run is an ascension, and at which level: for a climber who has won.
#include "game/base/widgets/Checkbox.h"

namespace quillmarn {

class AscensionSelector {
public:
    AscensionSelector();
    void offerTo(const AbstractPlayer* character); // null hides it
    void update();
    void render(SpriteBatch& batch) const;
    int chosenLevel() const { return prefs && isAscensionMode ? ascensionLevel : 0; }

    Checkbox toggle;
    Button lower, raise;

private:
    void setLevel(int level);

    std::shared_ptr<Prefs> prefs; // the climber's
    bool isAscensionMode;
    int ascensionLevel = 1, maxAscensionLevel = 1, describedLevel = 1;
};

} // namespace quillmarn
