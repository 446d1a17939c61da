/*
 * Finds out whether this build is older than the server allows, and if so stops the game behind an
 * update box. Tick fetches app.json again and again, while OnSession listens for the same demand
 * on the connection. Both ways compare builds with BelowMinimum and end in RequireAppBuild, which
 * acts once. The box is never taken back here, and while it shows no new fetch starts. A build or
 * minimum of 0 means unknown and demands nothing.
 */
#include "login/connection/app_update_check.h"

#include <algorithm>
#include <fmt/format.h>
#include <limits>
#include <stdexcept>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/platform/address.h"
#include "engine/platform/json.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "net/guard/guard_messages.h"
#include "net/session/game_session.h"

namespace login {
namespace {

constexpr int NewestFormat = 1;
constexpr std::size_t FileLimit = 16'384;
constexpr double PauseAtLogin = 20, PauseInGame = 60;
constexpr const char* MadeUpLink = "https://example.com/tornvale";

// Takes the number as 57 or as "57". A missing, unreadable, negative or too large value gives 0,
// so a broken file locks nobody out.
int MinimumOf(const engine::Json& root) {
  const auto found = root.find("minBuild");
  if (found == root.end()) return 0;
  double minimum = 0;
  if (found->is_number()) minimum = found->get<double>();
  if (found->is_string())
    minimum = engine::ParseNumber(found->get_ref<const std::string&>()).value_or(0);
  // The range is checked first, since casting a double that doesn't fit an int is undefined.
  // Fractions are cut off.
  return minimum > 0 && minimum <= std::numeric_limits<int>::max() ? static_cast<int>(minimum) : 0;
}

// What opens in a browser, else nothing.
std::string CheckedLink(std::string_view link) {
  return engine::SplitWebAddress(link) ? std::string(engine::Trim(link)) : std::string();
}

}  // namespace

AppFile AppFile::Read(std::string_view text) {
  const engine::Json root = engine::ParseJson(text);
  if (!root.is_object()) throw std::runtime_error("not an object");
  // A file without a format is read like the newest known one.
  if (const auto format = root.find("format"); format != root.end() && format->is_number())
    if (const auto number = engine::ToInteger<int>(format->get<double>()); number > NewestFormat)
      throw std::runtime_error(fmt::format("format {} is newer than {}", number, NewestFormat));
  AppFile file{.MinimumBuild = MinimumOf(root)};
  if (const auto link = root.find("link"); link != root.end() && link->is_string())
    file.Link = CheckedLink(link->get_ref<const std::string&>());
  return file;
}

int VersionBuildNumber(std::string_view version) {
  version = engine::Trim(version);
  // From "1.4.57-beta" this leaves "1.4.57", and the part behind the last dot is "57". Without a
  // dot, rfind gives npos, and npos + 1 is 0, so the whole text is the build.
  version = version.substr(0, version.find_first_of("-+ "));
  const std::string_view build = version.substr(version.rfind('.') + 1);
  const auto isDigit = [](char letter) { return letter >= '0' && letter <= '9'; };
  return std::ranges::all_of(build, isDigit) ? engine::ParseInteger<int>(build).value_or(0) : 0;
}

bool BelowMinimum(int own, int minimum) {
  return own > 0 && minimum > 0 && own < minimum;
}

AppUpdateCheck::AppUpdateCheck(Host host) : host_(std::move(host)) {}

void AppUpdateCheck::FakeAppUpdate(std::string_view link) {
  // Sets the box directly, past the phone check and without stopping the connection. fake_ then
  // keeps both the file and the session from changing it.
  fake_ = boxShown_ = taken_ = true;
  link_ = link.empty() || link.starts_with('-') ? MadeUpLink : CheckedLink(link);
}

void AppUpdateCheck::OnSession(net::GameSession& session) {
  const auto hear = [this](const net::MinimumBuild& wanted) {
    if (!fake_ && BelowMinimum(OwnBuild(), wanted.Build))
      RequireAppBuild(wanted.Build, CheckedLink(wanted.Link), "the filter");
  };
  heard_.clear();
  heard_.push_back(session.On<net::MinimumBuild>(hear));
  heard_.push_back(session.On<net::MinimumBuildChanged>(hear));
}

void AppUpdateCheck::Tick(double now) {
  // Taken before the early returns below, so an answer that arrives after the box has opened still
  // ends the fetch.
  if (const auto answer = fetch_.TryTake()) {
    fetching_ = false;
    taken_ = true;
    if (answer->Body) ApplyAppJson(*answer->Body);
  }
  if (fake_ || boxShown_ || fetching_ || !host_.FilesOpen()) return;
  if (nextFetchAt_ && now < *nextFetchAt_) return;
  const std::string folder = host_.FilesAddress();
  // No time is set here, so the address is asked for again on the next tick.
  if (folder.empty()) {
    taken_ = true;
    return;
  }
  // Counted from the start of the fetch, with the pause that fits at that moment: one begun at 100
  // at login allows the next at 120, even if the player enters the world at 105.
  nextFetchAt_ = now + (host_.AtLogin() ? PauseAtLogin : PauseInGame);
  fetching_ = true;
  fetch_.Start("AppFileFetch", {"app.json", FileAddress(folder, "app.json"), FileLimit});
}

void AppUpdateCheck::ApplyAppJson(const std::string& text) {
  AppFile file;
  try {
    file = AppFile::Read(text);
  } catch (const std::exception& error) {
    // A bad file changes nothing, and the next fetch tries again.
    return engine::AppendLogLine(std::string("[App] app.json not used: ") + error.what());
  }
  if (BelowMinimum(OwnBuild(), file.MinimumBuild))
    return RequireAppBuild(file.MinimumBuild, file.Link, "app.json");
  if (!std::exchange(okLogged_, true))
    engine::AppendLogLine(
        fmt::format("[App] build {}, the server's minimum {}: ok", OwnBuild(), file.MinimumBuild));
}

void AppUpdateCheck::RequireAppBuild(int minimum, const std::string& link,
                                     std::string_view source) {
  if (boxShown_ || !host_.OnPhone()) return;
  // An empty link keeps the one that is known already.
  if (!link.empty()) link_ = link;
  boxShown_ = true;
  engine::AppendLogLine(
      fmt::format("The server needs app build {} or newer, this is {} ({}): update box ({})",
                  minimum, OwnBuild(), source, link_));
  host_.Stop();
  if (!std::exchange(linkOpened_, true)) OpenDownload();
}

void AppUpdateCheck::OpenDownload() const {
  if (!link_.empty()) host_.OpenLink(link_);
}

}  // namespace login
