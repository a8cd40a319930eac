#pragma once
// The backdrop of an act, in layers from far to near.
#include <memory>
#include <string>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractScene {
public:
    // The folder of its atlas, which is read when it is first drawn, and the sound that loops in it.
    explicit AbstractScene(std::string folder, std::string ambience = {});
    virtual ~AbstractScene();

    void fadeAmbienceIn();
    void fadeAmbienceOut(); // for a boss, and when the act is over

    virtual void update() {}
    virtual void enterRoom(AbstractRoom&) {}
    virtual void renderCombatRoomBg(SpriteBatch& batch);
    virtual void renderCombatRoomFg(SpriteBatch& batch);
    virtual void renderCampfireRoom(SpriteBatch& batch);
    virtual void renderEventRoom(SpriteBatch& batch);

private:
    class Layers;

    std::unique_ptr<Layers> act, restSite;
    const std::string ambience;
    int64_t ambienceId = 0; // while it is heard
};

} // namespace quillmarn
