/*
 * Puts a model or an effect into the scene for skill objects that spawn, and takes it away when
 * they are forgotten. SkillObjectCame looks up the skill's look, creates a placed scene object and
 * lets Make fill it. Spawns that come while the scope isn't seen wait in unseen_ until
 * SightChanged sends them through SkillObjectCame again.
 */
#include "combat/effects/skill_object_show.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/object.h"
#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "gamedata/tables/skill_row.h"
#include "render/effects/effect_player.h"
#include "world/body/body_model.h"
#include "world/entities/directions.h"
#include "world/entities/entity_scope.h"

namespace combat {

using engine::Object;
using render::EffectPlayer;

SkillObjectShow::SkillObjectShow(const EffectServices& services, SkillShows& shows)
    : services_(services), shows_(shows) {}
// Defined here, where BodyModel is a complete type, as the unique_ptr in Shown needs that to
// delete it.
SkillObjectShow::~SkillObjectShow() = default;

void SkillObjectShow::SkillObjectCame(const net::SpawnRecord& spawn) {
  // Clears both lists of this id first, so that a repeated spawn replaces the old one instead of
  // standing beside it.
  Forget(spawn.UniqueId);
  if (!services_.Scope.IsSeen()) return unseen_.push_back(spawn);
  const gamedata::SkillRow* skill = shows_.Skill(spawn.SkillId);
  const auto at = services_.Scope.RegionToWorld(spawn.Position);
  if (!skill || !at) return;
  const SkillLookRow* look = shows_.LookOf(*skill);
  if (look && look->Look == "hide") return;
  const auto tell = [&](std::string_view what) {
    engine::LogGame(fmt::format("SKILLOBJECT {} skill {} ({}){}", spawn.UniqueId, skill->Id,
                                skill->CodeName, what));
  };
  if (!look || look->GroundKind == 0) return tell(": no ground look in skilleffect column 23");
  Object& object = services_.Models.Objects().Create(
      fmt::format("skill object {} {}", spawn.UniqueId, skill->CodeName));
  object.SetPosition(*at);
  object.SetRotation(world::RootRotation(world::Heading::FromUnits(spawn.Angle).ToYaw()));
  Shown shown{.UniqueId = spawn.UniqueId, .Object = object};
  // An object that stayed empty is destroyed and doesn't get into shown_.
  if (!Make(shown, *look)) {
    object.Destroy();
    return tell(fmt::format(": {} could not be made", look->GroundLook));
  }
  shown_.push_back(std::move(shown));
  tell(fmt::format(" at ({:.1f}, {:.1f}, {:.1f}): {}", at->x, at->y, at->z, look->GroundLook));
}

bool SkillObjectShow::Make(Shown& shown, const SkillLookRow& look) const {
  constexpr std::int32_t Model = 1;
  // Kind 0 has been turned away by the caller, so what isn't a model is played as an effect.
  // Shown.Model then stays null, by which Forget tells the two apart.
  if (look.GroundKind != Model)
    return EffectPlayer::PlayEffect(services_.Effects, look.GroundLook, *shown.Object) != nullptr;
  std::string error;
  shown.Model =
      world::BodyModel::LoadBody(services_.Models, "res/" + std::string(look.GroundLook), error);
  if (!shown.Model) return false;
  shown.Model->Root().SetParent(shown.Object.Get(), Object::Keep::LocalValues);
  return true;
}

void SkillObjectShow::SightChanged(bool seen) {
  if (!seen) return;
  // The list is emptied before the loop, because SkillObjectCame changes unseen_ itself, through
  // Forget and by adding to it.
  for (const net::SpawnRecord& spawn : std::exchange(unseen_, {})) SkillObjectCame(spawn);
}

// Its effect plays to the end of its run.
void SkillObjectShow::Forget(std::uint32_t uniqueId) {
  std::erase_if(unseen_, [uniqueId](const auto& one) { return one.UniqueId == uniqueId; });
  std::erase_if(shown_, [this, uniqueId](const Shown& shown) {
    if (shown.UniqueId != uniqueId) return false;
    // The scene object may be gone already; then just the entry is dropped.
    if (!shown.Object) return true;
    auto* effect = shown.Object->FindInChildren<EffectPlayer>();
    // A seen effect is told to run out and is taken off its parent before that is destroyed, so it
    // isn't destroyed along with it. Models, and effects nobody sees, go at once.
    if (effect && !shown.Model && services_.Scope.IsSeen()) {
      effect->MakeEffectOneShot();
      effect->Owner().SetParent(nullptr);
    }
    shown.Object->Destroy();
    return true;
  });
}

}  // namespace combat
