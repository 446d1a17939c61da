#include "app/start/launch_switches.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "app/start/words.h"
#include "engine/log/log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace app {

SwitchFor LaunchSwitches::BuildKnows() {
  return TORNVALE_DEVELOPER ? SwitchFor::Developers : SwitchFor::Players;
}

LaunchSwitches::LaunchSwitches(std::vector<std::string> arguments, SwitchFor known)
    : arguments_(std::move(arguments)), known_(known) {}

void LaunchSwitches::Add(SwitchRow row) {
  rows_.push_back(std::move(row));
  const SwitchRow added = rows_.back();  // acting may add more
  if (std::ranges::find(reached_, added.At) != reached_.end()) Act(added);
}

void LaunchSwitches::AddFlag(std::string_view name, bool& set, SwitchFor whom) {
  Add({.Name = name,
       .Takes = SwitchRow::Kind::Flag,
       .For = whom,
       .Act = [&set](const std::string&) { set = true; }});
}

void LaunchSwitches::AddNumber(std::string_view name, float& set, SwitchFor whom) {
  Add({.Name = name, .For = whom, .Act = [&set](const std::string& value) {
         if (const auto number = engine::ParseNumber(value)) set = static_cast<float>(*number);
       }});
}

void LaunchSwitches::AddText(std::string_view name, std::string& set, SwitchFor whom) {
  Add({.Name = name, .For = whom, .Act = [&set](const std::string& value) { set = value; }});
}

const SwitchRow& LaunchSwitches::RowOf(std::string_view name) const {
  const auto row = std::ranges::find(rows_, name, &SwitchRow::Name);
  if (row == rows_.end())
    throw std::logic_error("the launch switch " + std::string(name) + " has no row");
  return *row;
}

bool LaunchSwitches::Counts(const SwitchRow& row) const {
  return row.For <= known_ && !(row.Name.starts_with("-fake") && IsSessionLive && IsSessionLive());
}

bool LaunchSwitches::Stands(std::string_view name) const {
  return Words(arguments_, *this).Has(name);
}

std::optional<std::string> LaunchSwitches::ValueOf(std::string_view name) const {
  return Words(arguments_, *this).ValueOf(name);
}

bool LaunchSwitches::HasSwitch(std::string_view name) const {
  return Counts(RowOf(name)) && Stands(name);
}

std::optional<std::string> LaunchSwitches::SwitchValue(std::string_view name) const {
  return Counts(RowOf(name)) ? ValueOf(name) : std::nullopt;
}

float LaunchSwitches::SwitchNumber(std::string_view name, float otherwise) const {
  const auto number = engine::ParseNumber(SwitchValue(name).value_or(""));
  return number ? static_cast<float>(*number) : otherwise;
}

void LaunchSwitches::Reach(SwitchMoment moment) {
  if (std::ranges::find(reached_, moment) != reached_.end()) return;
  reached_.push_back(moment);
  for (std::size_t i = 0; i < rows_.size(); ++i)
    if (rows_[i].At == moment) Act(SwitchRow(rows_[i]));
}

void LaunchSwitches::Act(const SwitchRow& row) const {
  if (!row.Act || !Counts(row)) return;
  using enum SwitchRow::Kind;
  std::optional<std::string> value = row.Takes == Flag ? std::nullopt : ValueOf(row.Name);
  if (!value && row.Takes != Value && Stands(row.Name)) value.emplace();
  if (value) engine::Guarded([&] { row.Act(*value); });
}

}  // namespace app
