/*
 * Enters the news of pets in the opcode table, events only; the orders to them have their own
 * function, `AddPetOrderRows`, which must be called as well.
 */
#include "net/records/pets.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddPetRows(OpcodeTable& table) {
  table.Event<PetSummoned>({0x4580, "PetSummoned", InWorld});
  table.Event<PetGone>({0x4581, "PetGone", InWorld});
  table.Event<PetHp>({0x4582, "PetHp", InWorld});
  table.Event<PetUpdated>({0x30C9, "PetUpdated", InWorld});
  table.Event<PetSummonMessage>({0x4583, "PetSummonMessage", InWorld});
  table.Event<PetError>({0x4584, "PetError", InWorld});
  table.Event<GuildSoldier>({0x4C83, "GuildSoldier", InWorld});
}

}  // namespace net
