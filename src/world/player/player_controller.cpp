/*
 * Moves the own character and keeps it in step with the server. OnFrame reads the wishes, turns
 * the camera, passes taps on and calls Step, which obeys them, advances and then tells the server
 * link the new position. `way_` says what leads him at the moment; a new walk usually begins with
 * StandStill, which drops the old one with its queued spot and errand. What the server says comes
 * in through Ordered, Stopped, Placed and ChangeMotion and changes that same state. OnLateStep
 * then places the camera.
 */
#include "world/player/player_controller.h"

#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/scene.h"
#include "engine/graphics/camera.h"
#include "engine/gui/gui.h"
#include "engine/gui/gui_system.h"
#include "engine/log/app_log.h"
#include "engine/platform/maths.h"
#include "options/options_store.h"
#include "world/entities/entity_tuning.h"
#include "world/terrain/world_terrain.h"

namespace world {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float WallsAround = 200, WallsAgain = 60;
constexpr float KeyTurns = 180;      // degrees a second
constexpr double AnswersWithin = 3;  // seconds; then the server may be asked anew

}  // namespace

// A lock only keeps new wishes out: Step doesn't clear a walk under way, as it does for Dead or
// Rooted, and a new spot waits in queuedSpot_.
bool PlayerController::Locked() const {
  return Posture.Locked() || Slides() || ActionLocked();
}

std::optional<Vec3> PlayerController::Goal() const {
  return way_ == Way::Spot ? std::optional(goal_) : queuedSpot_;
}

std::optional<Yaw> PlayerController::WalksAhead() const {
  if (way_ != Way::Ahead) return std::nullopt;
  return direction_;
}

Posture::Gait PlayerController::GaitNow() const {
  using enum Posture::Gait;
  if (!IsWalking()) return Spawn.StallTitle.empty() ? Stands : KeepsStall;
  return Walking ? Walks : Runs;
}

void PlayerController::OnCreated() {
  TeleportTo(Owner().Position());
  Posture.Step(Posture::Gait::Stands);
}

void PlayerController::OnFrame() {
  if (!world_) return;
  const auto seconds = static_cast<float>(OwnEngine().Time().FrameTime());
  const engine::Camera* camera = engine::MainCamera();
  const options::GameOptions& options = options_.Current();
  Controls.LeftTurns = options.CameraRotate == 2;
  const PlayerWishes wishes = Controls.Read(OwnEngine().Inputs(), OwnEngine().Interface(),
                                            camera ? camera->TargetSize() : Vec2(1280, 720), Now());
  // The camera turns before Step, because PullStick measures the stick from Camera.Yaw.
  Camera.Turn(wishes.Drag, options.CameraSensitivity);
  Camera.Zoom(wishes.Zoom, options.MaxCameraDistance());
  Camera.Follow(options.CameraMode, Facing.Degrees, IsWalking() && wishes.Drag == Vec2(0), seconds);
  if (wishes.StickTapped) StickTapped();
  if (wishes.MenuPressed) MenuPressed();
  for (const WorldTap& tap : wishes.Taps) Tapped(tap);
  if (wishes.MenuClick) MenuClicked(*wishes.MenuClick);
  Step(wishes, seconds);
  // Taps and clicks are left out, so GoOn repeats only what is held down.
  led_ = {.Stick = wishes.Stick, .Taps = {}, .Turn = wishes.Turn, .Ahead = wishes.Ahead};
  ShowBody();
}

void PlayerController::ShowBody() {
  Body->Root().SetLocalRotation(RootRotation(Facing));
  using enum Posture::Gait;
  const auto gait = GaitNow();
  Posture.Step(Body->AttachedTo && gait != Stands ? Walks : gait);  // a rider knows no run
}

void PlayerController::Step(const PlayerWishes& wishes, float seconds) {
  if (!world_) return;
  if (Dead || Rooted())
    StandStill();
  else if (!Locked())
    Obey(wishes, seconds);
  // Taken before Advance, so that the frame in which he arrives still counts as a move in the log.
  const bool walked = IsWalking();
  Advance(seconds);
  Turn(seconds);
  if (Dead) Server.GiveUpWalks();
  Server.Step(Position, Now());
  // However it came to that: the answer says where he is.
  if (way_ == Way::None && !queuedSpot_ && (Dead || !Locked()) &&
      Server.IsElsewhere(Position, Now()))
    Server.StopAtOnce(Facing, Now());
  Log.Step({.Game = world_->GameCoordinates(Position),
            .Height = Position.y,
            .Speed = CurrentSpeed(),
            .Moves = walked,
            .Runs = !Walking,
            .HasOrder = HasOrder(),
            .Body = Body.get(),
            .GroundLoads = world_->IsLoading()},
           Now(), seconds);
}

