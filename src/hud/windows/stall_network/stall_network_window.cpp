/*
 * Shows what the stalls of the town offer, searched by class, type and degree, and lets the player
 * buy from a seller or whisper to him. PressSearch sends the three choices out through the Search
 * callback; the offers are then read from Results, which also holds their order. AskRows brings
 * lists, page, selection and card in line with Results, and DrawBody draws them and turns touches
 * into the same calls that scripts use. The chosen offer is kept by its serial, not by its row, so
 * it outlasts sorting and turning pages.
 */
#include "hud/windows/stall_network/stall_network_window.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/goods_tree.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/gold_line.h"
#include "hud/kit/grouped_amount.h"
#include "hud/kit/page_turner.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "net/records/own_character.h"

namespace hud {

using engine::Align;
using engine::Gui;
using engine::Rect;
using Order = StallNetworkResults::Order;

namespace {

constexpr float Card = 220, Gap = 8, Button = 44;
// Numbers in FillClasses takes its size from this: raising it without adding words leaves blank
// choices at the end, and lowering it alone does not compile.
constexpr int HighestDegree = 15;
// By their columns; nothing is sorted by its picture.
constexpr std::array<std::string_view, 6> Fields{"number", "",         "name",
                                                 "level",  "quantity", "price"};
// Runs parallel to Fields and to the columns set in AskRows, so one index serves all three: 5 is
// "price", Order::Price and the last column. The picture at 1 has an order only to keep the places
// aligned.
constexpr std::array<Order, 6> Orders{Order::Number, Order::Number,   Order::Name,
                                      Order::Level,  Order::Quantity, Order::Price};

}  // namespace

StallNetworkWindow::StallNetworkWindow(HudKit& kit) : FramedWindow("StallNet", kit) {
  // FillRow reads page_ when it is called, so the row counts from the top of the page that shows
  // then.
  list_.Fill = [this](int row, ListRow& made) { FillRow(row, made); };
}

void StallNetworkWindow::OnOpened() {
  // Made-up offers need no leave and no search, which would ask for real ones. Otherwise a no from
  // MayOpen shuts the window before anything is searched.
  if (sampled_) return;
  if (!MayOpen())
    Open = false;
  else
    PressSearch();
}

void StallNetworkWindow::OnClosed() {
  FramedWindow::OnClosed();
  // The mark is read and cleared in one step: a sample closes without EndSearch, since it began no
  // search, and the next opening is a real one again.
  if (!std::exchange(sampled_, false)) EndSearch();
  // Offers, choice and page go, but class, type and degree stay, so the next opening searches for
  // the same as before.
  Results.Clear();
  chosen_ = 0;
  page_ = 0;
}

void StallNetworkWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  class_ = type_ = degree_ = 0;
  Results.Clear();
  // No column is marked as sorted, which StateLines writes as "number". Results keeps its own
  // order and has to be told separately.
  list_.SortedBy = -1;
  Results.Sort(Order::Number, false);
}

void StallNetworkWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  // The operations drop the answers of the methods, so whoever calls them through the table does
  // not hear that an index was refused.
  table.AddOperation("ChooseClass", [this](int index) { ChooseClass(index); });
  table.AddOperation("ChooseType", [this](int index) { ChooseType(index); });
  table.AddOperation("ChooseDegree", [this](int index) { ChooseDegree(index); });
  table.AddOperation("SelectRow", [this](int row) { SelectRow(row); });
  table.AddOperation("PressSearch", [this] { PressSearch(); });
}

// ---- what can be chosen

void StallNetworkWindow::FillClasses() {
  const gamedata::GameDataContext& data = skin_.Data();
  // "All goods" takes place 0, so a class stands one place later here than in the tree; FillTypes
  // and Type take that 1 off again.
  classes_ = {skin_.Word("All goods")};
  for (const auto& one : data.Data().Goods->Classes())
    classes_.push_back(data.LookUpText(one.NameKey));
  degrees_ = {skin_.Word("All degrees")};
  static constexpr std::array<std::string_view, HighestDegree> Numbers{
      "1", "2", "3", "4", "5", "6", "7", "8", "9", "10", "11", "12", "13", "14", "15"};
  degrees_.insert(degrees_.end(), Numbers.begin(), Numbers.end());
  // A type means something only within its class, so both fall back to "all" together when the
  // class is no longer there.
  if (class_ >= std::ssize(classes_)) class_ = type_ = 0;
  FillTypes();
}

