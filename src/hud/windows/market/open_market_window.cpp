/*
 * Shows a market on three tabs: goods to buy, orders, and the own goods beside the own bag.
 * Opening it, turning to a tab or picking a group sends a request. AskRows then copies what is
 * laid out, or the sample, into contents_ and rebuilds the tree, the columns and the selection
 * from it. The Draw methods read contents_ and act on what was touched. The choice is kept as an
 * id, where 0 means none, so that it holds when rows move.
 */
#include "hud/windows/market/open_market_window.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <span>
#include <utility>

#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/goods_tree.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/gold_line.h"
#include "hud/kit/grouped_amount.h"
#include "hud/kit/page_turner.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/bag_rules.h"
#include "net/records/own_character.h"

namespace hud {

using engine::Align;
using engine::Gui;
using engine::Rect;
using Stage = net::MarketListing::Stage;

namespace {

constexpr float Tree = 200, Gap = 8, Button = 44;
constexpr ItemGrid::Shape Bag{.Columns = 5, .Rows = 6, .First = net::FirstBagSlot, .Fixed = true};

// An unknown id gives an empty path. The file ending is cut off, so the result is the bare name of
// the picture.
std::string IconOf(const gamedata::GameDataContext& data, std::uint32_t refId) {
  const gamedata::ObjectRow* row = data.Data().ObjectById(refId);
  std::string_view icon = row ? row->IconPath : std::string_view();
  if (icon.ends_with(".ddj")) icon.remove_suffix(4);
  return std::string(icon);
}

// Begun hours count, and in the last one begun minutes.
std::string TimeLeft(std::uint32_t seconds) {
  constexpr std::uint32_t Minute = 60, Hour = 3'600;
  // So 3,601 seconds give "2 h", but 3,600 still give "60 min".
  return seconds > Hour ? fmt::format("{} h", (seconds + Hour - 1) / Hour)
                        : fmt::format("{} min", (seconds + Minute - 1) / Minute);
}

}  // namespace

OpenMarketWindow::OpenMarketWindow(HudKit& kit)
    : FramedWindow("OpenMarket", kit), bag_(kit, {net::BagKind::Own}, Bag) {
  tree_.Columns = {{}};
  // Row numbers index branches_, so the count handed to tree_.Draw must be its size.
  tree_.Fill = [this](int row, ListRow& made) {
    const Branch& branch = branches_[static_cast<std::size_t>(row)];
    // Three kinds of rows: classes have types and can unfold, types carry the number of their
    // class and stand one step in, and the row for all goods has neither.
    const bool isClass = branch.HasTypes;
    made.Cells = {
        ListCell(std::string(branch.Name), branch.Group == group_ ? ink::Saffron : ink::Linen)};
    made.Depth = isClass || branch.Class < 0 ? 0 : 1;
    if (isClass)
      made.Branch = branch.Class == unfolded_ ? ListRow::Node::Unfolded : ListRow::Node::Folded;
  };
  list_.Fill = [this](int row, ListRow& made) { FillRow(row, made); };
}

void OpenMarketWindow::OnOpened() {
  // A sample needs no answer, so nothing is requested while one is set.
  if (!sample_) Ask();
}

void OpenMarketWindow::OnClosed() {
  FramedWindow::OnClosed();
  // The next opening shows the real market again.
  sample_.reset();
  kit_.Tooltip->Close();
}

// Searches, rows and choice belong to one character and must not show up for the next. An
// unfolded_ of -1 means that no class is open.
void OpenMarketWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  text_.clear();
  wanted_.clear();
  contents_ = {};
  unfolded_ = -1;
  group_ = 0;
  chosen_ = 0;
}

void OpenMarketWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("ShowTab", [this](int tab) { ShowTab(tab); });
  table.AddOperation("Select", [this](int row) {
    // A row out of range clears the choice instead of reaching IdOf, which doesn't check.
    chosen_ = row >= 0 && row < CountRows() ? IdOf(row) : 0;
    Changed();
  });
  table.AddOperation("Collect", [this] { Collect(); });
}

