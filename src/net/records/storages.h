#pragma once

#include <cstdint>
#include <vector>

#include "net/records/items.h"
#include "net/records/result.h"

// Where somebody of the town keeps things for a player, and for his guild.
namespace net {

struct AskNpc {
  std::uint32_t NpcId = 0;
  void Fields(auto& f) { f("NpcId", NpcId); }
};
struct OpenStorage : AskNpc {};
struct OpenGuildStorage : AskNpc {};  // one member at a time has it, until he closes it
struct CloseGuildStorage : AskNpc {};

// As it opens.
struct StoreContents {
  net::Result Result;
  std::uint64_t Gold = 0;
  std::uint8_t Size = 0;
  std::vector<InventoryItem> Items;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Gold", Gold);
    f("Size", Size);
    f("Items", Items);
  }
};
struct StorageOpened : StoreContents {};
struct GuildStorageOpened : StoreContents {};

}  // namespace net
