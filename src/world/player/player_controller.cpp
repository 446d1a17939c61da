#include "world/player/player_controller.h"

#include <algorithm>
#include <cmath>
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
#include "world/entities/body_choice.h"
#include "world/entities/worn_look.h"
#include "world/player/ground_pick.h"
#include "world/terrain/world_terrain.h"

namespace world {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float Reach = 1000;        // of a walk on in a direction
constexpr float GroundAround = 260;  // is there before somebody arrives by a jump
constexpr float WallsAround = 200, WallsAgain = 60;
constexpr float StickAhead = 0.6f;  // seconds of walking that each of its requests covers
constexpr double StickEvery = 0.15;
constexpr float NewDirection = 15;                // degrees; goes out at once
constexpr double LeastGap = 0.05;                 // between two of them even then
constexpr float KeyTurns = 180, BodyTurns = 720;  // degrees a second
constexpr float DropHeight = 7, Gravity = 400;
constexpr float Fade = 0.2f, WalkFade = 0.1f;
constexpr float MeetBefore = 20, MeetFrom = 2, MeetAhead = 0.5f;  // units, units, seconds
constexpr float SlidingTurns[] = {20, 40, 60, 80};

Vec3 Flat(Vec3 way) {
  return {way.x, 0, way.z};
}

}  // namespace

PlayerController* PlayerController::Create(engine::Scene& scene, const Surroundings& around,
                                           const net::SpawnRecord& look, Vec3 place,
                                           std::string& error) {
  const gamedata::ObjectRow* row = FindObject(around.Models, look.RefId);
  if (!row || !around.Models.Data()) {
    error = "No model";
    return nullptr;
  }
  engine::Object& object = scene.Create("Player");
  BodyChoice choice(scene.OwnEngine().Dice());
  const auto shape = choice.Of(look, row, *around.Models.Data());
  auto body = BodyModel::LoadBody(around.Models, shape.Model, error, look.UniqueId);
  if (!body) {
    object.Destroy();
    return nullptr;
  }
  body->IsPlayerBody = true;
  body->Root().SetParent(&object, engine::Object::Keep::LocalValues);
  body->Root().SetLocalScale(shape.Scale);
  Dress(*body, look);
  object.SetPosition(place);
  return &object.Add<PlayerController>(around, std::move(body));
}

PlayerController::PlayerController(const Surroundings& around, std::unique_ptr<BodyModel> body)
    : world_(around.World), options_(around.Options), body_(std::move(body)) {}

double PlayerController::Now() const {
  return OwnEngine().Time().Time();
}

Vec3 PlayerController::Position() const {
  return Owner().Position();
}

void PlayerController::OnStart() {
  TeleportTo(Position());
  Animate();
}

void PlayerController::OnFrame() {
  if (!world_) return;
  const auto seconds = static_cast<float>(OwnEngine().Time().FrameTime());
  const engine::Camera* camera = engine::MainCamera();
  const PlayerWishes wishes =
      controls_.Read(OwnEngine().Inputs(), OwnEngine().Interface(),
                     camera ? camera->TargetSize() : Vec2(1280, 720), Now());
  const options::GameOptions& options = options_.Current();
  Camera.Turn(wishes.Drag, options.CameraSensitivity);
  Camera.Zoom(wishes.Zoom, options.MaxCameraDistance());
  if (dead_ || Rooted())
    StandStill();
  else
    Obey(wishes, seconds);
  Advance(seconds);
  TurnBody(seconds);
  Animate();
  Server.Step(Position(), Now());
}

void PlayerController::Obey(const PlayerWishes& wishes, float seconds) {
  if (wishes.Tap) Tap(*wishes.Tap);
  if (wishes.Stick != Vec2(0) || way_ == Way::Stick) return PullStick(wishes.Stick);
  if (wishes.Ahead || wishes.Turn != 0 || way_ == Way::Keys) PressKeys(wishes, seconds);
}

void PlayerController::Tap(Vec2 point) {
  const engine::Camera* camera = engine::MainCamera();
  if (!camera || options_.Current().NoTapWalk) return;
  const engine::Ray ray = camera->ScreenToRay(point);
  if (const auto ground = PickGround(*world_, ray))
    WalkToSpot(*ground);
  else
    WalkByDirection(ray.direction);
}

void PlayerController::PullStick(Vec2 stick) {
  if (stick == Vec2(0)) {
    StandStill();
    Server.WalkTo(Position(), CurrentSpeed(), Now());  // the server's body ends where ours stands
    return;
  }
  way_ = Way::Stick;
  direction_ = {engine::WrapAngle(Camera.Yaw + glm::degrees(std::atan2(stick.x, stick.y)))};
}

