#pragma once
// One box of a tool-tip.
#include "game/base/core/Types.h"

#include <memory>
#include <string>

namespace quillmarn {

struct PowerTip {
    PowerTip() = default;
    PowerTip(std::string header, std::string body) : header(std::move(header)), body(std::move(body)) {}
    PowerTip(std::string header, std::string body, std::shared_ptr<engine::Texture> img)
        : img(std::move(img)), header(std::move(header)), body(std::move(body)) {}
    PowerTip(std::string header, std::string body, const engine::AtlasRegion* imgRegion)
        : imgRegion(imgRegion), header(std::move(header)), body(std::move(body)) {}

    // The picture beside the header: `img`, `imgRegion` or none.
    std::shared_ptr<engine::Texture> img;
    const engine::AtlasRegion* imgRegion = nullptr;
    std::string header, body; // the body is rich text
};

} // namespace quillmarn
