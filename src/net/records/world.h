/*
 * Describes the messages around entering the world: the own character and its id, the client's
 * reports that it is ready, and the server's notices on place, clock, sky and single values.
 * AgentSteps hears the character first and the id after it, then answers with WorldReady. Several
 * types only derive from a shared body, which gives each message a type of its own to be
 * registered and heard by.
 */
#pragma once

#include <cstdint>
#include <string>

#include "net/records/own_character.h"
#include "net/records/result.h"

// The entry into the world, and what the server tells about it and about the own character.
namespace net {

struct OwnCharacterReceived : OwnCharacterData {};

struct OwnIdReceived {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

struct WorldReady : Empty {};
// Sent after WorldReady, but only on the first entry after a join, not after a mere change of
// place.
struct EnterDone : Empty {};

struct PlaceChanged {
  std::uint16_t Region = 0;
  void Fields(auto& f) { f("Region", Region); }
};

struct RequestRefused {
  std::uint16_t Request = 0;
  std::uint8_t Category = 1;
  std::uint16_t Code = 0;
  void Fields(auto& f) {
    f("Request", Request);
    f("Category", Category);
    f("Code", Code);
  }
};

struct ServerInfo {
  std::uint16_t ServerNumber = 0, WorldCode = 0;
  std::string Text;
  // The flags add up: 5 means that the chat is closed and the arena is running.
  std::uint8_t Flags = 0;  // 1 the whole chat is closed, 2 team games open, 4 arena running
  void Fields(auto& f) {
    f("ServerNumber", ServerNumber);
    f("WorldCode", WorldCode);
    f("Text", Text);
    f("Flags", Flags);
  }
};

struct ServerClock {
  std::uint32_t Hour = 0, Minute = 0;
  void Fields(auto& f) {
    f("Hour", Hour, UpTo(23));
    f("Minute", Minute, UpTo(59));
  }
};

struct SkyChanged {
  std::uint8_t Weather = 0, Strength = 0;
  void Fields(auto& f) {
    f("Weather", Weather);
    f("Strength", Strength);
  }
};

struct Ping {
  std::uint32_t Stamp = 0;
  void Fields(auto& f) { f("Stamp", Stamp); }
};

// Has the same body as the question, a single Stamp.
struct PingAnswer : Ping {};

struct CharacterStats {
  std::uint32_t PhysicalAttackMin = 0, PhysicalAttackMax = 0, MagicalAttackMin = 0,
                MagicalAttackMax = 0;
  std::uint16_t PhysicalDefence = 0, MagicalDefence = 0, HitRatio = 0, ParryRatio = 0;
  std::uint32_t MaxHp = 0, MaxMp = 0;
  std::uint16_t Strength = 0, Intelligence = 0;
  std::uint8_t PhysicalBalance = 0, MagicalBalance = 0;  // %
  void Fields(auto& f) {
    f("PhysicalAttackMin", PhysicalAttackMin);
    f("PhysicalAttackMax", PhysicalAttackMax);
    f("MagicalAttackMin", MagicalAttackMin);
    f("MagicalAttackMax", MagicalAttackMax);
    f("PhysicalDefence", PhysicalDefence);
    f("MagicalDefence", MagicalDefence);
    f("HitRatio", HitRatio);
    f("ParryRatio", ParryRatio);
    f("MaxHp", MaxHp);
    f("MaxMp", MaxMp);
    f("Strength", Strength);
    f("Intelligence", Intelligence);
    f("PhysicalBalance", PhysicalBalance);
    f("MagicalBalance", MagicalBalance);
  }
};

struct OwnStats : CharacterStats {};

struct OwnValue {
  // Counted on from Gold = 1, so ServerTime is 15. A value put in between would renumber all that
  // follow.
  enum class Which : std::uint8_t {
    Gold = 1,
    SkillPoints,
    StatPoints,
    BerserkGauge,
    GuildPointBalance,
    BagSize,
    StorageGold,
    BerserkLevel,
    PkCount,
    TradeFlag,
    TradeValue,
    OptionFlags,
    ZoneByte,
    Team,
    ServerTime,
  };
  Which Kind = Which::Gold;
  // One signed 64-bit number for all kinds; AgentSteps::HearValue converts it to the type of the
  // field it is meant for.
  std::int64_t Value = 0;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("Value", Value);
  }
};

}  // namespace net
