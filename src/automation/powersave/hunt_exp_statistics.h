#pragma once

#include <cstdint>
#include <optional>

// What a hunt has brought since somebody began to count, and how fast.
namespace automation {

// How far a character is.
struct HuntProgress {
  int Level = 1;
  double ExpPercent = 0;  // of the level
  std::int64_t Gold = 0, SkillPoints = 0;
};

struct HuntExpStatistics {
  HuntProgress Start;
  int Kills = 0;
  std::int64_t ItemsPicked = 0;

  // A level counts as 100 percent.
  double ExpGained(const HuntProgress& now) const {
    return (now.Level - Start.Level) * 100.0 + now.ExpPercent - Start.ExpPercent;
  }
  std::int64_t GoldGained(const HuntProgress& now) const { return now.Gold - Start.Gold; }
  std::int64_t SpGained(const HuntProgress& now) const {
    return now.SkillPoints - Start.SkillPoints;
  }
};

// Draughts that were drunk: new ones from a shop change nothing.
class PotionUseCounters {
 public:
  void Refresh(int hp, int mp);
  bool UsesHp() const { return hp_.Used > 0; }
  bool UsesMp() const { return mp_.Used > 0; }
  // For how many seconds they last, at the pace of so many until now; none: nobody knows.
  std::optional<double> TimeLeft(double seconds) const;

 private:
  struct Kind {
    std::optional<int> Last;
    std::int64_t Used = 0;
    void Refresh(int count);
    std::optional<double> TimeLeft(double seconds) const;
  };
  Kind hp_, mp_;
};

// 0 within the first minute, which says nothing.
double PerHour(double amount, double seconds);
// Seconds; none: at this pace never.
std::optional<double> TimeToLevel(double missingPercent, double percentPerHour);

}  // namespace automation
