/*
 * Answers a session's requests about targets on the spot: each handler raises, on the same
 * session, the event that tells the outcome. Selecting is the only one that looks anything up, in
 * the registry of the current surroundings.
 */
#include "features/targets/offline_answers.h"

#include "net/session/game_session.h"
#include "rules/things.h"
#include "world/entities/entity_manager.h"

namespace features {

void TargetAnswers::OnSession(net::GameSession& session) {
  session.Answer<net::SelectEntity>(
      [this, &session](const net::SelectEntity& wish) { Select(session, wish.UniqueId); });
  session.Answer<net::EndTalk>(
      [&session](const net::EndTalk&) { session.Raise(net::NpcTalkEnded{}); });
  // Staged players have chosen nobody.
  session.Answer<net::AssistTarget>(
      [&session](const net::AssistTarget&) { session.Raise(net::AssistAnswered{}); });
}

void TargetAnswers::Select(net::GameSession& session, std::uint32_t id) const {
  const world::EntityManager* registry = around_.Entities.Get();
  // Without a registry the entity counts as not found, so the request still gets its answer, a
  // refused one.
  const world::EntityRecord* one = registry ? registry->Entities.Find(id) : nullptr;
  net::NpcSelectAnswered answer;
  if (one) {
    answer.UniqueId = id;
    answer.Kind = one->Kind();
    answer.Hp = one->Hp;
    answer.MaxHp = one->MaxHp;
    if (!answer.Fights()) Describe(one->Spawn.RefId, answer);
  } else {
    answer.Result = net::Result::Refused(rules::ItemGone);
  }
  session.Raise(answer);
}

}  // namespace features
