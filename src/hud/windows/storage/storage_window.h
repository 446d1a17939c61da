#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "hud/registry/bag_window.h"

namespace hud {

// What the town keeps for the own character, or for his guild: things and gold.
class StorageWindow final : public BagWindow {
 public:
  explicit StorageWindow(HudKit& kit);

  // What lies there; changed by whoever opens it.
  bool OfGuild = false;
  struct Contents {
    std::vector<ItemGrid::Item> Items;
    int Slots = 0;
    std::uint64_t Gold = 0;
  };
  engine::Callback<Contents()> Stored{*this, "Stored"};
  engine::Callback<int()> Pages{*this, "Pages"};  // at least

  // What the player wants.
  engine::Callback<void()> TakeGold{*this, "TakeGold"};

  // Puts it in order by itself: joins stacks, or lays equal kinds together.
  engine::Callback<bool(bool order)> MayTidy{*this, "MayTidy"};
  engine::Callback<void(bool order)> Tidy{*this, "Tidy"};

  void ShowStorage(bool guild);  // opens
  bool Turn(std::string_view page) override;
  void Members(MemberTable& table) override;
  void ForgetCharacter() override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;
  std::string_view Title() const override;

 private:
  void DrawTidying(engine::Gui& gui, engine::Rect at);
  void DrawFooter(engine::Gui& gui, engine::Rect at);

  std::uint64_t gold_ = 0;
};

}  // namespace hud
