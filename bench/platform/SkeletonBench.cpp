#include "engine/graphics/Texture.h"
#include "engine/graphics/g2d/PolygonSpriteBatch.h"
#include "platform/skeleton/AnimationState.h"
#include "platform/skeleton/Skeleton.h"
#include "platform/skeleton/SkeletonData.h"
#include "platform/skeleton/SkeletonMeshRenderer.h"
#include "support/DrawingTest.h"

#include <benchmark/benchmark.h>

#include <cmath>

namespace {

// Only counts what would be drawn, so that no driver's time is measured.
struct SilentGL : support::RecordingGL {
    void glDrawElements(int, int, int, const void*) override { ++drawn; }
    int drawn = 0;
};

// As rich as the richest of our creatures: 30 bones, five of seven channels in motion.
std::shared_ptr<const platform::SkeletonData> makeFigure(const std::shared_ptr<engine::Texture>& texture) {
    auto data = std::make_shared<platform::SkeletonData>();
    platform::Animation idle{"idle", 4, {}, {}};
    for (int bone = 0; bone < 30; ++bone) {
        data->joints.push_back({"bone", bone - 1, {texture, 0, 0, 1, 1, -10, -10, 10, 10}});
        data->drawingOrder.push_back(bone);
        data->restPose.insert(data->restPose.end(), {0, 10, 0, 1, 1, 0, 1});
        for (int channel = 0; channel < 5; ++channel) {
            platform::Curve curve{size_t(bone * platform::CHANNELS + channel), {}};
            for (int key = 0; key <= 32; ++key) {
                curve.keys.push_back(float(key) / 8);
                curve.keys.push_back(1 + 0.1f * std::sin(float(key + bone)));
            }
            idle.curves.push_back(std::move(curve));
        }
    }
    data->animations.push_back(std::move(idle));
    return data;
}

void poseAndDrawFigure(benchmark::State& state) {
    SilentGL gl;
    support::MemoryFiles files;
    support::StillGraphics graphics;
    engine::Engine::gl = &gl;
    engine::Engine::files = &files;
    engine::Engine::graphics = &graphics;
    files.contents["shaders/spritebatch.vs"] = files.contents["shaders/spritebatch.fs"] = "";
    files.contents["dot.png"] = support::ktx(1, 1, 4, "\xff\xff\xff\xff");
    {
        engine::PolygonSpriteBatch batch;
        const auto data = makeFigure(std::make_shared<engine::Texture>("dot.png"));
        platform::Skeleton skeleton(data);
        platform::AnimationStateData stateData(data);
        platform::AnimationState animation(stateData);
        animation.setAnimation(0, "idle", true);
        for (auto _ : state) {
            animation.update(1 / 60.0f);
            animation.apply(skeleton);
            skeleton.updateWorldTransform();
            batch.begin();
            platform::SkeletonMeshRenderer().draw(batch, skeleton);
            batch.end();
            gl.calls.clear();
        }
        state.counters["draws"] = benchmark::Counter(gl.drawn, benchmark::Counter::kAvgIterations);
    }
    engine::Engine::gl = nullptr;
}
BENCHMARK(poseAndDrawFigure);

} // namespace
