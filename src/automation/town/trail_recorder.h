#pragma once

#include "automation/hunt/auto_hunt_callbacks.h"

namespace automation {

class HuntSettings;

// Keeps the way that the player walks, from town to his field, as points of the map. Owned by the
// app; main thread only.
class TrailRecorder {
 public:
  explicit TrailRecorder(HuntSettings& settings) : settings_(settings) {}

  bool IsRecording() const { return records_; }
  void Begin();  // another one
  void Clear();
  void End() { records_ = false; }
  void Look(const HuntPlace& here);

 private:
  HuntSettings& settings_;
  bool records_ = false;
};

}  // namespace automation
