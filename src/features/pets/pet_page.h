#pragma once

#include <cstdint>
#include <vector>

#include "features/pets/pet_times.h"
#include "hud/body/body_preview.h"
#include "hud/windows/pets/cos_page_window.h"

namespace net {
class GameSession;
class GuardValueTable;
}  // namespace net

namespace features {

class Bag;
class BagTransfers;
class OwnServants;
class PetBar;
class PetList;
class PetOrders;
class Tidying;

// The window of the own servants: how the chosen one fares, what it carries, and what it does by
// itself. Owned by the app; main thread only.
class PetPage {
 public:
  static constexpr bool RunsInBackground = false;

  using Item = net::InventoryItem;
  struct Services {
    hud::HudKit& Kit;
    gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    world::ModelStore& Models;
    const net::GuardValueTable& Guard;
    PetList& Pets;
    OwnServants& Servants;
    PetOrders& Orders;
    PetBar& Bar;
    PetTimes& Times;
    features::Bag& Bag;
    BagTransfers& Transfers;
    Tidying& Tidy;
  };
  explicit PetPage(const Services& services);

  // Whether one gathers by itself.
  engine::Callback<bool(const net::PetRecord&)> Gathers;
  engine::Callback<void(bool on)> SetGathers;
  engine::Callback<void()> OpenFilter;
  // Somebody buys what a cart carries; taps and a button sell it then.
  engine::Callback<bool()> MaySellGoods;
  engine::Callback<void(const Item&)> SellGood;
  engine::Callback<void()> SellAllGoods;

  void OnSession(net::GameSession& session);
  void Tick(double now);
  void OnLeaveWorld() { body_.Release(); }

  void Toggle(std::uint32_t petId);
  void ShowInBagsPlace(std::uint32_t petId);  // what it carries, instead of the own things
  void LeaveBagsPlace();

 private:
  void FillWindow();
  void FillBag();
  const net::PetRecord* Shown() const;  // null: nobody is out
  net::BagId ShownBag() const;
  void Look(const net::PetRecord& pet);
  void AskDrop(const Item& item);
  bool MayTidy(hud::CosPageWindow::Tidying way) const;
  void StartTidying(hud::CosPageWindow::Tidying way);

  Services services_;
  net::GameSession* session_ = nullptr;
  hud::CosPageWindow window_;
  hud::CosPageWindow::View view_;
  std::vector<PetTimes::Service> times_;
  hud::BodyPreview body_;
  bool pictureSeen_ = false;
  net::BagId bag_;  // that the window shows
  engine::Subscription changed_;
};

}  // namespace features
