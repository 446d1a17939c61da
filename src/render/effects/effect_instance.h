#pragma once

#include <glm/common.hpp>

#include "gamedata/formats/effect_file.h"
#include "render/effects/effect_particle.h"
#include "render/effects/effect_random.h"

namespace render {

// Where pieces are emitted.
struct EffectFrame {
  engine::Vec3 Place{0};
  Axes Turned{1};
};

// A piece with what its commands have set in motion. One that stays where it was emitted is kept
// in the world's axes, one that follows in those of its emitter.
struct EffectInstance : EffectParticle {
  int Age = 0, Life = 1;  // ticks; an endless one has the time of its graphs here
  float LifeShare = 1;    // of one tick
  bool Follows = false;
  const EffectInstance* Emitter = nullptr;  // none: the effect itself
  int EmitterOrder = 0;                     // another by now: the emitter is gone

  engine::Vec3 Place{0}, Velocity{0};
  engine::Vec2 ShapeTurnEachTick{1, 0};
  engine::Vec2 SlideEachTick{0};

  const gamedata::EffectCommand* Colors = nullptr;
  const gamedata::EffectCommand* Sizes = nullptr;
  float SizeFactor = 1;
  const gamedata::EffectCommand* PlaceTrack = nullptr;
  const gamedata::EffectCommand* TurnTrack = nullptr;
  bool Turns = false;

  Axes Turned{1};
  Axes TurnEachTick{1};
  Axes Born{1};                // the emitter's axes then, for the track of one that stays
  engine::Vec3 TrackPlace{0};  // where it starts
  Axes TrackTurned{1};
  int PlaceTrackFrom = 0, TurnTrackFrom = 0;  // ages

  bool EmitterGone() const {
    return Emitter && (!Emitter->Alive || Emitter->Order != EmitterOrder);
  }

  // Does one command of its programs.
  void Do(const gamedata::EffectCommand& command, EffectRandomTable& chance);
  // One tick of what has been set in motion.
  void Move() {
    Place += Velocity;
    if (Turns || PlaceTrack || TurnTrack) MoveOnTracks();
    const engine::Vec2 turn = ShapeTurn, by = ShapeTurnEachTick;
    ShapeTurn = {turn.x * by.x - turn.y * by.y, turn.y * by.x + turn.x * by.y};
    if (SlideEachTick != engine::Vec2(0)) UvOffset = glm::fract(UvOffset + SlideEachTick);
  }
  void MoveOnTracks();
  void Turn(const Axes& to);
  // From the emitter's axes to those of the world, for good.
  void StayBehind(const EffectFrame& emitter);
  // Where it is seen: what follows goes with its emitter.
  void Stay() {
    Position = Place;
    Motion = Velocity;
  }
  void Follow(const EffectFrame& emitter);
};

// base + spread * (2u - 1); draws a number only where there is a spread.
float Vary(const gamedata::VaryingNumber& number, EffectRandomTable& chance);

}  // namespace render
