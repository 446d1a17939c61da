/*
 * Runs a practice server beside the client and lets its lines and answers fail for a while. The
 * seed settles the scenario and the dice, Dial gives out lines to the server, and Strike sets the
 * times until which the trouble lasts. Step moves the realm on and audits it now and then,
 * throwing whatever is wrong as a Finding.
 */
#include "dice/realm_world.h"

#include <fmt/format.h>

#include "dice/finding.h"
#include "engine/core/clock.h"

namespace dice {

RealmWorld::RealmWorld(std::uint64_t seed, std::filesystem::path game)
    : World(std::move(game)), dice_(seed) {
  sample::Scenario scenario;
  scenario.Land = Game.string();
  scenario.Seed = static_cast<std::uint32_t>(seed);
  scenario.Patience = std::chrono::seconds(0);  // these lines keep nobody alive
  // The server goes by this world's clock, the same one that Strike and Step reckon with.
  scenario.Clock = [this] { return engine::MomentAt(Seconds()); };
  scenario.Date = [this] { return std::chrono::system_clock::to_time_t(Date()); };
  scenario.Log = [](const std::string&) {};
  // Some servers want a PIN, or a new one at first.
  constexpr std::uint64_t Kinds = 16;
  if (seed % Kinds == 14) scenario.Pin = Pins[0];
  if (seed % Kinds == 15) scenario.Pin = "new";
  // Changes only after 16 seeds, so each kind meets both cases: seeds 14 and 30 both have a PIN,
  // 14 with true and 30 with false.
  scenario.PinAtJoin = seed / Kinds % 2 == 0;
  server_ = std::make_unique<sample::PracticeWorld>(std::move(scenario));
  audit_ = std::make_unique<Audit>(server_->Realm);
  JoinMishaps();
}

void RealmWorld::JoinMishaps() {
  realm::Realm& realm = server_->Realm;
  // The handler already there is kept as befalls and still gets each packet, after the mishap has
  // been ordered.
  realm.Intercepts = [this, &realm, befalls = realm.Intercepts](
                         realm::Client& client, const net::OpcodeRow& row, const auto& packet) {
    constexpr const char* Ways[] = {"late 3000", "late 8000", "twice", "never", "refuse 6151"};
    // Nobody answers these two: whoever comes in only says that he is ready.
    const bool answered = client.Body && row.Name != std::string_view("SaveQuickSlots");
    if (Seconds() < spoiltUntil_ && answered && dice_.Integer(0, 3) == 0)
      realm.Obeys(client,
                  fmt::format("!next {} {}", row.Name, Ways[dice_.Integer(0, std::size(Ways))]));
    return befalls(client, row, packet);
  };
}

std::shared_ptr<net::Line> RealmWorld::Dial(net::ServerKind server) {
  if (Seconds() < downUntil_) return net::JoinedLines().first;  // nobody has the other end
  return server_->Dial(server);
}

void RealmWorld::Strike(Disaster what, double seconds) {
  const double until = Seconds() + seconds;
  constexpr double LatestAnswer = 10;
  // A later, shorter strike must not cut this time down: 20 seconds from 100 give 130, and 5
  // seconds from 105 leave it so.
  harmedUntil_ = std::max(harmedUntil_, until + LatestAnswer);
  if (what == Disaster::SpoiltAnswers) {
    spoiltUntil_ = until;
    return;
  }
  downUntil_ = until;
  // The time above only stops new lines; those already open have to be cut here.
  for (realm::Client& client : server_->Realm.Clients) client.Cut();
}

RealmView RealmWorld::Look(const std::string& name) {
  return ViewOf(server_->Realm, name);
}

std::map<std::string, int> RealmWorld::Lived(const std::string& name) {
  return audit_->Lived(name);
}

void RealmWorld::Step() {
  constexpr double Pause = 60;
  server_->Realm.Step();
  if (Seconds() < auditAt_) return;
  // Set before the audit; as it starts at zero, the first step already looks.
  auditAt_ = Seconds() + Pause;
  if (const std::string wrong = audit_->Look(); !wrong.empty()) throw Finding(wrong);
}

}  // namespace dice
