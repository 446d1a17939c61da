/*
 * Asks for a number in a box above everything else: how many to trade, how much gold, or a stall's
 * price and count. The Ask methods set what is special to their question and then call Begin,
 * which stores the common part and opens the box. Draw picks the layout by the form and the limit,
 * and lets the keypad change the numbers. ConfirmAmount checks them, closes the box and calls the
 * stored answer once. There is one set of fields, so a new question replaces the one before.
 */
#include "hud/windows/amount/store_amount_box.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/gui/gui_keys.h"
#include "engine/input/keys.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/info_lines.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/object_name.h"
#include "hud/kit/short_text.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "rules/things.h"

namespace hud {

using engine::Align;
using engine::Rect;
using engine::Vec2;

namespace {

// Fits the full keypad: 400 - 2 × 20 = 360 is its width, and 118 + 210 = 328 leaves 12 below it.
constexpr Vec2 Size{400, 340};
constexpr float Margin = 20, HeadTop = 46, KeysTop = 118;
constexpr StoreAmountBox::Amount MostGold = 1'000'000'000'000;
// Has to agree with the keypad's own Few; otherwise the box would be sized for another number of
// rows than the keypad draws.
constexpr StoreAmountBox::Amount Few = 9;  // for which the keypad needs one row

// How it differs from what he wears.
std::vector<InfoLine> Compared(const HudKit& kit, std::uint32_t refId) {
  const gamedata::ObjectRow* row = kit.Skin().Data().Data().ObjectById(refId);
  // An unknown item, or no source for the lines, gives an empty list, for which Draw leaves no
  // room.
  if (!row || !kit.ItemLines) return {};
  auto lines = kit.ItemLines(rules::NewItem(*row, 0, 1));
  // Only lines that carry a change are kept, as the others say nothing about the difference.
  std::erase_if(lines, [](const InfoLine& line) { return line.Change.empty(); });
  return lines;
}

}  // namespace

StoreAmountBox::StoreAmountBox(HudKit& kit) : HudWindow("NumberBox", kit), keypad_(skin_) {}

void StoreAmountBox::Members(MemberTable& table) {
  HudWindow::Members(table);
  // Goes through the same checks as the OK button.
  table.AddOperation("ConfirmAmount", [this] { ConfirmAmount(); });
}

void StoreAmountBox::Begin(Form form, std::string title, Thing thing, TypedNumber count,
                           Answer answer) {
  ++asked_;
  form_ = form;
  title_ = std::move(title);
  thing_ = std::move(thing);
  count_ = count;
  // The limits have to be in place before Set, which holds the offered value to them: 50 with a
  // limit of 20 becomes 20. It also marks the number as fresh, so the first digit replaces it.
  count_.Set(count.Value);
  answer_ = std::move(answer);
  Open = true;
}

void StoreAmountBox::AskTrade(Thing thing, std::string_view titleKey, Amount unitPrice,
                              Amount start, Amount limit, Answer answer) {
  // Begin doesn't know the price of one, so it is set beside it; DrawThing multiplies it by the
  // count.
  unitPrice_ = unitPrice;
  Begin(Form::Trade, std::string(skin_.Text(titleKey)), std::move(thing),
        {.Value = start, .Limit = limit}, std::move(answer));
}

void StoreAmountBox::AskTradeOfAll(Thing thing, std::string_view titleKey, Amount unitPrice,
                                   Amount count, Answer answer) {
  unitPrice_ = unitPrice;
  // With Least and Limit both at the count no other number is possible; he can only agree or
  // cancel.
  Begin(Form::Trade, std::string(skin_.Text(titleKey)), std::move(thing),
        {.Value = count, .Least = count, .Limit = count}, std::move(answer));
}

void StoreAmountBox::AskCount(Thing thing, Amount limit, Answer answer) {
  // Offers all there is, so that confirming at once takes the whole.
  Begin(Form::Count, std::string(skin_.Word("How many")), std::move(thing),
        {.Value = limit, .Limit = limit}, std::move(answer));
}

void StoreAmountBox::AskGold(GoldAmountBox::Mode mode, Amount limit, Answer answer) {
  // Set before Begin, because the title is asked of gold_ and depends on the mode.
  gold_.Is = mode;
  // An offer can be taken back.
  const Amount least = mode == GoldAmountBox::Mode::Offer ? 0 : 1;
  Begin(Form::Gold, std::string(gold_.Title(skin_)), {},
        {.Value = 0, .Least = least, .Limit = limit}, std::move(answer));
  // Begin has raised the 0 to Least. Put back to 0, the field shows that nothing is typed yet, and
  // OK stays disabled until something is. For an offer, where Least is 0, the 0 itself may be
  // confirmed.
  count_.Value = 0;
}

void StoreAmountBox::AskPrice(Amount limit, Answer answer) {
  Begin(Form::Count, std::string(skin_.Word("Price")), {}, {.Value = 1, .Limit = limit},
        std::move(answer));
}

void StoreAmountBox::AskAmount(Amount least, Amount limit, Answer answer) {
  Begin(Form::Count, std::string(skin_.Word("Amount")), {},
        {.Value = least, .Least = least, .Limit = limit}, std::move(answer));
}

void StoreAmountBox::AskAmount(std::string text, Amount limit, Answer answer) {
  // The text travels as the name of a thing without a RefId, so DrawThing writes it without a
  // slot.
  Begin(Form::Count, std::string(skin_.Word("Amount")), {.Name = std::move(text)},
        {.Value = 1, .Limit = limit}, std::move(answer));
}

void StoreAmountBox::AskStallPrice(Thing thing, bool silk, Amount start, Amount limit,
                                   std::function<void(const StallPrice&, Amount)> answer) {
  stallAnswer_ = std::move(answer);
  // The price starts at 0, below its Least of 1, so it has to be entered before the box can be
  // confirmed.
  price_ = {.Value = 0, .Least = 1, .Limit = MostGold};
  typesPrice_ = true;
  silkAllowed_ = silk;
  inSilk_ = false;
  // Two numbers leave no room for the name but above them.
  std::string title = thing.Name;
  // The name was copied above because `thing` is moved here. The ordinary answer stays empty: this
  // form uses stallAnswer_, which takes the price as well.
  Begin(Form::StallPrice, std::move(title), std::move(thing), {.Value = start, .Limit = limit}, {});
}

// A price of each to what somebody could have for all of them.
static void Limit(TypedNumber& price, StoreAmountBox::Amount count, bool inSilk) {
  // In silk the price times the count must fit a signed 32-bit number: for 3 pieces the limit is
  // 2147483647 / 3 = 715827882. The max(1, count) prevents a division by zero while the count
  // stands at 0.
  constexpr StoreAmountBox::Amount MostSilk = std::numeric_limits<std::int32_t>::max();
  price.Limit = inSilk ? MostSilk / std::max<StoreAmountBox::Amount>(1, count) : MostGold;
  // Only lowers the value and leaves Fresh alone, so a price being typed can be continued.
  price.Value = std::min(price.Value, price.Limit);
}

void StoreAmountBox::FillAmounts(Amount price, Amount count, bool inSilk) {
  // Silk is ignored where the question didn't allow it.
  inSilk_ = inSilk && silkAllowed_;
  // The count goes first, since the limit of a price in silk depends on it, and the price last, so
  // that it is held to the new limit.
  count_.Set(count);
  Limit(price_, count_.Value, inSilk_);
  if (form_ == Form::StallPrice) price_.Set(price);
}

void StoreAmountBox::ConfirmAmount() {
  // A closed box or a number outside its limits is passed over without a word, and the box stays
  // as it is.
  if (!Open || !count_.IsAllowed() || (form_ == Form::StallPrice && !price_.IsAllowed())) return;
  // It is closed before the answer acts, which may ask again.
  Open = false;
  // Kept in a local, because an answer that asks again overwrites count_.
  const Amount count = count_.Value;
  if (form_ == Form::StallPrice) {
    // The stored answer is emptied before it is called, so it can't run twice, and one that asks
    // again can store its successor without losing it. The local keeps the running function alive
    // meanwhile.
    if (const auto answer = std::exchange(stallAnswer_, {}))
      answer({.Valid = true, .Price = price_.Value, .InSilk = inSilk_}, count);
  } else if (const auto answer = std::exchange(answer_, {})) {
    answer(count);
  }
}

void StoreAmountBox::DrawNumber(engine::Gui& gui, Rect at, const TypedNumber& number,
                                bool chosen) const {
  gui.Box(at, {.Fill = engine::Color::Rgb(0x070504),
               .FillBelow = engine::Color::Rgb(0x120D0A),
               .Gradient = true,
               .Line = chosen ? ink::Saffron : engine::Color::Rgb(0x5A4630),
               .LineWidth = 1,
               .Radius = 4});
  // From ten digits on the number is written smaller, to fit the field.
  const bool isLong = number.Value >= 1'000'000'000;
  DrawText(gui, {at.x + 8, at.y, at.width - 16, at.height}, GroupedNumber(number.Value),
           {.Size = isLong ? text_size::Note : text_size::Title,
            .Ink = number.Value > 0 ? ink::Linen : ink::Hint,
            .At = Align::MiddleRight,
            .Bold = true});
}

void StoreAmountBox::DrawThing(engine::Gui& gui, Rect at) const {
  // Without an item the text starts at the left edge and has the whole width.
  if (thing_.RefId != 0) {
    DrawSlot(gui, skin_, {at.x, at.y, SlotSide, SlotSide}, {.RefId = thing_.RefId});
    at.x += SlotSide + 10;
    at.width -= SlotSide + 10;
  }
  if (form_ != Form::Trade)
    return DrawText(gui, {at.x, at.y, at.width, SlotSide}, thing_.Name,
                    {.Size = text_size::Note, .Wrap = true});
  DrawText(gui, {at.x, at.y, at.width, 22}, thing_.Name,
           {.Bold = true, .LeastSize = text_size::Count});
  const Amount total = unitPrice_ * count_.Value;
  const bool inGold = thing_.PaidIn.empty();
  // Gold is compared with OwnGold, if that is set, and any other means of payment with what the
  // thing says he has. At 250 each, 4 cost 1000, which with 900 in hand is written in the colour
  // for bad. It only warns: ConfirmAmount doesn't look at it.
  const bool tooMuch =
      inGold ? OwnGold && static_cast<std::uint64_t>(total) > OwnGold() : total > thing_.Has;
  const std::string_view unit = inGold ? skin_.TextOr("UIIT_STT_GOLD", "Gold") : thing_.PaidIn;
  const ShortText price("{} {}", std::string_view(GroupedNumber(total)), unit);
  // Nobody types how many: it is said with the price.
  const ShortText whole("{} × {} = {}", count_.Value, std::string_view(GroupedNumber(unitPrice_)),
                        std::string_view(price));
  // A settled count has no number field, so it is written out, as in "3 × 200 = 600 Gold". One
  // piece needs only the price.
  DrawText(gui, {at.x, at.y + 22, at.width, 22}, IsSettled() && count_.Value > 1 ? whole : price,
           {.Size = text_size::Note, .Ink = tooMuch ? ink::Bad : ink::Rare, .Bold = true});
}

void StoreAmountBox::DrawStallFields(engine::Gui& gui, Rect at) {
  constexpr float Count = 64, Gap = 8, Silk = 64;
  DrawSlot(gui, skin_, {at.x, at.y - 2, SlotSide, SlotSide}, {.RefId = thing_.RefId});
  const Rect count{at.x + SlotSide + Gap, at.y, Count, at.height};
  // The price gets what the slot and the count leave; where silk is allowed, another 64 + 8 are
  // kept free for its button.
  const Rect price{count.Right() + Gap, at.y,
                   at.Right() - count.Right() - Gap - (silkAllowed_ ? Silk + Gap : 0), at.height};
  // A tap on a field makes it the chosen one, which shows at once because both are drawn
  // afterwards.
  if (gui.HitButton("count", count)) typesPrice_ = false;
  if (gui.HitButton("price", price)) typesPrice_ = true;
  DrawNumber(gui, count, count_, !typesPrice_);
  DrawNumber(gui, price, price_, typesPrice_);
  // The price is for one of them.
  if (!inSilk_ && count_.Value > 1)
    DrawText(gui, {price.x, at.Bottom() + 2, at.Right() - price.x, 20},
             ShortText("× {} = {}", count_.Value,
                       std::string_view(GroupedNumber(price_.Value * count_.Value))),
             {.Size = text_size::Count, .Ink = ink::Second, .At = Align::MiddleRight});
  // Without silk the price keeps the limit for gold, which doesn't depend on the count.
  if (!silkAllowed_) return;
  const std::string_view kind =
      inSilk_ ? skin_.Word("Silk") : skin_.TextOr("UIIT_STT_GOLD", "Gold");
  if (DrawButton(gui, skin_, "silk", {price.Right() + Gap, at.y, Silk, at.height}, kind,
                 {.TextSize = 15}))
    inSilk_ = !inSilk_;
  // Repeated on each draw, since the count or the kind may have changed: a silk price at the limit
  // for 1 piece falls to 1073741823 when the count becomes 2.
  Limit(price_, count_.Value, inSilk_);
}

// The stall form is tested first because it draws two fields of its own. A settled number has no
// field to type in, so the thing takes the whole width.
void StoreAmountBox::DrawHead(engine::Gui& gui, Rect at) {
  constexpr float Number = 150;
  if (form_ == Form::StallPrice) return DrawStallFields(gui, {at.x, at.y + 8, at.width, 40});
  if (IsSettled()) return DrawThing(gui, {at.x, at.y + 6, at.width, SlotSide});
  // Of a width of 360 the number takes 150 and the space before it 12, which leaves 198 for the
  // gold or the thing.
  const Rect left{at.x, at.y + 6, at.width - Number - 12, SlotSide};
  if (form_ == Form::Gold)
    gold_.Draw(gui, skin_, left, count_.Limit);
  else
    DrawThing(gui, left);
  DrawNumber(gui, {at.Right() - Number, at.y + 8, Number, 40}, count_, true);
}

void StoreAmountBox::DrawAnswers(engine::Gui& gui, Rect at) {
  constexpr float Button = 140, Gap = 16;
  // The pair is centred: OK runs from 148 to 8 left of the middle, Cancel from 8 to 148 right of
  // it.
  const Rect ok{at.Center().x - Button - Gap / 2, at.y, Button, at.height};
  engine::GuiKeys::Take("ok");
  // Asked before the button is drawn, so that || can't skip it.
  const bool sends = SendsForm(gui);
  if (DrawButton(gui, skin_, "ok", ok, skin_.TextOr("UIIT_CTL_OK", "OK"), {.Main = Dye::Madder}) ||
      sends)
    ConfirmAmount();
  if (DrawButton(gui, skin_, "cancel", {ok.Right() + Gap, at.y, Button, at.height},
                 skin_.TextOr("UIIT_CTL_CANCEL", "Cancel")))
    Close();
}

Rect StoreAmountBox::Draw(engine::Gui& gui, const HudScreen& screen) {
  if (!Open) return {};
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  // From here on sizes are in window units: a screen of 1600 at a unit of 2 has room for 800.
  const Vec2 room = screen.Size / unit;
  const auto front = gui.Depth(-3);
  // Covers the whole room and not just the box, so that what lies behind can't be reached while
  // the question is open.
  gui.Block({0, 0, room.x, room.y});
  gui.ClearFocus();  // of a field behind it: whatever is typed is for the number
  gui.Fill({0, 0, room.x, room.y}, ink::Sunk.WithAlpha(0.45f));
  constexpr float Answers = 44, Row = 48, Width = Size.x - 2 * Margin;
  // The short form is for a few pieces of a real item. Gold and stall prices need the full keypad,
  // and a settled count needs none.
  const bool few = !IsSettled() && thing_.RefId != 0 && count_.Limit <= Few &&
                   (form_ == Form::Trade || form_ == Form::Count);
  const auto compared = few ? Compared(kit_, thing_.RefId) : std::vector<InfoLine>();
  const float lines = compared.empty() ? 0 : HeightOf(gui, compared, Width) + 10;
  // Settled, the height is 118 + 44 + 20 = 182. The short form takes 118 + 48 + 20 = 186 and the
  // lines of comparison; any other takes the full 340.
  const Vec2 size{Size.x, IsSettled() ? KeysTop + Answers + Margin
                          : few       ? KeysTop + lines + Row + Margin
                                      : Size.y};
  const auto corner = gui.Move(glm::round((room - size) / 2.0f));
  const Rect all{0, 0, size.x, size.y};
  if (DrawWindow(
          gui, skin_, "close", all,
          {.Title = title_, .Family = "interface/messagebox/msgbox2_window_", .Cross = true}))
    Close();
  // The keypad's single row shows the number itself, so the head has no number field and the thing
  // gets the full width.
  if (few) {
    DrawThing(gui, {Margin, HeadTop + 6, Width, SlotSide});
    DrawInfoLines(gui, {Margin, KeysTop - 4, Width, lines}, compared);
  } else {
    DrawHead(gui, {Margin, HeadTop, Width, KeysTop - HeadTop});
  }
  if (IsSettled()) {
    DrawAnswers(gui, {Margin, KeysTop, size.x - 2 * Margin, Answers});
    return gui.ToScreen(all);
  }
  // The keypad checks only the number it is typing into, so both are checked here: a stall's count
  // may be fine while its price is still 0.
  const bool priced = form_ != Form::StallPrice || price_.IsAllowed();
  // The keys move down by the height of the comparison, which is 0 when there is none.
  if (keypad_.Draw(gui, {Margin, KeysTop + lines}, Typed(), priced && count_.IsAllowed()))
    ConfirmAmount();
  return gui.ToScreen(all);
}

}  // namespace hud
