/*
 * Registers the guild messages and keeps the copy of the own guild up to date. GuildReceived
 * brings the whole guild; ApplyChange then works a single member's news into it, finding him by
 * Number and leaving the guild's other fields alone.
 */
#include "net/records/guild.h"

#include <algorithm>

#include "net/session/opcode_rows.h"

namespace net {

void AddGuildRows(OpcodeTable& table) {
  constexpr std::uint8_t Category = 16;
  // Fills the columns up to Category for the requests that need it; the rows written out further
  // down leave it at its default.
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<CreateGuild>(request(0x8801, "CreateGuild"));
  table.Request<DisbandGuild>(request(0x8802, "DisbandGuild"));
  table.Request<LeaveGuild>(request(0x8803, "LeaveGuild"));
  table.Request<LevelUpGuild>(request(0x8804, "LevelUpGuild"));
  table.Request<InviteToGuild>(request(0x8805, "InviteToGuild"));
  table.Request<ExpelFromGuild>(request(0x8809, "ExpelFromGuild"));
  table.Request<GrantNickname>(request(0x880A, "GrantNickname"));
  table.Request<DonateGuildPoints>(request(0x880B, "DonateGuildPoints"));
  table.Request<SetGuildNotice>(request(0x880C, "SetGuildNotice"));
  table.Request<SetPositions>(request(0x880D, "SetPositions"));
  table.Request<PassMaster>(request(0x880E, "PassMaster"));
  table.Request<AskCrest>({0x8816, "AskCrest", InWorld});
  table.Event<CrestReceived>({0x4816, "CrestReceived", InWorld});
  table.Event<GuildReceived>({0x4880, "GuildReceived", InWorld});
  table.Event<GuildMemberChanged>({0x4881, "GuildMemberChanged", InWorld});
  table.Event<GuildResult>({0x4882, "GuildResult", InWorld});
  table.Event<GuildFailed>({0x4883, "GuildFailed", InWorld});
  table.Event<NicknameGranted>({0x4885, "NicknameGranted", InWorld});
  table.Event<GuildPointsDonated>({0x4886, "GuildPointsDonated", InWorld});
  table.Event<GuildLeavePenalty>({0x4889, "GuildLeavePenalty", InWorld});
  table.Event<GuildMarks>({0x488A, "GuildMarks", InWorld});
}

void ApplyChange(GuildInfo& guild, const GuildMemberChanged& change) {
  using enum GuildMemberChanged::Change;
  const auto member = std::ranges::find(guild.Members, change.Member.Number, &GuildMember::Number);
  if (member == guild.Members.end()) {
    // Only a Whole record has enough in it to make a new member. News that somebody unknown has
    // left or come online is dropped, and so is a Whole one while there is no guild.
    if (change.What == Whole && guild.InGuild) guild.Members.push_back(change.Member);
    return;
  }
  switch (change.What) {
    case Whole:
      *member = change.Member;
      break;
    case Left:
    case Expelled:
      // This invalidates the iterator, so nothing after the switch may use member.
      guild.Members.erase(member);
      break;
    // Takes over just what this kind of message carries; copying the whole record would reset
    // level, points and post to their defaults.
    case Online:
      member->Name = change.Member.Name;
      member->Online = change.Member.Online;
      break;
  }
}

}  // namespace net
