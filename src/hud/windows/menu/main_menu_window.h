#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/skin_painter.h"
#include "hud/registry/hud_window.h"

namespace net {
struct OwnCharacterState;
}

namespace hud {

// One thing that the main menu leads to. Whoever makes what it opens fills the rest; its words are
// literals.
struct MenuEntry {
  std::string_view Label, Key;  // English, and the game's own text
  std::string_view Icon;        // a picture without ".ddj"
  std::function<void()> Action;
  std::function<bool()> Shown, Enabled;  // empty: always
  std::function<bool()> IsNew;
  std::function<std::string()> Badge;
  bool Highlighted = false;
};

// All that the game has, below the burger button: a tap closes the menu and opens that. What nobody
// has made is grey.
class MainMenuWindow final : public HudWindow {
 public:
  explicit MainMenuWindow(const SkinPainter& skin) : HudWindow("Menu"), skin_(skin) {}

  engine::Callback<const net::OwnCharacterState*()> Own;  // for the head of the menu
  engine::Callback<std::int64_t()> SilkNow;               // unfilled: no silk is shown
  engine::Callback<engine::Rect()> Anchor;                // the burger button, in screen pixels

  std::vector<MenuEntry> Entries;
  MenuEntry* Find(std::string_view label);
  bool HasNews() const;  // of any entry that shows
  // As a finger does. False: it is grey, or there is none.
  bool Press(std::string_view label);

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void OnOpened() override;
  void Sample(std::string_view) override { Open = true; }
  void Members(MemberTable& table) override;

 private:
  bool DrawEntry(engine::Gui& gui, engine::GuiId id, engine::Rect at, const MenuEntry& entry,
                 const std::string& badge) const;
  void DrawHead(engine::Gui& gui, engine::Rect at) const;

  struct ShownEntry {
    std::size_t Index;
    std::string Badge;
  };
  const SkinPainter& skin_;
  std::vector<ShownEntry> shown_;  // while it is open
  engine::Vec2 scrolled_{0};
};

}  // namespace hud
