// The Sixflame: a spider in a chandelier. It lights a candle a turn, and at six it rains fire.
#include <array>

#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/BobEffect.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/base/drawing/MathHelper.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/cards/statuses.h"
#include "game/content/monsters/MonsterOf.h"
#include "game/content/vfx/FireEffects.h"
#include "game/content/vfx/MonsterFire.h"
#include "game/run/vfx/cardManip/CardEffects.h"
#include "game/run/vfx/hud/BorderFlashEffect.h"

namespace quillmarn {

namespace {

const char* igniteSound() { return MathUtils::randomBool() ? "GHOST_ORB_IGNITE_1" : "GHOST_ORB_IGNITE_2"; }

Ref<AbstractCard> newBurn(bool isUpgraded) {
    const Ref<AbstractCard> burn = make<Burn>();
    if (isUpgraded) burn->applyUpgrade();
    return burn;
}

// Upgrades the Burns in the draw and discard piles and, half way through, adds three more.
class BurnIncreaseAction final : public AbstractGameAction {
public:
    BurnIncreaseAction() : AbstractGameAction(ActionType::WAIT, 3) {}

    void frameUpdate() override {
        AbstractPlayer& player = *AbstractDungeon::player;
        if (firstUpdate())
            for (const CardGroup* pile : {&player.discardPile, &player.drawPile})
                for (const auto& card : pile->cards)
                    if (dynamic_cast<Burn*>(card.get())) card->applyUpgrade();
        countDownDuration();
        if (duration >= 1.5f || std::exchange(hasAdded, true)) return;
        for (int count = 0; count < 3; ++count) show<ShowCardAndAddToDiscardEffect>(newBurn(true));
    }

private:
    bool hasAdded = false;
};

// Hoop, chains and cobweb, which turn behind the spider.
class DezavurizBody {
public:
    void load() {
        const std::string folder = "images/monsters/theBottom/boss/ghost/";
        for (size_t i = 0; i < LAYERS.size(); ++i)
            pictures[i] = ImageMaster::loadImage(folder + LAYERS[i].file);
    }

    void update() {
        bob.update();
        angle += speed * frameTime();
        speed = MathHelper::easeFade(speed, targetSpeed);
    }

    void render(SpriteBatch& batch, float x, float y) const {
        for (size_t i = 0; i < LAYERS.size(); ++i) {
            const Layer& layer = LAYERS[i];
            drawCentered(batch, pictures[i], x + scaled(layer.x),
                         y + scaled(256 + layer.y) + bob.y * layer.bobs, scaled(layer.size),
                         angle * layer.turns);
        }
    }

    float targetSpeed = 30;

private:
    struct Layer {
        const char* file;
        float x, y, bobs, size, turns;
    };
    static constexpr std::array<Layer, 4> LAYERS{{{"plasma3.png", 12, 0, 2, 0.95f, 1 / 3.f},
                                                  {"plasma2.png", 6, 0, 1, 1, 0.5f},
                                                  {"plasma1.png", 0, 0, 0.5f, 1, 1},
                                                  {"shadow.png", 12, -15, 0.25f, 1, 0}}};

    std::array<TextureRef, LAYERS.size()> pictures;
    BobEffect bob{0.75f};
    float angle = 0, speed = 1;
};

// One of the six flames on the chandelier.
class DezavurizOrb {
public:
    explicit DezavurizOrb(float firstDelay) : delay(firstDelay) {}

    void activate() { isLit = isShown = true, hasIgnited = false; }
    void deactivate() { isLit = false; }
    void hide() { isShown = false; }

    void update(engine::Vector2 wick) {
        if (!isShown || (isLit && (delay -= frameTime()) >= 0)) return;
        if (isLit && !std::exchange(hasIgnited, true)) {
            queueEffect(make<GhostIgniteEffect>(wick.x, wick.y));
            Services::sound->playWithPitchVariation(igniteSound(), 0.3f);
        }
        if ((fireTimer -= frameTime()) >= 0) return;
        fireTimer = 0.06f;
        isLit ? show<GhostlyFireEffect>(wick.x, wick.y) : show<GhostlyWeakFireEffect>(wick.x, wick.y);
    }

private:
    float delay, fireTimer = 0; // `delay`: at first the flames catch one after the other
    bool isLit = false, isShown = false, hasIgnited = false;
};

struct Dezavuriz final : MonsterOf<Dezavuriz> {
    enum : int8_t { SOUL_FLAMES = 1, DOUBLE_FLAME, STOKE, SCORCH, AWAKEN, FIRESTORM };
    static constexpr Scaled STRENGTH{2, {19, 3}}, BURNS{1, {19, 2}};
    static constexpr Move MOVES[] = {
        {.id = DOUBLE_FLAME, .intent = Intent::ATTACK, .damage = {5, {4, 6}}, .hits = 2},
        {.id = SCORCH, .intent = Intent::ATTACK_DEBUFF, .damage = 6, .name = 1},
        {.id = SOUL_FLAMES, .intent = Intent::ATTACK, .damage = 0, .hits = 6},
        {.id = FIRESTORM, .intent = Intent::ATTACK_DEBUFF, .damage = {2, {4, 3}}, .hits = 6, .name = 2},
        {.id = STOKE, .intent = Intent::DEFEND_BUFF, .name = 0},
        {.id = AWAKEN, .intent = Intent::UNKNOWN}};
    static constexpr int8_t BY_LIT_ORBS[] = {SCORCH,       DOUBLE_FLAME, SCORCH,   STOKE,
                                             DOUBLE_FLAME, SCORCH,       FIRESTORM};
    static constexpr const char* WICKS[] = {"wick0", "wick1", "wick2", "wick3", "wick4", "wick5"};
    static constexpr MonsterRow row{.id = "Dezavuriz",
                                    .figure = "theBottom/boss/ghost",
                                    .idle = "idle",
                                    .hp = {{250, {9, 264}}, {250, {9, 264}}},
                                    .box = {20, 0, 450, 450},
                                    .moves = MOVES,
                                    .kind = EnemyType::BOSS,
                                    .flinch = "Hit"};

