#include "game/run/screens/FtueTip.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/math/Interpolation.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/coverScreen.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/prefs/TipTracker.h"
#include "game/base/widgets/ConfirmButton.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/screens/CurrentScreen.h"
#include "game/run/ui/OverlayMenu.h"
#include "game/run/ui/panels/EnergyPanel.h"
#include "game/run/ui/panels/PilePanel.h"
#include "game/run/vfx/hud/TurnEffects.h"

namespace quillmarn {

namespace {

constexpr Color INK{0x2A1C1BFF}, TITLE_INK{0x8A4A17FF}; // on paper

class TipBox final : public FtueTip {
public:
    TipBox(std::string header, std::string body, float x, float y, Picture thing)
        : header(std::move(header)), body(std::move(body)), x(x), y(y), thing(std::move(thing)),
          button(220 * Settings::scale, 60 * Settings::scale) {
        button.moveCenter(x + 120 * Settings::scale, y - 160 * Settings::scale);
    }

    const Hitbox& wayOn() const override { return button; }

    void update() override {
        pulse += 6 * frameTime();
        if (!updateButton(button, &Pad::select)) return;
        Services::sound->play("DECK_OPEN");
        AbstractDungeon::closeCurrentScreen();
    }

    void render(SpriteBatch& batch) override {
        const float unit = Settings::scale;
        const Texts& labels = LocalizedStrings::getTutorialStrings("FTUE Tips").LABEL;
        batch.setTint(Color::WHITE);
        drawButtonPicture(batch, ImageMaster::TIP_FTUE, x, y);
        batch.setTint({1, 1, 1, 0.85f + 0.15f * std::cos(pulse)});
        drawButtonPicture(batch, ImageMaster::TIP_FTUE_BUTTON, button.cX, button.cY);
        if (button.hovered)
            drawButtonGlow(batch, ImageMaster::TIP_FTUE_BUTTON, button.cX, button.cY, {1, 1, 1, 0.25f});

        FontHelper::drawText(batch, FontHelper::panelNameFont, labels[0] + header, x - 250 * unit,
                             y + 82 * unit, TITLE_INK);
        FontHelper::drawRichText(batch, FontHelper::tipBodyFont, body, x - 250 * unit, y + 24 * unit,
                                 480 * unit, 28 * unit, INK);
        FontHelper::drawTextCentered(batch, FontHelper::panelEndTurnFont, labels[1], button.cX, button.cY,
                                     Settings::CREAM_COLOR);
        drawButtonKey(batch, CInputActionSet::select, button.cX + 130 * unit, button.cY);
        if (thing) thing(batch);
        button.render(batch);
    }

private:
    const std::string header, body;
    const float x, y;
    const Picture thing;
    Hitbox button;
    float pulse = 0;
};

// Pages side by side, which glide to the left.
class CombatTutorial final : public FtueTip {
public:
    CombatTutorial() : nextButton(words().LABEL[0], CInputActionSet::select) {
        for (int i = 0; i < PAGES; ++i)
            pictures[i] = ImageMaster::loadImage("images/ui/tip/t" + std::to_string(i + 1) + ".png");
        nextButton.showButton();
        pickCards();
    }

    const Hitbox& wayOn() const override { return nextButton.hitbox; }

    void update() override {
        darkness = std::min(darkness + frameTime(), 0.8f);
        glideTimer = std::max(glideTimer - std::min(frameTime(), 0.05f), 0.0f); // a slow frame may not end it
        // While a page glides in, no press counts: a double one turns one page.
        if (!nextButton.update() || glideTimer > 0) return;
        Services::sound->play("DECK_CLOSE");
        if (page == PAGES - 1) {
            TipTracker::retireTip("COMBAT_TIP"); // who leaves before gets all pages again
            AbstractDungeon::closeCurrentScreen();
            showTopEffect(make<BattleStartEffect>()); // the fight has begun behind the pages
            return;
        }
        ++page;
        glideTimer = GLIDE_TIME;
        if (page == PAGES - 1) nextButton.setLabel(words().LABEL[1]);
        nextButton.slideIn(Hitbox::Guard::NONE);
    }

