/*
 * Tells the player what happens to his pets and carries their health and names over to the
 * entities in the world. Session messages become system lines or catalogued texts, and the hunger
 * event of PetList becomes a warning. Health is copied from PetList and not from the message, so
 * PetList has to hear a message first for the new value to show. Without a registry, health and
 * names are not carried over, but the texts still appear.
 */
#include "features/pets/pet_news.h"

#include <fmt/format.h>
#include <string>

#include "features/messages/game_messages.h"
#include "features/messages/message_catalog.h"
#include "features/own/own_character.h"
#include "features/pets/pet_list.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/grouped_amount.h"
#include "net/records/bag_rules.h"
#include "net/records/pet_orders.h"
#include "net/session/game_session.h"
#include "rules/tables.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace features {

PetNews::PetNews(GameMessages& messages, PetList& pets, OwnCharacterSource& own,
                 const rules::Tables& tables)
    : messages_(messages), pets_(pets), own_(own), tables_(tables) {
  // Belongs to the list and not to a session, so it is kept apart from heard_ and outlasts the
  // clearing in OnSession.
  hungry_ = pets.Hungry.Subscribe([this](const net::PetRecord&) {
    messages_.Tell(messages_.TextOf("UIIT_MSG_COSPETERR_HGP_30LOW"));
  });
}

void PetNews::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::PetSummonMessage>([this](const net::PetSummonMessage& told) {
    messages_.ShowGameMessage(net::PetSummonMessage::Messages, told.Code);
  }));
  heard_.push_back(
      session.On<net::PetError>([this](const net::PetError& error) { OnCosError(error.Code); }));
  heard_.push_back(
      session.On<net::PetUpdated>([this](const net::PetUpdated& update) { Hear(update); }));
  heard_.push_back(
      session.On<net::PetHp>([this](const net::PetHp& told) { ShowHealth(told.PetId); }));
  heard_.push_back(session.On<net::PetSettingsAnswer>([this](const net::PetSettingsAnswer& answer) {
    if (!answer.Done()) OnCosError(answer.Code);
  }));
  heard_.push_back(session.On<net::PetCommandAnswer>([this](const net::PetCommandAnswer& answer) {
    // Those about fights are told in their own words.
    if (!answer.Done() && answer.Command != net::PetCommandAnswer::Order::Attack)
      OnCosError(answer.Code);
  }));
  heard_.push_back(
      session.On<net::ItemMoved>([this](const net::ItemMoved& moved) { HearWorn(moved); }));
}

void PetNews::OnCosError(std::uint16_t code) {
  // A code without a catalogued text is still logged, as four hex digits at least: 7 becomes
  // 0x0007.
  if (!FindGameMessage(net::PetError::Messages, code))
    return messages_.AddSystemLogLine(fmt::format("COS error 0x{:04X}", code));
  // This text has a place for the distance, so the number has to be handed over with it.
  if (code == rules::PetTooFar)
    return messages_.ShowGameMessage(net::PetError::Messages, code,
                                     {std::to_string(rules::MountWithin)});
  messages_.ShowGameMessage(net::PetError::Messages, code);
}

void PetNews::Hear(const net::PetUpdated& update) {
  using enum net::PetUpdated::Change;
  // Updates for pets that aren't in the own list are passed over, so strangers' experience isn't
  // reported.
  if (!pets_.Find(update.PetId)) return;
  if (update.Kind == Health) ShowHealth(update.PetId);
  if (update.Kind == Name && registry_) world::RenamePet(*registry_, update.PetId, update.Name);
  if (update.Kind != Experience || update.Experience == 0) return;
  constexpr int Gain = 1;
  // The sign chooses between the texts for gain and loss; a change of 0 has already returned
  // above.
  messages_.AddSystemLogLine(messages_.TextOf(update.Experience > 0 ? "UIIT_MSG_COSPET_GAIN_EXP"
                                                                    : "UIIT_MSG_COSPET_LOST_EXP",
                                              {hud::GroupedAmount(update.Experience)}),
                             Gain);
}

void PetNews::ShowHealth(std::uint32_t id) const {
  const net::PetRecord* pet = pets_.Find(id);
  world::EntityRecord* shown = registry_ ? registry_->Entities.Find(id) : nullptr;
  if (!pet || !shown) return;
  // Both values are set together, so the shown health doesn't lag behind the real one.
  shown->Hp = shown->ShownHp = pet->Hp;
  shown->MaxHp = pet->MaxHp;
}

// Free battles know no pets; who dresses for his job is told so, and wears the suit.
void PetNews::HearWorn(const net::ItemMoveRecord& moved) {
  constexpr std::uint8_t JobSlot = 8;
  const net::OwnCharacterState* own = own_.OwnCharacter();
  // Goes on only for a finished move within the inventory into the job slot, and only while a
  // fighter is out.
  if (!own || !moved.Result.Done() || moved.Kind != net::MoveKind::Inside ||
      moved.Target != JobSlot || !pets_.FirstOf(rules::PetKind::Fighter))
    return;
  const auto isSuit = [&](int slot) {
    // An empty slot, or an item without a row, counts as no suit.
    const net::InventoryItem* item = net::ItemIn(own->Inventory, slot);
    const gamedata::ObjectRow* row = item ? tables_.Data().ObjectById(item->RefId) : nullptr;
    return row && row->TypeId1 == 3 && row->TypeId2 == 1 && row->TypeId3 == 7;
  };
  // Expects the inventory to show the move already. If slot 20 went to slot 8 and a suit now lies
  // in 20, one suit was swapped for another and nothing new is told; if 20 is empty or holds
  // something else, he has just put the suit on.
  if (isSuit(JobSlot) && !isSuit(moved.Source))
    messages_.Tell(messages_.TextOf("UIIT_MSG_COSPETERR_UNSUMMON_FREEBATTLE"));
}

}  // namespace features
