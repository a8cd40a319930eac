#include "game/run/ui/campfire/CampfireUI.h"

#include <algorithm>
#include <cmath>

#include "game/base/core/RunFlags.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/Haze.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/actions/player.h"
#include "game/run/daily/ModHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/vfx/campfire/CampfireParticles.h"

namespace quillmarn {

namespace {

constexpr float HIDE_SECONDS = 0.5f, SLIDE_SECONDS = 2;
constexpr int COLUMNS = 2, ROWS_IN_SIGHT = 3;
constexpr float COLUMN_STEP = 230, ROW_STEP = 215;

// The options hang between the climber and the hearth.
float middleX() { return onScreenX(0.5f) - scaled(80); }
float topY() { return onScreenY(0.5f) + scaled(230); }

std::string pickThought(size_t optionCount) {
    std::vector lines{0, 1, 2, 3};
    if (optionCount > 2) lines.push_back(4);
    if (player().currentHp < player().maxHp / 2) lines.insert(lines.end(), {5, 6});
    const int line = lines[size_t(MathUtils::randomIntUpTo(int(lines.size()) - 1))];
    return LocalizedStrings::getUIStrings("CampfireUI").TEXT[size_t(line)];
}

} // namespace

CampfireUI::CampfireUI()
    : scroller(
          {.from = topY(), .to = topY() - scaled(ROWS_IN_SIGHT * ROW_STEP), .barFrom = scaled(1)},
          ScrollBar(middleX() + scaled(270), topY() - scaled(ROWS_IN_SIGHT * ROW_STEP / 2), scaled(520))),
      hideDelay(HIDE_SECONDS), slideTimer(SLIDE_SECONDS) {
    AbstractPlayer::fireIsOut = false;
    offerOptions();
    bubbleMessage = pickThought(options.size());
}

void CampfireUI::offerOptions() {
    const bool canSmith = player().masterDeck.hasUpgradable() && !ModHelper::isModActive("Midas");
    options.push_back(std::make_unique<RestOption>());
    options.push_back(std::make_unique<SmithOption>(canSmith));
    walk(player().relics, [&](AbstractRelic& relic) { relic.offerCampfireOptions(options); });
    for (const auto& option : options) {
        const auto allows = [&](const auto& relic) { return relic->allowsCampfireOption(*option); };
        if (!std::ranges::all_of(player().relics, allows)) option->usable = false;
    }
    if (Settings::isFinalActAvailable && !Settings::hasRubyKey)
        options.push_back(std::make_unique<RecallOption>());
}

bool CampfireUI::hasUsableOption() const {
    return std::ranges::any_of(options, [](const auto& option) { return option->usable; });
}

// ---- the choice

void CampfireUI::select(AbstractCampfireOption* option) {
    if (option == selectedOption) return;
    selectedOption = option;
    if (!option) return confirmButton.hideButton();
    confirmButton.slideIn();
}

void CampfireUI::choose(AbstractCampfireOption& option) {
    if (optionChosen || !option.usable) return;
    select(nullptr);
    optionChosen = true;
    option.useOption();
}

void CampfireUI::reopen() {
    optionChosen = false;
    hideDelay = HIDE_SECONDS;
}

// ---- update

void CampfireUI::update() {
    slideTimer = std::max(slideTimer - frameTime(), 0.f);
    player().animOffsetX = Interpolation::exp10In.easeBetween(0, scaled(-300), slideTimer / SLIDE_SECONDS);
    AbstractPlayer::fireIsOut = hidden();
    if (hidden()) return;
    bob.update();
    updateFire();
    updateOptions();
    if (optionChosen) hideDelay -= frameTime();
}

void CampfireUI::updateFire() {
    const bool isWide = options.size() > 2;
    while (bubbles.size() < (isWide ? 60 : 40))
        bubbles.push_back(make<CampfireBubbleEffect>(isWide, middleX(), topY()));
    if ((fireTimer -= frameTime()) <= 0) {
        fireTimer = 0.05f;
        const bool isLastAct = AbstractDungeon::actId == "DuvAvuvir";
        for (int i = 0; i < (isLastAct ? 4 : 2); ++i)
            isLastAct ? fireEffects.push_back(make<CampfireEndingBurningEffect>())
                      : fireEffects.push_back(make<CampfireBurningEffect>());
    }
    updateEffects(bubbles);
    updateEffects(fireEffects);
}

// Whole rows come and go as the player scrolls. An option that is alone in its row stands in the middle.
void CampfireUI::layOutOptions() {
    const int count = int(options.size()), rows = (count + COLUMNS - 1) / COLUMNS;
    const float step = scaled(ROW_STEP), offset = scroller.update(float(rows) * step);
    const int firstRow = std::clamp(int(std::round(offset / step)), 0, std::max(rows - ROWS_IN_SIGHT, 0));
    for (int i = 0; i < count; ++i) {
        const int row = i / COLUMNS - firstRow;
        const float side = i % COLUMNS == 1 ? 0.5f : i == count - 1 ? 0 : -0.5f;
        if (row < 0 || row >= ROWS_IN_SIGHT)
            options[size_t(i)]->setPosition(onScreenX(2), onScreenY(2));
        else
            options[size_t(i)]->setPosition(middleX() + scaled(COLUMN_STEP) * side,
                                            topY() - (float(row) + 0.5f) * step);
    }
    if (optionChosen) return; // the focus stays, should nothing come of the choice
    // An option that is alone in its row is below both columns.
    focus = std::min(stepFocus(focus, {.count = rows * COLUMNS, .columns = COLUMNS}), count - 1);
    if (focus == NO_FOCUS) return;
    const int row = focus / COLUMNS;
    scroller.reveal(float(row) * step, float(row + 1) * step);
    if (row >= firstRow && row < firstRow + ROWS_IN_SIGHT) pointAt(options[size_t(focus)]->hitbox);
}

void CampfireUI::updateOptions() {
    if (!Settings::isTouchScreen) select(nullptr);
    if (confirmButton.update()) choose(*selectedOption);
    layOutOptions();
    AbstractCampfireOption* tapped = nullptr;
    for (const auto& option : options)
        if (option->update(!optionChosen, option.get() == selectedOption)) tapped = option.get();
    if (InputHelper::hasOnlyRead()) return;
    if (tapped && !Settings::isTouchScreen)
        choose(*tapped);
    else if (tapped || InputHelper::justReleasedClickLeft)
        select(tapped);
}

// ---- render

void CampfireUI::renderFire(SpriteBatch& batch) {
    if (hidden()) return;
    Haze::paint(batch, Haze::Kind::FOG, [&] { renderEffects(batch, bubbles, false); });
    const float aside = scaled(620), below = scaled(options.size() > 2 ? 800 : 520);
    Haze::show(batch, {middleX() - aside, topY() - below, middleX() + aside, onScreenY(1)});
    renderEffects(batch, fireEffects, false);
}

void CampfireUI::render(SpriteBatch& batch) {
    if (hidden()) return;
    FontHelper::drawTextCenteredAtScale(batch, FontHelper::losePowerFont, bubbleMessage, middleX(),
                                        topY() + scaled(95) + bob.y / 3, Settings::CREAM_COLOR, 1.2f);
    for (const auto& option : options) option->render(batch);
    for (const auto& option : options) option->renderLabel(batch);
    // The brightest option is described. One that cannot be used never lights up, but says why if pointed at.
    const auto lightOf = [](const auto& each) {
        return !each->usable && each->hitbox.hovered ? 1 : each->glow();
    };
    const auto& lit = *std::ranges::max_element(options, {}, lightOf);
    FontHelper::drawTextCentered(batch, FontHelper::topPanelInfoFont, lit->describe(), middleX(),
                                 topY() + scaled(25), withAlpha(Settings::LIGHT_YELLOW_COLOR, lightOf(lit)));
    scroller.render(batch);
    confirmButton.render(batch);
}

} // namespace quillmarn
