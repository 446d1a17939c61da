/*
 * Enters the academy messages in the opcode table, tying each opcode to the record type that
 * describes its fields. Requests share one set of conditions through a small helper; events give
 * their opcode, name and the InWorld state and leave the rest of the row at its defaults.
 */
#include "net/records/academy.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddAcademyRows(OpcodeTable& table) {
  constexpr std::uint8_t Category = 29;
  // What is the same for all requests here stands in one place; a request with other conditions
  // needs a row of its own.
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<AcademyPage>(request(0x8910, "AcademyPage"));
  table.Request<RegisterAcademy>(request(0x8911, "RegisterAcademy"));
  table.Request<ModifyAcademy>(request(0x8912, "ModifyAcademy"));
  table.Request<DeleteAcademyListing>(request(0x747C, "DeleteAcademyListing"));
  table.Request<JoinAcademy>(request(0x8913, "JoinAcademy"));
  table.Request<AnswerAcademyJoin>(request(0x347F, "AnswerAcademyJoin"));
  table.Request<InviteToAcademy>(request(0x8915, "InviteToAcademy"));
  table.Request<LeaveAcademy>(request(0x8917, "LeaveAcademy"));
  table.Request<DissolveAcademy>(request(0x8918, "DissolveAcademy"));
  // ExpelFromAcademy and Graduate have the same single field, a member's name; being separate
  // types, they can each have a row.
  table.Request<ExpelFromAcademy>(request(0x8919, "ExpelFromAcademy"));
  table.Request<Graduate>(request(0x891A, "Graduate"));
  table.Request<SetAcademyGrade>(request(0x891B, "SetAcademyGrade"));
  table.Request<SetAcademyNotice>(request(0x891C, "SetAcademyNotice"));
  table.Request<PassAcademyBuff>(request(0x891D, "PassAcademyBuff"));
  table.Request<AcademyService>(request(0x891E, "AcademyService"));
  // Unlike AcademyService, this carries the cost besides the NPC.
  table.Request<FoundAcademy>(request(0x891F, "FoundAcademy"));
  table.Event<AcademyPageReceived>({0x4910, "AcademyPageReceived", InWorld});
  table.Event<AcademyListingDeleted>({0xB47C, "AcademyListingDeleted", InWorld});
  table.Event<AcademyJoinAsked>({0x4985, "AcademyJoinAsked", InWorld});
  // For somebody without an academy the record ends after InAcademy.
  table.Event<AcademyReceived>({0x4986, "AcademyReceived", InWorld});
  table.Event<AcademyMatchResult>({0x4987, "AcademyMatchResult", InWorld});
  table.Event<AcademyMessage>({0x4988, "AcademyMessage", InWorld});
  // Request holds the opcode of what was refused, so one event serves for many requests.
  table.Event<AcademyFailed>({0x4989, "AcademyFailed", InWorld});
}

}  // namespace net
