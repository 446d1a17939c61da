/*
 * Asks how many trade goods to buy or sell, and hands the number to whoever asked. Ask() stores
 * the deal and the answer and opens the window; the steps, the amount box and scripts all change
 * the same count_. Confirm() is the one place that calls the answer, and it checks the count
 * itself, so button, key and script may call it without a check of their own. The answer is called
 * at most once for each Ask().
 */
#include "hud/windows/trade/deal_window.h"

#include <algorithm>
#include <utility>

#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/object_name.h"
#include "hud/kit/short_text.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "hud/windows/amount/store_amount_box.h"

namespace hud {

using engine::Rect;

void DealWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("SetCount", [this](int count) { SetCount(count); });
  table.AddOperation("Confirm", [this] { Confirm(); });
}

void DealWindow::Ask(Deal deal, Answer answer) {
  deal_ = std::move(deal);
  answer_ = std::move(answer);
  // The field keeps a limit of at least 1, even where the deal allows 0. A start of 1 then lies
  // above deal_.Limit, which is how the footer and Confirm() know that not even one can be paid.
  count_ = {.Value = deal_.Start, .Limit = std::max<Amount>(1, deal_.Limit)};
  Open = true;
}

// It is closed before the answer acts, which may ask again.
void DealWindow::Confirm() {
  if (!Open || count_.Value > deal_.Limit) return;
  Open = false;
  // Taken out of the member first: the answer may call Ask(), which stores a new one there. An
  // empty answer just closes the window.
  if (const Answer answer = std::exchange(answer_, {})) answer(count_.Value);
}

void DealWindow::OnClosed() {
  FramedWindow::OnClosed();
  // If the answer has opened the window again by now, answer_ belongs to the new question and has
  // to stay.
  if (!Open) answer_ = {};
}

void DealWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  deal_ = {};
}

std::string_view DealWindow::Title() const {
  return deal_.Buys ? skin_.TextOr("UIIT_STT_BUY", "Buy") : skin_.TextOr("UIIT_STT_SELL", "Sell");
}

void DealWindow::DrawGoods(engine::Gui& gui, Rect at) const {
  constexpr float Row = 26, Gap = 20;
  DrawSlot(gui, skin_, {at.x, at.y, SlotSide, SlotSide}, {.RefId = deal_.RefId});
  const float left = at.x + SlotSide + 12;
  DrawText(gui, {left, at.y, at.Right() - left, 24}, deal_.Name, {.Bold = true, .LeastSize = 13});
  DrawText(gui, {left, at.y + 23, at.Right() - left, 20}, deal_.Transport,
           {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = 11});
  const float half = (at.width - Gap) / 2, top = at.y + SlotSide + 10;
  const auto pair = [&](int column, int row, std::string_view label, std::string_view value,
                        engine::Color ink = ink::Linen) {
    DrawPair(gui,
             {at.x + static_cast<float>(column) * (half + Gap), top + static_cast<float>(row) * Row,
              half, Row},
             label, value, ink);
  };
  pair(0, 0, skin_.Word("Usually"), GroupedNumber(deal_.UsualPrice));
  // Better depends on the side: a buyer wants less than usual, a seller more. Against a usual 450,
  // a price of 495 is bad for buying and 585 good for selling.
  const bool better = deal_.Buys ? deal_.Price < deal_.UsualPrice : deal_.Price > deal_.UsualPrice;
  pair(1, 0, skin_.Word("Today"), GroupedNumber(deal_.Price),
       deal_.Price == deal_.UsualPrice ? ink::Linen
       : better                        ? ink::Good
                                       : ink::Bad);
  pair(0, 1, skin_.Word("Taxes"), ShortText("{} %", deal_.Tax));
  pair(1, 1, skin_.Word("Party"), ShortText("{}", deal_.PartySize));
}

