/*
 * Shows one pet on up to three pages: how it fares, its bag and its settings. Each drawing pass
 * asks `Pet` afresh, closes the window when nobody is out, and lets `ListPages` work out the tabs
 * before anything relies on `Page`. The bag's contents take another path: `AskRows` fetches them
 * through `Carried` and hands them to the grid, which `DrawBag` then draws. Nothing about the pet
 * is altered here; what the player presses goes out through the callbacks.
 */
#include "hud/windows/pets/cos_page_window.h"

#include <algorithm>

#include "hud/hud_kit.h"
#include "hud/kit/bars.h"
#include "hud/kit/buttons.h"
#include "hud/kit/page_turner.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Align;
using engine::Rect;

namespace {

// Seven columns share 416 units, about 59.4 each, so a slot with a side of 54 leaves some 5.4 to
// its neighbour.
constexpr float Step = 416.0f / 7;
// `DrawBag` repeats the four rows and the pitch of 62 as plain numbers to place the page turner,
// so change both together.
constexpr ItemGrid::Shape Saddlebags{.Columns = 7, .Rows = 4, .Pitch = {Step, 62}, .Side = 54};

}  // namespace

CosPageWindow::CosPageWindow(HudKit& kit) : BagWindow("Pet", kit, net::BagKind::Pet, Saddlebags) {}

void CosPageWindow::Members(MemberTable& table) {
  BagWindow::Members(table);
  table.Add("PetId", PetId);
  table.AddOperation("SetPage", [this](int page) { SetPage(page); });
  table.AddOperation("Rename", [this] { Rename(); });
  table.AddOperation("SellAll", [this] { SellAll(); });
  // The table hands over a plain number, which must follow the enum: 0 moves, 1 orders, 2 sorts.
  table.AddOperation("Tidy", [this](int way) { Tidy(static_cast<Tidying>(way)); });
  table.AddOperation("StopTidying", [this] { StopTidying(); });
}

void CosPageWindow::ShowPet(std::uint32_t id) {
  // Another pet carries other things, so the contents have to be asked for again; the same id
  // leaves them as they are.
  if (PetId != id) Changed();
  PetId = id;
  Open = true;
}

// Takes the number as it comes. `ListPages` puts it right in the next pass: Settings for a pet
// that neither fights nor gathers ends up as Info.
void CosPageWindow::SetPage(int page) {
  Page = page;
  // A tooltip may still describe something on the page that is being left.
  kit_.Tooltip->Close();
}

void CosPageWindow::AskRows() {
  Contents carried = Carried();
  grid_.ChangeBag(carried.Id);
  grid_.Show(std::move(carried.Items), carried.Slots);
}

void CosPageWindow::OnOpened() {
  // Opening can't be refused beforehand, so it is taken back here and the log tells the player
  // why.
  if (Pet()) return;
  Open = false;
  kit_.AddSystemLogLine(skin_.Word("You have no such pet here."), 0);
}

void CosPageWindow::ForgetCharacter() {
  BagWindow::ForgetCharacter();
  // An id the former character asked for means nothing to the next one; 0 goes back to the current
  // pet.
  PetId = 0;
}

void CosPageWindow::AddDeeds(const net::InventoryItem& thing,
                             std::vector<TooltipWindow::Button>& deeds) {
  // The button is pressed long after this call has returned, so it keeps its own copy of the thing
  // instead of the reference.
  deeds.push_back({std::string(skin_.Word("Drop")), [this, thing] { DropToGround(thing); }});
}

// Keeps `labels_` and `pages_` in step: the same index in both is the same tab. A pet with a bag
// that neither fights nor gathers gets {Info, Bag}, so tab 1 is the bag.
void CosPageWindow::ListPages(const View& pet) {
  labels_.assign({skin_.Word("Info")});
  pages_.assign({Info});
  if (pet.HasBag) {
    labels_.push_back(skin_.Word("Bag"));
    pages_.push_back(Bag);
  }
  if (pet.Fights || pet.Gathers) {
    labels_.push_back(skin_.Word("Settings"));
    pages_.push_back(Settings);
  }
  // The pet may have changed since the page was chosen. Info is in every list, so after this
  // `Page` can always be found in `pages_`.
  if (std::ranges::find(pages_, Page) == pages_.end()) Page = Info;
}

