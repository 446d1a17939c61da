/*
 * Keeps the server's copy of the quick slots in step with the player's. Changed() notes the
 * character, restarts a wait and writes the bar to the preferences; Tick() sends it when the wait
 * is over. Once the session has left the world, HearState() holds on to the bar as it was, and
 * HearGiven() weighs it against what the server hands out at the next login. told_ decides there:
 * if the server's bar is one of those, the player's later changes win, otherwise the server's bar
 * does.
 */
#include "features/slots/saved_slots.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"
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

std::string KeyOf(const std::string& character) {
  return "tornvale.unsavedslots." + character;
}

// "5:73:2,6:73:77"
std::string TextOf(const std::vector<net::QuickSlotRecord>& bar) {
  std::string text;
  for (const net::QuickSlotRecord& record : bar)
    text +=
        fmt::format("{}{}:{}:{}", text.empty() ? "" : ",", record.Slot, record.Kind, record.Value);
  return text;
}

// Reads what TextOf() writes. An entry without exactly three readable fields is skipped, so
// damaged text costs that slot and not the whole bar.
std::vector<net::QuickSlotRecord> BarOf(std::string_view text) {
  std::vector<net::QuickSlotRecord> bar;
  for (const std::string_view entry : engine::Split(text, ',')) {
    const auto fields = engine::Split(entry, ':');
    if (fields.size() != 3) continue;
    const auto slot = engine::ParseInteger<std::uint8_t>(fields[0]);
    const auto kind = engine::ParseInteger<std::uint8_t>(fields[1]);
    const auto value = engine::ParseInteger<std::uint32_t>(fields[2]);
    if (slot && kind && value) bar.push_back({*slot, *kind, *value});
  }
  return bar;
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
  // Copied while the session is outside the world, before the slots of the next login can take
  // their place.
  if (own && !net::InWorld.Has(session.State())) left_ = {own->Name, own->QuickSlots};
}

void SavedSlots::HearGiven(const std::string& character, const Bar& given) {
  // The stored bars are needed if another character was left, or if nothing was left and nothing
  // told, as after a start of the app. With left_ empty and told_ filled it is a journey.
  if (left_ ? left_->Character != character : told_.empty()) ReadStored(character);
  const auto left = std::exchange(left_, std::nullopt);
  // On a journey the session keeps the player's own. The last change may have got lost on it.
  if (!left) {
    Remember(given);
    if (!SameSlots(own_.OwnCharacter()->QuickSlots, given)) Changed();
    return;
  }
  changedOf_.clear();
  // Has to be asked before told_ is replaced. Say the server had A, he changed it to B and the
  // line broke: if A is given, it is known, and B is put back and sent again. If C is given, C
  // stays.
  const bool known =
      std::ranges::any_of(told_, [&given](const Bar& told) { return SameSlots(told, given); });
  told_ = {given};
  if (!known || left->Character != character || SameSlots(left->Slots, given)) {
    own_.Changeable()->QuickSlots = given;  // on a journey the session has kept the others
    return stored_.Delete(KeyOf(character));
  }
  own_.Changeable()->QuickSlots = left->Slots;
  Changed();
}

void SavedSlots::Remember(const Bar& told) {
  if (told_.size() == MostRemembered) told_.erase(told_.begin());
  told_.push_back(told);
}

// The server's last word stands beside them: if that is another one now, he has played elsewhere.
void SavedSlots::Store() {
  const net::OwnCharacterState& own = *own_.OwnCharacter();
  // Without a bar from the server there would be nothing to compare with at the next login.
  if (told_.empty() || own_.Session().IsAlone()) return;
  stored_.SetText(KeyOf(own.Name), TextOf(own.QuickSlots) + "|" + TextOf(told_.back()));
  stored_.Save();
}

void SavedSlots::ReadStored(const std::string& character) {
  const std::string text = stored_.Text(KeyOf(character));
  const auto bars = engine::Split(text, '|');
  if (bars.size() != 2) return;
  left_ = {character, BarOf(bars[0])};
  told_ = {BarOf(bars[1])};
}

void SavedSlots::Changed() {
  changedOf_ = own_.OwnCharacter()->Name;
  // No clock is at hand here, so -1 asks Tick() to set the time anew. If two changes are followed
  // by ticks at 10 and at 12, the time is 13 at first and then 15.
  saveAt_ = -1;
  Store();
}

void SavedSlots::Tick(double now) {
  const net::OwnCharacterState* own = own_.OwnCharacter();
  if (!own || changedOf_ != own->Name) changedOf_.clear();
  if (changedOf_.empty()) return;
  if (saveAt_ < 0) saveAt_ = now + SaveAfter;
  // Outside the world the time stays as it is, so an overdue bar goes out with the first tick back
  // in it.
  if (now < saveAt_ || !own_.Session().IsInWorld()) return;
  changedOf_.clear();
  own_.Session().Send(net::SaveQuickSlots{own->QuickSlots});
  // If the session is offline after the send, the stored bar is kept for the next login.
  if (!own_.Session().IsOnline()) return;
  Remember(own->QuickSlots);
  stored_.Delete(KeyOf(own->Name));
  stored_.Save();
}

}  // namespace features
