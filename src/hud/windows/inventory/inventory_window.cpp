/*
 * Draws the bag beside the character's picture, with worn things or costumes around it, the skills
 * these give and a footer for gold. `AskRows` pulls the contents through callbacks into the two
 * grids, and what a finger does on a slot comes back from them as a touch, which is turned into
 * another callback. The window changes no item itself. If it was opened beside a window that takes
 * things, such as a store, it closes together with that one.
 */
#include "hud/windows/inventory/inventory_window.h"

#include <array>

#include "engine/platform/numbers.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/choice_row.h"
#include "hud/kit/gold_line.h"
#include "hud/kit/page_turner.h"
#include "hud/kit/texts.h"
#include "hud/kit/touch_button.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/own_character.h"

namespace hud {

// `IsOpen` is asked by type, for which the names are enough; nothing here touches their members.
class AlchemyWindow;
class CosPageWindow;
class ExchangeWindow;
class StallWindow;
class StorageWindow;
class StoreWindow;

using engine::Rect;

namespace {

// In window units. Both areas end at 392, where the row with the pages begins, and a gap of 8 lies
// between them.
constexpr Rect Bag{12, 40, 176, 352}, Body{196, 40, 180, 352};
constexpr float PagesTop = 392, FooterTop = 438;
// Slot numbers from top to bottom. The two columns together hold 0 to 12, each once; a number in
// both would draw the same slot twice.
constexpr std::array LeftWorn{0, 1, 2, 3, 4, 5, 8};
constexpr std::array RightWorn{6, 7, 9, 10, 11, 12};
constexpr int CostumeSlots = 5;

}  // namespace

// Four columns by eight rows are the 32 slots of `PageSize`. Worn things lie in the same bag below
// `FirstBagSlot`, so `bag_` serves them too, while costumes have a bag of their own.
InventoryWindow::InventoryWindow(HudKit& kit)
    : FramedWindow("Inventory", kit),
      bag_(kit, {}, {.Columns = 4, .Rows = 8, .First = FirstBagSlot}),
      costumes_(kit, {net::BagKind::Costumes}, {.Columns = 1, .Rows = CostumeSlots}) {}

void InventoryWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.Add("AvatarView", AvatarView);
  // The slot arrives as text; one that gives no number is passed over.
  table.AddOperation("TapSlot", [this](std::string_view slot) {
    if (const auto number = engine::ParseInteger<int>(slot)) TapSlot(*number);
  });
}

void InventoryWindow::AskRows() {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  bag_.Show(Items(), own ? own->BagSize : 0);
  costumes_.Show(Costumes(), CostumeSlots);
  skills_ = Skills();
}

void InventoryWindow::TapSlot(int slot) {
  // The grids hold what the last asking brought. A tap that does not come from a drawn slot may
  // find them out of date, so they are filled first; an empty slot then does nothing.
  AskRows();
  if (const ItemGrid::Item* item = bag_.Find(slot)) TapItem(item->Thing);
}

void InventoryWindow::ShowTipOf(int slot) {
  bag_.ShowSlot(slot);
  // `DrawBody` sets the grid's page from `Page` before it draws, so without this copy the bag
  // would turn back to the old page and the slot would be out of sight.
  Page = bag_.Page;
  bag_.AskFor(slot);
  Open = true;
}

bool InventoryWindow::StandsBesideAnother() const {
  return kit_.IsOpen<StoreWindow>() || kit_.IsOpen<StorageWindow>() ||
         kit_.IsOpen<ExchangeWindow>() || kit_.IsOpen<StallWindow>() ||
         kit_.IsOpen<CosPageWindow>() || kit_.IsOpen<AlchemyWindow>();
}

void InventoryWindow::OnOpened() {
  FramedWindow::OnOpened();
  // Settled at the opening: a bag that was opened by itself stays when a store beside it comes and
  // goes.
  brought_ = StandsBesideAnother();
}

void InventoryWindow::OnClosed() {
  FramedWindow::OnClosed();
  // What is being dragged out of this bag goes with it; cargo from elsewhere is left alone.
  if (kit_.Drag.Carries(DragSource::BagItem)) kit_.Drag.Drop();
  kit_.Tooltip->Close();
}

void InventoryWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  AvatarView = false;
  bag_.Show({}, 0);
  costumes_.Show({}, CostumeSlots);
}

