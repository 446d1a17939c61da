#pragma once

#include "net/session/game_session.h"
#include "realm/entry/private_realm.h"
#include "sample/server/game_tables.h"

namespace tests {

// A realm beside a session, in one thread and without a socket: it answers when the test says so,
// and by the test's clock. This character plays there.
class LoneSession {
 public:
  LoneSession(net::GameSession& session, const net::OwnCharacterState& own)
      : session_(session),
        settings_(Alone(own.Position)),
        Realm(settings_, sample::GameTables::Get(), own) {
    session_.Tables = &sample::GameTables::Get();
    session_.EnterAlone(Realm.TakeLine(), own.Name);
    for (int step = 0; step < 3; ++step) Answer();  // he joins, enters and looks around
  }
  LoneSession(const LoneSession&) = delete;
  LoneSession& operator=(const LoneSession&) = delete;

  void Answer() {
    Realm.World.Step();
    session_.Pump();
  }
  void Pass(realm::Time::duration time) {
    now_ += time;
    Answer();
  }

 private:
  realm::Scenario Alone(const net::Place& place) {
    realm::Scenario alone;
    alone.Square = alone.Arrival = place;
    alone.Crowd = alone.Monsters = alone.LogoutSeconds = 0;
    alone.People = false;
    alone.Clock = [this] { return now_; };
    return alone;
  }

  net::GameSession& session_;
  realm::Time now_{};
  const realm::Scenario settings_;

 public:
  realm::PrivateRealm Realm;
};

}  // namespace tests