void CosPageWindow::DrawInfo(engine::Gui& gui, Rect at, const View& pet) {
  constexpr float Side = 190, Row = 26;
  const Rect picture{at.x, at.y + 6, Side, Side};
  if (gui.Repainting()) {
    gui.Box(picture,
            {.Fill = ink::Sunk.WithAlpha(0.7f), .Line = ink::Line, .LineWidth = 1, .Radius = 4});
    // The middle of a tall picture.
    if (const auto shown = Picture())
      gui.Draw(shown, picture.Grown(-2), {.Uv = {0, 0.25f, 1, 0.5f}});
  }
  const float left = picture.Right() + 16, wide = at.Right() - left;
  const bool named = !pet.Pet.Name.empty();
  DrawText(gui, {left, at.y + 6, wide, 30},
           named ? pet.Pet.Name : skin_.TextOr("UIIT_STT_COSNEWUI_TITLE", "No name"),
           {.Size = text_size::Title, .Bold = true, .LeastSize = 13});
  // A pet that bears the name of its kind would otherwise show the same words twice.
  if (pet.Kind != pet.Pet.Name)
    DrawText(gui, {left, at.y + 34, wide, 22}, pet.Kind,
             {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = 11});
  float top = at.y + 62;
  // Without a level the line is left out and the bars move up by its 30 units.
  if (pet.Pet.Level > 0) {
    DrawPair(gui, {left, top, wide, Row}, skin_.Word("Level"), ShortText("{}", pet.Pet.Level),
             ink::Saffron);
    top += Row + 4;
  }
  // Each bar moves `top` on by its height of 19 and a gap of 4, so one that is left out leaves no
  // hole.
  const auto bar = [&](BarKind kind, float share, std::string_view text) {
    DrawBar(gui, {left, top, wide, 19}, kind, share, text);
    top += 23;
  };
  bar(BarKind::Health, pet.Pet.Health,
      ShortText("{} / {}", std::string_view(GroupedNumber(pet.Hp)),
                std::string_view(GroupedNumber(pet.MaxHp))));
  // A negative share means that it doesn't grow, hence no bar. A share of 0.25 reads "25.00 %".
  if (pet.Experience >= 0)
    bar(BarKind::Experience, static_cast<float>(pet.Experience),
        ShortText("{:.2f} %", pet.Experience * 100));
  if (pet.Pet.Hunger)
    bar(BarKind::Work, *pet.Pet.Hunger,
        ShortText("{} {:.0f} %", skin_.Word("Fed"), *pet.Pet.Hunger * 100));

  // Starts below the picture however many bars there were: with a level and three bars the right
  // column ends at 62 + 30 + 69 = 161, the picture at 196.
  top = picture.Bottom() + 12;
  for (const Service& service : pet.Services) {
    DrawPair(gui, {at.x, top, at.width, Row}, service.Name, CountdownText(service.SecondsLeft));
    top += Row;
  }
  const auto buttons = pet.Pet.Buttons();
  constexpr float Larger = 1.35f;  // for thumbs
  const auto size = gui.Scale(Larger, {at.x, at.Bottom()});
  // The first command is left off the bar. `subspan(1)` of an empty span is undefined, so that
  // case is passed on as it is.
  if (const auto pressed = DrawPetCommandBar(gui, skin_, {at.x, at.Bottom() - PetCommandHeight},
                                             buttons.empty() ? buttons : buttons.subspan(1)))
    Command(*pressed);
}