    void render(SpriteBatch& batch) override {
        const float unit = Settings::scale, width = float(Settings::screenWidth),
                    middleY = float(Settings::screenHeight) / 2;
        coverScreen(batch, withAlpha(Palette::NIGHT, darkness));

        const float gone = float(page) - engine::Interpolation::fade.ease(glideTimer / GLIDE_TIME);
        for (int i = 0; i < PAGES; ++i) {
            const float x = 567 * unit + (float(i) - gone) * width;
            batch.setTint(Color::WHITE);
            drawButtonPicture(batch, pictures[i], x, middleY);
            i == 0 ? drawCards(batch, x, middleY) : drawWords(batch, i, x, middleY);
            const std::string text = fillIn(words().TEXT[i], {{"how", howToPlayACard()}});
            const float height =
                FontHelper::measureRichTextHeight(FontHelper::charDescFont, text, 700 * unit, 40 * unit);
            FontHelper::drawRichText(batch, FontHelper::charDescFont, text, x + 430 * unit,
                                     middleY - height / 2, 700 * unit, 40 * unit, Settings::CREAM_COLOR);
        }
        const Texts& labels = words().LABEL;
        FontHelper::drawTextCenteredTop(batch, FontHelper::charTitleFont, labels[2], width / 2,
                                        middleY - 350 * unit, Settings::GOLD_COLOR);
        FontHelper::drawTextCenteredTop(batch, FontHelper::tipBodyFont,
                                        fillIn(labels[3], {{"page", page + 1}, {"pages", PAGES}}), width / 2,
                                        middleY - 405 * unit, Settings::CREAM_COLOR);
        nextButton.render(batch);
    }

private:
    static constexpr int PAGES = 3;
    static constexpr float GLIDE_TIME = 0.3f;

    static const TutorialStrings& words() { return LocalizedStrings::getTutorialStrings("Main Tutorial"); }

    static std::string howToPlayACard() {
        return fillIn(words().TEXT[PAGES + Settings::isControllerMode],
                      {{"key", CInputHelper::captionOf(Pad::select)}});
    }

    // Picks one card of each kind in the player's deck, as many as the first page has room for.
    void pickCards() {
        for (const auto& card : AbstractDungeon::player->masterDeck.cards) {
            const auto isSame = [&](const auto& picked) { return picked->cardId == card->cardId; };
            if (cards.size() < 3 && std::ranges::none_of(cards, isSame)) cards.push_back(card->freshCopy());
        }
    }

    void drawCards(SpriteBatch& batch, float x, float y) {
        float place = -float(cards.size() - 1) / 2;
        for (const auto& card : cards) {
            card->currentX = x + place * 215 * Settings::scale;
            card->currentY = y - std::abs(place) * 14 * Settings::scale;
            card->drawScale = 0.75f;
            card->setAngle(-5 * place++, true);
            card->renderPlain(batch);
        }
    }

    // Draws the words that the pictures of the later pages leave out.
    static void drawWords(SpriteBatch& batch, int page, float x, float y) {
        const auto draw = [&](BitmapFont& font, const std::string& text, float right, float up, float size) {
            FontHelper::drawTextCenteredAtScale(batch, font, text, x + scaled(right), y + scaled(up),
                                                Settings::CREAM_COLOR, size);
        };
        if (page == 1) return draw(FontHelper::cardEnergyFont_L, "11", 180, 46, 1);
        draw(FontHelper::energyNumFontRed, "0/3", -200, 0, 1.4f);
        draw(FontHelper::buttonLabelFont, LocalizedStrings::getUIStrings("End Turn Button").TEXT[0], 160, 0,
             1);
    }

    std::vector<Ref<AbstractCard>> cards;
    TextureRef pictures[PAGES];
    ConfirmButton nextButton;
    int page = 0;
    float glideTimer = 0, darkness = 0;
};

} // namespace

void FtueTip::open(TipType type, const std::string& header, const std::string& body, float x, float y,
                   Picture thing) {
    if (type == TipType::ENERGY) {
        thing = [](SpriteBatch& batch) { AbstractDungeon::overlayMenu->energyPanel->render(batch); };
    } else if (type == TipType::SHUFFLE) {
        thing = [](SpriteBatch& batch) {
            AbstractDungeon::overlayMenu->drawPilePanel->render(batch);
            AbstractDungeon::overlayMenu->discardPilePanel->render(batch);
        };
    }
    show(std::make_unique<TipBox>(header, body, x, y, std::move(thing)));
}

void FtueTip::openCombatTutorial() { show(std::make_unique<CombatTutorial>()); }

void FtueTip::show(std::unique_ptr<FtueTip> tip) {
    if (AbstractDungeon::isScreenUp && AbstractDungeon::screen != CurrentScreen::FTUE)
        RunScreens::rememberCurrent();
    AbstractDungeon::ftue = std::move(tip);
    becomeCurrent(CurrentScreen::FTUE);
    hideCancelButton();
    AbstractDungeon::overlayMenu->showBlackScreen();
}

} // namespace quillmarn
