#pragma once

#include "net/records/items.h"

namespace gamedata {
struct ObjectRow;
}
namespace hud {
class HudKit;
}
namespace rules {
class Tables;
}

namespace features {

class ItemUse;
class OwnServants;
class PetList;

// Food, remedies and revival go to the current pet when they help it, else to the first whom they
// do. Owned by the app; main thread only.
class PetAids {
 public:
  struct Services {
    hud::HudKit& Kit;
    ItemUse& Use;
    const PetList& Pets;
    const OwnServants& Servants;
    const rules::Tables& Tables;
  };
  explicit PetAids(const Services& services);

 private:
  bool Give(const net::InventoryItem& item, const gamedata::ObjectRow& row) const;

  Services services_;
};

}  // namespace features
