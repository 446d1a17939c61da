/*
 * Keeps the friends window supplied, sends the player's own friend requests and puts those of
 * others before him. Requests from the window or the player menu meet in SendFriendRequest, which
 * notes a deadline in asked_ for each one sent; results and failures from the session, or Tick,
 * take them out again. Requests from others go to the shared player questions, and the answer goes
 * back through the session. That queue also decides what a cancellation means, so it has to be
 * kept in step with what was sent.
 */
#include "features/players/own_friends.h"

#include <set>
#include <span>
#include <stdexcept>
#include <utility>

#include "engine/log/app_log.h"
#include "features/chat/chat.h"
#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "hud/game_hud.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "options/options_store.h"

namespace features {

// The callbacks are set before the window is shown. It may ask for its rows before there is a
// session and then gets none; later the span points straight into the session's list, without a
// copy.
OwnFriends::OwnFriends(const Services& services) : services_(services), window_(services.Kit) {
  window_.Friends = [this]() -> std::span<const net::FriendEntry> {
    if (!session_) return {};
    return session_->OwnCharacter().Friends->Friends;
  };
  window_.Add = [this] { AskFriendName(); };
  window_.Delete = [this](const net::FriendEntry& one) { ConfirmFriendDelete(one); };
  window_.Whisper = [this](const std::string& name) { services_.Talks.WhisperTo(name); };
  services_.Kit.Show(window_);
}

void OwnFriends::OnSession(net::GameSession& session) {
  session_ = &session;
  // Requests sent through the earlier session are forgotten, or a cancellation in the new one
  // would be taken for the answer to one of them.
  asked_.clear();
  heard_.clear();
  heard_.push_back(session.On<net::FriendRequested>(
      [this](const net::FriendRequested& asks) { OnFriendRequest(asks); }));
  heard_.push_back(session.On<net::FriendRequestResult>(
      [this](const net::FriendRequestResult& told) { OnFriendRequestRefused(told.Result); }));
  heard_.push_back(session.On<net::FriendMessage>([this](const net::FriendMessage& told) {
    // What AskFriendRequest puts in a box isn't logged as well.
    if (!AskFriendRequest(told))
      services_.Messages.AddSystemLogLine(services_.Messages.TextOf(told.Key, {told.Argument}));
  }));
  const auto refuse = [this](std::uint16_t code) {
    constexpr std::uint8_t Refusals = 19;  // the category of their texts
    services_.Messages.ShowGameMessage(Refusals, code);
  };
  heard_.push_back(session.On<net::FriendFailed>([this, refuse](const net::FriendFailed& failed) {
    // A failure ends a request too. Left in the queue, it would make a later cancellation look
    // like one of his own.
    EndRequest();
    refuse(failed.Code);
  }));
  heard_.push_back(session.On<net::FriendDeleted>([refuse](const net::FriendDeleted& deleted) {
    // Only a failure is told; the window follows the list through OwnChanged below.
    if (!deleted.Result.Done()) refuse(deleted.Result.Code);
  }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.Has(net::OwnPart::Friends)) window_.Changed();
  }));
}

void OwnFriends::OnHud(hud::GameHud& hud) {
  hud.PlayerMenu->AskFriend = [this](std::uint32_t id) {
    // The request needs the real name, while the log line shows the one he sees.
    SendFriendRequest(services_.People.NameOf(id), services_.People.ShownNameOf(id));
  };
}

// Each deadline is the current time plus the same patience, so the front one is the earliest.
// Requests sent at 10 and 20 run until 45 and 55; at 45 only the first goes. The time is kept
// because SendFriendRequest counts from it.
void OwnFriends::Tick(double now) {
  now_ = now;
  while (!asked_.empty() && now >= asked_.front()) asked_.pop_front();
}

// The handlers don't match an answer to a name, so each answer is counted against the request that
// has waited longest.
bool OwnFriends::EndRequest() {
  if (asked_.empty()) return false;
  asked_.pop_front();
  return true;
}

void OwnFriends::Check() const {
  if (!session_) return;
  // Friends are told apart by number; insert reports false when the number is already in the set.
  std::set<std::uint32_t> known;
  for (const net::FriendEntry& one : session_->OwnCharacter().Friends->Friends)
    if (!known.insert(one.Number).second) throw std::logic_error(one.Name + " is a friend twice");
}

