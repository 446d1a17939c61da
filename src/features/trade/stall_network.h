#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/stall_network/stall_network_window.h"
#include "net/records/stall_network.h"
#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}
namespace rules {
class Tables;
}

namespace features {

class Chat;
class GameMessages;
class SilkPrices;

// The goods of all stalls of a town: searched, and bought from afar. Owned by the app; main thread
// only.
class StallNetwork {
 public:
  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    const rules::Tables& Tables;
    GameMessages& Messages;
    Chat& Talks;
    SilkPrices& Silk;
  };
  explicit StallNetwork(const Services& services);

  void OnSession(net::GameSession& session);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  static constexpr bool RunsInBackground = true;  // answers are awaited there too
  void Tick(double now);
  void OnLeaveWorld();
  void Check() const;

  bool Staged = false;  // it is there without a server, and then everywhere
  bool IsStallNetworkAvailable() const;
  void OpenStallNetwork();  // or close it
  // Whether a stall that is opened for trade joins; `key` calls the question off.
  void AskStallNetworkRegister(const void* key, std::function<void(bool joins)> answer);

  // For scripts: whether all that was asked is answered, what that was, and why it was refused.
  bool IsIdle() const { return !mayStay_ && !asked_ && !wanted_ && !bought_; }
  const std::string& LastRequest() const { return request_; }
  const std::string& LastRefusal() const { return refusal_; }  // empty: it wasn't
  bool AnswerBuy(bool yes);                                    // false: nothing is asked

 private:
  // One question at a time: so an answer belongs to it.
  struct Asked {
    net::SearchNetwork Wish;
    double Until = 0;
  };
  struct Purchase {
    std::uint64_t Serial = 0;
    double Until = 0;
  };
  bool MayOpen() const;
  void RequestStallNetworkSearch(const net::SearchNetwork& wish);
  void AskNextPage();
  void EndSearch();
  void OnStallNetworkSearchAnswer(const net::NetworkPage& page);
  bool Answers(const net::NetworkPage& page) const;
  hud::ShownOffer Describe(const net::StallNetworkOffer& offer) const;
  std::string AskToBuy(const hud::ShownOffer& shown);
  void SendStallNetworkBuy(const net::StallNetworkOffer& offer, const hud::SilkPrice& silk);
  void OnStallNetworkBuyAnswer(const net::NetworkBought& bought);

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  world::Surroundings around_;
  hud::StallNetworkWindow window_;
  std::optional<Asked> asked_;
  std::optional<net::SearchNetwork> wanted_;  // as soon as that is answered
  std::optional<Purchase> bought_;
  bool mayStay_ = false;  // it was opened where it may be
  std::string request_, refusal_;
  double now_ = 0;
};

}  // namespace features
