#include "net/records/item_use.h"

#include "net/records/item_casts.h"
#include "net/records/item_moves.h"
#include "net/records/storages.h"
#include "net/session/opcode_rows.h"

namespace net {

void AddItemRows(OpcodeTable& table) {
  table.Request<ItemMove>({0x7034, "ItemMove"});
  table.Event<ItemMoved>({0xB034, "ItemMoved"});
  table.Request<UseItem>({0x704C, "UseItem"});
  table.Event<ItemUsed>({0xB04C, "ItemUsed"});
  table.Request<OpenStorage>({0x8403, "OpenStorage"});
  table.Request<OpenGuildStorage>({0x8404, "OpenGuildStorage"});
  table.Request<CloseGuildStorage>({0x8405, "CloseGuildStorage"});
  table.Event<StorageOpened>({0x4403, "StorageOpened"});
  table.Event<GuildStorageOpened>({0x4404, "GuildStorageOpened"});
  table.Event<ItemChanged>({0x4380, "ItemChanged"});
  table.Event<ItemGained>({0x4381, "ItemGained"});
  table.Request<PickUp>({0x8206, "PickUp"});
  table.Request<SaveQuickSlots>({0x8013, "SaveQuickSlots"});
  table.Event<TeleportCancelled>({0x4480, "TeleportCancelled", InWorld});
  table.Request<ItemCastDone>({0x8305, "ItemCastDone"});
  table.Event<OwnStateNotice>({0x4088, "OwnStateNotice"});
}

}  // namespace net
