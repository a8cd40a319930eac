#pragma once
// The scenes of the four acts.
#include <memory>

namespace quillmarn {

class AbstractScene;

std::unique_ptr<AbstractScene> makeTheBottomScene();
std::unique_ptr<AbstractScene> makeDurArivScene();
std::unique_ptr<AbstractScene> makeVerOvidevScene();
std::unique_ptr<AbstractScene> makeDuvAvuvirScene();

} // namespace quillmarn
