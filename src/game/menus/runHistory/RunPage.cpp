#include "game/menus/runHistory/RunPage.h"

#include <algorithm>
#include <map>
#include <tuple>

#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/input/GameCursor.h"
#include "game/base/widgets/Button.h"
#include "game/base/widgets/TipHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/base/widgets/stepFocusAmong.h"
#include "game/menus/runHistory/runTexts.h"
#include "game/menus/stats/page.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/relics/outlineOf.h"
#include "game/run/screens/popups/LargeViews.h"
#include "game/run/screens/popups/SingleCardViewPopup.h"
#include "game/run/screens/popups/SingleRelicViewPopup.h"

namespace quillmarn {

namespace {

constexpr int FLOORS_IN_AN_ACT = 17, DECK_COLUMNS = 4;
constexpr float CELL = page::WIDTH / FLOORS_IN_AN_ACT, FACTS_TOP = 128, FACTS_LINE = 36, HEADER = 76;

struct RoomLook {
    const char *symbol, *name;
    Color tint;
    const TextureRef& icon;
    const TextureRef& unknown = icon; // where the map showed a "?"
};

RoomLook lookOf(const RunData::Floor& floor, bool isBehindLastBoss) {
    const RoomLook looks[] = {
        {"M", "enemy", Color::WHITE, Images::RUN_HISTORY_MAP_ICONS_MONSTER,
         Images::RUN_HISTORY_MAP_ICONS_UNKNOWN_MONSTER},
        {"$", "shop", Color(0xA8F0A0FF), Images::RUN_HISTORY_MAP_ICONS_SHOP,
         Images::RUN_HISTORY_MAP_ICONS_UNKNOWN_SHOP},
        {"T", "chest", Color(0xFFE680FF), Images::RUN_HISTORY_MAP_ICONS_CHEST,
         Images::RUN_HISTORY_MAP_ICONS_UNKNOWN_CHEST},
        {"E", "elite", Color(0xE8A0FFFF), Images::RUN_HISTORY_MAP_ICONS_ELITE},
        {"B", "boss", Settings::RED_TEXT_COLOR, Images::RUN_HISTORY_MAP_ICONS_BOSS},
        {"R", "hearth", Color(0xFFAA70FF), Images::RUN_HISTORY_MAP_ICONS_REST},
        isBehindLastBoss ? RoomLook{"", "top", Color::WHITE, Images::TOP_PANEL_FLOOR}
                         : RoomLook{"", "bossChest", Color::WHITE, Images::RUN_HISTORY_MAP_ICONS_BOSSCHEST}};
    for (const RoomLook& look : looks)
        if (floor.symbol == look.symbol) return look;
    return {"?", "event", Color(0xA0DCFFFF), Images::RUN_HISTORY_MAP_ICONS_UNKNOWN};
}

void drawTinyCard(SpriteBatch& batch, const RunPage::TinyCard& tiny) {
    constexpr Color BACKS[] = {Color(0xC4503FFF), Color(0x5C9A4BFF), Color(0x4A86B8FF),
                               Color(0x9263B5FF), Color(0x9C968AFF), Color(0x4A4152FF)}; // by CardColor
    const AbstractCard& card = *tiny.card;
    const Hitbox& box = tiny.hitbox;
    const Color banner = card.rarity == CardRarity::RARE       ? Settings::GOLD_COLOR
                         : card.rarity == CardRarity::UNCOMMON ? Settings::BLUE_TEXT_COLOR
                                                               : Color::LIGHT_GRAY;
    const std::pair<const TextureRef&, Color> layers[] = {
        {Images::TINY_CARDS_CARD_BACK, BACKS[size_t(card.color)]},
        {Images::TINY_CARDS_DESC_BOX, Settings::HALF_BLACK_COLOR},
        {Images::TINY_CARDS_PORTRAIT_SHADOW, Settings::HALF_BLACK_COLOR},
        {card.type == CardType::ATTACK  ? Images::TINY_CARDS_ATTACK_PORTRAIT
         : card.type == CardType::POWER ? Images::TINY_CARDS_POWER_PORTRAIT
                                        : Images::TINY_CARDS_SKILL_PORTRAIT,
         Settings::CREAM_COLOR},
        {Images::TINY_CARDS_BANNER_SHADOW, Settings::HALF_BLACK_COLOR},
        {Images::TINY_CARDS_BANNER, banner}};
    if (box.hovered) page::drawBand(batch, box.x, box.cY, box.width, box.height, true);
    for (const auto& [picture, tint] : layers)
        page::drawIcon(batch, picture, box.x + scaled(26), box.cY, 1, tint);
    const std::string label =
        tiny.count > 1 ? fillIn(historyText("copies"), {{"n", tiny.count}, {"name", card.name}}) : card.name;
    BitmapFont& font = FontHelper::cardDescFont_L;
    const float width = FontHelper::measureTextWidth(font, label),
                fit = std::min(1.f, (box.width - scaled(62)) / width);
    FontHelper::drawTextCenteredAtScale(
        batch, font, label, box.x + scaled(54) + width * fit / 2, box.cY,
        card.timesUpgraded > 0 ? Settings::GREEN_TEXT_COLOR : Settings::CREAM_COLOR, fit);
}

} // namespace

RunPage::RunPage(const RunData& run)
    : run(run), floors(run.floors.size(), Hitbox(scaled(CELL), scaled(CELL))), facts(factsOf(run)),
      scroller(page::scroller()) {
    gatherRelics();
    gatherDeck();
    for (const Hitbox& floor : floors) boxes.push_back(&floor);
    for (const auto& relic : relics) boxes.push_back(&relic->hitbox);
    for (const TinyCard& tiny : deck) boxes.push_back(&tiny.hitbox);
    layOut();
}

RunPage::~RunPage() = default;

void RunPage::gatherRelics() {
    for (const std::string& id : run.relics) {
        if (!RelicLibrary::isRelicId(id)) continue;
        AbstractRelic& relic = *relics.emplace_back(RelicLibrary::relicById(id)->createCopy());
        relic.seen = true;
        relic.hitbox.resize(scaled(CELL), scaled(CELL));
        if (id == "Circlet") relic.counter = run.circlet_count;
    }
}

void RunPage::gatherDeck() {
    std::map<std::string, int> counts;
    for (const std::string& text : run.master_deck) ++counts[text];
    for (const auto& [text, count] : counts)
        if (Ref<AbstractCard> card = CardLibrary::cardFromHistoryText(text))
            deck.push_back({card, count, Hitbox(scaled(page::WIDTH / DECK_COLUMNS), scaled(50))});
    std::ranges::stable_sort(deck, {},
                             [](const TinyCard& tiny) { return std::tie(tiny.card->type, tiny.card->name); });
}

float RunPage::layOut() {
    float depth = scaled(FACTS_TOP + FACTS_LINE) -
                  FontHelper::measureRichTextHeight(FontHelper::smallDialogOptionFont, facts,
                                                    scaled(page::WIDTH), scaled(FACTS_LINE));
    const auto layOutGrid = [&](float& header, auto& items, size_t columns, auto boxOf) {
        header = scroller.onScreen(depth + scaled(HEADER - 30));
        depth += scaled(HEADER);
        for (size_t i = 0; i < items.size(); ++i) {
            Hitbox& box = boxOf(items[i]);
            if (i % columns == 0) depth += box.height;
            box.moveCorner(page::x(0) + float(i % columns) * box.width, scroller.onScreen(depth));
        }
    };
    layOutGrid(headerY[0], floors, FLOORS_IN_AN_ACT, std::identity());
    layOutGrid(headerY[1], relics, FLOORS_IN_AN_ACT, [](auto& relic) -> Hitbox& { return relic->hitbox; });
    layOutGrid(headerY[2], deck, DECK_COLUMNS, std::mem_fn(&TinyCard::hitbox));
    return depth;
}

void RunPage::update() {
    focus = stepFocusAmong(focus, boxes);
    if (focus != NO_FOCUS)
        focus < FLOORS_IN_AN_ACT ? scroller.glideTo(0) : scroller.reveal(*boxes[size_t(focus)]);
    scroller.update(layOut());
    layOut();

    const auto isTapped = [&](Hitbox& box) {
        box.update();
        if (box.hovered) Services::cursor.changeType(CursorType::INSPECT);
        return box.hovered && (scroller.isTap() || takePress(Pad::select));
    };
    for (Hitbox& floor : floors) floor.update();
    for (const auto& relic : relics)
        if (isTapped(relic->hitbox)) LargeViews::relicPopup->openInGroup(relic, relics);
    for (TinyCard& tiny : deck)
        if (isTapped(tiny.hitbox)) LargeViews::cardPopup->open(tiny.card);
}

void RunPage::render(SpriteBatch& batch) {
    const auto yOf = [&](float depth) { return scroller.onScreen(scaled(depth)); };
    const bool hasFace = run.character_chosen != PlayerClass::NONE;
    if (hasFace) page::drawIcon(batch, page::faceOf(run.character_chosen), page::x(50), yOf(52), 0.85f);
    FontHelper::drawTextLeftMiddle(batch, FontHelper::charTitleFont, climberOf(run), page::x(120), yOf(28),
                                   Settings::GOLD_COLOR);
    FontHelper::drawTextLeftMiddle(batch, FontHelper::charDescFont, outcomeOf(run), page::x(120), yOf(78),
                                   run.victory ? Settings::GREEN_TEXT_COLOR : Settings::CREAM_COLOR);
    FontHelper::drawTextRightMiddle(batch, FontHelper::smallDialogOptionFont, dateOf(run),
                                    page::x(page::WIDTH), headerY[0], page::FAINT);
    FontHelper::drawRichText(batch, FontHelper::smallDialogOptionFont, facts, page::x(0), yOf(FACTS_TOP),
                             scaled(page::WIDTH), scaled(FACTS_LINE), Settings::CREAM_COLOR);

    const std::string headers[] = {historyText("path"),
                                   fillIn(historyText("relics"), {{"n", int(relics.size())}}),
                                   fillIn(historyText("deck"), {{"n", int(run.master_deck.size())}})};
    for (size_t i = 0; i < std::size(headers); ++i)
        FontHelper::drawTextLeftMiddle(batch, FontHelper::charDescFont, headers[i], page::x(0), headerY[i],
                                       Settings::GOLD_COLOR);
    renderPath(batch);
    for (const auto& relic : relics) {
        relic->currentX = relic->hitbox.cX;
        relic->currentY = relic->hitbox.cY;
        relic->scale = scaled(relic->hitbox.hovered ? 1.15f : 0.9f);
        if (page::isInSight(relic->currentY)) relic->renderInRelicBar(batch, outlineOf(*relic));
    }
    for (const TinyCard& tiny : deck)
        if (page::isInSight(tiny.hitbox.cY)) drawTinyCard(batch, tiny);
    scroller.render(batch);
}

void RunPage::renderPath(SpriteBatch& batch) const {
    for (size_t i = 0; i < floors.size(); ++i) {
        const Hitbox& box = floors[i];
        if (!page::isInSight(box.cY)) continue;
        const bool isBehindLastBoss =
            (run.victory && i + 1 == floors.size()) || (!run.is_endless && i >= 2 * FLOORS_IN_AN_ACT);
        const RoomLook look = lookOf(run.floors[i], isBehindLastBoss);
        if (box.hovered) page::drawBand(batch, box.x, box.cY, box.width, box.height, true);
        page::drawIcon(batch, run.floors[i].wasUnknown ? look.unknown : look.icon, box.cX, box.cY,
                       box.hovered ? 1.15f : 0.9f, look.tint);
        if (box.hovered)
            TipHelper::renderGenericTip(
                box.x + scaled(CELL + 16), box.cY,
                fillIn(historyText("floor"), {{"n", int(i) + 1}, {"name", historyText(look.name)}}),
                storyOf(run.floors[i]));
    }
}

} // namespace quillmarn