void OpenMarketWindow::ShowTab(int tab) {
  // Whoever may not trade always lands on the own goods, whatever tab was wanted; otherwise a
  // number out of range goes to the nearest tab.
  Page = MayTrade() ? std::clamp<int>(tab, Buying, OwnGoods) : OwnGoods;
  // Orders and listings are numbered apart, so an id from one tab could hit a wrong row on
  // another.
  chosen_ = 0;
  list_.ScrollToTop();
  if (!sample_) Ask();
  Changed();
}

void OpenMarketWindow::Ask() {
  // The right to trade may have gone since the tab was chosen, so it is checked again before each
  // request.
  if (!MayTrade()) Page = OwnGoods;
  if (Page == Buying) Search(group_, text_);
  if (Page == Ordering) AskOrders();
  if (Page == OwnGoods) AskOwn();
}

// ---- what shows

void OpenMarketWindow::FillTree() {
  const gamedata::GameDataContext& data = skin_.Data();
  // The tree is kept as a flat list of the visible rows. With the second of three classes unfolded
  // it holds all goods, the first class, the second, its types, and the third.
  branches_ = {{.Name = skin_.Word("All goods")}};
  int number = 0;
  for (const auto& one : data.Data().Goods->Classes()) {
    branches_.push_back({data.LookUpText(one.NameKey), one.Id, number, true});
    // The number must go up for folded classes too, since it is what unfolded_ and Branch::Class
    // are compared by.
    if (number++ != unfolded_) continue;
    for (const auto& type : one.Types)
      branches_.push_back({data.LookUpText(type.NameKey), type.Id, unfolded_});
  }
  // Stays -1 if no visible row has the searched group.
  tree_.Selected = -1;
  for (std::size_t i = 0; i < branches_.size(); ++i)
    if (branches_[i].Group == group_) tree_.Selected = static_cast<int>(i);
}

void OpenMarketWindow::PickGroup(int row) {
  const Branch branch = branches_[static_cast<std::size_t>(row)];
  // Tapping the unfolded class folds it, and tapping another unfolds that one alone. A type leaves
  // the tree as it is. In each case the tapped row becomes the group to search.
  if (branch.HasTypes) unfolded_ = unfolded_ == branch.Class ? -1 : branch.Class;
  group_ = branch.Group;
  chosen_ = 0;
  Search(group_, text_);
  Changed();
}

int OpenMarketWindow::CountRows() const {
  return static_cast<int>(Page == Ordering ? contents_.Orders.size() : contents_.Listings.size());
}

// The row must be below CountRows() for the present tab.
std::uint64_t OpenMarketWindow::IdOf(int row) const {
  const auto place = static_cast<std::size_t>(row);
  return Page == Ordering ? contents_.Orders[place].Is.OrderId
                          : contents_.Listings[place].Is.ListingId;
}

// Null on the tab of orders, even with an order chosen, and when the id is no longer listed. The
// pointer leads into contents_, so it ends with the next refill.
const OpenMarketWindow::Listing* OpenMarketWindow::Chosen() const {
  if (Page == Ordering) return nullptr;
  const auto found = std::ranges::find(contents_.Listings, chosen_,
                                       [](const Listing& one) { return one.Is.ListingId; });
  return found == contents_.Listings.end() ? nullptr : &*found;
}

std::string OpenMarketWindow::PriceOf(const Listing& listing) const {
  if (listing.Silk.Is == SilkPrice::Stage::Pending) return "…";
  // Silk is kept for the whole listing but shown by the piece: 100 for a count of 4 reads as 25. A
  // count of 0 is taken as 1, to avoid dividing by zero.
  if (listing.Silk.Is == SilkPrice::Stage::Set)
    return fmt::format(
        "{} {}", GroupedAmount(listing.Silk.Amount / std::max<std::uint16_t>(1, listing.Is.Count)),
        skin_.Word("Silk"));
  return GroupedAmount(static_cast<std::int64_t>(listing.Is.Price));
}