void PlayerController::PressKeys(const PlayerWishes& wishes, float seconds) {
  const bool turns = wishes.Turn != 0;
  if (turns) {
    facing_.Degrees = engine::WrapAngle(facing_.Degrees + wishes.Turn * KeyTurns * seconds);
    Camera.Yaw = engine::WrapAngle(Camera.Yaw + wishes.Turn * KeyTurns * seconds);
    pending_.reset();
  }
  if (wishes.Ahead) {
    way_ = Way::Keys;
    direction_ = facing_;
  } else if (way_ == Way::Keys) {
    StandStill();
    Server.Stop(facing_);
  } else if (turns && way_ == Way::None) {
    Server.Turn(facing_);
  }
}

void PlayerController::WalkToSpot(Vec3 point) {
  if (dead_) return;
  way_ = Way::Spot;
  goal_ = point;
  Server.WalkTo(point, CurrentSpeed(), Now());
}

bool PlayerController::WalkByDirection(Vec3 direction) {
  direction = Flat(direction);
  if (dead_ || glm::length(direction) < 1e-4f) return false;
  way_ = Way::Ahead;
  direction_ = Yaw::Of(direction);
  return true;
}

void PlayerController::StandStill() {
  way_ = Way::None;
}

void PlayerController::Advance(float seconds) {
  const double now = Now();
  const float speed = CurrentSpeed();
  if (way_ == Way::Spot) {
    const Vec3 left = Flat(goal_ - Position());
    if (glm::length(left) < 1e-3f) {
      StandStill();
    } else {
      direction_ = Yaw::Of(left);
    }
  }
  if (way_ != Way::None && seconds > 0) {
    const float way = speed * Server.SpeedFactor(Position(), direction_, speed, now) * seconds;
    const Vec3 before = Position();
    const bool toSpot = way_ == Way::Spot;
    const Vec3 goal = toSpot ? AimForSpot() : before + direction_.Direction() * Reach;
    const bool free = StepTo(goal, way) || (toSpot ? StepTo(goal_, way) : StepAlongWall(way));
    if (toSpot && free && glm::length(Flat(goal_ - Position())) < 1e-3f) StandStill();
    if (!free && way_ != Way::Stick && way_ != Way::Keys) {
      StandStill();
      Server.WalkTo(Position(), speed, now);  // it doesn't know this wall
    } else if (way_ == Way::Keys || way_ == Way::Ahead) {
      Server.WalkAhead(direction_, Position(), speed, now);
    }
  }
  Vec3 place = Position();
  FollowGround(place, seconds);
  Owner().SetPosition(place);
  if (way_ == Way::Stick)
    SendStickWalk();
  else
    stickSent_ = -1;
}

// Two bodies that go to the same goal from different places meet on the way, not at its end.
Vec3 PlayerController::AimForSpot() const {
  const Vec3 left = Flat(goal_ - Position());
  const Vec2 body = Server.BodyThen(Now());
  const Vec3 gap = Flat(Vec3(body.x, 0, body.y) - Position());
  if (glm::length(left) < MeetBefore || glm::length(gap) < MeetFrom) return goal_;
  return Position() + glm::normalize(left) * (CurrentSpeed() * MeetAhead) + gap;
}

void PlayerController::SendStickWalk() {
  const double now = Now();
  const Vec3 place = Position();
  const float speed = CurrentSpeed();
  const bool turned =
      std::fabs(engine::AngleBetween(stickDirection_.Degrees, direction_.Degrees)) > NewDirection;
  if (now - stickSent_ < (turned ? LeastGap : StickEvery)) return;
  stickSent_ = now;
  stickDirection_ = direction_;
  const Vec3 ahead = place + direction_.Direction() * (speed * StickAhead);
  Server.WalkTo(world_->TraceWalk(place, ahead).End, speed, now);
}

bool PlayerController::StepTo(Vec3 goal, float way) {
  const Vec3 from = Position();
  const Vec3 left = Flat(goal - from);
  const float length = glm::length(left);
  if (length <= 0) return true;
  const Vec3 to = from + left * std::min(1.0f, way / length);
  const WalkTrace trace = world_->TraceWalk(from, to);
  if (trace.Stopped()) return false;
  Owner().SetPosition({to.x, from.y, to.z});
  return true;
}

bool PlayerController::StepAlongWall(float way) {
  const Vec3 from = Position();
  for (const float turn : SlidingTurns)
    for (const float side : {turn, -turn}) {
      const Yaw aside{direction_.Degrees + side};
      if (StepTo(from + aside.Direction() * Reach, way * std::cos(glm::radians(turn)))) return true;
    }
  return false;
}

