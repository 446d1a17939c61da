#pragma once

#include <chrono>
#include <filesystem>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "dice/agreement.h"
#include "net/connection/line.h"
#include "net/session/opcode_table.h"

namespace dice {

// What befalls everybody at once.
enum class Disaster : std::uint8_t {
  SpoiltAnswers,  // some are late, come twice or never, or are refusals
  Restart,        // the server ends, and isn't there for a while
};

// Of an account, where the server wants one: he changes from one to the other.
inline constexpr std::string_view Pins[] = {"1379", "2468"};

// The server of a run as one player has it, and his time: no clock but this one.
class World {
 public:
  explicit World(std::filesystem::path game) : Game(std::move(game)) {}
  World(const World&) = delete;
  World& operator=(const World&) = delete;
  virtual ~World() = default;

  struct Over {};  // thrown as time passes, once the run of somebody else has ended

  const std::filesystem::path Game;  // the files that everybody plays with
  double Seconds() const { return seconds_; }
  std::chrono::system_clock::time_point Date() const;
  void Pass(double seconds);  // what is due happens, and what has been asked is answered
  void At(double later, std::function<void()> deed);  // so many seconds
  // A line that only its client has given up; the server still waits for a while.
  void Leave(std::shared_ptr<net::Line> line);
  double HarmedUntil() const { return harmedUntil_; }  // by what befell everybody

  virtual std::shared_ptr<net::Line> Dial(net::ServerKind server) = 0;
  virtual void Strike(Disaster what, double seconds) = 0;
  virtual RealmView Look(const std::string& name) = 0;
  // What somebody has lived through since he was asked last, so that nobody takes an empty run for
  // a good one.
  virtual std::map<std::string, int> Lived(const std::string& name) = 0;

 protected:
  virtual void Step() = 0;  // as late as it is now
  double harmedUntil_ = 0;

 private:
  double seconds_ = 0;
  std::multimap<double, std::function<void()>> due_;
};

}  // namespace dice
