/*
 * Sets up a small realm with two connected players for tests to drive. A Guest joins a session to
 * one of the realm's characters through a pair of joined lines, and TableForTwo holds the realm,
 * both guests and a clock that stands still until Pass moves it. Messages travel just when Answer
 * steps the realm and pumps the sessions, so a test decides what has arrived and when.
 */
#pragma once

#include <chrono>
#include <string>

#include "net/records/exchange.h"
#include "net/records/invitations.h"
#include "net/records/item_moves.h"
#include "net/session/game_session.h"
#include "realm/features.h"
#include "realm/realm.h"
#include "sample/server/entry/accounts.h"
#include "sample/server/game_tables.h"

namespace realm {

// Somebody who plays over a line of his own.
class Guest {
 public:
  Guest(Realm& world, PracticeCharacter& character) : One(character), world_(world) { Join(); }

  PracticeCharacter& One;
  net::GameSession Session;

  // Can be called again after the line was cut: it adds another client to the realm and enters
  // with the same character. The client is logged in to the first account, so the character has to
  // belong to that one.
  void Join() {
    auto [inside, outside] = net::JoinedLines();
    Client& client = world_.Clients.emplace_back(++lines_, net::ServerKind::Agent,
                                                 std::move(inside), world_.Settings);
    client.LoggedIn = &world_.Accounts.front();
    Session.Tables = &sample::GameTables::Get();
    Session.EnterAlone(std::move(outside), One.State.Name);
  }
  const net::ExchangeState& Exchange() const { return *Session.OwnCharacter().Exchange; }

 private:
  Realm& world_;
  static inline int lines_ = 0;
};

// Two players who stand beside each other in a realm, all in one thread and by the test's clock.
class TableForTwo {
 public:
  TableForTwo() {
    AddFeatures(World);
    for (PracticeCharacter& character : World.Accounts.front().Characters)
      character.State.Bags[{net::BagKind::Storage}].Size = 30;
    Answer();
  }

  void Answer() {
    // One round carries a message in and its answer out. The further rounds are for what follows
    // from it, such as a reply that the other guest has to hear.
    for (int step = 0; step < 3; ++step) {
      World.Step();
      Aldis.Session.Pump();
      Mirelle.Session.Pump();
    }
  }
  // The clock leaps in one go and the realm is stepped afterwards, so it never sees the moments
  // between.
  void Pass(Time::duration time) {
    now_ += time;
    Answer();
  }
  template <class Message>
  void Send(Guest& who, const Message& message) {
    who.Session.Send(message);
    Answer();
  }
  void LayOut(Guest& who, int slot) {
    Send(who, net::ItemMove{.Kind = net::MoveKind::IntoExchange,
                            .Source = static_cast<std::uint8_t>(slot)});
  }
  // Whoever has changed them behind the realm's back says so.
  void Tell() {
    for (const Guest* one : {&Aldis, &Mirelle})
      one->One.Send(net::OwnCharacterReceived{one->One.State});
    Answer();
  }
  void Open() {
    Send(Aldis, net::AskExchange{Mirelle.One.State.UniqueId});
    Send(Mirelle, net::AnswerInvitation{true});
  }

 private:
  Scenario Quiet() {
    Scenario quiet;
    quiet.Square = quiet.Arrival = sample::SampleAccounts()[0].Characters[0].State.Position;
    quiet.Crowd = quiet.Monsters = 0;
    quiet.People = false;
    // Reads now_ through this, so the realm follows Pass. The table must therefore stay where it
    // was made.
    quiet.Clock = [this] { return now_; };
    return quiet;
  }

  // The order of these members matters: the settings are made before the realm that is built from
  // them, and the realm before the guests, who join it while they are constructed.
  Time now_{};
  const Scenario settings_ = Quiet();

 public:
  Realm World{settings_, sample::GameTables::Get(), {sample::SampleAccounts().front()}};
  Guest Aldis{World, World.Accounts.front().Characters[0]},
      Mirelle{World, World.Accounts.front().Characters[1]};
};

}  // namespace realm
