/*
 * Keeps the open questions of other players, one for each kind of answer, and shows each in a box.
 * An invitation comes in through Hear, gets its words from the function set with On, and goes to
 * Ask; the player's answer leaves through Send. Entries in asked_ are filed under
 * AnsweredAs(kind), since two kinds can share an answer, and the box key is made from the same
 * value. An entry and its box have to go together, whichever way the question ends.
 */
#include "features/players/player_questions.h"

#include <utility>

#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "hud/game_hud.h"
#include "net/session/game_session.h"

namespace features {

PlayerQuestions::PlayerQuestions(hud::HudKit& kit, GameMessages& messages,
                                 const PeopleInView& people)
    : kit_(kit), messages_(messages), people_(people) {}

// A second call for the same kind replaces the words set before.
void PlayerQuestions::On(Kind kind,
                         std::function<std::optional<Words>(const net::Invited&)> words) {
  words_[kind] = std::move(words);
}

void PlayerQuestions::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::Invited>([this](const net::Invited& invited) { Hear(invited); }));
  heard_.push_back(session.On<net::InvitationVoid>(
      [this](const net::InvitationVoid& question) { CallOff(question.Kind); }));
  // Nobody is left who could hear an answer. A gate only changes the state.
  const auto end = [this](const auto&) { OnOtherCharacter(); };
  heard_.push_back(session.On<net::SessionLost>(end));
  heard_.push_back(session.On<net::SessionRestarted>(end));
}

void PlayerQuestions::OnOtherCharacter() {
  // The map is emptied before the first box is closed, so nothing that closing sets off can change
  // it during the loop.
  for (const auto& [kind, question] : std::exchange(asked_, {}))
    kit_.Questions.CloseBoxByKey(KeyOf(kind));
}

void PlayerQuestions::Ask(Kind kind, Question question) {
  CallOff(kind);
  if (hud_ && question.TakesOver) hud_->CloseOpenWindows();
  // From here on `kind` is the one that files the question, and `is` keeps the one that was really
  // asked.
  const Kind is = std::exchange(kind, net::AnsweredAs(kind));
  // The entry goes before the action runs, so that the action may ask a question of the same kind
  // and not have it erased afterwards.
  const auto answer = [this, kind, act = std::move(question.Answer)](bool accepts) {
    asked_.erase(kind);
    act(accepts);
  };
  asked_[kind] = {.Until = now_ + question.Seconds, .Answer = answer, .Is = is};
  kit_.Questions.Ask(
      {.Title = std::move(question.Title),
       .Text = std::move(question.Text),
       .Note = std::move(question.Note),
       .Answers = kit_.Questions.YesNo([answer] { answer(true); }, [answer] { answer(false); }),
       .Key = KeyOf(kind),
       .SecondsLeft = question.Seconds,
       .Unexpected = true});
}

std::uint32_t PlayerQuestions::AskerOf(Kind kind) const {
  const auto open = asked_.find(net::AnsweredAs(kind));
  // Two kinds can share an entry, so finding one isn't enough: the question in it must be of the
  // kind asked for.
  return open != asked_.end() && open->second.Is == kind ? open->second.Asker : 0;
}

void PlayerQuestions::Accept(Kind kind) {
  const auto open = asked_.find(net::AnsweredAs(kind));
  if (open == asked_.end() || open->second.Is != kind) return;
  // A copy, because the answer erases the entry that holds the original.
  const auto answer = open->second.Answer;
  kit_.Questions.CloseBoxByKey(KeyOf(net::AnsweredAs(kind)));
  answer(true);
}

void PlayerQuestions::CallOff(Kind kind) {
  kind = net::AnsweredAs(kind);
  if (asked_.erase(kind) > 0) kit_.Questions.CloseBoxByKey(KeyOf(kind));
}

// The box itself counts only while somebody sees it.
void PlayerQuestions::Tick(double now) {
  now_ = now;
  // The iterator moves on before the entry is handled, as CallOff erases that entry.
  for (auto next = asked_.begin(); next != asked_.end();) {
    const auto& [kind, question] = *next++;
    if (now >= question.Until)
      CallOff(kind);
    else
      kit_.Questions.SetSecondsLeft(KeyOf(kind), question.Until - now);
  }
}

void PlayerQuestions::Hear(const net::Invited& invited) {
  const Kind kind = invited.Kind;
  CallOff(kind);  // the server takes an answer to the newest question only
  const auto words = words_.find(kind);
  // No words set for this kind and words that decline to ask both end in nullopt, and both are
  // refused below. Only the first is also told in the log.
  const auto asks = words != words_.end() ? words->second(invited) : std::nullopt;
  if (asks) {
    Ask(kind, {*asks, [this, kind](bool accepts) { Send(kind, accepts); }});
    // Ask files the entry anew without an asker, so the asker can be set only after it.
    asked_[net::AnsweredAs(kind)].Asker = invited.AskerId;
    return;
  }
  Send(kind, false);
  if (words != words_.end()) return;
  // Nobody here can accept that yet: whoever waits for an answer has it at once.
  const std::string name = people_.ShownNameOf(invited.AskerId);
  messages_.AddSystemLogLine(
      messages_.TextOf("TVM_INVITATION_DECLINED", {name.empty() ? "???" : name}),
      hud::SystemLogPanel::Message);
}

void PlayerQuestions::Send(Kind kind, bool accepts) {
  switch (kind) {
    case Kind::Guild:
      return void(session_->Send(net::AnswerGuildInvitation{{accepts}}));
    case Kind::Union:
      return void(session_->Send(net::AnswerUnionInvitation{{accepts}}));
    case Kind::Academy:
      return void(session_->Send(net::AnswerAcademyInvitation{{accepts}}));
    default:
      break;
  }
  // Only a refused party invitation carries the code Refused; the other answers sent here carry 0.
  const bool says = !accepts && kind == Kind::Party;
  session_->Send(
      net::AnswerInvitation{accepts, says ? net::AnswerInvitation::Refused : std::uint16_t{0}});
}

}  // namespace features
