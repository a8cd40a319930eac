#include "support/Windowless.h"

#include "engine/Engine.h"
#include "game/QuillmarnGame.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/core/Settings.h"
#include "game/base/input/InputHelper.h"
#include "game/base/localization/GameTips.h"
#include "game/base/localization/LocalizedStrings.h"
#include "game/base/prefs/TipTracker.h"
#include "game/run/cards/AbstractCard.h"
#include "game/run/cards/CardLibrary.h"
#include "game/run/characters/CharacterManager.h"
#include "game/run/dungeons/AbstractDungeon.h"
#include "game/run/relics/RelicLibrary.h"
#include "game/run/saveAndContinue/MetricData.h"
#include "game/run/unlock/UnlockTracker.h"
#include "platform/console/ConsoleFiles.h"
#include "support/SilentAudio.h"
#include "support/StillGraphics.h"

namespace support {

using namespace quillmarn;
using engine::Engine;

namespace {

// A pointer that points at nothing.
struct IdleInput final : engine::Input {
    int pointerX() const override { return -1; }
    int pointerY() const override { return -1; }
    int pointerDeltaX() const override { return 0; }
    int pointerDeltaY() const override { return 0; }
    bool buttonDown(int) const override { return false; }
    bool keyDown(int) const override { return false; }
    bool keyJustDown(int) const override { return false; }
    void movePointer(int, int) override {}
};

} // namespace

struct Windowless::Machine {
    platform::ConsoleFiles files;
    SilentAudio audio;
    StillGraphics clock;
    IdleInput input;
};

Windowless::Windowless(float frameLength) : machine(std::make_unique<Machine>()) {
    Engine::files = &machine->files;
    Engine::audio = &machine->audio;
    Engine::graphics = &machine->clock;
    Engine::input = &machine->input;
    machine->clock.delta = frameLength;
    InputHelper::mX = InputHelper::mY = -1; // wherever an earlier test has left the pointer
    InputHelper::isPressed = false;
    for (const auto list : {Settings::soundSwitches(), Settings::gameSwitches()})
        for (const Switch& option : list) option.value = option.isOnAtFirst;
    Settings::language = GameLanguage::ENG;
    UnlockTracker::loadPreferenceStores();
    static const bool isLoaded = [] {
        LocalizedStrings::load();
        CardLibrary::loadAllCards();
        RelicLibrary::loadAllRelics();
        return true;
    }();
    static_cast<void>(isLoaded);
    if (!TipTracker::isRetired("NO_FTUE")) TipTracker::retireEveryTip();
    QuillmarnGame::music = std::make_unique<MusicMaster>();
    QuillmarnGame::sound = std::make_unique<SoundMaster>();
    QuillmarnGame::metricData = std::make_unique<MetricData>();
    QuillmarnGame::gameTips = std::make_unique<GameTips>();
    QuillmarnGame::screenTimer = 0;
    AbstractDungeon::staticInit();
}

Windowless::~Windowless() {
    QuillmarnGame::leaveRun();
    AbstractDungeon::shutDown();
    QuillmarnGame::characterManager = nullptr;
    QuillmarnGame::music = nullptr;
    QuillmarnGame::sound = nullptr;
    Settings::isDemo = false;
    Engine::forgetServices();
}

} // namespace support
