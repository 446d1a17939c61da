#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace world {

// What can befall somebody. The game's pictures go by the name, its texts by the code.
struct AbnormalState {
  std::string_view Name, Code;
};

// By their bits; two are unused.
inline constexpr std::array<AbnormalState, 25> AbnormalStates{{
    {"freeze", "FZ"},
    {"frostbite", "FB"},
    {"electricshock", "ES"},
    {"burn", "BU"},
    {"poisoning", "PS"},
    {"zombi", "ZB"},
    {"sleep", "SLEEP"},
    {"root", "ROOT"},
    {"blunting", "SLOW"},
    {"fear", "FEAR"},
    {"myopia", "MYOPIA"},
    {"bleeding", "BLOOD"},
    {},
    {"dark", "DN"},
    {"stun", "STUN"},
    {"disease", "DISEASE"},
    {"confusion", "CHAOS"},
    {"decay", "CURSE_PD"},
    {"weakness", "CURSE_MD"},
    {"powerless", "CURSE_STR"},
    {"dissociation", "CURSE_INT"},
    {"panic", "CURSE_HP"},
    {"combustion", "CURSIE_MP"},
    {},
    {"incubation", "TIME_BOMB"},
}};

// Freeze, sleep, root and stun: whoever has one of them stays where he is.
inline constexpr std::uint32_t RootingStates = 0x1 | 0x40 | 0x80 | 0x4000;

template <class Visit>
void EachAbnormalState(std::uint32_t bits, const Visit& visit) {
  for (std::size_t bit = 0; bit < AbnormalStates.size(); ++bit)
    if ((bits >> bit & 1) != 0 && !AbnormalStates[bit].Name.empty()) visit(AbnormalStates[bit]);
}

}  // namespace world
