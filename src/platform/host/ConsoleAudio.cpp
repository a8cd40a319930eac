#include "platform/host/ConsoleAudio.h"

#include "compat/LogManager.h"
#include "engine/FileHandle.h"
#include "platform/host/ImaWav.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <fcntl.h>
#include <stb_vorbis.h>
#include <unistd.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

using namespace std::chrono_literals;

namespace platform {

static const compat::Logger logger = compat::LogManager::obtainLogger();

// What we ask of the audio library: the sound as it lies in the bundle, not reworked even for headphones.
// What gets too loud is held back, not cut off.
static constexpr ALCint WISHES[] = {ALC_FORMAT_CHANNELS_SOFT,
                                    ALC_STEREO_SOFT,
                                    ALC_FORMAT_TYPE_SOFT,
                                    ALC_FLOAT_SOFT,
                                    ALC_FREQUENCY,
                                    44100,
                                    ALC_HRTF_SOFT,
                                    ALC_FALSE,
                                    ALC_OUTPUT_LIMITER_SOFT,
                                    ALC_TRUE,
                                    0};

// The library gives each ear only this share of a sound of one channel, as effects are, but all of the music.
// The listener's gain makes up for it, so music is lowered by as much.
static constexpr float SHARE_OF_ONE_CHANNEL = 0.5956f;

// The audio library has one error flag for all threads, so failures are told by what a call left undone,
// never by the flag.

class ConsoleMusic;

class AudioOutput {
public:
    explicit AudioOutput(ConsoleAudio::Listener listener);
    void close();

    int64_t start(ALuint buffer, float volume, bool looping);
    void stop(int64_t id);
    void setVolume(int64_t id, float volume);
    void stopAll(ALuint buffer);
    void takeOver(ALuint source, std::span<const ALuint> blocks); // lets disposed music run out unheard

    ALCdevice* device;
    std::mutex musicLock; // for the list and for what the tracks in it decode
    std::vector<ConsoleMusic*> music;

private:
    struct Instance {
        int64_t id;
        ALuint source, buffer;
        std::vector<ALuint> blocks = {}; // deleted together with the source
    };
    template <class Test> void release(Test&& test) {
        std::erase_if(instances, [&](const Instance& instance) {
            if (!test(instance)) return false;
            alSourceStop(instance.source);
            alDeleteSources(1, &instance.source);
            alDeleteBuffers(static_cast<ALsizei>(instance.blocks.size()), instance.blocks.data());
            return true;
        });
    }
    void runOutUnheard(Instance& instance);

    void listen(const std::stop_token& stop, const ConsoleAudio::Listener& listener);
    void stream(const std::stop_token& stop);
    bool isConnected() const;

    std::vector<Instance> instances;
    int64_t lastId = 0;
    ALCcontext* context = nullptr;
    std::jthread listening, streaming;
};

class ConsoleSound final : public engine::Sound {
public:
    ConsoleSound(std::shared_ptr<AudioOutput> output, const engine::FileHandle& file);
    ~ConsoleSound() override {
        output->stopAll(buffer);
        alDeleteBuffers(1, &buffer);
    }

    int64_t play(float volume) override { return output->start(buffer, volume, false); }
    int64_t play(float volume, float /*pitch*/, float /*pan*/) override { return play(volume); }
    int64_t loop(float volume) override { return output->start(buffer, volume, true); }
    void stop(int64_t id) override { output->stop(id); }
    void setVolume(int64_t id, float volume) override { output->setVolume(id, volume); }

private:
    std::shared_ptr<AudioOutput> output;
    ALuint buffer = 0; // without one a sound plays as silence
};

class ConsoleMusic final : public engine::Music {
public:
    ConsoleMusic(std::shared_ptr<AudioOutput> output, const engine::FileHandle& file);
    ~ConsoleMusic() override { dispose(); }

    void play() override;
    bool isPlaying() const override { return playing; }
    void setLooping(bool value) override { looping = value; }
    void setVolume(float value) override {
        volume = value;
        alSourcef(source, AL_GAIN, SHARE_OF_ONE_CHANNEL * std::max(0.0f, value));
    }
    float getVolume() const override { return volume; }
    void dispose() override;

    void refill(); // hands on the next blocks in place of those that were heard

private:
    bool decodeInto(ALuint buffer);

