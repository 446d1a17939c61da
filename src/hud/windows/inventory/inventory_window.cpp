#include "hud/windows/inventory/inventory_window.h"

#include <algorithm>
#include <array>

#include "engine/platform/numbers.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/kit/buttons.h"
#include "hud/kit/page_turner.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/touch_button.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/own_character.h"

namespace hud {

using engine::GuiId;
using engine::Rect;

namespace {

constexpr Rect Bag{12, 40, 176, 352}, Body{196, 40, 180, 352};
constexpr float PagesTop = 392, FooterTop = 438;
constexpr std::array LeftWorn{0, 1, 2, 3, 4, 5, 8};
constexpr std::array RightWorn{6, 7, 9, 10, 11, 12};
constexpr int AvatarSlots = 5;

}  // namespace

void InventoryWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.Add("AvatarView", AvatarView);
  table.Add("Own", Own);
  table.Add("TapItem", TapItem);
  table.Add("WearItem", WearItem);
  table.Add("TakeOffCostume", TakeOffCostume);
  table.Add("SplitItem", SplitItem);
  table.Add("DropToGround", DropToGround);
  table.Add("Link", Link);
  table.Add("DropItem", DropItem);
  table.Add("DropGold", DropGold);
  table.Add("UseSkill", UseSkill);
  table.Add("BodyTurn", BodyTurn);
  table.Add("BodyTurnReset", BodyTurnReset);
  table.Add("BagPages", BagPages);
  table.Add("TargetTitle", TargetTitle);
  table.Add("ActionLabel", ActionLabel);
  table.Add("ItemLines", ItemLines);
  table.Add("Mark", Mark);
  table.Add("Marked", Marked);
  table.Add("SlotHeld", SlotHeld);
  table.Add("Waiting", Waiting);
  table.Add("GrantTakes", GrantTakes);
  table.Add("SkillsOf", SkillsOf);
  table.Add("WaitOfSkill", WaitOfSkill);
  table.Add("BodyPicture", BodyPicture);
  table.AddOperation("TapSlot", [this](std::string_view slot) {
    if (const auto number = engine::ParseInteger<int>(slot)) TapSlot(*number);
  });
}

const net::InventoryItem* InventoryWindow::Find(int slot) const {
  const net::OwnCharacterState* own = Own();
  return own ? BagView(&own->Inventory).At(slot) : nullptr;
}

void InventoryWindow::TapSlot(int slot) {
  if (const Item* item = Find(slot)) TapItem(Item(*item));
}

void InventoryWindow::ShowTipOf(int slot) {
  if (slot >= FirstBagSlot) Page = (slot - FirstBagSlot) / PageSize;
  asked_ = slot;
  Open = true;
}

void InventoryWindow::OnClosed() {
  FramedWindow::OnClosed();
  if (drag_.Carries(DragSource::BagItem)) drag_.Drop();
  tip_.Close();
}

void InventoryWindow::DrawItem(engine::Gui& gui, Rect at, const Item* item) const {
  if (!gui.Repainting()) return;
  if (!item) return DrawSlot(gui, skin_, at, {});
  SlotItem shown = SlotItemOf(skin_.Data(), *item);
  const ItemDragState::Cargo* carried = drag_.Carried();
  shown.Held = SlotHeld(item->Slot) ||
               (carried && carried->From == DragSource::BagItem && carried->Slot == item->Slot);
  shown.Waiting = Waiting(*item);
  if (Mark(*item) > 0) shown.Frame = SlotFrame::Bad;
  if (Marked(item->Slot) || GrantTakes(*item)) shown.Frame = SlotFrame::Chosen;
  DrawSlot(gui, skin_, at, shown);
}

void InventoryWindow::ShowTip(const engine::Gui& gui, Rect at, const Item& item) {
  std::vector<TooltipWindow::Button> buttons;
  // The slot may hold something else by the time that a button is pressed.
  const auto with = [this, slot = item.Slot, ref = item.RefId](const auto& callback) {
    return [this, slot, ref, &callback] {
      const Item* now = Find(slot);
      if (now && now->RefId == ref) callback(Item(*now));
    };
  };
  if (std::string label = ActionLabel(item); !label.empty())
    buttons.push_back({std::move(label), with(TapItem), true});
  const bool inBag = item.Slot >= FirstBagSlot;
  if (inBag && item.Count > 1)
    buttons.push_back({std::string(skin_.Word("Split")), with(SplitItem)});
  if (Link) buttons.push_back({std::string(skin_.Word("Link to chat")), with(Link)});
  if (inBag) buttons.push_back({std::string(skin_.Word("Drop")), with(DropToGround)});
  tip_.Show(gui, at, ItemLines(item), std::move(buttons));
}

