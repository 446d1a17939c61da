#pragma once

#include <vector>

#include "engine/core/event.h"
#include "hud/windows/repair/repair_all_box.h"
#include "net/records/items.h"

namespace hud {
class HudKit;
}
namespace net {
class GameSession;
}
namespace rules {
class Tables;
}

namespace features {

class NpcMenu;
class NpcTalk;
class OwnCharacterSource;

// A smith mends one thing, or all of them at once. Owned by the app; main thread only.
class Repairs {
 public:
  Repairs(hud::HudKit& kit, OwnCharacterSource& own, const rules::Tables& tables, NpcTalk& talk,
          NpcMenu& menu);

  void OnSession(net::GameSession& session);

  void RequestRepair(const net::InventoryItem& item);
  void RepairAllItems();  // after a question that names the price

 private:
  void ConfirmRepairAll(std::int64_t cost);

  hud::HudKit& kit_;
  OwnCharacterSource& own_;
  const rules::Tables& tables_;
  NpcTalk& talk_;
  hud::RepairAllBox box_;
  engine::Subscription ended_;
  net::GameSession* session_ = nullptr;
  engine::Subscription heard_;
};

}  // namespace features
