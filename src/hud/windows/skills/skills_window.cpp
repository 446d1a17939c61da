/*
 * Draws the character's masteries as tabs, and below them the chosen mastery, its skills in two
 * columns and a footer with the skill points. DrawBody leads each pass: DrawTabs brings Page into
 * range and yields the mastery, on which the other parts depend. DrawSkill handles touches first
 * and paints afterwards, while HearSkill decides whether a touch uses, withdraws, explains or
 * drags a skill. What an action does is left to callbacks, and WithdrawalLine switches the whole
 * window between learning and taking back.
 */
#include "hud/windows/skills/skills_window.h"

#include <algorithm>
#include <utility>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/mastery_table.h"
#include "gamedata/tables/skill_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/touch_button.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/own_character.h"
#include "rules/basic_attack.h"
#include "rules/skill_use.h"

namespace hud {

using engine::Align;
using engine::Color;
using engine::Rect;
using gamedata::MasteryRow;

namespace {

constexpr float Left = 12, PageWidth = 364, TabsTop = 38, MasteryTop = 84, SkillsTop = 150;
constexpr float FooterTop = 438, Row = 64, Icon = 48;
constexpr std::uint8_t SkillEntry = 0x49;

}  // namespace

void SkillsWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.Add("AutoLearn", AutoLearn);
}

// A beginner spends his first points on what he sees first.
void SkillsWindow::OnOpened() {
  // Only the first opening for a character picks a tab, and only while Page is still 0; later
  // openings keep the tab he left.
  if (!std::exchange(wasOpen_, true) && Page == 0) Page = TabOfWeapon();
}

int SkillsWindow::TabOfWeapon() const {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (!own) return 0;
  const gamedata::ReferenceData& data = skin_.Data().Data();
  const Skill* stroke = rules::BasicAttack(data, rules::WornWeaponKind(*own, data));
  if (!stroke) return 0;
  // The place in own->Masteries serves as the tab's number, since DrawTabs names the tabs in that
  // same order. A mastery he lacks falls back to the first tab.
  const auto tab =
      std::ranges::find(own->Masteries, stroke->Masteries[0], &net::MasteryLevel::Mastery);
  return tab == own->Masteries.end() ? 0 : static_cast<int>(tab - own->Masteries.begin());
}

void SkillsWindow::OnClosed() {
  FramedWindow::OnClosed();
  HideLevels();
  // Only a drag that began at an entry is dropped; one from elsewhere goes on.
  if (kit_.Drag.Carries(DragSource::Entry)) kit_.Drag.Drop();
  kit_.Tooltip->Close();
}

void SkillsWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  // AutoLearn is set directly, so AutoLearnChanged isn't called. With wasOpen_ cleared, the next
  // character gets a tab chosen by his own weapon.
  AutoLearn = wasOpen_ = false;
  scrolled_ = {0, 0};
}

const MasteryRow* SkillsWindow::DrawTabs(engine::Gui& gui, const net::OwnCharacterState& own) {
  const gamedata::MasteryTable& table = *skin_.Data().Data().Masteries;
  names_.clear();
  for (const net::MasteryLevel& known : own.Masteries) {
    const MasteryRow* row = table.Find(known.Mastery);
    // A mastery without a row still gets a name, so that the tabs and own.Masteries keep the same
    // indices.
    names_.push_back(row ? skin_.Text(row->ShortKey) : "?");
  }
  if (names_.empty()) return nullptr;
  // Page may come from Turn or from a longer list: 4 with three masteries becomes 2. The empty
  // list has returned before, as it would leave clamp an upper bound below its lower one.
  Page = std::clamp(Page, 0, static_cast<int>(names_.size()) - 1);
  if (tabs_.Draw(gui, "masteries", {Left, TabsTop, PageWidth, TabRow::Height}, names_, Page)) {
    // The offset and the tip belonged to the skills of the former tab.
    scrolled_ = {0, 0};
    kit_.Tooltip->Close();
  }
  return table.Find(own.Masteries[static_cast<std::size_t>(Page)].Mastery);
}

