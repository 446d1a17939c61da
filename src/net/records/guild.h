#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/platform/bytes.h"
#include "net/records/storages.h"

namespace net {

enum class CrestKind : std::uint32_t { Guild = 1, Union = 2 };

struct AskCrest {
  std::uint32_t GuildId = 0;
  CrestKind Kind = CrestKind::Guild;
  void Fields(auto& f) {
    f("GuildId", GuildId);
    f("Kind", Kind);
  }
};

struct CrestReceived {
  std::uint32_t GuildId = 0;
  CrestKind Kind = CrestKind::Guild;
  std::uint32_t Stamp = 0;  // another one with each new picture
  engine::Bytes Picture;    // empty: the guild has no crest
  void Fields(auto& f) {
    f("GuildId", GuildId);
    f("Kind", Kind);
    f("Stamp", Stamp);
    if (Picture.size() > 0xFFFF) f.Fail("a crest of more than 65,535 bytes");
    auto size = static_cast<std::uint16_t>(Picture.size());
    f("Size", size);
    f.Rest("Picture", Picture);
    if (Picture.size() < size) f.Fail("the body ends");
    Picture.resize(size);
  }
};

// Each but `None` has one holder at most.
enum class GuildPost : std::uint32_t {
  None = 0,
  Master = 1,
  Deputy = 2,
  Commander = 4,
  Smith = 8,
  Trainer = 16
};

struct GuildMember {
  std::uint32_t Number = 0;
  std::string Name, Nickname;
  std::uint8_t Level = 0;
  std::uint8_t Position = 10;  // 0 master, 5 officer, 10 member
  std::uint32_t Points = 0;    // that he has given
  GuildPost Authority = GuildPost::None;
  bool Online = false;
  std::uint32_t RefId = 0;
  void Fields(auto& f) {
    f("Number", Number);
    f("Name", Name);
    f("Nickname", Nickname);
    f("Level", Level);
    f("Position", Position);
    f("Points", Points);
    f("Authority", Authority);
    f("Online", Online);
    f("RefId", RefId);
  }
};

struct UnionGuild {
  std::uint32_t GuildId = 0;
  std::string Name;
  std::uint8_t Level = 0, Members = 0;
  std::string Master;
  void Fields(auto& f) {
    f("GuildId", GuildId);
    f("Name", Name);
    f("Level", Level);
    f("Members", Members);
    f("Master", Master);
  }
  bool operator==(const UnionGuild&) const = default;
};

struct GuildWar {
  std::uint32_t GuildId = 0;
  std::string Name;
  std::uint32_t Ends = 0;  // Unix seconds
  void Fields(auto& f) {
    f("GuildId", GuildId);
    f("Name", Name);
    f("Ends", Ends);
  }
};

struct GuildInfo {
  bool InGuild = false;
  std::uint32_t GuildId = 0;
  std::string Name;
  std::uint8_t Level = 0;
  std::uint32_t Points = 0;
  std::string NoticeTitle, NoticeText;
  std::uint32_t CrestStamp = 0;
  std::string UnionName;
  std::vector<UnionGuild> UnionGuilds;  // the own one too; the first one leads
  std::vector<GuildWar> WarOpponents;
  std::vector<GuildMember> Members;
  void Fields(auto& f) {
    f("InGuild", InGuild);
    if (!InGuild) return;
    f("GuildId", GuildId);
    f("Name", Name);
    f("Level", Level);
    f("Points", Points);
    f.Chat("NoticeTitle", NoticeTitle);
    f.Chat("NoticeText", NoticeText);
    f("CrestStamp", CrestStamp);
    f("UnionName", UnionName);
    f("UnionGuilds", UnionGuilds);
    f("WarOpponents", WarOpponents);
    f("Members", Members);
  }
};
// The whole of the own guild; without one: left, expelled or disbanded.
struct GuildReceived : GuildInfo {};

struct GuildMemberChanged {
  enum class Change : std::uint8_t {
    Whole = 1,  // new, or all of him
    Left = 2,
    Expelled = 3,
    Online = 4  // or no more
  };
  Change What = Change::Whole;
  GuildMember Member;  // as much of him as has changed
  void Fields(auto& f) {
    f("What", What);
    if (What == Change::Whole) return f("Member", Member);
    f("Number", Member.Number);
    if (What != Change::Online) return;
    f("Name", Member.Name);
    f("Online", Member.Online);
  }
};
void ApplyChange(GuildInfo& guild, const GuildMemberChanged& change);

// What has become of the guild, by the key of a text.
struct GuildResult {
  static constexpr std::uint8_t InABox = 1;  // it matters more than other news
  std::string Key, Argument;
  std::uint8_t Flags = 0;
  void Fields(auto& f) {
    f("Key", Key);
    f("Argument", Argument);
    f("Flags", Flags);
  }
};

struct GuildFailed {
  std::uint16_t Request = 0, Code = 0;  // one of `GuildRefusal`
  void Fields(auto& f) {
    f("Request", Request);
    f("Code", Code);
  }
};

struct NicknameGranted {
  std::string Member, Nickname;
  void Fields(auto& f) {
    f("Member", Member);
    f("Nickname", Nickname);
  }
};

struct GuildPointsDonated {
  std::uint32_t Amount = 0;
  void Fields(auto& f) { f("Amount", Amount); }
};

// So long he can join none and found none.
struct GuildLeavePenalty {
  std::uint32_t Seconds = 0;
  void Fields(auto& f) { f("Seconds", Seconds); }
};

struct CreateGuild {
  std::uint32_t NpcId = 0;
  std::string Name;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Name", Name);
  }
};
struct DisbandGuild : AskNpc {};
struct LeaveGuild : AskNpc {};  // without one: wherever he is
struct LevelUpGuild : AskNpc {};