void InventoryWindow::HearSlot(engine::Gui& gui, GuiId id, Rect at, int slot, const Item* item) {
  if (gui.Repainting() && asked_ == slot) {
    asked_ = -1;
    if (item) ShowTip(gui, at, *item);
  }
  switch (drag_.Touch(gui, id, at)) {
    case SlotTouch::Tap:
      if (item) wish_ = Wish{.Is = Wish::Kind::Tap, .What = *item};
      break;
    case SlotTouch::Hold:
      if (item) ShowTip(gui, at, *item);
      break;
    case SlotTouch::Rest:
      if (item && tip_.Rests(gui, at, std::uint64_t{item->RefId} << 8 | item->Slot))
        tip_.Fill(ItemLines(*item));
      break;
    case SlotTouch::Pull:
      if (!item || SlotHeld(slot)) break;
      tip_.Close();
      drag_.Take({.From = DragSource::BagItem,
                  .Item = *item,
                  .Slot = slot,
                  .Icon = skin_.Data().Textures().ItemIcon(item->RefId)});
      break;
    case SlotTouch::None:
      break;
  }
  const ItemDragState::Cargo* dropped = drag_.Dropped(gui, id);
  if (dropped && dropped->From == DragSource::BagItem && dropped->Slot != slot)
    wish_ = Wish{Wish::Kind::Move, dropped->Item, slot, dropped->Split};
}

void InventoryWindow::DrawBag(engine::Gui& gui, const net::OwnCharacterState* own,
                              const BagView& bag) {
  const int size = own ? own->BagSize : 0;
  for (int i = 0; i < PageSize; ++i) {
    const int slot = FirstBagSlot + Page * PageSize + i;
    const Rect at{Bag.x + static_cast<float>(i % Columns) * SlotSide,
                  Bag.y + static_cast<float>(i / Columns) * SlotSide, SlotSide, SlotSide};
    const Rect shown = at.Grown(-0.75f);
    if (slot >= size) {
      DrawShutSlot(gui, shown);
      continue;
    }
    const Item* item = bag.At(slot);
    DrawItem(gui, shown, item);
    HearSlot(gui, {"slot", static_cast<std::uint64_t>(slot)}, at, slot, item);
  }
}

void InventoryWindow::DrawPages(engine::Gui& gui, int pages) {
  int page = Page + 1;
  DrawPageTurner(gui, "pages", {Bag.x, PagesTop, Bag.width, PageTurnerHeight}, page, pages);
  const auto names = gui.Names("pages");
  if (drag_.RestsOn(gui, "back")) --page;
  if (drag_.RestsOn(gui, "on")) ++page;
  Page = std::clamp(page, 1, pages) - 1;
}

void InventoryWindow::DrawWornSlot(engine::Gui& gui, int slot, Rect at, const BagView& bag) {
  const Item* item = bag.At(slot);
  DrawItem(gui, at, item);
  HearSlot(gui, {"slot", static_cast<std::uint64_t>(slot)}, at, slot, item);
}

void InventoryWindow::DrawWorn(engine::Gui& gui, const BagView& bag) {
  constexpr float Inset = 3, Step = (Body.height - 2 * Inset - SlotSide) / 6;
  const auto column = [&](const auto& slots, float x) {
    float y = Body.y + Inset;
    for (const int slot : slots) {
      DrawWornSlot(gui, slot, {x, y, SlotSide, SlotSide}, bag);
      y += Step;
    }
  };
  column(LeftWorn, Body.x + Inset);
  column(RightWorn, Body.Right() - Inset - SlotSide);
  DrawSkills(gui, bag);
}

// What worn spirits and costumes can do stands at the body's feet.
void InventoryWindow::DrawSkills(engine::Gui& gui, const BagView& bag) {
  constexpr float Side = 36, Gap = 4;
  const gamedata::ReferenceData* data = skin_.Data().Data();
  float x = Body.x + SlotSide + 8;
  for (int slot = 0; slot < FirstBagSlot && data; ++slot) {
    const Item* item = bag.At(slot);
    if (!item) continue;
    for (const std::uint32_t id : SkillsOf(*item)) {
      const gamedata::SkillRow* skill = data->SkillById(id);
      if (!skill || x + Side > Body.Right() - SlotSide) continue;
      const Rect at{x, Body.Bottom() - Side - 5, Side, Side};
      if (gui.HitButton({"skill", id}, at)) UseSkill(id);
      gui.Draw(skin_.Data().Textures().InterfaceTexture(skill->IconPath), at);
      const QuickSlotBar::Wait wait = WaitOfSkill(id);
      DrawWait(gui, at, wait.Left, wait.Total, true);
      x += Side + Gap;
    }
  }
}

void InventoryWindow::DrawAvatar(engine::Gui& gui, const net::OwnCharacterState* own) {
  const BagView worn(own ? &own->AvatarItems : nullptr);
  for (int slot = 0; slot < AvatarSlots; ++slot) {
    const Rect at{Body.x + 3, Body.y + 3 + static_cast<float>(slot) * 51, SlotSide, SlotSide};
    const Item* item = worn.At(slot);
    DrawItem(gui, at, item);
    // A costume's slots are numbered apart from the bag's, so it is only shown and taken off.
    const SlotTouch touch = drag_.Touch(gui, {"avatar", static_cast<std::uint64_t>(slot)}, at);
    if (!item) continue;
    if (touch == SlotTouch::Tap) wish_ = Wish{.Is = Wish::Kind::TakeOffCostume, .What = *item};
    if (touch == SlotTouch::Hold)
      tip_.Show(gui, at, ItemLines(*item),
                {{std::string(skin_.Word("Take off")),
                  [this, costume = *item] { TakeOffCostume(costume); }, true}});
  }
}

