#include "dice/deeds.h"
#include "engine/core/clock.h"
#include "features/npc/shop.h"
#include "features/pets/pet_list.h"
#include "hud/windows/guild/guild_level_up_window.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/store/store_window.h"
#include "hud/windows/trade/deal_window.h"

namespace dice {
namespace {

constexpr std::string_view Scribe = "NPC_CH_GUILD_MANAGER", Trader = "NPC_CH_SPECIALTY",
                           Stable = "NPC_CH_HORSE", Cart = "!cart";

// What one goes to somebody for: a line that he has, maybe behind one of his menu. Whoever sets out
// has what it takes.
struct Errand {
  std::string_view Npc, Line, Menu = {};
  std::string_view Means[2] = {};
};
constexpr Errand Errands[] = {
    {Scribe, "TVM_GUILD_FOUND", "UIIT_CTL_GUILD", {"!gold 5000000"}},
    {Scribe, "TVM_GUILD_RAISE", "UIIT_CTL_GUILD", {"!gold 9000000", "!guild points 100000"}},
    {Scribe, "TVM_GUILD_RAISE", "UIIT_CTL_GUILD", {"!gold 9000000", "!guild points 100000"}},
    {Scribe, "TVM_GUILD_DISBAND", "UIIT_CTL_GUILD"},
    {Scribe, "UIIT_STT_GUILD_WAREHOUSE", "UIIT_CTL_GUILD"},
    {Scribe, "TVM_ACADEMY_FOUND", "UIIT_CTL_GUILD", {"!gold 5000000"}},
    {Scribe, "TVM_ACADEMY_SERVICE", "UIIT_CTL_GUILD"},
    {Trader, "TVM_W_TRADE_GOODS", {}, {Cart, "!gold 100000"}},
    {Trader, "TVM_W_TRADE_GOODS", {}, {Cart, "!gold 100000"}},
    {Trader, "TVM_W_MARKET"},
    {Stable, "TVM_W_BUY_AND_SELL"},
    {Stable, "TVM_W_TO_MY_PLACE_OF_RETURN"},
};

// The same one for a while, as it takes some steps.
bool RunErrand(Player& player) {
  constexpr double Lasts = 90;  // seconds
  const auto number = static_cast<std::size_t>(player.Engine().Time().RealTime() / Lasts);
  const Errand& errand = Errands[number * 7 % std::size(Errands)];
  if (!player.Hud().Chat) return false;
  if (player.Hud().Questions.IsOpen()) {
    player.SayYes();
    return true;
  }
  if (!player.TalkTo(errand.Npc)) {
    const std::string_view means = *player.Any(errand.Means);
    const bool hasPets = !player.Get<features::PetList>().All().empty();
    if (!means.empty() && !(means == Cart && hasPets)) player.Say(std::string(means));
    return true;
  }
  hud::NpcWindow& window = *player.Hud().Npc;
  player.With = errand.Line;
  for (const std::string_view key : {errand.Line, errand.Menu})
    if (const int line = key.empty() || !window.Open ? -1 : window.FindNpcLine(key); line >= 0)
      return window.PressOptionAt(line);
  return false;
}

bool RaiseGuild(Player& player) {
  if (!player.Hud().GuildLevelUp->IsOpen()) return false;
  player.Hud().GuildLevelUp->Confirm();
  return true;
}

// Into the cart, or out of it.
bool TradeGoods(Player& player) {
  if (hud::DealWindow& deal = *player.Hud().Deal; deal.IsOpen()) {
    deal.SetCount(player.Dice.Integer(1, 50));
    deal.Confirm();
    return true;
  }
  auto& shop = player.Get<features::Shop>();
  if (!shop.ShowsTradeGoods()) return false;
  for (const auto& [id, bag] : player.Own().Bags)
    if (const auto* good = id.Kind == net::BagKind::Pet ? player.Any(bag.Items) : nullptr;
        good && player.OneIn(2)) {
      shop.SellTradeGood(net::InventoryItem(*good));
      return true;
    }
  player.Hud().Store->PressGood(player.Dice.Integer(0, 2));
  return true;
}

bool SellPet(Player& player) {
  hud::StoreWindow& store = *player.Hud().Store;
  if (!store.Open || !store.TakesPets()) return false;
  store.SellPet();
  return true;
}

constexpr Deed Rows[] = {{"run an errand", 24, RunErrand},
                         {"raise the guild", 40, RaiseGuild},
                         {"trade goods", 40, TradeGoods},
                         {"sell a pet", 4, SellPet}};

}  // namespace

std::span<const Deed> ErrandDeeds() {
  return Rows;
}

}  // namespace dice