    std::shared_ptr<AudioOutput> output;
    std::string bytes;
    stb_vorbis* decoder = nullptr;
    ALuint source = 0;
    std::array<ALuint, 4> buffers{};
    float volume = 1;
    std::atomic<bool> playing = false, looping = false;
};

// The libraries below tell at length where they looked for a device; we say in a line that there is none.
static ALCdevice* openDevice() {
    const int errors = dup(STDERR_FILENO), nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    dup2(nowhere, STDERR_FILENO);
    ALCdevice* const device = alcOpenDevice(nullptr);
    dup2(errors, STDERR_FILENO);
    close(errors);
    close(nowhere);
    return device;
}

AudioOutput::AudioOutput(ConsoleAudio::Listener listener) {
    device = listener ? nullptr : openDevice();
    if (!device) {
        if (!listener) {
            logger.logWarning("No sound device: the game runs silently.");
            listener = [](std::span<const float>) {};
        }
        device = alcLoopbackOpenDeviceSOFT(nullptr);
    }
    context = alcCreateContext(device, WISHES);
    alcMakeContextCurrent(context);
    // While the device is gone sounds shall wait, not end; older libraries cannot do that.
    if (const ALenum ends = alGetEnumValue("AL_STOP_SOURCES_ON_DISCONNECT_SOFT"); ends > 0) alDisable(ends);
    if (listener) {
        listening = std::jthread([this, listener](const std::stop_token& stop) { listen(stop, listener); });
    }
    streaming = std::jthread([this](const std::stop_token& stop) { stream(stop); });
}

void AudioOutput::close() {
    streaming = {};
    for (ConsoleMusic* track : std::vector(music)) track->dispose();
    release([](const Instance&) { return true; });
    listening = {};
    alcMakeContextCurrent(nullptr); // later calls of sounds and music find no context and do nothing
    alcDestroyContext(context);
    alcCloseDevice(device);
}

void AudioOutput::listen(const std::stop_token& stop, const ConsoleAudio::Listener& listener) {
    std::array<float, 2 * 441> samples;
    for (auto next = std::chrono::steady_clock::now(); !stop.stop_requested(); next += 10ms) {
        std::this_thread::sleep_until(next);
        alcRenderSamplesSOFT(device, samples.data(), samples.size() / 2);
        listener(samples);
    }
}

// Keeps the music going. When the sound server restarts the device is lost; newer libraries can reopen it.
// A restart of PipeWire they do not notice, and the game stays silent: reopening the device before all of
// PipeWire is back could hang for good.
void AudioOutput::stream(const std::stop_token& stop) {
    using Reopen = ALCboolean (*)(ALCdevice*, const ALCchar*, const ALCint*);
    const auto reopen = reinterpret_cast<Reopen>(alcGetProcAddress(device, "alcReopenDeviceSOFT"));
    for (int round = 0; !stop.stop_requested(); round++) {
        if (isConnected()) {
            const std::lock_guard lock(musicLock);
            for (ConsoleMusic* track : music) track->refill();
        } else if (reopen && round % 100 == 0) {
            reopen(device, nullptr, WISHES);
        }
        std::this_thread::sleep_for(10ms);
    }
}

bool AudioOutput::isConnected() const {
    ALCint is = ALC_TRUE;
    alcGetIntegerv(device, ALC_CONNECTED, 1, &is);
    return is;
}

int64_t AudioOutput::start(ALuint buffer, float volume, bool looping) {
    release([](const Instance& instance) {
        ALint state = 0;
        alGetSourcei(instance.source, AL_SOURCE_STATE, &state);
        return state != AL_PLAYING;
    });
    // Copies that begin together are heard as one sound, as loud as the loudest.
    const auto isTwin = [&](const Instance& instance) {
        if (looping || instance.buffer != buffer) return false;
        ALfloat seconds = 0;
        alGetSourcef(instance.source, AL_SEC_OFFSET, &seconds);
        return seconds < 0.03f;
    };
    if (const auto twin = std::ranges::find_if(instances, isTwin); twin != instances.end()) {
        ALfloat loudness = 0;
        alGetSourcef(twin->source, AL_GAIN, &loudness);
        alSourcef(twin->source, AL_GAIN, std::max(loudness, volume));
        return ++lastId;
    }
    // Sounds missed while the device is gone must not all be heard when it is back.
    if (!looping && !isConnected()) return ++lastId;
    ALuint source = 0;
    alGenSources(1, &source);
    if (source == 0) return engine::Sound::FAILED;
    alSourcei(source, AL_BUFFER, static_cast<ALint>(buffer));
    alSourcef(source, AL_GAIN, std::max(0.0f, volume));
    alSourcei(source, AL_LOOPING, looping);
    alSourcePlay(source);
    instances.push_back({++lastId, source, buffer});
    return lastId;
}

void AudioOutput::stop(int64_t id) {
    for (Instance& instance : instances)
        if (instance.id == id) runOutUnheard(instance);
}

// Silences a sound and lets it end by itself: cut off in mid-wave it would tick.
void AudioOutput::runOutUnheard(Instance& instance) {
    instance.id = ++lastId; // an id that nobody has
    alSourcef(instance.source, AL_GAIN, 0);
    alSourcei(instance.source, AL_LOOPING, AL_FALSE);
}

void AudioOutput::takeOver(ALuint source, std::span<const ALuint> blocks) {
    runOutUnheard(
        instances.emplace_back(Instance{0, source, blocks.front(), {blocks.begin(), blocks.end()}}));
}

void AudioOutput::stopAll(ALuint buffer) {
    release([buffer](const Instance& instance) { return instance.buffer == buffer; });
}

void AudioOutput::setVolume(int64_t id, float volume) {
    for (const Instance& instance : instances) {
        if (instance.id == id) alSourcef(instance.source, AL_GAIN, std::max(0.0f, volume));
    }
}

ConsoleSound::ConsoleSound(std::shared_ptr<AudioOutput> output, const engine::FileHandle& file)
    : output(std::move(output)) {
    const std::string bytes = file.readBytes().value_or("");
    const auto wav = ImaWav::read(bytes);
    if (!wav) {
        logger.logWarning("No such sound: " + file.path());
        return;
    }
    alGenBuffers(1, &buffer);
    const std::vector<int16_t> samples = wav->decode(); // older libraries lose a sample of each block
    alBufferData(buffer, wav->channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, samples.data(),
                 static_cast<ALsizei>(samples.size() * sizeof(int16_t)), wav->sampleRate);
}

ConsoleMusic::ConsoleMusic(std::shared_ptr<AudioOutput> output, const engine::FileHandle& file)
    : output(std::move(output)), bytes(file.readBytes().value_or("")) {
    decoder = stb_vorbis_open_memory(reinterpret_cast<const unsigned char*>(bytes.data()),
                                     static_cast<int>(bytes.size()), nullptr, nullptr);
    if (!decoder) {
        logger.logWarning("No such music: " + file.path());
        return;
    }
    alGenSources(1, &source);
    setVolume(volume);
    alGenBuffers(buffers.size(), buffers.data());
    const std::lock_guard lock(this->output->musicLock);
    this->output->music.push_back(this);
}

void ConsoleMusic::play() {
    const std::lock_guard lock(output->musicLock);
    if (!decoder || playing) return;
    stb_vorbis_seek_start(decoder);
    alSourceRewind(source);
    alSourcei(source, AL_BUFFER, 0); // the source lets go of what it played last time
    for (const ALuint buffer : buffers) {
        if (decodeInto(buffer)) alSourceQueueBuffers(source, 1, &buffer);
    }
    alSourcePlay(source);
    playing = true;
}

void ConsoleMusic::refill() {
    if (!playing) return;
    ALint state = 0, heard = 0, queued = 0; // the state first: once stopped, every block counts as heard
    alGetSourcei(source, AL_SOURCE_STATE, &state);
    alGetSourcei(source, AL_BUFFERS_PROCESSED, &heard);
    for (; heard > 0; heard--) {
        ALuint buffer = 0;
        alSourceUnqueueBuffers(source, 1, &buffer);
        if (decodeInto(buffer)) alSourceQueueBuffers(source, 1, &buffer);
    }
    if (state == AL_PLAYING || state == AL_PAUSED) return;
    alGetSourcei(source, AL_BUFFERS_QUEUED, &queued);
    if (queued > 0) alSourcePlay(source); // the source had run dry
    playing = queued > 0;
}

bool ConsoleMusic::decodeInto(ALuint buffer) {
    const stb_vorbis_info info = stb_vorbis_get_info(decoder);
    const int channels = std::min(info.channels, 2);
    std::array<short, 11025> block; // an eighth of a second of stereo
    const auto decode = [&] {
        return stb_vorbis_get_samples_short_interleaved(decoder, channels, block.data(), block.size());
    };
    int frames = decode();
    if (frames == 0 && looping) {
        stb_vorbis_seek_start(decoder);
        frames = decode();
    }
    if (frames == 0) return false;
    alBufferData(buffer, channels == 2 ? AL_FORMAT_STEREO16 : AL_FORMAT_MONO16, block.data(),
                 static_cast<ALsizei>(frames * channels * sizeof(short)),
                 static_cast<ALsizei>(info.sample_rate));
    return true;
}

void ConsoleMusic::dispose() {
    const std::lock_guard lock(output->musicLock);
    if (!decoder) return;
    std::erase(output->music, this);
    playing = false;
    output->takeOver(std::exchange(source, 0), buffers);
    stb_vorbis_close(std::exchange(decoder, nullptr));
}

ConsoleAudio::ConsoleAudio(Listener listener) : output(std::make_shared<AudioOutput>(std::move(listener))) {
    muteInBackground(false);
}
ConsoleAudio::~ConsoleAudio() { output->close(); }

std::unique_ptr<engine::Sound> ConsoleAudio::newSound(const engine::FileHandle& file) {
    return std::make_unique<ConsoleSound>(output, file);
}
std::unique_ptr<engine::Music> ConsoleAudio::newMusic(const engine::FileHandle& file) {
    return std::make_unique<ConsoleMusic>(output, file);
}
void ConsoleAudio::muteInBackground(bool isMuted) {
    mutesInBackground = isMuted;
    alListenerf(AL_GAIN, mutesInBackground && !hasFocus ? 0 : 1 / SHARE_OF_ONE_CHANNEL);
}
void ConsoleAudio::setFocus(bool isThere) {
    hasFocus = isThere;
    muteInBackground(mutesInBackground);
}
void ConsoleAudio::pauseAudioDevice() { alcDevicePauseSOFT(output->device); }
void ConsoleAudio::resumeAudioDevice() { alcDeviceResumeSOFT(output->device); }

} // namespace platform
