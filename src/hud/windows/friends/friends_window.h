#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "hud/kit/list_view.h"
#include "hud/registry/framed_window.h"
#include "net/records/friends.h"

namespace hud {

// The own friends, and who of them is here.
class FriendsWindow final : public FramedWindow {
 public:
  explicit FriendsWindow(HudKit& kit);

  engine::Callback<std::span<const net::FriendEntry>()> Friends{*this, "Friends"};
  // The first two ask before they do it.
  engine::Callback<void()> Add{*this, "Add"};
  engine::Callback<void(const net::FriendEntry&)> Delete{*this, "Delete"};
  engine::Callback<void(const std::string& name)> Whisper{*this, "Whisper"};

  void Members(MemberTable& table) override;
  void ForgetCharacter() override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  const net::FriendEntry* Chosen() const;
  void Choose(int row);
  void DrawButtons(engine::Gui& gui, engine::Rect at);

  ListView list_;
  std::uint64_t revision_ = 0;
  std::string count_;
  std::uint32_t chosen_ = 0;  // his number; 0: nobody
};

}  // namespace hud
