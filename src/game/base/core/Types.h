#pragma once
// Names and enums that nearly every part of the game mentions. The text form of a member is its name.
#include <cstdint>
#include <memory>

#include "compat/Shared.h"

namespace engine {
class Batch;
class BitmapFont;
class PolygonSpriteBatch;
class SpriteBatch;
class Texture;
class TextureAtlas;
class TextureRegion;
class AtlasRegion;
struct Color;
} // namespace engine

namespace quillmarn {

using compat::make;
using compat::Ref;
using compat::Shared;
using compat::walk;
using engine::Color;
using engine::SpriteBatch;
using TextureRef = std::shared_ptr<engine::Texture>; // null is drawn as nothing

class AbstractBlight;
class AbstractCard;
class AbstractCreature;
class AbstractDungeon;
class AbstractGameAction;
class AbstractGameEffect;
class AbstractMonster;
class AbstractOrb;
class AbstractPlayer;
class AbstractPotion;
class AbstractPower;
class AbstractRelic;
class AbstractRoom;
class AbstractStance;
class CardGroup;
class DamageInfo;
class GameActionManager;
class Hitbox;
class MapRoomNode;
class MonsterGroup;
class OverlayMenu;
class Prefs;
class Random;
class SoulGroup;
class TopPanel;
class UseCardAction;
struct CardQueueItem;
struct PowerTip;
struct SaveFile;

enum class CardType : int8_t { NONE = -1, ATTACK, SKILL, POWER, STATUS, CURSE };
enum class CardColor : int8_t { RED, GREEN, BLUE, PURPLE, COLORLESS, CURSE };
enum class CardRarity : int8_t { NONE = -1, BASIC, SPECIAL, COMMON, UNCOMMON, RARE, CURSE };
enum class CardTarget : int8_t { ENEMY, ALL_ENEMY, SELF, NONE, SELF_AND_ENEMY, ALL };
enum class CardTags : int8_t { HEALING, STRIKE, EMPTY, STARTER_DEFEND, STARTER_STRIKE };
enum class CardGroupType : int8_t {
    DRAW_PILE,
    MASTER_DECK,
    HAND,
    DISCARD_PILE,
    EXHAUST_PILE,
    CARD_POOL,
    UNSPECIFIED
};

enum class DamageType : int8_t { NORMAL, THORNS, HP_LOSS };

enum class ActionType : int8_t {
    BLOCK,
    POWER,
    CARD_MANIPULATION,
    DAMAGE,
    DEBUFF,
    DISCARD,
    DRAW,
    EXHAUST,
    HEAL,
    ENERGY,
    TEXT,
    USE,
    CLEAR_CARD_QUEUE,
    DIALOG,
    SPECIAL,
    WAIT,
    SHUFFLE,
    REDUCE_POWER
};

enum class AttackEffect : int8_t {
    BLUNT_LIGHT,
    BLUNT_HEAVY,
    SLASH_DIAGONAL,
    SMASH,
    SLASH_HEAVY,
    SLASH_HORIZONTAL,
    SLASH_VERTICAL,
    NONE,
    FIRE,
    POISON,
    SHIELD,
    LIGHTNING
};

enum class PowerType : int8_t { BUFF, DEBUFF };

// Attacks come first, as isAttack expects. The texts under "AbstractMonster" stand in the same order.
enum class Intent : int8_t {
    ATTACK,
    ATTACK_BUFF,
    ATTACK_DEBUFF,
    ATTACK_DEFEND,
    BUFF,
    DEBUFF,
    STRONG_DEBUFF,
    DEBUG,
    DEFEND,
    DEFEND_DEBUFF,
    DEFEND_BUFF,
    ESCAPE,
    MAGIC,
    NONE,
    SLEEP,
    STUN,
    UNKNOWN
};
constexpr bool isAttack(Intent intent) { return intent <= Intent::ATTACK_DEFEND; }

enum class EnemyType : int8_t { NORMAL, ELITE, BOSS };

enum class RelicTier : int8_t { DEPRECATED, STARTER, COMMON, UNCOMMON, RARE, SPECIAL, BOSS, SHOP };
enum class LandingSound : int8_t { CLINK, FLAT, HEAVY, MAGICAL, SOLID };

enum class PlayerClass : int8_t { NONE = -1, ZEZAZUZI, THE_SILENT, DEFECT, WATCHER };
constexpr const char* nameOf(PlayerClass playerClass) { // as files and stored keys name the character
    constexpr const char* NAMES[] = {"NULL", "ZEZAZUZI", "THE_SILENT", "DEFECT", "WATCHER"};
    return NAMES[int(playerClass) + 1];
}
inline constexpr PlayerClass ALL_CLIMBERS[] = {PlayerClass::ZEZAZUZI, PlayerClass::THE_SILENT,
                                               PlayerClass::DEFECT, PlayerClass::WATCHER};

enum class RoomPhase : int8_t { COMBAT, EVENT, COMPLETE, INCOMPLETE };

enum class GameMode : int8_t { CHAR_SELECT, GAMEPLAY, DUNGEON_TRANSITION, SPLASH, WARN, T_LOGIN };

enum class CurrentScreen : int8_t; // defined in run/screens/CurrentScreen.h

} // namespace quillmarn
