#pragma once

#include <cstdint>
#include <string>

#include "engine/core/geometry.h"
#include "hud/keys/key_bindings.h"

namespace hud {

// What the HUD shows of the own character and its world; written by the feeds of the session.
struct HudValues {
  std::string Name, ZoneName;
  std::int32_t Level = 1;
  std::uint32_t Hp = 0, MaxHp = 0, Mp = 0, MaxMp = 0;
  double ExpPercent = 0;  // within the level
  std::string SystemLine, SystemTag = "System";
  std::int32_t PingMs = -1;                                  // negative: unknown
  std::int64_t SkillPoints = -1;                             // the same
  float MinimapRegionPx = 160, MinimapRegionPxTarget = 160;  // the minimap's zoom, now and wanted
  float BodyYaw = 0;                                         // of the body preview
  bool Dungeon = false;
  bool BerserkOn = false;
  std::int32_t DevBerserkCount = -1;
  float DevBerserkSeconds = -1;
  float KeyboardHeight = 0;  // of the phone's, in pixels
  engine::Rect TypedField;   // that has the keyboard, in screen pixels; empty: none
  bool UiHidden = false;
  bool LogsWindows = false, LogsKeys = false;
  KeyBindings Keys;
};

}  // namespace hud
