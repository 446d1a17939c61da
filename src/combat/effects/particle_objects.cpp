/*
 * Lets a set of effects burst several times over the place where a body stood. ShowParticleObject
 * puts an empty body there and queues it, and Show lets off the bursts that are due by game time.
 * A queued entry owns its holder, so removing the entry also takes away what still hangs on it.
 */
#include "combat/effects/particle_objects.h"

#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/object.h"
#include "engine/log/app_log.h"
#include "render/effects/effect_player.h"
#include "world/body/body_model.h"
#include "world/entities/entity_scope.h"

namespace combat {

ParticleObjects::ParticleObjects(const EffectServices& services, SkillShows& shows,
                                 const RowPlayer& rows)
    : services_(services), shows_(shows), rows_(rows) {}
ParticleObjects::~ParticleObjects() = default;

bool ParticleObjects::ShowParticleObject(const world::BodyModel* user, std::string_view effectSet) {
  if (effectSet.empty() || !services_.Scope.IsSeen()) return false;
  const auto tell = [&](std::string_view what) {
    engine::LogGame(fmt::format("PARTICLEOBJ {}{}", effectSet, what));
  };
  // The count of rows is also the count of bursts: a set of 3 rows bursts 3 times, and each burst
  // goes through all 3 rows.
  const auto bursts = static_cast<int>(shows_.Table().EffectSetRows(effectSet).size());
  if (!user || bursts < 1) {
    tell(user ? ": no skilleffectset rows, nothing shows" : ": the user is not in sight");
    return false;
  }
  // The bursts get a body of their own, so they stay at this place when the user walks on.
  auto holder =
      world::BodyModel::NewEmptyBody(services_.Models, fmt::format("ParticleObj {}", effectSet));
  const engine::Vec3 at = user->Root().Position();
  holder->Root().SetPosition(at);
  holder->Root().SetRotation(user->Root().Rotation());
  tell(fmt::format(" at ({:.1f}, {:.1f}, {:.1f}): {} bursts", at.x, at.y, at.z, bursts));
  burning_.push_back({.Holder = std::move(holder),
                      .Set = std::string(effectSet),
                      .Bursts = bursts,
                      .Since = services_.Time.Time()});
  return true;
}

void ParticleObjects::Burst(const Burning& one) const {
  constexpr engine::Vec3 Above{0, 8, 0};
  engine::Object& holder = one.Holder->Root();
  const engine::Vec3 at = holder.Position();
  // Raised only while the rows start. Without the way back below, each burst would begin 8 higher
  // than the one before.
  holder.SetPosition(at + Above);
  for (const SkillEffectSetRow& row : shows_.Table().EffectSetRows(one.Set))
    rows_.Play(row, {.Acting = *one.Holder});
  holder.SetPosition(at);
}

void ParticleObjects::Show(double now, float) {
  constexpr double Between = 2;  // seconds
  std::erase_if(burning_, [&](Burning& one) {
    // Bursts are due 0, 2, 4 and so on seconds after Since. One call lets off at most one per
    // entry, so after a long gap the late ones follow in the next calls.
    if (one.Shown < one.Bursts && now >= one.Since + Between * one.Shown) {
      ++one.Shown;
      Burst(one);
    }
    // What still plays on it would go with it.
    return one.Shown == one.Bursts && !one.Holder->Root().FindInChildren<render::EffectPlayer>();
  });
}

void ParticleObjects::Forget(std::uint32_t uniqueId) {
  if (services_.Scope.IsOwn(uniqueId)) burning_.clear();  // the place was left
}

}  // namespace combat
