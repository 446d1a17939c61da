/*
 * Works the stall window by console command, for the character's own stall as well as somebody
 * else's. Run splits off the verb and passes it to a handler, which checks the stall's state and
 * then calls the same window, question box or amount box that a player would use. Changes to goods
 * need an own stall that is being modified, and a price is entered only if the press really
 * brought up the amount box. Replies tell of the press, while the stall's state may follow later
 * with the answer. The console, stage and own commands are held by reference and must outlive the
 * registration.
 */
#include "devtools/console/stall_commands.h"

#include <algorithm>
#include <fmt/format.h>
#include <functional>
#include <limits>

#include "devtools/console/dev_console.h"
#include "devtools/console/own_commands.h"
#include "devtools/staging/stage.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/items/item_info.h"
#include "features/players/player_stall.h"
#include "hud/game_hud.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/stall/stall_window.h"
#include "net/records/bag_rules.h"
#include "world/entities/entity_manager.h"

namespace devtools {
namespace {

constexpr const char *NoBox = "fail: no box", *NotModified = "fail: own stall not being modified",
                     *NoGoods = "fail: slot 0..9 with goods", *NoPrice = "fail: price";

class StallCommands {
 public:
  StallCommands(DevConsole& console, const Stage& stage, const OwnCommands& own)
      : console_(console), stage_(stage), own_(own) {}

  std::string Run(const DevCommandLine& command) {
    // Has to come first, as Window() follows this pointer without a check.
    if (!stage_.Hud().Stall) return "fail: no window";
    const std::string verb = engine::ToLower(command.Arg(0).value_or("show"));
    const std::string rest = command.Rest(1);
    if (verb == "show") {
      console_.LogDevCommandLines(Describe());
      return "ok";
    }
    if (verb == "add") return Add(command);
    if (verb == "price") return Price(command);
    if (verb == "remove" || verb == "buy") return Press(command, verb == "buy");
    if (verb == "visit") return Visit(rest);
    if (verb == "toggle" || verb == "say" || verb == "close") return Act(verb, rest);
    // Whatever no verb above has claimed ends here, so Box is also the place where an unknown verb
    // is refused.
    return Box(verb, rest);
  }

 private:
  hud::StallWindow& Window() const { return *stage_.Hud().Stall; }
  hud::QuestionBoxes& Boxes() const { return stage_.Hud().Questions; }
  const net::StallInfo& State() const {
    return stage_.Get<features::PlayerStall>().GetStallState();
  }
  // The state in which goods may be added, repriced or removed: open, the character's own, and not
  // operating.
  bool IsSetUp() const { return State().Open && State().Own && !State().Operating; }
  // True only for a question with a text field. A plain yes or no question has no fields and does
  // not count.
  bool HasBox() const { return Boxes().IsOpen() && !Boxes().Shown().Fields.empty(); }
  std::string BoxText() const { return HasBox() ? Boxes().Shown().Fields.front().Text : ""; }
  // Reads the question shown without checking for one, so call it only after HasBox.
  std::string DescribeBox() const {
    return fmt::format("\"{}\" [{}]", BoxText(), Boxes().Shown().Text);
  }
  std::string NameOf(const net::InventoryItem& item) const {
    return features::ItemName(stage_.Hud().Skin().Data(), item);
  }
  // As if it had been asked with that text.
  void Fill(const std::string& text) const {
    // The question is copied before Close, given the new text and asked again. It needs a box with
    // a field: front() on an empty list is undefined, so callers check HasBox first.
    auto question = Boxes().Shown();
    question.Fields.front().Text = text;
    Boxes().Close();
    Boxes().Ask(std::move(question));
  }
  // A missing word and one that is no number of this type both come back as nullopt, so callers
  // handle the two alike.
  template <class Number>
  static std::optional<Number> NumberAt(const DevCommandLine& command, std::size_t index) {
    const auto word = command.Arg(index);
    return word ? engine::ParseInteger<Number>(*word) : std::nullopt;
  }

