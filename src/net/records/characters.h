/*
 * Holds the records for an account's characters, from the list to the logout. Each Fields method
 * visits its members in the order of the message, so moving a line changes the format. Where a
 * part is optional, the field that decides on it is visited first, because later lines already
 * depend on its value.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/result.h"

// The account's characters: listed, made, deleted, joined and left.
namespace net {

struct WornItem {
  std::uint32_t RefId = 0;
  std::uint8_t Plus = 0;
  bool operator==(const WornItem&) const = default;
  void Fields(auto& f) {
    f("RefId", RefId);
    f("Plus", Plus);
  }
};

struct CharacterEntry {
  std::uint32_t ModelId = 0;
  std::string Name;
  // A volume of 3 and a height of 4 make 3 x 16 + 4 = 52.
  std::uint8_t Scale = 0, Level = 1;  // scale: volume x 16 + height
  std::uint64_t Exp = 0;
  std::uint16_t Strength = 0, Intelligence = 0, StatPoints = 0;
  std::uint32_t Hp = 0, Mp = 0;
  bool Deleting = false;
  std::uint32_t MinutesToDeletion = 0;
  std::uint8_t GuildRank = 0;    // 0 none, 1 member, 2 master
  std::uint8_t AcademyRank = 0;  // 0 none, 1 guardian, 2 student
  std::string GuildName;
  std::vector<WornItem> Worn, Avatar;
  void Fields(auto& f) {
    f("ModelId", ModelId);
    f("Name", Name);
    f("Scale", Scale);
    f("Level", Level);
    f("Exp", Exp);
    f("Strength", Strength);
    f("Intelligence", Intelligence);
    f("StatPoints", StatPoints);
    f("Hp", Hp);
    f("Mp", Mp);
    f("Deleting", Deleting);
    // Visited even when Deleting is false, so the fields after it keep their place.
    f("MinutesToDeletion", MinutesToDeletion);
    f("GuildRank", GuildRank);
    f("AcademyRank", AcademyRank);
    f("GuildName", GuildName);
    f("Worn", Worn);
    f("Avatar", Avatar);
  }
  std::string ToString() const;
};

// These numbers are sent as they are, so they must not be renumbered.
enum class CharacterAction : std::uint8_t {
  Create = 1,
  List = 2,
  Delete = 3,
  CheckName = 4,
  Restore = 5,
};

struct CharacterOp {
  CharacterAction Action = CharacterAction::List;
  std::string Name;  // all but the list
  std::uint32_t ModelId = 0;
  std::uint8_t Scale = 0;
  std::uint32_t Chest = 0, Legs = 0, Feet = 0, Weapon = 0;
  // The length depends on Action: List ends after it, Delete, CheckName and Restore end after the
  // name, and only Create goes on to the model and its gear.
  void Fields(auto& f) {
    f("Action", Action);
    if (Action == CharacterAction::List) return;
    f("Name", Name);
    if (Action != CharacterAction::Create) return;
    f("ModelId", ModelId);
    f("Scale", Scale);
    f("Chest", Chest);
    f("Legs", Legs);
    f("Feet", Feet);
    f("Weapon", Weapon);
  }
};

struct CharacterAnswer {
  CharacterAction Action = CharacterAction::List;
  // Written with net:: because the member bears the name of its type.
  net::Result Result;
  std::vector<CharacterEntry> Characters;  // of the list
  void Fields(auto& f) {
    f("Action", Action);
    f("Result", Result);
    // The characters follow only a list that succeeded; for other actions the vector stays as it
    // was.
    if (Result.Done() && Action == CharacterAction::List) f("Characters", Characters);
  }
};

struct JoinGame {
  std::string Name;
  void Fields(auto& f) { f("Name", Name); }
};

struct JoinAnswer {
  net::Result Result;
  void Fields(auto& f) { f("Result", Result); }
};

enum class LogoutMode : std::uint8_t { Leave = 1, Restart = 2 };

struct Logout {
  LogoutMode Mode = LogoutMode::Leave;
  void Fields(auto& f) { f("Mode", Mode); }
};

struct LogoutCountdown {
  net::Result Result;
  std::uint8_t Seconds = 0;
  LogoutMode Mode = LogoutMode::Leave;
  void Fields(auto& f) {
    f("Result", Result);
    // A refused logout ends here, so Seconds and Mode keep their defaults and mean nothing.
    if (!Result.Done()) return;
    f("Seconds", Seconds);
    f("Mode", Mode);
  }
};

struct CancelLogout : Empty {};

struct LogoutCancelled {
  net::Result Result;
  void Fields(auto& f) { f("Result", Result); }
};

struct LogoutDone {
  LogoutMode Mode = LogoutMode::Leave;
  void Fields(auto& f) { f("Mode", Mode); }
};

}  // namespace net
