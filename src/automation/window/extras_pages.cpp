/*
 * Draws the pages of the Extras tab, whose rows edit the Extras of the shared draft directly. Each
 * Draw lays its rows out anew from the area it is given, and the draft holds the choices between
 * frames. SetView lets a script unfold a list or scroll, and returns false for a foreign key so
 * that the caller can try another page. Follow and Lure exclude each other, and both of their
 * pages see to that.
 */
#include "automation/window/extras_pages.h"

#include <algorithm>
#include <array>

#include "automation/company/hunt_statistics.h"
#include "automation/hunt/hunt_world.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "net/records/own_character.h"

namespace automation {

using engine::Rect;
using hud::FormRowHeight;
using hud::ShortText;

namespace {

constexpr float Gap = 20;

// Sits at the foot of the area, whatever rows stand above: with a bottom at 400 it takes 356 to
// 396.
void DrawHint(engine::Gui& gui, Rect at, std::string_view text) {
  hud::DrawText(gui, {at.x + 10, at.Bottom() - 44, at.width - 20, 40}, text,
                {.Size = hud::text_size::Note, .Ink = hud::ink::Hint, .Wrap = true});
}

// From one to the next, as if they stood below each other.
class Column {
 public:
  // Of the area only the corner counts, so callers may pass a width and height of 0.
  Column(Rect at, float wide) : next_{at.x, at.y, wide, FormRowHeight} {}
  Rect Next() {
    const Rect place = next_;
    next_.y += FormRowHeight;
    return place;
  }

