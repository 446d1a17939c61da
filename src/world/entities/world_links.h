#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/geometry.h"
#include "net/records/spawn_record.h"
#include "world/body/clip_id.h"
#include "world/entities/directions.h"

namespace world {

class BodyModel;

inline constexpr int NoUniform = -1;  // else the number of a fortress war's side

// What the registry asks about the own character, which is none of its entities. Filled by whoever
// knows; all answer neutrally until then.
struct OwnCharacterQuestions {
  engine::Callback<engine::Vec3()> SelfPosition;
  engine::Callback<BodyModel*()> SelfModel;
  engine::Callback<std::uint32_t()> SelfRefObjId;
  engine::Callback<std::string()> SelfName;
  engine::Callback<std::uint8_t()> SelfHwanLevel;  // how far it can go berserk
  engine::Callback<bool()> SelfDead;
  engine::Callback<bool()> SelfHasOrder;  // is on its way to a place
  engine::Callback<bool()> SelfStopKept;  // a stop of the server's changes nothing
  engine::Callback<std::optional<engine::Vec3>()> SelfPlateAnchor;
  engine::Callback<net::SpawnRecord()> SelfLook;  // what others see of it
  // Which side's uniform a player wears in a fortress war, or `NoUniform`.
  engine::Callback<int(std::uint32_t guildId, std::uint8_t uniform, int team)> FortressUniformOf;
};

// How a guild stands to the own one about fortresses.
enum class FortressRelation : std::uint8_t { Ally, Enemy, Holder };
struct FortressSide {
  bool WarRunning = false, TakesPart = false;  // the own guild
};

// Who is with the own character and who against it, for whatever marks, chooses or hides others.
// Neutral until somebody answers.
struct OwnSideQuestions {
  engine::Callback<bool(std::string_view name)> InParty;
  engine::Callback<std::vector<std::string>()> PartyNames;  // in its order, with the own one
  engine::Callback<std::optional<std::uint8_t>()> SelfTeam;
  engine::Callback<bool()> ArenaRunning;
  engine::Callback<bool(std::string_view name)> RecentOpponent;

  engine::Callback<std::uint32_t()> SelfGuildId;  // 0: none
  engine::Callback<bool(std::string_view guild)> AtGuildWarWith;
  engine::Callback<bool(std::uint32_t guildId)> GuildMarked;
  engine::Callback<std::optional<FortressRelation>(std::uint32_t guildId)> FortressRelationOf;
  engine::Callback<FortressSide()> OwnFortressSide;
  // Whether somebody's place in his guild is told beside his name.
  engine::Callback<bool(std::string_view name)> GuildPostShown;

  engine::Callback<bool(std::uint32_t id)> OwnCosKnown;               // pets, rides, transports
  engine::Callback<std::optional<float>(std::uint32_t id)> OwnCosHp;  // 0 to 1; none: dead too
};

// Why the own place is corrected.
enum class CorrectionKind : std::uint8_t { Turned, Moved, Stopped, Placed };

// Something that a body does in its place, and that holds it there.
struct TimedAction {
  ClipId Clip = ClipId::Attack;
  double Seconds = 0;
  bool Plays = true;             // else it only waits
  std::optional<ClipId> Second;  // after the first has ended
};

// What the servers make of the own character, for whoever moves it.
struct OwnCharacterOrders {
  engine::Callback<void(engine::Vec3 destination)> SelfMoveOrder;
  engine::Callback<void(engine::Vec3 position, CorrectionKind why)> SelfCorrected;
  engine::Callback<void(engine::Vec3 destination)> SelfEchoNoSource;
  engine::Callback<void()> SelfStopOrder;
  engine::Callback<void(Yaw facing)> SelfFaced;
  engine::Callback<void(std::uint8_t motion)> SelfMotion;  // 0 stands, 2 walks, 3 runs, 4 sits

  // What fights do to it.
  engine::Callback<void(std::optional<engine::Vec3> target, TimedAction action)> SelfAttacked;
  engine::Callback<void()> SelfActionEnded, SelfStruck, SelfFlinched;
  engine::Callback<void(double seconds)> SelfKnocked;  // to the ground
  engine::Callback<void(Yaw facing)> SelfKnockTurned;
  engine::Callback<void(engine::Vec3 to, double seconds, std::function<void()> arrived)> SelfSlid;
  engine::Callback<void(std::function<std::optional<engine::Vec3>()> target)> SelfTracks;
  engine::Callback<void(engine::Vec3 to)> SelfSnapped;
  engine::Callback<void(bool dead, bool knockedDown, bool instant)> SelfKilled;
  engine::Callback<void(std::uint32_t before, std::uint32_t now)> OwnStatusChanged;  // bits
  engine::Callback<void(const std::vector<std::string>& lookKeys)> OwnLookChanged;
};

}  // namespace world
