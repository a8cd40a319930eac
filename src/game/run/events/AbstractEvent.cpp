#include "game/run/events/AbstractEvent.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/FontHelper.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/run/CurrentRun.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/EventDialog.h"
#include "game/run/monsters/AbstractMonster.h"
#include "game/run/monsters/MonsterHelper.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/screens/views/DungeonMapScreen.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

// ---- options

EventOption EventOption::needs(const Need& need) && {
    if (!need.isMet && !std::exchange(isDisabled, true))
        text = text.substr(0, text.find(']') + 1) + " " + need.reason;
    return std::move(*this);
}

EventOption EventOption::showsCard(std::string_view id, int upgrades) && {
    cardId = id;
    cardUpgrades = upgrades;
    const Ref<AbstractCard> card = CardLibrary::cardFromSave({cardId, upgrades, 0});
    text = fillIn(
        text, {{"card", FontHelper::colorizeWords(card->name, card->type == CardType::CURSE ? 'r' : 'g')}});
    return std::move(*this);
}

EventOption EventOption::showsRelic(std::string_view id) && {
    relicId = Dungeon::player->holdsRelic(id) ? "Circlet" : id; // as relicOrCirclet() will give it
    text = fillIn(text, {{"relic", FontHelper::colorizeWords(RelicLibrary::relicById(relicId)->name, 'b')}});
    return std::move(*this);
}

EventOption EventOption::explains(const char* keyword) && {
    keywords.push_back(keyword);
    return std::move(*this);
}

// ---- coming and going

AbstractEvent::AbstractEvent(const EventRow& row)
    : AbstractEvent(row, EventType::ROOM, std::make_unique<RoomEventDialog>()) {}

AbstractEvent::AbstractEvent(const EventRow& row, EventType type, std::unique_ptr<EventDialog> dialog)
    : row(row), type(type), dialog(std::move(dialog)), openDelay(Settings::fastMode ? 0.1f : 1.5f) {}

AbstractEvent::~AbstractEvent() = default;

void AbstractEvent::init() {
    say(text(0));
    begin();
    firstPageHungOn = firstPageHangsOn();
}

void AbstractEvent::onRoomEntered() {
    if (row.sound && Settings::ambienceOn) Services::sound->play(row.sound);
    if (row.music) room().playTempTrack(row.music);
}

void AbstractEvent::setEventImage(const std::string& path, float x, float y) {
    picture = ImageMaster::loadImage(path);
    pictureX = x;
    pictureY = y;
}

void AbstractEvent::leaveToMap() {
    room().phase = RoomPhase::COMPLETE;
    Dungeon::dungeonMapScreen->open(false);
}

void AbstractEvent::clearDialogs() {
    dialog->clear();
    deeds.clear();
}

AbstractRoom& AbstractEvent::room() { return *Dungeon::roomOfCurrentNode(); }

// ---- pages

std::string AbstractEvent::text(int index, Places places) const {
    return fillIn(LocalizedStrings::getEventStrings(row.id).DESCRIPTIONS[index], places);
}

EventOption AbstractEvent::option(int index, Places places) const {
    return fillIn(LocalizedStrings::getEventStrings(row.id).OPTIONS[index], places);
}

std::string AbstractEvent::phrase(Phrase which, Places places) {
    return fillIn(LocalizedStrings::getUIStrings("AbstractEvent").TEXT[size_t(which)], places);
}

void AbstractEvent::say(std::string_view body) { dialog->setBodyText(body); }

void AbstractEvent::offer(const EventOption& option, Deed deed) {
    if (std::exchange(isPageStale, false)) {
        dialog->clearAllButFirstOption();
        deeds.clear();
        stepNumber = 0;
    }
    dialog->replaceOption(deeds.size(), option);
    deeds.push_back(std::move(deed));
}

void AbstractEvent::offerContinue(std::string_view body, Deed deed) {
    say(body);
    offer(phrase(Phrase::CONTINUE), std::move(deed));
}

