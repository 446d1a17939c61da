/*
 * Plays the server's part when the own character is to rise. His own choice, an accepted offer and
 * a scroll all end in `Rise`, which raises the resulting records on the session for the others to
 * hear. `OnSession` has to come first, since `Rise` works on the session it keeps.
 */
#include "features/death/offline_answers.h"

#include <algorithm>

#include "features/items/offline_answers.h"
#include "features/own/offline_journeys.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/own_character.h"
#include "net/records/revival.h"
#include "net/session/game_session.h"
#include "rules/revival.h"
#include "rules/tables.h"

namespace features {

RevivalAnswers::RevivalAnswers(const rules::Tables& tables, OfflineJourneys& journeys,
                               ItemAnswers& things)
    : tables_(tables), journeys_(journeys) {
  things.CallBack = [this] { Rise(rules::RisingByHelp(net::ResurrectionOffered::ByScroll)); };
}

void RevivalAnswers::OnSession(net::GameSession& session) {
  session_ = &session;
  session.Answer<net::ReviveChoice>([this](const net::ReviveChoice& choice) {
    Rise(rules::RisingBy(choice.Choice, session_->OwnCharacter(), tables_));
    // The journey home begins only after the records of his rising are out.
    if (choice.Choice == net::ReviveChoice::AtPoint) journeys_.GoHome();
  });
  session.Answer<net::AnswerResurrection>([this](const net::AnswerResurrection& answer) {
    // Kind 0 is a refusal: he stays dead.
    if (answer.Kind != 0) Rise(rules::RisingByHelp(answer.Kind));
  });
}

void RevivalAnswers::Rise(const rules::Rising& how) const {
  constexpr std::uint8_t Alive = 1;
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // A second answer, or a scroll used on the living, must not cost experience or reset health.
  if (!rules::IsDead(own)) return;
  if (how.Experience > 0) {
    net::ExpChanged change;
    change.Experience = -static_cast<std::int64_t>(how.Experience);
    session_->Raise(change);
  }
  // Whole percents, rounded down but at least 1: 10 percent of 150 is 15, and 10 percent of 5
  // would be 0, which nobody can stand up with.
  const auto part = [&how](std::uint32_t whole) {
    return std::max(1u, whole * static_cast<std::uint32_t>(how.Health) / 100);
  };
  net::EntityStatus status;
  status.UniqueId = own.UniqueId;
  status.Flags = 1 | 2;
  status.Hp = part(own.MaxHp);
  status.Mp = part(own.MaxMp);
  // Health goes out before the change of life, so that it comes first for whoever listens to both.
  session_->Raise(status);
  session_->Raise(
      net::EntityStateChanged{own.UniqueId, net::EntityStateChanged::Change::Life, Alive});
  session_->Raise(net::StateSound{net::StateSound::Service, 0, net::StateSound::Served});
}

}  // namespace features
