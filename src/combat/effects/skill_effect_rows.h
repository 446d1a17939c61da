#pragma once

#include <array>
#include <cstdint>
#include <string_view>

#include "engine/core/geometry.h"
#include "world/body/clip_id.h"

// Rows of `skilleffect.txt`, one struct a section. What a file leaves out stays as it is here.
namespace combat {

enum class SetRowKind : std::int32_t { None, Model, Effect, Weapon = 5 };

// When a row shows: with a phase of a cast, or with a look or state.
enum class EffectPhase : std::uint8_t {
  None,
  Ready,
  Wait,
  Shot,
  Once,           // on who has made the look himself
  Lasting,        // the same
  OthersOnce,     // on whom somebody else has given it
  OthersLasting,  // the same
  Moving,         // lasting, while he moves
  End,
  Return,
};

// Where it shows.
enum class EffectPlace : std::uint8_t {
  Acting,        // goes with who acts
  ActingLoops,   // until phase or look ends
  ActingSource,  // stays where he stood
  ActingEnd,     // the same, as phase or look ends
  Target,
  TargetFacing,  // turned to who acts
  Ground,        // below the struck one, along the blow
  FlightAhead,   // straight on, or down on the struck one
  FlightToOne,   // whom it is meant for
  FlightToAll,   // who are struck
  Unknown,
};

// Words that narrow a row down, as bits.
struct EffectSubKeys {
  static constexpr std::uint8_t Normal = 1, Critical = 2, OnGround = 4;
  std::uint8_t Bits = 0;
  bool Has(std::uint8_t bit) const { return (Bits & bit) != 0; }
  bool Allow(bool critical) const { return !Has(critical ? Normal : Critical); }
};

// One thing shown, heard or thrown by a named set.
struct SkillEffectSetRow {
  std::string_view Set;
  std::int32_t Event = 0;  // 0: as the phase begins, else the n-th hit of its clip
  EffectPhase Phase = EffectPhase::None;
  EffectPlace Attach = EffectPlace::Acting;
  std::string_view Bone;
  float X = 0, Y = 0, Z = 0;
  std::int32_t Damage = 0;  // 1: of a blow, on who takes it
  EffectSubKeys SubKey;
  std::string_view Control;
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
  // Until a phase, look or state ends.
  bool Lasts() const;
  bool Flies() const {
    return Attach == EffectPlace::FlightAhead || Attach == EffectPlace::FlightToOne ||
           Attach == EffectPlace::FlightToAll || (Attach == EffectPlace::Target && SpeedMin > 0);
  }
  bool IsHawk() const { return WhatKind() == SetRowKind::Model && Control == "SCT_HAWK"; }
  bool AtEnd() const { return Phase == EffectPhase::End || Attach == EffectPlace::ActingEnd; }
  // Comes with this phase of a cast, neither at its end nor with a blow.
  bool BelongsTo(EffectPhase phase, bool critical) const {
    return Phase == phase && Damage == 0 && !AtEnd() && SubKey.Allow(critical);
  }
};

// Numbers of motions, of which one is taken by chance.
struct MotionChoice {
  std::array<world::ClipId, 4> Clips{};
  std::int32_t Count = 0;
  // The same number takes what belongs together from several lists; `none` from an empty one.
  world::ClipId At(int number, world::ClipId none) const {
    return Count == 0 ? none : Clips[static_cast<std::size_t>(number % Count)];
  }
};

// How a kind of body moves for a skill, and what shows of its blows.
struct SkillMotionRow {
  std::string_view Group, Name;  // of the bodies; "-": all. The skill
  MotionChoice Ready, Wait, Shot;
  std::int32_t Hide = 0;     // bits: what the right hand holds, the left one
  std::int32_t AniFlag = 0;  // 1: seen while he walks, too
  std::int32_t Priority = 0;
  std::string_view DamageEfp, DefenseEfp;
  std::string_view ArrowForce, ArrowTail;  // on what flies
  std::int32_t WaistMode = 0;
  float WaistHeight = 0;
  std::string_view Light;  // where a blow lands
  // Of the ribbon behind the blade: a picture under "textures/", 0xAARRGGBB, light or paint.
  std::string_view Trail;
  std::uint32_t TrailColor = 0xFFFFFFFF;
  std::int32_t TrailAdd = 0, TrailMs = 0;
};

// What a lasting skill makes of whoever is under it, and what it leaves standing on the ground.
struct SkillLookRow {
  std::string_view Name;
  float ResizeScale = 0;  // 0: he keeps his size
  std::int32_t ResizeMs = 0;
  std::string_view Look;  // words: "hide", "dtt", "dttp"
  std::string_view GroundLook;
  std::int32_t GroundKind = 0;  // 1 a model, 2 an effect, 0 nothing
};

// A light that flares up and fades.
struct HitLightSpec {
  std::string_view Name;
  std::int32_t Off = 0, Red = 0, Green = 0, Blue = 0;
  float Seconds = 0, Range = 0;
  float RangeRef = 0;  // above 0 it limits the range
};

}  // namespace combat