void AbstractEvent::offerProceed(std::string_view body) {
    say(body);
    offer(phrase(Phrase::PROCEED), [this] { leaveToMap(); });
    stepNumber = LAST_STEP;
}

void AbstractEvent::offerLeave(int closingText) {
    offer(phrase(Phrase::LEAVE), [=, this] {
        recordOutcomeIgnored();
        offerProceed(text(closingText));
    });
}

void AbstractEvent::handleOption(int index) {
    if (size_t(index) >= deeds.size() || dialog->options[index].isDisabled) return;
    const Deed deed = deeds[index]; // a copy, as the deed replaces the list that it stands in
    isPageStale = true;
    isOnFirstPage = false;
    deed();
}

void AbstractEvent::recordOutcome(std::string_view choice) {
    CurrentRun::metricData->event_choices.push_back(std::exchange(outcome, {}).entry(row.id, choice));
}

void AbstractEvent::conclude(std::string_view choice, int closingText) {
    recordOutcome(choice);
    offerProceed(text(closingText));
}

// ---- frames

void AbstractEvent::update() {
    if (openDelay > 0) {
        openDelay = std::max(openDelay - frameTime(), 0.f);
        if (openDelay == 0) dialog->show();
    }
    bandAlpha = MathHelper::easeFade(bandAlpha, dialog->isShown && !dialog->words.empty() ? 0.66f : 0);
    if (Dungeon::player->dead) return;
    if (isOnFirstPage && firstPageHungOn != firstPageHangsOn()) {
        firstPageHungOn = firstPageHangsOn();
        isPageStale = true;
        begin();
    }
    if (const auto index = dialog->takeSelectedOption()) handleOption(*index);
}

void AbstractEvent::updateDialogs() {
    if (!Dungeon::isScreenUp) dialog->update();
}

void AbstractEvent::navigateOptions() {
    if (!Dungeon::isScreenUp && !Dungeon::player->viewingRelics) dialog->navigateOptions();
}

void AbstractEvent::render(SpriteBatch& batch) {
    if (!picture) return;
    // From the fight on the picture is darkened to scenery, or it would look like more fighters.
    batch.setTint(fightRunning ? Color(0.46f, 0.42f, 0.58f, 1).lerp(Color::WHITE, bandAlpha) : Color::WHITE);
    batch.drawTextureRect(picture, pictureX, pictureY, scaled(float(picture->getWidth())),
                          scaled(float(picture->getHeight())));
}

void AbstractEvent::renderRoomOverlay(SpriteBatch& batch) {
    batch.setTint({0, 0, 0, bandAlpha});
    batch.drawTextureRect(Images::EVENT_ROOM_TEXT_PANEL, 0, RoomEventDialog::textTop() - scaled(200),
                          onScreenX(1), scaled(300));
}

void AbstractEvent::renderDialogs(SpriteBatch& batch) {
    if (!Dungeon::player->dead) dialog->render(batch);
}

// ---- fights

void AbstractEvent::meet(const std::string& encounter) {
    encounterKey = encounter;
    room().monsters = MonsterHelper::getEncounter(encounter);
}

void AbstractEvent::beginEventCombat() {
    dialog->hide();
    focused = false;
    fightRunning = endsWithRewards = true;
    Dungeon::lastCombatKey = encounterKey;
    room().phase = RoomPhase::COMBAT;
    room().monsters->rollAllMoves();
    AbstractRoom::combatStartDelay = 0.1f;
    Dungeon::player->prepareForCombat();
}

void AbstractEvent::restorePostCombat() {
    clearDialogs();
    openDelay = 0;
    focused = false;
    fightRunning = endsWithRewards = true;
    room().phase = RoomPhase::COMBAT;
    room().battleOver = true;
    room().monsters = std::make_unique<MonsterGroup>(std::vector<Ref<AbstractMonster>>());
    Dungeon::renderScene = Dungeon::RenderScene::NORMAL;
}

} // namespace quillmarn
