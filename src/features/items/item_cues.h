#pragma once

#include <cstdint>
#include <functional>
#include <string_view>

#include "engine/core/event.h"
#include "net/records/item_moves.h"

namespace gamedata {
class GameDataContext;
struct ObjectRow;
}  // namespace gamedata
namespace net {
class GameSession;
struct OwnCharacterData;
}  // namespace net
namespace render {
class SoundPlayer;
}

namespace features {

class OwnCharacterSource;

// What is heard and seen when the own character puts something on or takes it off, or drinks. Owned
// by the app; main thread only.
class ItemCues {
 public:
  ItemCues(const gamedata::GameDataContext& data, OwnCharacterSource& own,
           render::SoundPlayer& sounds);

  void OnSession(net::GameSession& session);

  // One of the game's named effects, on the own body; false: the game has none of this name.
  std::function<bool(std::string_view effect)> PlayEffect;

  void PlayPotion() const;

 private:
  void ShowWorn(const net::ItemMoveRecord& moved) const;
  void PlayItemStateEffect(const gamedata::ObjectRow& row, bool worn) const;
  void PlaySetItemEffect(bool active) const;
  int CountSetItems(const net::OwnCharacterData& own) const;  // whole sets, in one piece or many
  void FollowSets();
  void PlayRustle(const gamedata::ObjectRow& row) const;
  void PlayEquipSound(const gamedata::ObjectRow& row, int slot, std::uint32_t durability) const;

  const gamedata::GameDataContext& data_;
  OwnCharacterSource& own_;
  render::SoundPlayer& sounds_;
  engine::Subscription moved_, entered_;
  int setItems_ = 0;
};

// How the table of sounds calls what is worn: "SWORD", "HEAVY"; empty: it makes no sound.
std::string_view ItemTypeText(const gamedata::ObjectRow& row);

}  // namespace features
