#pragma once

#include <cstdint>
#include <vector>

#include "automation/company/helper_services.h"
#include "automation/hunt/hunt_helper.h"
#include "automation/hunt/hunt_permit.h"
#include "engine/core/event.h"

namespace net {
struct ActionRecord;
}

namespace automation {

// Has the hunt strike several monsters once each, brings them to the middle of the field and has
// them fought there. Owned by the app; main thread only.
class LureState final : public HuntHelper {
 public:
  static constexpr bool RunsInBackground = true;

  explicit LureState(const HelperServices& services);

  std::vector<std::uint32_t> Pulled() const;  // those who come along

  void OnOtherCharacter() { Forget(); }
  void Tick(double now);

  TargetWord WordOf(const HuntMonster& monster) const override;
  std::optional<HuntLead> Lead() const override;

 private:
  enum class Phase : std::uint8_t { Off, Gathers, Returns, Fights };
  struct One {
    std::uint32_t Id = 0;
    float Nearest = 0;  // m, since it was last seen to do something
    double Since = 0;
  };
  void Forget();
  void Hear(const net::ActionRecord& action);
  void Pull(std::uint32_t id);
  void LetGo(const HuntSelf& self);  // of those who don't come
  void Turn(Phase phase);
  void GoHome(const HuntSelf& self);

  HelperServices services_;
  HuntPermit permit_;
  engine::Subscription seen_;
  Phase phase_ = Phase::Off;
  std::vector<One> pulled_;
  double now_ = 0;
  double turned_ = 0, busy_ = 0, ordered_ = 0;
};

}  // namespace automation
