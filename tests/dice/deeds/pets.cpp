#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"

namespace dice {
namespace {

// One that fights, one that gathers, one to ride.
bool Call(Player& player) {
  constexpr std::uint32_t Scrolls[] = {61617, 61617, 61614, 61615, 61618};
  constexpr std::size_t Enough = 3;
  if (!player.Hud().Chat || player.Get<features::PetList>().All().size() >= Enough) return false;
  player.UseThing(*player.Any(Scrolls));
  return true;
}

// Hurt or hungry, and helped; whoever sees it sees that, too.
bool Tend(Player& player) {
  const net::PetRecord* pet = player.Any(player.Get<features::PetList>().All());
  if (!player.Hud().Chat || !pet) return false;
  constexpr std::uint32_t Food = 61453, Remedy = 61454, Revival = 61455;
  constexpr std::uint32_t Aids[] = {Food, Remedy, Remedy, Revival};
  const std::uint32_t id = pet->UniqueId;
  if (!player.OneIn(3)) {
    const bool dead = pet->Hp == 0, hurt = pet->Hp < pet->MaxHp;
    player.UseThing(player.OneIn(4) ? *player.Any(Aids) : dead ? Revival : hurt ? Remedy : Food);
  } else if (player.OneIn(3)) {
    player.Say("!hunger 900");
  } else if (player.Registry().Entities.Find(id)) {
    player.Registry().Taps.SelectEntity(id);
    player.Say(fmt::format("!strike {} nobody", player.Dice.Integer(50, 900)));
  }
  return true;
}

bool Command(Player& player) {
  using enum hud::PetCommand;
  constexpr hud::PetCommand Commands[] = {Page,   Mount,      Mount,     GetOff,  SendAway,
                                          Follow, Aggressive, Defensive, SetFree, Attack};
  const net::PetRecord* pet = player.Any(player.Get<features::PetList>().All());
  if (!pet) return false;
  const hud::PetCommand command = *player.Any(Commands);
  auto& orders = player.Get<features::PetOrders>();
  if (!orders.MayDo(command, *pet)) return false;
  player.With = fmt::format("{} {}", pet->RefId, static_cast<int>(command));
  orders.Carry(command, pet->UniqueId);
  return true;
}

constexpr Deed Rows[] = {
    {"call a pet", 6, Call}, {"tend a pet", 12, Tend}, {"command a pet", 8, Command}};

}  // namespace

std::span<const Deed> PetDeeds() {
  return Rows;
}

}  // namespace dice
