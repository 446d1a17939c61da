#pragma once

#include <cstdint>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/event.h"
#include "hud/kit/silk_price.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/stall/stall_window.h"
#include "net/records/stalls.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
class GuardValueTable;
struct StallSign;
}  // namespace net
namespace rules {
class Tables;
}

namespace features {

class Bag;
class Chat;
class GameMessages;
class ItemUse;
class OwnCharacterSource;
class PeopleInView;
class SilkPrices;
class StallNetwork;

// The stall that the player is in: his own, or somebody's whom he visits. Owned by the app; main
// thread only.
class PlayerStall {
 public:
  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    const rules::Tables& Tables;
    const net::GuardValueTable& Guard;
    GameMessages& Messages;
    const Chat& Talks;
    const PeopleInView& People;
    features::Bag& Bag;
    const ItemUse& Use;
    StallNetwork& Network;
    SilkPrices& Silk;
  };
  explicit PlayerStall(const Services& services);

  void OnSession(net::GameSession& session);
  static constexpr bool RunsInBackground = true;  // so does the trade
  void Tick(double now);
  void OnLeaveWorld();
  void OnOtherCharacter();
  void Check() const;

  const net::StallInfo& GetStallState() const { return stall_; }
  void StallOpen();
  void EnterStall(std::uint32_t ownerId);  // he stands beside it
  bool MayVisit() const;                   // false, and the player reads why: he keeps one himself

 private:
  void FillWindow();
  std::optional<hud::StallWindow::Contents> Laid() const;
  bool RefuseStallNow() const;
  bool OfferStallAvatarBox();
  void SendStallAvatarChoice(bool use);
  void AskTitle(std::string preset, void (PlayerStall::*entered)(std::string));
  void OpenNamed(std::string title);
  void Rename(std::string title);
  void AskOwnerMessage();
  void ToggleStallOperating();
  std::string DefaultStallTitle() const;
  std::string DefaultGreeting() const;
  int FreePlace(int wanted) const;  // negative: none
  void RegisterStallItem(const net::InventoryItem& item, int place);
  void EditStallEntry(int place);
  void SendGoods(net::UpdateStall goods, const hud::StoreAmountBox::StallPrice& price);
  void SetSilkPrices();  // of what lies there now
  hud::SilkPrice SilkOf(const net::StallSlot& slot) const;
  std::string PriceOf(const net::StallSlot& slot) const;  // of one piece
  void AskSilkPrices();
  void OpenStallEntryBuyBox(const net::StallSlot& slot);
  void BuyStallSlot(int place);
  void CloseOrLeaveStall();
  void SendStallChat(const std::string& text) const;
  void AskOfflineStall();

  void HearOpened(const net::StallOpened& opened);
  void HearSign(const net::StallSign& sign);
  void HearEntered(const net::StallEntered& entered);
  void HearUpdated(const net::StallUpdated& updated);
  void HearSale(const net::StallSaleMade& sale);
  void HearNetwork(net::GameSession& session);
  void HearOffline(const net::OfflineStallAnswer& answer);
  void HearClosed(const net::StallAnswer& closed);
  void Refused(std::uint16_t code) const;
  void Begin();
  void BeginOwn(std::string title);
  void Forget();
  void Changed();
  std::string NameOf(const net::InventoryItem& item) const;
  void Asks(int place);
  void CloseAmountBox();  // unless it asks something else

  const Services services_;
  hud::HudKit& kit_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  hud::StallWindow window_;
  net::StallInfo stall_;
  std::string title_, greeting_;  // the title that was asked for, and what he greeted with last
  std::vector<net::HeldStallAvatars> looks_;
  std::optional<net::HeldStallAvatars> look_;  // chosen for the stall that he is about to open
  std::vector<int> awaited_;  // places of new goods that nobody has answered for yet
  struct SilkWish {
    std::uint8_t BagSlot = 0;
    std::uint16_t Count = 0;
    std::uint32_t Price = 0;  // of one
    double Until = 0;         // then it was refused, or has got lost
  };
  std::map<std::uint8_t, SilkWish> silkWishes_;  // by places: told once that thing lies there
  int asksAbout_ = -1, asked_ = 0;  // the place of the last question for an amount, and its number
  bool goesOffline_ = false;
  double now_ = 0;
};

}  // namespace features
