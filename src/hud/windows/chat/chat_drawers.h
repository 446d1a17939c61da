#pragma once

#include <string_view>

#include "hud/windows/chat/chat_window.h"

namespace hud {

// What slides in from the left edge beside the chat: its channels with whisper partners, or quick
// phrases.
class ChatDrawers final : public HudWindow {
 public:
  ChatDrawers(HudKit& kit, ChatWindow& chat) : HudWindow("ChatDrawers", kit), chat_(chat) {}

  bool IsOpen() const override { return Open || chat_.Drawn != ChatWindow::Drawer::None; }
  void Close() override;
  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  bool Turn(std::string_view page) override;

 private:
  bool DrawRow(engine::Gui& gui, engine::GuiId id, std::string_view text, engine::Color ink,
               bool chosen = false, bool possible = true);
  void DrawChannels(engine::Gui& gui);
  void DrawPhrases(engine::Gui& gui);

  ChatWindow& chat_;
  double since_ = -1;  // when it began to slide in
  float top_ = 0;      // of the next row
  engine::Vec2 scrolled_{0};
};

}  // namespace hud
