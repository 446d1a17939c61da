#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/items/bag.h"
#include "features/players/player_stall.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/stall/stall_window.h"

namespace dice {
namespace {

constexpr const char* Hers = "!as Isolde ";

const net::StallInfo& Stall(Player& player) {
  return player.Get<features::PlayerStall>().GetStallState();
}
bool IsSetUp(Player& player) {
  return Stall(player).Own && !Stall(player).Operating;
}

// Into the box that has just opened.
bool TypeAmounts(Player& player) {
  hud::StoreAmountBox& box = *player.Hud().StoreBox;
  if (!box.Open) return false;
  box.FillAmounts(player.Dice.Integer(1, 2'000), player.Dice.Integer(1, 30), player.OneIn(6));
  box.ConfirmAmount();
  return true;
}

bool Keep(Player& player) {
  if (Stall(player).Open) return false;
  player.Hud().Stall->StallOpen();
  if (player.Hud().Questions.IsOpen()) player.Hud().Questions.Confirm();
  return true;
}

bool LayOut(Player& player) {
  const net::InventoryItem* item = player.Thing();
  if (!item || !IsSetUp(player)) return false;
  player.Get<features::Bag>().RouteItemToOpenWindow(net::InventoryItem(*item));
  return TypeAmounts(player);
}

bool Trade(Player& player) {
  const net::StallInfo& stall = Stall(player);
  // Mostly it stays open until somebody has come.
  if (!stall.Own || stall.Slots.empty() || (stall.Operating && !player.OneIn(8))) return false;
  player.Hud().Stall->ToggleStallOperating();
  player.SayYes();  // into the network, too
  return true;
}

bool Change(Player& player) {
  const net::StallSlot* slot = player.Any(Stall(player).Slots);
  if (!slot || !IsSetUp(player)) return false;
  if (player.OneIn(3)) {
    player.Hud().Stall->RemoveGoods(slot->Index);
    return true;
  }
  player.Hud().Stall->EditStallEntry(slot->Index);
  return TypeAmounts(player);
}

// She begins with something to buy, and may end it all at once.
bool SheKeeps(Player& player) {
  constexpr const char* Begins[] = {"stall Odds and ends", "offer 61401 20 30", "offer 71 1 900",
                                    "trade network"};
  constexpr const char* Deeds[] = {"offer 61401 20 30", "offer 61401 5 20", "offer 71 1 900",
                                   "trade", "stall"};
  if (!player.Hud().Chat || Stall(player).Own) return false;
  const std::uint32_t she = player.Companion();
  if (she == 0) return false;
  if (player.Registry().Entities.Find(she)->Spawn.StallTitle.empty())
    for (const char* deed : Begins) player.Say(std::string(Hers) + deed);
  else
    player.Say(std::string(Hers) + *player.Any(Deeds));
  return true;
}

bool Visit(Player& player) {
  const std::uint32_t keeper =
      player.Anybody([](const world::EntityRecord& one) { return !one.Spawn.StallTitle.empty(); });
  if (Stall(player).Open) return false;
  if (keeper == 0 || keeper == player.Own().UniqueId) return SheKeeps(player);
  player.With = player.Registry().Entities.Find(keeper)->Spawn.Name;
  player.Registry().Taps.StallTapped(keeper);
  return true;
}

// Some look at the box for a while first: then "press" answers it.
bool Buy(Player& player) {
  const net::StallSlot* slot = player.Any(Stall(player).Slots);
  if (!slot || Stall(player).Own) return false;
  player.Hud().Stall->BuyStallSlot(slot->Index);
  if (!player.OneIn(4)) player.Hud().StoreBox->ConfirmAmount();
  player.SayYes();  // where it costs silk
  return true;
}

bool Leave(Player& player) {
  if (!Stall(player).Open || !player.OneIn(3)) return false;
  player.Hud().Stall->CloseOrLeaveStall();
  return true;
}

bool SheBuys(Player& player) {
  if (!player.Hud().Chat || !Stall(player).Own || player.Companion() == 0) return false;
  if (Stall(player).Visitors.empty()) {
    player.Say(std::string(Hers) + "stall");  // nobody who keeps one visits another
    player.Say(std::string(Hers) + "gold 100000");
    player.Say(fmt::format("{}visit {}", Hers, player.Own().Name));
  } else if (const net::StallSlot* slot = player.Any(Stall(player).Slots)) {
    player.Say(fmt::format("{}buy {}", Hers, slot->Index));
  }
  return true;
}

// The next login ends it.
bool GoToBed(Player& player) {
  const net::StallInfo& stall = Stall(player);
  if (!stall.Own || !stall.Operating || stall.Slots.empty() ||
      !player.Hud().Stall->ShowOfflineStallButton())
    return false;
  player.Hud().Stall->AskOfflineStall();
  if (player.Hud().Questions.IsOpen()) player.Hud().Questions.Confirm();
  return true;
}

constexpr Deed Rows[] = {{"keep a stall", 8, Keep},     {"lay out goods", 24, LayOut},
                         {"open it or not", 8, Trade},  {"change the goods", 6, Change},
                         {"visit a stall", 12, Visit},  {"buy there", 24, Buy},
                         {"leave the stall", 4, Leave}, {"she keeps a stall", 6, SheKeeps},
                         {"she buys", 16, SheBuys},     {"go to bed", 12, GoToBed}};

}  // namespace

std::span<const Deed> StallDeeds() {
  return Rows;
}

}  // namespace dice
