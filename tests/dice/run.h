#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>

#include "dice/client.h"
#include "dice/deeds.h"
#include "engine/core/event.h"

namespace dice {

// What is played. The same plan plays the same run again.
struct Plan {
  std::uint64_t Seed = 1;
  double Hours = 1;
  using Names = std::set<std::string, std::less<>>;
  std::optional<Names> Luck;  // the kinds that strike; none: the seed chooses
  // Nothing but these, as the diary calls them: "12.0:talk". None: whatever comes up. They stay
  // what they were when others are left out, or when the game gets new ones.
  std::optional<Names> Deeds;
};

// Something that must always hold didn't.
struct Finding : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// One seed: a player made of dice in a world of his own.
class Run {
 public:
  Run(const Plan& plan, const std::filesystem::path& game);
  ~Run();

  std::optional<std::string> Play();  // what didn't hold

  struct Count {
    int Tried = 0, Done = 0;
  };
  const std::map<std::string_view, Count>& Counts() const { return counts_; }
  const std::deque<std::string>& Diary() const { return diary_; }  // the last deeds
  const std::vector<std::string>& Done() const { return done_; }   // all, as plans call them
  const Plan::Names& Luck() const { return luck_; }
  double Hours() const { return world_.Seconds() / 3600; }
  int Deeds() const { return deeds_; }
  std::uint64_t Checksum() const { return checksum_; }
  bool Tells = false;  // each deed, as it is done

 private:
  bool IsInWorld();
  void Enter();
  void Act();
  bool Do(const Deed& deed, int attempt);
  void BadLuck();
  void Rest();  // and then all must be whole
  void Pass(double seconds, double frame);
  void Check();
  void Note(std::string text);

  const Plan plan_;
  std::vector<std::string> failures_;  // that the client has logged
  engine::Subscription log_;
  World world_;
  Client client_;
  std::map<std::string_view, Count> counts_;
  std::deque<std::string> diary_;
  int deeds_ = 0;
  double inWorld_ = 0;  // when he was there last
  Plan::Names luck_;
  std::vector<std::string> done_;
  double struckAt_ = 0, harmUntil_ = 0, restAt_ = 600;
  std::uint64_t checksum_ = 0;
};

}  // namespace dice
