#include "game/content/acts/Scenes.h"

#include <cmath>

#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Services.h"
#include "game/base/drawing/Haze.h"
#include "game/base/drawing/screenTools.h"
#include "game/content/vfx/SceneEffects.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/rooms/QuietRooms.h"
#include "game/run/scenes/AbstractScene.h"

namespace quillmarn {

namespace {

using Effects = std::vector<Ref<AbstractGameEffect>>;

// Updates the effects, and tells whether one more may join them.
bool updateUpTo(Effects& list, size_t most) {
    updateEffects(list);
    return list.size() < most && !Settings::disableParticles;
}

// ---- the Stair Hall

const SceneRow STAIR_HALL{
    .folder = "bottomScene",
    .ambience = "AMBIANCE_BOTTOM",
    .walls = {{"stair-hall", {{120, 300}, {1038, 450}}, {{250, 330}, {620, 440}}},
              {"lodgers-landing", {{420, 450}, {1560, 520}}, {{300, 500}, {860, 520}, {1900, 520}}},
              {"washing-gallery", {{890, 540}}, {{330, 480}}}},
    .bossWall = {"great-landing"},
    .tints = {{1, 1, 1, 1}, {1, 0.88f, 0.8f, 1}, {0.76f, 0.92f, 1, 1}, {0.86f, 1, 0.84f, 1}},
    .lampLight = {1, 0.5f, 0.16f, 0.5f},
    .bossLight = {1, 0.36f, 0.16f, 1},
    .lamps = {{{420, 280}, {1840, 266}}, {{560, 270}}, {{400, 266}, {900, 270}}},
    .hanging = {"portrait", "cuckoo", "keys", "mirror"},
    .standing = {"clock", "hatstand", "umbrellas", "chair", "mop", "trunk", "fern"}};

class TheBottomScene final : public AbstractScene {
public:
    TheBottomScene() : AbstractScene(STAIR_HALL) {}

    void randomizeScene() override {
        using enum InteractableTorchEffect::TorchSize;
        AbstractScene::randomizeScene();
        const bool green = MathUtils::randomBool();
        torches.clear();
        for (const SceneRow::Point spot : wall->torches) {
            const auto [x, y] = onWall(spot);
            const auto size = anyOf({S, M, M, L});
            if (!isBehindClimber(x, spot) && !isAmongEnemies(x) && MathUtils::randomChance(0.5f))
                torches.push_back(make<InteractableTorchEffect>(size, x, y, green && size == M));
        }
    }

private:
    // Whether a torch at this place would seem to burn on the climber's head.
    static bool isBehindClimber(float x, SceneRow::Point spot) {
        return spot.y > 400 && std::abs(x - onScreenX(0.25f) + scaled(50)) < scaled(150);
    }

    // Whether a torch at this place would burn among the signs of what the enemies plan.
    static bool isAmongEnemies(float x) {
        const float fromTheirMiddle = x - onScreenX(0.75f);
        return fromTheirMiddle > scaled(-600) && fromTheirMiddle < scaled(300);
    }

    void updateAir() override {
        if (updateUpTo(fog, 50)) fog.push_back(make<BottomFogEffect>());
        if (updateUpTo(dust, 96)) dust.push_back(make<DustEffect>());
        for (const auto& torch : torches) torch->update();
    }
    void renderAir(SpriteBatch& batch, Depth depth) override {
        switch (depth) {
        case Depth::BEHIND_WALL:
            Haze::paint(batch, Haze::Kind::FOG, [&] { renderEffects(batch, fog, false); });
            return showBehindWall(batch);
        case Depth::ON_WALL:
            if (torches.empty()) return;
            for (const auto& torch : torches) torch->render(batch);
            Haze::paint(batch, Haze::Kind::LIGHT, [&] {
                for (const auto& torch : torches) torch->renderLight(batch);
            });
            for (const auto& torch : torches) torch->showLight(batch);
            return;
        case Depth::IN_FRONT: return renderEffects(batch, dust, false);
        }
    }

    Effects fog, dust;
    std::vector<Ref<InteractableTorchEffect>> torches;
};

// ---- the acts that have one kind of thing in the air

class OpenAirScene : public AbstractScene {
protected:
    using AbstractScene::AbstractScene;
    void renderAir(SpriteBatch& batch, Depth depth) final {
        if (depth == Depth::ON_WALL) renderEffects(batch, air, false);
    }

