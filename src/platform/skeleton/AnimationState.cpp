#include "platform/skeleton/AnimationState.h"

#include "platform/skeleton/Skeleton.h"
#include "platform/skeleton/SkeletonData.h"

#include <algorithm>
#include <cmath>

namespace platform {

AnimationStateData::AnimationStateData(std::shared_ptr<const SkeletonData> newSkeletonData)
    : skeletonData(std::move(newSkeletonData)) {}

void AnimationStateData::setMix(std::string_view from, std::string_view to, float seconds) {
    const Animation *first = skeletonData->findAnimation(from), *second = skeletonData->findAnimation(to);
    if (first && second) mixes[{first, second}] = seconds;
}

AnimationState::AnimationState(const AnimationStateData& newData) : data(newData) {}

TrackEntry& AnimationState::setAnimation(int track, std::string_view name, bool loop) {
    const Animation* animation = data.skeletonData->findAnimation(name);
    if (!animation) return missing = {};
    TrackEntry entry;
    entry.animation = animation;
    entry.endTime = animation->length;
    entry.loop = loop;
    std::deque<TrackEntry>& queue = tracks[track];
    if (queue.size() > 1) queue.erase(queue.begin() + 1, queue.end());
    play(track, entry);
    return queue.front();
}

TrackEntry& AnimationState::addAnimation(int track, std::string_view name, bool loop, float delay) {
    const Animation* animation = data.skeletonData->findAnimation(name);
    if (!animation) return missing = {};
    std::deque<TrackEntry>& queue = tracks[track];
    if (queue.empty()) return setAnimation(track, name, loop);
    const TrackEntry& last = queue.back();
    TrackEntry entry;
    entry.animation = animation;
    entry.endTime = animation->length;
    entry.loop = loop;
    entry.start = delay + last.endTime * (last.loop ? std::floor(last.time / last.endTime) + 1 : 1);
    return queue.emplace_back(entry);
}

TrackEntry& AnimationState::getCurrent(int track) {
    const auto queue = tracks.find(track);
    return queue == tracks.end() || queue->second.empty() ? missing = {} : queue->second.front();
}

// Puts the entry in place of the one that plays.
void AnimationState::play(int track, const TrackEntry& next) {
    std::deque<TrackEntry>& queue = tracks[track];
    if (!queue.empty()) {
        const auto mix = data.mixes.find({queue.front().animation, next.animation});
        mixDuration = mix == data.mixes.end() ? data.defaultMix : mix->second;
        mixTime = 0;
        leftPose.clear();
        queue.pop_front();
        news.push_back({News::END, track});
    }
    queue.push_front(next);
    news.push_back({News::START, track});
}

void AnimationState::addListener(std::shared_ptr<AnimationStateListener> listener) {
    listeners.push_back(std::move(listener));
}

void AnimationState::removeListener(const AnimationStateListener* listener) {
    std::erase_if(listeners, [&](const auto& held) { return held.get() == listener; });
}

void AnimationState::update(float delta) {
    delta *= timeScale;
    mixTime += delta;
    for (auto& [track, queue] : tracks) {
        float left = delta;
        while (!queue.empty()) {
            TrackEntry& entry = queue.front();
            const float until = entry.time + left * entry.timeScale;
            if (queue.size() < 2 || until < queue[1].start) {
                advance(track, entry, until);
                break;
            }
            const float change = std::max(entry.time, queue[1].start);
            advance(track, entry, change);
            left = entry.timeScale > 0 ? (until - change) / entry.timeScale : 0;
            const TrackEntry next = queue[1];
            queue.erase(queue.begin() + 1);
            play(track, next);
        }
    }
    tellNews();
}

// Moves the entry on, and notes the events and the ends of loops that it passes.
void AnimationState::advance(int track, TrackEntry& entry, float until) {
    const float from = std::exchange(entry.time, until);
    if (until <= from) return;
    const float length = entry.endTime;
    const int last = entry.loop ? int(until / length) : 0;
    // After a long pause only the last loop counts.
    for (int loop = std::max(entry.loop ? int(from / length) : 0, last - 1); loop <= last; ++loop) {
        const float begin = float(loop) * length;
        for (const Event& event : entry.animation->events)
            if (begin + event.time >= from && begin + event.time < until)
                news.push_back({News::EVENT, track, &event});
        if (begin + length > from && begin + length <= until)
            news.push_back({News::COMPLETE, track, nullptr, loop + 1});
    }
}

void AnimationState::tellNews() {
    if (news.empty()) return;
    const std::vector<News> told = std::exchange(news, {});
    const auto audience = listeners;
    for (const News& item : told)
        for (const auto& listener : audience) switch (item.kind) {
            case News::EVENT: listener->event(item.track, *item.event); break;
            case News::COMPLETE: listener->complete(item.track, item.loops); break;
            case News::START: listener->start(item.track); break;
            case News::END: listener->end(item.track); break;
            }
}

void AnimationState::apply(Skeleton& skeleton) {
    const bool mixing = mixTime < mixDuration;
    if (mixing && leftPose.empty()) leftPose = skeleton.pose;
    skeleton.pose = data.skeletonData->restPose;
    for (const auto& [track, queue] : tracks) {
        const TrackEntry& entry = queue.front();
        entry.animation->apply(skeleton.pose, entry.loop ? std::fmod(entry.time, entry.endTime) : entry.time);
    }
    if (!mixing) return;
    const float share = mixTime / mixDuration, weight = share * share * (3 - 2 * share);
    for (size_t i = 0; i < leftPose.size(); ++i) {
        float way = leftPose[i] - skeleton.pose[i];
        if (i % CHANNELS == TURN) way = std::remainder(way, 360.f); // by the shorter way round
        skeleton.pose[i] += way * (1 - weight);
    }
}

} // namespace platform
