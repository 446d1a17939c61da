/*
 * While recording is on, adds a point to the town path whenever he is at least 15 m from the last
 * one. Changes are made to a copy of the settings, which Adopt then takes over.
 */
#include "automation/town/trail_recorder.h"

#include "automation/hunt/hunt_settings.h"

namespace automation {

void TrailRecorder::Clear() {
  records_ = false;
  TownLoopSettings town = settings_.Town();
  town.Path.clear();
  settings_.Adopt(std::move(town));
}

void TrailRecorder::Begin() {
  Clear();
  records_ = true;
}

void TrailRecorder::Look(const HuntPlace& here) {
  constexpr float Apart = 15;  // m
  if (!records_) return;
  const auto& path = settings_.Town().Path;
  if (!path.empty() &&
      DistanceBetween({{path.back().X, path.back().Y}, path.back().Dungeon}, here) < Apart)
    return;
  TownLoopSettings town = settings_.Town();
  town.Path.push_back({true, {}, here.At.x, here.At.y, here.Dungeon});
  settings_.Adopt(std::move(town));
  // A full path ends the recording but keeps its points.
  if (settings_.Town().Path.size() == TownLoopSettings::MostPoints) End();
}

}  // namespace automation
