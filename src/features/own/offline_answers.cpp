/*
 * Plays the server's part for what the own character wants for himself: OnSession registers
 * handlers for his wishes, and these raise on the same session the records that a server would
 * have sent. Growth is decided by the rules' PlanAnswer, while steps are confirmed from the
 * position that the local player already has. session_ must be set before AnswerGrowth and
 * AnswerSteps run, as both register through it. Until OnWorld has brought a Player, wishes to
 * walk, stop or sit stay unanswered.
 */
#include "features/own/offline_answers.h"

#include "features/own/own_character.h"
#include "net/records/actions.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/records/item_moves.h"
#include "net/records/movement.h"
#include "net/session/game_session.h"
#include "rules/berserk.h"
#include "rules/learning.h"
#include "rules/tables.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

using Change = net::EntityStateChanged::Change;
using Value = net::OwnValue::Which;

void OwnAnswers::OnSession(net::GameSession& session) {
  session_ = &session;
  AnswerGrowth();
  AnswerSteps();
  session.Answer<net::Berserk>([this](const net::Berserk&) { GoBerserk(); });
  session.Answer<net::CancelBuff>(
      [&session](const net::CancelBuff& wish) { session.Raise(net::BuffEnded{{wish.Token}}); });
  session.Answer<net::TogglePremium>([&session](const net::TogglePremium& wish) {
    session.Raise(net::PremiumToggled{wish.Category, 0, wish.State});
  });
}

void OwnAnswers::AnswerGrowth() {
  session_->Answer<net::RaiseStat>([this](const net::RaiseStat& wish) { Raise(wish); });
  session_->Answer<net::LearnSkill>([this](const net::LearnSkill& wish) { Learn(wish); });
  session_->Answer<net::RaiseMastery>([this](const net::RaiseMastery& wish) { Learn(wish); });
  session_->Answer<net::WithdrawSkill>([this](const net::WithdrawSkill& wish) { TakeBack(wish); });
  session_->Answer<net::WithdrawMastery>(
      [this](const net::WithdrawMastery& wish) { TakeBack(wish); });
}

void OwnAnswers::Raise(const net::RaiseStat& wish) {
  // Copied by value, so the sum doesn't depend on what raising does to the session's state. The
  // zero check keeps points - 1 from going below 0.
  const std::uint16_t points = session_->OwnCharacter().StatPoints;
  if (points == 0) return;
  session_->Raise(net::OwnValue{Value::StatPoints, points - 1});
  if (!own_.Stats()) return;
  // The whole record is raised, not just the changed stat. OwnCharacterSource hears it and stores
  // it, so the next raise counts on from there.
  net::OwnStats stats{*own_.Stats()};
  ++(wish.Stat == net::RaisedStat::Strength ? stats.Strength : stats.Intelligence);
  session_->Raise(stats);
}

// Serves skills and masteries alike; the type of the wish picks the PlanAnswer. The points go down
// before the answer is told: with 50 points and a price of 12, OwnValue 38 comes first, then the
// message. A plan without a price raises its message alone.
template <class Wish>
void OwnAnswers::Learn(const Wish& wish) {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const auto answer = rules::PlanAnswer(own, tables_, wish);
  if (answer.Points > 0)
    session_->Raise(net::OwnValue{Value::SkillPoints, own.SkillPoints - answer.Points});
  session_->Raise(answer.Message);
}

// Pays and refunds only if the plan succeeded: one potion goes from its slot, gold falls by
// back.Gold and skill points rise by back.Points. The message is raised either way, so a refusal
// reaches the player too.
template <class Wish>
void OwnAnswers::TakeBack(const Wish& wish) {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const auto back = rules::PlanAnswer(own, tables_, wish);
  if (back.Message.Result.Done()) {
    session_->Raise(
        net::ItemMoved{{.Kind = net::MoveKind::Gone, .Source = back.PotionSlot, .Count = 1}});
    session_->Raise(net::OwnValue{Value::Gold, static_cast<std::int64_t>(own.Gold - back.Gold)});
    session_->Raise(net::OwnValue{Value::SkillPoints, own.SkillPoints + back.Points});
  }
  session_->Raise(back.Message);
}

void OwnAnswers::GoBerserk() {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  if (own.BerserkGauge < rules::FullGauge) return;
  // The id is captured by value, so the delayed call ends the state for the same id that began it.
  // OwnEvents takes the Visibility value 1 as berserk and 0 as its end.
  const auto show = [this, id = own.UniqueId](bool rages) {
    session_->Raise(net::EntityStateChanged{id, Change::Visibility, rages});
  };
  session_->Raise(net::OwnValue{Value::BerserkGauge, 0});
  show(true);
  session_->After(rules::BerserkLength, [show] { show(false); });
}

// Nobody knows better where he is, so that he is never corrected.
void OwnAnswers::AnswerSteps() {
  // These helpers are locals, gone before the first wish comes, so the handlers below capture them
  // by value. Place and id are looked up when a wish is answered, not when the handler is
  // registered.
  const auto place = [this] { return around_.World->ToRegion(around_.Player->Position); };
  const auto ownId = [this] { return session_->OwnCharacter().UniqueId; };
  const auto tellMotion = [this, ownId](std::uint8_t motion) {
    session_->Raise(net::EntityStateChanged{ownId(), Change::Motion, motion});
  };
  // The legs are the id of whoever stops: the character himself or, for RideStop, his mount.
  const auto stand = [this, place](std::uint32_t legs, std::uint16_t angle) {
    if (around_.Player) session_->Raise(net::EntityStopped{{legs, place(), angle}});
  };
  session_->Answer<net::Walk>([this, ownId](const net::Walk& way) { Walk(ownId(), way); });
  session_->Answer<net::Turn>([this, ownId](const net::Turn& turn) {
    session_->Raise(net::EntityTurned{ownId(), turn.Angle});
  });
  session_->Answer<net::Stop>(
      [ownId, stand](const net::Stop& stop) { stand(ownId(), stop.Angle); });
  session_->Answer<net::RideWalk>([this](const net::RideWalk& on) { Walk(on.RideId, on.Way); });
  session_->Answer<net::RideTurn>([this](const net::RideTurn& turn) {
    session_->Raise(net::EntityTurned{turn.RideId, turn.Angle});
  });
  session_->Answer<net::RideStop>(
      [stand](const net::RideStop& stop) { stand(stop.RideId, stop.Angle); });
  session_->Answer<net::SetWalkMode>([tellMotion](const net::SetWalkMode& wish) {
    tellMotion(static_cast<std::uint8_t>(wish.Mode));
  });
  // The wish doesn't say which of the two is meant, so the player's present posture decides:
  // sitting gives 0, otherwise 4.
  session_->Answer<net::SitOrStand>([this, tellMotion](const net::SitOrStand&) {
    constexpr std::uint8_t Stands = 0, Sits = 4;
    if (around_.Player) tellMotion(around_.Player->Posture.Sits() ? Stands : Sits);
  });
  session_->Answer<net::Gesture>([this, ownId](const net::Gesture& wish) {
    session_->Raise(net::EntityGesture{ownId(), wish.Action});
  });
}

void OwnAnswers::Walk(std::uint32_t legs, const net::Walk& way) {
  if (!around_.Player) return;
  net::EntityMoved moved;
  moved.UniqueId = legs;
  moved.Destination = way.Destination;
  // Without a destination he keeps moving along Angle; with one he stops there.
  moved.KeepsMoving = !way.Destination;
  moved.Angle = way.Angle;
  moved.Source = net::SourcePlace{around_.World->ToRegion(around_.Player->Position)};
  session_->Raise(moved);
}

}  // namespace features
