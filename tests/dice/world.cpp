#include "dice/world.h"

#include <fmt/format.h>

#include "engine/core/clock.h"

namespace dice {

World::World(std::uint32_t seed, const std::filesystem::path& game) : Game(game), dice_(seed) {
  sample::Scenario scenario;
  scenario.Land = game.string();
  scenario.Seed = seed;
  scenario.Patience = std::chrono::seconds(0);  // these lines keep nobody alive
  scenario.Clock = [this] { return engine::MomentAt(seconds_); };
  scenario.Date = [this] { return std::chrono::system_clock::to_time_t(Date()); };
  scenario.Log = [](const std::string&) {};
  server_ = std::make_unique<sample::PracticeWorld>(std::move(scenario));
  JoinMishaps();
}

void World::JoinMishaps() {
  realm::Realm& realm = server_->Realm;
  realm.Intercepts = [this, &realm, befalls = realm.Intercepts](
                         realm::Client& client, const net::OpcodeRow& row, const auto& packet) {
    constexpr const char* Ways[] = {"late 3000", "late 8000", "twice", "never", "refuse 6151"};
    if (seconds_ < spoiltUntil_ && client.Character && dice_.Integer(0, 3) == 0)
      realm.Obeys(client,
                  fmt::format("!next {} {}", row.Name, Ways[dice_.Integer(0, std::size(Ways))]));
    return befalls(client, row, packet);
  };
}

void World::At(double later, std::function<void()> deed) {
  due_.emplace(seconds_ + later, std::move(deed));
}

void World::Leave(std::shared_ptr<net::Line> line) {
  constexpr double Patience = 120;
  At(Patience, [line = std::move(line)]() mutable { line.reset(); });
}

// A Thursday's noon.
std::chrono::system_clock::time_point World::Date() const {
  constexpr std::time_t Began = 1'780'574'400;
  return std::chrono::system_clock::from_time_t(Began + static_cast<std::time_t>(seconds_));
}

void World::Pass(double seconds) {
  seconds_ += seconds;
  while (!due_.empty() && due_.begin()->first <= seconds_) due_.extract(due_.begin()).mapped()();
  server_->Realm.Step();
}

}  // namespace dice
