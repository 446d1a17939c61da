#pragma once

#include <cstdint>
#include <string>

#include "net/records/invitations.h"
#include "net/records/storages.h"

// What the masters of two guilds have with each other: a union, or a war. Both stand in the
// `GuildInfo` of every member.
namespace net {

struct InviteToUnion {
  std::uint32_t UniqueId = 0;  // the master of the other guild
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

struct ExpelUnionGuild {
  std::uint32_t GuildId = 0;
  void Fields(auto& f) { f("GuildId", GuildId); }
};

struct LeaveUnion {
  void Fields(auto&) {}
};

struct WarTerms {
  enum class WarKind : std::uint8_t { ForHonour = 0, ForStake = 1 };
  std::uint32_t Hours = 1;
  WarKind Kind = WarKind::ForHonour;
  std::uint64_t Stake = 0;  // gold, that either master pays
  void TermFields(auto& f) {
    f("Hours", Hours);
    f("Kind", Kind);
    f("Stake", Stake);
  }
};

struct DeclareWar : WarTerms {
  std::string Guild;
  void Fields(auto& f) {
    f("Guild", Guild);
    TermFields(f);
  }
};

// Asks the other master.
struct WarDeclared : WarTerms {
  std::uint32_t GuildId = 0;
  std::string Guild;
  void Fields(auto& f) {
    f("GuildId", GuildId);
    f("Guild", Guild);
    TermFields(f);
  }
};
struct AnswerWar : GroupAnswer {};

// What a war has left for the guild.
struct WarCompensation {
  std::uint32_t NpcId = 0;
  bool Take = false;  // else he only asks how much it is
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Take", Take);
  }
};
struct WarCompensationTold {
  std::uint32_t Amount = 0;
  void Fields(auto& f) { f("Amount", Amount); }
};

struct GuildService {
  enum class What : std::uint8_t { GiveUpWar = 1 };
  std::uint32_t NpcId = 0;  // 0: from the window
  What Service = What::GiveUpWar;
  std::uint32_t Number = 0;  // of the guild that it is about
  std::uint8_t Value = 0;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Service", Service);
    f("Number", Number);
    f("Value", Value);
  }
};

}  // namespace net
