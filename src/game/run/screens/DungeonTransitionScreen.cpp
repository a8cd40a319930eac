#include "game/run/screens/DungeonTransitionScreen.h"

#include <algorithm>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/vfx/hud/MapEffects.h"

namespace quillmarn {

DungeonTransitionScreen::DungeonTransitionScreen(const std::string& actId) {
    const auto place = std::ranges::find(ACT_IDS, actId) - std::begin(ACT_IDS);
    AbstractDungeon::actName = LocalizedStrings::getUIStrings(actId).TEXT[0];
    AbstractDungeon::actNumberText =
        LocalizedStrings::getUIStrings("DungeonTransitionScreen").TEXT[int(place)];
}

void DungeonTransitionScreen::update() {
    if (isComplete) return;
    if (progress == 0) Services::sound->play("DUNGEON_TRANSITION");
    progress += frameTime() / (Settings::fastMode ? 1 : 3);
    const bool isSkipped =
        std::exchange(InputHelper::justClickedLeft, false) || takePress(CInputActionSet::select);
    isComplete = progress >= 1 || isSkipped;
}

void DungeonTransitionScreen::render(SpriteBatch& batch) {
    coverScreen(batch, Color::BLACK);
    const float alpha =
        Interpolation::fade.ease(std::clamp(4 * std::min(progress, 1 - progress), 0.0f, 1.0f));
    drawActTitle(batch, AbstractDungeon::actName, AbstractDungeon::actNumberText,
                 onScreenY(0.5f) - scaled(10), alpha);
}

} // namespace quillmarn