std::string OpenMarketWindow::EndOf(const Listing& listing) const {
  // Time runs only for open listings. Of the others, those not sold wait to be taken back.
  if (listing.Is.State == Stage::Open) return TimeLeft(listing.Is.SecondsLeft);
  return std::string(skin_.Word(listing.Is.State == Stage::Sold ? "Sold" : "Take it back"));
}

// The cells must come in the order of the columns that AskRows sets up for the same tab.
void OpenMarketWindow::FillRow(int row, ListRow& made) const {
  const auto place = static_cast<std::size_t>(row);
  const gamedata::GameDataContext& data = skin_.Data();
  if (Page == Ordering) {
    const Wanted& one = contents_.Orders[place];
    made.Cells = {ListCell::Picture(IconOf(data, one.Is.RefId)), ListCell(one.Name),
                  ListCell(std::to_string(one.Is.Count), ink::Second),
                  ListCell(GroupedAmount(static_cast<std::int64_t>(one.Is.Price)), ink::Saffron),
                  ListCell(TimeLeft(one.Is.SecondsLeft), ink::Second)};
    return;
  }
  const Listing& one = contents_.Listings[place];
  // While buying, the own listings stand out by their ink, and that goes before whether the thing
  // is usable.
  made.Cells = {
      ListCell::Picture(IconOf(data, one.Is.Item.RefId)),
      ListCell(one.Name, one.Own && Page == Buying ? ink::Rare
                         : one.Usable              ? ink::Linen
                                                   : ink::Bad),
      ListCell(std::to_string(one.Is.Count), ink::Second),
      ListCell(PriceOf(one), one.Silk.Is == SilkPrice::Stage::None ? ink::Saffron : ink::Fine)};
  // Between name and quantity, the same place where AskRows inserts the "Seller" column.
  if (Page == Buying) made.Cells.emplace(made.Cells.begin() + 2, one.Is.Seller, ink::Second);
  made.Cells.emplace_back(EndOf(one), one.Is.State == Stage::Open ? ink::Second : ink::Good);
}

// Rebuilds all that the Draw methods show. The contents come before the columns and the selection,
// because CountRows and IdOf read them.
void OpenMarketWindow::AskRows() {
  FillTree();
  contents_ = sample_ ? *sample_ : Laid();
  const auto column = [this](std::string_view word, float share, Align at = Align::MiddleLeft) {
    return ListColumn{
        .Label = std::string(skin_.Word(word)), .Share = share, .At = at, .Before = {}};
  };
  list_.Columns = {{.Share = 0.5f},
                   column("Name", 2.2f),
                   column("Quantity", 0.8f, Align::MiddleRight),
                   column("Price", 1.2f, Align::MiddleRight)};
  if (Page == Buying) list_.Columns.insert(list_.Columns.begin() + 2, column("Seller", 1.1f));
  list_.Columns.push_back(column("Ends", Page == OwnGoods ? 1.1f : 0.7f, Align::MiddleRight));
  list_.Empty = skin_.Word(Page == Buying     ? "Nobody sells that now."
                           : Page == Ordering ? "You look for nothing."
                                              : "None of your goods lie here.");
  // Rows that are already there stay in sight while a new answer is on its way.
  list_.Waiting = contents_.Waiting && CountRows() == 0;
  // Finds the chosen id among the new rows. If it is gone, the choice is dropped, so that the
  // footer can't act on something no longer shown.
  list_.Selected = -1;
  for (int row = 0; row < CountRows(); ++row)
    if (IdOf(row) == chosen_) list_.Selected = row;
  if (list_.Selected < 0) chosen_ = 0;
  if (Page == OwnGoods) {
    const net::OwnCharacterState* own = kit_.OwnCharacter();
    // Without a character the end equals the first slot, so the bag has no slots at all.
    bag_.Show(Things(), own ? net::SlotsOf(*own, {net::BagKind::Own}).End : net::FirstBagSlot);
  }
  // Both lists get this number when drawn, and it differs after each refill.
  ++revision_;
}

