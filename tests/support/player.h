/*
 * Plays a session against a practice server without any picture. `Player` collects what the
 * session reports in plain lists for a test to look at, and its `Until` pumps the session between
 * two looks at the condition. `Enter` goes from the gateway through login and character selection
 * into the game, and stops at the first state that doesn't come.
 */
#pragma once

#include <chrono>
#include <functional>
#include <string>
#include <vector>

#include "net/records/chat.h"
#include "net/session/game_session.h"
#include "sample/server/game_tables.h"
#include "sample/server/practice_server.h"
#include "support/until.h"

namespace sample {

// No creatures, no people and no wait at logout, so that little happens beside what the test does.
// For a server with a socket, port 0 lets the system choose a free one.
inline Scenario Quiet() {
  Scenario scenario;
  scenario.Port = 0;
  scenario.Crowd = scenario.Monsters = 0;
  scenario.People = false;
  scenario.LogoutSeconds = 0;
  return scenario;
}

// A client without a screen: the real session, pumped until something has come true.
class Player {
 public:
  explicit Player(net::GameSession::Clock clock = std::chrono::steady_clock::now)
      : Session({}, std::move(clock)) {
    Session.Tables = &GameTables::Get();
    Hear<net::SessionLogLine>([this](const auto& line) { Log.push_back(line.Text); });
    Hear<net::SessionStateChanged>([this](const auto& change) { States.push_back(change.State); });
    Hear<net::SessionLost>([this](const auto& lost) { Lost.push_back(lost); });
    Hear<net::SessionError>([this](const auto& error) { Errors.push_back(error); });
  }

  template <class Message>
  void Hear(std::function<void(const Message&)> listener) {
    heard_.push_back(Session.On<Message>(std::move(listener)));
  }

  std::function<void()> Passes;  // some time, where a server answers in this thread

  bool Until(const std::function<bool()>& come) {
    return tests::Until(come, [this] {
      // The server's turn comes first, so that the pump after it can find the answers in the same
      // round.
      if (Passes) Passes();
      Session.Pump();
    });
  }
  bool Reach(net::SessionState state) {
    return Until([&] { return Session.State() == state; });
  }
  // Up to a state on the usual road, as far as it leads there by itself.
  template <class Server>
  bool Enter(Server& server, const std::string& user, const std::string& character) {
    using enum net::SessionState;
    // A server that offers `Dial` brings its own way in and its own passing of time. `Passes` is
    // copied here, so it must be set on the server before this call.
    if constexpr (requires { server.Dial(); }) {
      Session.Dial = server.Dial();
      Passes = server.Passes;
    }
    Session.ConnectGateway("127.0.0.1", server.Port());
    if (!Reach(ReadyToLogin)) return false;
    Session.Login(user, user, 64);
    if (!Reach(CharacterSelection)) return false;
    Session.JoinGame(character);
    return Reach(InGame);
  }
  void Say(const std::string& text) {
    Session.Send(net::SendChat{net::ChatKind::All, "", text, {}});
  }
  bool Logged(const std::string& text) const {
    return std::any_of(Log.begin(), Log.end(),
                       [&](const auto& line) { return line.find(text) != line.npos; });
  }

  net::GameSession Session;
  std::vector<std::string> Log;
  std::vector<net::SessionState> States;
  std::vector<net::SessionLost> Lost;
  std::vector<net::SessionError> Errors;

 private:
  // Declared after the session and the lists, so the subscriptions end before anything that their
  // listeners write into is gone.
  std::vector<engine::Subscription> heard_;
};

}  // namespace sample