void PlayerController::Obey(const PlayerWishes& wishes, float seconds) {
  if (queuedSpot_ && !Posture.Sits()) SetOut(*std::exchange(queuedSpot_, std::nullopt));
  const bool blocked = ArrowsBlocked();
  if (!blocked)
    Log.TellArrows({wishes.Turn, wishes.Ahead}, Facing.ToHeading().Degrees, Position, Now());
  const Vec2 stick = blocked ? Vec2(0) : wishes.Stick;
  const bool keys = !blocked && (wishes.Ahead || wishes.Turn != 0);
  if (Posture.Sits()) {
    if (stick != Vec2(0) || (keys && wishes.Ahead)) RiseToWalk();
    return;
  }
  // The stick goes before the keys. Back at zero it still gets here once more, so that PullStick
  // can end the walk.
  if (stick != Vec2(0) || way_ == Way::Stick) return PullStick(stick);
  // Blocked arrows are passed on as empty wishes, which ends a walk by keys just as letting go
  // does.
  if (keys || way_ == Way::Keys) PressKeys(blocked ? PlayerWishes{} : wishes, seconds);
}

void PlayerController::SitOrStand() {
  toggled_.push_back(Now());
  ToggleSit();
}

// The server turns the one into the other: asked twice, he would sit again.
void PlayerController::RiseToWalk() {
  std::erase_if(toggled_, [now = Now()](double when) { return now - when > AnswersWithin; });
  // An even number of open questions leaves him as he is, an odd one changes him. Sitting with
  // none open he asks; sitting with one open he waits; standing with one open he asks again, which
  // undoes the sitting down.
  const bool changes = toggled_.size() % 2 != 0;
  if (Posture.Sits() != changes) SitOrStand();
}

void PlayerController::PullStick(Vec2 stick) {
  if (stick == Vec2(0)) {
    StandStill();
    Server.WalkTo(Position, CurrentSpeed(), Now());  // the server's body ends where ours stands
    return;
  }
  if (way_ != Way::Stick) {
    StandStill();
    TakesOver();
  }
  way_ = Way::Stick;
  // Straight up on the stick is the camera's own direction, and full right, atan2(1, 0), is 90
  // degrees further. It is worked out anew for each pull, so turning the camera bends the walk.
  direction_ = {engine::WrapAngle(Camera.Yaw + glm::degrees(std::atan2(stick.x, stick.y)))};
}

void PlayerController::PressKeys(const PlayerWishes& wishes, float seconds) {
  const bool turns = wishes.Turn != 0;
  if (turns) {
    Facing.Degrees = engine::WrapAngle(Facing.Degrees + wishes.Turn * KeyTurns * seconds);
    // The camera turns by the same amount and so keeps its angle to him: 3.6 degrees in 0.02
    // seconds.
    Camera.Yaw = engine::WrapAngle(Camera.Yaw + wishes.Turn * KeyTurns * seconds);
    PendingYaw.reset();
  }
  if (wishes.Ahead) {
    if (way_ != Way::Keys) {
      StandStill();
      TakesOver();
    }
    way_ = Way::Keys;
    direction_ = Facing;
  } else if (way_ == Way::Keys) {
    StandStill();
    Server.Stop(Facing);
  } else if (turns && way_ == Way::None) {
    Server.Turn(Facing);
  }
}

void PlayerController::WalkToSpot(Vec3 point) {
  if (Dead) return;
  // Comes first, since it would throw away a spot that SetOut queues.
  StandStill();
  SetOut(point);
}

void PlayerController::SetOut(Vec3 point) {
  if (Posture.Sits()) RiseToWalk();
  // Sitting or locked, he only remembers the spot; Obey sets out for it once he may walk.
  if (Posture.Sits() || Locked()) {
    queuedSpot_ = point;
    return;
  }
  way_ = Way::Spot;
  goal_ = point;
  Server.WalkTo(point, CurrentSpeed(), Now());
}

bool PlayerController::WalkByDirection(Vec3 direction) {
  direction.y = 0;
  if (Dead || Locked() || Posture.Sits() || glm::length(direction) < 1e-4f) return false;
  StandStill();
  way_ = Way::Ahead;
  direction_ = Yaw::Of(direction);
  return true;
}

