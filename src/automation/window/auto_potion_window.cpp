/*
 * Draws the potion page by itself, faint and deaf while the lock holds, and saves the shared draft
 * on closing.
 */
#include "automation/window/auto_potion_window.h"

#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

void AutoPotionWindow::OnClosed() {
  FramedWindow::OnClosed();
  draft_.Save();
}

void AutoPotionWindow::AskRows() {
  draft_.Follow();
  lock_.Forget();
  page_.AskRows();
}

void AutoPotionWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  if (draft_.Follow()) AskRows();
  const WindowBody body = DivideWindow(size, {.Footer = true});
  const bool locked = lock_.Ask(automation::HuntFeature::Potion);
  if (locked) form_.Close();
  {
    // The block ends both guards before the footer, which would otherwise be faint and deaf along
    // with the page just when the lock has something to say.
    const auto deaf = gui.Enabled(!locked);
    const auto faint = gui.Opacity(locked ? 0.6f : 1);
    page_.Draw(gui, body.Contents);
  }
  if (lock_.Says())
    lock_.Draw(gui, body.Footer);
  else
    DrawText(gui, body.Footer, skin_.Word("Closing this window saves, too."),
             {.Size = text_size::Note, .Ink = ink::Hint, .Wrap = true});
}

}  // namespace hud