void OpenMarketWindow::DrawBody(Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size, {.Tabs = true, .Footer = true});
  std::array<std::string_view, 3> labels{skin_.TextOr("UIIT_STT_BUY", "Buy"), skin_.Word("Orders"),
                                         skin_.Word("My goods")};
  // How many more may lie here.
  const net::OpenMarketState& state = contents_.State;
  // Declared out here because labels keeps only a view of it, which must last until the tabs are
  // drawn.
  std::string counted;
  if (state.LimitsOn && Page != Buying && !list_.Waiting) {
    const bool orders = Page == Ordering;
    // Gives for example "Orders 3 / 10". Own goods are counted by the state and not by the rows,
    // since sold ones are among the rows too.
    counted = fmt::format("{} {} / {}", labels[static_cast<std::size_t>(Page)],
                          orders ? contents_.Orders.size() : state.OpenListings,
                          orders ? state.OrderLimit : state.ListingLimit);
    labels[static_cast<std::size_t>(Page)] = counted;
  }
  const std::span<const std::string_view> all = labels;
  const bool trades = MayTrade();
  // Without trade just the last label is drawn, as tab 0. That number doesn't match Page, so a
  // turn is then ignored.
  int tab = trades ? Page : 0;
  const bool turned =
      tabs_.Draw(gui, "tabs", body.Tabs, trades ? all : all.subspan(OwnGoods), tab) && trades;
  if (Page == Buying) DrawBuying(gui, body.Contents);
  if (Page == Ordering) DrawOrdering(gui, body.Contents);
  if (Page == OwnGoods) DrawOwnGoods(gui, body.Contents);
  DrawFooter(gui, body.Footer);
  // Last, so that the whole window is drawn from one tab's contents before they change.
  if (turned) ShowTab(tab);
}

bool OpenMarketWindow::DrawSearch(Gui& gui, Rect at, std::string_view word, std::string& text,
                                  std::string_view hint) {
  constexpr float Press = 120, Field = 36;
  DrawTextField(gui, skin_, "text",
                {at.x, at.Center().y - Field / 2, at.width - Press - Gap, Field}, text,
                {.GreatestLength = net::SearchMarket::LongestText.Most / 2,
                 .TextSize = text_size::Note,
                 .Placeholder = hint});
  // Asked ahead of the button, and the button stands first in the condition below, so both are run
  // in every pass. The other way round, the button would not be drawn in the pass that sends the
  // form.
  const bool sends = SendsForm(gui);
  return DrawButton(gui, skin_, "send",
                    {at.Right() - Press, at.Center().y - Button / 2, Press, Button}, word,
                    {.TextSize = text_size::Note}) ||
         sends;
}

void OpenMarketWindow::DrawBuying(Gui& gui, Rect at) {
  const Rect right{at.x + Tree + Gap, at.y, at.width - Tree - Gap, at.height};
  gui.Box({at.x, at.y, Tree, at.height},
          {.Fill = ink::Sunk, .Line = ink::Line, .LineWidth = 1, .Radius = 3});
  const auto picked = tree_.Draw(gui, skin_, "groups", Rect{at.x, at.y, Tree, at.height}.Grown(-2),
                                 static_cast<int>(branches_.size()), revision_);
  const bool searches = DrawSearch(gui, {right.x, right.y, right.width, FormRowHeight},
                                   skin_.Word("Search"), text_, skin_.Word("Name"));
  DrawRows(gui, {right.x, right.y + FormRowHeight, right.width, right.height - FormRowHeight});
  // Acts after everything is drawn, since this refills the tree. A picked group goes before the
  // search button, and loses nothing, because PickGroup searches with the same text.
  if (picked.Did == ListView::Act::Chosen || picked.Did == ListView::Act::Folded)
    PickGroup(picked.Row);
  else if (searches)
    Search(group_, text_);
}