void SkillsWindow::DrawMastery(engine::Gui& gui, const MasteryRow& mastery, int level) {
  const Rect at{Left, MasteryTop, PageWidth, 60};
  const std::string_view withdraws = WithdrawalLine();
  const float text = at.x + Icon + 12, right = at.Right() - 56;
  gui.Draw(skin_.Data().Textures().InterfaceTexture(mastery.IconPath),
           {at.x + 2, at.y + 5, Icon, Icon});
  const ShortText reached("{} {}", skin_.Word("Level"), level);
  const TextLook levelLook{.Ink = ink::Saffron, .At = Align::MiddleRight, .Bold = true};
  // The level is measured first and the name gets what remains. Here text is 72 and right 320, so
  // the level's box is 240 wide and the name's 230 less the level's width, which leaves 10 between
  // them.
  const float wide = gui.MeasureText(reached, StyleOf(levelLook)).x;
  DrawText(gui, {text, at.y + 2, right - text - 8, 24}, reached, levelLook);
  DrawText(gui, {text, at.y + 2, right - text - wide - 18, 24}, skin_.Text(mastery.NameKey),
           {.Bold = true, .LeastSize = text_size::Count});
  const std::string_view about = withdraws.empty() ? skin_.Text(mastery.DescriptionKey) : withdraws;
  TextLook look{.Size = text_size::Count,
                .Ink = withdraws.empty() ? ink::Hint : ink::Bad,
                .At = Align::UpperLeft,
                .Wrap = true};
  const Rect lines{text, at.y + 26, right - text - 8, 34};
  // Two lines at most; a longer text ends after its first.
  if (gui.MeasureText(about, StyleOf(look), lines.width).y > lines.height) look.Wrap = false;
  DrawText(gui, lines, about, look);
  // One button serves both modes; without a listener for the current mode it is drawn disabled.
  const auto& act = withdraws.empty() ? ShowMastery : WithdrawMastery;
  if (DrawButton(gui, skin_, "mastery", {right, at.y + 7, 52, 42}, withdraws.empty() ? "+" : "−",
                 {.Main = Dye::Madder, .TextSize = 22, .Enabled = static_cast<bool>(act)}))
    act(mastery.Id);
  gui.Fill({Left, SkillsTop - 4, PageWidth, 1}, ink::Line);
}

// As its tab is called: the whole name would leave no room for the level.
std::string_view SkillsWindow::TabOfMastery(std::uint32_t mastery) const {
  const MasteryRow* row = skin_.Data().Data().Masteries->Find(mastery);
  return row ? skin_.Text(row->ShortKey) : "?";
}

void SkillsWindow::DrawSkill(engine::Gui& gui, Rect at, const SkillCatalog::Skill& skill,
                             const Skill* learned, int mastered) {
  // An unlearned skill is shown by its first level, whose id, picture and needs count from here
  // on.
  const Skill& shown = learned ? *learned : *skill.Levels.front();
  const Rect icon{at.x + 6, at.y + (Row - Icon) / 2, Icon, Icon};
  HearSkill(gui, icon, shown, learned != nullptr);
  const float text = icon.Right() + 10, wide = at.Right() - text - 4;
  // A tap uses what is learned.
  const bool open = learned ? skill.After(learned) != nullptr : mastered >= shown.MasteryLevels[0];
  const bool rises = open && ShowNextLevel && WithdrawalLine().empty();
  if (rises) {
    // "row" and "level" recur in each cell; the group's number keeps them apart.
    const auto names = gui.Names({"next", shown.Group});
    const bool beside = gui.HitButton("row", {text, at.y + 8, wide, Row - 8});
    // Drawn before the test of both results, so that a hit on the area beside it can't skip the
    // button. Either one passes the row shown, that is the level he has, not the one to come.
    const bool pressed =
        DrawButton(gui, skin_, "level", {text - 2, at.y + 31, wide + 2, 24},
                   skin_.Word(learned ? "Next level" : "Learn"), {.TextSize = text_size::Count});
    if (beside || pressed) ShowNextLevel(shown);
  }
  // Input is dealt with above; what follows only paints.
  if (!gui.Repainting()) return;
  const auto picture = skin_.Data().Textures().InterfaceTexture(shown.IconPath);
  if (learned) {
    gui.Draw(picture, icon);
  } else {
    const auto off = gui.Enabled(false);
    gui.Draw(picture, icon, {.Color = {1, 1, 1, 0.55f}});
  }
  const QuickSlotBar::Wait wait = kit_.Quick->WaitOfSkill(shown.Id);
  DrawWait(gui, icon, wait.Left, wait.Total, true);
  constexpr float Number = 20;  // where the button takes the level's line
  // The button covers the line at y + 31 where the level would stand, so the bare number moves up
  // to the right of the name. In a cell 182 wide the text has 114, of which the name keeps 94 and
  // the number 20.
  const bool numbered = learned && rises;
  DrawText(gui, {text, at.y + 9, numbered ? wide - Number : wide, 22}, skin_.Text(shown.NameKey),
           {.Size = text_size::Note,
            .Ink = learned ? ink::Linen
                   : rises ? ink::Second
                           : ink::Disabled,
            .Bold = true,
            .LeastSize = text_size::Count});
  const TextLook below{.Size = text_size::Count, .Ink = learned ? ink::Rare : ink::Hint};
  // An unlearned skill that can be learned gets no line at all, as the button lies there. One that
  // can't names the mastery and the level it needs.
  if (numbered)
    DrawText(gui, {text + wide - Number, at.y + 9, Number, 22}, ShortText("{}", shown.Level),
             {.Size = text_size::Note, .Ink = ink::Rare, .At = Align::MiddleRight, .Bold = true});
  else if (learned)
    DrawText(gui, {text, at.y + 31, wide, 20}, ShortText("{} {}", skin_.Word("Level"), shown.Level),
             below);
  else if (!rises)
    DrawText(gui, {text, at.y + 31, wide, 20},
             ShortText("{}: {} {}", TabOfMastery(shown.Masteries[0]), skin_.Word("Level"),
                       shown.MasteryLevels[0]),
             below);
}