void StallNetworkWindow::FillTypes() {
  const gamedata::GameDataContext& data = skin_.Data();
  types_ = {skin_.Word("All types")};
  if (class_ > 0)
    for (const auto& one : data.Data().Goods->Classes()[static_cast<std::size_t>(class_ - 1)].Types)
      types_.push_back(data.LookUpText(one.NameKey));
  // A class with two types gives three entries, 0 to 2, so a type_ of 3 falls back to 0.
  if (type_ >= std::ssize(types_)) type_ = 0;
}

// One id carries both choices. Class 2 with type 3 gives Classes()[1].Types[2].Id, class 2 with
// type 0 gives the id of the class itself, and class 0 gives 0 for all goods.
std::uint32_t StallNetworkWindow::Type() const {
  const auto classes = skin_.Data().Data().Goods->Classes();
  if (class_ <= 0 || class_ > std::ssize(classes)) return 0;
  const auto& one = classes[static_cast<std::size_t>(class_ - 1)];
  return type_ <= 0 || type_ > std::ssize(one.Types)
             ? one.Id
             : one.Types[static_cast<std::size_t>(type_ - 1)].Id;
}

bool StallNetworkWindow::ChooseClass(int index) {
  // Filled here first, because a script may choose before AskRows has run, when the list is still
  // empty and would refuse every index.
  FillClasses();
  if (index < 0 || index >= std::ssize(classes_)) return false;
  // Another class drops the type, whose number belonged to the old one; choosing the same class
  // again keeps it. No search starts here, that takes PressSearch.
  if (std::exchange(class_, index) != index) type_ = 0;
  FillTypes();
  return true;
}

bool StallNetworkWindow::ChooseType(int index) {
  // This fills the types too, for the class that is chosen now, so the index is checked against
  // the right list.
  FillClasses();
  if (index < 0 || index >= std::ssize(types_)) return false;
  type_ = index;
  return true;
}

bool StallNetworkWindow::ChooseDegree(int degree) {
  if (degree < 0 || degree > HighestDegree) return false;
  degree_ = degree;
  return true;
}

void StallNetworkWindow::PressSearch() {
  // The degree fits the narrower type, as ChooseDegree lets through 0 to 15 only. Page and choice
  // are left alone; AskRows later limits the page and forgets an offer that is gone.
  Search(Type(), static_cast<std::uint8_t>(degree_));
  Changed();
}

bool StallNetworkWindow::SelectRow(int row) {
  if (row < 0 || row >= Results.CountOn(page_)) return false;
  // The serial is taken at once, since the same row holds another offer after sorting or turning
  // the page.
  chosen_ = Results.At(page_, row).Offer.Serial;
  Changed();
  return true;
}

bool StallNetworkWindow::SortBy(std::string_view field) {
  const auto found = std::ranges::find(Fields, field);
  if (field.empty() || found == Fields.end()) return false;
  list_.SortedBy = -1;  // asked for twice it stays in that order, where a second tap turns it round
  list_.SortBy(static_cast<int>(found - Fields.begin()));
  Results.Sort(Orders[static_cast<std::size_t>(found - Fields.begin())], list_.Descending);
  // Sorting moves offers between pages, so the old page number would show an arbitrary part; the
  // player starts again at the top.
  page_ = 0;
  Changed();
  return true;
}

bool StallNetworkWindow::TurnTo(int page) {
  // Results has one page at least, so page 0 is accepted even when nothing was found.
  if (page < 0 || page >= Results.Pages()) return false;
  page_ = page;
  list_.ScrollToTop();
  Changed();
  return true;
}

// ---- what shows

