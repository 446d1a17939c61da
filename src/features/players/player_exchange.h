#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "hud/windows/exchange/exchange_window.h"
#include "rules/exchanges.h"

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

namespace features {

class Bag;
class GameMessages;
class OwnCharacterSource;
class PeopleInView;

// The exchange with another player, from its opening to its end: what each lays out, and what the
// player makes of it. Owned by the app; main thread only.
class PlayerExchange {
 public:
  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    const rules::Tables& Tables;
    const net::GuardValueTable& Guard;
    GameMessages& Messages;
    const PeopleInView& People;
    features::Bag& Bag;
  };
  explicit PlayerExchange(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud) { hud_ = &hud; }
  static constexpr bool RunsInBackground = true;  // so does the exchange
  void Tick(double now);
  void OnLeaveWorld();
  void Check() const;

  const net::ExchangeState& GetExchangeState() const;
  void PlaceExchangeItem(const net::InventoryItem& item);
  void RemoveExchangeItem(int place);
  void AskExchangeGold();

 private:
  void FillWindow();
  std::optional<hud::ExchangeWindow::Offers> Laid() const;
  hud::ExchangeWindow::Step NextStep() const;
  void TakeStep();
  void AskToCallOff();
  void OnExchangeStarted(std::uint32_t partner);
  void HearOffer(const net::PartnerOffer& offer);
  void ShowExchangeResult(std::uint16_t code, bool success);
  template <class Message>
  void Send(const Message& message);  // nothing else is sent before its answer
  void Forget();

  const Services services_;
  hud::HudKit& kit_;
  net::GameSession* session_ = nullptr;
  hud::GameHud* hud_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::ExchangeWindow window_;
  rules::ExchangeTime now_{0};
  bool rests_ = false;   // the main button, from the next tick on: it means something else now
  bool warned_ = false;  // that he has taken something back
};

}  // namespace features
