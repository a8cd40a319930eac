#pragma once
// Plays a skeleton's animations: one at a time on each track, blended where one follows another.
#include <deque>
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

// Told at the end of AnimationState::update. May start animations and add or remove listeners.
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
    void setMix(std::string_view from, std::string_view to, float seconds);

private:
    friend class AnimationState;

    std::shared_ptr<const SkeletonData> skeletonData;
    std::map<std::pair<const Animation*, const Animation*>, float> mixes;
    float defaultMix = 0.08f; // short enough for a blow, long enough that no figure jumps
};

// An animation that plays or waits on a track.
struct TrackEntry {
    float time = 0;    // seconds played; runs on through the loops
    float endTime = 0; // length of the animation
    float timeScale = 1;

private:
    friend class AnimationState;

    const Animation* animation = nullptr;
    bool loop = false;
    float start = 0; // the `time` of the entry before it at which this one begins
};

class AnimationState {
public:
    explicit AnimationState(const AnimationStateData& data); // kept by reference

    // Replaces what plays on the track and what waits there. A name that the skeleton lacks is logged and
    // changes nothing. The entry is good until the track's next animation starts.
    TrackEntry& setAnimation(int track, std::string_view name, bool loop);
    // Plays after the track's last entry has ended, or has ended its loop.
    TrackEntry& addAnimation(int track, std::string_view name, bool loop, float delay = 0);

    // What plays on the track; an entry without effect where nothing does.
    TrackEntry& getCurrent(int track);

    void setTimeScale(float scale) { timeScale = scale; }
    void addListener(std::shared_ptr<AnimationStateListener> listener);
    void removeListener(const AnimationStateListener* listener);

    void update(float delta);
    void apply(Skeleton& skeleton);

private:
    struct News {
        enum { EVENT, COMPLETE, START, END } kind;
        int track;
        const Event* event = nullptr;
        int loops = 0;
    };

    void play(int track, const TrackEntry& next);
    void advance(int track, TrackEntry& entry, float until);
    void tellNews();

    const AnimationStateData& data;
    std::map<int, std::deque<TrackEntry>> tracks; // in front what plays, behind it what waits
    std::vector<std::shared_ptr<AnimationStateListener>> listeners;
    std::vector<News> news;
    float timeScale = 1;
    TrackEntry missing; // handed out where there is nothing to play

    // A new animation fades in over the pose in which the last one was left.
    std::vector<float> leftPose;
    float mixTime = 0, mixDuration = 0;
};

} // namespace platform
