#pragma once
// The backdrop of an act, in layers from far to near.
#include <memory>
#include <string>

#include "game/base/core/Types.h"

namespace quillmarn {

class AbstractScene {
public:
    explicit AbstractScene(std::string folder); // of its atlas, which is read when it is first drawn
    virtual ~AbstractScene();

    virtual void update() {}
    virtual void enterRoom(AbstractRoom&) {}
    virtual void renderCombatRoomBg(SpriteBatch& batch);
    virtual void renderCombatRoomFg(SpriteBatch& batch);
    virtual void renderCampfireRoom(SpriteBatch& batch);
    virtual void renderEventRoom(SpriteBatch& batch);

private:
    class Layers;

    std::unique_ptr<Layers> act, restSite;
};

} // namespace quillmarn