void PlayerController::WalkToInteract(Vec3 point, float distance, std::function<void()> arrived) {
  if (Dead) return;
  const Vec3 way = point - Position;
  const float flat = std::hypot(way.x, way.z);
  // With a distance of 5 and 20 units to go, he walks to 4.5 before the point. Being near enough
  // already returns here, which also keeps the division below from a zero length for any distance
  // from 0 up.
  if (flat <= distance) {
    StandStill();
    return arrived();
  }
  // The server's body is to end inside the distance too.
  WalkToSpot(point - Vec3(way.x, 0, way.z) * (distance * 0.9f / flat));
  // Set last, because StandStill inside WalkToSpot clears the errand. SetOut leaves it alone, so
  // it outlives the wait for a lock to end.
  errand_ = {point, distance, std::move(arrived)};
}

void PlayerController::StandStill() {
  way_ = Way::None;
  queuedSpot_.reset();
  errand_.reset();
}

void PlayerController::TeleportTo(Vec3 point) {
  StandStill();
  PutAt(point);
  Server.Begin(Position, Now());
}

void PlayerController::OrderedTo(Vec3 destination) {
  const bool isOrder = Server.IsOrder(destination, CurrentSpeed(), Now());
  // He has asked for it since he dashed, and that he does only now.
  if (!isOrder && Slides()) {
    if (!queuedSpot_) queuedSpot_ = destination;
    return;
  }
  // It still walks the ways that he believed to have behind him.
  const bool follows = putBackAt_ >= 0 && !Server.HasAskedSince(putBackAt_);
  // Only an order, or the server's walk after he was put back, may lead him anew, and nothing
  // leads the dead.
  if ((!isOrder && !follows) || Dead) return;
  StandStill();
  way_ = Way::Spot;
  goal_ = OnOwnSide(destination);
}

// The server tells whole units: what lies so close behind a wall is meant to be before it.
Vec3 PlayerController::OnOwnSide(Vec3 told) const {
  constexpr float Unit = 1;
  const WalkTrace way = world_->TraceWalk(Position, told);
  // If the walk is stopped 0.6 units short of the told point, he gets the place at the wall;
  // stopped 3 units short, the point stays as told. The height is the told one either way.
  const bool rounded = way.Stopped() && std::hypot(way.End.x - told.x, way.End.z - told.z) <= Unit;
  return rounded ? Vec3(way.End.x, told.y, way.End.z) : told;
}

void PlayerController::SnapOrKeepGap(Vec3 position, CorrectionKind why) {
  position = OnOwnSide(position);
  const auto answer = Server.Correct(position, why, Now());
  const bool stands =
      why == CorrectionKind::Placed || (why == CorrectionKind::Stopped && !KeepsWalking());
  const float gap = std::hypot(position.x - Position.x, position.z - Position.z);
  // Who lies dead, is held or sits can't walk the rest.
  const bool snaps =
      answer == ServerLink::Correction::Snap ||
      ((Dead || Rooted() || Posture.Sits()) && stands && gap > ServerLink::SteerFrom);
  // While both walk, the server always tells an older place.
  if (snaps || (why != CorrectionKind::Moved && gap > ServerLink::SteerFrom)) {
    const Vec2 game = world_->GameCoordinates(position);
    engine::LogGame(fmt::format("{} X:{:.1f} Y:{:.1f} (kind {}, {:.1f} units), {}",
                                snaps ? "Snap to" : "Kept a gap to", game.x, game.y,
                                static_cast<int>(why), gap, MoveStateName()));
  }
  // Its body goes on from there, and so do we.
  if (snaps) {
    EndSlide();
    // While the server's body still moves, only the place changes and a walk goes on. If he stood,
    // the time is kept, so that OrderedTo lets the server's next destination lead him.
    if (!stands) {
      if (way_ == Way::None) putBackAt_ = Now();
      return PutAt(position);
    }
    StandStill();
    PutAt(position);
    return Server.Settle(Position, CurrentSpeed(), Now());
  }
  // It has forgotten where we are going.
  if (why == CorrectionKind::Placed && way_ == Way::Spot)
    Server.WalkTo(goal_, CurrentSpeed(), Now());
  // The rest of the way to a body that waits there is walked.
  if (stands && way_ == Way::None && !Dead && !Locked() && gap > ServerLink::SteerFrom) {
    if (world_->TraceWalk(Position, position).Stopped()) {  // neither gets to the other
      PutAt(position);
      return Server.Settle(Position, CurrentSpeed(), Now());
    }
    way_ = Way::Spot;
    goal_ = position;
  }
}