struct InviteToGuild {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

struct ExpelFromGuild {
  std::string Name;
  void Fields(auto& f) { f("Name", Name); }
};

struct GrantNickname {
  std::uint32_t Member = 0;
  std::string Nickname;  // empty: he has none any more
  void Fields(auto& f) {
    f("Member", Member);
    f("Nickname", Nickname);
  }
};

struct DonateGuildPoints {
  std::uint32_t Amount = 0;
  void Fields(auto& f) { f("Amount", Amount); }
};

struct SetGuildNotice {
  std::string Title, Text;
  void Fields(auto& f) {
    f.Chat("Title", Title);
    f.Chat("Text", Text);
  }
};

struct GuildPosition {
  std::uint32_t Member = 0;
  GuildPost Authority = GuildPost::None;
  void Fields(auto& f) {
    f("Member", Member);
    f("Authority", Authority);
  }
};
struct SetPositions {
  std::vector<GuildPosition> Positions;
  void Fields(auto& f) { f("Positions", Positions); }
};

struct PassMaster {
  std::uint32_t Member = 0;
  void Fields(auto& f) { f("Member", Member); }
};

// Refusals, as the game messages of guilds know them.
enum GuildRefusal : std::uint16_t {
  GuildInvitationRefused = 1,
  GuildInvitationUnanswered = 2,
  BadGuildNameLength = 0x4C18,
  BadGuildName = 0x4C19,
  NeverExpelled = 0x4C1F,  // the master, and oneself
  BadNickname = 0x4C4D,
  GuildNameTaken = 0x4C80,
  NotForHisPost = 0x4C81,
  NoSuchGuildMember = 0x4C82,
  HasAGuild = 0x4C83,
  HasNoGuild = 0x4C84,
  GuildIsFull = 0x4C85,
  HasLeftLately = 0x4C86,
  MasterStays = 0x4C87,
  GuildStorageFull = 0x4C88,  // something lies in it
  TooFewGuildPoints = 0x4C89,
  TooLittleGoldForGuild = 0x4C8A,
  GuildAtHighestLevel = 0x4C8B,
  NobodyForGuild = 0x4C8C,     // who could be asked, or who keeps the guilds' books
  NoMasterOfAnother = 0x4C8D,  // and nobody else is asked about unions
  GuildHasUnion = 0x4C8E,      // the other one
  HasNoUnion = 0x4C8F,
  UnionIsFull = 0x4C90,
  NotLeadingUnion = 0x4C91,
  NoUnionWithEnemies = 0x4C92,
  NoSuchGuild = 0x4C93,
  GuildMasterAway = 0x4C94,
  GuildIsAtWar = 0x4C95,
  WarGoldWaits = 0x4C96,
  OtherGuildNotFree = 0x4C97,  // for a war, by either of the last two
  NoWarInUnion = 0x4C98,
  BadWarTerms = 0x4C99,
  OtherMasterCannotPay = 0x4C9A,
  WarRefused = 0x4C9B,
  WarUnanswered = 0x4C9C,
  NotAtWar = 0x4C9D,
  NoWarGold = 0x4C9E,
  MasterIsAsked = 0x4C9F,  // about another war
};

// Guilds that the own one has marked as its enemies.
struct GuildMark {
  std::uint32_t GuildId = 0, Mark = 0;  // mark 0: no longer
  void Fields(auto& f) {
    f("GuildId", GuildId);
    f("Mark", Mark);
  }
};
struct GuildMarks {
  std::vector<GuildMark> Marks;  // all that there are
  void Fields(auto& f) { f("Marks", Marks); }
};

}  // namespace net
