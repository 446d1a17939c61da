#pragma once

#include <cstdint>
#include <optional>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"

namespace net {

class GameSession;

// What the guard switches on or grants, by the number of its value.
enum class GuardFeature : std::uint32_t {
  PetMove = 0x1014D0C8,   // out of a pet's bag by itself,
  PetSort = 0x1014D0C9,   // stack upon stack in there,
  PetOrder = 0x1014D0CA,  // and kind beside kind
  PetPages = 0x1014D0CC,
  InventoryPages = 0x1014D0CD,
  StoragePages = 0x1014D0CE,
  GuildStoragePages = 0x1014D0CF,
  GuildStorageOrder = 0x1014D440,
  GuildStorageSort = 0x1014D441,
  MembersMayPing = 0x1014D445,
  StorageSort = 0x1014D446,
  Duels = 0x1014D450,          // 1: players may challenge each other,
  DuelCurrency = 0x1014D451,   // for premium silk (1) or gift silk,
  DuelMost = 0x1014D452,       // and so much of it; 0: without limit
  ExchangePause = 0x1014D460,  // seconds between two requests
  ExchangeGold = 0x1014D461,   // the most that one can offer
  BuffPanelCap = 0x1014D480,
  PartyKind = 0x1014D481,
  WorldBuffs = 0x1014D482,
  WordFilterOff = 0x7F000003,
  BetterMarksOff = 0x7F000005,  // on things of the bag that one would gain by
  CountryFlags = 0x7F000008,
  SkillUpPause = 0x7F00000D,    // seconds after a fight
  SleepAlerts = 0x7F000011,     // the phone vibrates behind the dark screen; without a value, too
  BerserkSeconds = 0x7F000020,  // and the next ones: by berserk level
  HuntPremium = 0x1014D380,     // seconds that are left; and the next ones: `HuntFeatureKey`
};
// Whether a character may do that by himself: 0 nobody, 1 everybody, 2 with premium.
constexpr GuardFeature HuntFeatureKey(int kind) {
  return GuardFeature{static_cast<std::uint32_t>(GuardFeature::HuntPremium) +
                      static_cast<std::uint32_t>(kind)};
}

struct GuardValue {
  std::uint32_t Key = 0;
  std::int32_t Value = 0;
  void Fields(auto& f) {
    f.Constant(std::uint8_t{0});  // the second byte of the operation
    f("Key", Key);
    f("Value", Value);
  }
};

// The values of this login; they come after the entry into the world and whenever one changes.
// Owned by the app; main thread only.
class GuardValueTable {
 public:
  void OnSession(GameSession& session);

  std::optional<std::int32_t> GuardValueOf(GuardFeature feature) const;
  // Without a value all is on outside the world, and off in it.
  bool IsGuardValueOn(GuardFeature feature) const;
  bool Empty() const { return values_.empty(); }  // this server has no guard

 private:
  const GameSession* session_ = nullptr;
  std::unordered_map<std::uint32_t, std::int32_t> values_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace net
