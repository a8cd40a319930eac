#pragma once

namespace quillmarn {

class PilePanel {
public:
    void popIcon(); // a card has come in
};

} // namespace quillmarn
