/*
 * Enters the messages about fighting and skills in the opcode table, requests first and then
 * events, each with the record type that describes its fields.
 */
#include "net/records/actions.h"

#include "net/session/opcode_rows.h"

namespace net {

void AddActionRows(OpcodeTable& table) {
  constexpr std::uint8_t Skills = 4;  // the category of their refusals
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    OpcodeRow row{opcode, name};
    // Set by name, so the fields between the name and the category keep their defaults.
    row.Category = Skills;
    return row;
  };
  table.Request<Attack>(request(0x8203, "Attack"));
  table.Request<CancelAction>(request(0x8204, "CancelAction"));
  table.Request<Berserk>(request(0x70A7, "Berserk"));
  table.Request<CastSkill>(request(0x8201, "CastSkill"));
  table.Request<CastSkillAt>(request(0x8202, "CastSkillAt"));
  table.Event<ActionStarted>({0xB070, "ActionStarted"});
  // Has the same fields as ActionStarted; CastId links it to the cast it belongs to.
  table.Event<ActionResult>({0xB071, "ActionResult"});
  table.Event<SkillImpact>({0xB0BC, "SkillImpact"});
  table.Event<BerserkOrbs>({0x418B, "BerserkOrbs"});
  table.Event<SkillEffect>({0x418C, "SkillEffect"});
  table.Event<ActionState>({0x4280, "ActionState"});
  table.Event<SkillError>({0x4287, "SkillError"});
}

}  // namespace net