void StallNetworkWindow::FillRow(int row, ListRow& made) const {
  const ShownOffer& one = Results.At(page_, row);
  const SilkPrice silk = SilkOf(one.Offer);
  const gamedata::ObjectRow* thing = skin_.Data().Data().ObjectById(one.Offer.Item.RefId);
  std::string_view icon = thing ? thing->IconPath : std::string_view();
  // Icons are asked for without this ending: "a/b.ddj" becomes "a/b". An object that the tables
  // lack leaves the path empty.
  if (icon.ends_with(".ddj")) icon.remove_suffix(4);
  using enum SilkPrice::Stage;
  // The list shows the price of one piece. Gold comes that way already, but silk is set for the
  // whole lot and is divided: 100 silk for 4 pieces shows 25. The lower bound of 1 keeps a count
  // of 0 from dividing by zero.
  const std::string price =
      silk.Is == Pending ? "…"
      : silk.Is == Set
          ? fmt::format("{} {}",
                        GroupedAmount(silk.Amount / std::max<std::uint16_t>(1, one.Offer.Count)),
                        skin_.Word("Silk"))
          : GroupedAmount(static_cast<std::int64_t>(one.Offer.Price));
  // The cells follow the columns of AskRows one by one; a change to one list needs the same change
  // in the other.
  made.Cells = {ListCell(std::to_string(one.Offer.Row), ink::Hint),
                ListCell::Picture(std::string(icon)),
                ListCell(one.Name, one.Own      ? ink::Rare
                                   : one.Usable ? ink::Linen
                                                : ink::Bad),
                ListCell(std::to_string(one.Level), one.Usable ? ink::Second : ink::Bad),
                ListCell(std::to_string(one.Offer.Count), ink::Second),
                ListCell(price, silk.Is == None ? ink::Saffron : ink::Fine)};
}

void StallNetworkWindow::ShowCard() {
  const ShownOffer* one = Chosen();
  // With nothing chosen the card gets no lines, which also takes away those of an offer that has
  // gone.
  if (!one) return card_.Show({});
  using Kind = InfoLine::Kind;
  std::vector<InfoLine> lines = kit_.ItemLines(one->Offer.Item);
  const SilkPrice silk = SilkOf(one->Offer);
  lines.push_back({.Is = Kind::Rule});
  lines.push_back({.Is = Kind::Pair,
                   .Text = std::string(skin_.Word("Seller")),
                   .Value = one->Offer.SellerName});
  if (one->Offer.Count > 1)
    lines.push_back({.Is = Kind::Pair,
                     .Text = std::string(skin_.Word("Quantity")),
                     .Value = std::to_string(one->Offer.Count)});
  // Here the sum for the whole lot stands, unlike in the list. Gold is multiplied, so 4 pieces at
  // 1,250 make 5,000, while the silk amount is the sum already.
  if (silk.Is == SilkPrice::Stage::None)
    lines.push_back(
        {.Is = Kind::Strong,
         .Text = fmt::format(
             "{} {}", GroupedAmount(static_cast<std::int64_t>(one->Offer.Price * one->Offer.Count)),
             skin_.TextOr("UIIT_STT_GOLD", "Gold")),
         .Ink = ink::Rare});
  else
    lines.push_back(
        {.Is = Kind::Strong,
         .Text = silk.Is == SilkPrice::Stage::Pending
                     ? std::string("…")
                     : fmt::format("{} {}", GroupedAmount(silk.Amount), skin_.Word("Silk")),
         .Ink = ink::Fine});
  card_.Show(std::move(lines));
}

void StallNetworkWindow::AskRows() {
  FillClasses();
  // Removed offers can leave fewer pages: on the third of three, page_ is 2 and becomes 1 when two
  // remain. As Pages() is at least 1, the upper bound never falls below 0.
  page_ = std::clamp(page_, 0, Results.Pages() - 1);
  list_.Columns = {
      {.Label = std::string(skin_.Word("No.")), .Share = 0.55f},
      {.Share = 0.5f},
      {.Label = std::string(skin_.Word("Name")), .Share = 2.3f},
      {.Label = std::string(skin_.Word("Level")), .Share = 0.75f, .At = Align::MiddleCenter},
      {.Label = std::string(skin_.Word("Quantity")), .Share = 0.85f, .At = Align::MiddleRight},
      {.Label = std::string(skin_.Word("Price")), .Share = 1.25f, .At = Align::MiddleRight}};
  // All that is held is sorted, not this page of it: its rows stand in order already.
  for (ListColumn& column : list_.Columns)
    if (!column.Label.empty())
      column.Before = [this](int a, int b) { return list_.Descending ? a > b : a < b; };
  list_.Empty = skin_.Word("No stall has that now.");
  // Looked up anew by serial. When the chosen offer lies on another page no row is marked, yet the
  // card goes on showing it.
  list_.Selected = -1;
  for (int row = 0; row < Results.CountOn(page_); ++row)
    if (Results.At(page_, row).Offer.Serial == chosen_) list_.Selected = row;
  // Chosen() looks through all pages held, so the choice is dropped only when the offer itself is
  // gone.
  if (!Chosen()) chosen_ = 0;
  ShowCard();
  // Handed to list_.Draw beside the number of rows, which alone would not tell other content of
  // the same length.
  ++revision_;
}