void InventoryWindow::ShowTip(const engine::Gui& gui, Rect at, const Item& item) {
  std::vector<TooltipWindow::Button> buttons;
  // The slot may hold something else by the time that a button is pressed.
  const auto with = [this, slot = item.Slot, ref = item.RefId](const auto& callback) {
    return [this, slot, ref, &callback] {
      AskRows();
      const ItemGrid::Item* now = bag_.Find(slot);
      if (now && now->Thing.RefId == ref) callback(now->Thing);
    };
  };
  // An empty label means that a tap has no action to offer, and the button is left out.
  if (std::string label = ActionLabel(item); !label.empty())
    buttons.push_back({std::move(label), with(TapItem), true});
  // Worn things have lower slot numbers; they can be neither split nor dropped from here.
  const bool inBag = item.Slot >= FirstBagSlot;
  if (inBag && item.Count > 1)
    buttons.push_back({std::string(skin_.Word("Split")), with(SplitItem)});
  if (Link) buttons.push_back({std::string(skin_.Word("Link to chat")), with(Link)});
  if (inBag) buttons.push_back({std::string(skin_.Word("Drop")), with(DropToGround)});
  kit_.Tooltip->Show(gui, at, kit_.ItemLines(item), std::move(buttons));
}

// Bag and worn slots both end here. It counts on a touch to carry its `Thing` for a tap or a
// question, and its `Cargo` for a drop.
void InventoryWindow::Answer(const engine::Gui& gui, const ItemGrid::Touch& touch) {
  switch (touch.Did) {
    case ItemGrid::Touch::Act::None:
      return;
    case ItemGrid::Touch::Act::Tap:
      return TapItem(*touch.Thing);
    case ItemGrid::Touch::Act::Ask:
      return ShowTip(gui, touch.At, *touch.Thing);
    case ItemGrid::Touch::Act::Drop:
      return DropItem(*touch.Cargo, touch.Slot);
  }
}

// The empty `BagId` is the bag that `bag_` shows. A costume, or cargo from another window, is let
// go without effect.
void InventoryWindow::WearDropped(const ItemDragState::Cargo& cargo) {
  if (cargo.From == DragSource::BagItem && cargo.Bag == net::BagId{}) WearItem(cargo.Item);
}

void InventoryWindow::DrawWorn(engine::Gui& gui) {
  // Seven slots have six steps between them, so the last ends 3 above the body's foot. The right
  // column has six slots at the same step, which keeps the two level.
  constexpr float Inset = 3, Step = (Body.height - 2 * Inset - SlotSide) / 6;
  const auto column = [&](const auto& slots, float x) {
    float y = Body.y + Inset;
    for (const int slot : slots) {
      Answer(gui, bag_.DrawSlot(gui, slot, {x, y, SlotSide, SlotSide}));
      y += Step;
    }
  };
  column(LeftWorn, Body.x + Inset);
  column(RightWorn, Body.Right() - Inset - SlotSide);
}

// What worn spirits and costumes can do stands at the body's feet.
void InventoryWindow::DrawSkills(engine::Gui& gui) {
  constexpr float Side = 36, Gap = 4;
  const gamedata::ReferenceData& data = skin_.Data().Data();
  constexpr float Left = Body.x + SlotSide + 8;
  float x = Left, y = Body.Bottom() - Side - 5;
  for (const std::uint32_t id : skills_) {
    const gamedata::SkillRow* skill = data.SkillById(id);
    if (!skill) continue;
    // Rows fill from the left and pile upwards from the foot. A new one begins before an icon
    // would reach into the right column of slots. A skill without a row in the tables has been
    // skipped by now and leaves no gap.
    if (x + Side > Body.Right() - SlotSide) x = Left, y -= Side + Gap;
    const Rect at{x, y, Side, Side};
    if (gui.HitButton({"skill", id}, at)) UseSkill(id);
    gui.Draw(skin_.Data().Textures().InterfaceTexture(skill->IconPath), at);
    // Asked of the quick slots, so that both places show the same wait.
    const QuickSlotBar::Wait wait = kit_.Quick->WaitOfSkill(id);
    DrawWait(gui, at, wait.Left, wait.Total, true);
    x += Side + Gap;
  }
}