// One more or less, a whole stack, or as many as one types.
void DealWindow::DrawSteps(engine::Gui& gui, Rect at) {
  constexpr float Gap = 8, Whole = 62, One = 48;
  const auto step = [&](engine::GuiId id, float x, float wide, Amount by) {
    const std::string_view sign = by < 0 ? "−" : "+";
    // A step of one shows the bare sign, a larger one its size too, such as +20.
    const ShortText text =
        std::abs(by) == 1 ? ShortText("{}", sign) : ShortText("{}{}", sign, std::abs(by));
    // Enabled as long as one more or less would do, not the whole step: at 140 of 148 a step of 20
    // can still be pressed, and Add() is given the full 20.
    if (DrawButton(gui, skin_, id, {x, at.y, wide, at.height}, text,
                   {.Enabled = by < 0 ? count_.Value > 1 : count_.Value < deal_.Limit}))
      count_.Add(by);
  };
  // At least 2, so that goods which don't stack get no second pair of buttons for one.
  const Amount stack = std::max(2, deal_.Stack);
  step("stack less", at.x, Whole, -stack);
  step("less", at.x + Whole + Gap, One, -1);
  step("more", at.Right() - Whole - Gap - One, One, 1);
  step("stack more", at.Right() - Whole, Whole, stack);
  const float left = at.x + Whole + One + 2 * Gap;
  const float wide = at.width - 2 * (Whole + One + 2 * Gap);
  if (DrawButton(gui, skin_, "amount", {left, at.y, wide, at.height}, GroupedNumber(count_.Value),
                 {.Enabled = deal_.Limit > 1}))
    kit_.StoreBox->AskCount({deal_.Name, deal_.RefId}, deal_.Limit,
                            [this](Amount count) { count_.Set(count); });
}

void DealWindow::DrawFooter(engine::Gui& gui, Rect at) {
  constexpr float Button = 104, Gap = 8;
  // False also for a limit of 0, as the count is then 1. The sum turns to the bad colour and OK
  // can't be pressed.
  const bool paid = count_.Value <= deal_.Limit;
  const float top = at.Center().y - 18;
  gui.Fill({at.x, at.y, at.width, 1}, ink::Line);
  DrawText(gui, {at.x, top, at.width - 2 * (Button + Gap), 36},
           ShortText("{} {}", std::string_view(GroupedNumber(deal_.Price * count_.Value)),
                     skin_.TextOr("UIIT_STT_GOLD", "Gold")),
           {.Ink = paid ? ink::Rare : ink::Bad, .Bold = true, .LeastSize = 12});
  if (DrawButton(gui, skin_, "cancel", {at.Right() - 2 * Button - Gap, top, Button, 36},
                 skin_.TextOr("UIIT_CTL_CANCEL", "Cancel")))
    Close();
  const Rect ok{at.Right() - Button, top, Button, 36};
  // The key counts only while nothing lies over the OK button, so that a box in front, such as the
  // one for the amount, gets it instead. SendsForm() isn't even asked otherwise.
  const bool sends = gui.IsTopAt("ok", gui.ToScreen(ok).Center()) && SendsForm(gui);
  // The button comes first in the condition, because it has to be drawn also when the key sends.
  if (DrawButton(gui, skin_, "ok", ok, skin_.TextOr("UIIT_CTL_OK", "OK"),
                 {.Main = Dye::Moss, .Enabled = paid}) ||
      sends)
    Confirm();
}

void DealWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size, {.Footer = true});
  const Rect& all = body.Contents;
  DrawGoods(gui, {all.x, all.y + 8, all.width, all.height - 8});
  DrawSteps(gui, {all.x, all.Bottom() - 52, all.width, 40});
  DrawFooter(gui, body.Footer);
}

// Any text but "sell" shows a purchase. With the empty answer, confirming does nothing beyond
// closing.
void DealWindow::Sample(std::string_view text) {
  constexpr std::uint32_t Wool = 2147, Cart = 2183;
  Ask({.Name = NameOfObject(skin_, Wool),
       .RefId = Wool,
       .Buys = text != "sell",
       .UsualPrice = 450,
       .Price = text == "sell" ? 585 : 495,
       .Start = 20,
       .Limit = 148,
       .Stack = 20,
       .Tax = 10,
       .PartySize = 4,
       .Transport = NameOfObject(skin_, Cart) + ": 12 / 60"},
      {});
}

}  // namespace hud
