#pragma once
// What a fight or a run needs of the machine and of the game around it, with nothing to see or hear. No tip
// interrupts and nothing is locked. When it goes, the run goes with it.
#include <memory>

namespace support {

class Windowless {
public:
    explicit Windowless(float frameLength);
    ~Windowless();

private:
    struct Machine;
    const std::unique_ptr<Machine> machine;
};

} // namespace support
