#include "features/slots/saved_slots.h"

#include <algorithm>

#include "features/own/own_character.h"
#include "net/records/item_use.h"
#include "net/records/quick_slots.h"
#include "net/session/game_session.h"

namespace features {

namespace {

constexpr double SaveAfter = 3;  // seconds without another change
// More than are sent before a dead line is noticed.
constexpr std::size_t MostRemembered = 20;

// In whatever order, and with or without the empty ones.
bool SameSlots(const std::vector<net::QuickSlotRecord>& a,
               const std::vector<net::QuickSlotRecord>& b) {
  for (int slot = 0; slot < net::QuickSlotCount; ++slot)
    if (net::RecordOf(a, slot) != net::RecordOf(b, slot)) return false;
  return true;
}

}  // namespace

void SavedSlots::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::SessionStateChanged>(
      [this, &session](const net::SessionStateChanged&) { HearState(session); }));
  heard_.push_back(session.On<net::OwnCharacterReceived>(
      [this, &session](const net::OwnCharacterReceived& character) {
        if (!session.IsAlone()) HearGiven(character.Name, character.QuickSlots);
      }));
}

void SavedSlots::HearState(const net::GameSession& session) {
  if (session.IsAlone()) told_.clear();  // no server knows what is played there
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (own && !net::InWorld.Has(session.State())) left_ = {own->Name, own->QuickSlots};
}

void SavedSlots::HearGiven(const std::string& character, const Bar& given) {
  // On a journey the session keeps the player's own, and what is to be told of them.
  if (const auto left = std::exchange(left_, std::nullopt)) {
    changedOf_.clear();
    const bool known =
        std::ranges::any_of(told_, [&given](const Bar& told) { return SameSlots(told, given); });
    if (known && left->Character == character && !SameSlots(left->Slots, given)) {
      own_.Changeable()->QuickSlots = left->Slots;
      Changed();
    }
    told_.clear();
  }
  Remember(given);
}

void SavedSlots::Remember(const Bar& told) {
  if (told_.size() == MostRemembered) told_.erase(told_.begin());
  told_.push_back(told);
}

void SavedSlots::Changed() {
  changedOf_ = own_.OwnCharacter()->Name;
  saveAt_ = -1;
}

void SavedSlots::Tick(double now) {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own || changedOf_ != own->Name) changedOf_.clear();
  if (changedOf_.empty()) return;
  if (saveAt_ < 0) saveAt_ = now + SaveAfter;
  if (now < saveAt_ || !own_.Session().IsInWorld()) return;
  changedOf_.clear();
  own_.Session().Send(net::SaveQuickSlots{own->QuickSlots});
  if (own_.Session().IsOnline()) Remember(own->QuickSlots);
}

}  // namespace features
