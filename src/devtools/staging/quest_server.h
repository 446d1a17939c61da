#pragma once

#include <cstdint>
#include <map>
#include <string_view>
#include <vector>

#include "devtools/staging/stage.h"
#include "engine/core/event.h"
#include "net/records/quest_talks.h"
#include "realm/scenario.h"

namespace devtools {

// "-fakequestserver" and "-fakegates": the people of the town, its gates and what is hunted around
// it come, and the log tells what is said and done about quests. Owned by the app; main thread
// only.
class QuestServer {
 public:
  explicit QuestServer(Stage& stage);

  void OnSession(net::GameSession& session);

 private:
  TakeBack Begin(bool people, double delay);  // of the gates, in seconds
  TakeBack BringPeople();
  realm::Scenario& Settings() const;
  engine::Routine OpenGates(double delay) const;
  void Hear(const net::TalkPage& page);
  void Hear(const net::QuestTalk& talk);
  void Hear(const net::QuestChanged& change);
  void TellAnswer(std::uint32_t quest, std::string_view means) const;
  void TellGoals(const net::QuestEntry& quest) const;
  std::string_view CodeOf(std::uint32_t quest) const;

  Stage& stage_;
  std::vector<engine::Subscription> heard_;
  bool tells_ = false;
  std::vector<std::uint32_t> listed_;               // quests of the last page that listed some
  bool spoke_ = false;                              // a page has answered; what it did comes next
  std::uint32_t fallen_ = 0;                        // the last monster, by its kind
  std::map<std::uint32_t, net::QuestEntry> known_;  // by number, as last told
};

}  // namespace devtools
