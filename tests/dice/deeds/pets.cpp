#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/pets/pet_list.h"
#include "features/pets/pet_orders.h"
#include "hud/windows/pets/cos_page_window.h"
#include "hud/windows/pets/pet_filter_window.h"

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

// What it does by itself, and what it is called; on its page.
bool Teach(Player& player) {
  auto& page = player.Hud().CosPage;
  const net::PetRecord* pet = player.Any(player.Get<features::PetList>().All());
  if (!page || !pet) return false;
  if (hud::PetFilterWindow& filter = *player.Hud().PetFilter; filter.IsOpen()) {
    const int kind = player.Dice.Integer(0, hud::PetFilterWindow::Kinds);
    player.With = fmt::format("what it gathers, {}", kind);
    filter.Switch(kind, !filter.IsOn(kind));
    return true;
  }
  page->ShowPet(pet->UniqueId);
  const auto* shown = page->Pet();
  if (!shown) return false;
  if (shown->MayRename && player.OneIn(4)) {
    page->Rename();
    player.SayYes();
  } else if (shown->Gathers && player.OneIn(3)) {
    page->OpenFilter();
  } else {
    page->Set(player.OneIn(2), !player.OneIn(3));
  }
  return true;
}

constexpr Deed Rows[] = {{"call a pet", 6, Call},
                         {"tend a pet", 12, Tend},
                         {"teach a pet", 6, Teach},
                         {"command a pet", 8, Command}};

}  // namespace

std::span<const Deed> PetDeeds() {
  return Rows;
}

}  // namespace dice
