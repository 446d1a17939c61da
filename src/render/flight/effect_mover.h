#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/component.h"
#include "engine/core/geometry.h"
#include "render/flight/flight_path.h"

namespace world {
class BodyModel;
}

namespace render {

class EffectPlayer;
class EffectStore;

// How something flies, and what becomes of it. World units, seconds, degrees.
struct FlightPlan {
  float Speed = 300;
  float ArcHeight = 0, ArcTilt = 0;  // of the flat distance; from upright
  float StartDelay = 0;
  bool FaceTravel = false;  // else it stays as it is turned
  bool Wanders = false;     // by a way of its own
  float FadeOut = 0;
  float EndMode = 0;  // below 0 it is gone on arrival, above 0 it fades, else it plays to its end
  std::string ImpactEffect;
  engine::Quat ImpactTurn{1, 0, 0, 0};
  float PuffSpacing = 0;  // it drops copies of itself, so far apart; 0: none
  std::string PuffEffect;
  float PuffScale = 1;
};

// Moves an effect or a model from where it stands to its target, and lands there: on the object
// that flies. However it ends, `Landed` hears of it once. Main thread only.
class EffectMover final : public engine::Component {
 public:
  using Target = std::function<std::optional<engine::Vec3>()>;  // none: it flies on to the last one

  // `to`: where the target is now; `target` says it anew while it lives, none for a fixed point.
  EffectMover(EffectStore& effects, FlightPlan plan, engine::Vec3 to, Target target);
  ~EffectMover() override;

  std::function<void(std::optional<engine::Vec3> at)> Landed;  // none: it was lost on the way
  std::unique_ptr<world::BodyModel> Model;  // that flies; none: the effect on this object

  // Once it is over, its object is inactive and waits for `FlyAgain`, with its model; else it goes.
  bool Rests = false;
  void FlyAgain(FlightPlan plan, engine::Vec3 to, Target target);  // from where it is put now

  void LockTarget() { target_ = nullptr; }
  void StepNow();  // this frame's step, at once

  void OnCreated() override;
  void OnFrame() override;
  void OnDestroyed() override;

  static constexpr double LongestFlight = 6;

 private:
  void SetOut();
  void End();
  bool StepPath(float seconds);
  void DropCopies(float step);
  engine::Vec3 ArcOffset() const;
  void FaceAlong(engine::Vec3 way);
  void Arrive(engine::Vec3 at);
  void ReleaseTails(const EffectPlayer* flown) const;
  void Tell(std::optional<engine::Vec3> at);
  void StepEffects() const;

  EffectStore& effects_;
  FlightPlan plan_;
  engine::Vec3 to_, start_{0}, base_{0}, span_{0};
  Target target_;
  std::optional<FlightPath> path_;
  float pathMs_ = 0;  // not given to it yet
  float flat_ = 0, travelled_ = 0, sinceCopy_ = 0;
  double elapsed_ = 0;
  std::int64_t lastFrame_ = -1;
};

}  // namespace render
