#include "world/entities/entity_bodies.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/log/log.h"
#include "gamedata/tables/object_row.h"
#include "world/entities/entity_tuning.h"
#include "world/entities/worn_look.h"

namespace world {

namespace {

constexpr std::string_view StandIn = "res/mob/china/mangnyang.bsr";
constexpr std::uint8_t SeatedMotion = 4;

float PlateHeightOf(const EntityRecord& entity, const gamedata::ObjectRow* row, float scale) {
  if (entity.Kind() == net::EntityKind::Gate) return tuning::GatePlateHeight;
  if (row && row->PlateHeight > 0) return static_cast<float>(row->PlateHeight);
  const Model* shape = entity.Body ? entity.Body->Shape() : nullptr;
  const float height =
      shape && !shape->RestBounds().Empty() ? shape->RestBounds().Greatest.y * scale : 0;
  return std::clamp(height, tuning::LeastPlateHeight, tuning::MostPlateHeight);
}

}  // namespace

bool EntityBodies::AreReady(std::vector<std::string>& models) const {
  std::erase_if(models, [&](const std::string& path) { return models_.IsReady(path); });
  return models.empty();
}

void EntityBodies::Prepare(const net::SpawnRecord& spawn) {
  if (!models_.Data()) return;
  auto models = WornModelsOf(spawn, models_, scope_.UniformOf(spawn));
  models.push_back(choice_.Of(spawn, FindObject(models_, spawn.RefId), *models_.Data()).Model);
  AreReady(models);
}

void EntityBodies::Came(EntityRecord& entity) {
  const gamedata::ObjectRow* row = FindObject(models_, entity.Spawn.RefId);
  entity.PlateHeight = PlateHeightOf(entity, row, 1);
  if (row) entity.PickWidth = static_cast<float>(row->PickWidth);
  if (entity.Kind() == net::EntityKind::Item)
    entity.Lying = GroundSlopeRotation(scope_.World, entity.Position);
  Rebuild(entity);
}

void EntityBodies::Rebuild(EntityRecord& entity) {
  if (!models_.Data()) return;
  auto look = choice_.Of(entity.Spawn, FindObject(models_, entity.Spawn.RefId), *models_.Data());
  Forget(entity.UniqueId());
  auto models = WornModelsOf(entity.Spawn, models_, scope_.UniformOf(entity.Spawn));
  models.push_back(look.Model);
  if (AreReady(models)) return Make(entity, look);
  waiting_.push_back({entity.UniqueId(), std::move(look), std::move(models)});
}

std::unique_ptr<BodyModel> EntityBodies::Load(const EntityRecord& entity,
                                              const std::string& model) {
  std::string error;
  auto body = BodyModel::LoadBody(models_, model, error, entity.UniqueId());
  if (body) return body;
  engine::Log(
      fmt::format("[Tornvale] Body {} model {} failed: {}; using the mangnyang stand-in",
                  entity.CodeName.empty() ? std::to_string(entity.Spawn.RefId) : entity.CodeName,
                  model, error));
  return BodyModel::LoadBody(models_, StandIn, error, entity.UniqueId());
}

void EntityBodies::Make(EntityRecord& entity, const BodyChoice::Look& look) {
  const bool isNew = !entity.Body;
  entity.Body = Load(entity, look.Model);
  if (!entity.Body) return;
  BodyModel& body = *entity.Body;
  body.OwnedByRegistry = true;
  body.IsPlayerBody = entity.Kind() == net::EntityKind::Character;
  body.Root().SetParent(Home.Get(), engine::Object::Keep::LocalValues);
  body.Root().SetLocalScale(look.Scale);
  entity.AddedYaw = look.Yaw;
  entity.PlateHeight = PlateHeightOf(entity, FindObject(models_, entity.Spawn.RefId), look.Scale.y);
  if (isNew) {
    body.SetAlpha(0);
    body.FadeTo(1);
  }
  Place(entity);
  if (OnBody) OnBody(entity);
  body.SetShown(!entity.Hidden());
  body.PlayClipWithFade(entity.Dead ? ClipId::Death : MotionOf(entity), 0);
  // Who lay there already doesn't fall once more.
  if (auto* playing = body.Poser() ? body.Poser()->Clips.Current() : nullptr;
      playing && entity.Dead)
    playing->Time = playing->Clip->Length();
}

void EntityBodies::Step(double now, float) {
  if (!waiting_.empty()) {
    std::vector<Waiting> ready;
    std::erase_if(waiting_, [&](Waiting& one) {
      if (!AreReady(one.Models)) return false;
      ready.push_back(std::move(one));
      return true;
    });
    for (const Waiting& one : ready)
      if (EntityRecord* entity = scope_.Entities.Find(one.UniqueId)) Make(*entity, one.Look);
  }
  std::erase_if(fading_,
                [&](const FadingBody& one) { return now >= one.End || one.Body->Alpha() <= 0; });
  scope_.Entities.Each([&](EntityRecord& entity) {
    if (entity.Body && !entity.Dead && now >= entity.ActionUntil)
      PlayMoveAnimation(*entity.Body, entity);
  });
}

void EntityBodies::LateStep(double, float) {
  scope_.Entities.Each([&](EntityRecord& entity) {
    if (entity.Body) Place(entity);
  });
}

void EntityBodies::Place(EntityRecord& entity) const {
  engine::Object& root = entity.Body->Root();
  const engine::Quat turned =
      entity.Lying * RootRotation({entity.Facing.Degrees + entity.AddedYaw});
  // Whoever stands still costs nothing.
  if (root.LocalPosition() != entity.Position) root.SetPosition(entity.Position);
  if (root.LocalRotation() != turned) root.SetRotation(turned);
}

ClipId EntityBodies::MotionOf(const EntityRecord& entity) {
  if (entity.Walking()) return entity.Spawn.Running ? ClipId::Run : ClipId::Walk;
  if (!entity.Spawn.StallTitle.empty()) return ClipId::Stall;
  return entity.Spawn.MotionState == SeatedMotion ? ClipId::Seated : ClipId::Idle;
}

void EntityBodies::PlayMoveAnimation(BodyModel& body, const EntityRecord& entity) {
  ClipId motion = MotionOf(entity);
  if (!body.HasClip(motion)) motion = entity.Walking() ? ClipId::Walk : ClipId::Stand;
  if (body.IsPlaying(motion)) return;
  const float fade = motion == ClipId::Walk  ? tuning::WalkFade
                     : motion == ClipId::Run ? tuning::RunFade
                                             : tuning::IdleFade;
  body.PlayClipWithFade(motion, fade);
}

void EntityBodies::FadeOut(std::unique_ptr<BodyModel> body, double now) {
  if (!body) return;
  body->FadeTo(0);
  fading_.push_back({std::move(body), now + tuning::LongestFade});
}

void EntityBodies::Forget(std::uint32_t uniqueId) {
  std::erase_if(waiting_, [&](const Waiting& one) { return one.UniqueId == uniqueId; });
}

}  // namespace world
