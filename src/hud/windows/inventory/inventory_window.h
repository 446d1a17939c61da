#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "hud/kit/bag_items.h"
#include "hud/kit/body_view.h"
#include "hud/kit/info_lines.h"
#include "hud/kit/item_drag.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/registry/framed_window.h"

namespace net {
struct OwnCharacterState;
}

namespace hud {

class TooltipWindow;

// The own bag, and what the character wears around its picture. Shows the state that `Own` answers
// and changes nothing in it.
class InventoryWindow final : public FramedWindow {
 public:
  static constexpr int FirstBagSlot = 13, PageSize = 32, Columns = 4;
  using Item = net::InventoryItem;

  InventoryWindow(const SkinPainter& skin, ItemDragState& drag, TooltipWindow& tip)
      : FramedWindow("Inventory", skin), drag_(drag), tip_(tip) {}

  engine::Callback<const net::OwnCharacterState*()> Own;

  // What the player wants.
  engine::Callback<void(const Item&)> TapItem, WearItem, SplitItem, DropToGround, Link,
      TakeOffCostume;
  engine::Callback<void(const Item&, int slot, bool split)> DropItem;
  engine::Callback<void()> DropGold;
  engine::Callback<void(std::uint32_t skill)> UseSkill;
  engine::Callback<void(float degrees)> BodyTurn;
  engine::Callback<void()> BodyTurnReset;

  // What it asks in each pass.
  engine::Callback<int()> BagPages;                  // at least
  engine::Callback<std::string_view()> TargetTitle;  // of the open window that takes items
  engine::Callback<std::string(const Item&)> ActionLabel;
  engine::Callback<std::vector<InfoLine>(const Item&)> ItemLines;
  engine::Callback<int(const Item&)> Mark;  // above 0: can't be worn, or wears out
  engine::Callback<bool(int slot)> Marked, SlotHeld;
  engine::Callback<float(const Item&)> Waiting;    // 1: just used, 0: ready
  engine::Callback<bool(const Item&)> GrantTakes;  // an attribute may be given to it
  engine::Callback<std::vector<std::uint32_t>(const Item&)> SkillsOf;
  engine::Callback<QuickSlotBar::Wait(std::uint32_t skill)> WaitOfSkill;
  engine::Callback<engine::Handle<engine::Texture>()> BodyPicture;

  bool AvatarView = false;  // costumes in place of what protects

  void TapSlot(int slot);    // as a finger does
  void ShowTipOf(int slot);  // as one that stays
  void Sample(std::string_view text) override;
  void Members(MemberTable& table) override;
  void OnClosed() override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  // What a finger did in this pass; acted on when nothing refers to the items any more.
  struct Wish {
    enum class Kind : std::uint8_t { Tap, Move, Wear, TakeOffCostume } Is;
    Item What;
    int Slot = -1;
    bool Split = false;
  };
  void DrawBag(engine::Gui& gui, const net::OwnCharacterState* own, const BagView& bag);
  void DrawPages(engine::Gui& gui, int pages);
  void DrawWorn(engine::Gui& gui, const BagView& bag);
  void DrawAvatar(engine::Gui& gui, const net::OwnCharacterState* own);
  void DrawWornSlot(engine::Gui& gui, int slot, engine::Rect at, const BagView& bag);
  void DrawSkills(engine::Gui& gui, const BagView& bag);
  void DrawFooter(engine::Gui& gui, const net::OwnCharacterState* own);
  void DrawItem(engine::Gui& gui, engine::Rect at, const Item* item) const;
  void HearSlot(engine::Gui& gui, engine::GuiId id, engine::Rect at, int slot, const Item* item);
  void ShowTip(const engine::Gui& gui, engine::Rect at, const Item& item);
  void Fulfil();
  const Item* Find(int slot) const;

  ItemDragState& drag_;
  TooltipWindow& tip_;
  BodyView body_;
  std::optional<Wish> wish_;
  int asked_ = -1;  // the slot whose tip the next repaint opens
};

}  // namespace hud
