#include "game/run/vfx/Emitter.h"

#include "game/base/drawing/screenTools.h"

namespace quillmarn {

Emitter::Emitter(Beats beats, std::function<void(int)> emit)
    : beats(beats), emit(std::move(emit)), untilNext(beats.after) {}

void Emitter::update() {
    untilNext -= frameTime();
    if (untilNext > 0) return;
    untilNext += beats.every;
    if (beat < beats.times) emit(beat++);
    done = beat >= beats.times;
}

} // namespace quillmarn
