#include "game/run/vfx/Emitter.h"

#include "game/base/drawing/screenTools.h"

namespace quillmarn {

static float pause(float least, float most) { return most > least ? between(least, most) : least; }

Emitter::Emitter(Beats beats, std::function<void(int)> emit)
    : beats(beats), emit(std::move(emit)), untilNext(beats.after) {}

void Emitter::update() {
    untilNext -= frameTime();
    if (untilNext > 0) return;
    untilNext += pause(beats.every, beats.orUpTo);
    if (beat < beats.times) emit(beat++);
    done = beat >= beats.times;
}

Fountain::Fountain(Flow flow) : flow(std::move(flow)), untilNext(this->flow.after) {
    duration = startDuration = this->flow.lasts;
}

void Fountain::update() {
    if (flow.begin) std::exchange(flow.begin, {})();
    untilNext -= frameTime();
    if (untilNext <= 0) {
        untilNext = std::max(untilNext + pause(flow.every, flow.orUpTo), 0.f);
        flow.emit(duration / startDuration);
    }
    duration -= frameTime();
    done = duration <= 0;
    if (done && flow.finish) flow.finish();
}

} // namespace quillmarn