  std::vector<std::string> Describe() const {
    const net::StallInfo& stall = State();
    std::vector<std::string> lines;
    if (!stall.Open) {
      lines.emplace_back("stall: closed");
    } else {
      lines.push_back(fmt::format("stall: {}, {}, title [{}], greeting [{}], visitors {}",
                                  stall.Own ? "own" : fmt::format("visit of {}", stall.OwnerId),
                                  stall.Operating ? "Operating" : "Modifying", stall.Title,
                                  stall.Greeting, stall.Visitors.size()));
      // Goes by place rather than through the stored slots, so lines come in order and empty
      // places are left out. A mall price above 0 takes the place of the gold price and is told as
      // silk.
      for (int place = 0; place < static_cast<int>(net::StallPlaces); ++place)
        if (const net::StallSlot* slot = stall.Find(place))
          lines.push_back(fmt::format("slot {}: {} x{} {} {} (bag {})", place, NameOf(slot->Item),
                                      slot->Count,
                                      slot->MallPrice > 0 ? slot->MallPrice : slot->Price,
                                      slot->MallPrice > 0 ? "silk" : "gold", slot->BagSlot));
    }
    if (HasBox()) lines.push_back("input box: " + DescribeBox());
    return lines;
  }

  std::string Box(const std::string& verb, const std::string& text) const {
    if (verb == "open") {
      Window().StallOpen();
      // If opening led to a text box, the name is still to be given. Without one, the reply
      // depends on whether the stall is already open.
      if (HasBox()) return "ok name box: " + DescribeBox();
      return State().Open ? "ok already open" : NoBox;
    }
    if (verb == "title" || verb == "greet") {
      verb == "title" ? Window().AskStallName() : Window().AskStallOwnerMessage();
      if (!HasBox()) return NoBox;
      // Without a text the box keeps what it proposes, and the reply shows that. Nothing is
      // confirmed yet; this takes "confirm" or "name".
      if (!text.empty()) Fill(text);
      return "ok [" + BoxText() + "]";
    }
    if (verb == "name") {
      if (!HasBox()) return NoBox;
      if (text.empty()) return "fail: empty";
      Fill(text);
      Boxes().Confirm();
      return "ok";
    }
    if (verb == "confirm") {
      // A question without a text is answered by yes.
      if (!Boxes().IsOpen() || (HasBox() && BoxText().empty())) return "fail: no box or empty text";
      Boxes().Confirm();
      return "ok confirmed";
    }
    if (verb != "cancel") return "fail: unknown '" + verb + "'";
    if (!Boxes().IsOpen()) return NoBox;
    Boxes().Close();
    return "ok";
  }

  std::string Act(const std::string& verb, const std::string& text) const {
    const net::StallInfo& stall = State();
    if (verb == "say") {
      if (!stall.Open || text.empty()) return "fail: no stall or no text";
      Window().SendStallChat(text);
      return "ok";
    }
    if (verb == "close") {
      if (!stall.Open) return "fail: no stall";
      Window().CloseOrLeaveStall();
      return "ok";
    }
    if (!stall.Open || !stall.Own) return "fail: no own stall";
    // Only opening for business needs goods; going back to modifying works with an empty stall.
    if (!stall.Operating && stall.Slots.empty()) return "fail: nothing to sell";
    // Worked out before the toggle, from the state as it is now. The reply names it as what the
    // answer will set, not as done.
    const char* next = stall.Operating ? "Modifying" : "Operating";
    Window().ToggleStallOperating();
    return fmt::format("ok (the answer sets {})", next);
  }

  // "#20" means bag slot 20, and slots below FirstBagSlot yield nothing. If what follows "#" is no
  // number, as in "#abc", the whole token is searched for as text.
  const net::InventoryItem* FindItem(std::string_view token) const {
    if (token.starts_with('#'))
      if (const auto slot = engine::ParseInteger<int>(token.substr(1)))
        return *slot < net::FirstBagSlot ? nullptr : net::ItemIn(stage_.Own().Inventory, *slot);
    return own_.FindBagItemByText(token);
  }

  std::string Add(const DevCommandLine& command) const {
    if (!IsSetUp()) return NotModified;
    const net::InventoryItem* found = FindItem(command.Arg(1).value_or(""));
    if (!found) return "fail: no such bag item (#slot, code or name)";
    const auto price = NumberAt<std::uint64_t>(command, 2);
    if (!price || *price == 0) return NoPrice;
    // A copy, because the pointer leads to an item kept elsewhere, and the reply still needs the
    // item after the window and the box have been at work.
    const net::InventoryItem item = *found;
    // Without a count the whole stack is offered, and at least 1: a stack of 50 gives 50, an item
    // with count 0 gives 1.
    const int count = NumberAt<int>(command, 3).value_or(std::max<int>(1, item.Count));
    if (!Asks([&] { Window().RegisterStallItem(item, -1); }))
      return "fail: the price box did not open (stall full?)";
    Enter(*price, count);
    return fmt::format("ok {} x{} for {}", NameOf(item), count, *price);
  }

