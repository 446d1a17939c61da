/*
 * Describes the guard's messages on daily skill points, achievements, titles and the news feed.
 * Each message with content lists its members in Fields for a visitor f, and their order there is
 * the order of the message, so moving a line changes the format. Requests without content derive
 * from Empty.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/result.h"

// What the guard keeps of a player's progress, and its news.
namespace net {

struct AskSpDaily : Empty {};
struct SpDailyStatus {
  // Numbered by position, Off as 0 up to LoopDone as 5; a step put in between would shift the
  // numbers that travel.
  enum class Step : std::uint8_t { Off, OtherLevel, Counting, Ready, Claimed, LoopDone };
  struct Tier {
    std::uint16_t From = 0, To = 0;  // levels
    std::uint32_t SkillPoints = 0;
    void Fields(auto& f) {
      f("From", From);
      f("To", To);
      f("SkillPoints", SkillPoints);
    }
  };
  Step State = Step::Off;
  std::uint32_t Gained = 0, Cap = 0, ClaimAmount = 0;
  std::uint16_t Level = 0;
  std::uint8_t Flags = 0;  // 1: shown at once
  std::vector<Tier> Tiers;
  void Fields(auto& f) {
    f("State", State);
    f("Gained", Gained);
    f("Cap", Cap);
    f("ClaimAmount", ClaimAmount);
    f("Level", Level);
    f("Flags", Flags);
    f("Tiers", Tiers);
  }
};

struct Achievement {
  std::int32_t Id = 0;
  std::uint8_t Category = 0;
  bool Done = false;
  std::string Name, Description;
  std::int64_t Progress = 0, Goal = 0;
  std::string Rewards;
  void Fields(auto& f) {
    f("Id", Id);
    f("Category", Category);
    f("Done", Done);
    f("Name", Name);
    f("Description", Description);
    f("Progress", Progress);
    f("Goal", Goal);
    f("Rewards", Rewards);
    // Two four-byte numbers without a member end each achievement; without them the next one in
    // the list would start eight bytes off.
    f.Constant(std::int32_t{0});
    f.Constant(std::int32_t{0});
  }
};

struct RefreshProgress : Empty {};
// Two lists share this message: the titles are left unread.
struct ProgressList {
  static constexpr std::uint8_t OfAchievements = 1;
  std::uint8_t List = OfAchievements;
  std::vector<Achievement> Achievements;
  void Fields(auto& f) {
    f("List", List);
    // For another list nothing after this byte is visited, and Achievements keeps what it held.
    if (List != OfAchievements) return;
    f.Constant(std::uint8_t{0});
    // One path serves both directions. In writing, count is the vector's own size and the resize
    // changes nothing; in reading, f replaces it, so a 3 makes three entries for the loop to fill.
    // The bound has to stand before the resize.
    auto count = static_cast<std::int32_t>(Achievements.size());
    f("Count", count, UpTo(10'000));
    Achievements.resize(static_cast<std::size_t>(count));
    for (Achievement& one : Achievements) one.Fields(f);
  }
};

// The titles that the player may wear. A server without titles never sends it.
struct OwnedTitles {
  std::int32_t Selected = -1;
  void Fields(auto& f) {
    f.Constant(std::int32_t{2});
    f("Selected", Selected);
  }
};

// News of the server. Stamps rise with time.
struct AskChangeLog : Empty {};
struct FeedSettings {
  static constexpr std::uint8_t On = 1;
  std::uint8_t Flags = 0;
  std::uint32_t SeenStamp = 0, ShownStamp = 0;
  std::string Link;
  void Fields(auto& f) {
    f("Flags", Flags);
    f("SeenStamp", SeenStamp);
    f("ShownStamp", ShownStamp);
    f.Utf8("Link", Link);
  }
};
struct FeedEntries {
  struct Entry {
    std::int32_t Number = 0;
    std::uint32_t Stamp = 0;
    void Fields(auto& f) {
      f("Number", Number);
      f("Stamp", Stamp);
    }
  };
  std::vector<Entry> Entries;
  void Fields(auto& f) { f.Many("Entries", Entries); }
};

}  // namespace net
