/*
 * Decides which gateway the client uses. A list comes from the launch switches, or from the stored
 * copy and then the web, or as a last resort from the game's archive, and each goes through
 * ApplyRegions. That keeps the region in use by its name or leaves the choice to FirstPick once
 * the pings are in. SelectRegion alone writes the server's address and asks for a new connection.
 * Tick drives all of it, and pings_ and chosen_ go by the position in regions_, so they must
 * change together with the list.
 */
#include "login/connection/gateway_regions.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_data_context.h"
#include "login/server_address.h"
#include "net/records/login.h"
#include "net/session/game_session.h"

namespace login {
namespace {

constexpr const char* StoredList = "tornvale.regions";
constexpr const char* StoredChoice = "tornvale.region";  // the player's own
constexpr std::size_t FileLimit = 65'536;
constexpr double TestPause = 10;

// In all other states a login runs, which keeps its gateway.
constexpr net::StateSet NotConnected{net::SessionState::Disconnected, net::SessionState::Closed};
constexpr net::StateSet GatewayOnly{
    net::SessionState::ConnectingGateway, net::SessionState::VersionCheckSent,
    net::SessionState::ShardListAsked, net::SessionState::ReadyToLogin};

void Log(const std::string& text) {
  engine::AppendLogLine("[Region] " + text);
}

}  // namespace

GatewayRegions::GatewayRegions(Host host, ServerAddress& server, engine::Preferences& stored,
                               const gamedata::GameDataContext& data)
    : host_(std::move(host)), server_(server), stored_(stored), data_(data) {}

GatewayRegions::~GatewayRegions() = default;

void GatewayRegions::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::ShardListReceived>([this](const net::ShardListReceived& list) {
    // all_of is true for an empty list, so that case is ruled out first: no servers doesn't mean
    // full servers.
    shardsFull_ = !list.Shards.empty() && std::ranges::all_of(list.Shards, [](const auto& shard) {
      return shard.Current >= shard.Capacity;
    });
  }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { shardsFull_ = false; }));
}

bool GatewayRegions::IsBusy(int index) const {
  if (Staged.Busy >= 0) return index == Staged.Busy;
  // Only the chosen gateway has sent its shard list, so nothing is known about how full the others
  // are.
  return index == chosen_ && shardsFull_ && session_ &&
         session_->State() == net::SessionState::ReadyToLogin;
}

bool GatewayRegions::IsSettled() const {
  // With a list, a region must have been picked or the typed address kept. Without one, the
  // archive must have been tried, as it could still bring a list.
  return fetchTaken_ && (regions_.empty() ? divisionsTried_ : picked_);
}

bool GatewayRegions::AddressWasTyped() const {
  // An address counts as typed when it is neither the built-in one nor one stored for a region.
  return server_.InForce() != fmt::format("{}:{}", TORNVALE_GATEWAY, ServerAddress::DefaultPort) &&
         !server_.IsOfRegion();
}

void GatewayRegions::Tick(double now) {
  // Kept first, because a test started further down is stamped with it.
  now_ = now;
  if (!std::exchange(started_, true)) FetchRegions();
  TakeFetched();
  TryDivisionInfo();
  TakeResults();
}

void GatewayRegions::FetchRegions() {
  if (Staged.Regions) {
    fetchTaken_ = true;
    return ApplyRegions(ParseRegionList(*Staged.Regions), "fake");
  }
  try {
    // The stored list is used at once, so that the regions are there before the web answers or if
    // it doesn't.
    if (auto kept = stored_.Text(StoredList); !kept.empty())
      if (auto regions = ParseRegionsJson(kept); !regions.empty())
        ApplyRegions(std::move(regions), "cache");
  } catch (const std::exception&) {
    // The next good list takes its place.
  }
  const std::string folder = host_.FilesAddress();
  fetchTaken_ = folder.empty();
  if (!fetchTaken_)
    fetch_.Start("RegionsFetch", {"regions", FileAddress(folder, "regions.json"), FileLimit});
}

void GatewayRegions::TakeFetched() {
  const auto answer = fetch_.TryTake();
  if (!answer) return;
  fetchTaken_ = true;
  if (!answer->Body) return;
  try {
    auto regions = ParseRegionsJson(*answer->Body);
    // An empty list is turned down before anything is stored, so the last good one remains.
    if (regions.empty()) return Log("regions.json not used: no region switched on");
    stored_.SetText(StoredList, RegionsToJson(regions));
    stored_.Save();
    const auto same = [](const GatewayRegion& a, const GatewayRegion& b) {
      return a.ToString() == b.ToString();
    };
    // An unchanged list keeps its pings, its choice and a running test. Applying it again would
    // throw them away and measure anew.
    if (std::ranges::equal(regions, regions_, same))
      source_ = "web";
    else
      ApplyRegions(std::move(regions), "web");
  } catch (const std::exception& error) {
    Log(std::string("regions.json not used: ") + error.what());
  }
}

