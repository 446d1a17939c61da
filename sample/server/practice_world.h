#pragma once

#include <memory>

#include "net/connection/line.h"
#include "realm/realm.h"
#include "sample/server/doors.h"
#include "sample/server/scenario.h"

namespace sample {

// What the practice server is without its sockets and threads: a realm with its doors, for whoever
// speaks through a line. Steps when it is told to.
class PracticeWorld {
 public:
  explicit PracticeWorld(Scenario scenario = {});
  PracticeWorld(const PracticeWorld&) = delete;
  PracticeWorld& operator=(const PracticeWorld&) = delete;

  void Welcome(net::ServerKind server, std::shared_ptr<net::Line> line);
  // The other end of a line that never leaves this thread.
  std::shared_ptr<net::Line> Dial(net::ServerKind server);

 private:
  const Scenario scenario_;
  int clients_ = 0;  // so many have come

 public:
  sample::Entrance Entrance;  // may be completed before the first client comes
  realm::Realm Realm;
};

}  // namespace sample
