#pragma once
// The services through which the engine and the game reach the machine.
// The platform installs them at the start; a test may put its own in their place.
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class GL20;

// What the platform drives: the game's main object.
class ApplicationListener {
public:
    virtual ~ApplicationListener() = default;
    virtual void create() = 0;
    virtual void render() = 0;
    virtual void resize(int /*width*/, int /*height*/) {}
    virtual void dispose() {}
};

class Application {
public:
    virtual ~Application() = default;
    virtual void requestExit() = 0;
    // Runs the task on the main thread, at the start of a later frame. May be called from any thread.
    virtual void postRunnable(std::function<void()> task) = 0;
};

struct Graphics_Monitor {
    int virtualX, virtualY;
    std::string name;
};

struct Graphics_DisplayMode {
    int width, height, refreshRate, bitsPerPixel;
    std::string toString() const;
};

struct Graphics_BufferFormat {
    int r, g, b, a, depth, stencil, samples;
    bool coverageSampling;
    std::string toString() const;
};

class Graphics {
public:
    virtual ~Graphics() = default;
    virtual int getWidth() const = 0;
    virtual int getHeight() const = 0;
    virtual int getBackBufferWidth() const { return getWidth(); }
    virtual int getBackBufferHeight() const { return getHeight(); }
    virtual float frameDelta() const = 0;
    virtual float rawFrameDelta() const { return frameDelta(); }
    virtual int framesPerSecond() const = 0;
    virtual int64_t getFrameId() const = 0;
    // Has the next frame delete the texture, since textures may be released where GL must not be called.
    virtual void queueTextureDelete(int texture) = 0;

    virtual void setVerticalSync(bool /*isOn*/) {}
    // The game sees one screen, with the one mode that it runs in.
    Graphics_Monitor primaryMonitor() const { return {0, 0, "primary"}; }
    Graphics_DisplayMode currentDisplayMode() const { return {getWidth(), getHeight(), 60, 32}; }
    std::vector<Graphics_DisplayMode> displayModesOf(const Graphics_Monitor&) const {
        return {currentDisplayMode()};
    }
    Graphics_BufferFormat getBufferFormat() const { return {8, 8, 8, 8, 16, 8, 0, false}; }
};

// Whoever the input is meant for just now. Nothing is sent to it: it asks for what it wants.
struct InputProcessor {
    virtual ~InputProcessor() = default;
    virtual bool wantsText() const { return false; }
};

class Input {
public:
    virtual ~Input() = default;
    virtual int pointerX() const = 0;
    virtual int pointerY() const = 0;
    virtual int pointerDeltaX() const = 0;
    virtual int pointerDeltaY() const = 0;
    virtual bool buttonDown(int button) const = 0;
    virtual bool keyDown(int key) const = 0;
    virtual bool keyJustDown(int key) const = 0;
    virtual void movePointer(int x, int y) = 0;
    void setProcessor(std::unique_ptr<InputProcessor> newProcessor) { processor = std::move(newProcessor); }
    const InputProcessor* getProcessor() const { return processor.get(); }

private:
    std::unique_ptr<InputProcessor> processor;
};

enum class FileType { Classpath, Internal, External, Absolute, Local };

class FileHandle;

class Files {
public:
    virtual ~Files() = default;
    virtual FileHandle internalFile(const std::string& path) = 0; // an asset of the bundle
    virtual FileHandle localFile(const std::string& path) = 0;    // a file of the player's
    // The whole file; none when there is no such file.
    virtual std::optional<std::string> readBytes(const std::string& path, FileType type) = 0;
    // The first `count` bytes of the file, or more; none when there is no such file.
    virtual std::optional<std::string> readStart(const std::string& path, FileType type, size_t /*count*/) {
        return readBytes(path, type);
    }
    virtual bool exists(const std::string& path, FileType type) = 0;
};

class Sound {
public:
    static constexpr int64_t FAILED = 4294967295;
    virtual ~Sound() = default;
    virtual int64_t play(float volume) = 0;
    virtual int64_t play(float volume, float pitch, float pan) = 0;
    virtual int64_t loop(float volume) = 0;
    virtual void stop(int64_t id) = 0;
    virtual void setVolume(int64_t id, float volume) = 0;
};

class Music {
public:
    virtual ~Music() = default;
    virtual void play() = 0;
    virtual bool isPlaying() const = 0;
    virtual void setLooping(bool looping) = 0;
    virtual void setVolume(float volume) = 0;
    virtual float getVolume() const = 0;
    virtual void dispose() = 0;
};

class Audio {
public:
    virtual ~Audio() = default;
    virtual std::unique_ptr<Sound> newSound(const FileHandle& file) = 0;
    virtual std::unique_ptr<Music> newMusic(const FileHandle& file) = 0;
    // Whether the game is silent while another window has the focus.
    virtual void muteInBackground(bool /*isMuted*/) {}
};

struct Engine {
    static inline Application* app = nullptr;
    static inline Graphics* graphics = nullptr;
    static inline Files* files = nullptr;
    static inline Input* input = nullptr;
    static inline Audio* audio = nullptr;
    static inline GL20* gl = nullptr;

    static void forgetServices() {
        app = nullptr, graphics = nullptr, files = nullptr, input = nullptr, audio = nullptr, gl = nullptr;
    }
};

} // namespace engine
