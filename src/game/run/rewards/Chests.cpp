#include "game/run/rewards/Chests.h"

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Random.h"
#include "game/base/core/RunFlags.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/screenTools.h"
#include "game/base/input/CInputActionSet.h"
#include "game/base/input/InputHelper.h"
#include "game/base/widgets/buttonParts.h"
#include "game/run/CurrentRun.h"
#include "game/run/blights/AbstractBlight.h"
#include "game/run/blights/BlightHelper.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/dungeons/ActRow.h"
#include "game/run/relics/AbstractRelic.h"
#include "game/run/rewards/RewardItem.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/screens/rewards/BossRelicSelectScreen.h"
#include "game/run/screens/rewards/CombatRewardScreen.h"
#include "game/run/ui/buttons/ProceedButton.h"
#include "game/run/vfx/hud/RewardEffects.h"

namespace quillmarn {

using Dungeon = AbstractDungeon;

// ---- every chest

float AbstractChest::chestX() { return onScreenX(0.5f) + scaled(348); }
float AbstractChest::chestY() { return Dungeon::floorY() + scaled(150); } // the chest stands on the floor

AbstractChest::AbstractChest(const Look& look) : hitbox(scaled(look.width), scaled(look.height)), look(look) {
    hitbox.moveCenter(chestX(), chestY() - scaled(look.below));
}

void AbstractChest::update() {
    hitbox.update();
    if (isOpen) return;
    if ((shineTimer -= frameTime()) <= 0 && !Settings::disableParticles) shineTimer = shine();
    if (Dungeon::isScreenUp || Dungeon::isFadingOut || CInputHelper::isPileViewBlocked()) return;
    if (!(hitbox.hovered && InputHelper::justClickedLeft) && !takePress(CInputActionSet::select, hitbox))
        return;
    InputHelper::justClickedLeft = false;
    isOpen = true;
    open();
}

void AbstractChest::render(SpriteBatch& batch) const {
    batch.setTint(Color::WHITE);
    drawButtonPicture(batch, isOpen ? look.opened : look.closed, chestX(), chestY());
    if (isOpen) return;
    if (hitbox.hovered) drawButtonGlow(batch, look.closed, chestX(), chestY(), {1, 1, 1, 0.3f});
    if (!Dungeon::isScreenUp) drawButtonKey(batch, CInputActionSet::select, chestX(), chestY() - scaled(240));
    hitbox.render(batch);
}

// ---- in treasure rooms

// One roll decides both the relic's tier and the gold, so gold comes with the commoner relics.
RelicChest::RelicChest(const Look& look, const Odds& odds) : AbstractChest(look) {
    const int roll = Dungeon::treasureRng->random(0, 99);
    if (roll < odds.gold) goldAmount = odds.goldAmount;
    relicTier = roll < odds.common                   ? RelicTier::COMMON
                : roll < odds.common + odds.uncommon ? RelicTier::UNCOMMON
                                                     : RelicTier::RARE;
}

SmallChest::SmallChest()
    : RelicChest({Images::NPCS_SMALL_CHEST, Images::NPCS_SMALL_CHEST_OPENED, 260, 230, 43},
                 {.common = 75, .uncommon = 25, .gold = 50, .goldAmount = 25}) {}
MediumChest::MediumChest()
    : RelicChest({Images::NPCS_MEDIUM_CHEST, Images::NPCS_MEDIUM_CHEST_OPENED, 352, 258, 35},
                 {.common = 35, .uncommon = 50, .gold = 35, .goldAmount = 50}) {}
LargeChest::LargeChest()
    : RelicChest({Images::NPCS_LARGE_CHEST, Images::NPCS_LARGE_CHEST_OPENED, 406, 322, 10},
                 {.common = 0, .uncommon = 75, .gold = 50, .goldAmount = 75}) {}

Ref<AbstractChest> AbstractDungeon::rollChestSize() {
    const auto [small, medium] = CurrentRun::dungeon->row.chests;
    const int roll = treasureRng->random(0, 99);
    if (roll < small) return make<SmallChest>();
    if (roll < small + medium) return make<MediumChest>();
    return make<LargeChest>();
}

void RelicChest::open() {
    AbstractRoom& room = *Dungeon::roomOfCurrentNode();
    labelProceedButton("AbstractChest");
    walk(Dungeon::player->relics, [](AbstractRelic& relic) { relic.reactToChestOpened(false); });
    Services::sound->play("CHEST_OPEN");
    if (const auto gold = float(goldAmount); gold > 0)
        room.addGoldReward(Settings::isDailyRun ? goldAmount
                                                : MathUtils::roundFast(Dungeon::treasureRng->random(
                                                      gold * 0.9f, gold * 1.1f)));
    room.addRelicReward(relicTier);
    if (Settings::isFinalActAvailable && !Settings::hasSapphireKey)
        room.addSapphireKeyReward(room.rewards.back().get());
    walk(Dungeon::player->relics, [](AbstractRelic& relic) { relic.reactToChestOpenedLate(false); });
    Dungeon::combatRewardScreen->open();
}

float RelicChest::shine() const {
    showTopEffect(make<ChestShineEffect>(chestX(), chestY()));
    for (int i = 0; i < 2; ++i) show<SpookyChestEffect>(chestX(), chestY());
    return 0.2f;
}

// ---- after a boss

BossChest::BossChest()
    : AbstractChest({Images::NPCS_BOSS_CHEST, Images::NPCS_BOSS_CHEST_OPENED, 364, 394, -8}) {
    if (TreasureRoomBoss::holdsBlights()) {
        blights.push_back(BlightHelper::randomChestBlight());
        blights.push_back(BlightHelper::chestBlightNotIn({blights.front()->blightId}));
    } else {
        for (int i = 0; i < 3; ++i) relics.push_back(Dungeon::takeRelic(RelicTier::BOSS));
    }
}

BossChest::~BossChest() = default;

void BossChest::open() {
    if (blights.empty()) {
        walk(Dungeon::player->relics, [](AbstractRelic& relic) {
            if (relic.relicId != "Matryoshka") relic.reactToChestOpened(true);
        });
        labelProceedButton("BossChest");
    }
    Services::sound->play("CHEST_OPEN");
    Dungeon::bossRelicScreen->open(*this);
}

void BossChest::close() {
    Services::sound->play("CHEST_OPEN");
    isOpen = false;
}

float BossChest::shine() const {
    for (int i = 0; i < 2; ++i) show<SpookierChestEffect>(chestX(), chestY());
    return 0.02f;
}

} // namespace quillmarn
