/*
 * Lets the player drag, resize, fade and hide HUD elements on a dimmed screen. Changes go straight
 * into the layout's live Profile, so they show at once; Show keeps a copy that Cancel puts back,
 * and Save hands the result to Saved. Each pass of Draw handles the elements first and then the
 * panel. chosen_ links the two: empty, the panel offers the general style, else the settings of
 * that element.
 */
#include "hud/layout/hud_layout_editor.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "hud/kit/buttons.h"
#include "hud/kit/window_frame.h"
#include "hud/layout/default_places.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

namespace {

constexpr int InFront = -5;
constexpr float Width = 372, Height = 250;

// What the player calls the parts; several of one kind are counted.
constexpr std::pair<std::string_view, std::string_view> Names[] = {
    {"minimap", "Minimap"},   {"hpmp", "Your bars"},    {"buffs", "Buffs"},  {"pets", "Pets"},
    {"skillbtn", "Skills"},   {"bag", "Bag"},           {"burger", "Menu"},  {"g_", "Notices"},
    {"quest", "Quests"},      {"system", "System log"}, {"chat", "Chat"},    {"notices", "Notices"},
    {"joystick", "Joystick"}, {"attack", "Attack"},     {"chip", "Targets"}, {"dash", "Dash"},
    {"devil", "Spirit"},      {"pot", "Draughts"},      {"skill", "Skills"}, {"set", "Weapon sets"},
    {"page", "Page"},         {"clock", "Hunting"},     {"auto", "Hunting"}, {"moon", "Power save"},
    {"party", "Hide others"}, {"x", "Quick slot"}};

// Rounds instead of cutting off, so a share of 1.149 becomes 115 and not 114.
int Percent(float share) {
  return static_cast<int>(std::lround(share * 100));
}

}  // namespace

void HudLayoutEditor::Show() {
  // A second call while open changes nothing; else the copy would take in half-made changes and
  // Cancel could no longer undo them.
  if (std::exchange(open_, true)) return;
  before_ = layout_.Profile;
  chosen_.clear();
}

void HudLayoutEditor::Save() {
  // Closed before Saved is called, and Saved hears nothing when the editor wasn't open.
  if (std::exchange(open_, false)) Saved(layout_.Profile);
}

void HudLayoutEditor::Cancel() {
  // The copy is moved away here; the next Show makes a new one before it can be needed again.
  if (std::exchange(open_, false)) layout_.Profile = std::move(before_);
}

void HudLayoutEditor::Draw(engine::Gui& gui, const HudScreen& screen) {
  if (!open_) return;
  const auto names = gui.Names("layout editor");
  const auto front = gui.Depth(InFront);
  const Rect all{0, 0, screen.Size.x, screen.Size.y};
  gui.Block(all);
  // Pressing the empty screen lets go of the choice, which brings the style rows back to the
  // panel.
  if (gui.HitButton("none", all)) chosen_.clear();
  gui.Fill(all, ink::Sunk.WithAlpha(0.45f));
  DrawElements(gui, screen);
  DrawControls(gui, screen);
}

// The middle stays on the screen: whatever is lost can't be brought back.
void HudLayoutEditor::Push(std::string_view element, Vec2 by, const HudScreen& screen) {
  const Vec2 usual = layout_.DefaultRect(element).Center();
  const Vec2 corner{screen.Safe.x, screen.Safe.y}, end{screen.Safe.Right(), screen.Safe.Bottom()};
  // Makes an entry if the element has none yet, so a first drag is enough to count as a change.
  Vec2& offset = layout_.Profile.Elements[std::string(element)].Offset;
  // `by` is in pixels but the offset is a share of the reference height. With a height of 1000, an
  // offset of 0.1 and a drag of 20, the middle is 120 from its usual place and the new offset
  // 0.12.
  const Vec2 middle = usual + offset * screen.RefHeight() + by;
  // Only the middle is held inside the safe area; up to half of an element may stick out.
  offset = (glm::clamp(middle, corner, end) - usual) / screen.RefHeight();
}

void HudLayoutEditor::DrawElements(engine::Gui& gui, const HudScreen& screen) {
  for (const HudElement& element : HudElements()) {
    const Rect at = layout_.RectOf(element.Name);
    // Whatever event an element hears chooses it, and a drag moves it too. The rectangle was taken
    // before, so the move shows in the next pass.
    if (gui.Hears(element.Name, at)) {
      chosen_ = element.Name;
      if (gui.Event().Kind == engine::GuiEventKind::Drag)
        Push(element.Name, gui.Event().Delta, screen);
      // Uses the event up, so that one press doesn't go on to another element lying in the same
      // spot.
      gui.Use();
    }
    const bool chosen = chosen_ == element.Name, hidden = layout_.IsHidden(element.Name);
    const engine::Color ink = chosen ? ink::Saffron : ink::Linen.WithAlpha(hidden ? 0.3f : 0.75f);
    gui.Box(at, {.Fill = ink.WithAlpha(chosen   ? 0.22f
                                       : hidden ? 0.0f
                                                : 0.08f),
                 .Line = ink,
                 .LineWidth = chosen ? 3.0f : 1.5f,
                 .Radius = element.Round ? at.width / 2 : 4});
    // Hidden elements stay here, faint and struck through, because they must be chosen before they
    // can be shown again.
    if (hidden) gui.Line({at.x, at.Bottom()}, {at.Right(), at.y}, 1.5f, ink);
  }
}

