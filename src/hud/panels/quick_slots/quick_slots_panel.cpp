/*
 * Draws one half of the quick slots and turns touches on them into uses, choices, drags and drops.
 * Draw walks the layout elements of its half; DrawQuickSlot paints only while repainting, but lets
 * HearSlot listen in the other passes too. Entries, waits and the page come from the shared
 * `kit_.Quick`, and what is being carried from the shared `kit_.Drag`, so the panel itself keeps
 * little more than the flashes, the swipe and the covered area. That area is gathered anew in each
 * Draw and is its answer.
 */
#include "hud/panels/quick_slots/quick_slots_panel.h"

#include <cmath>
#include <fmt/format.h>

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/touch_button.h"
#include "hud/layout/hud_layout.h"
#include "hud/layout/rects.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/own_character.h"

namespace hud {

using engine::Color;
using engine::Rect;
using net::QuickSlotKind;

namespace {

constexpr std::array<std::string_view, QuickSlotBar::Places> Elements{
    "pot1",   "pot2",   "pot3",   "pot4",   "skill1", "skill2",
    "skill3", "skill4", "skill5", "skill6", "skill7", "skill8"};
constexpr std::array<std::string_view, 9> ExtraElements{"x1", "x2", "x3", "x4", "x5",
                                                        "x6", "x7", "x8", "x9"};
constexpr int Draughts = 4;
constexpr float SwipeAfter = 30;  // touch units

Rect InUnits(Rect pixels, float unit) {
  return {pixels.x / unit, pixels.y / unit, pixels.width / unit, pixels.height / unit};
}

}  // namespace

// The cost is a share of the greatest MP plus a fixed part: with 1000 at most, 5 percent and 10
// fixed it is 60, so 59 MP are too few and 60 are enough. The product is taken in 64 bits, since a
// large maximum times the percentage could overflow 32.
bool LacksMpForSkill(const gamedata::SkillRow* skill, std::uint32_t mp, std::uint32_t maxMp) {
  if (!skill || maxMp == 0) return false;
  const std::int64_t cost = std::int64_t{maxMp} * skill->MpPercent / 100 + skill->Mp;
  return cost >= 1 && mp < cost;
}

QuickSlotsPanel::QuickSlotsPanel(Half half, HudKit& kit)
    : HudPanel(half == Half::Skills ? "QuickSlots" : "DraughtSlots", kit),
      half_(half),
      moves_(kit) {}

// Extra slots stay away until the player has placed them, or put something there.
bool QuickSlotsPanel::IsShown(std::string_view element, int slot) const {
  if (kit_.Layout.IsHidden(element)) return false;
  const bool extra = slot >= net::FirstExtraSlot && slot < net::DashSlot;
  return !extra || kit_.Quick->EntryAt(slot) || kit_.Layout.FindChange(element);
}

Rect QuickSlotsPanel::Draw(engine::Gui& gui, const HudScreen& screen, Rect) {
  covered_ = {};
  if (!kit_.OwnCharacter()) return covered_;
  // The opacity lasts as long as this object lives, so it needs a name and has to stay in Draw's
  // own scope to reach all the slots.
  const auto faint = gui.Opacity(Sight.Of(gui, DrawnAt));
  unit_ = screen.TouchUnit();
  const bool skills = half_ == Half::Skills;
  round_ = skills && !kit_.Layout.Profile.SquareSlots;
  // Places 0 to 3 are the draughts, those from 4 on the skills. SlotAt turns a place into a slot
  // number, while the dash and the extra slots below go by their fixed numbers.
  const int first = skills ? Draughts : 0, end = skills ? QuickSlotBar::Places : Draughts;
  for (int place = first; place < end; ++place)
    DrawQuickSlot(gui, Elements[static_cast<std::size_t>(place)], kit_.Quick->SlotAt(place));
  if (skills) {
    DrawQuickSlot(gui, "dash", net::DashSlot);
    DrawPageControl(gui);
    return covered_;
  }
  for (int i = 0; i < static_cast<int>(ExtraElements.size()); ++i)
    DrawQuickSlot(gui, ExtraElements[static_cast<std::size_t>(i)], net::FirstExtraSlot + i);
  return covered_;
}

void QuickSlotsPanel::DrawQuickSlot(engine::Gui& gui, std::string_view element, int slot) {
  if (!IsShown(element, slot)) return;
  const Rect seen = kit_.Layout.RectOf(element);
  // The first rect replaces the empty one instead of being united with it, so that the empty
  // rect's corner doesn't count as covered.
  covered_ = covered_.width > 0 ? UnionRect(covered_, seen) : seen;
  const auto placed = kit_.Layout.In(gui, element);
  const auto units = gui.Scale(unit_);
  // The scale is already in force here, so the pixel rect is divided by it first: 120 pixels at a
  // unit of 2 become 60 units, which are painted 120 pixels wide again.
  const Rect at = InUnits(kit_.Layout.DefaultRect(element), unit_);
  const QuickSlotEntry& entry = kit_.Quick->EntryAt(slot);
  if (gui.Repainting()) {
    const QuickSlotBar::Wait wait = kit_.Quick->WaitOf(entry);
    DrawEntry(gui, at, entry);
    DrawWait(gui, at, wait.Left, wait.Total, round_);
    CooldownReadyFlash(gui, at, slot, wait.Left > 0);
    if (slot == kit_.Quick->LastPressed)
      gui.Box(at.Grown(3),
              {.Line = ink::Saffron, .LineWidth = 1.8f, .Radius = round_ ? at.width / 2 + 3 : 6});
    // This must be the same id that HearSlot uses, or the rim would show on another slot than the
    // one that takes the drop.
    const bool offered = kit_.Drag.IsOver(gui, {"slot", static_cast<std::uint64_t>(slot)});
    if (offered)
      gui.Box(at, {.Line = ink::Linen, .LineWidth = 2.5f, .Radius = round_ ? at.width / 2 : 5});
  }
  HearSlot(gui, at, slot, entry);
}

const gamedata::SkillRow* QuickSlotsPanel::SkillOf(const QuickSlotEntry& entry) const {
  const gamedata::ReferenceData& data = skin_.Data().Data();
  return entry.SkillId != 0 ? data.SkillById(entry.SkillId) : nullptr;
}

// Asked for anew each time: it may not have been read yet.
engine::Handle<engine::Texture> QuickSlotsPanel::IconOf(const QuickSlotEntry& entry) const {
  return skin_.Data().Textures().InterfaceTexture(entry.Picture);
}

void QuickSlotsPanel::DrawEntry(engine::Gui& gui, Rect at, const QuickSlotEntry& entry) {
  constexpr float ThingShare = 0.62f;
  if (!entry) {  // a thin rim: one sees where it is, and the land behind it
    gui.Box(at, {.Fill = ink::Sunk.WithAlpha(0.16f),
                 .Line = Color::Rgb(0xEADBB8).WithAlpha(0.42f),
                 .LineWidth = 1.2f,
                 .Radius = round_ ? at.width / 2 : 4});
    return;
  }
  // Only an entry with an item behind it is asked about. A square slot shows the mark through the
  // frame of a copied SlotItem, a round one through a red ring of its own at the end.
  const bool marked = entry.Item.RefId != 0 && QuickSlotMarkOf(entry) > 0;
  if (!round_) {
    SlotItem shown = entry.Item;
    if (marked) shown.Frame = SlotFrame::Bad;
    DrawSlot(gui, skin_, at, shown);
    if (const auto icon = IconOf(entry)) gui.Draw(icon, at.Grown(-2));
  } else {
    if (const auto icon = IconOf(entry))
      gui.Draw(icon, at);
    else
      DrawTouchDisc(gui, at);
    if (entry.Item.RefId != 0) {
      // The item lies at 62 percent of the size on the middle of the round picture, so a rim of
      // the picture or the plain disc stays visible around it.
      const Rect thing = ScaleRectAboutCenter(at, ThingShare);
      gui.Draw(skin_.Data().Textures().ItemIcon(entry.Item.RefId), thing);
      if (entry.Item.Count > 1)
        DrawText(gui, {at.x, at.Bottom() - at.height * 0.36f, at.width, at.height * 0.3f},
                 ShortText("{}", entry.Item.Count),
                 {.Size = text_size::Count,
                  .At = engine::Align::MiddleCenter,
                  .Bold = true,
                  .Effect = engine::GuiStyle::TextEffect::Outline});
    }
    if (marked) gui.Box(at, {.Line = ink::Bad, .LineWidth = 2, .Radius = at.width / 2});
  }
  // Laid over the finished entry, so a skill that can't be paid for keeps its picture under a blue
  // veil. Entries without a skill give a null row, which never lacks MP.
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  if (own && LacksMpForSkill(SkillOf(entry), own->Mp, own->MaxMp))
    gui.Box(at.Grown(-1), {.Fill = Color::Rgb(0x243C86).WithAlpha(0.55f), .Radius = at.width / 2});
}

// Finds the moment a wait ends by comparing with the last repaint: only the change from waiting to
// not waiting sets the start time. The share handed on is 0 then, 0.5 after 0.175 seconds and 1
// after 0.35, and goes on growing. It should run once per slot and repaint, and `slot` has to be
// below net::QuickSlotCount, as it indexes the array directly.
void QuickSlotsPanel::CooldownReadyFlash(engine::Gui& gui, Rect at, int slot, bool waiting) {
  constexpr double Length = 0.35;
  Flash& flash = flashes_[static_cast<std::size_t>(slot)];
  if (flash.Waited && !waiting) flash.ReadySince = gui.RealTime();
  flash.Waited = waiting;
  if (flash.ReadySince >= 0)
    DrawReadyFlash(gui, at, static_cast<float>((gui.RealTime() - flash.ReadySince) / Length),
                   round_);
}

// Lets the drag state name the gesture and acts on it. An empty slot answers a tap with the choice
// and ignores hold and pull. A drop is looked for only when there was no gesture, as the other
// cases return before it.
void QuickSlotsPanel::HearSlot(engine::Gui& gui, Rect at, int slot, const QuickSlotEntry& entry) {
  const engine::GuiId id{"slot", static_cast<std::uint64_t>(slot)};
  ItemDragState& drag = kit_.Drag;
  switch (drag.Touch(gui, id, at)) {
    case SlotTouch::Tap:
      if (entry)
        kit_.SlotPressed(slot);
      else
        Choose(slot);
      return;
    case SlotTouch::Hold:
      if (!entry) return;
      // The slot gives up the finger before the choice opens, so the rest of this touch no longer
      // belongs to it.
      gui.LetGo(id);
      return Choose(slot);
    case SlotTouch::Rest:
      if (const auto* skill = SkillOf(entry); skill && kit_.Tooltip->Rests(gui, at))
        kit_.Tooltip->Fill(SkillTipOf(*skill));
      return;
    case SlotTouch::Pull:
      if (!entry) return;
      // Nothing leaves the slot yet. The cargo carries the slot's number, from which MoveQuickSlot
      // later reads the record again when it is dropped.
      drag.Take({.From = DragSource::QuickSlot,
                 .Kind = static_cast<std::uint8_t>(entry.Kind),
                 .Id = entry.Id,
                 .Slot = slot,
                 .Icon = entry.Item.RefId != 0 ? skin_.Data().Textures().ItemIcon(entry.Item.RefId)
                                               : IconOf(entry)});
      return;
    case SlotTouch::None:
      break;
  }
  if (const ItemDragState::Cargo* dropped = drag.Dropped(gui, id)) moves_.DropOn(slot, *dropped);
}

// One finger's width to a side turns the page, and so does a tap.
void QuickSlotsPanel::DrawPageControl(engine::Gui& gui) {
  constexpr std::string_view Element = "page";
  constexpr float Face = 60, Arrow = 7;
  if (kit_.Layout.IsHidden(Element)) return;
  covered_ = UnionRect(covered_, kit_.Layout.RectOf(Element));
  const auto placed = kit_.Layout.In(gui, Element);
  const auto units = gui.Scale(unit_);
  const Rect at = InUnits(kit_.Layout.DefaultRect(Element), unit_);
  const Rect face = CenteredRect(at, Face, Face);
  if (gui.Hears(Element, at)) {
    const float x = gui.Pointer().x;
    switch (gui.Event().Kind) {
      case engine::GuiEventKind::Press:
        swipeFrom_ = x;
        swiping_ = true;
        break;
      case engine::GuiEventKind::Drag:
        // A swipe to the left goes forward. Pressed at 100, a drag to 71 does nothing yet and one
        // to 70 turns the page. Clearing `swiping_` allows one turn per touch and keeps the
        // release from counting as a tap as well.
        if (!swiping_ || std::fabs(x - swipeFrom_) < SwipeAfter) break;
        kit_.Quick->TurnPage(x < swipeFrom_ ? 1 : -1);
        swiping_ = false;
        gui.Use();
        break;
      case engine::GuiEventKind::Release:
        // A tap goes by where it began: left of the face turns back, on the face or right of it
        // turns forward.
        if (swiping_ && !gui.Event().Cancelled && at.Contains(gui.Pointer()))
          kit_.Quick->TurnPage(swipeFrom_ < face.x ? -1 : 1);
        swiping_ = false;
        break;
      default:
        break;
    }
  }
  if (!gui.Repainting()) return;
  DrawTouchLetter(gui, face, ShortText("{}", kit_.Quick->Page() + 1));
  const float middle = at.Center().y;
  for (const float side : {-1.0f, 1.0f}) {
    // The tips lie 30 + 15.4 = 45.4 units from the middle. Both strokes run from the tip back
    // towards the face, so `side` alone mirrors the arrow.
    const float tip = at.Center().x + side * (Face / 2 + 2.2f * Arrow);
    const Color color = ink::Linen.WithAlpha(0.85f);
    gui.Line({tip, middle}, {tip - side * Arrow, middle - Arrow}, 3, color);
    gui.Line({tip, middle}, {tip - side * Arrow, middle + Arrow}, 3, color);
  }
}

}  // namespace hud
