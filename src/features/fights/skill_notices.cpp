/*
 * Turns the record of a skill that someone else uses on the own character into a line of text and
 * a turn of the view toward the caster. It needs the world from OnWorld to look both of them up.
 */
#include "features/fights/skill_notices.h"

#include "features/messages/game_messages.h"
#include "features/targets/view_turn.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/buffs.h"
#include "net/session/game_session.h"
#include "world/entities/entity_manager.h"

namespace features {

void SkillNotices::OnSession(net::GameSession& session) {
  heard_ =
      session.On<net::BuffBegan>([this](const net::BuffBegan& told) { OnSkillExecuted(told); });
}

void SkillNotices::OnSkillExecuted(const net::SkillExecutedRecord& record) {
  const world::EntityManager* registry = around_.Entities.Get();
  // Caster 0 names nobody, and what the character casts on itself is no news.
  if (!registry || record.CasterId == 0 || !registry->IsOwn(record.TargetId) ||
      registry->IsOwn(record.CasterId))
    return;
  const world::EntityRecord* caster = registry->Entities.Find(record.CasterId);
  const gamedata::ReferenceData& data = basics_.Data.Data();
  const gamedata::SkillRow* skill = data.SkillById(record.SkillId);
  if (!caster || !skill) return;
  std::string name = caster->Spawn.Name;
  // Creatures without a name of their own go by the name of their kind; without a row for it the
  // name stays empty.
  if (const auto* row = name.empty() ? data.ObjectById(caster->Spawn.RefId) : nullptr)
    name = basics_.Data.LookUpText(row->NameKey);
  view_.Toward(caster->Position);
  basics_.Messages.Tell(basics_.Messages.TextOf(
      "UIIT_MSG_SKILL_EXECUTE", {name, std::string(basics_.Data.LookUpText(skill->NameKey))}));
}

}  // namespace features
