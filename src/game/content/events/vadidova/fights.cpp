// Events of the Stair Hall that take place in the room itself, and may end in a fight.
#include "game/base/core/RunFlags.h"
#include "game/base/drawing/ImageMaster.h"
#include "game/content/events/EventOf.h"
#include "game/run/vfx/combat/CreatureEffects.h"

namespace quillmarn {

namespace {

struct DeadAdventurer final : EventOf<DeadAdventurer> {
    static constexpr EventRow row{.id = "Dead Adventurer"};
    static constexpr const char* ELITES[] = {"3 Sentries", "Gremlin Nob", "Lagavulin Event"};
    static constexpr Scaled FIRST_RISK{25, {15, 35}};
    static constexpr int PURSE = 30;
    enum Find { GOLD, NOTHING, RELIC }; // in the order of their texts

    static bool mayCome() { return Dungeon::floorNum >= 7; }
    void begin() override {
        chance().shuffle(finds, Random::ShuffleSeed::WHOLE);
        elite = chance().random(0, 2);
        say(text(0) + " NL " + text(1 + elite) + " " + text(4));
        offerSearch();
    }

    void offerSearch() {
        const int risk = FIRST_RISK + 25 * searches;
        offer(option(searches == 0 ? 0 : 1, {{"chance", risk}}),
              [=, this] { chance().random(0, 99) < risk ? beCaught() : search(); });
        offer(phrase(Phrase::LEAVE), [this] { conclude(searchesText(), 10); });
    }

    void search() {
        const Find find = finds[searches++];
        if (find == GOLD) {
            EffectHelper::spawnGoldGainEffects(player(), PURSE, x, y);
            gainGoldQuietly({PURSE});
        } else if (find == RELIC) {
            obtainRelicAt(randomRelic(), x, y);
        }
        say(text(6 + find));
        if (searches < int(finds.size())) return offerSearch();
        recordOutcome(searchesText());
        offerProceed(text(6 + find) + " NL " + text(9));
    }

    void beCaught() {
        room().addGoldReward(Settings::isDailyRun ? chance().random(30) : chance().random(25, 35));
        room().countsAsElite = true;
        meet(ELITES[elite]);
        say(text(5));
        offer(phrase(Phrase::FIGHT), [this] {
            for (Find left : std::span(finds).subspan(searches++)) {
                if (left == GOLD) room().addGoldReward(PURSE);
                if (left == RELIC) room().addRelicReward(Dungeon::rollRelicTier());
            }
            recordOutcome(searchesText());
            beginEventCombat();
        });
    }

    std::string searchesText() const { return "Searched '" + std::to_string(searches) + "' times"; }

    void render(SpriteBatch& batch) override {
        batch.setTint(Color::WHITE);
        drawCentered(batch, body, x, y, Settings::scale);
    }

    const TextureRef body = ImageMaster::loadImage("images/npcs/nopants.png");
    const float x = 800 * Settings::xScale, y = Dungeon::floorY();
    std::vector<Find> finds{GOLD, NOTHING, RELIC};
    int elite = 0, searches = 0;
};

struct Mushrooms final : EventOf<Mushrooms> {
    static constexpr EventRow row{.id = "Mushrooms"};
    static bool mayCome() { return Dungeon::floorNum >= 7; }
    void begin() override {
        // The picture stands on the room's floor, whatever the shape of the screen.
        setEventImage("images/events/bgShrooms.png", onScreenX(0.5f) - scaled(960),
                      Dungeon::floorY() - scaled(340));
        offer(option(0), [this] {
            meet("The Mushroom Lair");
            recordOutcome("Fought Mushrooms");
            say(text(1));
            offer(phrase(Phrase::FIGHT), [this] {
                room().addGoldReward(Settings::isDailyRun ? chance().random(25) : chance().random(20, 30));
                room().addGivenRelicReward(relicOrCirclet("Odd Mushroom"));
                beginEventCombat();
            });
        });
        const Healing healing{toInt(percentOfMaxHp(25))};
        offer(option(1, {{"hp", healing}}).showsCard("Parasite"), [=, this] {
            heal(healing), obtainCard("Parasite");
            conclude("Healed and dodged fight", 2);
        });
    }

    void render(SpriteBatch& batch) override {
        AbstractEvent::render(batch); // leaves its tint for what stands in front
        batch.drawTextureRect(foreground, onScreenX(1) - scaled(1920), 0, scaled(1920), scaled(1080));
    }

    const TextureRef foreground = ImageMaster::loadImage("images/events/fgShrooms.png");
};

} // namespace

EventList hallFights() { return eventsOf<DeadAdventurer, Mushrooms>(); }

} // namespace quillmarn
