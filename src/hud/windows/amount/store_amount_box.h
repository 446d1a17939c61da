#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "hud/registry/hud_window.h"
#include "hud/windows/amount/gold_amount_box.h"
#include "hud/windows/amount/number_keypad.h"

namespace hud {

// Asks how many, how much gold, or at what price; always in front, one question at a time: a new
// one takes the place of the old. Part of the `GameHud`, whose `StoreBox` it is.
class StoreAmountBox final : public HudWindow {
 public:
  using Amount = std::int64_t;
  using Answer = std::function<void(Amount)>;
  struct Thing {
    std::string Name;
    std::uint32_t RefId = 0;  // by which its icon is found; 0: none
    std::string PaidIn = {};  // what it costs; empty: gold
    Amount Has = 0;           // so much of that is there; of gold the box knows
  };

  explicit StoreAmountBox(HudKit& kit);

  // Turns red what costs more than this.
  engine::Callback<std::uint64_t()> OwnGold{*this, "OwnGold"};

  // Buying and selling: a total is shown.
  void AskTrade(Thing thing, std::string_view titleKey, Amount unitPrice, Amount start,
                Amount limit, Answer answer);
  // All of it or nothing.
  void AskTradeOfAll(Thing thing, std::string_view titleKey, Amount unitPrice, Amount count,
                     Answer answer);
  void AskCount(Thing thing, Amount limit, Answer answer);
  void AskGold(GoldAmountBox::Mode mode, Amount limit, Answer answer);
  void AskPrice(Amount limit, Answer answer);
  void AskAmount(Amount least, Amount limit, Answer answer);
  void AskAmount(std::string text, Amount limit, Answer answer);

  // What a thing costs in a stall, and how many of it. Silk only where `silk` allows it.
  struct StallPrice {
    bool Valid = false;
    Amount Price = 0;
    bool InSilk = false;
  };
  void AskStallPrice(Thing thing, bool silk, Amount start, Amount limit,
                     std::function<void(const StallPrice&, Amount count)> answer);

  // For scripts: as typed and pressed.
  void FillAmounts(Amount price, Amount count, bool inSilk = false);
  void ConfirmAmount();
  Amount Value() const { return count_.Value; }
  // What it was last asked has this number, for whoever wants to know whether his question is open.
  int Asked() const { return asked_; }

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void Members(MemberTable& table) override;

 private:
  enum class Form : std::uint8_t { Count, Trade, Gold, StallPrice };
  void Begin(Form form, std::string title, Thing thing, TypedNumber count, Answer answer);
  // There is nothing to type: one of it, or all.
  bool IsSettled() const { return form_ == Form::Trade && count_.Least == count_.Limit; }
  void DrawAnswers(engine::Gui& gui, engine::Rect at);
  void DrawHead(engine::Gui& gui, engine::Rect at);
  void DrawThing(engine::Gui& gui, engine::Rect at) const;
  void DrawStallFields(engine::Gui& gui, engine::Rect at);
  void DrawNumber(engine::Gui& gui, engine::Rect at, const TypedNumber& number, bool chosen) const;
  TypedNumber& Typed() { return form_ == Form::StallPrice && typesPrice_ ? price_ : count_; }

  NumberKeypad keypad_;
  GoldAmountBox gold_;
  int asked_ = 0;
  Form form_ = Form::Count;
  std::string title_;
  Thing thing_;
  TypedNumber count_, price_;
  Amount unitPrice_ = 0;
  bool typesPrice_ = false, silkAllowed_ = false, inSilk_ = false;
  Answer answer_;
  std::function<void(const StallPrice&, Amount)> stallAnswer_;
};

}  // namespace hud
