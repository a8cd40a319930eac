#pragma once
// Plays a skeleton's animations: one at a time on each track, blended where one follows another.
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace platform {

struct Animation;
struct SkeletonData;
class Skeleton;

// A moment that an animation names, such as a blink.
struct Event {
    std::string name;
    float time = 0;
};

// Told from AnimationState::update. May start animations and add or remove listeners.
class AnimationStateListener {
public:
    virtual ~AnimationStateListener() = default;
    virtual void event(int /*track*/, const Event& /*event*/) {}
    virtual void complete(int /*track*/, int /*loopCount*/) {}
    virtual void start(int /*track*/) {}
    virtual void end(int /*track*/) {}
};

// How long it takes to blend from one animation into another.
class AnimationStateData {
public:
    explicit AnimationStateData(std::shared_ptr<const SkeletonData> skeletonData);

    void setDefaultMix(float seconds) { defaultMix = seconds; }
    void setMix(const std::string& from, const std::string& to, float seconds);

private:
    friend class AnimationState;

    std::shared_ptr<const SkeletonData> skeletonData;
    std::map<std::pair<const Animation*, const Animation*>, float> mixes;
    float defaultMix = 0.1f; // short enough not to be seen, long enough that no figure jumps
};

// An animation that plays or waits on a track.
struct TrackEntry {
    float time = 0;    // seconds played; runs on through the loops
    float endTime = 0; // length of the animation
    float timeScale = 1;

private:
    friend class AnimationState;

    const Animation* animation = nullptr; // none for a name the skeleton lacks
    bool loop = false;
    float delay = 0; // wait after the entry before this one
    float mixTime = 0, mixDuration = 0;
};

class AnimationState {
public:
    explicit AnimationState(const AnimationStateData& data); // kept by reference
    ~AnimationState();

    // Replaces what plays on the track and what waits there. A name that the skeleton lacks changes nothing.
    // The entry is good until the track changes.
    TrackEntry& setAnimation(int track, std::string_view name, bool loop);
    // Plays after the track's last entry has ended, or has ended its loop.
    TrackEntry& addAnimation(int track, std::string_view name, bool loop, float delay = 0);

    void setTimeScale(float scale) { timeScale = scale; }
    void addListener(std::shared_ptr<AnimationStateListener> listener);
    void removeListener(const AnimationStateListener* listener);

    void update(float delta);
    void apply(Skeleton& skeleton) const;

private:
    struct Track;

    const AnimationStateData& data;
    std::vector<Track> tracks;
    std::vector<std::shared_ptr<AnimationStateListener>> listeners;
    float timeScale = 1;
    TrackEntry missing; // handed out for names that the skeleton lacks
};

} // namespace platform