 private:
  Rect next_;
};

}  // namespace

// ---- Points

void StatPage::Draw(engine::Gui& gui, Rect at) {
  // The place of "Ratio" in plans below; the two must change together.
  enum { Ratio = 2 };
  MacroExtras::StatPart& stats = parts_.Draft.Extras.Stats;
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  DrawHint(gui, at, Word("Nobody gives spent points back."));
  Column rows(at, (at.width - Gap) / 2);
  parts_.Form.Check(gui, "stats", rows.Next(), Word("Spends points by himself"), stats.On);
  // Without a character the pair is left out. It stands in the right half, so the rows don't move.
  if (const net::OwnCharacterState* own = parts_.Kit.OwnCharacter())
    hud::DrawPair(gui, {at.x + at.width / 2 + Gap, at.y, at.width / 2 - 1.5f * Gap, FormRowHeight},
                  Word("Free points"), hud::GroupedNumber(own->StatPoints));
  // Fades what follows until the method ends, but leaves it usable: a plan can be chosen while the
  // switch is off.
  const auto faint = gui.Opacity(stats.On ? 1 : 0.6f);
  const std::array plans{skin.TextOr("PARAM_STR", "STR"), skin.TextOr("PARAM_INT", "INT"),
                         Word("Ratio")};
  parts_.Form.DropDown(gui, "plan", rows.Next(), Word("Raises"), plans, stats.Plan);
  // The two shares take input only under the third plan. Their values stay in the draft under the
  // others.
  const auto possible = gui.Enabled(stats.Plan == Ratio);
  const auto fainter = gui.Opacity(stats.Plan == Ratio ? 1 : 0.45f);
  parts_.Form.Stepper(gui, "strength", rows.Next(), plans[0], stats.Strength, {0, 10});
  parts_.Form.Stepper(gui, "intellect", rows.Next(), plans[1], stats.Intellect, {0, 10});
}

bool StatPage::SetView(std::string_view key, int value) {
  if (key != "xCombo") return false;
  Unfold("plan", value);
  return true;
}

// ---- Warnings

void AlertPage::Draw(engine::Gui& gui, Rect at) {
  // The order is that of alerts.Actions, which the loop below reads by the same number. A new kind
  // needs a place there, and the bound in SetView must grow with it.
  constexpr std::array<std::string_view, 6> Kinds{"Unique monster", "Game master", "Attack",
                                                  "Whisper",        "Full bag",    "Low HP"};
  MacroExtras::AlertPart& alerts = parts_.Draft.Extras.Alerts;
  const float half = (at.width - Gap) / 2;
  DrawHint(gui, at, Word("They come without a hunt, too."));
  parts_.Form.Check(gui, "alerts", {at.x, at.y, half, FormRowHeight}, Word("Warns you"), alerts.On);
  const auto faint = gui.Opacity(alerts.On ? 1 : 0.6f);
  const std::array deeds{Word("Nothing"), Word("Line and sound"), Word("Phone, too"),
                         Word("Ends the hunt, too")};
  Column left({at.x, at.y + FormRowHeight, 0, 0}, half);
  Column right({at.x + half + Gap, at.y + FormRowHeight, 0, 0}, half);
  // The first three go left, the rest right: "Full bag", number 4, becomes the second row on the
  // right.
  for (std::size_t i = 0; i < Kinds.size(); ++i)
    parts_.Form.DropDown(gui, {"alert", i}, (i < Kinds.size() / 2 ? left : right).Next(),
                         Word(Kinds[i]), deeds, alerts.Actions[i]);
}

bool AlertPage::SetView(std::string_view key, int value) {
  if (key != "xCombo") return false;
  open_ = std::clamp(value, -1, 5);
  // The key must be built as in Draw, from "alert" and the number of the kind, so 3 unfolds the
  // list of "Whisper". For -1 the key falls back to the first list, as its number can't be
  // negative.
  Unfold({"alert", static_cast<std::uint64_t>(std::max(0, open_))}, open_);
  return true;
}

// ---- Targets

TargetPage::TargetPage(const HuntPageParts& parts, const HuntWorld& world)
    : HuntPage(parts), names_(parts) {
  // Holds a reference to the world and asks it at each call, so the world must outlive this page.
  names_.Near = [&world] { return world.MonstersNear(); };
  names_.Asks = "Which monster does he leave alone?";
  names_.Empty = "He avoids no monster.";
}

void TargetPage::Draw(engine::Gui& gui, Rect at) {
  constexpr std::size_t Most = 50;
  MacroExtras& extras = parts_.Draft.Extras;
  const float half = (at.width - Gap) / 2;
  names_.Draw(gui, {at.x, at.y, half, at.height}, extras.Avoid, Most);
  Column rows({at.x + half + Gap, at.y, 0, 0}, half);
  parts_.Form.Check(gui, "steals", rows.Next(), Word("Leaves what others fight"),
                    extras.KillSteal.On);
  const auto faint = gui.Opacity(extras.KillSteal.On ? 1 : 0.6f);
  parts_.Form.Stepper(gui, "window", rows.Next(), Word("For seconds"), extras.KillSteal.Window,
                      {1, 60});
}

bool TargetPage::SetView(std::string_view key, int value) {
  if (key != "avoidFirst") return false;
  // The size becomes an int before 1 is taken off, so an empty list gives -1 and not a huge
  // number; the max then makes it row 0. With eight names, 20 scrolls to 7.
  const int last = static_cast<int>(parts_.Draft.Extras.Avoid.size()) - 1;
  names_.Rows.ScrollTo(std::clamp(value, 0, std::max(0, last)));
  return true;
}

// ---- Figures

void StatisticsPage::Draw(engine::Gui& gui, Rect at) {
  constexpr float High = 30, Inset = 10;
  const HuntStatisticsView& view = statistics_.View();
  const float half = (at.width - Gap) / 2;
  parts_.Form.Check(gui, "counts", {at.x, at.y, half, FormRowHeight},
                    Word("Counts what a hunt brings"), parts_.Draft.Extras.Statistics);
  // A negative value means there is no figure and shows a dash, while 0 shows as a number.
  // Fractions are cut, not rounded: 12.9 gives 12.
  const auto number = [](double value) {
    return value < 0 ? ShortText("–") : hud::GroupedNumber(static_cast<std::int64_t>(value));
  };
  const std::string_view none = "–";
  // The first match counts, so the order matters: Paused comes before Running, or a paused hunt
  // that also counts as running would read "Goes on".
  const std::string_view state = !view.Shown            ? Word("Off")
                                 : view.RunTime.empty() ? none
                                 : view.Paused          ? Word("Under way")
                                 : view.Running         ? Word("Goes on")
                                                        : Word("Ended");
  float top = at.y + FormRowHeight + 8;
  // Draws two figures side by side and moves top down by 30 for the next call. The values are
  // views, often of texts made for the call, which end with it; so they must be drawn here and not
  // kept.
  const auto pair = [&](std::string_view left, std::string_view leftValue, std::string_view right,
                        std::string_view rightValue) {
    hud::DrawPair(gui, {at.x + Inset, top, half - 2 * Inset, High}, Word(left), leftValue);
    hud::DrawPair(gui, {at.x + half + Gap + Inset, top, half - 2 * Inset, High}, Word(right),
                  rightValue);
    top += High;
  };
  pair("Hunt", state, "Time", view.RunTime.empty() ? none : std::string_view(view.RunTime));
  pair("Target", view.TargetName.empty() ? none : std::string_view(view.TargetName), "Kills",
       number(view.Kills));
  pair("EXP an hour", number(view.ExperienceAnHour), "Kills an hour", number(view.KillsAnHour));
  // Hours become seconds for the countdown: 1.5 gives 5400.
  pair("Next level in",
       view.HoursToLevel < 0 ? ShortText("–") : hud::CountdownText(view.HoursToLevel * 3600),
       "Kills until then", number(view.KillsToLevel));
  pair("Finds", number(view.Items), "Deaths", number(view.Deaths));
}

// ---- Company

void FollowPage::Draw(engine::Gui& gui, Rect at) {
  constexpr float Button = 116, High = 40, Space = 8, Inset = 10;
  MacroExtras& extras = parts_.Draft.Extras;
  const hud::SkinPainter& skin = parts_.Kit.Skin();
  DrawHint(gui, at, Word("A tap on the ground ends it."));
  Column rows(at, at.width);
  // The form writes the switch before it is read again after the &&. So Lure goes off just when
  // Follow is turned on; turning Follow off leaves it alone.
  if (parts_.Form.Check(gui, "follows", rows.Next(), Word("Follows somebody"), extras.Follow.On) &&
      extras.Follow.On)
    extras.Lure.On = false;
  const std::array whom{Word("Who leads the party"), Word("Somebody else")};
  int chosen = extras.Follow.ByName ? 1 : 0;
  if (parts_.Form.Radio(gui, "whom", rows.Next(), Word("Whom"), whom, chosen))
    extras.Follow.ByName = chosen == 1;
  // The row of the name belongs to the second choice. With the first it is faint and deaf, but the
  // name stays in the draft.
  const Rect row = rows.Next();
  const auto possible = gui.Enabled(extras.Follow.ByName);
  const auto faint = gui.Opacity(extras.Follow.ByName ? 1 : 0.45f);
  // Laid out from the right edge: in a row from 0 to 620, write starts at 494 and near at 370,
  // which leaves the name 10 to 350.
  const Rect write{row.Right() - Inset - Button, row.y + 4, Button, High};
  const Rect near{write.x - Button - Space, write.y, Button, High};
  hud::DrawPair(
      gui, {row.x + Inset, row.y, near.x - row.x - 3 * Inset, row.height}, Word("Name"),
      extras.Follow.Name.empty() ? std::string_view("–") : std::string_view(extras.Follow.Name));
  // Refers to the Extras of the draft, not to a local of Draw, so it still holds when a name is
  // chosen after Draw has returned.
  const auto take = [&extras](const std::string& name) { extras.Follow.Name = name; };
  if (hud::DrawButton(gui, skin, "near", near, Word("Near by")))
    NameList::AskNear(parts_, "Whom does he follow?", world_.PeopleNear(), take);
  if (hud::DrawButton(gui, skin, "write", write, Word("By name")))
    NameList::AskName(parts_, "Whom does he follow?", take);
}

void LurePage::Draw(engine::Gui& gui, Rect at) {
  MacroExtras& extras = parts_.Draft.Extras;
  DrawHint(gui, at, Word("He strikes each once and fights them in the middle."));
  Column rows(at, (at.width - Gap) / 2);
  // The counterpart of the switch in FollowPage: turning this one on ends following, as the two
  // can't both be on.
  if (parts_.Form.Check(gui, "lures", rows.Next(), Word("Brings monsters together"),
                        extras.Lure.On) &&
      extras.Lure.On)
    extras.Follow.On = false;
  const auto faint = gui.Opacity(extras.Lure.On ? 1 : 0.6f);
  parts_.Form.Stepper(gui, "count", rows.Next(), Word("How many"), extras.Lure.Count, {1, 10});
}

}  // namespace automation
