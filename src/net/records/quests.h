/*
 * Describes quests, their goals and their marks on the map as records whose `Fields` hands every
 * member to a visitor in a fixed order. A `QuestEntry` nests its goals, a `QuestMapMark` its
 * position.
 */
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "net/records/places.h"

namespace net {

struct QuestGoal {
  std::uint8_t Step = 0;
  bool Open = true;
  std::string TextKey;
  std::vector<std::uint32_t> Counts;
  void Fields(auto& f) {
    f("Step", Step);
    f("Open", Open);
    f("TextKey", TextKey);
    f("Counts", Counts);
  }
};

struct QuestEntry {
  std::uint32_t QuestId = 0;
  std::uint8_t State = 1;  // 1 running, 8 complete
  // Both counts are fields of their own and aren't worked out from the size of `Goals`.
  std::uint8_t DoneGoals = 0, GoalCount = 0;
  std::vector<QuestGoal> Goals;
  std::vector<std::uint32_t> TurnInNpcs;
  void Fields(auto& f) {
    f("QuestId", QuestId);
    f("State", State);
    f("DoneGoals", DoneGoals);
    f("GoalCount", GoalCount);
    f("Goals", Goals);
    f("TurnInNpcs", TurnInNpcs);
  }
};

struct QuestMapMark {
  std::uint32_t Key = 0, EntityId = 0;
  std::uint8_t Flags = 0, Kind = 0;
  std::uint32_t RefId = 0;
  PlaceF Position;
  // Only the bit of value 2 counts: flags 3 show the mark, flags 1 don't.
  bool Shows() const { return (Flags & 2) != 0; }
  void Fields(auto& f) {
    f("Key", Key);
    f("EntityId", EntityId);
    f("Flags", Flags);
    f("Kind", Kind);
    f("RefId", RefId);
    f("Position", Position);
  }
};

// All there are now.
struct QuestMarksReceived {
  std::vector<QuestMapMark> Marks;
  void Fields(auto& f) { f("Marks", Marks); }
};

}  // namespace net
