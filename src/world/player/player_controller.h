#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/core/component.h"
#include "net/records/spawn_record.h"
#include "world/body/body_model.h"
#include "world/entities/directions.h"
#include "world/entities/world_links.h"
#include "world/player/orbit_camera.h"
#include "world/player/player_controls.h"
#include "world/player/server_link.h"

namespace options {
class OptionsStore;
}

namespace world {

class WorldTerrain;

// The own character: walks as fingers, keys and the server say, on the ground of its world, with
// the camera behind it. Lives on the object "Player", which goes with the view of the world. Main
// thread only.
class PlayerController : public engine::Component {
 public:
  static constexpr int LateOrder = 80;  // before the view follows the camera

  struct Surroundings {
    WorldTerrain& World;
    ModelStore& Models;
    options::OptionsStore& Options;
  };
  // `look`: the own character as others see it. Null with what is wrong.
  static PlayerController* Create(engine::Scene& scene, const Surroundings& around,
                                  const net::SpawnRecord& look, engine::Vec3 place,
                                  std::string& error);
  PlayerController(const Surroundings& around, std::unique_ptr<BodyModel> body);

  bool Walking = false;             // rather than running
  engine::Callback<bool()> Rooted;  // may not move
  ServerLink Server;
  OrbitCamera Camera;

  engine::Vec3 Position() const;
  BodyModel* Model() const { return body_.get(); }
  Yaw Facing() const { return facing_; }
  bool IsWalking() const { return way_ != Way::None; }
  bool Dead() const { return dead_; }
  float CurrentSpeed() const { return Walking ? walkSpeed_ : runSpeed_; }

  void WalkToSpot(engine::Vec3 point);           // asks the server too
  bool WalkByDirection(engine::Vec3 direction);  // false: it has none
  void TeleportTo(engine::Vec3 point);
  void FaceYaw(Yaw yaw);                           // at once
  void SetPendingYaw(Yaw yaw) { pending_ = yaw; }  // over the next frames
  void StandStill();                               // without a word to the server

  // What the server says.
  void SetSpeeds(float walk, float run);  // one that is no speed changes nothing
  void SetDeadState(bool dead);
  void OrderedTo(engine::Vec3 destination);
  // A stop that comes now belongs to a walk before this one.
  bool KeepsWalking() const { return IsWalking() && Server.AwaitsStop(Now()); }
  void SnapOrKeepGap(engine::Vec3 position, CorrectionKind why);

  void OnStart() override;
  void OnFrame() override;
  void OnLateStep() override;
  void OnGui(engine::Gui& gui) override;
  void OnFocus(bool focused) override;
  void OnPaused(bool paused) override;
  void OnDestroyed() override;

 private:
  // To a point, on in a direction after a tap on the sky, by the stick, by the arrow keys.
  enum class Way { None, Spot, Ahead, Stick, Keys };
  double Now() const;
  void Obey(const PlayerWishes& wishes, float seconds);
  void Tap(engine::Vec2 point);
  void PullStick(engine::Vec2 stick);
  void PressKeys(const PlayerWishes& wishes, float seconds);
  void Advance(float seconds);
  engine::Vec3 AimForSpot() const;
  void SendStickWalk();
  bool StepTo(engine::Vec3 goal, float way);  // false: a wall
  bool StepAlongWall(float way);
  void FollowGround(engine::Vec3& point, float seconds);
  void PutAt(engine::Vec3 point);
  void TurnBody(float seconds);
  void Animate();

  engine::Handle<WorldTerrain> world_;
  options::OptionsStore& options_;
  std::unique_ptr<BodyModel> body_;
  PlayerControls controls_;
  float walkSpeed_ = 16, runSpeed_ = 50;
  bool dead_ = false;
  Way way_ = Way::None;
  engine::Vec3 goal_{0};
  Yaw direction_, facing_;
  std::optional<Yaw> pending_;
  double stickSent_ = -1;
  Yaw stickDirection_;
  float fall_ = 0;
  engine::Vec3 preparedAt_{1e9f, 0, 0};
};

}  // namespace world
