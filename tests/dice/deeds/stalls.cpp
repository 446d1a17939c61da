/*
 * Plays both sides of a stall: he sets one up, fills, names, opens and closes it, or visits and
 * buys at another's, while a companion is steered by chat lines to be the neighbour or the
 * customer. No plan holds the order; the guards at the top of the deeds do, reading the state in
 * PlayerStall. A stall of his own that isn't operating can be filled and changed, an operating one
 * draws customers, and only without an open stall can he set one up or visit. Checks that end
 * later look that state up afresh.
 */
#include "net/records/stalls.h"

#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "dice/deeds.h"
#include "features/items/bag.h"
#include "features/players/player_stall.h"
#include "gamedata/store/reference_data.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/stall/stall_window.h"
#include "net/records/chat.h"
#include "rules/stalls.h"
#include "rules/tables.h"

namespace dice {
namespace {

// The space at its end is needed, as the deed is put right behind it.
constexpr const char* Hers = "!as Isolde ";

// A reference to the live state, not a copy: after a press it may already say something else. What
// a later check needs has to be copied out first.
const net::StallInfo& Stall(Player& player) {
  return player.Get<features::PlayerStall>().GetStallState();
}
// His own and not trading: the only state in which goods are laid out or changed and texts are
// written.
bool IsSetUp(Player& player) {
  return Stall(player).Own && !Stall(player).Operating;
}

// Into the box that has just opened; the stall is told just that. A price in silk follows later.
bool TypeAmounts(Player& player, const std::string& what,
                 std::function<bool(const net::UpdateStall&)> isAbout) {
  // Returns false if no box is open, and the deeds pass that on as their own result. isAbout tells
  // which update is meant; count and price are checked here for all callers.
  hud::StoreAmountBox& box = *player.Hud().StoreBox;
  if (!box.Open) return false;
  const auto price = static_cast<std::uint64_t>(player.Dice.Integer(1, 2'000));
  const bool inSilk = player.OneIn(6);
  box.FillAmounts(static_cast<std::int64_t>(price), player.Dice.Integer(1, 30), inSilk);
  player.Sees.ExpectAsk<net::UpdateStall>(
      fmt::format("{}: {} for {}", what, box.Value(), price),
      [count = box.Value(), price, inSilk, isAbout = std::move(isAbout)](const auto& ask) {
        return isAbout(ask) && ask.Count == count && (inSilk || ask.Price == price);
      });
  box.ConfirmAmount();
  return true;
}

// For a question that is open already. The update must carry both the kind of change and the very
// text that stood in the field when it was confirmed.
bool Asks(Player& player, const std::string& what, net::StallChange change, std::string text) {
  player.Sees.ExpectAsk<net::UpdateStall>(
      what, [change, text](const auto& ask) { return ask.What == change && ask.Text == text; });
  player.Hud().Questions.Confirm();
  return true;
}

bool Keep(Player& player) {
  if (Stall(player).Open) return false;
  // If another question was open before, the one that shows can't be told from it. He then neither
  // confirms it nor expects anything.
  const bool busy = player.Hud().Questions.IsOpen();
  player.Hud().Stall->StallOpen();
  if (busy || !player.Hud().Questions.IsOpen()) return true;
  const auto& asked = player.Hud().Questions.Shown();
  // Only a name that isn't empty lets a stall be expected. With an empty field or none he still
  // confirms at the end, but nothing is claimed about the outcome.
  if (!asked.Fields.empty() && !asked.Fields[0].Text.empty()) {
    player.Sees.ExpectAsk<net::OpenStall>(
        "A stall opens under the name that shows",
        [text = asked.Fields[0].Text](const auto& ask) { return ask.Title == text; });
    player.Hud().Questions.Confirm();
    // Either the stall is his or something new was told. The state is fetched through the client
    // each time, since the answer comes after this call has ended.
    player.Sees.Expect("He has a stall, or reads why not", [&see = player.Sees,
                                                            words = player.Sees.Words()] {
      return see.Client.Get<features::PlayerStall>().GetStallState().Own || see.Words() != words;
    });
    return true;
  }
  player.Hud().Questions.Confirm();
  return true;
}

bool LayOut(Player& player) {
  const net::InventoryItem* item = player.Thing();
  if (!item || !IsSetUp(player)) return false;
  const std::uint8_t slot = item->Slot;
  const auto& tables = dynamic_cast<const rules::Tables&>(*player.Sees.Client.Session().Tables);
  auto& targets = player.Get<features::Bag>().Targets;
  // Whether a price is sure to be worth typing: things go to his own stall, this one can be traded
  // at all, fewer than StallPlaces - 1 slots are taken, and the last update was sent more than 2
  // ago. Otherwise he taps it all the same, but nothing is expected.
  const bool may = targets.FindOpen().Way == &targets[features::ItemTarget::OwnStall] &&
                   rules::MarketGroupOf(tables.Data().ObjectById(item->RefId), tables) != 0 &&
                   Stall(player).Slots.size() < net::StallPlaces - 1 &&
                   player.Sees.Since<net::UpdateStall>() > 2;
  // The counter tells a box asked for by this tap from one that was left open earlier; Open alone
  // would be true for both.
  const int asked = player.Hud().StoreBox->Asked();
  player.Get<features::Bag>().RouteItemToOpenWindow(net::InventoryItem(*item));
  if (player.Hud().StoreBox->Asked() == asked || !may) return true;
  // Something else comes to lie there before he has typed its price.
  if (player.OneIn(6)) {
    const net::InventoryItem meant = *item;
    const net::InventoryItem* other = player.Thing();
    // Another thing of the same kind wouldn't show the mix-up, as the check below tells things
    // apart by RefId. meant is a copy because the move changes the inventory under item.
    if (!other || other->RefId == meant.RefId) return true;
    player.Get<features::Bag>().MoveInventoryItem(net::InventoryItem(*other), slot, 0);
    player.Then("He types the price of what he has tapped", [meant](Player& then) {
      const net::InventoryItem* there = net::ItemIn(then.Own().Inventory, meant.Slot);
      // Nothing to find out if the box has closed meanwhile or the same kind lies there after all,
      // for instance because the move was refused. An empty slot goes on to the check.
      if (!then.Hud().StoreBox->Open || (there && there->RefId == meant.RefId)) return true;
      const double before = then.Sees.Since<net::UpdateStall>();
      then.Hud().StoreBox->FillAmounts(50, 1);
      then.Hud().StoreBox->ConfirmAmount();
      // Since only falls when a new update goes out. If the last was 5 ago and nothing is sent, it
      // stays at 5 or grows; if one is sent, it starts again near 0, and that is the failure.
      if (then.Sees.Since<net::UpdateStall>() < before)
        then.Sees.Fail("What lies in the slot by now is offered at the price of another thing");
      return true;
    });
    return true;
  }
  const auto isAbout = [slot](const net::UpdateStall& ask) {
    return ask.What == net::StallChange::Added && ask.BagSlot == slot;
  };
  return TypeAmounts(player, "What he has tapped lies in his stall", isAbout);
}

// What the others read: its name, and his words to whoever enters.
bool Write(Player& player) {
  constexpr const char* Texts[] = {"Fine things", "Bread and more", "Last of the harvest"};
  if (!IsSetUp(player) || player.Hud().Questions.IsOpen()) return false;
  const bool name = player.OneIn(2);
  name ? player.Hud().Stall->AskStallName() : player.Hud().Stall->AskStallOwnerMessage();
  if (!player.Hud().Questions.IsOpen()) return true;
  // Over what stands there already.
  const std::string text = player.Hud().Questions.Shown().Fields[0].Text;
  player.With = text;
  // Half the time he confirms what stands there, and the text read above must come back unchanged.
  // Otherwise he types a new one, for which nothing is expected here.
  if (player.OneIn(2))
    return Asks(player, "His stall says what he has written",
                name ? net::StallChange::Title : net::StallChange::Greeting, text);
  player.Write(*player.Any(Texts));
  return true;
}

bool Talk(Player& player) {
  if (!Stall(player).Open) return false;
  if (player.OneIn(2)) {
    player.Say(std::string(Hers) + "says Who comes?");  // if she is there, too
    return true;
  }
  player.Sees.ExpectAsk<net::SendChat>("He talks in the stall", [](const net::SendChat& ask) {
    return ask.Kind == net::ChatKind::Stall && ask.Text == "What a price!";
  });
  // Counted before the line is sent, so that his own words make the difference. Two things are
  // checked: the message goes out as stall chat, and it then shows in the window.
  const std::size_t lines = player.Hud().Stall->CountLines();
  player.Sees.Expect("What he says in the stall stands there", [&see = player.Sees, lines] {
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    // If the stall or the whole HUD is gone by then, the check is content, as there is no window
    // left in which the line could stand.
    return !hud || !hud->Stall->Open || hud->Stall->CountLines() > lines;
  });
  player.Hud().Stall->SendStallChat("What a price!");
  return true;
}

bool Trade(Player& player) {
  const net::StallInfo& stall = Stall(player);
  // Mostly it stays open until somebody has come.
  if (!stall.Own || stall.Slots.empty() || (stall.Operating && !player.OneIn(8))) return false;
  // Kept by value, because stall refers to the live state that the toggle changes. If it was
  // trading, the request must say Operating false, and the other way round.
  const bool trades = stall.Operating;
  // With a question open already, SayYes may answer that one instead, so no update is expected.
  if (!player.Hud().Questions.IsOpen())
    player.Sees.ExpectAsk<net::UpdateStall>(
        trades ? "His stall closes for changes" : "His stall opens for trade",
        [trades](const auto& ask) {
          return ask.What == net::StallChange::Operating && ask.Operating != trades;
        },
        Witness::Comes::Maybe);
  player.Hud().Stall->ToggleStallOperating();
  player.SayYes();  // into the network, too
  return true;
}

bool Change(Player& player) {
  const net::StallSlot* slot = player.Any(Stall(player).Slots);
  if (!slot || !IsSetUp(player)) return false;
  // The number of the place is copied, not the slot: removing it takes away the very entry that
  // slot points to.
  const std::uint8_t place = slot->Index;
  if (player.OneIn(3)) {
    player.Sees.Expect(
        "What he has taken out of his stall is gone from it", [&see = player.Sees, place] {
          return !see.Client.Get<features::PlayerStall>().GetStallState().Find(place);
        });
    player.Hud().Stall->RemoveGoods(place);
    return true;
  }
  // The update is recognised by the place in the stall here, not by the bag slot as in LayOut, and
  // the kind is Goods, not Added.
  player.Hud().Stall->EditStallEntry(place);
  return TypeAmounts(player, "What he has tapped is sold otherwise",
                     [place](const net::UpdateStall& ask) {
                       return ask.What == net::StallChange::Goods && ask.Slot == place;
                     });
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
  // Without a title she has no stall yet, and all of Begins is said in order: the stall first,
  // then the goods, then the trade. With one, a single deed is drawn, which may add to it, open it
  // or end it.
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
  // Nobody keeps a stall, or the one found is himself: then the companion is set to work, so that
  // a later call finds somewhere to go.
  if (keeper == 0 || keeper == player.Own().UniqueId) return SheKeeps(player);
  player.With = player.Registry().Entities.Find(keeper)->Spawn.Name;
  constexpr float Beside = 80;  // from where nobody has to walk
  const auto* own = player.Registry().OwnFigure();
  const bool near =
      own && !own->Dead &&  // the dead go nowhere, and know why
      glm::distance(own->Position, player.Registry().Entities.Find(keeper)->Position) < Beside;
  player.Registry().Taps.TapEntity(keeper, {.Point = {640, 360}});
  // Only when he stands beside it must entering follow soon. From farther off, or dead, he taps it
  // too, but the way there may take any time or never end.
  if (near)
    player.Sees.Expect(
        "He enters the stall beside him, or reads why not",
        [&see = player.Sees, words = player.Sees.Words()] {
          return see.Client.Get<features::PlayerStall>().GetStallState().Open ||
                 see.Words() != words;
        },
        10);
  return true;
}

// Some look at the box for a while first: then "press" answers it.
bool Buy(Player& player) {
  const net::StallSlot* slot = player.Any(Stall(player).Slots);
  if (!slot || Stall(player).Own) return false;
  const std::uint8_t place = slot->Index;
  const std::uint64_t words = player.Sees.Words();
  const int asked = player.Hud().StoreBox->Asked();
  player.Hud().Stall->BuyStallSlot(place);
  const bool asks = player.Hud().StoreBox->Asked() != asked;
  // A tap must open the box or bring some words. Things that cost silk are left out, as they may
  // be asked about in another way.
  if (!asks && player.Sees.Words() == words && slot->MallPrice == 0)
    player.Sees.Fail("He taps something in a stall, and nothing comes of it");
  if (player.OneIn(4)) return true;
  // Only a box opened by this tap names this place. One left over from an earlier tap is confirmed
  // as well, but without a claim about the slot.
  if (asks)
    player.Sees.ExpectAsk<net::BuyFromStall>(
        "He buys what he has tapped", [place](const auto& ask) { return ask.Slot == place; });
  player.Hud().StoreBox->ConfirmAmount();
  player.SayYes();  // where it costs silk
  return true;
}

bool Leave(Player& player) {
  // Two calls out of three do nothing, so that a stall stays open long enough for the other deeds.
  if (!Stall(player).Open || !player.OneIn(3)) return false;
  player.Sees.Expect("The stall that he leaves or closes is gone", [&see = player.Sees] {
    return !see.Client.Get<features::PlayerStall>().GetStallState().Open;
  });
  player.Hud().Stall->CloseOrLeaveStall();
  return true;
}

bool SheBuys(Player& player) {
  if (!player.Hud().Chat || !Stall(player).Own || player.Companion() == 0) return false;
  // With nobody there she ends her own stall, gets money and comes to his, in that order. With a
  // visitor she buys from a random slot instead; if nothing is laid out, nothing is said.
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
  // Going offline needs a stall that trades and still has goods, and the window must offer the
  // button. The question is confirmed only if one opened.
  const net::StallInfo& stall = Stall(player);
  if (!stall.Own || !stall.Operating || stall.Slots.empty() ||
      !player.Hud().Stall->ShowOfflineStallButton())
    return false;
  player.Hud().Stall->AskOfflineStall();
  if (player.Hud().Questions.IsOpen()) player.Hud().Questions.Confirm();
  return true;
}

constexpr Deed Rows[] = {{"keep a stall", 8, Keep},      {"lay out goods", 24, LayOut},
                         {"open it or not", 8, Trade},   {"change the goods", 20, Change},
                         {"visit a stall", 12, Visit},   {"buy there", 24, Buy},
                         {"leave the stall", 4, Leave},  {"write on the stall", 6, Write},
                         {"talk in the stall", 6, Talk}, {"she keeps a stall", 6, SheKeeps},
                         {"she buys", 16, SheBuys},      {"go to bed", 12, GoToBed}};

}  // namespace

std::span<const Deed> StallDeeds() {
  return Rows;
}

}  // namespace dice
