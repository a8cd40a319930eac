#include "game/run/potions/AbstractPotion.h"

#include "engine/math/MathUtils.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/core/Settings.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/localization/fillIn.h"
#include "game/base/widgets/TipHelper.h"
#include "game/run/actions/GameActionManager.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/events/AbstractEvent.h"
#include "game/run/monsters/MonsterGroup.h"
#include "game/run/rooms/AbstractRoom.h"
#include "game/run/ui/panels/TopPanel.h"

namespace quillmarn {

namespace {

struct Scheme {
    Color liquid, hybrid = {}, spots = {};
};

const Scheme& schemeOf(PotionColor color) { // SCHEMES is in the order of PotionColor
    static const Scheme SCHEMES[] = {{Palette::HEAL, {}, Palette::MOSS},
                                     {Color::SKY},
                                     {Palette::BLOOD, Palette::FIRE},
                                     {Palette::POISON},
                                     {Palette::FIRE},
                                     {Color::VIOLET, Color::MAROON},
                                     {Color::BLACK, Color::SCARLET},
                                     {Color::DARK_GRAY, {}, Color::CORAL},
                                     {Color::WHITE, Color::LIGHT_GRAY},
                                     {Color::CLEAR, {}, Color::WHITE},
                                     {Color::GOLD, Palette::WATER},
                                     {Color::GOLD, {}, Color::DARK_GRAY},
                                     {Palette::BLOOD, {}, Palette::BLOOD},
                                     {Color::GOLD},
                                     {Color(0x0D429DFF), {}, Palette::WATER},
                                     {Palette::FIRE, Palette::HEAL},
                                     {Settings::GREEN_TEXT_COLOR, Settings::GOLD_COLOR},
                                     {Color::GRAY, Color::DARK_GRAY},
                                     {Color::DARK_GRAY, Color::CORAL},
                                     {Palette::MOSS, Palette::POISON},
                                     {Settings::RED_TEXT_COLOR, Color::FIREBRICK},
                                     {Color::NAVY, Color::SKY}};
    return SCHEMES[int(color)];
}

Color outlineOf(PlayerClass owner) {
    const Color colors[] = {Settings::HALF_BLACK_COLOR, Settings::RED_TINT_COLOR, Settings::GREEN_TINT_COLOR,
                            Settings::BLUE_TINT_COLOR, Settings::PURPLE_TINT_COLOR};
    return colors[int(owner) + 1];
}

} // namespace

AbstractPotion::AbstractPotion(const PotionRow& row)
    : row(row), potionId(row.id), name(LocalizedStrings::getPotionStrings(row.id).NAME), rarity(row.rarity),
      size(row.size), isThrown(row.isThrown || row.targetRequired), targetRequired(row.targetRequired),
      scale(Settings::scale), hitbox(64 * Settings::scale, 64 * Settings::scale), liquidColor(row.liquid),
      hybridColor(row.hybrid), spotsColor(row.spots), labOutlineColor(outlineOf(row.owner)),
      strings(LocalizedStrings::getPotionStrings(row.id)) {
    if (row.colors == PotionColor::NO_SCHEME) return;
    const Scheme& scheme = schemeOf(row.colors);
    liquidColor = scheme.liquid;
    hybridColor = scheme.hybrid;
    spotsColor = scheme.spots;
}

// ---- texts and numbers

std::string AbstractPotion::composeDescription() const {
    return fillIn(strings.DESCRIPTIONS[potency > 1 && row.potency == 1 && strings.DESCRIPTIONS.size() > 1],
                  {{"n", potency}});
}

void AbstractPotion::prepareDescription() {
    potency = effectivePotency();
    description = composeDescription();
    tips = {{name, description}};
    for (const char* keyword : row.keywords)
        if (keyword) tips.push_back(TipHelper::tipOfKeyword(keyword));
}

int AbstractPotion::effectivePotency() const {
    const AbstractPlayer* player = AbstractDungeon::player;
    const int base = potencyForAscension(AbstractDungeon::ascensionLevel);
    return player && player->holdsRelic("SacredBark") ? 2 * base : base;
}

int AbstractPotion::priceForRarity() const { return isPlaceholder() ? 999 : 25 + 25 * int(rarity); }

// ---- use

bool AbstractPotion::isUsableNow() const {
    const AbstractRoom* room = AbstractDungeon::roomOfCurrentNode();
    const GameActionManager& actions = *AbstractDungeon::actionManager;
    return !row.worksByItself && room && room->phase == RoomPhase::COMBAT && room->monsters &&
           !room->monsters->allNearlyDead() && !actions.turnHasEnded &&
           !(row.isForThisTurn && actions.isHandPutAway);
}

bool AbstractPotion::canDiscard() const {
    const AbstractRoom* room = AbstractDungeon::roomOfCurrentNode();
    return !isPlaceholder() && room && !(room->event && room->event->locksPotions);
}

void AbstractPotion::playRandomBottleSound() {
    constexpr const char* SOUNDS[] = {"POTION_1", "POTION_2", "POTION_3"};
    Services::sound->play(SOUNDS[engine::MathUtils::randomIntUpTo(2)]);
}

// ---- the belt

void AbstractPotion::moveToBeltSlot(int newSlot) {
    setPosition(TopPanel::potionX + float(newSlot) * Settings::potionSlotSpacing, Settings::potionBeltY);
    hitbox.moveCenter(posX, posY);
}

void AbstractPotion::assignToSlot(int newSlot) {
    slot = newSlot;
    isObtained = true;
    moveToBeltSlot(newSlot);
}

static constexpr PotionRow EMPTY_PLACE{.id = "Potion Slot",
                                       .rarity = PotionRarity::PLACEHOLDER,
                                       .size = PotionSize::T,
                                       .colors = PotionColor::NONE};

PotionSlot::PotionSlot(int slot) : AbstractPotion(EMPTY_PLACE) {
    name = strings.DESCRIPTIONS[1];
    assignToSlot(slot);
}

} // namespace quillmarn