void SkillsWindow::HearSkill(engine::Gui& gui, Rect at, const Skill& shown, bool learned) {
  // Fulfils what ShowTipOf asked for, as the icon's place is known only while it is drawn. The
  // request is cleared first, so the tip opens once and can be closed again.
  if (gui.Repainting() && asked_ == shown.Id) {
    asked_ = 0;
    ShowTip(gui, at, shown, learned);
  }
  switch (kit_.Drag.Touch(gui, {"skill", shown.Group}, at)) {
    case SlotTouch::Tap:
      // Withdrawal goes before use, so a tap can't cast a skill while skills are being taken back.
      // Passive and unlearned ones, or all if nobody listens to UseSkill, show their tip instead.
      if (!WithdrawalLine().empty())
        WithdrawSkill(shown);
      else if (UseSkill && learned && !shown.Passive)
        UseSkill(shown);
      else
        ShowTip(gui, at, shown, learned);
      break;
    case SlotTouch::Hold:
      ShowTip(gui, at, shown, learned);
      break;
    case SlotTouch::Rest:
      if (kit_.Tooltip->Rests(gui, at)) kit_.Tooltip->Fill(SkillLines(shown));
      break;
    case SlotTouch::Pull:
      // Only what a tap could use may be carried away.
      if (!learned || shown.Passive) break;
      kit_.Tooltip->Close();
      kit_.Drag.Take({.From = DragSource::Entry,
                      .Kind = SkillEntry,
                      .Id = shown.Id,
                      .Icon = skin_.Data().Textures().InterfaceTexture(shown.IconPath)});
      break;
    case SlotTouch::None:
      break;
  }
}

void SkillsWindow::ShowTip(const engine::Gui& gui, Rect at, const Skill& shown, bool learned) {
  std::vector<TooltipWindow::Button> buttons;
  const std::uint32_t id = shown.Id;
  // Rows die with their data, and the tip may stay longer.
  const auto with = [this, id](const engine::Callback<void(const Skill&)>& callback) {
    // The row is looked up anew by its id when the button is pressed; if the data no longer have
    // it, nothing happens. The callback is held by reference and is a member of this window, so
    // the window must outlive the buttons.
    return [this, id, &callback] {
      const gamedata::ReferenceData& data = skin_.Data().Data();
      if (const Skill* row = data.SkillById(id)) callback(*row);
    };
  };
  if (UseSkill && learned && !shown.Passive)
    buttons.push_back({std::string(skin_.Word("Use")), with(UseSkill), true});
  if (ShowNextLevel)
    buttons.push_back(
        {std::string(skin_.Word(learned ? "Next level" : "Learn")), with(ShowNextLevel)});
  kit_.Tooltip->Show(gui, at, SkillLines(shown), std::move(buttons));
}

