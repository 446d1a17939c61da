/*
 * Shows one stall, either the player's own or one he visits, with its goods, its visitors and a
 * talk log. Contents come in whole through Show, from AskRows or Sample, and the drawing methods
 * read them from contents_. Own and Operating together decide what a touch on the goods means.
 * Wishes leave through callbacks; the window doesn't change the goods by itself but waits for new
 * contents.
 */
#include "hud/windows/stall/stall_window.h"

#include <fmt/format.h>
#include <utility>

#include "engine/platform/texts.h"
#include "hud/hud_kit.h"
#include "hud/kit/bag_items.h"
#include "hud/kit/buttons.h"
#include "hud/kit/grouped_amount.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"
#include "net/records/stalls.h"

namespace hud {

using engine::Rect;

namespace {

constexpr ItemGrid::Shape Places{
    .Columns = 5, .Rows = 2, .Pitch = {416.0f / 5, 68}, .Side = 46, .Fixed = true};
// GoodsHeight repeats the rows and the pitch of Places, two times 68, and has to change with them,
// or the grid and the parts below it no longer fit together.
constexpr float HeadHeight = 44, GoodsHeight = 2 * 68, DeedsHeight = 36, VisitorsHeight = 20;

}  // namespace

StallWindow::StallWindow(HudKit& kit)
    : FramedWindow("Stall", kit), goods_(kit, {net::BagKind::Stall}, Places) {
  log_.TextSize = text_size::Note;
}

void StallWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("AskStallName", [this] { AskStallName(); });
  table.AddOperation("AskStallOwnerMessage", [this] { AskStallOwnerMessage(); });
  table.AddOperation("ToggleStallOperating", [this] { ToggleStallOperating(); });
  table.AddOperation("CloseOrLeaveStall", [this] { CloseOrLeaveStall(); });
  table.AddOperation("EditStallEntry", [this](int place) { EditStallEntry(place); });
  table.AddOperation("RemoveGoods", [this](int place) { RemoveGoods(place); });
  table.AddOperation("BuyStallSlot", [this](int place) { BuyStallSlot(place); });
}

void StallWindow::Begin() {
  // Both the log and a half-typed line go, so nothing said at the former stall is carried into
  // this one.
  log_.Clear();
  typed_.clear();
  Changed();
  Open = true;
}

void StallWindow::AddLine(std::string text, engine::Color ink) {
  log_.Add({.Text = std::move(text), .Ink = ink, .Spans = {}});
}

void StallWindow::OnClosed() {
  FramedWindow::OnClosed();
  kit_.Tooltip->Close();
}

void StallWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  // Empty contents also clear the keeper, so the title falls back to the window's own.
  Show({});
  log_.Clear();
  typed_.clear();
}

std::string_view StallWindow::Title() const {
  // The result may point into contents_, so it holds only until the next Show.
  return contents_.Keeper.empty() ? FramedWindow::Title() : contents_.Keeper;
}

void StallWindow::AskRows() {
  // No answer leaves the former contents standing.
  if (auto laid = Laid()) Show(std::move(*laid));
}

void StallWindow::Show(Contents contents) {
  contents_ = std::move(contents);
  // Expects the bare names, as contents passed through here twice would get the word twice. An
  // empty list stays empty, which is how DrawBody knows to leave the line out.
  if (!contents_.Visitors.empty())
    contents_.Visitors = fmt::format("{}: {}", skin_.Word("Visitors"), contents_.Visitors);
  goods_.Show(contents_.Goods, net::StallPlaces);
}

void StallWindow::DrawHead(engine::Gui& gui, Rect at) const {
  if (!gui.Repainting()) return;
  constexpr float Mark = 110;
  DrawText(gui, {at.x, at.y, at.width - Mark, 24}, contents_.Title,
           {.Bold = true, .LeastSize = text_size::Count});
  DrawText(gui, {at.Right() - Mark, at.y, Mark, 24},
           skin_.Word(contents_.Operating ? "Operating" : "Modifying"),
           {.Size = text_size::Note,
            .Ink = contents_.Operating ? ink::Good : ink::Second,
            .At = engine::Align::MiddleRight,
            .Bold = true});
  DrawText(gui, {at.x, at.y + 22, at.width, 20}, contents_.Greeting,
           {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = text_size::Count});
}

void StallWindow::DrawGoods(engine::Gui& gui, Rect at) {
  using enum ItemGrid::Touch::Act;
  const ItemGrid::Touch touch = goods_.Draw(gui, {at.x, at.y});
  // Goods may be altered only in the own stall and while it isn't operating.
  const bool changes = contents_.Own && !contents_.Operating;
  if (touch.Did == Tap) {
    // A tap buys in somebody else's stall and edits in the own one while it is being modified. In
    // the own stall while it operates neither applies, and the tap goes on to the tip below.
    if (!contents_.Own) return BuyStallSlot(touch.Slot);
    if (changes) return EditStallEntry(touch.Slot);
  }
  if (touch.Did == Tap || touch.Did == Ask) {
    std::vector<TooltipWindow::Button> deeds;
    // The place is copied into the button's action, since touch is gone when that is pressed.
    if (changes)
      deeds.push_back({std::string(skin_.Word("Remove")),
                       [this, place = touch.Slot] { RemoveGoods(place); }, true});
    kit_.Tooltip->Show(gui, touch.At, kit_.ItemLines(*touch.Thing), std::move(deeds));
  }
  // Only things from the default bag can be laid out, and only under the same condition as
  // editing; other drops are ignored.
  if (touch.Did == Drop && changes && touch.Cargo->From == DragSource::BagItem &&
      touch.Cargo->Bag == net::BagId{})
    RegisterStallItem(touch.Cargo->Item, touch.Slot);
}

