#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/level_text.h"
#include "hud/kit/skin_painter.h"
#include "hud/kit/tab_row.h"
#include "hud/registry/hud_window.h"
#include "hud/windows/menu/menu_entry.h"

namespace net {
struct OwnCharacterState;
}

namespace hud {

// All that the game has, below the burger button: a tap closes the menu and opens that. What nobody
// has made is grey. The pages of the server's operator are a row at its foot.
class MainMenuWindow final : public HudWindow {
 public:
  explicit MainMenuWindow(HudKit& kit) : HudWindow("Menu", kit) {}

  engine::Callback<std::int64_t()> SilkNow{*this, "SilkNow"};  // negative: unknown
  engine::Callback<engine::Rect()> Anchor{*this, "Anchor"};  // the burger button, in screen pixels

  std::vector<MenuEntry> Entries;
  bool Classic = false;  // everything in one long list
  int Page = 0;          // 1: the extras
  MenuEntry* Find(std::string_view label);
  bool HasNews() const;  // of any entry that shows
  // As a finger does. False: it is grey, or there is none.
  bool Press(std::string_view label);

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) override;
  void OnOpened() override;
  void OnClosed() override;
  void ForgetCharacter() override;
  bool Turn(std::string_view page) override;
  void Members(MemberTable& table) override;

 private:
  struct ShownEntry {
    std::size_t Index;
    std::string Badge;
  };
  void Collect();
  bool DrawEntry(engine::Gui& gui, engine::GuiId id, engine::Rect at, const MenuEntry& entry,
                 const std::string& badge) const;
  bool DrawTabs(engine::Gui& gui, engine::Rect at);
  void DrawPurse(engine::Gui& gui, engine::Rect at) const;
  const MenuEntry* DrawEntries(engine::Gui& gui, engine::Rect at);
  const MenuEntry* DrawLinks(engine::Gui& gui, engine::Rect at) const;

  LevelText level_;
  TabRow tabs_;
  std::vector<ShownEntry> shown_, links_;  // while it is open
  bool hasExtras_ = false;
  engine::Vec2 scrolled_{0};
  struct Tapped {  // where the last entry stood
    int Page = 0;
    engine::Vec2 Scrolled{0};
  } tapped_;
};

}  // namespace hud