void PlayerController::FollowGround(Vec3& point, float seconds) {
  const float ground = world_->GroundHeight(point.x, point.y, point.z);
  if (std::isnan(ground)) return;
  if (point.y <= ground + DropHeight) {
    fall_ = 0;
    point.y = ground;
    return;
  }
  fall_ += Gravity * seconds;
  point.y = std::max(ground, point.y - fall_ * seconds);
}

void PlayerController::PutAt(Vec3 point) {
  world_->LoadGroundWithin(point, GroundAround);
  point.y = world_->GroundHeightAt(point);
  Owner().SetPosition(point);
}

void PlayerController::TeleportTo(Vec3 point) {
  StandStill();
  PutAt(point);
  Server.Begin(Position(), Now());
}

void PlayerController::OrderedTo(Vec3 destination) {
  if (!Server.IsOrder(destination, Now()) || dead_) return;
  way_ = Way::Spot;
  goal_ = destination;
}

void PlayerController::SnapOrKeepGap(Vec3 position, CorrectionKind why) {
  const bool stands = why == CorrectionKind::Stopped || why == CorrectionKind::Placed;
  const auto answer = Server.Correct(position, why == CorrectionKind::Placed, stands, Now());
  // Its body goes on from there, and so do we.
  if (answer == ServerLink::Correction::Snap)
    return stands ? TeleportTo(position) : PutAt(position);
  // It has forgotten where we are going.
  if (why == CorrectionKind::Placed && way_ == Way::Spot)
    Server.WalkTo(goal_, CurrentSpeed(), Now());
  // The rest of the way to a body that waits there is walked.
  if (stands && way_ == Way::None &&
      glm::length(Flat(position - Position())) > ServerLink::SteerFrom) {
    way_ = Way::Spot;
    goal_ = position;
  }
}

void PlayerController::SetSpeeds(float walk, float run) {
  if (std::isfinite(walk) && walk > 0) walkSpeed_ = walk;
  if (std::isfinite(run) && run > 0) runSpeed_ = run;
}

void PlayerController::SetDeadState(bool dead) {
  if (std::exchange(dead_, dead) == dead) return;
  StandStill();
  body_->PlayClipWithFade(dead ? ClipId::Death : ClipId::GetUp, Fade);
}

void PlayerController::FaceYaw(Yaw yaw) {
  facing_ = yaw;
  pending_.reset();
  Owner().SetRotation({1, 0, 0, 0});
  body_->Root().SetLocalRotation(RootRotation(facing_));
}

void PlayerController::TurnBody(float seconds) {
  if (way_ != Way::None) pending_ = direction_;
  if (!pending_) return body_->Root().SetLocalRotation(RootRotation(facing_));
  facing_.Degrees =
      engine::MoveTowardAngle(facing_.Degrees, pending_->Degrees, BodyTurns * seconds);
  if (std::fabs(engine::AngleBetween(facing_.Degrees, pending_->Degrees)) < 0.01f) pending_.reset();
  body_->Root().SetLocalRotation(RootRotation(facing_));
}

void PlayerController::Animate() {
  if (dead_) return;
  ClipId clip = way_ == Way::None ? ClipId::Idle : Walking ? ClipId::Walk : ClipId::Run;
  if (!body_->HasClip(clip)) clip = way_ == Way::None ? ClipId::Stand : ClipId::Walk;
  if (!body_->IsPlaying(clip))
    body_->PlayClipWithFade(clip, clip == ClipId::Walk ? WalkFade : Fade);
}

void PlayerController::OnLateStep() {
  engine::Camera* camera = engine::MainCamera();
  if (!camera || !world_) return;
  const Vec3 place = Position();
  if (glm::distance(place, preparedAt_) > WallsAgain) {
    world_->PrepareColliders(place, WallsAround);
    preparedAt_ = place;
  }
  Camera.Place(*camera, *world_, place);
  if (std::fabs(body_->Alpha() - Camera.BodyAlpha()) > 0.001f) body_->SetAlpha(Camera.BodyAlpha());
}

void PlayerController::OnGui(engine::Gui& gui) {
  if (gui.Repainting()) controls_.Joystick.Draw(gui);
}

void PlayerController::OnFocus(bool) {
  controls_.LetGo();
}

void PlayerController::OnPaused(bool) {
  controls_.LetGo();
}

void PlayerController::OnDestroyed() {
  body_.reset();
}

}  // namespace world
