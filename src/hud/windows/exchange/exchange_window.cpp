/*
 * Shows an exchange between two characters: the partner's offer above, the own one below, then a
 * log and the two buttons. What both have laid out lies in `offers_`, which `Show` replaces
 * together with the contents of both grids, and from which the sides are drawn. Touches are passed
 * on to `RemoveItem`, `DropItem`, `AskGold`, `Cancel` or `PressExchangeAction`, while a new state
 * comes in when `AskRows` fetches it by `Laid`.
 */
#include "hud/windows/exchange/exchange_window.h"

#include <algorithm>
#include <utility>

#include "hud/hud_kit.h"
#include "hud/kit/bag_items.h"
#include "hud/kit/buttons.h"
#include "hud/kit/gold_line.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/exchange.h"
#include "net/records/own_character.h"

namespace hud {

using engine::Rect;

namespace {

constexpr ItemGrid::Shape Table{
    .Columns = 6, .Rows = 2, .Pitch = {54, 48}, .Side = 46, .Fixed = true};
constexpr float HeadHeight = 26, GoldHeight = 36, BodyWidth = 80;
// The 48 repeats the pitch of `Table` and the 2 its rows: 26 + 96 + 36 make 158. Change them
// together, or the gold line would overlap the grid or stand apart from it.
constexpr float SideHeight = HeadHeight + 2 * 48 + GoldHeight;

void DrawMark(engine::Gui& gui, Rect at, std::string_view text, engine::Color ink) {
  DrawText(gui, at, text,
           {.Size = text_size::Note, .Ink = ink, .At = engine::Align::MiddleRight, .Bold = true});
}

}  // namespace

ExchangeWindow::ExchangeWindow(HudKit& kit)
    : FramedWindow("Exchange", kit),
      own_(kit, {net::BagKind::Exchange}, Table),
      partners_(kit, {net::BagKind::PartnersExchange}, Table) {
  log_.TextSize = text_size::Note;
}

void ExchangeWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("PressExchangeAction", [this] { PressExchangeAction(); });
  table.AddOperation("Cancel", [this] { Cancel(); });
  table.AddOperation("RemoveItem", [this](int place) { RemoveItem(place); });
  table.AddOperation("AskGold", [this] { AskGold(); });
}

void ExchangeWindow::Begin(std::string partner, std::string guild) {
  partner_ = std::move(partner);
  guild_ = std::move(guild);
  log_.Clear();
  yaw_ = 0;
  Changed();
  Open = true;
}

void ExchangeWindow::AddLine(std::string text, engine::Color ink) {
  log_.Add({.Text = std::move(text), .Ink = ink, .Spans = {}});
}

// Asks once more whether the step is allowed: the operation of the same name gets here without the
// button, which is disabled when it isn't.
void ExchangeWindow::PressExchangeAction() {
  if (NextStep().Enabled) TakeStep();
}

void ExchangeWindow::OnClosed() {
  FramedWindow::OnClosed();
  // A tip left open would keep a button that still calls `RemoveItem` on this window.
  kit_.Tooltip->Close();
}

void ExchangeWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  Show({});
  partner_.clear();
  guild_.clear();
  log_.Clear();
}

// Without an answer from `Laid` the offers last shown stay.
void ExchangeWindow::AskRows() {
  if (auto now = Laid()) Show(std::move(*now));
}

// Moves first and then fills the grids from the member, as the parameter is spent by then and ends
// with the call.
void ExchangeWindow::Show(Offers offers) {
  offers_ = std::move(offers);
  own_.Show(offers_.Own.Things, net::ExchangePlaces);
  partners_.Show(offers_.Partners.Things, net::ExchangePlaces);
}

void ExchangeWindow::DrawHead(engine::Gui& gui, Rect at, std::string_view name,
                              std::string_view guild, const Side& side) const {
  // Nothing in the head can be touched, so it has no part in passes other than painting.
  if (!gui.Repainting()) return;
  constexpr float Mark = 110;
  const TextLook bold{.Bold = true, .LeastSize = text_size::Count};
  // The name goes first: in a width of 300 it gets at most 190, as 110 are kept for the mark. One
  // 80 long takes 90 and leaves the guild 100.
  const float wide = std::min(gui.MeasureText(name, StyleOf(bold)).x + 10, at.width - Mark);
  DrawText(gui, {at.x, at.y, wide, at.height}, name, bold);
  DrawText(gui, {at.x + wide, at.y + 1, at.width - Mark - wide, at.height}, guild,
           {.Size = text_size::Note, .Ink = ink::Second});
  const Rect mark{at.Right() - Mark, at.y, Mark, at.height};
  if (side.Confirmed) DrawMark(gui, mark, skin_.Word("Confirmed"), ink::Good);
}

