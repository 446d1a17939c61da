#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "net/records/pet_orders.h"
#include "net/records/pets.h"
#include "rules/pets.h"

namespace engine {
class Clocks;
}
namespace net {
class GameSession;
}

namespace features {

// The own pets, rides and transports that are out, as the server tells them; and how hungry they
// have become since it did. Owned by the app; main thread only.
class PetList {
 public:
  static constexpr bool RunsInBackground = true;  // they get hungry there too

  PetList(const rules::Tables& tables, const engine::Clocks& time) : tables_(tables), time_(time) {}

  void OnSession(net::GameSession& session);
  void OnOtherCharacter() { Forget(); }
  void Tick(double now);

  const std::vector<net::PetRecord>& All() const { return pets_; }  // in order of arrival
  const net::PetRecord* Find(std::uint32_t uniqueId) const;         // null: none of ours
  const net::PetRecord* FirstOf(rules::PetKind kind) const;         // null: none is out
  // Its share of its health; none for the dead and for strangers.
  std::optional<float> HpOf(std::uint32_t uniqueId) const;
  rules::PetKind KindOf(const net::PetRecord& pet) const;
  const gamedata::ObjectRow* RowOf(const net::PetRecord& pet) const;

  void SetTarget(std::uint32_t uniqueId, std::uint32_t target);  // 0: it fights nobody
  // Another one after each change but that of hunger, which goes on all the time.
  std::uint64_t Revision() const { return revision_; }

  engine::Event<const net::PetRecord&> Hungry;  // once for each time that it becomes so

 private:
  struct Hunger {
    std::uint16_t Told = 0;  // by the server,
    double At = 0;           // then
    bool Warned = false;
  };
  void Forget();
  net::PetRecord* Change(std::uint32_t uniqueId);
  void Remove(std::uint32_t uniqueId);
  void Hear(const net::PetSummoned& pet);
  void Hear(const net::PetUpdated& update);
  void HearSettings(const net::PetSettingsAnswer& answer);
  void TellHunger(net::PetRecord& pet, std::uint16_t hunger);
  void Warn(const net::PetRecord& pet);
  void TakeHealth(net::PetRecord& pet, std::uint32_t hp, std::uint32_t most) const;

  const rules::Tables& tables_;
  const engine::Clocks& time_;
  std::vector<net::PetRecord> pets_;
  std::map<std::uint32_t, Hunger> hunger_;  // by unique id
  std::uint64_t revision_ = 0;
  double lookedAt_ = -1;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
