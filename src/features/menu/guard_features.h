#pragma once

#include <filesystem>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "net/guard/guard_settings.h"

namespace net {
class GameSession;
}

namespace features {

// Which entries of the guard's menu the server's operator has switched off, and where his pages
// are: a small file beside the game says so, read anew each time, and the guard itself. Owned by
// the app; main thread only.
class GuardFeatures {
 public:
  struct Host {
    std::function<std::filesystem::path()> GameFolder;
    std::function<bool(const std::string& address)> OpenLink;
    std::function<void(const std::string& address)> LinkFailed;  // nothing here opens it
  };
  explicit GuardFeatures(Host host) : host_(std::move(host)) {}

  void OnSession(net::GameSession& session);

  bool IsGuardFeatureOn(std::string_view name) const;  // "MenuRanking"
  // "Website", "Facebook", "Discord", "WhatsApp" or one of the file's own. Empty: no address that
  // can be opened.
  std::string GuardFeatureLink(std::string_view name) const;
  void OpenSideLink(std::string_view name) const;
  const std::string& ErrorReportAddress() const {  // empty: unknown
    return told_.Links[net::GuardFeatures::ErrorReports];
  }

 private:
  std::string File() const;  // empty without one

  Host host_;
  net::GuardFeatures told_;
  std::vector<engine::Subscription> heard_;
};

}  // namespace features
