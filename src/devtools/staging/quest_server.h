#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "devtools/staging/stage.h"
#include "engine/core/event.h"
#include "net/records/quest_talks.h"

namespace world {
struct Surroundings;
}

namespace devtools {

// "-fakequestserver" and "-fakegates": where no server is, the people of the town, its gates and
// what is hunted around it come, and the log tells what is said and done about quests. Owned by the
// app; main thread only.
class QuestServer {
 public:
  static constexpr bool RunsInBackground = false;
  explicit QuestServer(Stage& stage);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings&) { peopleDue_ = gatesDue_ = true; }
  void Tick(double now);

 private:
  bool IsOn() const;
  bool BringPeople() const;  // false: the world isn't ready for them yet
  bool OpenGates() const;
  void Hear(const net::TalkPage& page);
  void Hear(const net::QuestTalk& talk);
  void Hear(const net::QuestChanged& change);
  void TellAnswer(std::uint32_t quest, std::string_view means) const;
  void TellGoals(const net::QuestEntry& quest) const;
  std::string_view CodeOf(std::uint32_t quest) const;

  Stage& stage_;
  std::vector<engine::Subscription> heard_;
  bool peopleDue_ = false, gatesDue_ = false;
  double gatesAt_ = 0;                              // 0: not known yet
  std::vector<std::uint32_t> listed_;               // quests of the last page that listed some
  bool spoke_ = false;                              // a page has answered; what it did comes next
  std::uint32_t fallen_ = 0;                        // the last monster, by its kind
  std::map<std::uint32_t, net::QuestEntry> known_;  // by number, as last told
};

}  // namespace devtools