    Effects air;
};

const SceneRow DROWNED_MARKET{
    .folder = "durArivScene",
    .ambience = "AMBIANCE_CITY",
    .walls = {{"drowned-market", {{80, 560}, {772, 540}, {1450, 540}}},
              {"toll-bridge", {{330, 420}, {1790, 520}}},
              {"fish-hall", {{380, 560}, {920, 560}, {1460, 560}}}},
    .bossWall = {"auction-room"},
    .tints = {{1, 1, 1, 1}, {0.8f, 0.86f, 1, 1}, {1, 0.94f, 0.76f, 1}, {1, 0.8f, 0.86f, 1}},
    .lampLight = {1, 0.36f, 0.45f, 0.45f},
    .bossLight = {1, 0.3f, 0.5f, 1},
    .lamps = {{{770, 270}, {1850, 276}}, {{230, 290}, {770, 264}}, {{430, 270}, {770, 266}, {1850, 280}}},
    .hanging = {"lifebelt", "fish", "keys", "cuckoo"},
    .standing = {"crates", "barrel", "oars", "umbrellas", "trunk", "mop"}};

class DurArivScene final : public OpenAirScene {
public:
    DurArivScene() : OpenAirScene(DROWNED_MARKET) {}

    void randomizeScene() override {
        AbstractScene::randomizeScene();
        areFliesBlue = MathUtils::randomBool();
        air.clear();
    }

private:
    void updateAir() override {
        if (updateUpTo(air, 9) && MathUtils::randomChance(0.1f))
            air.push_back(make<FireFlyEffect>(
                areFliesBlue ? Color{between(0.1f, 0.2f), between(0.6f, 0.8f), between(0.8f, 1), 1}
                             : Color{between(0.8f, 1), between(0.5f, 0.8f), between(0.3f, 0.5f), 1}));
        untilDustFalls -= frameTime();
        if (untilDustFalls > 0 || Settings::disableParticles) return;
        untilDustFalls = between(0.5f, 60);
        for (int falls = anyOf({1, 2, 3, 3, 3}); falls > 0; --falls) queueEffect(make<CeilingDustEffect>());
        Services::sound->play(anyOf({"CEILING_DUST_1", "CEILING_DUST_2", "CEILING_DUST_3"}));
    }

    bool areFliesBlue = false;
    float untilDustFalls = between(0.5f, 60);
};

const SceneRow ROOT_LOFTS{
    .folder = "verOvidevScene",
    .ambience = "AMBIANCE_BEYOND",
    .walls = {{"root-lofts", {{400, 400}, {1612, 520}}},
              {"dormer-attic", {{640, 500}, {1680, 500}}},
              {"root-larder"}},
    .bossWall = {"taproot"},
    .tints = {{1, 1, 1, 1}, {1, 0.86f, 0.74f, 1}, {0.76f, 0.94f, 1, 1}, {0.9f, 0.82f, 0.96f, 1}},
    .lampLight = {0, 0, 0, 0}, // none: sacks hang here, not lamps
    .bossLight = {1, 0.72f, 0.25f, 1},
    .lamps = {{{700, 270}, {1000, 260}}, {{160, 300}, {860, 262}}, {{620, 290}, {790, 260}, {1800, 270}}},
    .hanging = {"onions", "portrait", "mirror"},
    .standing = {"horse", "dummy", "cage", "trunk", "chair", "clock", "crates"}};

class VerOvidevScene final : public OpenAirScene {
public:
    VerOvidevScene() : OpenAirScene(ROOT_LOFTS) {}

private:
    void updateAir() override {
        if (updateUpTo(air, 96)) air.push_back(make<DustEffect>(Color{1.4f, 1.3f, 0.9f, 1}));
    }
};

const SceneRow LAST_LANDING{.folder = "duvAvuvirScene",
                            .walls = {{"last-landing", {{130, 640}, {1790, 620}}},
                                      {"stokehold", {{645, 500}, {1275, 520}}},
                                      {"wheelhouse"}},
                            .bossWall = {"boiler-room"},
                            .tints = {{1, 1, 1, 1}, {0.86f, 0.94f, 1, 1}},
                            .lampLight = {0.4f, 0.5f, 1, 0.3f},
                            .bossLight = {1, 0.28f, 0.12f, 1},
                            .lamps = {{{640, 270}, {960, 256}}, {{680, 262}, {1780, 300}}},
                            .hanging = {"keys", "gauges"},
                            .standing = {"coal", "radiator", "barrel", "mop", "chair"}};

class DuvAvuvirScene final : public OpenAirScene {
public:
    DuvAvuvirScene() : OpenAirScene(LAST_LANDING) {}

private:
    void updateAir() override {
        if (!updateUpTo(air, 72) || AbstractDungeon::currentRoom<TrueVictoryRoom>()) return;
        if (MathUtils::randomChance(0.2f))
            air.push_back(make<ShinySparkleEffect>());
        else
            air.push_back(make<WobblyCircleEffect>());
    }
};

} // namespace

std::unique_ptr<AbstractScene> makeTheBottomScene() { return std::make_unique<TheBottomScene>(); }
std::unique_ptr<AbstractScene> makeDurArivScene() { return std::make_unique<DurArivScene>(); }
std::unique_ptr<AbstractScene> makeVerOvidevScene() { return std::make_unique<VerOvidevScene>(); }
std::unique_ptr<AbstractScene> makeDuvAvuvirScene() { return std::make_unique<DuvAvuvirScene>(); }

} // namespace quillmarn