void StallWindow::DrawDeeds(engine::Gui& gui, Rect at) {
  constexpr float Gap = 6;
  const bool offline = ShowOfflineStallButton();
  // Three buttons have two gaps between them and four have three: at a width of 416 that gives
  // about 134.7 or 99.5 for each.
  const float wide = (at.width - (offline ? 3 : 2) * Gap) / (offline ? 4 : 3);
  const auto button = [&](int place, std::string_view name, std::string_view text,
                          std::optional<Dye> main = {}) {
    const Rect there{at.x + static_cast<float>(place) * (wide + Gap), at.y + 2, wide,
                     at.height - 4};
    return DrawButton(gui, skin_, name, there, text, {.Main = main, .TextSize = text_size::Note});
  };
  if (button(0, "name", skin_.Word("Name"))) AskStallName();
  if (button(1, "greeting", skin_.Word("Greeting"))) AskStallOwnerMessage();
  if (button(2, "trade", skin_.Word(contents_.Operating ? "Modify" : "Operate"), Dye::Moss))
    ToggleStallOperating();
  if (offline && button(3, "offline", skin_.Text("TVM_STALL_OFFLINE"))) AskOfflineStall();
}

void StallWindow::Say() {
  // The field is emptied even if only blanks were typed; in that case nothing is sent.
  const std::string text(engine::Trim(std::exchange(typed_, {})));
  if (!text.empty()) SendStallChat(text);
}

void StallWindow::DrawTalk(engine::Gui& gui, Rect log, Rect line) {
  constexpr float Button = 84, Height = 38;
  constexpr std::size_t Longest = 100;
  log_.Draw(gui, "log", log);
  const float top = line.Center().y - Height / 2;
  DrawTextField(gui, skin_, "line", {line.x, top, line.width - Button - 8, Height}, typed_,
                {.GreatestLength = Longest, .TextSize = text_size::Note});
  const Rect say{line.Right() - Button, top, Button, Height};
  // Return is for him who writes here; else for a box above, or the general chat.
  const bool sends =
      !typed_.empty() && gui.IsTopAt("say", gui.ToScreen(say).Center()) && SendsForm(gui);
  // The button comes first in the condition, so it is drawn even when Return sends; both together
  // still call Say once.
  if (DrawButton(gui, skin_, "say", say, skin_.TextOr("TVM_CHAT_SEND", "Send"),
                 {.TextSize = text_size::Note}) ||
      sends)
    Say();
}

void StallWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size, {.Footer = true});
  Rect rest = body.Contents;
  // Cuts a row off the top of what is left, so the order of the calls is the order on the screen.
  // The log gets the remainder: an own stall with visitors uses 44 + 136 + 36 + 20 = 236 above it,
  // a visited one without visitors 180.
  const auto take = [&rest](float height) {
    const Rect row{rest.x, rest.y, rest.width, height};
    rest.y += height;
    rest.height -= height;
    return row;
  };
  DrawHead(gui, take(HeadHeight));
  DrawGoods(gui, take(GoodsHeight));
  if (contents_.Own) DrawDeeds(gui, take(DeedsHeight));
  if (!contents_.Visitors.empty())
    DrawText(gui, take(VisitorsHeight), contents_.Visitors,
             {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = text_size::Count});
  gui.Fill({rest.x, rest.y + 1, rest.width, 1}, ink::Line);
  DrawTalk(gui, {rest.x, rest.y + 4, rest.width, rest.height - 4}, body.Footer);
}

// As if somebody had laid out the first things of the own bag; "trading": they can be bought;
// "visit": they are somebody else's.
void StallWindow::Sample(std::string_view text) {
  // "visit" also counts as operating, since any text that isn't empty does.
  Contents contents{.Own = text != "visit",
                    .Operating = !text.empty(),
                    .Keeper = text == "visit" ? "Aldis" : "",
                    .Title = "Cheap potions",
                    .Greeting = "Fresh from the still this morning.",
                    .Visitors = "Isolde, Rowan",
                    .Goods = {}};
  if (const net::OwnCharacterState* own = kit_.OwnCharacter())
    for (const net::InventoryItem& item : own->Inventory) {
      // Seven goods leave three of the ten places free.
      if (contents.Goods.size() == 7) break;
      if (item.Slot < net::FirstBagSlot) continue;
      // The sample price grows with the bag slot: slot 13 gives 180 * (1 + 169) = 30600.
      ItemGrid::Item shown{.Thing = item,
                           .Shown = SlotItemOf(skin_.Data(), item),
                           .Below = GroupedAmount(180 * (1 + item.Slot * item.Slot))};
      // The copy takes its place in the stall instead of its bag slot, from 0 on without gaps.
      shown.Thing.Slot = static_cast<std::uint8_t>(contents.Goods.size());
      contents.Goods.push_back(std::move(shown));
    }
  // Has to precede the lines below, as it clears the log.
  Begin();
  Show(std::move(contents));
  AddLine("Isolde:Are there any green ones left?", ink::Linen);
  AddLine("Aldis:Tomorrow. Take a blue one, it keeps you awake on the long way to the marsh.",
          ink::Second);
}

}  // namespace hud
