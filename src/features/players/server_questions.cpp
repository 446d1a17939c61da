/*
 * Puts the server's questions to the player and sends his answers back. OnSession subscribes to
 * the session's messages, and each handler asks through questions_ or shows something. A guild
 * recall is kept in recall_ from the question until it ends, because the countdown takes its
 * length from there.
 */
#include "features/players/server_questions.h"

#include <chrono>

#include "engine/core/clock.h"
#include "engine/platform/texts.h"
#include "features/messages/game_messages.h"
#include "features/players/player_questions.h"
#include "hud/game_hud.h"
#include "hud/panels/casting/casting_bar.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"

namespace features {
namespace {

using Kind = net::InvitationKind;

constexpr double InstancePatience = 10, RecallPatience = 180;  // seconds
constexpr std::uint8_t Dead = 2;

}  // namespace

void ServerQuestions::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  // The deadline is fixed when the question arrives, so asking again doesn't lengthen it.
  heard_.push_back(session.On<net::InstanceQuestion>(
      [this](const auto&) { AskEnterInstance(time_.RealTime() + InstancePatience); }));
  heard_.push_back(session.On<net::RecallAsked>(
      [this](const net::RecallAsked& recall) { AnswerGuildRecall(recall); }));
  heard_.push_back(session.On<net::RecallStarted>([this](const auto&) { CountDownRecall(); }));
  heard_.push_back(session.On<net::RecallEnded>([this](const auto&) { EndRecall(); }));
  heard_.push_back(session.On<net::RecallFailed>([this](const net::RecallFailed& failed) {
    messages_.ShowGameMessage(failed.Category, failed.Code);
  }));
}

void ServerQuestions::AskEnterInstance(double deadline) {
  const double left = deadline - time_.RealTime();
  if (left <= 0) return;
  questions_.Ask(Kind::Instance,
                 {{messages_.TextOf("UIIT_MSG_QUEST_ENTER_INSTANCE"), {}},
                  [this, deadline](bool enters) {
                    // A refusal goes out even if he is dead. A dead character's yes isn't sent: he
                    // reads why and is asked again with the time left. With a deadline of 110, a
                    // yes at 104 brings the question back for 6 seconds, and from 110 on it isn't
                    // asked.
                    if (!enters || session_->OwnCharacter().LifeState != Dead)
                      return void(session_->Send(net::AnswerInstance{enters}));
                    messages_.AddSystemLogLine(messages_.TextOf("UIIT_MSG_QUEST_INS_DEATH"));
                    AskEnterInstance(deadline);
                  },
                  left});
}

void ServerQuestions::AnswerGuildRecall(const net::GuildRecallRecord& recall) {
  recall_ = recall;
  // The text has a backslash and an n where a line should break.
  std::string text =
      engine::ReplaceAll(messages_.TextOf("UIIT_MSG_GUILD_RECALL_ANSWER"), "\\n", "\n");
  questions_.Ask(Kind::Recall, {{std::move(text), {}},
                                [this, recall](bool accepts) {
                                  // Answers with the captured record, even if recall_ has been
                                  // replaced or reset since.
                                  session_->Send(net::AnswerRecall{recall, accepts});
                                },
                                RecallPatience,
                                messages_.TextOf("UIIT_STT_AGREEMENT_BOX")});
}

void ServerQuestions::CountDownRecall() const {
  // Without a known recall there is no length to count down, and without a casting bar nowhere to
  // show it.
  if (recall_ && hud_ && hud_->Casting)
    hud_->Casting->Show(this, messages_.TextOf("UIIT_MSG_GUILD_RECALL_MESSAGE"),
                        std::chrono::seconds(recall_->Seconds));
}

void ServerQuestions::EndRecall() {
  // The recall may end while the question is still open or while the bar is running, so both are
  // cleared.
  questions_.CallOff(Kind::Recall);
  if (hud_ && hud_->Casting) hud_->Casting->End(this);
  recall_.reset();
}

}  // namespace features
