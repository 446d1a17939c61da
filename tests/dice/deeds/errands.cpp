/*
 * Sends the simulated player to NPCs and lets him finish what their windows begin. RunErrand picks
 * a row of the errand table and moves it on by one step per call: walking there, opening a menu,
 * pressing the line or answering a question. What such a line opens is then worked by the other
 * deeds, which look at the state of the HUD and return false when their window isn't there. The
 * deeds share no state of their own, so everything carries over through the player, his HUD and
 * the session.
 */
#include <algorithm>
#include <fmt/format.h>

#include "dice/deeds.h"
#include "features/npc/shop.h"
#include "features/pets/pet_list.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/guild/guild_level_up_window.h"
#include "hud/windows/npc/npc_window.h"
#include "hud/windows/pets/cos_page_window.h"
#include "hud/windows/store/store_window.h"
#include "hud/windows/trade/deal_window.h"
#include "net/records/item_moves.h"
#include "rules/trade_goods.h"

namespace dice {
namespace {

// Cart is a chat order like the other means, but it has a name because RunErrand compares against
// it.
constexpr std::string_view Scribe = "NPC_CH_GUILD_MANAGER", Trader = "NPC_CH_SPECIALTY",
                           Stable = "NPC_CH_HORSE", Steward = "NPC_CH_FORTRESS_MANAGER",
                           Cart = "!cart";

// What one goes to somebody for: a line that he has, maybe behind one of his menu. Whoever sets out
// has what it takes.
struct Errand {
  // Line is looked for first, and Menu is pressed while Line isn't on show. An errand without a
  // Menu has its line on the first page.
  std::string_view Npc, Line, Menu = {};
  // Places left out stay empty. RunErrand may draw an empty one, and then he says nothing in that
  // step.
  std::string_view Means[2] = {};
};
// A row that is written twice takes two of the indices that are drawn from, as with raising the
// guild and trading goods. The table may grow freely, since the draw uses its size.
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
    {Steward, "SN_FORT_BLESSING", "Blessings", {"!keep", "!gold 5000000"}},
    {Steward, "SN_ITEM_ETC", "Forge", {"!keep", "!gold 5000000"}},
};

// Takes one step and returns, so an errand needs several calls. It holds together because Fancy is
// given the same table size and duration each time. On the way he says one of the means per call,
// and once he talks to the NPC he presses one option per call.
bool RunErrand(Player& player) {
  constexpr double Lasts = 90;  // seconds
  const Errand& errand = Errands[player.Fancy(std::size(Errands), Lasts)];
  if (!player.Hud().Chat) return false;
  // An open question comes before everything else, because what he pressed on an earlier call may
  // have asked it.
  if (player.Hud().Questions.IsOpen()) {
    player.SayYes();
    return true;
  }
  if (!player.TalkTo(errand.Npc)) {
    // Means has a fixed size of two, so there is something to draw from even when both places are
    // empty.
    const std::string_view means = *player.Any(errand.Means);
    const bool hasPets = !player.Get<features::PetList>().All().empty();
    // With Cart drawn and a pet already there, nothing is said, so he doesn't call for one cart
    // after another. An order for gold is said whether he has pets or not.
    if (!means.empty() && !(means == Cart && hasPets)) player.Say(std::string(means));
    return true;
  }
  hud::NpcWindow& window = *player.Hud().Npc;
  player.With = errand.Line;
  // The order matters: the line itself wins over the menu that leads to it. For TVM_GUILD_FOUND
  // the first call finds just UIIT_CTL_GUILD and presses it, and a later call finds the line
  // behind it. A negative index means that the key isn't on the page.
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

// One after another, until the cart is empty.
bool SellAllGoods(Player& player) {
  // Held by reference and tested before use, since the page may not exist. With a question already
  // open, the Confirm below could answer the wrong one.
  auto& page = player.Hud().CosPage;
  if (!page || !page->MaySellAll() || player.Hud().Questions.IsOpen()) return false;
  page->SellAll();
  // Without a question there is nothing to confirm, and no outcome is expected.
  if (!player.Hud().Questions.IsOpen()) return true;
  player.With = "all";
  player.Hud().Questions.Confirm();
  player.Sees.Expect(
      "All goods of the cart are sold, or he reads why not",
      [&see = player.Sees, words = player.Sees.Words()] {
        // New words count as an answer too, so a refusal that he can read fulfils the expectation.
        if (see.Words() != words) return true;
        const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
        const auto* cart = see.Client.Get<features::PetList>().FirstOf(rules::PetKind::Transport);
        // A cart that is gone and a cart without a bag both end up at end(), which counts as sold.
        const auto bag = cart ? own.Bags.find({net::BagKind::Pet, cart->UniqueId}) : own.Bags.end();
        const auto& data = see.Client.Get<gamedata::GameDataContext>().Data();
        return bag == own.Bags.end() ||
               std::ranges::none_of(bag->second.Items, [&data](const net::InventoryItem& item) {
                 // Things that the data doesn't know, or that are no trade goods, may stay in the
                 // bag without holding up the expectation.
                 const auto* row = data.ObjectById(item.RefId);
                 return row && rules::IsTradeGood(*row);
               });
      },
      30);
  return true;
}

// Into the cart, or out of it.
bool TradeGoods(Player& player) {
  // An open deal is finished before a new one is begun.
  if (hud::DealWindow& deal = *player.Hud().Deal; deal.IsOpen()) {
    // The count is read back from the window below instead of using the drawn number, so the
    // expectation follows whatever the window made of it.
    deal.SetCount(player.Dice.Integer(1, 50));
    const auto isDealt = [count = deal.Count()](const net::ItemMove& ask) {
      using enum net::MoveKind;
      // The same window serves buying and selling, so either direction fits as long as the count
      // does.
      return (ask.Kind == BuyIntoTransport || ask.Kind == SellFromTransport) && ask.Count == count;
    };
    player.Sees.ExpectAsk<net::ItemMove>(fmt::format("{} of the goods change hands", deal.Count()),
                                         isDealt, Witness::Comes::Maybe);
    deal.Confirm();
    return true;
  }
  auto& shop = player.Get<features::Shop>();
  if (!shop.ShowsTradeGoods()) return false;
  if (player.OneIn(6)) return SellAllGoods(player);
  // Looks through the pets' bags alone and takes a drawn good with a chance of one in two per bag.
  // If no bag yields one, he goes on to buy.
  for (const auto& [id, bag] : player.Own().Bags)
    if (const auto* good = id.Kind == net::BagKind::Pet ? player.Any(bag.Items) : nullptr;
        good && player.OneIn(2)) {
      shop.SellTradeGood(net::InventoryItem(*good));
      return true;
    }
  player.Hud().Store->PressGood(player.Dice.Integer(0, 2));
  return true;
}

// Sells through the store window while that takes pets. If the sale opens the amount box, it is
// confirmed in the same call, so that it doesn't stay open.
bool SellPet(Player& player) {
  hud::StoreWindow& store = *player.Hud().Store;
  if (!store.Open || !store.TakesPets()) return false;
  store.SellPet();
  if (player.Hud().StoreBox->Open) player.Hud().StoreBox->ConfirmAmount();
  return true;
}

constexpr Deed Rows[] = {{"run an errand", 24, RunErrand},
                         {"raise the guild", 40, RaiseGuild},
                         {"trade goods", 40, TradeGoods},
                         {"sell a pet", 4, SellPet}};

}  // namespace

// The span views a constexpr array of static lifetime, so it stays valid after the call.
std::span<const Deed> ErrandDeeds() {
  return Rows;
}

}  // namespace dice