void OwnFriends::SendFriendRequest(const std::string& name, const std::string& shown) {
  constexpr double Patience = 35;  // seconds: somewhat longer than he is asked
  // An empty name and his own are dropped without a word, so callers needn't test for them.
  if (name.empty() || name == session_->OwnCharacter().Name) return;
  if (!session_->Send(net::AskFriend{name})) return;
  // Only a request that really went out is queued and logged.
  asked_.push_back(now_ + Patience);
  services_.Messages.AddSystemLogLine(
      services_.Messages.TextOf("TVM_FRIEND_ASKED", {shown.empty() ? name : shown}),
      hud::SystemLogPanel::Restriction);
}

void OwnFriends::AskFriendName() {
  constexpr std::size_t LongestName = 12;
  // Who is in a job's suit shows a name by which nobody finds him.
  const std::uint32_t faced = services_.People.FacedPlayer();
  std::string preset = services_.People.ShownNameOf(faced);
  if (preset != services_.People.NameOf(faced)) preset.clear();
  // What he types goes on without a shown name, so the log line repeats it as typed.
  services_.Kit.Questions.AskText(services_.Messages.TextOf("UIIT_MSG_FRIEND_IDINPUT"),
                                  std::move(preset), LongestName,
                                  hud::QuestionBoxes::TextMode::PlayerName,
                                  [this](const std::string& name) { SendFriendRequest(name); });
}

void OwnFriends::ConfirmFriendDelete(const net::FriendEntry& one) {
  services_.Kit.Questions.AskYesNo(
      services_.Messages.TextOf("UIIT_MSG_FRIEND_IDDELET", {one.Name}), {},
      [this, number = one.Number] { session_->Send(net::DeleteFriend{number}); });
}

void OwnFriends::OnFriendRequest(const net::FriendRequested& asks) {
  // Holds a copy of the request, because the answer may be given long after this handler has
  // returned.
  const auto answer = [this, asks](bool accepts) {
    session_->Send(net::AnswerFriend{asks.RequestId, asks.SecondId, accepts});
  };
  // A blocked request is answered with a refusal and not just ignored; the player himself sees no
  // question.
  if (services_.Options.Current().BlockFriendRequests) {
    engine::LogGame("friend request from " + asks.Name + " declined (Block Friend Requests)");
    return answer(false);
  }
  constexpr double Patience = 30;
  // That can wait: he may be typing a number, or busy with his bag.
  constexpr bool TakesOver = false;
  services_.Questions.Ask(
      net::InvitationKind::Friend,
      {{"'" + asks.Name + "' " + services_.Messages.TextOf("UIIT_MSG_FRIEND_REQUEST_01"),
        services_.Messages.TextOf("UIIT_MSG_FRIEND_REQUEST_02")},
       answer,
       Patience,
       {},
       TakesOver});
}

void OwnFriends::OnFriendRequestRefused(net::FriendRequestResult::Answer answer) {
  using Answer = net::FriendRequestResult::Answer;
  const GameMessages& texts = services_.Messages;
  // This must run once for each result, before the cases: it takes the request out and tells
  // whether there was one. With one request out, a first cancellation is reported as his own; a
  // second finds the queue empty and calls off the question that someone else's request has put to
  // him.
  const bool asked = EndRequest();
  if (answer == Answer::Refused)
    services_.Messages.Tell(texts.TextOf("UIIT_MSG_FRIENDERR_REFUSAL"));
  else if (answer == Answer::Cancelled && asked)
    services_.Messages.Tell(texts.TextOf("UIIT_MSG_FRIEND_SYSCANCEL"));
  else if (answer == Answer::Cancelled)
    services_.Questions.CallOff(net::InvitationKind::Friend);
}

// Only that two are friends now stands in a box.
bool OwnFriends::AskFriendRequest(const net::FriendMessage& told) {
  // All other messages return false, which leaves them to the caller's log line.
  if (told.Key != net::FriendMessage::Concluded) return false;
  const GameMessages& texts = services_.Messages;
  const auto& skin = services_.Kit.Skin();
  // The box has two lines, one with both names and one with the message itself. Its only answer
  // does nothing but close it.
  services_.Kit.Questions.Ask(
      {.Title = std::string(skin.TextOr("UIIT_STT_CONFIRM_BOX", "Confirm")),
       .Text = texts.TextOf("UIIT_MSG_YOUNME", {told.Argument, session_->OwnCharacter().Name}) +
               "\n" + texts.TextOf(told.Key, {told.Argument}),
       .Answers = {{std::string(skin.TextOr("UIIT_CTL_OK", "OK")), {}}},
       .Unexpected = true});
  return true;
}

}  // namespace features
