/*
 * Gives the other features the own character as the session holds it, and keeps his latest stats.
 * OnSession must come before Session(), which dereferences session_ unchecked. Stats arrive as
 * OwnStats records and are forgotten when the session restarts.
 */
#include "features/own/own_character.h"

#include <fmt/format.h>
#include <map>
#include <stdexcept>

#include "net/records/bag_rules.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace features {

void OwnCharacterSource::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::OwnStats>([this](const net::OwnStats& stats) { stats_ = stats; }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { stats_.reset(); }));
}

// An empty name means that nobody plays yet. The pointer leads into the session's own state, not
// to a copy.
const net::OwnCharacterState* OwnCharacterSource::OwnCharacter() const {
  return session_ && !session_->OwnCharacter().Name.empty() ? &session_->OwnCharacter() : nullptr;
}

void OwnCharacterSource::Check() const {
  const net::OwnCharacterState* own = OwnCharacter();
  if (!own) return;
  // Shared by all bags, as one pet mustn't be called from two scrolls wherever they lie, while the
  // map of taken slots begins anew for each bag.
  std::map<std::uint32_t, int> called;  // the slot of each pet's scroll
  const auto check = [&](const net::BagId& bag, const std::vector<net::InventoryItem>& items) {
    const int end = net::SlotsOf(*own, bag).End;
    std::map<int, std::uint32_t> there;
    for (const net::InventoryItem& item : items) {
      const auto fail = [&](const std::string& what) {
        throw std::logic_error(fmt::format("Bag {}, slot {}: {} x{} {}", static_cast<int>(bag.Kind),
                                           item.Slot, item.RefId, item.Count, what));
      };
      if (!there.emplace(item.Slot, item.RefId).second)
        fail(fmt::format("and {} lie there", there[item.Slot]));
      // End is exclusive: at 45, slot 44 passes and slot 45 throws. An End of 0 sets no bound.
      if (end > 0 && item.Slot >= end) fail(fmt::format("is beyond its end at {}", end));
      if (item.Class == net::ItemClass::Stackable && item.Count == 0) fail("is nothing");
      if (item.Class == net::ItemClass::Pet && item.PetState == 1 && item.LinkedPetId != 0 &&
          !called.emplace(item.LinkedPetId, item.Slot).second)
        fail(fmt::format("has called the pet of slot {}", called[item.LinkedPetId]));
    }
  };
  check({net::BagKind::Own}, own->Inventory);
  check({net::BagKind::Costumes}, own->AvatarItems);
  for (const auto& [id, bag] : own->Bags) check(id, bag.Items);
}

net::OwnCharacterState* OwnCharacterSource::Changeable() const {
  return OwnCharacter() ? &session_->ChangeOwn({}) : nullptr;
}

}  // namespace features
