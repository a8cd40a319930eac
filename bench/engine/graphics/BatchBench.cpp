// What it costs to draw a quad: the batch's arithmetic alone, and on a real context beside SDL's renderer.
#include "engine/FileHandle.h"
#include "engine/graphics/Pixmap.h"
#include "engine/graphics/g2d/FreeTypeFontGenerator.h"
#include "engine/graphics/g2d/SpriteBatch.h"
#include "engine/graphics/g2d/TextureRegion.h"
#include "platform/console/ConsoleFiles.h"
#include "platform/console/ConsoleGraphics.h"
#include "platform/console/ConsoleOGL20.h"
#include "platform/host/Window.h"
#include "support/RecordingGL.h"

#include <SDL.h>
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

constexpr int QUADS = 20000, SIZE = 16;

struct CountingGL : support::RecordingGL {
    void glDrawElements(int, int, int, const void*) override {}
};

// What both the batch and SDL's renderer draw: quads all over the screen, each with its rotation and colour.
struct Quad {
    float x, y, rotation;
    uint8_t red, alpha;
};
const std::vector<Quad> quads = [] {
    std::vector<Quad> list;
    for (int i = 0; i < QUADS; ++i)
        list.push_back(
            {float(i * 37 % 1900), float(i * 23 % 1060), float(i % 360), uint8_t(i), uint8_t(255 - i % 100)});
    return list;
}();

std::shared_ptr<Texture> whitePicture() {
    Pixmap image(64, 64, Format::RGBA8888);
    image.fill(Color::WHITE);
    return std::make_shared<Texture>(image);
}

void draw(SpriteBatch& batch, const TextureRegion& region) {
    for (const Quad& q : quads) {
        batch.setTint({q.red / 255.0f, 1, 1, q.alpha / 255.0f});
        batch.drawRegionTransformed(&region, q.x, q.y, SIZE / 2, SIZE / 2, SIZE, SIZE, 1, 1, q.rotation);
    }
}

struct Services {
    explicit Services(GL20& gl) : graphics(window) {
        Engine::graphics = &graphics;
        Engine::files = &files;
        Engine::gl = &gl;
    }
    ~Services() {
        Engine::graphics = nullptr;
        Engine::files = nullptr;
        Engine::gl = nullptr;
    }
    platform::Window window{"Bench"};
    platform::ConsoleGraphics graphics;
    platform::ConsoleFiles files;
};

void perQuad(benchmark::State& state) {
    state.counters["per quad"] = benchmark::Counter(
        double(state.iterations()) * QUADS, benchmark::Counter::kIsRate | benchmark::Counter::kInvert);
}

void batchArithmetic(benchmark::State& state) {
    CountingGL gl;
    const Services services(gl);
    SpriteBatch batch;
    const TextureRegion region(whitePicture());
    batch.begin();
    for (auto _ : state) draw(batch, region);
    batch.end();
    perQuad(state);
}
BENCHMARK(batchArithmetic);

// A screen of words, as rich text has them: each is measured, then drawn.
void wordsOfAFrame(benchmark::State& state) {
    CountingGL gl;
    const Services services(gl);
    SpriteBatch batch;
    BitmapFont font = FreeTypeFontGenerator(Engine::files->internalFile("font/text.ttf"))
                          .generateFont({.size = 24, .borderWidth = 2, .incremental = true});
    std::vector<std::string> words;
    for (int i = 0; i < 300; ++i) words.push_back("Vulnerable" + std::to_string(i));
    const bool isRemembered = state.range(0);
    GlyphLayout own;
    const auto layOut = [&](const std::string& word) -> const GlyphLayout& {
        return isRemembered ? font.layOut(word) : (own.setText(font, word), own);
    };
    batch.begin();
    for (auto _ : state) {
        gl.clear();
        for (const std::string& word : words) {
            const float width = layOut(word).width;
            font.drawLayout(batch, layOut(word), 960 - width, 540);
        }
    }
    batch.end();
}
BENCHMARK(wordsOfAFrame)->ArgName("remembered")->Arg(0)->Arg(1)->Unit(benchmark::kMicrosecond);

void batchOnScreen(benchmark::State& state) {
    platform::ConsoleOGL20 gl;
    const Services services(gl);
    SpriteBatch batch;
    const TextureRegion region(whitePicture());
    for (auto _ : state) {
        gl.glClear(gl::COLOR_BUFFER_BIT);
        batch.begin();
        draw(batch, region);
        batch.end();
        uint32_t pixel; // reading a pixel waits until all is drawn
        gl.glReadPixels(0, 0, 1, 1, gl::RGBA, gl::UNSIGNED_BYTE, &pixel);
    }
    perQuad(state);
}
BENCHMARK(batchOnScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

void sdlOnScreen(benchmark::State& state) {
    SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1"); // without this, naming a driver switches batching off
    SDL_Init(SDL_INIT_VIDEO);
    SDL_Window* window = SDL_CreateWindow("Bench", 0, 0, 1920, 1080, SDL_WINDOW_OPENGL);
    SDL_Renderer* renderer = SDL_CreateRenderer(window, -1, 0);
    SDL_Texture* texture =
        SDL_CreateTexture(renderer, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, 64, 64);
    SDL_UpdateTexture(texture, nullptr, std::vector<uint8_t>(64 * 64 * 4, 255).data(), 64 * 4);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    for (auto _ : state) {
        SDL_RenderClear(renderer);
        for (const Quad& q : quads) {
            SDL_SetTextureColorMod(texture, q.red, 255, 255);
            SDL_SetTextureAlphaMod(texture, q.alpha);
            const SDL_FRect place{q.x, q.y, SIZE, SIZE};
            SDL_RenderCopyExF(renderer, texture, nullptr, &place, q.rotation, nullptr, SDL_FLIP_NONE);
        }
        const SDL_Rect corner{0, 0, 1, 1};
        uint32_t pixel;
        SDL_RenderReadPixels(renderer, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
    }
    perQuad(state);
    SDL_DestroyRenderer(renderer);
    SDL_DestroyWindow(window);
    SDL_Quit();
}
BENCHMARK(sdlOnScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

const int offscreen = setenv("SDL_VIDEODRIVER", "offscreen", 0);

} // namespace
