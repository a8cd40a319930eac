#include "game/run/ui/campfire/CampfireOptions.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/ShaderHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/CurrentRun.h"
#include "game/run/actions/player.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/vfx/campfire/CampfireCovers.h"
#include "game/run/vfx/campfire/CampfireParticles.h"

namespace quillmarn {

namespace {

constexpr float NORMAL_SCALE = 0.8f, HOVER_SCALE = 0.9f;
enum { LABEL, DESCRIPTION, WHY_NOT, HEALS_FULLY, HEALS_MORE, IS_FULL, LACKS_LESS };

} // namespace

AbstractCampfireOption::AbstractCampfireOption(const char* textsId, const TextureRef& img, bool usable)
    : hitbox(scaled(200), scaled(170)), usable(usable), texts(LocalizedStrings::getUIStrings(textsId).TEXT),
      img(img), drawScale(NORMAL_SCALE) {}

std::string AbstractCampfireOption::describe() const { return texts[usable ? DESCRIPTION : WHY_NOT]; }

bool AbstractCampfireOption::update(bool isOpen, bool isSelected) {
    bool isChosen = false;
    const bool canUse = usable && isOpen;
    if (canUse)
        isChosen = updateButton(hitbox) || (hitbox.hovered && takePress(CInputActionSet::select));
    else
        hitbox.update();
    const bool isRaised = canUse && (hitbox.hovered || isSelected) && !hitbox.clickStarted;
    drawScale = MathHelper::easeHoverScale(drawScale, isRaised ? HOVER_SCALE : NORMAL_SCALE);
    return isChosen;
}

float AbstractCampfireOption::glow() const {
    return MathHelper::fractionBetween(NORMAL_SCALE, HOVER_SCALE, drawScale);
}

void AbstractCampfireOption::render(SpriteBatch& batch) const {
    using enum ShaderHelper::Shader;
    const float x = hitbox.cX, y = hitbox.cY;
    batch.setTint({0, 0, 0, 0.2f});
    drawButtonPicture(batch, img, x + scaled(11), y - scaled(8), drawScale);
    // Keys and a controller have no pointer that would show which option has the focus.
    const bool isGreyInFocus = !usable && hitbox.hovered && Settings::isControllerMode;
    batch.setTint(isGreyInFocus ? Settings::HALF_WHITE_COLOR : Color(1, 0.93f, 0.45f, glow()));
    drawButtonPicture(batch, Images::CAMPFIRE_OUTLINE, x, y, drawScale * 1.075f);
    batch.setTint(Color::WHITE);
    if (!usable) ShaderHelper::setShader(batch, GRAYSCALE);
    drawButtonPicture(batch, img, x, y, drawScale);
    if (!usable) ShaderHelper::setShader(batch, DEFAULT);
    hitbox.render(batch);
}

void AbstractCampfireOption::renderLabel(SpriteBatch& batch) const {
    FontHelper::drawTextCentered(batch, FontHelper::topPanelInfoFont, texts[LABEL], hitbox.cX,
                                 hitbox.cY - scaled(134 * drawScale),
                                 usable ? Settings::GOLD_COLOR : Color::LIGHT_GRAY);
}

// ---- the six options

RestOption::RestOption() : AbstractCampfireOption("Rest Option", Images::CAMPFIRE_SLEEP) {}

std::string RestOption::describe() const {
    if (!usable) return AbstractCampfireOption::describe();
    const AbstractRelic* const pillow = player().findRelic("Zorav Odeziv");
    const int rest = CampfireSleepEffect::baseHeal(), heal = player().healingOf(rest),
              all = pillow ? player().healingOf(rest + CampfireSleepEffect::PILLOW_HEAL) : heal;
    std::string text =
        fillIn(texts[ModHelper::isModActive("Night Terrors") ? HEALS_FULLY : DESCRIPTION], {{"n", heal}});
    if (all > heal) text += " " + fillIn(texts[HEALS_MORE], {{"n", all - heal}, {"other", pillow->name}});
    const int missing = player().maxHp - player().currentHp;
    if (missing < all) text += " " + fillIn(texts[missing > 0 ? LACKS_LESS : IS_FULL], {{"n", missing}});
    return text;
}

void RestOption::useOption() {
    Services::sound->play("SLEEP_BLANKET");
    show<CampfireSleepEffect>();
    for (int i = 0; i < 30; ++i) showTopEffect(make<CampfireSleepScreenCoverEffect>());
    ++CurrentRun::metricData->campfire_rested;
    CurrentRun::metricData->addCampfireChoice("REST");
}

SmithOption::SmithOption(bool isUsable)
    : AbstractCampfireOption("Smith Option", Images::CAMPFIRE_SMITH, isUsable) {}
void SmithOption::useOption() { show<CampfireSmithEffect>(); }

RecallOption::RecallOption() : AbstractCampfireOption("Recall Option", Images::CAMPFIRE_RECALL) {}
void RecallOption::useOption() { show<CampfireRecallEffect>(); }

DigOption::DigOption() : AbstractCampfireOption("Dig Option", Images::CAMPFIRE_DIG) {}
void DigOption::useOption() { show<CampfireDigEffect>(); }

LiftOption::LiftOption(bool isUsable)
    : AbstractCampfireOption("Lift Option", Images::CAMPFIRE_TRAIN, isUsable) {}
void LiftOption::useOption() { show<CampfireLiftEffect>(); }

TokeOption::TokeOption(bool isUsable)
    : AbstractCampfireOption("Toke Option", Images::CAMPFIRE_TOKE, isUsable) {}
void TokeOption::useOption() { show<CampfireTokeEffect>(); }

} // namespace quillmarn