  hud::StoreAmountBox& AmountBox() const { return *stage_.Hud().StoreBox; }
  // An amount; else the box may ask something else, which is no business of a stall.
  bool Asks(const std::function<void()>& press) const {
    // The counter tells a new question from an amount box that was open before. If it stood at 4
    // and is still 4 after the press, the answer is false even with the box open; at 5 it is true.
    const int before = AmountBox().Asked();
    press();
    return AmountBox().Open && AmountBox().Asked() != before;
  }
  void Enter(std::uint64_t price, int count) const {
    constexpr std::uint64_t Most = std::numeric_limits<std::int64_t>::max();
    // The box takes signed amounts, so a price above the largest int64 is cut to that before the
    // cast; otherwise it would turn negative. The amounts must be in before ConfirmAmount.
    AmountBox().FillAmounts(static_cast<std::int64_t>(std::min(price, Most)), count);
    AmountBox().ConfirmAmount();
  }

  std::string Price(const DevCommandLine& command) const {
    if (!IsSetUp()) return NotModified;
    // A missing or unreadable place becomes -1, for which no slot should be found, so it ends in
    // the same reply as an empty place.
    const int place = NumberAt<int>(command, 1).value_or(-1);
    const net::StallSlot* slot = State().Find(place);
    if (!slot) return NoGoods;
    const auto price = NumberAt<std::uint64_t>(command, 2);
    if (!price || *price == 0) return NoPrice;
    // Kept from before the press, since the slot belongs to the stall's state. Entering it again
    // leaves the quantity as it was, and only the price changes.
    const int count = slot->Count;
    if (!Asks([&] { Window().EditStallEntry(place); })) return "fail: no keypad";
    Enter(*price, count);
    return fmt::format("ok slot {} {}", place, *price);
  }

  std::string Press(const DevCommandLine& command, bool buys) const {
    const net::StallInfo& stall = State();
    // Buying and removing need opposite states: somebody else's stall that is operating, or the
    // own one while it is being modified.
    if (buys && (!stall.Open || stall.Own || !stall.Operating))
      return "fail: not a visit to an open stall";
    if (!buys && !IsSetUp()) return NotModified;
    const int place = NumberAt<int>(command, 1).value_or(-1);
    if (!stall.Find(place)) return NoGoods;
    if (!buys) {
      Window().RemoveGoods(place);
      return "ok";
    }
    // Confirmed only if this press brought up the amount box, and then with the amounts it
    // proposes.
    if (Asks([&] { Window().BuyStallSlot(place); })) AmountBox().ConfirmAmount();
    return "ok";
  }

  std::string Visit(const std::string& who) const {
    // The words are tried as a uid and as a name. If they are no number, the empty optional equals
    // no uid and only the name can match.
    const auto number = engine::ParseInteger<std::uint32_t>(who);
    std::uint32_t keeper = 0;
    stage_.Entities().Entities.Each([&](const world::EntityRecord& one) {
      // A keeper of 0 stands for nobody yet, so the first match is kept and later ones are passed
      // over. Only entities with a stall title count, and names are compared without regard to
      // case.
      if (keeper == 0 && !who.empty() && !one.Spawn.StallTitle.empty() &&
          (engine::ToLower(one.Spawn.Name) == engine::ToLower(who) || number == one.UniqueId()))
        keeper = one.UniqueId();
    });
    if (keeper == 0) return "fail: no player with a stall by that name or uid";
    stage_.Entities().Taps.StallTapped(keeper);
    return fmt::format("ok 0x70B3 to {}", keeper);
  }

  DevConsole& console_;
  const Stage& stage_;
  const OwnCommands& own_;
};

}  // namespace

void AddStallCommands(DevConsole& console, const Stage& stage, const OwnCommands& own) {
  // The handler owns its StallCommands. It is mutable because Run is not const, and a lambda's
  // captures otherwise are.
  console.Add("stall", [&console, commands = StallCommands(console, stage, own)](
                           const DevCommandLine& command) mutable {
    console.ReplyDevCommand(command, commands.Run(command));
  });
}

}  // namespace devtools
