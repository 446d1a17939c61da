#include "hud/hud_kit.h"

#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/own_character.h"

namespace hud {

HudKit::HudKit(gamedata::GameDataContext& data)
    : skin_(data),
      StoreBox(std::make_unique<StoreAmountBox>(*this)),
      Tooltip(std::make_unique<TooltipWindow>(*this)),
      Quick(std::make_unique<QuickSlotBar>(data)) {
  Tooltip->Hidden = [this] { return StoreBox->Open; };
  StoreBox->OwnGold = [this] {
    const net::OwnCharacterState* own = OwnCharacter();
    return own ? own->Gold : 0;
  };
}
HudKit::~HudKit() = default;

}  // namespace hud