// What is let go on one of them finds its own.
void InventoryWindow::DrawCostumes(engine::Gui& gui) {
  constexpr float Step = 51;
  const auto names = gui.Names("costumes");
  for (int slot = 0; slot < CostumeSlots; ++slot) {
    const Rect at{Body.x + 3, Body.y + 3 + static_cast<float>(slot) * Step, SlotSide, SlotSide};
    const ItemGrid::Touch touch = costumes_.DrawSlot(gui, slot, at);
    // Costumes do not go through `Answer`, as a tap here takes off instead of calling `TapItem`.
    if (touch.Did == ItemGrid::Touch::Act::Tap) TakeOffCostume(*touch.Thing);
    if (touch.Did == ItemGrid::Touch::Act::Drop) WearDropped(*touch.Cargo);
    // The costume is copied into the button, because the press comes in a later pass, when this
    // touch is gone.
    if (touch.Did == ItemGrid::Touch::Act::Ask)
      kit_.Tooltip->Show(gui, at, kit_.ItemLines(*touch.Thing),
                         {{std::string(skin_.Word("Take off")),
                           [this, costume = *touch.Thing] { TakeOffCostume(costume); }, true}});
  }
}

void InventoryWindow::DrawFooter(engine::Gui& gui) {
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  gui.Fill({Bag.x, FooterTop, Body.Right() - Bag.x, 1}, ink::Line);
  const std::array views{skin_.Word("Worn"), skin_.Word("Avatar")};
  // False and true become the places 0 and 1 of `views`; the choice writes the new place back into
  // it.
  int view = AvatarView;
  if (DrawChoice(gui, "view", {Body.x, PagesTop + 4, Body.width, PageTurnerHeight - 6}, views,
                 view))
    AvatarView = view == 1;

  // Halfway between 438 and 488, so 463: the button reaches from 445 to 481 and the gold from 447
  // to 479.
  const float middle = (FooterTop + 488) / 2;
  DrawGold(gui, skin_, {Bag.x + 2, middle - 16, 272 - Bag.x, 32}, own ? own->Gold : 0);
  // The word follows `StoresGold`, but the press ends in `DropGold` either way; whoever fills that
  // has to tell the two apart.
  if (DrawButton(gui, skin_, "gold", {280, middle - 18, 96, 36},
                 skin_.Word(StoresGold() ? "Deposit" : "Drop"), {.Enabled = MayDropGold()}))
    DropGold();
}

void InventoryWindow::DrawBody(engine::Gui& gui, engine::Vec2) {
  std::string_view target = TargetTitle();
  if (brought_ && !StandsBesideAnother()) Open = false;
  // A title that is too wide is cut before its colon; one without a colon stays whole, as nothing
  // is found to cut at.
  if (!target.empty()) {
    constexpr Rect Room{14, 1, 130, 32};
    constexpr TextLook Look{.Size = text_size::Count,
                            .Ink = ink::Rare,
                            .Bold = true,
                            .Effect = engine::GuiStyle::TextEffect::Shadow};
    // "Sell: Smith Oswin"; where that is too long, his own window beside it says who he is.
    if (gui.MeasureText(target, StyleOf(Look)).x > Room.width)
      target = target.substr(0, target.find(": "));
    DrawText(gui, Room, target, Look);
  }
  // The page is kept twice. It goes into the grid first, so that a turn from outside counts, and
  // is taken back after the drawing, when a finger may have turned it.
  bag_.Page = Page;
  Answer(gui, bag_.Draw(gui, {Bag.x, Bag.y}));
  bag_.DrawPages(gui, {Bag.x, PagesTop, Bag.width, PageTurnerHeight}, BagPages());
  Page = bag_.Page;
  body_.Draw(gui, Body, BodyPicture(), kit_.BodyYaw);
  if (const auto* cargo = kit_.Drag.Dropped(gui, "body")) WearDropped(*cargo);
  AvatarView ? DrawCostumes(gui) : DrawWorn(gui);
  DrawSkills(gui);
  DrawFooter(gui);
}

// An empty name means the worn things and "avatar" the costumes. An unknown one also ends at the
// worn things and the first page, but is answered with false.
bool InventoryWindow::Turn(std::string_view page) {
  AvatarView = page == "avatar";
  Page = 0;
  return page.empty() || AvatarView;
}

}  // namespace hud
