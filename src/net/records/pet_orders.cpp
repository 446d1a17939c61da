#include "net/records/pet_orders.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddPetOrderRows(OpcodeTable& table) {
  constexpr std::uint8_t Category = 12;
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<Ride>(request(0x8506, "Ride"));
  table.Request<PetAttack>(request(0x8507, "PetAttack"));
  table.Request<PetFollow>(request(0x8509, "PetFollow"));
  table.Request<Unsummon>(request(0x850A, "Unsummon"));
  table.Request<EndRide>(request(0x850B, "EndRide"));
  table.Request<SetPetMode>(request(0x850D, "SetPetMode"));
}

}  // namespace net