void GatewayRegions::TryDivisionInfo() {
  // Waits until the web has had its chance and the archive is open. The flag is set before
  // reading, so this happens once even when the files are missing.
  if (divisionsTried_ || !fetchTaken_ || !regions_.empty() || !data_.Media()) return;
  divisionsTried_ = true;
  const auto divisions = data_.Media()->TryReadFile("divisioninfo.txt");
  const auto port = data_.Media()->TryReadFile("gateport.txt");
  if (!divisions || !port) return;
  if (auto regions = RegionsFromDivisionInfo(*divisions, *port); !regions.empty())
    ApplyRegions(std::move(regions), "Media.pk2");
}

void GatewayRegions::ApplyRegions(RegionList regions, std::string source) {
  // Read before the list is replaced, since chosen_ points into the old one. If "B" was at 1 and
  // the new list is "B", "D", it is found again at 0.
  const std::string keep =
      chosen_ >= 0 ? regions_[static_cast<std::size_t>(chosen_)].Name : stored_.Text(StoredChoice);
  regions_ = std::move(regions);
  source_ = std::move(source);
  pings_.clear();
  testedAt_.reset();
  std::string entries;
  for (const GatewayRegion& region : regions_)
    entries += (entries.empty() ? "" : ", ") + region.ToString();
  Log(fmt::format("{} from {}: {}", regions_.size(), source_, entries));

  // Opens the choice again. If the name is gone and there are several regions, FirstPick decides
  // after the test.
  picked_ = false;
  chosen_ = FindRegion(regions_, keep);
  if (chosen_ < 0 && regions_.size() == 1) chosen_ = 0;
  if (chosen_ >= 0) SelectRegion(chosen_, false);
  PingRegions(true);
}

void GatewayRegions::PingRegions(bool force) {
  if (regions_.empty()) return;
  if (test_) {
    // The running test may be measuring an older list, so a forced one is remembered and follows
    // it. An unforced wish is dropped.
    testWanted_ |= force;
    return;
  }
  // Unforced tests start at least 10 seconds apart: after one at 50, a wish at 57 does nothing and
  // one at 60 starts the next.
  if (force || !testedAt_ || now_ - *testedAt_ >= TestPause) StartTest();
}

void GatewayRegions::StartTest() {
  testedAt_ = now_;
  testWanted_ = false;
  if (!Staged.Pings) {
    test_ = std::make_unique<RegionTest>(regions_);
    return;
  }
  pings_.clear();
  for (const std::string_view each : engine::Split(*Staged.Pings, ','))
    pings_.push_back(engine::ParseInteger<int>(each));
  // One ping for each region: with two regions "80,x,35" loses the 35, with four the last has no
  // ping.
  pings_.resize(regions_.size());
  FirstPick();
}

void GatewayRegions::TakeResults() {
  const auto* results = test_ ? test_->Results() : nullptr;
  if (!results) return;
  // Results go by position, so those of a list that has been replaced meanwhile are dropped.
  if (test_->Regions() == regions_) {
    pings_.clear();
    std::string line = "test:";
    for (std::size_t i = 0; i < results->size(); ++i) {
      const RegionTest::Result& result = (*results)[i];
      pings_.push_back(result.Best);
      line +=
          fmt::format(" {}={} ({})", regions_[i].Name,
                      result.Best ? std::to_string(*result.Best) + "ms" : "closed", result.Probes);
    }
    Log(line);
    FirstPick();
  }
  // results points into the test, so it must not be used after this.
  test_.reset();
  if (testWanted_) StartTest();
}

void GatewayRegions::FirstPick() {
  // One automatic choice for each list: later tests refresh the pings but don't move the player.
  if (picked_) return;
  const int index = PickRegion(regions_, stored_.Text(StoredChoice), pings_);
  if (index < 0) return;
  Log("first pick " + regions_[static_cast<std::size_t>(index)].Name + " by the lowest ping");
  SelectRegion(index, false);
}

void GatewayRegions::SelectRegion(int index, bool byPlayer) {
  if (index < 0 || static_cast<std::size_t>(index) >= regions_.size()) return;
  picked_ = true;
  // Read before StoreRegion changes it, to tell below whether the address is really another one.
  const std::string before = server_.InForce();
  // An automatic choice yields to a typed address, while a click by the player replaces it.
  // picked_ is set in either case, so FirstPick doesn't come back to it.
  if (!byPlayer && AddressWasTyped()) {
    chosen_ = -1;  // what the player typed stays
    return;
  }
  chosen_ = index;
  const GatewayRegion& region = regions_[static_cast<std::size_t>(index)];
  if (byPlayer) stored_.SetText(StoredChoice, region.Name);
  server_.StoreRegion(region.Host, region.Port);
  Log((byPlayer ? "chosen: " : "using: ") + region.ToString());

  if (before == server_.InForce() || !session_) return;
  const bool open = GatewayOnly.Has(session_->State());
  // Past the gateway the new address is only stored, and the running session is left alone.
  if (!open && !NotConnected.Has(session_->State())) return;
  // An automatic choice doesn't disturb a login under way, but the player's own does.
  if (!byPlayer && host_.LoginRuns()) return;
  // The old line is closed and its answers voided before a new connection is asked for. If nothing
  // was connected, only the closing is left out.
  if (open) session_->Close();
  host_.AddressChanged();
  RegionGatewayWanted = true;
}

}  // namespace login
