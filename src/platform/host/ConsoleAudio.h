#pragma once
// Sound on the default output device: effects lie in memory, music is decoded while it plays.
// Without a device everything runs as usual, only unheard.
#include "engine/Engine.h"

#include <functional>
#include <span>

namespace platform {

class AudioOutput;

class ConsoleAudio final : public engine::Audio {
public:
    // Takes what would be heard, at 44100 Hz on two channels, instead of a device.
    using Listener = std::function<void(std::span<const float> samples)>;

    explicit ConsoleAudio(Listener listener = nullptr);
    ~ConsoleAudio() override; // ends all music; sounds and music that still exist do nothing from then on

    std::unique_ptr<engine::Sound> newSound(const engine::FileHandle& file) override;
    std::unique_ptr<engine::Music> newMusic(const engine::FileHandle& file) override;

    void muteInBackground(bool isMuted) override;

    void setFocus(bool hasFocus);
    void pauseAudioDevice();
    void resumeAudioDevice();

private:
    bool hasFocus = true, mutesInBackground = false;
    std::shared_ptr<AudioOutput> output;
};

} // namespace platform
