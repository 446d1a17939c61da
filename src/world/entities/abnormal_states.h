#pragma once

#include <array>
#include <cstdint>
#include <string_view>

namespace world {

// What can befall somebody, by its bit; two are unused. The game's pictures and effects go by these
// names.
inline constexpr std::array<std::string_view, 25> AbnormalStates{
    "freeze",    "frostbite", "electricshock", "burn",    "poisoning",  "zombi",
    "sleep",     "root",      "blunting",      "fear",    "myopia",     "bleeding",
    "",          "dark",      "stun",          "disease", "confusion",  "decay",
    "weakness",  "powerless", "dissociation",  "panic",   "combustion", "",
    "incubation"};

template <class Visit>
void EachAbnormalState(std::uint32_t bits, const Visit& visit) {
  for (std::size_t bit = 0; bit < AbnormalStates.size(); ++bit)
    if ((bits >> bit & 1) != 0 && !AbnormalStates[bit].empty()) visit(AbnormalStates[bit]);
}

}  // namespace world
