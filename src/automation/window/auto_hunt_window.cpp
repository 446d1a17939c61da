/*
 * Shows the settings of the hunt as tabs of one or more parts, above a footer that starts and
 * stops it. The constructor lists the parts once; Page picks the tab, part_ remembers a place
 * within each tab, and Shown turns the two into the page to draw. The pages edit one draft and
 * share one form for their open lists, so a click on another tab closes it. Scripts reach the same
 * state through Members, Turn and SetViewState.
 */
#include "automation/window/auto_hunt_window.h"

#include <algorithm>

#include "automation/hunt/auto_hunt.h"
#include "automation/window/extras_pages.h"
#include "automation/window/field_pages.h"
#include "automation/window/party_page.h"
#include "automation/window/potion_page.h"
#include "automation/window/rights_page.h"
#include "automation/window/skill_pages.h"
#include "automation/window/skill_plan_page.h"
#include "automation/window/supply_page.h"
#include "automation/window/town_pages.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/pets/pet_pick_up.h"
#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using automation::HuntFeature;
using engine::Rect;

namespace {

constexpr std::array<std::string_view, 7> TabNames{"Potions", "Skills",  "Hunting", "Auto party",
                                                   "Town",    "Premium", "Extras"};
// As scripts call them, in the order of their pages.
constexpr std::array<std::string_view, 7> Sections{"Stats",      "SkillUp", "Alerts", "Targets",
                                                   "Statistics", "Follow",  "Lure"};
// A key that a page takes in SetView must stand here too, or Members adds no operation for it.
constexpr std::string_view ViewKeys[] = {
    "hunt",     "huntFirst",  "scrollOpen", "scrollRow", "combo",        "comboFirst",
    "skill",    "first",      "type",       "order",     "mobType",      "markfight",
    "partySel", "partyFirst", "nameOpen",   "potion",    "potionFirst",  "filter",
    "town",     "townCombo",  "townBuyRow", "apCombo",   "apSel",        "apListFirst",
    "extras",   "xCombo",     "skFirst",    "skMastery", "skOrderFirst", "avoidFirst"};

}  // namespace

AutoHuntWindow::AutoHuntWindow(const Services& services)
    : FramedWindow("MacroOptions", services.Kit), services_(services), lock_(services.Rights) {
  using namespace automation;
  Page = Skill;
  const HuntPageParts parts{kit_, form_, services.Draft, services.Skills};
  // The order of these calls is the order of the parts in a tab, and the numbers in part_ count by
  // it. The seven of Extras must keep the order of Sections, or OpenExtras turns to the wrong one.
  const auto add = [this](int tab, std::string_view name, HuntFeature needs, auto page) {
    parts_.push_back({tab, name, needs, std::move(page)});
  };
  // Made ahead of its turn, as Copied must be set while the type is known; parts_ holds it as a
  // plain HuntPage.
  auto rights = std::make_unique<RightsPage>(parts, services.Rights, services.Settings);
  rights->Copied = [this] { services_.Gathering.ReadFilter(); };
  add(Potion, "", HuntFeature::Potion, std::make_unique<PotionPage>(parts));
  add(Skill, "Attack", HuntFeature::SkillUse, std::make_unique<AttackPage>(parts));
  add(Skill, "Buffs", HuntFeature::SkillUse, std::make_unique<BuffPage>(parts));
  add(Skill, "Party buffs", HuntFeature::PartyBuffs, std::make_unique<PartyBuffPage>(parts));
  add(Field, "Field", HuntFeature::Hunt, std::make_unique<FieldPage>(parts));
  add(Field, "Buff scrolls", HuntFeature::BuffScrolls, std::make_unique<ScrollPage>(parts));
  add(Field, "Pick-up", HuntFeature::PetFilter,
      std::make_unique<PickUpPage>(parts, services.Gathering));
  constexpr HuntFeature Trips = HuntFeature::TownLoop;
  const HuntWorld& world = services.Hunt.World();
  add(AutoParty, "", HuntFeature::AutoParty, std::make_unique<AutoPartyPage>(parts, world));
  add(Town, "Trips", Trips, std::make_unique<TripPage>(parts));
  add(Town, "Sells", Trips, std::make_unique<KindsPage>(parts, KindsPage::Sold));
  add(Town, "Stores", Trips, std::make_unique<KindsPage>(parts, KindsPage::Stored));
  add(Town, "Buys", Trips, std::make_unique<SupplyPage>(parts));
  add(Town, "Way back", Trips, std::make_unique<WayPage>(parts, services.Trips));
  add(Town, "Area", Trips, std::make_unique<AreaPage>(parts, services.Trips));
  add(Premium, "", HuntFeature{}, std::move(rights));
  add(Extras, "Points", HuntFeature::Stats, std::make_unique<StatPage>(parts));
  add(Extras, "Skill-up plan", HuntFeature::SkillUp,
      std::make_unique<SkillPlanPage>(parts, services.Learning));
  add(Extras, "Alerts", HuntFeature::Alerts, std::make_unique<AlertPage>(parts));
  add(Extras, "Targets", HuntFeature::Avoid, std::make_unique<TargetPage>(parts, world));
  add(Extras, "Statistics", HuntFeature::Statistics,
      std::make_unique<StatisticsPage>(parts, services.Statistics));
  add(Extras, "Follow", HuntFeature::Follow, std::make_unique<FollowPage>(parts, world));
  add(Extras, "Lure", HuntFeature::Lure, std::make_unique<LurePage>(parts));
}