void StallNetworkWindow::DrawBody(Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size, {.Footer = true});
  const Rect all = body.Contents;
  // The card keeps its width and the list takes the rest: of 1,000 across, 1,000 - 220 - 8 = 772
  // remain.
  const Rect left{all.x, all.y, all.width - Card - Gap, all.height};
  DrawOffers(gui,
             {left.x, left.y + FormRowHeight + 2, left.width, left.height - FormRowHeight - 2});
  DrawChoices(gui, {left.x, left.y, left.width, FormRowHeight});
  card_.Draw(gui, {left.Right() + Gap, all.y, Card, all.height},
             skin_.Word("Choose something to see more of it."));
  DrawFooter(gui, body.Footer);
}

void StallNetworkWindow::DrawChoices(Gui& gui, Rect at) {
  constexpr float Press = 104;
  // The button and one gap come off first: 772 across leaves (772 - 104 - 8) / 3 = 220 for each
  // drop-down.
  const float wide = (at.width - Press - Gap) / 3;
  // The drop-downs write to copies, so that ChooseClass can still compare the new class with the
  // old one and drop the type.
  int classNow = class_, typeNow = type_, degreeNow = degree_;
  bool searches =
      form_.DropDown(gui, "class", {at.x, at.y, wide, at.height}, {}, classes_, classNow);
  // Joined with |= and not ||, which would skip drawing the later controls once an earlier one was
  // touched.
  searches |=
      form_.DropDown(gui, "type", {at.x + wide, at.y, wide, at.height}, {}, types_, typeNow);
  searches |= form_.DropDown(gui, "degree", {at.x + 2 * wide, at.y, wide, at.height}, {}, degrees_,
                             degreeNow);
  // After a change of class typeNow still counts in the old list of types, so it is thrown away.
  if (classNow != class_)
    ChooseClass(classNow);
  else
    type_ = typeNow;
  degree_ = degreeNow;
  searches |= DrawButton(gui, skin_, "search", {at.Right() - Press, at.y + 2, Press, Button},
                         skin_.Word("Search"), {.TextSize = text_size::Note});
  // Comes last, when all three choices are stored, so the search uses what was picked in this very
  // frame.
  if (searches) PressSearch();
}

void StallNetworkWindow::DrawOffers(Gui& gui, Rect at) {
  // Waiting shows only while the page is empty; offers that are here already stay in view while
  // further pages come in.
  list_.Waiting = Results.CountOn(page_) == 0 && Waits();
  // The list changes its own sorting while it draws, so the state from before is kept to notice a
  // tapped heading.
  const int sorted = list_.SortedBy;
  const bool descending = list_.Descending;
  const auto touched = list_.Draw(gui, skin_, "offers", at, Results.CountOn(page_), revision_);
  if (list_.SortedBy != sorted || list_.Descending != descending) {
    Results.Sort(Orders[static_cast<std::size_t>(list_.SortedBy)], list_.Descending);
    page_ = 0;
    list_.ScrollToTop();
    Changed();
  } else if (touched.Did == ListView::Act::Chosen) {
    // Reached only when the order stayed the same; after a sort the touched row would name a
    // different offer.
    SelectRow(touched.Row);
  }
}

void StallNetworkWindow::DrawFooter(Gui& gui, Rect at) {
  constexpr float Pages = 170, Wide = 128;
  const float top = at.y + (at.height - Button) / 2;
  // The turner counts from 1 and page_ from 0, hence the 1 added here and taken off again for
  // TurnTo.
  int page = page_ + 1;
  const bool turned =
      DrawPageTurner(gui, "pages", {at.x, top, Pages, Button}, page, Results.Pages());
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  DrawGold(gui, skin_, {at.x + Pages + 2 * Gap, top, 220, Button}, own ? own->Gold : 0);
  const ShownOffer* chosen = Chosen();
  // Offers of the own stall can be looked at, but neither bought nor whispered about.
  const bool may = chosen && !chosen->Own;
  const bool whispers =
      DrawButton(gui, skin_, "whisper", {at.Right() - 2 * Wide - Gap, top, Wide, Button},
                 skin_.Word("Whisper"), {.TextSize = text_size::Note, .Enabled = may});
  const bool buys =
      DrawButton(gui, skin_, "buy", {at.Right() - Wide, top, Wide, Button},
                 skin_.TextOr("UIIT_STT_BUY", "Buy"), {.Main = row_.Strip, .Enabled = may});
  if (turned) TurnTo(page - 1);
  // Seller and offer are handed on as copies, because chosen points into Results and would dangle
  // if a callback changed what is held there.
  if (whispers) Whisper(std::string(chosen->Offer.SellerName));
  if (buys) Buy(ShownOffer(*chosen));
}

