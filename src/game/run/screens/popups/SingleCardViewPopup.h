#pragma once
// A card at twice its size, with its keywords, the card it makes and its upgrade: LargeViews::cardPopup.
#include <vector>

#include "game/base/widgets/Checkbox.h"
#include "game/run/screens/popups/InspectionPopup.h"

namespace quillmarn {

class SingleCardViewPopup final : public InspectionPopup {
public:
    SingleCardViewPopup();
    ~SingleCardViewPopup() override;

    void open(Ref<AbstractCard> inspected); // the popup shows copies: the card itself stays as it is
    void openInGroup(Ref<AbstractCard> inspected, const CardGroup& cards);

    const AbstractCard* shownCard() const { return card.get(); }

private:
    void openAmong(Ref<AbstractCard> inspected, std::vector<Ref<AbstractCard>> cards);
    void showPage(int page) override;
    void release() override;
    void updateBody() override;
    void renderBody(SpriteBatch& batch) override;
    void makeCopy();

    std::vector<Ref<AbstractCard>> group;
    Ref<AbstractCard> original, card;
    Checkbox upgradeToggle, betaArtToggle;
    bool isViewingUpgrade = false;
};

} // namespace quillmarn
