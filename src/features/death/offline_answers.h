#pragma once

namespace net {
class GameSession;
}
namespace rules {
class Tables;
struct Rising;
}  // namespace rules

namespace features {

class ItemAnswers;
class OfflineJourneys;

// What a server would make of the own character's way back, where there is none. Owned by the app.
class RevivalAnswers {
 public:
  RevivalAnswers(const rules::Tables& tables, OfflineJourneys& journeys, ItemAnswers& things);

  void OnSession(net::GameSession& session);

 private:
  void Rise(const rules::Rising& how) const;

  const rules::Tables& tables_;
  OfflineJourneys& journeys_;
  net::GameSession* session_ = nullptr;
};

}  // namespace features