std::string_view PlayerController::MoveStateName() const {
  switch (way_) {
    case Way::None:
      return "standing";
    case Way::Spot:
      return "walking to a spot";
    case Way::Stick:
      return "stick held";
    default:
      return "walking by an angle";
  }
}

void PlayerController::SetSpeeds(float walk, float run) {
  const float before = CurrentSpeed();
  if (std::isfinite(walk) && walk > 0) walkSpeed_ = walk;
  if (std::isfinite(run) && run > 0) runSpeed_ = run;
  // Only the speed in use counts: a new run speed while he walks sends nothing.
  if (CurrentSpeed() != before) Server.ChangeSpeed(CurrentSpeed(), Now());
}

void PlayerController::SetSitting(bool sits, bool animate) {
  // Sitting down drops the walk and the queued spot; standing up must keep the spot, for which he
  // may have risen.
  if (sits) StandStill();
  Posture.Sit(sits, animate);
}

void PlayerController::Ordered(const MoveOrder& order) {
  // The server's body ran on while our word was under way, and comes back to where we stand.
  const bool comesHere = order.Destination && way_ == Way::None &&
                         glm::distance(*order.Destination, Position) <= ServerLink::SteerFrom;
  // The source is dealt with before the destination, since OrderedTo traces walls from the
  // corrected Position.
  if (order.Source && !comesHere && glm::distance(*order.Source, Position) > tuning::OwnTolerance)
    SnapOrKeepGap(*order.Source,
                  order.Destination ? CorrectionKind::Moved : CorrectionKind::Turned);
  if (order.KeepsMoving) Server.HearAhead(order.Way);
  if (!order.Destination) return;
  if (!order.Source) HearEchoWithoutSource(*order.Destination);
  OrderedTo(*order.Destination);
}

void PlayerController::Stopped(Vec3 at, Yaw facing) {
  SnapOrKeepGap(at, CorrectionKind::Stopped);
  if (!KeepsWalking()) StandStill();
  // The facing comes last, because Turned ignores it while he walks.
  Turned(facing);
}

void PlayerController::Placed(Vec3 at, Yaw facing) {
  SnapOrKeepGap(at, CorrectionKind::Placed);
  Turned(facing);
}

void PlayerController::Turned(Yaw facing) {
  if (!IsWalking()) PendingYaw = facing;
}

void PlayerController::ChangeMotion(std::uint8_t motion) {
  // A walk or run motion sets the gait; any other answers the oldest open question, if there is
  // one. Whichever it is, he ends up sitting only for SeatedMotion.
  if (motion == WalkMotion || motion == RunMotion)
    Walking = motion == WalkMotion;
  else if (!toggled_.empty())
    toggled_.pop_front();
  SetSitting(motion == SeatedMotion, true);
}

void PlayerController::OnLateStep() {
  engine::Camera* camera = engine::MainCamera();
  if (!camera || !world_) return;
  const Vec3 place = Position;
  // Walls are prepared 200 units around and again after 60, so about 140 stay covered ahead of
  // him. The far starting value of preparedAt_ makes the first call do it.
  if (glm::distance(place, preparedAt_) > WallsAgain) {
    world_->PrepareColliders(place, WallsAround);
    preparedAt_ = place;
  }
  Camera.MountHeight = MountHeight();
  Camera.Place(*camera, *world_, place);
  Body->SetSight(BodyModel::Sight::Camera, Camera.BodyAlpha());
}

void PlayerController::OnGui(engine::Gui& gui) {
  if (gui.Repainting()) Controls.Joystick.Draw(gui);
}

void PlayerController::OnFocus(bool) {
  Controls.LetGo();
}

// Nobody leads him any more. A way to a place ends by itself.
void PlayerController::OnPaused(bool paused) {
  Controls.LetGo();
  // Without this, GoOn would walk on with the last stick or keys.
  led_ = {};
  if (!paused || way_ == Way::None || way_ == Way::Spot) return;
  StandStill();
  Server.StopAtOnce(Facing, Now());
}

void PlayerController::OnDestroyed() {
  // The posture lets go before the body is freed.
  Posture.Use(nullptr);
  Body.reset();
}

}  // namespace world
