/*
 * Puts an abnormal state on an entity when a client orders it, and takes it off again when the
 * realm's clock fires. Both times Tell sends all the state bits, not just the changed one.
 */
#include "net/records/entities.h"
#include "sample/server/features.h"
#include "sample/server/realm.h"
#include "world/entities/abnormal_states.h"

// What befalls somebody for a while: frost, fire, sleep.
namespace sample {
namespace {

void Tell(Realm& realm, const Entity& one) {
  constexpr std::uint8_t HasStates = 4;
  net::EntityStatus told;
  told.UniqueId = one.Id();
  told.Flags = HasStates;
  told.StateBits = one.Shown.StateBits;
  // One level of 1 goes out per set bit, since each round drops the lowest one: 12 becomes 8, then
  // 0, which makes two levels.
  for (std::uint32_t bits = told.StateBits; bits != 0; bits &= bits - 1) told.Levels.push_back(1);
  realm.Entities.Tell(one, told);
}

std::uint32_t StateOf(std::string_view name) {
  // An empty word must not match an entry whose name is empty.
  for (std::size_t bit = 0; bit < world::AbnormalStates.size(); ++bit)
    if (!name.empty() && world::AbnormalStates[bit].Name == name) return 1u << bit;
  return 0;
}

}  // namespace

// "!state burn 10": whoever is selected, or else oneself, burns for so many seconds.
void AddStates(Realm& realm) {
  realm.OnOrder("state", [&realm](Client& client, const Order& order) {
    const std::uint32_t state = order.Words.empty() ? 0 : StateOf(order.Words[0]);
    Entity* one = realm.Entities.Find(client.Selected);
    if (!one) one = client.Body;
    if (state == 0) return;
    one->Shown.StateBits |= state;
    Tell(realm, *one);
    // Keeps the id instead of the pointer, because the entity may be gone when the time is up.
    realm.Clock.After(std::chrono::seconds(order.Number(1, 10u)), [&realm, id = one->Id(), state] {
      Entity* now = realm.Entities.Find(id);
      if (!now) return;
      now->Shown.StateBits &= ~state;
      Tell(realm, *now);
    });
  });
}

}  // namespace sample
