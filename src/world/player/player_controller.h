#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "engine/core/component.h"
#include "engine/core/event.h"
#include "world/entities/figure.h"
#include "world/player/orbit_camera.h"
#include "world/player/player_controls.h"
#include "world/player/server_link.h"
#include "world/player/walk_log.h"

namespace options {
class OptionsStore;
}

namespace world {

class WorldTerrain;

// The own character: walks as fingers, keys and the server say, on the ground of its world, with
// the camera behind it. Lives on the object "Player", which goes with the view of the world. Main
// thread only.
class PlayerController : public engine::Component, public Figure {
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
  void Wear(std::unique_ptr<BodyModel> body) override;

  bool Walking = false;                    // rather than running
  engine::Callback<bool()> Rooted;         // may not move
  engine::Callback<bool()> ActionLocked;   // the server holds it in an action
  engine::Callback<bool()> ArrowsBlocked;  // a window has the stick and the keys
  engine::Callback<void()> ToggleSit;      // asks the server for `SitOrStand`
  engine::Callback<void()> TakesOver;      // stick or keys begin to lead him
  engine::Callback<float()> MountHeight;   // of what he sits on; 0: on foot
  engine::Callback<void()> StickTapped;
  engine::Callback<void(const WorldTap&)> Tapped;
  engine::Callback<void()> MenuPressed;
  engine::Callback<void(engine::Vec2)> MenuClicked;
  ServerLink Server;
  OrbitCamera Camera;
  PlayerControls Controls;
  WalkLog Log;

  void SitOrStand();  // the other of the two, as soon as the server agrees
  void RiseToWalk();  // whoever sits, and hasn't been asked to stand already

  bool IsWalking() const { return way_ != Way::None; }
  bool HasOrder() const override { return way_ == Way::Spot || queuedSpot_; }
  world::Posture::Gait GaitNow() const override;
  std::optional<engine::Vec3> Goal() const;  // of an order
  std::optional<Yaw> WalksAhead() const;     // after a tap on the sky
  float CurrentSpeed() const { return Walking ? walkSpeed_ : runSpeed_; }
  // Told the region at once, and whenever it changes.
  void WatchRegion(std::function<void(std::uint16_t region)> watch);

  void WalkToSpot(engine::Vec3 point);           // asks the server too; after a lock if need be
  bool WalkByDirection(engine::Vec3 direction);  // false: it has none
  // Until it is so near; nobody arrives when anything else leads away.
  void WalkToInteract(engine::Vec3 point, float distance, std::function<void()> arrived);
  void TeleportTo(engine::Vec3 point) override;
  void StandStill() override;  // without a word to the server
  void SetSitting(bool sits, bool animate);

  // What the server says.
  void SetSpeeds(float walk, float run);  // one that is no speed changes nothing
  float RunSpeed() const { return runSpeed_; }
  void Ordered(const MoveOrder& order) override;
  void Stopped(engine::Vec3 at, Yaw facing) override;
  void Placed(engine::Vec3 at, Yaw facing) override;
  void Turned(Yaw facing) override;
  void ChangeMotion(std::uint8_t motion) override;

  // What moves, in a frame, and in place of one: then he goes on as he was led.
  void Step(const PlayerWishes& wishes, float seconds);
  void GoOn(float seconds) { Step(led_, seconds); }

  void OnCreated() override;
  void OnFrame() override;
  void OnLateStep() override;
  void OnGui(engine::Gui& gui) override;
  void OnFocus(bool focused) override;
  void OnPaused(bool paused) override;
  void OnDestroyed() override;

 private:
  // To a point, on in a direction after a tap on the sky, by the stick, by the arrow keys.
  enum class Way { None, Spot, Ahead, Stick, Keys };
  struct Errand {
    engine::Vec3 Point;
    float Distance;
    std::function<void()> Arrived;
  };
  // player_body.cpp
  static std::unique_ptr<BodyModel> MakeBody(ModelStore& models, engine::Object& owner,
                                             const net::SpawnRecord& look, std::string& error);
  struct WallStop {
    std::string_view Walk;
    engine::Vec3 Place;
    double When;
  };
  std::string_view MoveStateName() const;
  bool Locked() const;
  void SetOut(engine::Vec3 point);
  void Obey(const PlayerWishes& wishes, float seconds);
  void PullStick(engine::Vec2 stick);
  void PressKeys(const PlayerWishes& wishes, float seconds);

  void OrderedTo(engine::Vec3 destination);
  // A stop that comes now belongs to a walk before this one.
  bool KeepsWalking() const { return IsWalking() && Server.WasOwnStop() && !Rooted(); }
  engine::Vec3 OnOwnSide(engine::Vec3 told) const;
  void SnapOrKeepGap(engine::Vec3 position, CorrectionKind why);
  void HearEchoWithoutSource(engine::Vec3 destination);

  // player_walk.cpp
  void Advance(float seconds);
  void Walk(float seconds);
  void Arrive();
  engine::Vec3 AimForSpot() const;
  void SendStickWalk();
  bool StepTo(engine::Vec3 goal, float way);  // false: a wall
  bool StepAlongWall(float way);
  void TellWall(engine::Vec3 goal);
  void FollowGround(engine::Vec3& point, float seconds);
  void PutAt(engine::Vec3 point);
  void TellRegion();
  void Turn(float seconds);
  void ShowBody();

  engine::Handle<WorldTerrain> world_;
  options::OptionsStore& options_;
  float walkSpeed_ = 16, runSpeed_ = 50;
  PlayerWishes led_;  // by stick and keys, in the last frame
  Way way_ = Way::None;
  engine::Vec3 goal_{0};
  std::optional<engine::Vec3> queuedSpot_;  // for when a lock ends
  std::optional<Errand> errand_;
  std::optional<WallStop> wallStop_;
  // When he stood, and was put back to where the server's body only set out.
  double putBackAt_ = -1;
  Yaw direction_;
  double stickSent_ = -1;
  std::deque<double> toggled_;  // when the server was asked to let him sit or stand; not answered
  Yaw stickDirection_;
  float fall_ = 0;
  engine::Vec3 preparedAt_{1e9f, 0, 0};
  std::function<void(std::uint16_t)> regionWatch_;
  std::optional<std::uint16_t> region_;
};

}  // namespace world
