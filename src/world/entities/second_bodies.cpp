#include "world/entities/second_bodies.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/text_table_reader.h"
#include "world/body/model_store.h"
#include "world/entities/body_resizes.h"
#include "world/entities/entity_tuning.h"
#include "world/entities/worn_look.h"

namespace world {

namespace {

// The one small monster whose mount is made for larger ones.
float RideScale(std::string_view codeName) {
  return codeName.starts_with("MOB_OA_URUCHI") ? 0.6f : 1;
}

float SaddleHeight(const BodyModel& ride) {
  const engine::Object* saddle = ride.FindBone("saddle");
  return saddle ? std::max(0.0f, saddle->Position().y - ride.Root().Position().y) : 0;
}

}  // namespace

void SecondBodies::ReadTable() {
  const gamedata::GameSnapshot* data = models_.Data();
  if (std::exchange(tableOf_, data) == data) return;
  ways_.clear();
  auto file =
      data && data->Media ? data->Media->TryOpenFile("resinfo/resourceinfo.txt") : std::nullopt;
  if (!file) return;
  enum Column : int { Key = 1, Seat = 3, Model = 4 };
  gamedata::TextTableReader table(std::move(*file));
  while (table.Next())
    if (const std::string_view model = table.TextField(Model); !model.empty())
      ways_.try_emplace(std::string(table.TextField(Key)),
                        Way{std::string(model), table.TextField(Seat) == "RT_FIXED"});
}

void SecondBodies::BodyCame(Figure& figure) {
  ReadTable();
  if (figure.Kind() != net::EntityKind::Monster) return;
  rides_.erase(figure.UniqueId());
  const gamedata::ObjectRow* row = FindObject(models_, figure.Spawn.RefId);
  const auto way = row ? ways_.find(row->ResourceKey) : ways_.end();
  if (way != ways_.end() && !figure.Dead) rides_[figure.UniqueId()].How = way->second;
}

void SecondBodies::MountRide(EntityRecord& rider, Ride& ride) const {
  std::string error;
  ride.Body = BodyModel::LoadBody(models_, ride.How.Model, error, rider.UniqueId());
  ride.Failed = !ride.Body;
  if (ride.Failed) return engine::LogGame(fmt::format("Ride {} failed: {}", ride.How.Model, error));
  const float scale = RideScale(rider.CodeName);
  ride.Body->Root().SetParent(rider.Body->Root().Parent(), engine::Object::Keep::LocalValues);
  ride.Natural = ride.Body->Root().LocalScale() * scale;
  ride.Body->Root().SetLocalScale(ride.Natural);
  rider.Body->Root().SetLocalScale(rider.Body->Root().LocalScale() * scale);
  ride.Body->PlayClip(ClipId::Stand);
  // Of a seated one less is seen above the saddle.
  rider.PlateHeight =
      std::clamp(SaddleHeight(*ride.Body) + (1 - tuning::LegsInSaddle) * rider.PlateHeight,
                 tuning::LeastPlateHeight, tuning::MostPlateHeight);
}

void SecondBodies::Show(double, float) {
  for (auto next = rides_.begin(); next != rides_.end();) {
    const auto entry = next++;
    EntityRecord* rider = scope_.Entities.Find(entry->first);
    Ride& ride = entry->second;
    if (!rider || rider->Dead || ride.Failed) {
      rides_.erase(entry);
      continue;
    }
    if (!ride.Body && rider->Body && models_.IsReady(ride.How.Model)) MountRide(*rider, ride);
    if (!ride.Body) continue;
    using enum Posture::Gait;
    const auto gait = rider->GaitNow();
    ride.Body->PlayClip(gait == Runs ? ClipId::Run : gait == Walks ? ClipId::Walk : ClipId::Stand);
  }
}

void SecondBodies::LateShow(double, float) {
  for (auto& [id, ride] : rides_) {
    const EntityRecord* rider = scope_.Entities.Find(id);
    if (!ride.Body || !rider || !rider->Body) continue;
    engine::Object& above = rider->Body->Root();
    engine::Object& below = ride.Body->Root();
    below.SetLocalScale(ride.Natural * sizes_.SizeOf(id));
    below.SetPosition(rider->Position);
    below.SetRotation(RootRotation({rider->Facing.Degrees + rider->AddedYaw}));
    ride.Body->SetSight(BodyModel::Sight::Scene, rider->Body->Alpha());
    rider->Body->Companion = *ride.Body;
    const engine::Object* saddle = ride.How.Fixed ? ride.Body->FindBone("saddle") : nullptr;
    if (!saddle) continue;
    above.SetPosition(saddle->Position());
    above.SetRotation(saddle->Rotation());
  }
}

}  // namespace world
