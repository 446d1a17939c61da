#pragma once

#include <span>
#include <string_view>

#include "dice/client.h"

namespace dice {

// What breaks around the player, one row each. In a run a few kinds are on, and strike often.
struct Luck {
  std::string_view Name;
  double Every;  // so many seconds on average
  // Until so many seconds later it may still do harm.
  double (*Strike)(World& world, Client& client, engine::Random& dice);
};
std::span<const Luck> LuckRows();

}  // namespace dice
