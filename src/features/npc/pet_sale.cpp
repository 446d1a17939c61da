/*
 * Sells a pet to the merchant being talked to, with one question in between. The store's SellPet
 * callback or a Ctrl click on the pet bar leads to SellCos, which lets Judge decide and, if the
 * sale is allowed, asks the player at a fixed price. His yes reaches Confirm, which judges afresh
 * before it sends the request. OnSession and OnWorld have to come first: the request goes out
 * through session_, and without an entity registry Judge answers NotHere.
 */
#include "features/npc/pet_sale.h"

#include <fmt/format.h>
#include <string>

#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "engine/log/app_log.h"
#include "features/npc/npc_talk.h"
#include "features/npc/shop.h"
#include "features/own/own_character.h"
#include "features/pets/own_servants.h"
#include "features/pets/pet_bar.h"
#include "features/pets/pet_list.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "hud/windows/amount/store_amount_box.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"
#include "rules/tables.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace features {

using rules::CosSaleOutcome;

PetSale::PetSale(const Services& services) : services_(services) {
  services_.Store.SellsPets = [this] { return services_.Talk.Offers(net::TalkOption::PetSale); };
  services_.Store.SellPet = [this] { SellCos(services_.Servants.Current()); };
  // True is returned only when the click was used for a sale. Without an open store window or a
  // held Ctrl key it is false, and SellCos isn't called.
  services_.Bar.CosCtrlClick = [this](std::uint32_t id) {
    using engine::Key;
    const engine::Input& keys = services_.Keys;
    if (!services_.Kit.IsOpen<hud::StoreWindow>() ||
        !(keys.IsHeld(Key::LeftControl) || keys.IsHeld(Key::RightControl)))
      return false;
    SellCos(id);
    return true;
  };
}

PetSale::Offer PetSale::Judge(std::uint32_t petId) const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const world::EntityManager* registry = around_.Entities.Get();
  if (!own || !registry) return {{CosSaleOutcome::NotHere}};
  const net::PetRecord* pet = petId != 0 ? services_.Servants.PetInfoFor(petId) : nullptr;
  // A pet without a record still gets a row through the entity registry, so the log and the
  // verdict can tell what it is. Known stays false for it.
  const std::uint32_t ref = pet ? pet->RefId : world::RefObjIdOf(*registry, petId);
  const auto* carried = net::FindItems(*own, {net::BagKind::Pet, petId});
  const gamedata::ObjectRow* row = services_.Tables.Data().ObjectById(ref);
  return {rules::DecideCosSale({.TakesPets = services_.Talk.Offers(net::TalkOption::PetSale),
                                .Riding = registry->OwnMount != 0,
                                .Known = pet != nullptr,
                                .Loaded = carried && !carried->empty(),
                                .Row = row}),
          row};
}

// Outcomes other than Refused carry no message to show, so the player sees nothing for them,
// NotHere included.
void PetSale::Refuse(const rules::CosSaleVerdict& verdict) const {
  if (verdict.Outcome == CosSaleOutcome::Refused)
    services_.Kit.ShowGameMessage(verdict.Category, verdict.Code);
}

void PetSale::SellCos(std::uint32_t petId) {
  const Offer offer = Judge(petId);
  // Logged before the verdict is acted on, so refused attempts leave a line too. The question mark
  // stands for a pet without a row.
  engine::LogGame(fmt::format("COS sale of {} ({}): {}", petId,
                              offer.Row ? offer.Row->CodeName : "?", rules::ToText(offer.Verdict)));
  if (offer.Verdict.Outcome != CosSaleOutcome::Allowed) return Refuse(offer.Verdict);
  const std::string_view name = services_.Kit.Skin().Data().LookUpText(offer.Row->NameKey);
  const std::int64_t price = rules::SellPriceOfPet(*offer.Row, services_.Tables);
  // The merchant and the price are captured as they are now, because both can change while the box
  // is open.
  services_.Kit.StoreBox->AskTradeOfAll(
      {std::string(name.empty() ? offer.Row->CodeName : name), offer.Row->Id}, "UIIT_STT_SELL",
      price, 1, [this, petId, npc = services_.Talk.NpcId(), price](std::int64_t) {
        Confirm(petId, npc, price);
      });
}

// The request names no pet: what the player has agreed to has to be true still.
void PetSale::Confirm(std::uint32_t petId, std::uint32_t npc, std::int64_t price) {
  const Offer offer = Judge(petId);
  if (offer.Verdict.Outcome != CosSaleOutcome::Allowed) return Refuse(offer.Verdict);
  // Agreeing to 500 with one merchant sells nothing once the price is 450 or the talk is with
  // another.
  if (npc != services_.Talk.NpcId() || rules::SellPriceOfPet(*offer.Row, services_.Tables) != price)
    return;
  session_->Send(net::SellPet{npc});
}

}  // namespace features