void OpenMarketWindow::DrawOrdering(Gui& gui, Rect at) {
  const bool orders =
      DrawSearch(gui, {at.x, at.y, at.width, FormRowHeight}, skin_.Word("Place order"), wanted_,
                 skin_.Word("What do you look for?"));
  DrawRows(gui, {at.x, at.y + FormRowHeight, at.width, at.height - FormRowHeight});
  // A text of nothing but blanks orders nothing.
  if (orders && !engine::Trim(wanted_).empty()) OrderByName(std::string(engine::Trim(wanted_)));
}

void OpenMarketWindow::DrawOwnGoods(Gui& gui, Rect at) {
  using enum ItemGrid::Touch::Act;
  // Who can't sell needs no bag, so the rows take the whole width.
  if (!MayTrade()) return DrawRows(gui, at);
  constexpr float Wide = Bag.Columns * SlotSide, Head = 26;
  DrawText(gui, {at.x, at.y, Wide, Head}, skin_.Word("Tap what you want to sell."),
           {.Size = text_size::Count, .Ink = ink::Second});
  const ItemGrid::Touch touch = bag_.Draw(gui, {at.x, at.y + Head});
  bag_.DrawPages(gui, {at.x, at.y + Head + Bag.Rows * SlotSide, Wide, PageTurnerHeight});
  const float left = at.x + Wide + 2 * Gap;
  DrawRows(gui, {left, at.y, at.Right() - left, at.height});
  // Hands over a copy of the item, which doesn't depend on what the grid holds.
  if (touch.Did == Tap) return SendListing(net::InventoryItem(*touch.Thing));
  // Ask is the kind of touch here, brought in by the using line, and not the method that sends
  // requests.
  if (touch.Did == Ask) kit_.Tooltip->Show(gui, touch.At, kit_.ItemLines(*touch.Thing), {});
}

void OpenMarketWindow::DrawRows(Gui& gui, Rect at) {
  const auto touched = list_.Draw(gui, skin_, "rows", at, CountRows(), revision_);
  if (touched.Did == ListView::Act::Chosen) {
    // Stored as an id at once, as the row may be another one after the refill.
    chosen_ = IdOf(touched.Row);
    return Changed();
  }
  // Details are those of the chosen listing, not of the touched row. Orders have none, since
  // Chosen() is null there.
  const Listing* chosen = Chosen();
  if (touched.Did == ListView::Act::Details && chosen)
    kit_.Tooltip->Show(gui, {at.Center().x, at.Center().y, 1, 1}, kit_.ItemLines(chosen->Is.Item),
                       {});
}

void OpenMarketWindow::DrawFooter(Gui& gui, Rect at) {
  constexpr float Pages = 170, Wide = 136;
  const float top = at.y + (at.height - Button) / 2;
  // Pages count from 0 in the contents and from 1 in the turner; TurnTo below gets the number
  // counted from 0 again.
  int page = contents_.Page + 1;
  // The own bag has a turner just above.
  const bool turns = Page != OwnGoods || contents_.Pages > 1;
  const bool turned =
      turns && DrawPageTurner(gui, "pages", {at.x, top, Pages, Button}, page, contents_.Pages);
  // Places for buttons, counted from the right edge. With that edge at 800, place(1) starts at 664
  // and place(2) at 520.
  const auto place = [&](int fromRight) {
    return Rect{
        at.Right() - Wide * static_cast<float>(fromRight) - Gap * static_cast<float>(fromRight - 1),
        top, Wide, Button};
  };
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  const net::OpenMarketState& state = contents_.State;
  const bool isOwn = Page == OwnGoods;
  // The own goods show what sales have brought in; the other tabs show the gold at hand, or 0
  // without a character.
  DrawGold(gui, skin_, {at.x + Pages + 2 * Gap, top, 240, Button},
           isOwn ? state.Proceeds
           : own ? own->Gold
                 : 0);
  const Listing* chosen = Chosen();
  if (Page == Buying) {
    const bool orders = DrawButton(gui, skin_, "order", place(2), skin_.Word("Place order"),
                                   {.TextSize = text_size::Note, .Enabled = chosen != nullptr});
    const bool buys = DrawButton(gui, skin_, "buy", place(1), skin_.TextOr("UIIT_STT_BUY", "Buy"),
                                 {.Main = row_.Strip, .Enabled = chosen && !chosen->Own});
    // Both acts below read through chosen, so they count on a disabled button never telling of a
    // press.
    if (orders) Order(chosen->Is.Item.RefId);
    // A copy, because chosen points into contents_, which a refill replaces.
    if (buys) Buy(Listing(*chosen));
  } else {
    // An order has no listing, so its id is enough. Of the own goods, a sold one can't be taken
    // back.
    const bool may = chosen_ != 0 && (!chosen || chosen->Is.State != Stage::Sold);
    const bool withdraws =
        DrawButton(gui, skin_, "withdraw", place(isOwn ? 2 : 1), skin_.Word("Take back"),
                   {.TextSize = text_size::Note, .Enabled = may});
    // Worth pressing if there are proceeds or if a sold listing is among the rows.
    const bool collects =
        isOwn &&
        DrawButton(gui, skin_, "collect", place(1), skin_.Word("Collect"),
                   {.Main = row_.Strip,
                    .Enabled = state.Proceeds > 0 ||
                               std::ranges::any_of(contents_.Listings, [](const Listing& one) {
                                 return one.Is.State == Stage::Sold;
                               })});
    // The choice is cleared in the same step, which disables the button until something else is
    // chosen.
    if (withdraws) Withdraw(std::exchange(chosen_, 0));
    if (collects) Collect();
  }
  if (turned) TurnTo(page - 1);
}

