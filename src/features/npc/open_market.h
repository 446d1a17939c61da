#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/market/open_market_alarm.h"
#include "hud/windows/market/open_market_window.h"
#include "net/records/market.h"

namespace gamedata {
class GameDataContext;
}
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
class GuardValueTable;
}  // namespace net
namespace rules {
class Tables;
}

namespace features {

class GameMessages;
class NpcMenu;
class NpcTalk;
class SilkPrices;

// The market behind whoever of the town keeps it: what the player sells, seeks and buys there, and
// the notice that something of his was sold. Owned by the app; main thread only.
class OpenMarket {
 public:
  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    const rules::Tables& Tables;
    GameMessages& Messages;
    SilkPrices& Silk;
    NpcTalk& Talk;
    NpcMenu& Menu;
    const net::GuardValueTable& Guard;  // without one nothing costs silk
  };
  explicit OpenMarket(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  static constexpr bool RunsInBackground = true;  // answers are awaited there too
  void Tick(double now);
  void OnLeaveWorld();
  void OnOtherCharacter();
  void Check() const;

 private:
  using Contents = net::MarketPageReceived::Contents;
  // One question at a time, so that an answer belongs to it. The same one isn't asked twice; but
  // when an earlier one was given up, whose answer may still come, he asks once more.
  struct Question {
    std::string Words;  // what makes it the same, with its page
    int Page = 0;
    Contents Kind = Contents::Found;
    std::function<bool()> Send;
  };
  void FillWindow();
  void OpenOpenMarket();
  bool IsAtKeeper() const;
  void Ask(Question question);
  template <class Message>
  void Ask(Contents kind, std::string words, const Message& message);
  void AskPage(int page);  // of what was asked for last
  void AskAgain();         // something has changed there
  void Hear(const net::MarketPageReceived& page);
  void HearState(const net::OpenMarketState& state);
  void HearError(std::uint16_t code);
  void HearSold(const net::MarketSold& sold);
  void Tell(std::string_view key, std::uint32_t refId, std::uint32_t count);
  std::string NameOf(std::uint32_t refId) const;
  int WaitingForOwner() const;  // things and gold

  hud::OpenMarketWindow::Contents Laid() const;
  std::vector<hud::ItemGrid::Item> Things() const;
  void Search(std::uint32_t group, const std::string& text);
  void AskToBuy(const hud::OpenMarketWindow::Listing& listing);
  void AskToOrder(std::uint32_t refId);
  void AskToOrder(const std::string& name);
  void AskToList(const net::InventoryItem& item);
  std::vector<std::uint32_t> KindsNamed(std::string_view text) const;

  const Services services_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::OpenMarketWindow window_;
  hud::OpenMarketAlarm alarm_;
  net::OpenMarketState state_;
  net::MarketPageReceived page_;
  std::optional<Question> asked_, wanted_, last_;  // the second as soon as the first is answered
  double until_ = 0;                               // of the first
  std::optional<Question> missed_;                 // given up, and nothing asked since
  bool askedTwice_ = false;                        // the first
  double lateUntil_ = 0;                           // an answer may belong to one before
  bool opens_ = false;                             // its keeper was asked
  std::shared_ptr<void> talk_;                     // with him; the window closes with it
  engine::Subscription ended_;
  double now_ = 0;
};

}  // namespace features
