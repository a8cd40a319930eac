#pragma once
#include "game/run/cards/AbstractCard.h"

#include <string>
#include <unordered_map>

namespace support {

// Every card that ever was in a pile of this fight still is in one, unless it left the fight as it should.
class PileWatch {
public:
    std::string findFault(); // empty when there is none, and while cards are on their way

private:
    struct Known {
        quillmarn::Ref<quillmarn::AbstractCard> card;
        int places = 0;
    };
    std::unordered_map<const quillmarn::AbstractCard*, Known> known;
};

} // namespace support
