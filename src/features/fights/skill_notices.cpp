#include "features/fights/skill_notices.h"

#include <algorithm>
#include <cmath>

#include "engine/core/engine.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/platform/maths.h"
#include "features/messages/game_messages.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/buffs.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace features {

void SkillNotices::OnSession(net::GameSession& session) {
  heard_ =
      session.On<net::BuffBegan>([this](const net::BuffBegan& told) { OnSkillExecuted(told); });
}

void SkillNotices::OnSkillExecuted(const net::SkillExecutedRecord& record) {
  const world::EntityManager* registry = around_.Entities.Get();
  if (!registry || record.CasterId == 0 || !registry->IsOwn(record.TargetId) ||
      registry->IsOwn(record.CasterId))
    return;
  const world::EntityRecord* caster = registry->Entities.Find(record.CasterId);
  const gamedata::ReferenceData& data = basics_.Data.Data();
  const gamedata::SkillRow* skill = data.SkillById(record.SkillId);
  if (!caster || !skill) return;
  std::string name = caster->Spawn.Name;
  if (const auto* row = name.empty() ? data.ObjectById(caster->Spawn.RefId) : nullptr)
    name = basics_.Data.LookUpText(row->NameKey);
  TurnTowardEntity(record.CasterId);
  basics_.Messages.Tell(basics_.Messages.TextOf(
      "UIIT_MSG_SKILL_EXECUTE", {name, std::string(basics_.Data.LookUpText(skill->NameKey))}));
}

void SkillNotices::TurnTowardEntity(std::uint32_t uniqueId) {
  constexpr float Pitch = 15;
  const world::PlayerController* player = around_.Player.Get();
  const world::EntityRecord* entity = around_.Entities->Entities.Find(uniqueId);
  if (!player || !entity || player->Camera.Resting) return;
  const engine::Vec3 way = entity->Position - player->Position;
  if (std::hypot(way.x, way.z) < 0.001f) return;
  const world::OrbitCamera& view = player->Camera;
  turn_ = {now_, view.Yaw, view.Pitch, engine::AngleBetween(view.Yaw, world::Yaw::Of(way).Degrees),
           Pitch - view.Pitch};
}

// One that pulls the joystick isn't on it.
bool SkillNotices::HoldsView() const {
  const engine::Input& input = basics_.Engine.Inputs();
  const engine::GuiSystem& interface = basics_.Engine.Interface();
  const auto onWorld = std::ranges::count_if(input.Touches(), [&](const engine::Touch& touch) {
    return !interface.WentDownOnClaim(touch.Finger);
  });
  constexpr std::size_t Right = 1;
  return onWorld > (around_.Player->Controls.Joystick.Held() ? 1 : 0) ||
         input.Pointer().Held[Right];
}

void SkillNotices::Tick(double now) {
  constexpr double Length = 5.0 / 6;
  now_ = now;
  if (!turn_ || !around_.Player) return;
  if (HoldsView()) return turn_.reset();
  const auto part = static_cast<float>(std::min((now - turn_->Began) / Length, 1.0));
  world::OrbitCamera& view = around_.Player->Camera;
  view.Yaw = engine::WrapAngle(turn_->Yaw + turn_->YawChange * part);
  view.Pitch = turn_->Pitch + turn_->PitchChange * part;
  if (part >= 1) turn_.reset();
}

}  // namespace features
