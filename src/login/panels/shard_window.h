#pragma once

#include <functional>
#include <span>

#include "login/panels/start_frame.h"
#include "net/records/login.h"

namespace login {

// The list of servers over the login window. Owned by the `LoginPanel`.
class ShardWindow {
 public:
  explicit ShardWindow(const hud::SkinPainter& skin) : skin_(skin) {}

  bool Shown = false;
  int Index = 0;  // the highlighted row
  std::function<void(int index)> Chosen;
  std::function<void(const char* event)> PlaySound;  // interface sounds

  void Open(int index);
  void Close();
  // `global`: the picture of the second layout.
  void Draw(engine::Gui& gui, const StartArea& area, std::span<const net::ShardEntry> shards,
            bool global);

 private:
  void DrawRows(engine::Gui& gui, std::span<const net::ShardEntry> shards);
  void DrawScrollBar(engine::Gui& gui, float contents);

  const hud::SkinPainter& skin_;
  engine::Vec2 scroll_{0};
};

}  // namespace login