std::vector<std::string> StallNetworkWindow::StateLines() {
  // Brings everything up to date first; it also fills the lists of words and limits the choices to
  // them, which the indexing below relies on.
  AskRows();
  std::vector<std::string> lines{fmt::format(
      "stallnet: {}, class {} {}, type {} {}, degree {}, page {} of {}, {} offers, sort {}{}{}",
      Open ? "open" : "closed", class_, classes_[static_cast<std::size_t>(class_)], type_,
      types_[static_cast<std::size_t>(type_)], degree_, page_ + 1, Results.Pages(), Results.Count(),
      list_.SortedBy < 0 ? "number" : Fields[static_cast<std::size_t>(list_.SortedBy)],
      list_.Descending ? " down" : "", Waits() ? ", loading" : "")};
  for (int row = 0; row < Results.CountOn(page_); ++row) {
    const ShownOffer& one = Results.At(page_, row);
    const SilkPrice silk = SilkOf(one.Offer);
    // Rows count from 1 here, so "row 1" is SelectRow(0). A gold price is for one piece, a silk
    // price for the lot.
    lines.push_back(
        fmt::format("row {}{}: {} x{} {} {}", row + 1, one.Offer.Serial == chosen_ ? "*" : "",
                    one.Name, one.Offer.Count,
                    silk.Is == SilkPrice::Stage::None  ? fmt::format("{} gold", one.Offer.Price)
                    : silk.Is == SilkPrice::Stage::Set ? fmt::format("{} silk in all", silk.Amount)
                                                       : std::string("being priced"),
                    one.Offer.SellerName));
  }
  return lines;
}

// As if stalls had the first weapons of the game.
void StallNetworkWindow::Sample(std::string_view) {
  constexpr std::array<std::string_view, 4> Sellers{"Isolde", "Corvin", "Tamsin", "Rowan"};
  constexpr int Most = 22;
  const gamedata::GameDataContext& data = skin_.Data();
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  std::vector<ShownOffer> offers;
  for (const gamedata::ObjectRow& row : data.Data().Objects->All()) {
    if (!row.AsItem() || row.AsItem()->WeaponKind == 0 || std::ssize(offers) == Most) continue;
    const auto number = static_cast<std::uint32_t>(offers.size());
    ShownOffer& one = offers.emplace_back();
    // The number makes the offers differ but come out the same each time: the third, number 2,
    // costs 1,250 + 4 * 7,919 = 32,926. Serials start at 1 because 0 means that nothing is chosen.
    one.Offer = {.Row = number + 1,
                 .SellerName = std::string(Sellers[number % Sellers.size()]),
                 .Count = 1,
                 .Price = 1'250 + number * number * 7'919,
                 .Serial = number + 1};
    one.Offer.Item.RefId = row.Id;
    one.Offer.Item.Class = net::ItemClass::Equipment;
    one.Offer.Item.PlusLevel = static_cast<std::uint8_t>(number % 5);
    one.Offer.Item.Durability = static_cast<std::uint32_t>(row.AsItem()->MaxDurability);
    one.Name = data.LookUpText(row.NameKey);
    if (one.Offer.Item.PlusLevel > 0) one.Name += fmt::format(" (+{})", one.Offer.Item.PlusLevel);
    one.Level = row.Level;
    // Without an own character everything counts as usable.
    one.Usable = !own || own->Level >= row.Level;
  }
  sampled_ = Open = true;
  // Needed before Take, which adds a further page to what is held.
  Results.Clear();
  Results.Take(1, std::move(offers));
  // The third row, so that the card has something to show. With fewer than three weapons SelectRow
  // refuses and the choice stays as it was.
  SelectRow(2);
}

}  // namespace hud
