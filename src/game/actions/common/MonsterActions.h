#pragma once
#include <string>

#include "game/actions/AbstractGameAction.h"
#include "game/monsters/AbstractMonster.h"

namespace quillmarn {

class RollMoveAction final : public AbstractGameAction {
public:
    explicit RollMoveAction(AbstractMonster* monster);
    void frameUpdate() override;

private:
    Ref<AbstractMonster> monster;
};

class SetMoveAction final : public AbstractGameAction {
public:
    SetMoveAction(AbstractMonster* monster, int8_t moveId, Intent intent, int baseDamage = -1, int hits = 0,
                  bool isMultiHit = false);
    SetMoveAction(AbstractMonster* monster, std::string moveName, int8_t moveId, Intent intent,
                  int baseDamage = -1);
    void frameUpdate() override;

private:
    Ref<AbstractMonster> monster;
    std::string moveName;
    EnemyMoveInfo move;
};

class ShowMoveNameAction final : public AbstractGameAction {
public:
    explicit ShowMoveNameAction(AbstractMonster* monster);
    void frameUpdate() override;

private:
    std::string message;
};

class IntentFlashAction final : public AbstractGameAction {
public:
    explicit IntentFlashAction(AbstractMonster* monster);
    void frameUpdate() override;

private:
    Ref<AbstractMonster> monster;
};

class ChangeStateAction final : public AbstractGameAction {
public:
    ChangeStateAction(AbstractMonster* monster, std::string stateKey);
    void frameUpdate() override;

private:
    Ref<AbstractMonster> monster;
    std::string stateKey;
};

class MonsterStartTurnAction final : public AbstractGameAction {
public:
    MonsterStartTurnAction();
    void frameUpdate() override;
};

class EscapeAction final : public AbstractGameAction {
public:
    explicit EscapeAction(AbstractMonster* monster);
    void frameUpdate() override;
};

class SpawnMonsterAction final : public AbstractGameAction {
public:
    SpawnMonsterAction(Ref<AbstractMonster> monster, bool isMinion);
    void frameUpdate() override;

private:
    Ref<AbstractMonster> monster;
    bool isMinion;
};

class SuicideAction final : public AbstractGameAction {
public:
    explicit SuicideAction(AbstractMonster* monster, bool triggerRelics = true);
    void frameUpdate() override;

private:
    Ref<AbstractMonster> monster;
    bool triggerRelics;
};

} // namespace quillmarn
