#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "hud/kit/body_view.h"
#include "hud/kit/item_grid.h"
#include "hud/registry/framed_window.h"
#include "net/records/bag_rules.h"

namespace hud {

// The own bag, and what the character wears around its picture.
class InventoryWindow final : public FramedWindow {
 public:
  static constexpr int FirstBagSlot = net::FirstBagSlot, PageSize = 32;
  using Item = net::InventoryItem;

  explicit InventoryWindow(HudKit& kit);

  // Its rows. The skills are those of things that are worn.
  engine::Callback<std::vector<ItemGrid::Item>()> Items{*this, "Items"},
      Costumes{*this, "Costumes"};
  engine::Callback<std::vector<std::uint32_t>()> Skills{*this, "Skills"};

  // What the player wants.
  engine::Callback<void(const Item&)> TapItem{*this, "TapItem"}, WearItem{*this, "WearItem"},
      SplitItem{*this, "SplitItem"}, DropToGround{*this, "DropToGround"}, Link{*this, "Link"},
      TakeOffCostume{*this, "TakeOffCostume"};
  engine::Callback<void(const ItemDragState::Cargo&, int slot)> DropItem{*this, "DropItem"};
  engine::Callback<bool()> MayDropGold{*this, "MayDropGold"};
  engine::Callback<void()> DropGold{*this, "DropGold"};
  engine::Callback<bool()> StoresGold{*this, "StoresGold"};  // where that goes: into a storage
  engine::Callback<void(std::uint32_t skill)> UseSkill{*this, "UseSkill"};

  // What it asks while it draws.
  engine::Callback<int()> BagPages{*this, "BagPages"};                     // at least
  engine::Callback<std::string_view()> TargetTitle{*this, "TargetTitle"};  // of the open window
                                                                           // that takes items
  engine::Callback<std::string(const Item&)> ActionLabel{*this, "ActionLabel"};  // of a tap
  engine::Callback<engine::Handle<engine::Texture>()> BodyPicture{*this, "BodyPicture"};

  bool AvatarView = false;  // costumes in place of what protects

  void TapSlot(int slot);    // as a finger does
  void ShowTipOf(int slot);  // as one that stays
  bool Turn(std::string_view page) override;
  void Members(MemberTable& table) override;
  void OnOpened() override;
  void OnClosed() override;
  void ForgetCharacter() override;

 protected:
  void AskRows() override;
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  bool StandsBesideAnother() const;  // which takes things from here
  void Answer(const engine::Gui& gui, const ItemGrid::Touch& touch);
  void WearDropped(const ItemDragState::Cargo& cargo);  // on the body, or on a costume's place
  void DrawWorn(engine::Gui& gui);
  void DrawCostumes(engine::Gui& gui);
  void DrawSkills(engine::Gui& gui);
  void DrawFooter(engine::Gui& gui);
  void ShowTip(const engine::Gui& gui, engine::Rect at, const Item& item);

  ItemGrid bag_, costumes_;
  BodyView body_;
  std::vector<std::uint32_t> skills_;
  bool brought_ = false;  // by such a window: it goes with that
};

}  // namespace hud
