/*
 * Answers which guard menu entries are on and which address belongs to a side link. Switches come
 * from the ini file alone; links come from what the session told, and else from the file's [Links]
 * section. OnSession keeps the told values up to date, and OpenSideLink passes a found address to
 * the host.
 */
#include "features/menu/guard_features.h"

#include <algorithm>
#include <array>
#include <optional>

#include "engine/log/app_log.h"
#include "engine/platform/address.h"
#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "net/session/game_session.h"
#include "net/session/session_events.h"

namespace features {
namespace {

// What stands behind "name=", in any case.
std::optional<std::string_view> ValueIn(std::string_view line, std::string_view name) {
  // The length is checked first, so that the index stays inside the line. The equals sign must
  // follow the name at once: "menuranking= 0" gives "0", but "MenuRanking = 0" doesn't match.
  if (line.size() <= name.size() || line[name.size()] != '=' ||
      !engine::EqualIgnoringCase(line.substr(0, name.size()), name))
    return std::nullopt;
  return engine::Trim(line.substr(name.size() + 1));
}

}  // namespace

void GuardFeatures::OnSession(net::GameSession& session) {
  // Dropping the old subscriptions first keeps an earlier session from writing into told_.
  heard_.clear();
  heard_.push_back(
      session.On<net::GuardFeatures>([this](const net::GuardFeatures& told) { told_ = told; }));
  heard_.push_back(
      session.On<net::SessionRestarted>([this](const net::SessionRestarted&) { told_ = {}; }));
}

std::string GuardFeatures::File() const {
  const auto file = host_.GameFolder() / "setting" / "ombrelis_features.ini";
  try {
    // A missing file and one that fails to be read both end as empty text; only the failure is
    // logged.
    const auto bytes = engine::ReadFileIfThere(file);
    return bytes ? std::string(engine::AsText(*bytes)) : std::string();
  } catch (const std::exception& error) {
    engine::AppendLogLine(error.what());
    return {};
  }
}

bool GuardFeatures::IsGuardFeatureOn(std::string_view name) const {
  // The lines are views into this string, so it must outlive the loop.
  const std::string file = File();
  for (const std::string_view line : engine::SplitLines(file))
    if (const auto value = ValueIn(engine::Trim(line), name)) return *value != "0";
  return true;
}

std::string GuardFeatures::GuardFeatureLink(std::string_view name) const {
  using Links = net::GuardFeatures;
  constexpr std::array<std::pair<std::string_view, Links::Link>, 4> Told{
      {{"Discord", Links::ChatServer},
       {"Facebook", Links::FirstPage},
       {"Website", Links::SecondPage},
       {"WhatsApp", Links::Messenger}}};
  const auto told = std::ranges::find(Told, name, &std::pair<std::string_view, Links::Link>::first);
  // A told address that can't be split doesn't end the search; the file gets its turn.
  if (told != Told.end())
    if (const auto address = engine::SplitWebAddress(told_.Links[told->second]))
      return address->Text();

  const std::string file = File();
  bool inLinks = false;
  for (std::string_view line : engine::SplitLines(file)) {
    line = engine::Trim(line);
    if (line.starts_with('[')) {
      // Any other heading ends the section again.
      inLinks = engine::EqualIgnoringCase(line, "[Links]");
    } else if (const auto value = inLinks ? ValueIn(line, name) : std::nullopt) {
      const auto address = engine::SplitWebAddress(*value);
      // The first entry found is final: if its address is unusable, the result is empty and later
      // lines aren't tried.
      return address ? address->Text() : std::string();
    }
  }
  return {};
}

void GuardFeatures::OpenSideLink(std::string_view name) const {
  const std::string address = GuardFeatureLink(name);
  if (!address.empty() && !host_.OpenLink(address)) host_.LinkFailed(address);
}

}  // namespace features
