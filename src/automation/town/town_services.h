/*
 * Bundles references to everything a trip to town works with, so that its parts can be built from
 * one argument. Forward declarations are enough, as nothing is held by value.
 */
#pragma once

namespace engine {
class Engine;
}
namespace features {
class BagTransfers;
class ItemUse;
class NpcMenu;
class NpcTalk;
class OwnCharacterSource;
class OwnSide;
class Repairs;
class Scrolls;
class Shop;
class Storage;
class WeaponSets;
}  // namespace features
namespace gamedata {
class GameDataContext;
}
namespace hud {
class HudKit;
}
namespace rules {
class Tables;
}
namespace world {
struct ViewState;
}

namespace automation {

class HuntRights;
class HuntSettings;
class MapWalker;

// What trips to town are made with.
struct TownServices {
  // A copy, such as those TownLoop and TownTrip keep, refers to the same objects, so these must
  // outlive it. References can't be set anew, so a copy can't be assigned to later.
  engine::Engine& Engine;
  hud::HudKit& Kit;
  const gamedata::GameDataContext& Data;
  const rules::Tables& Tables;
  features::OwnCharacterSource& Own;
  const features::OwnSide& Side;
  HuntSettings& Settings;
  const HuntRights& Rights;
  MapWalker& Walker;
  features::NpcTalk& Talk;
  features::NpcMenu& Menu;
  features::Shop& Shop;
  features::Storage& Storage;
  features::Repairs& Mends;
  features::ItemUse& Use;
  features::BagTransfers& Transfers;
  const features::Scrolls& Scrolls;
  const features::WeaponSets& Sets;
  const world::ViewState& View;
};

}  // namespace automation
