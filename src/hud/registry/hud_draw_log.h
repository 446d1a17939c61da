#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <string_view>

#include "engine/core/geometry.h"

namespace hud {

// What was really on the screen, and where: "win.Inventory", "hud.PlayerFrame". Checks read it;
// writes only while `Recording`. Part of the `GameHud`.
class HudDrawLog {
 public:
  struct Drawing {
    engine::Rect At;              // in screen pixels
    std::int64_t LastFrame = -1;  // in which it drew contents
    std::int64_t LastShown = -1;  // in which it showed at all, if only its frame
    std::int64_t Repaints = 0, OtherPasses = 0;
  };
  bool Recording = false;

  // `contents`: more than an empty frame.
  void Drew(std::string_view kind, std::string_view name, engine::Rect at, std::int64_t frame,
            bool contents = true);
  void Passed(std::string_view kind, std::string_view name);  // an event that is no repaint
  bool DrewSince(std::string_view key, std::int64_t frame) const;
  bool WindowShownSince(std::string_view name, std::int64_t frame) const;  // frame or contents
  const Drawing* Find(std::string_view key) const;
  void ClearDrawLog() { drawings_.clear(); }

 private:
  Drawing& At(std::string_view kind, std::string_view name);

  std::map<std::string, Drawing, std::less<>> drawings_;
  std::string key_;
};

}  // namespace hud