void SkillsWindow::ShowTipOf(const Skill& skill) {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  // Without a character, or if he lacks the mastery, Page stays as it is. The request then waits
  // in asked_ until a cell showing this very row is repainted.
  for (std::size_t i = 0; own && i < own->Masteries.size(); ++i)
    if (own->Masteries[i].Mastery == skill.Masteries[0]) Page = static_cast<int>(i);
  asked_ = skill.Id;
  Open = true;
}

void SkillsWindow::DrawSkills(engine::Gui& gui, const net::OwnCharacterState& own,
                              const net::MasteryLevel& mastery) {
  constexpr float Wide = PageWidth / 2;
  const auto skills = catalog_.Of(mastery.Mastery);
  const Rect at{Left, SkillsTop, PageWidth, FooterTop - SkillsTop - 4};
  // Rounds up to whole rows: five skills make (5 + 1) / 2 = 3 rows, 192 high. The area itself is
  // 284 high, and the content is never made smaller than that.
  const float high = static_cast<float>((skills.size() + 1) / 2) * Row;
  const auto inside = gui.Scroll("skills", at, scrolled_, {PageWidth, std::max(high, at.height)});
  for (std::size_t i = 0; i < skills.size(); ++i) {
    // Cells count from the corner of the scrolled content, not of the window: the fourth skill, i
    // = 3, lies at 182, 64.
    const Rect cell{static_cast<float>(i % 2) * Wide, static_cast<float>(i / 2) * Row, Wide, Row};
    DrawSkill(gui, cell, skills[i], skills[i].Learned(own.Skills), mastery.Level);
  }
}

void SkillsWindow::DrawFooter(engine::Gui& gui, const net::OwnCharacterState& own) {
  gui.Fill({Left, FooterTop, PageWidth, 1}, ink::Line);
  const Rect at{Left + 4, FooterTop + 2, PageWidth - 8, 46};
  const ShortText points = GroupedNumber(own.SkillPoints);
  const TextLook number{.Size = text_size::Title, .Ink = ink::Rare, .Bold = true};
  const float wide = gui.MeasureText(points, StyleOf(number)).x;
  DrawText(gui, {at.x, at.y, wide + 2, at.height}, points, number);
  const float wait = WaitSeconds();
  // However wide the number, the label ends 198 from the footer's left edge, 12 before the check
  // box.
  const Rect label{at.x + wide + 8, at.y, 190 - wide, at.height};
  if (wait > 0)
    DrawText(gui, label, CountdownText(wait), {.Size = text_size::Note, .Ink = ink::Bad});
  else
    DrawText(gui, label, skin_.Word("Skill points"), {.Size = text_size::Note, .Ink = ink::Second});
  const auto possible = gui.Enabled(static_cast<bool>(AutoLearnChanged));
  const bool on = DrawCheckBox(gui, "auto", {at.x + 210, at.y, at.width - 210, at.height},
                               AutoLearn, skin_.Word("Auto skills"), text_size::Note);
  if (on == AutoLearn) return;
  // Only switching on can be refused, and AutoLearn then stays false, so the box is drawn empty
  // again. Switching off asks nobody.
  if (on && CheckAutoLearn() > 0) return AutoLearnRefused();
  AutoLearn = on;
  AutoLearnChanged(on);
}

void SkillsWindow::DrawBody(engine::Gui& gui, engine::Vec2) {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (!own) return;
  // Without a mastery or its row only the footer appears. Once DrawTabs has returned a row, Page
  // is a valid index.
  if (const MasteryRow* mastery = DrawTabs(gui, *own)) {
    const net::MasteryLevel& known = own->Masteries[static_cast<std::size_t>(Page)];
    DrawMastery(gui, *mastery, known.Level);
    DrawSkills(gui, *own, known);
  }
  DrawFooter(gui, *own);
}

bool SkillsWindow::Turn(std::string_view page) {
  // Any other name leads to the first tab, yet only "force" and the empty name are reported as
  // known.
  Page = page == "force" ? 4 : 0;
  return page.empty() || Page != 0;
}

}  // namespace hud
