/*
 * Casts skills that are aimed at a place, and puts the dash skill into its quick slot once for
 * each character. PickGroundSkillPoint takes a given point or one from the stick or the facing,
 * follows the walk there from the feet, and sends where it ends. Tick looks about once a second
 * until the character's data and a dash skill are there.
 */
#include "features/fights/ground_skills.h"

#include <fmt/format.h>

#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/preferences/preferences.h"
#include "features/own/own_character.h"
#include "features/slots/quick_slots.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/hud_kit.h"
#include "net/records/actions.h"
#include "net/records/quick_slots.h"
#include "net/session/game_session.h"
#include "rules/skill_use.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

using engine::Vec2;
using engine::Vec3;

namespace {

constexpr float ShortestDash = 8;  // less far it isn't worth its mana

}  // namespace

// False only for skills that aren't cast on a place, which the caller then casts itself. Each
// other way out is true, even without a world, reach or room.
bool GroundSkills::PickGroundSkillPoint(const gamedata::SkillRow& skill, const Vec3* meant) const {
  if (!rules::IsCastOnPlace(skill)) return false;
  if (!around_.Player || !around_.World) return true;
  const auto reach = static_cast<float>(skill.Reach);
  if (reach <= 0) {
    engine::LogGame(fmt::format("GROUNDSKILL {}: no point (no tele distance)", skill.CodeName));
    return true;
  }
  const Vec3 feet = around_.Player->Position;
  const Aim aim = meant ? Aim{*meant, "target"} : ChooseTeleportPoint(reach);
  // The walk may end short of the aim, so the distance is checked on its end: a dash stopped after
  // 5 units is refused, however far its reach.
  const Vec3 point = around_.World->TraceWalk(feet, aim.Point).End;
  if (rules::LeadsThere(skill) && glm::distance(feet, point) < ShortestDash) {
    basics_.Kit.AddSystemLogLine(basics_.Kit.Skin().Text("TVM_SKILLERR_NO_WAY"), 0);
    return true;
  }
  const net::Place place = around_.World->ToRegion(point);
  engine::LogGame(
      fmt::format("GROUNDSKILL {} ({}) by {}: region 0x{:04X} {:.1f} {:.1f} {:.1f}, {:.0f} units "
                  "from the feet (skill reach {:.0f})",
                  skill.CodeName, skill.Id, aim.How, place.Region, place.X, place.Y, place.Z,
                  glm::distance(feet, point), reach));
  basics_.Own.Session().Send(net::CastSkillAt{skill.Id, place});
  return true;
}

GroundSkills::Aim GroundSkills::ChooseTeleportPoint(float reach) const {
  const world::PlayerController& player = *around_.Player;
  const Vec2 stick = player.Controls.Joystick.Vector();
  // A stick at rest has no direction; atan2 would give 0 and send him where the camera looks, not
  // where he faces.
  const bool pulled = glm::length(stick) > 1e-5f;
  const world::Yaw way =
      pulled ? world::Yaw{player.Camera.Yaw + glm::degrees(std::atan2(stick.x, stick.y))}
             : player.Facing;
  return {player.Position + way.Direction() * reach, pulled ? "stick" : "facing"};
}

// The own character must be there, which PlaceDashSkillOnce checks first. The highest level wins.
const gamedata::SkillRow* GroundSkills::FindDashSkill() const {
  constexpr std::string_view Family = "SKILL_CH_LIGHTNING_GYEONGGONG";
  const gamedata::SkillRow* best = nullptr;
  for (const std::uint32_t id : basics_.Own.OwnCharacter()->Skills) {
    const gamedata::SkillRow* skill = basics_.Data.Data().SkillById(id);
    if (skill && skill->GroundTarget && skill->CodeName.starts_with(Family) &&
        (!best || skill->Level > best->Level))
      best = skill;
  }
  return best;
}

void GroundSkills::Tick(double now) {
  if (now < looksAgain_) return;
  looksAgain_ = now + 1;
  if (around_.Player) PlaceDashSkillOnce();
}

void GroundSkills::PlaceDashSkillOnce() {
  const net::OwnCharacterState* own = basics_.Own.OwnCharacter();
  if (!own || own->Name.empty()) return;
  engine::Preferences& stored = basics_.Engine.Stored();
  const std::string key = "tornvale.dashslot." + own->Name;
  if (stored.Number(key) != 0) return;
  if (net::RecordOf(own->QuickSlots, net::DashSlot).Kind == 0) {
    const gamedata::SkillRow* dash = FindDashSkill();
    // Nothing is stored yet, so the search goes on until he has learned one.
    if (!dash) return;
    slots_.PutIntoQuickSlot(net::DashSlot, static_cast<std::uint8_t>(net::QuickSlotKind::Skill),
                            dash->Id);
  }
  // Also stored when the slot was already taken. From then on it is left alone, even if the player
  // empties it.
  stored.SetNumber(key, 1);
  stored.Save();
}

}  // namespace features
