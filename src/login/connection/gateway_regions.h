#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "login/connection/region_list.h"
#include "login/connection/region_test.h"
#include "login/connection/web_file.h"
#include "net/session/session_state.h"

namespace engine {
class Preferences;
}
namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
struct ShardListReceived;
}  // namespace net

namespace login {

class ServerAddress;

// The gateways around the world: keeps their list, measures them, and sets the server's address to
// the one that the player chose, else to the fastest. Owned by the app; main thread only.
class GatewayRegions {
 public:
  static constexpr bool RunsInBackground = false;

  // What launch switches put in place of the network; set before the first frame.
  struct Staging {
    std::optional<std::string> Regions;  // "Name@host:port;..."
    std::optional<std::string> Pings;    // "80,x,35"
    int Busy = -1;                       // this region
  };
  struct Host {
    std::function<std::string()> FilesAddress;  // the folder of "regions.json"; empty: none
    std::function<bool()> LoginRuns;
    std::function<void()> AddressChanged;  // what was asked of the old gateway is void
  };
  GatewayRegions(Host host, ServerAddress& server, engine::Preferences& stored,
                 const gamedata::GameDataContext& data);
  ~GatewayRegions();

  Staging Staged;
  bool RegionGatewayWanted = false;  // another one was chosen; whoever connects clears it

  const RegionList& Regions() const { return regions_; }
  int RegionIndex() const { return chosen_; }                // -1: none
  const std::vector<Ping>& Pings() const { return pings_; }  // empty until measured
  bool IsBusy(int index) const;                              // no server behind it has room
  bool IsSettled() const;  // nothing more is about to change the address

  void OnSession(net::GameSession& session);
  void Tick(double now);
  void SelectRegion(int index, bool byPlayer);
  void PingRegions(bool force);

 private:
  void FetchRegions();
  void TakeFetched();
  void TryDivisionInfo();
  void ApplyRegions(RegionList regions, std::string source);
  void StartTest();
  void TakeResults();
  void FirstPick();
  bool AddressWasTyped() const;

  Host host_;
  ServerAddress& server_;
  engine::Preferences& stored_;
  const gamedata::GameDataContext& data_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;

  RegionList regions_;
  std::string source_;
  int chosen_ = -1;
  bool picked_ = false;  // since the list came
  std::vector<Ping> pings_;
  bool shardsFull_ = false;

  bool started_ = false, fetchTaken_ = false, divisionsTried_ = false;
  WebFileFetch fetch_;
  double now_ = 0;
  std::optional<double> testedAt_;
  bool testWanted_ = false;  // once the running one has ended
  std::unique_ptr<RegionTest> test_;
};

}  // namespace login
