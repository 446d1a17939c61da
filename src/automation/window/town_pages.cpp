/*
 * Draws the pages for the trips to town: when he goes, what he sells or stores, how he comes back
 * and where he hunts. Their controls write into the draft's Town part; WayPage also begins, ends
 * and clears the trail of the town loop, and AreaPage asks the loop where he stands. Both keep a
 * line of text made by AskRows, so a change of the path or the area shows there only after AskRows
 * has run again.
 */
#include "automation/window/town_pages.h"

#include <array>
#include <fmt/format.h>

#include "automation/town/town_loop.h"
#include "automation/walk/map_walker.h"
#include "features/pets/pet_filter.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/windows/pets/pet_filter_rows.h"

namespace automation {

using engine::Rect;
using hud::FormRowHeight;

namespace {

constexpr float Gap = 20, ButtonWide = 200, ButtonHigh = 44;

// Takes the lowest 40 of the page's height, so the rows of a page must end above that.
void DrawNote(engine::Gui& gui, Rect at, std::string_view text) {
  hud::DrawText(gui, {at.x, at.Bottom() - 40, at.width, 36}, text,
                {.Size = hud::text_size::Note,
                 .Ink = hud::ink::Hint,
                 .At = engine::Align::MiddleCenter,
                 .Wrap = true});
}

}  // namespace

// ---- When

void TripPage::Draw(engine::Gui& gui, Rect at) {
  TownLoopSettings& town = parts_.Draft.Town;
  hud::Form& form = parts_.Form;
  Rect row{at.x, at.y, at.width, FormRowHeight};
  // Moves the shared row down and returns a copy, so the calls must stand in the order of the rows
  // on screen. Controls that share a line use row itself after a single call.
  const auto next = [&row] {
    row.y += FormRowHeight;
    return row;
  };
  DrawNote(gui, at, Word("He sells, stores, mends and buys, and goes on hunting."));
  form.Check(gui, "goes", row, Word("Goes to town by himself"), town.On);
  // The settings below are drawn and handled while the trips are off too, so they can be made
  // ready beforehand.
  const auto faint = gui.Opacity(town.On ? 1 : 0.6f);
  const float half = (at.width - Gap) / 2;
  next();
  form.Check(gui, "full", {row.x, row.y, half, row.height}, Word("When the bag is full"),
             town.WhenFull);
  form.Stepper(gui, "slots", {row.x + half + Gap, row.y, half, row.height},
               Word("Free slots at most"), town.FreeSlots, {0, 30});
  form.Check(gui, "low", next(), Word("When draughts or arrows run low"), town.WhenPotionsAreLow);
  form.Check(gui, "mends", next(), Word("Has what he wears mended"), town.Repairs);
}

// ---- What

void KindsPage::Draw(engine::Gui& gui, Rect at) {
  using Kind = features::PetFilter::Kind;
  // This is only the order on screen, for the bit of a kind comes from its own value. Rare must
  // stay at the end, because the page of sold things leaves out the last entry.
  constexpr std::array Kinds{Kind::Potions, Kind::Scrolls,   Kind::Ammunition, Kind::Weapons,
                             Kind::Shields, Kind::Armour,    Kind::Jewels,     Kind::Elixirs,
                             Kind::Stones,  Kind::Materials, Kind::TradeGoods, Kind::Others,
                             Kind::Rare};  // the last ones are never sold
  constexpr std::size_t Columns = 3;
  // A reference, so that the change below lands in the draft and not in a copy.
  std::uint64_t& marks = use_ == Sold ? parts_.Draft.Town.Sells : parts_.Draft.Town.Stores;
  // Three columns have two gaps between them: a width of 640 leaves 600, or 200 for each.
  const float wide = (at.width - (Columns - 1) * Gap) / Columns;
  for (std::size_t i = 0; i < Kinds.size() - (use_ == Sold ? 1 : 0); ++i) {
    const int kind = static_cast<int>(Kinds[i]);
    // One bit stands for each kind: for kind 5 the mask is 32, so marks of 33 have it on.
    bool on = (marks >> kind & 1) != 0;
    const Rect row{at.x + static_cast<float>(i % Columns) * (wide + Gap),
                   at.y + static_cast<float>(i / Columns) * FormRowHeight, wide, FormRowHeight};
    // Flips this kind's bit alone; `on` is a copy, so changing it does not touch the marks.
    if (parts_.Form.Check(gui, {"kind", static_cast<std::uint64_t>(kind)}, row,
                          Word(hud::PetFilterRows::NameOf(kind)), on))
      marks ^= std::uint64_t{1} << kind;
  }
  DrawNote(gui, at, Word("What he wears, needs or has at hand stays with him."));
}

// ---- The way back

void WayPage::AskRows() {
  const auto& path = parts_.Draft.Town.Path;
  if (path.empty()) {
    text_ = Word("No way is recorded: he finds one himself.");
    return;
  }
  float length = 0;
  // Begins with the second point, since a step needs the one before it. A way of a single point
  // has length 0.
  for (std::size_t i = 1; i < path.size(); ++i) {
    const float step = DistanceBetween({{path[i - 1].X, path[i - 1].Y}, path[i - 1].Dungeon},
                                       {{path[i].X, path[i].Y}, path[i].Dungeon});
    // Steps of a million or more are left out, or one of them would swamp the sum: 10, 2000000 and
    // 15 give 25.
    if (step < 1e6f) length += step;
  }
  // The words take the number of points and the length without its fraction, so 25.9 shows as 25.
  text_ = gamedata::FormatGameText(parts_.Kit.Skin().Text("TVM_TOWN_WAY"),
                                   {path.size(), static_cast<int>(length)});
}

void WayPage::Draw(engine::Gui& gui, Rect at) {
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  // Read once, so that the word on the button and what a tap on it does agree.
  const bool records = trips_.Trail.IsRecording();
  parts_.Form.Check(gui, "walks", {at.x, at.y, at.width, FormRowHeight},
                    Word("Walks back, and reads no scroll for it"), parts_.Draft.Town.WalksBack);
  const float top = at.y + FormRowHeight + 12;
  hud::DrawText(gui, {at.x + 10, top, at.width - 20, 40}, text_);
  const Rect record{at.x + 10, top + 52, ButtonWide, ButtonHigh};
  if (hud::DrawButton(gui, skin, "record", record, Word(records ? "Stop" : "Record a way")))
    records ? trips_.Trail.End() : trips_.Trail.Begin();
  if (hud::DrawButton(gui, skin, "clear", {record.Right() + 12, record.y, ButtonWide, ButtonHigh},
                      Word("Forget it"), {.Enabled = !parts_.Draft.Town.Path.empty()}))
    trips_.Trail.Clear();
  DrawNote(gui, at, Word("Close this window and walk from the town to the field."));
}

// ---- The field

void AreaPage::AskRows() {
  // One label for each range in the same order, so AreaRangeIndex fits both lists.
  std::vector<std::string> words;
  for (int i = 0; i < static_cast<int>(HuntRanges.size()); ++i) words.push_back(HuntRangeLabel(i));
  ranges_.Set(std::move(words));
  const SavedWorldSpot& area = parts_.Draft.Town.Area;
  text_ = area.Valid ? fmt::format("{}   {}", area.Label, MapWalker::PointText({area.X, area.Y}))
                     : std::string(Word("He hunts around the place where the hunt begins."));
}

void AreaPage::Draw(engine::Gui& gui, Rect at) {
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  TownLoopSettings& town = parts_.Draft.Town;
  hud::DrawText(gui, {at.x + 10, at.y + 4, at.width - 20, 40}, text_);
  const Rect take{at.x + 10, at.y + 56, ButtonWide, ButtonHigh};
  // Empty when he has no place to take. The button is then disabled, and `here` is read only after
  // a tap on it.
  const auto here = trips_.Here();
  if (hud::DrawButton(gui, skin, "take", take, Word("Take this place"),
                      {.Enabled = here.has_value()})) {
    // The leading true marks the area as valid, which the text, the second button and the
    // faintness below go by.
    town.Area = {true, parts_.Kit.ZoneName, here->At.x, here->At.y, here->Dungeon};
    // The old text is already drawn above, so the new one shows with the next drawing.
    AskRows();
  }
  if (hud::DrawButton(gui, skin, "forget", {take.Right() + 12, take.y, ButtonWide, ButtonHigh},
                      Word("Forget it"), {.Enabled = town.Area.Valid})) {
    town.Area = {};
    AskRows();
  }
  DrawNote(gui, at, Word("It counts when the hunt begins within 200 m of it."));
  // Worked out after both buttons, so it follows a tap on either in the same drawing.
  const auto faint = gui.Opacity(town.Area.Valid ? 1 : 0.6f);
  parts_.Form.DropDown(gui, "area range",
                       {at.x, take.Bottom() + 12, (at.width - Gap) / 2, FormRowHeight},
                       Word("Range"), ranges_.Words(), town.AreaRangeIndex);
}

bool AreaPage::SetView(std::string_view key, int value) {
  if (key != "townCombo") return false;
  // The same id as the drop-down in Draw; if one changes, the other must too.
  Unfold("area range", value);
  return true;
}

}  // namespace automation
