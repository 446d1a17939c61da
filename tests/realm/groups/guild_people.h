/*
 * Runs a small realm and its clients in one process, over joined lines. Enter builds a player
 * whose subscriptions collect refusals, news and waiting times; Send and Answer then step the
 * realm and pump the sessions in turn, so a test can read the results straight after. A player has
 * to go through Leave if the test continues without them, because players_ keeps bare pointers to
 * the sessions.
 */
#pragma once

#include <algorithm>
#include <gtest/gtest.h>
#include <memory>
#include <string>
#include <vector>

#include "net/records/guild.h"
#include "net/session/game_session.h"
#include "realm/features.h"
#include "realm/groups/guild_hall.h"
#include "realm/realm.h"
#include "sample/server/entry/accounts.h"
#include "sample/server/game_tables.h"

namespace realm {

// Aldis leads the Weavers, Tamsin is her deputy, Corvin has no post, Mirelle is in no guild.
class GuildPeople : public testing::Test {
 protected:
  struct Player {
    net::GameSession Session;
    PracticeCharacter* Who = nullptr;
    std::vector<std::uint16_t> Refused;
    std::vector<std::string> News;
    std::vector<std::uint32_t> Waits;
    std::vector<engine::Subscription> Heard;
    const net::GuildInfo& Guild() const { return *Session.OwnCharacter().Guild; }
  };

  GuildPeople() { AddFeatures(World); }

  std::unique_ptr<Player> Enter(std::size_t account, const std::string& name) {
    // On the heap because the handlers and players_ keep its address while the unique_ptr is
    // handed to the caller.
    auto player = std::make_unique<Player>();
    net::GameSession& session = player->Session;
    session.Tables = &sample::GameTables::Get();
    player->Heard.push_back(session.On<net::GuildFailed>(
        [one = player.get()](const auto& why) { one->Refused.push_back(why.Code); }));
    player->Heard.push_back(session.On<net::GuildResult>(
        [one = player.get()](const auto& told) { one->News.push_back(told.Key); }));
    player->Heard.push_back(session.On<net::GuildLeavePenalty>(
        [one = player.get()](const auto& told) { one->Waits.push_back(told.Seconds); }));
    auto [inside, outside] = net::JoinedLines();
    // The account is set by index here, so no login is played through.
    World.Clients.emplace_back(++lines_, net::ServerKind::Agent, std::move(inside), settings_)
        .LoggedIn = &World.Accounts[account];
    session.EnterAlone(std::move(outside), name);
    players_.push_back(&session);
    Answer();
    player->Who = World.Characters.Find(name);
    return player;
  }
  void Leave(std::unique_ptr<Player>& player) {
    // Has to come first, or Answer would pump a session that is already destroyed.
    std::erase(players_, &player->Session);
    player.reset();
    Answer();
  }
  void Answer() {
    for (int step = 0; step < 4; ++step) {
      World.Step();
      for (net::GameSession* session : players_) session->Pump();
    }
  }
  template <class Message>
  void Send(Player& player, const Message& message) {
    // A failed ASSERT returns from Send alone; the test goes on without the Answer.
    ASSERT_TRUE(player.Session.Send(message));
    Answer();
  }
  net::SpawnRecord Seen(const Player& player) { return player.Who->Body->AsSeen(World.Now()); }

  Time now_{};
  int lines_ = 0;
  std::vector<net::GameSession*> players_;
  // Declared before World, which is built from it. Its clock reads now_ through this, so the
  // fixture must stay where it is.
  const Scenario settings_ = [this] {
    Scenario quiet;
    quiet.Crowd = quiet.Monsters = quiet.LogoutSeconds = 0;
    quiet.People = false;
    quiet.Clock = [this] { return now_; };
    return quiet;
  }();
  Realm World{settings_, sample::GameTables::Get(), sample::SampleAccounts()};
  GuildHall& Hall() { return World.Use<GuildHall>(); }
};

}  // namespace realm