// `touch.Thing` must be set, as it is read without a check. The button keeps a copy of the slot,
// since `touch` may be gone by the time it is pressed.
void ExchangeWindow::ShowTip(const engine::Gui& gui, const ItemGrid::Touch& touch, bool own) {
  std::vector<TooltipWindow::Button> deeds;
  if (own)
    deeds.push_back({std::string(skin_.Word("Take back")),
                     [this, place = touch.Slot] { RemoveItem(place); }, true});
  kit_.Tooltip->Show(gui, touch.At, kit_.ItemLines(*touch.Thing), std::move(deeds));
}

void ExchangeWindow::DrawPartner(engine::Gui& gui, Rect at) {
  using enum ItemGrid::Touch::Act;
  const Rect body{at.Right() - BodyWidth, at.y, BodyWidth, SideHeight - 4};
  body_.Draw(gui, body, PartnerPicture(yaw_), yaw_);
  at.width -= BodyWidth + 8;
  DrawHead(gui, {at.x, at.y, at.width, HeadHeight}, partner_, guild_, offers_.Partners);
  const auto names = gui.Names("partner");
  const ItemGrid::Touch touch = partners_.Draw(gui, {at.x, at.y + HeadHeight});
  if (touch.Did == Tap || touch.Did == Ask) ShowTip(gui, touch, false);
  const Rect gold{at.x + 2, at.Bottom() - GoldHeight, at.width - 2, GoldHeight};
  DrawGold(gui, skin_, gold, offers_.Partners.Gold);
  if (offers_.Partners.Changed) DrawMark(gui, gold, skin_.Word("Changed"), ink::Bad);
}

void ExchangeWindow::DrawOwn(engine::Gui& gui, Rect at) {
  using enum ItemGrid::Touch::Act;
  constexpr float Button = 128;
  // May be null; the name is then left empty.
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  DrawHead(gui, {at.x, at.y, at.width, HeadHeight}, own ? own->Name : std::string_view(), "",
           offers_.Own);
  const ItemGrid::Touch touch = own_.Draw(gui, {at.x, at.y + HeadHeight});
  // On the own side a tap takes the thing back at once, and asking shows the tip with the same
  // deed as a button. On the partner's side both only show the tip.
  if (touch.Did == Tap) RemoveItem(touch.Slot);
  if (touch.Did == Ask) ShowTip(gui, touch, true);
  if (touch.Did == Drop) DropItem(*touch.Cargo);
  const Rect gold{at.x + 2, at.Bottom() - GoldHeight, at.width - Button - 10, GoldHeight};
  DrawGold(gui, skin_, gold, offers_.Own.Gold);
  if (DrawButton(gui, skin_, "gold", {at.Right() - Button, gold.y + 1, Button, GoldHeight - 4},
                 skin_.Word("Offer gold"),
                 {.TextSize = text_size::Note, .Enabled = !offers_.Own.Confirmed}))
    AskGold();
}

void ExchangeWindow::DrawFooter(engine::Gui& gui, Rect at) {
  constexpr float Gap = 10, Height = 40;
  const float wide = (at.width - Gap) / 2, top = at.Center().y - Height / 2;
  const Step step = NextStep();
  if (DrawButton(gui, skin_, "cancel", {at.x, top, wide, Height},
                 skin_.TextOr("UIIT_CTL_CANCEL", "Cancel")))
    Cancel();
  if (DrawButton(gui, skin_, "step", {at.x + wide + Gap, top, wide, Height}, step.Label,
                 {.Main = Dye::Moss, .Enabled = step.Enabled}))
    PressExchangeAction();
}

void ExchangeWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  constexpr float Gap = 4;
  const WindowBody body = DivideWindow(size, {.Footer = true});
  const Rect& all = body.Contents;
  DrawPartner(gui, {all.x, all.y, all.width, SideHeight});
  const float middle = all.y + SideHeight + Gap;
  gui.Fill({all.x, middle - Gap / 2, all.width, 1}, ink::Line);
  DrawOwn(gui, {all.x, middle, all.width, SideHeight});
  // Two sides of 158 and two gaps of 4 put this 324 below the top; the log gets whatever height
  // remains.
  const float below = middle + SideHeight + Gap;
  gui.Fill({all.x, below - Gap / 2, all.width, 1}, ink::Line);
  log_.Draw(gui, "log", {all.x, below, all.width, all.Bottom() - below});
  DrawFooter(gui, body.Footer);
}

// As if somebody had laid out the first things of the own bag; "confirmed": both have agreed.
}  // namespace hud