// ---- Where it is open

void AutoHuntWindow::OpenOnPage(int page, int part) {
  form_.Close();
  Page = std::clamp(page, 0, static_cast<int>(TabNames.size()) - 1);
  const auto parts = static_cast<int>(std::ranges::count(parts_, Page, &Part::Tab));
  // A negative part keeps the one last open in that tab. Too large a number gives the last one:
  // Town has six parts, so 9 becomes 5.
  if (part >= 0) part_[static_cast<std::size_t>(Page)] = std::min(part, std::max(0, parts - 1));
  Open = true;
}

void AutoHuntWindow::OpenExtras(std::string_view section) {
  const auto found = std::ranges::find_if(Sections, [section](std::string_view name) {
    return engine::EqualIgnoringCase(name, section);
  });
  // An unknown section still opens Extras, at the part last shown there; "skillup" is found at 1,
  // the skill-up plan.
  OpenOnPage(Extras, found == Sections.end() ? -1 : static_cast<int>(found - Sections.begin()));
}

void AutoHuntWindow::SetViewState(std::string_view key, int value) {
  const auto turn = [&](int tab) {
    const auto parts = static_cast<int>(std::ranges::count(parts_, tab, &Part::Tab));
    // Changes the remembered place, but neither Page nor Open. The tabs turned below all have
    // parts, which clamp relies on: its upper bound must not lie under 0.
    part_[static_cast<std::size_t>(tab)] = std::clamp(value, 0, parts - 1);
  };
  if (key == "skill") return turn(Skill);
  if (key == "hunt") return turn(Field);
  if (key == "town") return turn(Town);
  if (key == "extras") return turn(Extras);
  // The page in view is asked first, because keys are shared: StatPage and AlertPage both take
  // "xCombo", and with Alerts in view its own list should unfold. The others follow in the order
  // of parts_ until one takes the key.
  Part* shown = Shown();
  if (shown && shown->Page->SetView(key, value)) return;
  for (Part& part : parts_)
    if (&part != shown && part.Page->SetView(key, value)) return;
}

void AutoHuntWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("OpenOnPage", [this](std::string_view text) {  // "2" or "2,1"
    // "2,1" gives tab 2 and part 1, the buff scrolls. Without a comma the part is -1, which keeps
    // the last one; a tab that can't be read becomes Skill.
    const auto comma = text.find(',');
    const auto part = comma == std::string_view::npos ? "-1" : text.substr(comma + 1);
    OpenOnPage(engine::ParseInteger<int>(text.substr(0, comma)).value_or(Skill),
               engine::ParseInteger<int>(part).value_or(-1));
  });
  // The captured key views a literal of ViewKeys, so it outlives the loop.
  for (const std::string_view key : ViewKeys)
    table.AddOperation(key, [this, key](int value) { SetViewState(key, value); });
}

bool AutoHuntWindow::Turn(std::string_view page) {
  const auto number = engine::ParseInteger<int>(page);
  OpenOnPage(number.value_or(Skill));
  // Text that is no number has opened Skills as well, but returns false; an empty one counts as a
  // plain wish to open.
  return page.empty() || number;
}

void AutoHuntWindow::OnClosed() {
  FramedWindow::OnClosed();
  services_.Draft.Save();
}

void AutoHuntWindow::ForgetCharacter() {
  Page = Skill;
  part_ = {};
  // Hidden pages are told too, since they live as long as the window.
  for (Part& part : parts_) part.Page->ForgetCharacter();
}

// ---- What it shows

