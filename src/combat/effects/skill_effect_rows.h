#pragma once

#include <cstdint>
#include <string_view>

#include "engine/core/geometry.h"

// Rows of `skilleffect.txt`, one struct a section. What a file leaves out stays as it is here.
namespace combat {

enum class SetRowKind : std::int32_t { None, Model, Effect, Weapon = 5 };

// One thing shown, heard or thrown by a named set.
struct SkillEffectSetRow {
  std::string_view Set;
  std::int32_t Event = 0;  // 0: as the phase begins, else the n-th hit of its clip
  std::string_view Phase, Attach, Bone;
  float X = 0, Y = 0, Z = 0;
  std::int32_t Damage = 0;
  std::string_view SubKey, Control;
  std::int32_t Kind = 0;
  std::string_view Effect, Impact;
  std::int32_t FadeMs = 0, FadeMs2 = 0, EndMode = 0, DelayMs = 0;
  // Of what flies.
  float TiltMin = 0, TiltMax = 0, Arc = 0, SpeedMin = 0, SpeedMax = 0, Turn = 0, Travel = 0,
        Spacing = 0;
  std::int32_t NoFollow = 0;
  std::string_view Motion;
  float Scale = 0;  // 0: 1
  std::string_view Light, StartSound, ArrivalSound;
  std::int32_t End = 0;  // ms; 0: its own end, or that of the phase
  std::string_view Follow;

  engine::Vec3 Offset() const { return {X, Y, Z}; }
  SetRowKind WhatKind() const { return static_cast<SetRowKind>(Kind); }
};

}  // namespace combat
