/*
 * Shows the option pages under tabs and lets the player edit copies of the options and keys.
 * Opening the window fills the copies, the pages change them, and Adopt hands them to the owner
 * through callbacks. Forget puts them back when the window closes. Changes of sound are the
 * exception: they are played at once through Preview, and heard_ remembers that this may have to
 * be undone.
 */
#include "hud/windows/options/options_window.h"

#include <array>

#include "engine/platform/texts.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "hud/panels/messages/system_log_panel.h"
#include "options/option_pages.h"

namespace hud {
namespace {

using engine::Rect;

constexpr float Margin = 12, Footer = 56;
// In the order of the Pages enum, since Page is used as an index here and in Turn.
constexpr std::array<std::string_view, 5> PageNames{"Graphics", "Sound", "Display", "Game", "Keys"};

}  // namespace

// GamePage receives the window before the callbacks and later members are built, so its
// constructor must not use them.
OptionsWindow::OptionsWindow(HudKit& kit)
    : FramedWindow("Options", kit),
      GraphicsPage(skin_),
      GamePage(*this, skin_),
      sounds_(skin_),
      names_(skin_),
      keyPage_(skin_) {}

void OptionsWindow::OnOpened() {
  before_ = edited_ = Current();
  keys_ = CurrentKeys();
  heard_ = false;
  GamePage.ShowUniques(false);
}

void OptionsWindow::OnClosed() {
  FramedWindow::OnClosed();
  Forget();
}

bool OptionsWindow::StopChoosing() {
  const bool chose = keyPage_.Waits();
  keyPage_.StopWaiting();
  return chose;
}

void OptionsWindow::Forget() {
  keyPage_.StopWaiting();
  // Brings back the old sound: with music at 80 slid to 20 and not applied, the owner gets 80
  // again.
  if (heard_) Preview(before_);
  heard_ = false;
  edited_ = before_;
  keys_ = CurrentKeys();
}

void OptionsWindow::Adopt() {
  // Must be compared before before_ is overwritten below.
  if (edited_.Language != before_.Language)
    kit_.AddSystemLogLine(
        ShortText("{}: {}", skin_.Word("Language"), skin_.Word("Counts from the next start on.")),
        SystemLogPanel::Message);
  Apply(edited_);
  ApplyKeys(keys_);
  // Read back instead of assumed, so the window shows what the owner really took.
  before_ = edited_ = Current();
  heard_ = false;
}

void OptionsWindow::UseDefaults() {
  using options::OptionPage;
  switch (Page) {
    case Graphics:
      ResetPage(edited_, OptionPage::Video, OwnLevel());
      // Comes after the reset, so that "Custom" stands whatever level the reset leaves.
      edited_.GraphicsLevel = options::CustomGraphicsLevel;
      break;
    case Sound:
      ResetPage(edited_, OptionPage::Sound, OwnLevel());
      heard_ = true;
      Preview(edited_);
      break;
    case Display:
      ResetPage(edited_, OptionPage::Display, OwnLevel());
      break;
    case Game:
      CopyPage(edited_, options::OptionValues{}, OptionPage::Extras);
      break;
    case Keys:
      keys_ = {};
  }
}

void OptionsWindow::DrawPage(engine::Gui& gui, Rect at) {
  switch (Page) {
    case Graphics:
      GraphicsPage.Draw(gui, form_, at, edited_);
      return;
    case Sound:
      // No changed row means nothing new to hear. Otherwise heard_ must be set, or closing would
      // leave the preview playing.
      if (!sounds_.Draw(gui, form_, at, SoundRows(), edited_)) return;
      heard_ = true;
      return Preview(edited_);
    case Display:
      names_.IsPhone = GraphicsPage.On.IsPhone;
      names_.Draw(gui, form_, at, DisplayRows(), edited_);
      return;
    case Game:
      GamePage.Draw(gui, form_, at, edited_);
      return;
    default:
      return keyPage_.Draw(gui, at, keys_);
  }
}

std::string_view OptionsWindow::Note() const {
  switch (Page) {
    case Graphics:
      return GraphicsPage.List.Note();
    case Sound:
      return sounds_.Note();
    case Display:
      return names_.Note();
    case Game:
      return GamePage.List.Note();
    default:
      return skin_.Word("Tap a row, then press its key. Backspace takes it away.");
  }
}

void OptionsWindow::DrawFooter(engine::Gui& gui, Rect at) {
  constexpr float Width = 112, Height = 40, Gap = 10;
  gui.Fill({at.x, at.y, at.width, 1}, engine::Color::Rgb(0x3A2C20));
  // Buttons are placed from the right edge inwards, and the note gets the width that remains.
  const float top = at.y + (at.height - Height) / 2 + 1;
  const Rect apply{at.Right() - Width, top, Width, Height};
  const Rect cancel{apply.x - Width - Gap, top, Width, Height};
  const Rect usual{cancel.x - Width - Gap, top, Width, Height};
  DrawText(gui, {at.x, at.y, usual.x - at.x - Gap, at.height}, Note(),
           {.Size = text_size::Note, .Ink = ink::Second, .Wrap = true});
  if (DrawButton(gui, skin_, "default", usual, skin_.Word("Default"))) UseDefaults();
  if (DrawButton(gui, skin_, "cancel", cancel, skin_.Word("Cancel"))) Close();
  if (DrawButton(gui, skin_, "apply", apply, skin_.Word("Apply"),
                 {.Main = Dye::Madder, .Enabled = static_cast<bool>(Apply)}))
    Adopt();
}

void OptionsWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  std::array<std::string_view, PageNames.size()> labels;
  for (std::size_t i = 0; i < PageNames.size(); ++i) labels[i] = skin_.Word(PageNames[i]);
  const Rect tabs{Margin, TitleHeight + 4, size.x - 2 * Margin, TabRow::Height};
  // Leaving a page ends what was begun on it; otherwise a hidden row could still take the next
  // key.
  if (tabs_.Draw(gui, "pages", tabs, labels, Page)) {
    form_.Close();
    keyPage_.StopWaiting();
    GamePage.ShowUniques(false);
  }
  const Rect footer{Margin, size.y - Footer - 4, size.x - 2 * Margin, Footer};
  DrawPage(gui, {Margin, tabs.Bottom() + 4, tabs.width, footer.y - tabs.Bottom() - 8});
  DrawFooter(gui, footer);
}

bool OptionsWindow::Turn(std::string_view page) {
  for (std::size_t i = 0; i < PageNames.size(); ++i) {
    if (!engine::EqualIgnoringCase(PageNames[i], page)) continue;
    Page = static_cast<int>(i);
    return true;
  }
  // An empty name keeps the current page and counts as success; an unknown one fails.
  return page.empty();
}

}  // namespace hud