// As if others had brought what lies in the own bag. "orders" and "own" show the other tabs.
void OpenMarketWindow::Sample(std::string_view text) {
  constexpr std::array<std::string_view, 4> Sellers{"Isolde", "Corvin", "Tamsin", "Rowan"};
  constexpr std::size_t Most = 9;
  const gamedata::GameDataContext& data = skin_.Data();
  Contents made{
      .Listings = {}, .Orders = {}, .Pages = 3, .State = {.Proceeds = 128'400, .Sold = 1}};
  const auto nameOf = [&data](std::uint32_t refId) {
    const gamedata::ObjectRow* row = data.Data().ObjectById(refId);
    return row ? std::string(data.LookUpText(row->NameKey)) : std::string();
  };
  if (const net::OwnCharacterState* own = kit_.OwnCharacter())
    for (const net::InventoryItem& item : own->Inventory) {
      // Taken from the size of the list, so skipped items leave no gaps: the ids run from 1 up to
      // Most.
      const std::uint64_t number = made.Listings.size() + 1;
      // Leaves out what lies in slots before the bag.
      if (item.Slot < net::FirstBagSlot) continue;
      if (number > Most) break;
      Listing& one = made.Listings.emplace_back();
      // The numbers only need to differ. The time goes from 78,000 seconds for the first, shown as
      // "22 h", down to 14,000 for the ninth; from the eleventh on it would fall below zero, which
      // Most prevents.
      one.Is = {.ListingId = number,
                .Seller = std::string(Sellers[number % Sellers.size()]),
                .Price = 180 * number * number,
                .Count = std::max<std::uint16_t>(1, item.Count),
                .SecondsLeft = static_cast<std::uint32_t>(86'000 - number * 8'000),
                .Item = item};
      one.Name = nameOf(item.RefId);
      // One price in silk, 25 by the piece, multiplied because the amount is for the whole
      // listing.
      if (number == 3) one.Silk = {SilkPrice::Stage::Set, 25u * one.Is.Count, 1};
      if (text == "own" && number == 1) one.Is.State = Stage::Sold;
      if (number <= 3)
        made.Orders.push_back({{number, item.RefId, 150 * number, 20, 40'000}, one.Name});
    }
  // Set before ShowTab, which would otherwise send a request.
  sample_ = std::move(made);
  Open = true;
  ShowTab(text == "orders" ? Ordering : text == "own" ? OwnGoods : Buying);
  // After ShowTab, which clears the choice. If there is no second row, AskRows drops it again.
  chosen_ = 2;
}

}  // namespace hud
