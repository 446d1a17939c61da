#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "dice/run.h"

namespace dice {

// What came of a run, also of one that broke its process.
struct Outcome {
  Plan Played;
  double Hours = 0;
  std::optional<std::string> Finding;
  std::vector<std::string> Diary, Done;
  Plan::Names Luck;
  std::uint64_t Checksum = 0;
  std::map<std::string, Run::Count> Counts;
  std::string Customs;  // of all players, as they have counted them
};

// Each in a process of its own, so many at a time. `next` answers none once there is nothing more
// to play; `told` hears of each as it ends.
void PlayAll(const std::filesystem::path& game, int atOnce,
             const std::function<std::optional<Plan>()>& next,
             const std::function<void(const Outcome&)>& told);
Outcome PlayOne(const std::filesystem::path& game, const Plan& plan);

// The fewest kinds of bad luck and the fewest deeds that still lead to it.
Outcome Shorten(const std::filesystem::path& game, Outcome found);

// A plan as one line, and back; throws where it isn't one.
std::string LineOf(const Plan& plan);
Plan PlanOf(std::string_view line);

}  // namespace dice
