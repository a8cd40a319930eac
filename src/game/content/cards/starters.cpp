// The Strikes and Defends with which the characters set out. They differ in their pictures and names.
#include "game/content/cards/CardOf.h"

namespace quillmarn {

namespace {

using enum CardColor;

constexpr const char *STRIKES[] = {"Strike_R", "Strike_G", "Strike_B", "Strike_P"},
                     *DEFENDS[] = {"Defend_R", "Defend_G", "Defend_B", "Defend_P"};

// In debug mode the cards of the first two characters win fights fast.
template <CardColor COLOR> bool isQuick() { return Settings::isDebug && (COLOR == RED || COLOR == GREEN); }

template <CardColor COLOR, AttackEffect EFFECT>
struct Strike final : CardOf<Strike<COLOR, EFFECT>, COLOR, CardType::ATTACK> {
    static constexpr auto row = CardVerbs::basic(STRIKES[int(COLOR)], CardTarget::ENEMY,
                                                 {.cost = 1,
                                                  .damage = {6, 9},
                                                  .image = "strike",
                                                  .tags = {CardTags::STRIKE, CardTags::STARTER_STRIKE}});
    void play(AbstractMonster* target) {
        if (!isQuick<COLOR>())
            this->attack(target, EFFECT);
        else if (Settings::isInfo)
            this->attackAllFor(150, AttackEffect::SLASH_DIAGONAL);
        else
            this->attackFor(150, target, AttackEffect::BLUNT_HEAVY);
    }
};

template <CardColor COLOR> struct Defend final : CardOf<Defend<COLOR>, COLOR, CardType::SKILL> {
    static constexpr auto row =
        CardVerbs::basic(DEFENDS[int(COLOR)], CardTarget::SELF,
                         {.cost = 1, .block = {5, 8}, .image = "defend", .tags = {CardTags::STARTER_DEFEND}});
    void play() { this->gainBlock(isQuick<COLOR>() ? 50 : this->block); }
};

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
