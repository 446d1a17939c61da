#pragma once

#include <cstdint>
#include <unordered_map>

#include "automation/company/helper_services.h"
#include "automation/hunt/hunt_helper.h"
#include "automation/hunt/hunt_permit.h"
#include "engine/core/event.h"

namespace net {
struct ActionRecord;
}

namespace automation {

// Leaves monsters alone that other players fight, for a while after their last blow. What he or his
// party has struck first stays theirs. Owned by the app; main thread only.
class KillStealTracker final : public HuntHelper {
 public:
  static constexpr bool RunsInBackground = true;

  explicit KillStealTracker(const HelperServices& services);

  void ObserveKillStealAction(const net::ActionRecord& action);
  bool IsTaken(std::uint32_t monster, double now, double window) const;

  void OnOtherCharacter() { known_.clear(); }
  void Tick(double now);

  TargetWord WordOf(const HuntMonster& monster) const override;

 private:
  struct Struck {
    bool Ours = false;
    double At = 0;  // by a stranger, the last time
  };
  HelperServices services_;
  HuntPermit permit_;
  engine::Subscription seen_;
  bool on_ = false;
  double now_ = 0, looked_ = 0;
  std::unordered_map<std::uint32_t, Struck> known_;  // by monster
};

}  // namespace automation
