/*
 * Passes friend requests both ways: one that comes in is put to the player as a question, or
 * refused at once if he blocks them, and one he makes is sent by name. AskFriend notes that name
 * because an acceptance that comes later is announced with it.
 */
#include "features/players/friend_requests.h"

#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "hud/game_hud.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/friends.h"
#include "net/session/game_session.h"
#include "options/options_store.h"

namespace features {

void FriendRequests::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::FriendRequested>([this](const net::FriendRequested& asks) {
    // Takes a copy of the request: the answer may come long after this handler has returned, and
    // both ids have to go back with it.
    const auto answer = [this, asks](bool accepts) {
      session_->Send(net::AnswerFriend{asks.RequestId, asks.SecondId, accepts});
    };
    if (services_.Options.Current().BlockFriendRequests) return answer(false);
    services_.Questions.Ask(
        net::InvitationKind::Friend,
        {{asks.Name + " " + services_.Messages.TextOf("UIIT_MSG_FRIEND_REQUEST_01"),
          services_.Messages.TextOf("UIIT_MSG_FRIEND_REQUEST_02")},
         answer});
  }));
  heard_.push_back(
      session.On<net::FriendRequestResult>([this](const net::FriendRequestResult& result) {
        using Answer = net::FriendRequestResult::Answer;
        GameMessages& messages = services_.Messages;
        if (result.Result == Answer::Accepted)
          messages.Tell(messages.TextOf("UIIT_MSG_FRIEND_CONCLUSION", {wanted_}));
        if (result.Result == Answer::Refused)
          messages.Tell(messages.TextOf("UIIT_MSG_FRIENDERR_REFUSAL"));
        if (result.Result == Answer::Cancelled)
          messages.Tell(messages.TextOf("UIIT_MSG_FRIEND_SYSCANCEL"));
      }));
}

void FriendRequests::OnHud(hud::GameHud& hud) {
  hud.PlayerMenu->AskFriend = [this](std::uint32_t id) { AskFriend(services_.People.NameOf(id)); };
}

void FriendRequests::AskFriend(const std::string& name) {
  // An empty name means there is nobody to ask. If the sending fails, wanted_ keeps the former
  // name and nothing is logged.
  if (name.empty() || !session_->Send(net::AskFriend{name})) return;
  wanted_ = name;
  services_.Messages.AddSystemLogLine(services_.Messages.TextOf("TVM_FRIEND_ASKED", {name}),
                                      hud::SystemLogPanel::Restriction);
}

}  // namespace features
