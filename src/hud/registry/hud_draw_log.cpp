/*
 * Notes, by a key such as "win.Inventory", when and where each part was last drawn, for later
 * questions by frame number. Drew and Passed write only while recording, and the entry is made by
 * the first of them.
 */
#include "hud/registry/hud_draw_log.h"

namespace hud {

HudDrawLog::Drawing& HudDrawLog::At(std::string_view kind, std::string_view name) {
  // The key is built in a member, so that its memory is used again from call to call.
  key_.assign(kind).append(1, '.').append(name);
  const auto found = drawings_.find(key_);
  return found != drawings_.end() ? found->second : drawings_[key_];
}

void HudDrawLog::Drew(std::string_view kind, std::string_view name, engine::Rect at,
                      std::int64_t frame, bool contents) {
  if (!Recording) return;
  Drawing& drawing = At(kind, name);
  drawing.At = at;
  drawing.LastShown = frame;
  // A bare frame counts as shown but leaves LastFrame and Repaints alone, so DrewSince doesn't
  // take it for contents.
  if (!contents) return;
  drawing.LastFrame = frame;
  ++drawing.Repaints;
}

void HudDrawLog::Passed(std::string_view kind, std::string_view name) {
  if (Recording) ++At(kind, name).OtherPasses;
}

const HudDrawLog::Drawing* HudDrawLog::Find(std::string_view key) const {
  const auto found = drawings_.find(key);
  return found == drawings_.end() ? nullptr : &found->second;
}

bool HudDrawLog::DrewSince(std::string_view key, std::int64_t frame) const {
  const Drawing* drawing = Find(key);
  // A part that has drawn no contents still has -1 here, which fails for frame 0 too.
  return drawing && drawing->LastFrame >= frame;
}

bool HudDrawLog::WindowShownSince(std::string_view name, std::int64_t frame) const {
  const Drawing* drawing = Find("win." + std::string(name));
  return drawing && drawing->LastShown >= frame;
}

}  // namespace hud
