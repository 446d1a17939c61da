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
  PlaceF Position;  // region 0: his line is lost, and he may come back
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

// What has become of it, by the key of a text.
struct PartyNotice {
  std::string Key, Argument;
  void Fields(auto& f) {
    f("Key", Key);
    f("Argument", Argument);
  }
};

// Somebody of the party has picked something up.
struct PartyItemRecord {
  std::uint32_t UniqueId = 0, RefId = 0;
  std::uint64_t Amount = 0;
  bool Gold = false;
  void Fields(auto& f) {
    f("UniqueId", UniqueId);
    f("RefId", RefId);
    f("Amount", Amount);
    f("Gold", Gold);
  }
};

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

// Refusals, as the game messages of parties know them. Those of a question: `AnswerInvitation`.
enum PartyRefusal : std::uint16_t {
  InAnotherParty = 0x2C20,
  PartyIsFull = 0x2C21,
  MayNotInvite = 0x2C22,
  NotTheLeader = 0x2C23,
  NobodyToInvite = 0x2C24,
  // Of the board where parties look for people.
  ListingEnded = 0x2C25,
  LevelNotWanted = 0x2C26,
  JobNotWanted = 0x2C27,  // for trade nor robbery
  LeaderIsAsked = 0x2C28,  // by somebody else
  BadListing = 0x2C29,
};

struct PartyRequestAnswer {
  net::Result Result;
  void Fields(auto& f) { f("Result", Result); }
};

struct PartyInviteFailed {
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};

}  // namespace net
