#pragma once
#include "game/content/monsters/MonsterOf.h"
#include "game/run/characters/AbstractPlayer.h"
#include "game/run/dungeons/runLog.h"
#include "game/run/relics/AbstractRelic.h"

namespace quillmarn {

// A monster that goes out instead of dying while it holds the fight open, and can be lit again.
class Relit : public MonsterVerbs {
protected:
    using MonsterVerbs::MonsterVerbs;

    bool hasJustGoneOut() const { return currentHp <= 0 && !halfDead && isFightHeldOpen(); }
    // Powers and relics hear of a death. While the monster is out, its intent has the returning power's tip.
    void goOut(const char* returningPower) {
        halfDead = true;
        returnsBy = returningPower;
        logRun("This monster is now half dead.");
        flinch = nullptr;
        takePose("Out");
        walk(powers, [](AbstractPower& it) { it.whenOwnerDies(); });
        walk(AbstractDungeon::player->relics, [&](AbstractRelic& it) { it.reactToMonsterKilled(*this); });
    }
    void lightAgain(const char* pose, float seconds) {
        halfDead = false;
        flinch = row.flinch;
        takePose(pose, seconds);
    }
    PowerTip intentTip() const override {
        if (!halfDead) return MonsterVerbs::intentTip();
        const PowerStrings& texts = LocalizedStrings::getPowerStrings(returnsBy);
        return {texts.NAME, texts.DESCRIPTIONS[0]};
    }

private:
    const char* returnsBy = nullptr;
};

} // namespace quillmarn
