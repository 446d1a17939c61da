#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace app {

enum class SwitchFor { Players, Developers };
// When a switch acts, each time once.
enum class SwitchMoment { Start, FeaturesWired, HudBuilt, WorldEntered, SpawnsPlaced };

// One switch of the launch. A flag counts by standing there, exactly as written; a value is the
// argument behind the name, whose letters may be of any case.
struct SwitchRow {
  enum class Kind { Flag, Value, Either };  // `Either`: without a value it counts as empty
  std::string_view Name;                    // with its "-"
  Kind Takes = Kind::Value;
  SwitchFor For = SwitchFor::Developers;
  SwitchMoment At = SwitchMoment::Start;
  std::function<void(const std::string& value)> Act;  // none: somebody asks for it by name
};

// What the app was started with, and the one table of all that it can be started with. Asking for
// a switch that has no row throws. Owned by the `TornvaleApp`; main thread only.
class LaunchSwitches {
 public:
  explicit LaunchSwitches(std::vector<std::string> arguments, SwitchFor known = BuildKnows());

  // While so, switches whose names begin with "-fake" are as if they weren't there.
  std::function<bool()> IsSessionLive;

  void Add(SwitchRow row);  // later than its moment, it acts at once
  // The usual rows. A text that is no number changes nothing.
  void AddFlag(std::string_view name, bool& set, SwitchFor whom = SwitchFor::Developers);
  void AddNumber(std::string_view name, float& set, SwitchFor whom = SwitchFor::Developers);
  void AddText(std::string_view name, std::string& set, SwitchFor whom = SwitchFor::Developers);

  bool HasSwitch(std::string_view name) const;
  std::optional<std::string> SwitchValue(std::string_view name) const;
  float SwitchNumber(std::string_view name, float otherwise) const;

  void Reach(SwitchMoment moment);  // the first time counts
  const std::vector<SwitchRow>& Rows() const { return rows_; }

  // Developers' switches exist only in builds for them.
  static SwitchFor BuildKnows();

 private:
  void Act(const SwitchRow& row) const;
  const SwitchRow& RowOf(std::string_view name) const;
  bool Counts(const SwitchRow& row) const;
  bool Stands(std::string_view name) const;
  std::optional<std::string> ValueOf(std::string_view name) const;

  std::vector<std::string> arguments_;
  SwitchFor known_;
  std::vector<SwitchRow> rows_;
  std::vector<SwitchMoment> reached_;
};

}  // namespace app
