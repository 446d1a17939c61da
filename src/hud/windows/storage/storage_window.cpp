/*
 * Shows the things and the gold kept in storage, for the own character or his guild, with OfGuild
 * telling which. ShowStorage picks one and opens the window, AskRows fetches its contents through
 * Stored, and DrawBody draws grid, tidying row and footer. Taking gold and tidying are only asked
 * for through callbacks.
 */
#include "hud/windows/storage/storage_window.h"

#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/gold_line.h"
#include "hud/kit/page_turner.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Rect;

namespace {

// Six columns share a width of 416, about 69.3 each, which leaves some 9 between squares of 60.
constexpr float Step = 416.0f / 6, Row = 66;
constexpr ItemGrid::Shape Shelves{.Columns = 6, .Rows = 5, .Pitch = {Step, Row}, .Side = 60};

}  // namespace

StorageWindow::StorageWindow(HudKit& kit)
    : BagWindow("Storage", kit, net::BagKind::Storage, Shelves) {}

void StorageWindow::Members(MemberTable& table) {
  BagWindow::Members(table);
  table.AddOperation("TakeGold", [this] { TakeGold(); });
  table.AddOperation("Sort", [this] { Tidy(false); });
  table.AddOperation("Order", [this] { Tidy(true); });
}

std::string_view StorageWindow::Title() const {
  return OfGuild ? skin_.TextOr("UIIT_STT_GUILD_WAREHOUSE", "Guild storage")
                 : skin_.TextOr("UIIT_STT_STORAGEROOM", "Storage");
}

void StorageWindow::ShowStorage(bool guild) {
  // Compared before OfGuild is overwritten: a page number means nothing in the other storage,
  // while opening the same one again keeps the page.
  if (guild != OfGuild) Page = 0;
  OfGuild = guild;
  Changed();
  Open = true;
}

void StorageWindow::AskRows() {
  Contents stored = Stored();
  // The window is built for the own storage, so the grid has to be told each time whose bag the
  // items belong to.
  grid_.ChangeBag({OfGuild ? net::BagKind::GuildStorage : net::BagKind::Storage});
  grid_.Show(std::move(stored.Items), stored.Slots);
  gold_ = stored.Gold;
}

void StorageWindow::ForgetCharacter() {
  BagWindow::ForgetCharacter();
  gold_ = 0;
}

// The pages between the two ways to tidy up.
void StorageWindow::DrawTidying(engine::Gui& gui, Rect at) {
  constexpr float Button = 96;
  const auto button = [&](const char* id, float x, std::string_view text, bool order) {
    // A way that is not allowed leaves its place blank, and the pages between do not move.
    if (!MayTidy(order)) return;
    if (DrawButton(gui, skin_, id, {x, at.Center().y - 18, Button, 36}, text)) Tidy(order);
  };
  button("sort", at.x, skin_.Word("Sort"), false);
  button("order", at.Right() - Button, skin_.Word("Order"), true);
  // The window owns the page and the grid works on a copy: it is lent before drawing and taken
  // back after, or a turned page would be lost.
  grid_.Page = Page;
  grid_.DrawPages(gui, {at.x + Button + 8, at.y, at.width - 2 * Button - 16, PageTurnerHeight},
                  Pages());
  Page = grid_.Page;
}

void StorageWindow::DrawFooter(engine::Gui& gui, Rect at) {
  constexpr float Button = 128;
  const float middle = at.Center().y;
  gui.Fill({at.x, at.y, at.width, 1}, ink::Line);
  DrawGold(gui, skin_, {at.x + 2, middle - 16, at.width - Button - 10, 32}, gold_);
  if (DrawButton(gui, skin_, "gold", {at.Right() - Button, middle - 18, Button, 36},
                 skin_.Word("Take gold"), {.Enabled = gold_ > 0}))
    TakeGold();
}

void StorageWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size, {.Footer = true});
  const Rect& all = body.Contents;
  grid_.Page = Page;
  Answer(gui, grid_.Draw(gui, {all.x, all.y + 6}));
  DrawTidying(gui, {all.x, all.Bottom() - PageTurnerHeight - 4, all.width, PageTurnerHeight});
  DrawFooter(gui, body.Footer);
}

bool StorageWindow::Turn(std::string_view page) {
  // Any word but "guild" opens the own storage; an unknown one does so too, but is answered with
  // false.
  ShowStorage(page == "guild");
  return page.empty() || page == "guild";
}

}  // namespace hud