void InventoryWindow::DrawFooter(engine::Gui& gui, const net::OwnCharacterState* own) {
  gui.Fill({Bag.x, FooterTop, Body.Right() - Bag.x, 1}, ink::Line);
  // Which things stand around the body.
  const Rect views{Body.x, PagesTop + 4, Body.width, PageTurnerHeight - 6};
  gui.Box(views, {.Fill = ink::Sunk, .Line = ink::Line, .LineWidth = 1, .Radius = 4});
  for (int i = 0; i < 2; ++i) {
    const Rect at{views.x + static_cast<float>(i) * views.width / 2, views.y, views.width / 2,
                  views.height};
    if (gui.HitButton({"view", static_cast<std::uint64_t>(i)}, at)) AvatarView = i == 1;
    const bool chosen = AvatarView == (i == 1);
    if (chosen) {
      gui.Box(at.Grown(-2), {.Fill = ink::ChosenRow, .Radius = 3});
      gui.Fill({at.x + at.width * 0.2f, at.Bottom() - 5, at.width * 0.6f, 2}, ink::Saffron);
    }
    DrawText(gui, {at.x + 4, at.y, at.width - 8, at.height - 2},
             skin_.Word(i == 0 ? "Worn" : "Avatar"),
             {.Size = text_size::Note,
              .Ink = chosen ? ink::Saffron : ink::Second,
              .At = engine::Align::MiddleCenter,
              .Bold = chosen,
              .LeastSize = text_size::Count});
  }

  const float middle = (FooterTop + 488) / 2;
  skin_.Draw(gui, "icon/item/coin", {Bag.x + 2, middle - 13, 26, 26});
  const TextLook number{.Size = text_size::Title, .Ink = ink::Rare, .Bold = true};
  const ShortText gold = GroupedNumber(own ? static_cast<std::int64_t>(own->Gold) : 0);
  const float wide = gui.MeasureText(gold, StyleOf(number)).x;
  const float left = Bag.x + 36;
  DrawText(gui, {left, middle - 16, wide + 2, 32}, gold, number);
  DrawText(gui, {left + wide + 8, middle - 15, 274 - left - wide - 12, 32},
           skin_.TextOr("UIIT_STT_GOLD", "Gold"), {.Size = text_size::Note, .Ink = ink::Second});
  if (DrawButton(gui, skin_, "gold", {280, middle - 18, 96, 36}, skin_.Word("Drop"),
                 {.Enabled = own && own->Gold > 0 && DropGold}))
    DropGold();
}

void InventoryWindow::DrawBody(engine::Gui& gui, engine::Vec2) {
  const net::OwnCharacterState* own = Own();
  const BagView bag(own ? &own->Inventory : nullptr);
  const int slots = own ? std::max(0, own->BagSize - FirstBagSlot) : 0;
  const int pages = std::max({1, BagPages(), (slots + PageSize - 1) / PageSize});
  Page = std::clamp(Page, 0, pages - 1);
  if (const std::string_view target = TargetTitle(); !target.empty())
    DrawText(gui, {14, 1, 116, 32}, target,
             {.Size = text_size::Count,
              .Ink = ink::Rare,
              .Bold = true,
              .Effect = engine::GuiStyle::TextEffect::Shadow});
  DrawBag(gui, own, bag);
  DrawPages(gui, pages);
  body_.Draw(gui, Body, BodyPicture(), BodyTurn, BodyTurnReset);
  const ItemDragState::Cargo* worn = drag_.Dropped(gui, "body");
  if (worn && worn->From == DragSource::BagItem)
    wish_ = Wish{.Is = Wish::Kind::Wear, .What = worn->Item};
  AvatarView ? DrawAvatar(gui, own) : DrawWorn(gui, bag);
  DrawFooter(gui, own);
  Fulfil();
}

void InventoryWindow::Fulfil() {
  if (!wish_) return;
  const Wish wish = std::move(*wish_);
  wish_.reset();
  switch (wish.Is) {
    case Wish::Kind::Tap:
      return TapItem(wish.What);
    case Wish::Kind::Wear:
      return WearItem(wish.What);
    case Wish::Kind::TakeOffCostume:
      return TakeOffCostume(wish.What);
    case Wish::Kind::Move:
      return DropItem(wish.What, wish.Slot, wish.Split);
  }
}

void InventoryWindow::Sample(std::string_view text) {
  AvatarView = text == "avatar";
  Page = 0;
  Open = true;
}

}  // namespace hud