AutoHuntWindow::Part* AutoHuntWindow::Shown() {
  // Counts down over the parts of this tab alone, as the && skips the decrement for others. With
  // Field and place 1, the first part lowers it to 0 and the second, the buff scrolls, is
  // returned. A place past the end gives null.
  int place = part_[static_cast<std::size_t>(Page)];
  for (Part& part : parts_)
    if (part.Tab == Page && place-- == 0) return &part;
  return nullptr;
}

void AutoHuntWindow::AskRows() {
  services_.Draft.Follow();
  lock_.Forget();
  for (Part& part : parts_) part.Page->AskRows();
}

Rect AutoHuntWindow::DrawParts(engine::Gui& gui, Rect at) {
  constexpr float Below = 6;
  partNames_.clear();
  for (const Part& part : parts_)
    if (part.Tab == Page) partNames_.push_back(skin_.Word(part.Name));
  // A tab with a single part gets no second row and keeps the whole area.
  if (partNames_.size() < 2) return at;
  const Rect row{at.x, at.y - 4, at.width, TabRow::SubHeight};
  if (partTabs_.Draw(gui, "parts", row, partNames_, part_[static_cast<std::size_t>(Page)],
                     TabRow::Kind::Sub))
    form_.Close();
  // The bottom edge stays where it was. Were the row 30 high, an area from 100 to 500 would put it
  // at 96 to 126 and leave 132 to 500, a height of 368.
  return {at.x, row.Bottom() + Below, at.width, at.Bottom() - row.Bottom() - Below};
}

void AutoHuntWindow::DrawPart(engine::Gui& gui, Rect at, Part& part) {
  // HuntFeature{} marks a part without needs, such as the rights page, and the lock isn't asked
  // for it.
  const bool locked = part.Needs != HuntFeature{} && lock_.Ask(part.Needs);
  if (locked) form_.Close();
  // Both last until the method ends, so they need names and must come before the page is drawn.
  const auto deaf = gui.Enabled(!locked);
  const auto faint = gui.Opacity(locked ? 0.6f : 1);
  part.Page->Draw(gui, at);
}

void AutoHuntWindow::DrawFooter(engine::Gui& gui, Rect at) {
  constexpr float Wide = 112, Check = 204, High = 40, Gap = 10;
  gui.Fill({at.x, at.y, at.width, 1}, ink::Line);
  const float top = at.y + (at.height - High) / 2 + 1;
  // Laid out from the right, and the note gets what is left. From 0 to 700, save starts at 588,
  // hunt at 466 and casts at 252, so the note is 242 wide.
  const Rect save{at.Right() - Wide, top, Wide, High};
  const Rect hunt{save.x - Wide - Gap, top, Wide, High};
  const Rect casts{hunt.x - Check - Gap, top, Check, High};
  automation::AutoHuntEngine& engine = services_.Hunt.Engine();
  const Part* part = Shown();
  const Rect note{at.x, at.y, casts.x - at.x - Gap, at.height};
  // DrawBody draws the part first, so the lock has been asked by now. A part without needs didn't
  // ask, and what the lock says isn't about it.
  if (part && part->Needs != HuntFeature{} && lock_.Says())
    lock_.Draw(gui, note);
  else
    DrawText(gui, note, skin_.Word("Closing this window saves, too."),
             {.Size = text_size::Note, .Ink = ink::Hint, .Wrap = true});
  // The check box and the toggle act on the engine at once, unlike the pages, whose changes wait
  // in the draft.
  const bool uses = engine.UsesSkills();
  if (DrawCheckBox(gui, "casts", casts, uses, skin_.Word("Skill use")) != uses)
    engine.SetSkillUse(!uses);
  if (DrawButton(gui, skin_, "toggle", hunt, skin_.Word(engine.IsHunting() ? "Stop" : "Start")))
    engine.ToggleAutoHunt();
  if (DrawButton(gui, skin_, "save", save, skin_.Word("Save"), {.Main = Dye::Madder}))
    services_.Draft.Save();
}

void AutoHuntWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  if (services_.Draft.Follow()) AskRows();
  const WindowBody body = DivideWindow(size, {.Tabs = true, .Footer = true});
  std::array<std::string_view, TabNames.size()> labels;
  std::ranges::transform(TabNames, labels.begin(),
                         [this](std::string_view name) { return skin_.Word(name); });
  // A click changes Page here, before DrawParts and Shown read it, so the new tab is drawn in the
  // same frame.
  if (tabs_.Draw(gui, "pages", body.Tabs, labels, Page)) form_.Close();
  const Rect at = DrawParts(gui, body.Contents);
  if (Part* part = Shown()) DrawPart(gui, at, *part);
  DrawFooter(gui, body.Footer);
}

}  // namespace hud