    Dezavuriz(float x, float y) : MonsterOf(x, y) {
        for (size_t i = 0; i < std::size(WICKS); ++i) orbs.emplace_back(0.3f * float(i));
    }

    void loadFigure() override {
        MonsterOf::loadFigure();
        if (skeleton) body.load();
    }

    void disposeImages() override {
        MonsterOf::disposeImages();
        body = DezavurizBody();
    }

    void openingSetup() override {
        noteBossSeen("GHOST");
        Services::music->preloadTemporaryTrack("BOSS_BOTTOM");
    }

    void pickMove(int) override { chooseMove(isFirstMove() ? int8_t(AWAKEN) : BY_LIT_ORBS[litOrbs]); }

    void act(int8_t moveId) override {
        switch (moveId) {
        case AWAKEN:
            queueLast<ChangeStateAction>(this, "Activate");
            damageOf(SOUL_FLAMES)->base = player()->currentHp / 12 + 1;
            refreshDamage();
            return chooseMove(SOUL_FLAMES);
        case SOUL_FLAMES: soulFlames(); break;
        case DOUBLE_FLAME:
            effect<BorderFlashEffect>(0, CANDLE_FIRE);
            animate("Attack");
            lunge();
            attack(DOUBLE_FLAME, FIRE);
            break;
        case STOKE:
            effect<InflameEffect>(0.5f, *this);
            gainBlock(12);
            gain<StrengthPower>(STRENGTH);
            break;
        case SCORCH:
            animate("Attack");
            effect<FireballEffect>(0.5f, hitbox.cX, hitbox.cY, player()->hitbox.cX, player()->hitbox.cY);
            attack(SCORCH, FIRE);
            queueLast<MakeTempCardInDiscardAction>(newBurn(hasStormed), int(BURNS));
            break;
        default:
            animate("Storm");
            effect<ScreenOnFireEffect>(1);
            attack(FIRESTORM, FIRE);
            queueLast<BurnIncreaseAction>();
            hasStormed = true;
        }
        queueLast<ChangeStateAction>(this, moveId == SOUL_FLAMES || moveId == FIRESTORM ? "Deactivate"
                                                                                        : "Activate Orb");
        rollNextMove();
    }

    void soulFlames() {
        animate("Storm");
        for (size_t count = orbs.size(); count > 0; --count) {
            effect<GhostIgniteEffect>(0.05f, player()->hitbox.cX + scaled(around(120)),
                                      player()->hitbox.cY + scaled(around(120)));
            sound(igniteSound(), 0.3f);
            hit(SOUL_FLAMES, BLUNT_HEAVY, true);
        }
    }

    void switchState(std::string_view key) override {
        if (key == "Activate") {
            if (isInBossRoom()) startPreloadedMusic();
            for (DezavurizOrb& orb : orbs) orb.activate();
            litOrbs = orbs.size();
            body.targetSpeed = 120;
        } else if (key == "Activate Orb" && litOrbs < orbs.size()) {
            orbs[litOrbs++].activate();
            if (litOrbs == orbs.size()) chooseMove(FIRESTORM);
        } else if (key == "Deactivate") {
            for (DezavurizOrb& orb : orbs) orb.deactivate();
            for (int count = 0; count < 2; ++count)
                Services::sound->playWithPitchVariation("CARD_EXHAUST", 0.2f);
            litOrbs = 0;
        }
    }

    void updateMonster() override {
        MonsterOf::updateMonster();
        body.update();
        for (size_t i = 0; i < orbs.size(); ++i) orbs[i].update(placeOf(WICKS[i]));
    }

    void draw(SpriteBatch& batch) override {
        batch.setTint(tint.color);
        body.render(batch, drawX + animOffsetX, drawY + animOffsetY);
        MonsterOf::draw(batch);
    }

    void perish() override {
        for (DezavurizOrb& orb : orbs) orb.hide();
        perishAsBoss("GHOST", "GHOST_GUARDIAN");
    }

    DezavurizBody body;
    std::vector<DezavurizOrb> orbs;
    size_t litOrbs = 0;
    bool hasStormed = false;
};

} // namespace

MonsterList vadidovaDezavuriz() { return monstersOf<Dezavuriz>(); }

} // namespace quillmarn
