#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/platform/bytes.h"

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

struct InviteToGuild {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

struct GuildMember {
  std::uint32_t Number = 0;
  std::string Name, Nickname;
  std::uint8_t Level = 0;
  std::uint8_t Position = 10;  // 0 master, 5 officer, 10 member
  std::uint32_t Points = 0, Authority = 0;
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
  std::vector<UnionGuild> UnionGuilds;
  std::vector<GuildWar> WarOpponents;
  std::vector<GuildMember> Members;
  void Fields(auto& f) {
    f("InGuild", InGuild);
    if (!InGuild) return;
    f("GuildId", GuildId);
    f("Name", Name);
    f("Level", Level);
    f("Points", Points);
    f("NoticeTitle", NoticeTitle);
    f("NoticeText", NoticeText);
    f("CrestStamp", CrestStamp);
    f("UnionName", UnionName);
    f("UnionGuilds", UnionGuilds);
    f("WarOpponents", WarOpponents);
    f("Members", Members);
  }
};
struct GuildReceived : GuildInfo {};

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
