// The volumes as the player left them.
#include "engine/math/MathUtils.h"
#include "game/base/audio/MusicMaster.h"
#include "game/base/audio/SoundMaster.h"
#include "game/base/core/Options.h"
#include "game/base/prefs/Prefs.h"

namespace quillmarn {

static float stored(std::string_view name) {
    const float volume = Settings::soundPrefs->readFloatOr(name, 0.5f);
    return std::isnan(volume) ? 0.5f : engine::MathUtils::clampFloat(volume, 0, 1);
}

void SoundMaster::reloadVolumeFromPrefs() { Settings::soundVolume = stored("Sound Volume"); }

void MusicMaster::reloadVolumesFromPrefs() {
    Settings::masterVolume = stored("Master Volume");
    Settings::musicVolume = stored("Music Volume");
}

} // namespace quillmarn
