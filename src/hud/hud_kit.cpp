/*
 * Turns the class of a window or panel into its field in `HudWindows`, and builds the boxes that
 * all parts share. `Show` and the window templates of the header end here with a `PartType`. All
 * lookups go through `parts_`; while it is null, showing does nothing and questions about windows
 * answer false.
 */
#include "hud/hud_kit.h"

#include <stdexcept>
#include <string>

#include "hud/hud_windows.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/own_character.h"

namespace hud {

// Members are made in the order of the header, so `StoreAmountBox` gets a kit whose `Tooltip` and
// `Quick` don't exist yet; its constructor mustn't reach for them.
HudKit::HudKit(gamedata::GameDataContext& data)
    : skin_(data),
      StoreBox(std::make_unique<StoreAmountBox>(*this)),
      Tooltip(std::make_unique<TooltipWindow>(*this)),
      Quick(std::make_unique<QuickSlotBar>(data)) {
  // Set once both boxes exist, and asked anew at each call.
  Tooltip->Hidden = [this] { return StoreBox->Open; };
  StoreBox->OwnGold = [this] {
    const net::OwnCharacterState* own = OwnCharacter();
    return own ? own->Gold : 0;
  };
}
// Defined here, where the classes behind the `unique_ptr` members are complete.
HudKit::~HudKit() = default;

void HudKit::ShowPart(PartType type, void* part, HudPart& base) {
  if (!parts_) return;
  AnyPartField* field = parts_->Windows.Fields.FieldOf(type);
  if (!field) field = parts_->Panels.Fields.FieldOf(type);
  if (!field) throw std::logic_error("no field of its own for " + std::string(base.Name()));
  field->Show(part, base);
}

// Null means no HUD or a window not made yet. A class without a window field, a panel's too,
// throws.
HudWindow* HudKit::FindWindow(PartType type) const {
  if (!parts_) return nullptr;
  const AnyPartField* field = parts_->Windows.Fields.FieldOf(type);
  if (!field) throw std::logic_error("the HUD has no such window");
  return static_cast<HudWindow*>(field->Base());
}

bool HudKit::IsOpen(const HudWindow* window) {
  return window && window->IsOpen();
}

// True tells that the window exists, even if it was open before.
bool HudKit::Open(HudWindow* window) {
  if (window) window->Open = true;
  return window != nullptr;
}

bool HudKit::Close(HudWindow* window) {
  if (!IsOpen(window)) return false;
  window->Close();
  return true;
}

bool HudKit::WindowsHoldThings() const {
  return parts_ && parts_->Windows.HoldThings();
}

}  // namespace hud
