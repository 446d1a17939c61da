#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/result.h"

// The board where parties look for people, and people for parties.
namespace net {

enum class MatchPurpose : std::uint8_t { Hunting, Quests, Trade, Robbery, All };

// What a party's leader says of it.
struct MatchTerms {
  static constexpr std::size_t LongestTitle = 40;  // letters
  MatchPurpose Purpose = MatchPurpose::Hunting;
  std::uint8_t PartyKind = 0;  // of a party that it would form
  std::uint8_t MinLevel = 1, MaxLevel = 255;
  std::string Title;
  void Fields(auto& f) {
    f("Purpose", Purpose);
    f("PartyKind", PartyKind);
    f("MinLevel", MinLevel);
    f("MaxLevel", MaxLevel);
    f.Chat("Title", Title);
  }
};

struct PartyMatchEntry {
  std::uint32_t Number = 0, LeaderId = 0;
  std::string LeaderName, Title;
  MatchPurpose Purpose = MatchPurpose::Hunting;
  std::uint8_t PartyKind = 0, Members = 0, MaxMembers = 0, MinLevel = 0, MaxLevel = 0;
  std::uint32_t Extra = 0;
  void Fields(auto& f) {
    f("Number", Number);
    f("LeaderId", LeaderId);
    f("LeaderName", LeaderName);
    f.Chat("Title", Title);
    f("Purpose", Purpose);
    f("PartyKind", PartyKind);
    f("Members", Members);
    f("MaxMembers", MaxMembers);
    f("MinLevel", MinLevel);
    f("MaxLevel", MaxLevel);
    f("Extra", Extra);
  }
};

struct RegisterMatch : MatchTerms {};

struct ModifyMatch {
  std::uint32_t Number = 0;
  MatchTerms Terms;
  void Fields(auto& f) {
    f("Number", Number);
    f("Terms", Terms);
  }
};

struct DeleteMatch {
  std::uint32_t Number = 0;
  void Fields(auto& f) { f("Number", Number); }
};

// Of the own listing: asked for, or because another one leads the party now.
struct MatchRegistered {
  net::Result Result;
  std::uint32_t Number = 0;
  MatchTerms Terms;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Number", Number);
    f("Terms", Terms);
  }
};
struct MatchModified : MatchRegistered {};

// Everybody hears of each listing that has ended.
struct MatchDeleted {
  net::Result Result;
  std::uint32_t Number = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result.Done()) f("Number", Number);
  }
};

struct AskMatchPage {
  std::uint8_t Page = 0;
  void Fields(auto& f) { f("Page", Page); }
};

struct MatchPageReceived {
  net::Result Result;
  std::uint8_t Pages = 0, Page = 0;
  std::vector<PartyMatchEntry> Listings;
  void Fields(auto& f) {
    f("Result", Result);
    if (!Result.Done()) return;
    f("Pages", Pages);
    f("Page", Page);
    f("Listings", Listings);
  }
};

struct JoinMatch {
  std::uint32_t Number = 0;
  void Fields(auto& f) { f("Number", Number); }
};

// What the leader says; or, when the request itself was refused, why.
struct MatchJoinAnswer {
  static constexpr std::uint16_t Joined = 1, NoAnswer = 2;
  std::uint8_t Result = 1;
  std::uint16_t Code = Joined;  // after a refusal of the request a game message
  bool Heard() const { return Result == 1; }
  void Fields(auto& f) {
    f("Result", Result);
    f("Code", Code);
  }
};

// Somebody would like to join the own party.
struct PartyMatchJoinRequest {
  std::uint32_t RequestId = 0, Number = 0, AskerId = 0, RefId = 0;
  std::string Name, GuildName;
  std::uint8_t Level = 0;
  std::uint16_t Mastery = 0;
  std::uint8_t Flag = 0;
  void Fields(auto& f) {
    f("RequestId", RequestId);
    f("Number", Number);
    f("AskerId", AskerId);
    f("RefId", RefId);
    f("Name", Name);
    f("GuildName", GuildName);
    f("Level", Level);
    f("Mastery", Mastery);
    f("Flag", Flag);
  }
};

struct AnswerMatchJoin {
  std::uint32_t RequestId = 0, Number = 0;
  bool Accepts = false;
  void Fields(auto& f) {
    f("RequestId", RequestId);
    f("Number", Number);
    f("Accepts", Accepts);
  }
};

}  // namespace net
