/*
 * Lays the game menu out as one column of buttons and makes the window just high enough for them.
 * The rows are put together anew in each draw from the callbacks, so what is offered follows the
 * present state, and a row that isn't shown leaves no gap. Size() counts the rows by itself
 * through RowCount(), so a row added or hidden here has to be counted there too.
 */
#include "hud/windows/system/system_menu_window.h"

#include <array>

#include "hud/kit/buttons.h"
#include "hud/kit/window_frame.h"

namespace hud {

namespace {

constexpr float Width = 280, Margin = 12, RowHeight = 48, ButtonHeight = 40;

}  // namespace

// With neither guide nor PIN change offered and nobody leaving, four rows take 4 * 48 = 192 below
// the title, plus 24 of margins.
engine::Vec2 SystemMenuWindow::Size() const {
  return {Width, TitleHeight + 2 * Margin + static_cast<float>(RowCount()) * RowHeight};
}

void SystemMenuWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  struct Row {
    const char* Id;
    std::string_view Text;
    const engine::Callback<void()>& Act;
    bool Shown = true;
  };
  const std::array rows{
      Row{"options", skin_.TextOr("UIIT_STT_OPTION", "Options"), OpenOptions},
      Row{"keys", skin_.TextOr("UIIT_STT_KEY_SETTING", "Keys"), OptionsAction},
      Row{"guide", skin_.TextOr("UIIT_STT_GAMEEVENTGUIDE", "Game guide"), OpenGameGuide,
          GuideOffered()},
      Row{"passcode", skin_.TextOr("TVM_PASSCODE_MENU", "Change PIN"), ChangePasscode,
          PasscodeOffered()},
      Row{"restart",
          IsLeaving() ? skin_.Word("Stay in the game")
          : IsAlone() ? skin_.Word("Back")
                      : skin_.TextOr("UIIT_STT_RESTART", "Restart"),
          Restart},
      Row{"exit", skin_.TextOr("UIIT_STT_EXIT", "Exit"), Exit, !IsLeaving()},
  };
  float top = TitleHeight + Margin;
  for (const Row& row : rows) {
    if (!row.Shown) continue;
    const engine::Rect at{Margin, top + (RowHeight - ButtonHeight) / 2, size.x - 2 * Margin,
                          ButtonHeight};
    if (DrawButton(gui, skin_, row.Id, at, row.Text, {.Enabled = static_cast<bool>(row.Act)})) {
      // Closed before the action runs, so one that opens this menu again has the last word.
      Open = false;
      row.Act();
    }
    top += RowHeight;
  }
}

}  // namespace hud
