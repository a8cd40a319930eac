#pragma once
// The two buttons below a potion of the belt: use it, or throw it away. A potion for a monster then aims.
#include "game/base/core/Types.h"
#include "game/base/input/Hitbox.h"
#include "game/run/characters/TargetingArrow.h"
#include "game/run/monsters/PointedMonster.h"

namespace quillmarn {

class PotionPopUp {
public:
    PotionPopUp();
    ~PotionPopUp();

    void open(Ref<AbstractPotion> chosen);
    void update();
    void render(SpriteBatch& batch);
    bool isInUse() const { return !isHidden || targetMode; }

    bool isHidden = true;
    bool targetMode = false; // the next tap on a monster throws the potion
    Hitbox useButton, discardButton;

private:
    void updateController();
    void updateButtons();
    void updateTarget();
    void moveCursorToNextTarget();
    void pressUse();
    void use(AbstractCreature* target);
    void stopAiming();
    void drawMenu(SpriteBatch& batch);

    Ref<AbstractPotion> potion;
    float useGlow = 0, discardGlow = 0, x = 0, y = 0;
    bool startsAiming = false; // a controller goes to the first monster
    PointedMonster hoveredMonster;
    TargetingArrow arrow;
};

} // namespace quillmarn
