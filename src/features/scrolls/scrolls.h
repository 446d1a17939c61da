#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/event.h"
#include "hud/panels/casting/casting_bar.h"
#include "net/records/item_use.h"
#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
struct ObjectRow;
}  // namespace gamedata
namespace hud {
class GameHud;
}
namespace net {
class GameSession;
}

namespace features {

class GameMessages;
class ItemUse;

// Scrolls that lead away or call somebody back: asks where to, or on whom, and shows how long one
// reads. Owned by the app; main thread only.
class Scrolls {
 public:
  struct Services {
    hud::HudKit& Kit;
    const gamedata::GameDataContext& Data;
    GameMessages& Messages;
    ItemUse& Use;
  };
  explicit Scrolls(const Services& services);

  void OnSession(net::GameSession& session);
  void OnHud(hud::GameHud& hud);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void OnLeaveWorld() { bar_.Hide(); }
  static constexpr bool RunsInBackground = true;
  void Tick(double now) { bar_.Step(now); }

  bool IsReading() const { return bar_.IsShowing(); }  // or he waits there for something else
  // Asks where such a scroll shall lead; none: one that nobody has, and that leads nowhere.
  void AskReverseScrollTarget(const std::optional<net::InventoryItem>& scroll);

 private:
  using Item = net::InventoryItem;
  bool Ask(const Item& item, const gamedata::ObjectRow& row);
  void PickAppointedPoint(const std::optional<Item>& scroll);
  void ReadReverseScroll(const std::optional<Item>& scroll, const net::UseItem& wish);
  void CallBack(const Item& item);
  void ShowItemCastBar(const gamedata::ObjectRow& row);
  void ShowTeleportCancelResult();

  Services services_;
  hud::CastingBar bar_;
  hud::GameHud* hud_ = nullptr;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  world::Surroundings around_;
};

}  // namespace features
