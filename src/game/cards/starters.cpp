// The Strikes and Defends with which the characters set out. They differ in their pictures and names.
#include "game/cards/CardOf.h"

namespace quillmarn {

namespace {

struct Names {
    const char *strikeId, *strikeImage, *defendId, *defendImage;
};
constexpr Names NAMES[] = {{"Strike_R", "red/attack/strike", "Defend_R", "red/skill/defend"},
                           {"Strike_G", "green/attack/strike", "Defend_G", "green/skill/defend"},
                           {"Strike_B", "blue/attack/strike", "Defend_B", "blue/skill/defend"},
                           {"Strike_P", "purple/attack/strike", "Defend_P", "purple/skill/defend"}};

template <CardColor COLOR, AttackEffect EFFECT>
struct Strike final : CardOf<Strike<COLOR, EFFECT>, COLOR, CardType::ATTACK> {
    static constexpr auto row =
        CardVerbs::basic(NAMES[int(COLOR)].strikeId, NAMES[int(COLOR)].strikeImage, CardTarget::ENEMY,
                         {.cost = 1, .damage = {6, 9}, .tags = {CardTags::STRIKE, CardTags::STARTER_STRIKE}});
    void play(AbstractMonster* target) { this->attack(target, EFFECT); }
};

template <CardColor COLOR> struct Defend final : CardOf<Defend<COLOR>, COLOR, CardType::SKILL> {
    static constexpr auto row =
        CardVerbs::basic(NAMES[int(COLOR)].defendId, NAMES[int(COLOR)].defendImage, CardTarget::SELF,
                         {.cost = 1, .block = {5, 8}, .tags = {CardTags::STARTER_DEFEND}});
    void play() { this->gainBlock(); }
};

using enum CardColor;
using Strike_Red = Strike<RED, AttackEffect::SLASH_DIAGONAL>;
using Strike_Green = Strike<GREEN, AttackEffect::SLASH_HORIZONTAL>;
using Strike_Blue = Strike<BLUE, AttackEffect::BLUNT_LIGHT>;
using Strike_Purple = Strike<PURPLE, AttackEffect::BLUNT_LIGHT>;

} // namespace

CardList starters() {
    return oneOfEach<Strike_Red, Strike_Green, Strike_Blue, Strike_Purple, Defend<RED>, Defend<GREEN>,
                     Defend<BLUE>, Defend<PURPLE>>();
}

} // namespace quillmarn
