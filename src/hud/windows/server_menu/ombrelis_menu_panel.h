#pragma once

#include <cstddef>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/registry/framed_window.h"
#include "hud/windows/menu/menu_entry.h"

namespace hud {

// What the server's operator adds to the game, in two columns: a tap closes it and opens that. What
// he has switched off isn't there, and what nobody has made is grey.
class OmbrelisMenuPanel final : public FramedWindow {
 public:
  explicit OmbrelisMenuPanel(HudKit& kit) : FramedWindow("Ombrelis", kit) {}

  std::vector<MenuEntry> Entries;
  // Starts and stops the hunt, where the operator has one.
  struct HuntPanel {
    engine::Callback<bool()> IsAvailable, IsRunning;
    engine::Callback<void()> Toggle, Stop, OpenOptions;
  } Hunt;
  // As a finger does. False: it is grey, or there is none.
  bool Press(std::string_view label);

  void OnOpened() override;
  void Members(MemberTable& table) override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void DrawHunt(engine::Gui& gui, engine::Rect at);
  bool DrawEntry(engine::Gui& gui, std::size_t place, engine::Rect at) const;

  struct Shown {
    std::size_t Index;
    std::string Badge;
  };
  std::vector<Shown> shown_;  // since it was opened
  engine::Vec2 scrolled_{0};
};

}  // namespace hud
