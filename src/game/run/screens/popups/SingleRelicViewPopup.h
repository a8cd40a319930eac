#pragma once
// A relic shown large, with its tier, its description and its flavour text: LargeViews::relicPopup.
#include <vector>

#include "game/run/screens/popups/InspectionPopup.h"

namespace quillmarn {

class SingleRelicViewPopup final : public InspectionPopup {
public:
    SingleRelicViewPopup();
    ~SingleRelicViewPopup() override;

    void openSingle(Ref<AbstractRelic> inspected);
    void openInGroup(Ref<AbstractRelic> inspected, std::vector<Ref<AbstractRelic>> relics);
    void openInCompendium(Ref<AbstractRelic> inspected, const std::vector<Ref<AbstractRelic>>& shelf);

    const AbstractRelic* shownRelic() const { return relic.get(); }

private:
    void showPage(int page) override;
    void release() override;
    void updateBody() override;
    void renderBody(SpriteBatch& batch) override;
    void renderRelicImage(SpriteBatch& batch, bool isLocked) const;
    void renderTexts(SpriteBatch& batch, bool isLocked) const;

    std::vector<Ref<AbstractRelic>> group;
    Ref<AbstractRelic> relic;
    bool hidesLocked = false; // for the compendium only: a run may hold locked relics
    TextureRef frameImage, largeImage;
};

} // namespace quillmarn