void HudLayoutEditor::DrawStyle(engine::Gui& gui, Rect row) {
  LayoutProfile& profile = layout_.Profile;
  bool stays = !profile.FloatingStick;
  // The slots move when HudLayout::SetScreen next runs and finds that the grid differs from its
  // last one.
  form_.Check(gui, "rows", row, skin_.Word("Skills in rows"), profile.GridOfSlots);
  row.y += row.height;
  form_.Check(gui, "square", row, skin_.Word("Square slots"), profile.SquareSlots);
  row.y += row.height;
  // The box says the opposite of the profile's field, so it works on a copy that is turned round
  // again when it changes.
  if (form_.Check(gui, "stick", row, skin_.Word("Joystick stays"), stays))
    profile.FloatingStick = !stays;
}

void HudLayoutEditor::DrawChange(engine::Gui& gui, Rect row) {
  constexpr Form::Range Sizes{50, 200, 5}, Shares{20, 100, 5};
  // Only looks the change up. Chosen() is called when a control reports a new value, so just
  // looking at an element doesn't touch its entry.
  const ElementChange* change = layout_.FindChange(chosen_);
  const ElementChange now = change ? *change : ElementChange{};
  int size = Percent(now.Scale), opacity = Percent(now.Opacity);
  bool shown = !now.Hidden;
  if (form_.Stepper(gui, "size", row, skin_.Word("Size"), size, Sizes))
    Chosen().Scale = static_cast<float>(size) / 100;
  row.y += row.height;
  if (form_.Slider(gui, "opacity", row, skin_.Word("Visibility"), opacity, Shares))
    Chosen().Opacity = static_cast<float>(opacity) / 100;
  row.y += row.height;
  // The menu button gets no such row, as the way back to everything else leads through it.
  if (!MayBeHidden(chosen_)) return;
  if (form_.Check(gui, "shown", row, skin_.Word("Shown"), shown)) Chosen().Hidden = !shown;
}

std::string HudLayoutEditor::Title() const {
  // The first key that begins the name wins, so a longer key has to stand before its own
  // beginning, as "skillbtn" does before "skill".
  const auto name = std::ranges::find_if(Names, [this](const auto& each) {
    return !chosen_.empty() && chosen_.starts_with(each.first);
  });
  if (name == std::end(Names)) return std::string(skin_.Word("HUD layout"));
  std::string title(skin_.Word(name->second));
  // A name without a digit gives npos, which substr would answer with an exception; the smaller of
  // the two makes it an empty rest. "skill3" becomes "Skills 3", and "bag" stays "Bag".
  const std::string number =
      chosen_.substr(std::min(chosen_.find_first_of("123456789"), chosen_.size()));
  return number.empty() ? title : title + " " + number;
}

void HudLayoutEditor::DrawControls(engine::Gui& gui, const HudScreen& screen) {
  const auto units = gui.Scale(screen.WindowUnit());
  // How far the panel's upper left corner may go, in window units. Only the title strip's height
  // is taken off, so the panel may hang below the screen but can still be caught by its title.
  const Vec2 room = screen.Size / screen.WindowUnit() - Vec2(Width, TitleHeight);
  const Vec2 usual = screen.Safe.Center() / screen.WindowUnit() - Vec2(Width, Height) / 2.0f;
  // Written back after the clamp, so that dragging past the edge doesn't pile up. On a safe screen
  // of 1280 by 720 at a unit of 1 the usual x is 454 and the greatest 908, so 600 to the right
  // becomes 454.
  movedBy_ = glm::clamp(usual + movedBy_, Vec2(0), room) - usual;
  const auto corner = gui.Move(usual + movedBy_);
  const Rect all{0, 0, Width, Height};
  const std::string title = Title();
  // The cross gives the changes up just as the Cancel button does, and the rest of the panel is
  // left out of this pass.
  if (DrawWindow(gui, skin_, "close", all, {.Title = title, .Cross = true})) return Cancel();
  // Stops short of the cross, whose presses mustn't drag the panel.
  if (gui.Hears("title", {0, 0, Width - CrossRoom, TitleHeight}) &&
      gui.Event().Kind == engine::GuiEventKind::Drag)
    movedBy_ += gui.Event().Delta / screen.WindowUnit();

  const Rect row{12, 40, Width - 24, FormRowHeight};
  chosen_.empty() ? DrawStyle(gui, row) : DrawChange(gui, row);
  const Rect button{12, Height - 52, 110, 38};
  // The steps of 119 leave 9 units between buttons 110 wide; the last ends at 360, as far from the
  // edge as the first.
  const auto right = [&button](float by) {
    return Rect{button.x + by, button.y, button.width, button.height};
  };
  // Of the chosen one, or of all.
  if (DrawButton(gui, skin_, "default", button, skin_.Word("Default"))) {
    // With nothing chosen all elements and the style go back, and only the profile's name stays.
    // Cancel can still undo either, since before_ isn't touched.
    if (chosen_.empty())
      layout_.Profile = {.Name = layout_.Profile.Name};
    else
      layout_.Profile.Elements.erase(chosen_);
  }
  if (DrawButton(gui, skin_, "cancel", right(119), skin_.Word("Cancel"))) return Cancel();
  if (DrawButton(gui, skin_, "save", right(238), skin_.Word("Save"), {.Main = Dye::Madder})) Save();
}

}  // namespace hud