void CosPageWindow::DrawTidying(engine::Gui& gui, Rect at, bool carriesGoods) {
  constexpr float Gap = 8;
  const float buttons = carriesGoods ? 4 : 3;
  // The gaps lie between the buttons, one fewer than there are buttons: at a width of 416, four
  // get 98 each and three about 133.
  const float wide = (at.width - (buttons - 1) * Gap) / buttons;
  // While it is at work, stopping is the one thing on offer, so no second way can be started on
  // top of the first.
  if (Tidies()) {
    if (DrawButton(gui, skin_, "stop", {at.Center().x - wide / 2, at.y, wide, 36},
                   skin_.Word("Stop"), {.Main = Dye::Madder}))
      StopTidying();
    return;
  }
  if (carriesGoods &&
      DrawButton(gui, skin_, "sell all", {at.Right() - wide, at.y, wide, 36},
                 skin_.Word("Sell all"), {.Main = Dye::Moss, .Enabled = MaySellAll()}))
    SellAll();
  // In the order of `Tidying`, since the index is cast to it.
  constexpr std::string_view Names[] = {"Move", "Order", "Sort"};
  for (int i = 0; i < 3; ++i) {
    const auto way = static_cast<Tidying>(i);
    // The place is reckoned from `i`, so a way that isn't allowed leaves a gap and the others stay
    // where the player knows them.
    if (!MayTidy(way)) continue;
    const Rect button{at.x + static_cast<float>(i) * (wide + Gap), at.y, wide, 36};
    if (DrawButton(gui, skin_, {"tidy", static_cast<std::uint64_t>(i)}, button,
                   skin_.Word(Names[i]), {.Enabled = way != Tidying::Move || HasToMove()}))
      Tidy(way);
  }
}

void CosPageWindow::DrawBag(engine::Gui& gui, Rect at, bool carriesGoods) {
  Answer(gui, grid_.Draw(gui, {at.x, at.y + 6}));
  grid_.DrawPages(gui, {at.x, at.y + 4 * 62 + 8, at.width, PageTurnerHeight}, BagPages());
  DrawTidying(gui, {at.x, at.Bottom() - 40, at.width, 36}, carriesGoods);
}

void CosPageWindow::DrawSettings(engine::Gui& gui, Rect at, const View& pet) {
  // The view is read-only, so the boxes work on copies. `Set` gets both values even if one was
  // switched, the other as the pet has it now.
  bool aggressive = pet.Aggressive, picksUp = pet.PicksUp;
  float top = at.y + 4;
  const auto row = [&](engine::GuiId id, std::string_view label, bool& on) {
    const bool changed = form_.Check(gui, id, {at.x, top, at.width, FormRowHeight}, label, on);
    top += FormRowHeight;
    return changed;
  };
  bool changed = false;
  // `|=` still calls `row` when `changed` is already true; with `||` the second box would go
  // missing in the pass that switches the first.
  if (pet.Fights) changed |= row("aggressive", skin_.Word("Strikes who strikes you"), aggressive);
  if (pet.Gathers) {
    changed |= row("gathers", skin_.Word("Gathers by itself"), picksUp);
    if (DrawButton(gui, skin_, "filter", {at.Right() - 180, top + 12, 180, 40},
                   skin_.Word("Pet filter")))
      OpenFilter();
  }
  if (changed) Set(aggressive, picksUp);
}

void CosPageWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const View* pet = Pet();
  if (!pet) {
    Open = false;
    return;
  }
  // Has to come first: it may change `Page`, on which both the footer and the chosen tab depend.
  ListPages(*pet);
  const WindowBody body = DivideWindow(size, {.Tabs = true, .Footer = Page == Info});
  const auto shown = std::ranges::find(pages_, Page);
  int tab = static_cast<int>(shown - pages_.begin());
  if (row_.Draw(gui, "tabs", body.Tabs, labels_, tab))
    SetPage(pages_[static_cast<std::size_t>(tab)]);
  if (Page == Bag) return DrawBag(gui, body.Contents, pet->CarriesGoods);
  if (Page == Settings) return DrawSettings(gui, body.Contents, *pet);
  DrawInfo(gui, body.Contents, *pet);
  const Rect& foot = body.Footer;
  gui.Fill({foot.x, foot.y, foot.width, 1}, ink::Line);
  if (DrawButton(gui, skin_, "rename", {foot.Right() - 128, foot.Center().y - 18, 128, 36},
                 skin_.Word("Rename"), {.Enabled = pet->MayRename}))
    Rename();
}

// Any word but "bag" and "settings" turns to Info, and the answer is then true only for an empty
// one. Whether this pet has the page is settled by `ListPages` when it is drawn.
bool CosPageWindow::Turn(std::string_view page) {
  Page = page == "bag" ? Bag : page == "settings" ? Settings : Info;
  Changed();
  return page.empty() || Page != Info;
}

}  // namespace hud
