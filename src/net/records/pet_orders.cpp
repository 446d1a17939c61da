/*
 * Enters the orders to the own pets, and the two events that answer some of them, in the opcode
 * table.
 */
#include "net/records/pet_orders.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddPetOrderRows(OpcodeTable& table) {
  constexpr std::uint8_t Category = 12;
  // Fills in the columns that all requests here share, so a row differs only in opcode and name.
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<Ride>(request(0x8506, "Ride"));
  table.Request<PetAttack>(request(0x8507, "PetAttack"));
  table.Request<PetFollow>(request(0x8509, "PetFollow"));
  table.Request<Unsummon>(request(0x850A, "Unsummon"));
  table.Request<EndRide>(request(0x850B, "EndRide"));
  table.Request<SetPetMode>(request(0x850D, "SetPetMode"));
  table.Request<PetGrab>(request(0x8508, "PetGrab"));
  table.Request<ListPets>(request(0x850C, "ListPets"));
  table.Request<SetPetOptions>(request(0x850E, "SetPetOptions"));
  table.Request<RenamePet>(request(0x850F, "RenamePet"));
  table.Request<SellPet>(request(0x70C7, "SellPet"));
  // One event answers both `PetAttack` and `PetGrab`; its `Command` tells which, 8 or 2.
  table.Event<PetCommandAnswer>({0x4508, "PetCommandAnswer", InWorld});
  table.Event<PetSettingsAnswer>({0x450E, "PetSettingsAnswer", InWorld});
}

}  // namespace net
