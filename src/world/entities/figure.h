#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>

#include "engine/core/geometry.h"
#include "engine/core/handle.h"
#include "net/records/spawn_record.h"
#include "world/body/body_model.h"
#include "world/body/posture.h"
#include "world/entities/directions.h"

namespace world {

// What a server says of somebody's way, in points of the loaded world.
struct MoveOrder {
  std::optional<engine::Vec3> Source;       // where the server's body is
  std::optional<engine::Vec3> Destination;  // none: on in a direction, or only a turn
  Heading Way;
  bool KeepsMoving = false;
};

// Somebody or something in the world: an entity in view, or the own character. Whoever shows,
// judges or strikes one of them needn't know which: `EntityScope::FigureOf` finds them all. Knows
// its place and its body, but neither registry, interface nor servers. Main thread only.
struct Figure {
  explicit Figure(const engine::Clocks& time) : Posture(time), time_(time) {}
  Figure(const Figure&) = delete;
  virtual ~Figure() = default;

  net::SpawnRecord Spawn;  // what others see of it; later messages write into it

  std::unique_ptr<BodyModel> Body;  // none until its model is read
  float PlateHeight = 0;            // of its name, above the position
  float Lift = 0;                   // of its head, by a saddle
  world::Posture Posture;

  engine::Vec3 Position{0};
  Yaw Facing;
  std::optional<Yaw> PendingYaw;  // turns there while it stands

  std::uint32_t Hp = 0, MaxHp = 0;  // the server's word
  std::uint32_t ShownHp = 0;        // led there by the blows that are seen
  bool Dead = false;
  bool Held = false;         // frozen: neither walks, turns nor acts
  std::uint32_t ActsOn = 0;  // whom it last acted on
  std::uint32_t ActsBy = 0;  // with which skill

  std::uint32_t UniqueId() const { return Spawn.UniqueId; }
  net::EntityKind Kind() const { return Spawn.Kind; }
  // By its own skill: for everybody but itself.
  bool Hidden() const {
    return Spawn.ShowLevel == 4 || Spawn.ShowLevel == 6 || Spawn.ShowLevel == 7;
  }
  engine::Vec3 Head() const { return Position + engine::Vec3(0, PlateHeight + Lift, 0); }
  virtual bool HasOrder() const = 0;  // is on its way to a place
  // What its legs do, or those that carry it.
  virtual world::Posture::Gait GaitNow() const = 0;

  // Another body, or the first: it takes on the present pose.
  virtual void Wear(std::unique_ptr<BodyModel> body);

  // --- What it does, and what is done to it.
  void FaceYaw(Yaw yaw);  // at once
  // Turns towards what this answers, until its action ends.
  void Track(std::function<std::optional<engine::Vec3>()> point) { tracked_ = std::move(point); }
  void Act(const TimedAction& action);
  void EndAction();
  void Flinch(ClipId how = ClipId::Hit) { Posture.Flinch(how); }
  void FallFor(double seconds);  // thrown to the ground
  void SlideTo(engine::Vec3 point, double seconds, std::function<void()> arrived = nullptr);
  bool Slides() const { return slide_.has_value(); }
  virtual void TeleportTo(engine::Vec3 point) = 0;
  virtual void StandStill() = 0;
  virtual void BreakWalk() { StandStill(); }  // to strike, or by a fall
  // `lying`: from the ground; `instant`: it has lain there for long.
  void Die(bool lying = false, bool instant = false);
  void Revive();

  // --- What the servers say of its way.
  virtual void Ordered(const MoveOrder& order) = 0;
  virtual void Stopped(engine::Vec3 at, Yaw facing) = 0;
  virtual void Placed(engine::Vec3 at, Yaw facing) = 0;
  virtual void Turned(Yaw facing) = 0;
  // 0 stands, 2 walks, 3 runs, 4 sits.
  virtual void ChangeMotion(std::uint8_t motion) = 0;

  static constexpr std::uint8_t WalkMotion = 2, RunMotion = 3, SeatedMotion = 4;
  static constexpr std::uint8_t DeadState = 2;

  // Reads as none once the figure is gone.
  struct Life : engine::Mortal {};
  engine::Handle<Life> Lives() { return life_; }

 protected:
  double Now() const;
  bool SlideOn();                      // a frame of it; false: it doesn't slide
  void EndSlide() { slide_.reset(); }  // where it is now
  void TurnBy(float degrees);          // at most, to where it is to face

 private:
  struct Slide {
    engine::Vec3 From, To;
    double Start, Seconds;
    std::function<void()> Arrived;
  };
  const engine::Clocks& time_;
  std::optional<Slide> slide_;
  std::function<std::optional<engine::Vec3>()> tracked_;
  Life life_;
};

}  // namespace world
