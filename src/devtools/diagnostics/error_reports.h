#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "devtools/diagnostics/error_report_store.h"
#include "engine/core/event.h"
#include "engine/platform/worker.h"
#include "net/session/session_state.h"

namespace engine {
class Engine;
struct PhoneFolders;
}  // namespace engine
namespace login {
class ServerAddress;
}
namespace net {
class GameSession;
}

namespace devtools {

// Feeds the log into the error reports, tells them who plays where, and sends them now and then.
// Owned by the app; main thread only.
class ErrorReports {
 public:
  static constexpr bool RunsInBackground = true;

  ErrorReports(engine::Engine& engine, const login::ServerAddress& server);
  ~ErrorReports();

  bool FakeCrash = false;  // of the launch: one error after a few seconds, to try all this
  std::function<std::string()> Address;  // where reports go; empty: nowhere yet
  std::string TrustedFile;               // certificates in place of the system's
  static std::filesystem::path CrashFile(const engine::PhoneFolders& folders);

  ErrorReportStore& Store() { return *store_; }
  void SendErrorReports();  // beside the frames; one pass at a time

  void OnSession(net::GameSession& session);
  void Tick(double now);

 private:
  std::string DescribeDevice();
  void RefreshContext();
  void SaveCounts();

  engine::Engine& engine_;
  const login::ServerAddress& server_;
  net::GameSession* session_ = nullptr;
  std::shared_ptr<ErrorReportStore> store_;  // a thread may log while this object goes

  std::string header_, userName_, characterName_;
  std::optional<net::SessionState> state_;  // as the store knows it

  double nextSend_ = 0;
  engine::Subscription told_;  // where reports go
  std::vector<engine::Subscription> subscriptions_;
  engine::Worker worker_;
};

}  // namespace devtools
