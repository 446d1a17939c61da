#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "login/connection/web_file.h"

namespace net {
class GameSession;
}

namespace login {

// "app.json": the oldest build of the app that may play, and where a newer one is.
struct AppFile {
  int MinimumBuild = 0;  // 0: any
  std::string Link;      // http or https; empty: none
  // Throws with the reason when the file can't be used.
  static AppFile Read(std::string_view text);
};

// The number behind the last dot of a version: "1.4.57-beta" is build 57. 0 when there is none.
int VersionBuildNumber(std::string_view version);
bool BelowMinimum(int own, int minimum);  // an unknown build never is

// Learns from the operator's file and from the guard that a newer build of the app is needed. Then
// nothing goes on but the update. Only phones get builds this way. Owned by the app; main thread
// only.
class AppUpdateCheck {
 public:
  static constexpr bool RunsInBackground = true;

  struct Host {
    std::function<std::string()> FilesAddress;  // the folder of "app.json"; empty: none
    std::function<std::string()> Version;       // of this app
    std::function<bool()> OnPhone;
    std::function<bool()> FilesOpen;  // the game's archives
    std::function<bool()> AtLogin;
    std::function<void()> Stop;  // the connection, and whatever would open it again
    std::function<bool(const std::string&)> OpenLink;
  };
  explicit AppUpdateCheck(Host host);

  // A box without a server, with this link; empty: a made-up one.
  void FakeAppUpdate(std::string_view link);

  void OnSession(net::GameSession& session);
  void Tick(double now);

  bool UpdateBoxShown() const { return boxShown_; }
  const std::string& DownloadLink() const { return link_; }
  void OpenDownload() const;
  bool AppJsonTaken() const { return taken_; }  // the first answer has come, whatever it was

 private:
  int OwnBuild() const { return VersionBuildNumber(host_.Version()); }
  void ApplyAppJson(const std::string& text);
  void RequireAppBuild(int minimum, const std::string& link, std::string_view source);

  Host host_;
  std::vector<engine::Subscription> heard_;
  WebFileFetch fetch_;
  bool fetching_ = false, taken_ = false, fake_ = false;
  std::optional<double> nextFetchAt_;
  bool boxShown_ = false, linkOpened_ = false, okLogged_ = false;
  std::string link_;
};

}  // namespace login
