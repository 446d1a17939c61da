#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/places.h"
#include "net/records/result.h"

namespace net {

struct PartyMember {
  std::uint32_t MemberId = 0, UniqueId = 0, RefId = 0;
  std::string Name, GuildName;
  std::uint8_t Level = 0;
  std::uint8_t Hp = 0, Mp = 0;  // tenths
  bool Dead = false;
  PlaceF Position;  // region 0: unknown
  std::uint32_t WorldId = 0;
  void Fields(auto& f) {
    f("MemberId", MemberId);
    f("UniqueId", UniqueId);
    f("RefId", RefId);
    f("Name", Name);
    f("GuildName", GuildName);
    f("Level", Level);
    f("Hp", Hp);
    f("Mp", Mp);
    f("Dead", Dead);
    f("Position", Position);
    f("WorldId", WorldId);
  }
};

// Bits of a party's kind.
inline constexpr std::uint8_t SharesExperience = 1, SharesItems = 2, AnyoneInvites = 4;

struct PartyInfo {
  bool InParty = false;
  std::uint32_t LeaderId = 0, OwnMemberId = 0;
  std::uint8_t Kind = 0, MaxMembers = 0;
  std::vector<PartyMember> Members;
  void Fields(auto& f) {
    f("InParty", InParty);
    if (!InParty) return;
    f("LeaderId", LeaderId);
    f("OwnMemberId", OwnMemberId);
    f("Kind", Kind);
    f("MaxMembers", MaxMembers);
    f("Members", Members);
  }
};
// The whole of the own party; without one: left, expelled or dissolved.
struct PartyReceived : PartyInfo {};

struct PartyMemberChanged {
  enum class Change : std::uint8_t {
    Whole = 1,  // new, or all of him
    Left = 2,
    Expelled = 3,
    Gauges = 4,
    Place = 5,
    Leads = 6,
    Level = 7
  };
  Change What = Change::Whole;
  PartyMember Member;  // as much of him as has changed
  void Fields(auto& f) {
    f("What", What);
    if (What == Change::Whole) return f("Member", Member);
    f("MemberId", Member.MemberId);
    if (What == Change::Gauges) {
      f("Hp", Member.Hp);
      f("Mp", Member.Mp);
      f("Dead", Member.Dead);
    } else if (What == Change::Place) {
      f("Position", Member.Position);
      f("WorldId", Member.WorldId);
    } else if (What == Change::Level) {
      f("Level", Member.Level);
    }
  }
};
void ApplyChange(PartyInfo& party, const PartyMemberChanged& change);

struct FormParty {  // with somebody who must agree
  std::uint32_t UniqueId = 0;
  std::uint8_t Kind = 0;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("Kind", Kind);
  }
};

struct InviteToParty {  // into the own one
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

struct LeaveParty : Empty {};

struct ExpelFromParty {
  std::uint32_t MemberId = 0;
  void Fields(auto& f) { f("MemberId", MemberId); }
};

struct PartyRequestAnswer {
  net::Result Result;
  void Fields(auto& f) { f("Result", Result); }
};

struct PartyInviteFailed {
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};

enum class InvitationKind : std::uint8_t {
  Exchange = 1,
  Party = 2,
  Guild = 3,
  Union = 4,
  Academy = 5
};

// Somebody asks the player to join in.
struct Invited {
  InvitationKind Kind = InvitationKind::Party;
  std::uint32_t AskerId = 0;
  std::uint8_t PartyKind = 0;
  std::string AcademyName;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("AskerId", AskerId);
    if (Kind == InvitationKind::Party) f("PartyKind", PartyKind);
    if (Kind == InvitationKind::Academy) f("AcademyName", AcademyName);
  }
};

// To the last question about an exchange or a party.
struct AnswerInvitation {
  static constexpr std::uint16_t Refused = 0x2C0C, NoAnswer = 0x2C10;
  bool Accepts = false;
  std::uint16_t Code = 0;  // of a refused party
  void Fields(auto& f) {
    f.Constant(std::uint8_t{1});
    f("Accepts", Accepts);
    if (!Accepts && f.More(Code != 0)) f("Code", Code);
  }
};

}  // namespace net
