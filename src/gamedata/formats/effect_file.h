#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/geometry.h"

// A `.efp`: how the pieces of an effect come, move, change and end, in ticks of 0.05 s.
namespace gamedata {

// As old graphics cards number them; those that the file leaves out stay as they are here.
struct EffectRenderStates {
  std::int32_t Cull = 1;  // nothing, the front, the back
  std::int32_t SourceBlend = 5, DestinationBlend = 2;
  std::int32_t ColorArgument1 = 2, ColorArgument2 = 0, ColorOperation = 4;
  std::int32_t AlphaArgument1 = 2, AlphaArgument2 = 0, AlphaOperation = 4;
  std::int32_t Unused = 0;
};

// base + spread * (2u - 1), with a new random number u from 0 to 1 for each piece.
struct VaryingNumber {
  float Base = 0, Spread = 0;
};

// Between two keys the value runs evenly. Times go from 0 to 1, through the life of a piece.
struct EffectColorKey {
  float Time = 0;
  std::uint32_t Color = 0xFFFFFFFF;  // 0xAARRGGBB
};
struct EffectSizeKey {
  float Time = 0;
  engine::Vec3 Size{1};
};

// One thing done to a piece. Directions and turns are those of whatever emits it.
struct EffectCommand {
  enum class Kind : std::uint8_t {
    Unknown,
    SetPosition,
    SetSpherePos,  // in any direction, between two distances
    SetConePos,    // in a cone that opens upwards: height, radius at its top
    SetBANPos,     // from now on along a track, a step each tick
    SetBANRot,
    SetVelocity,  // in units a tick
    SetConeVel,   // speed, and how far from straight up
    Force,        // added to the velocity
    ConeForce,
    Attraction,  // towards a point
    SetRotation,
    SetRotationAxis,
    SetRotationMat,
    SetRVelocity,  // turned by this each tick from now on
    SetRVelocityAxis,
    SetRVelocityMat,
    SetShapeRot,  // about the piece's own z
    SetShapeRotVel,
    SetGraphDiffuse,
    SetGraphScale,
    SetGraphRandomScale,  // times a factor between two
    TextureSlide,         // of the picture, each tick from now on
  };

  Kind Does = Kind::Unknown;
  std::array<VaryingNumber, 4> Numbers;  // in the order in which the file has them
  engine::Mat4 Matrix{1};
  std::vector<engine::Vec3> Places;  // of a track
  std::vector<engine::Quat> Turns;
  std::vector<EffectColorKey> Colors;
  std::vector<EffectSizeKey> Sizes;
  engine::Vec2 Factors{1, 1};
};

struct EffectProgram {
  enum class Kind : std::uint8_t {
    Unknown,
    StaticEmit,          // how many pieces come, and when
    NormalTimeLife,      // Life, Spread
    NormalTimeLoop,      // Life: endless, its graphs go round
    NormalTimeLoopLife,  // Life, Spread, Period of the graphs
    NeverExtinct,        // Life: endless, its graphs stay at their end
    Program,             // done when a piece comes
    ProgramUpdate,       // done in each later tick
    BlendDiffuseGraph,   // without it the first key holds
    BlendScaleGraph,
  };
  enum Emit { Start, Every, Count, Bursts, Most };  // numbers of `StaticEmit`; 0 bursts: no end
  enum Living { Life, Spread, Period };             // numbers of the four that follow it

  Kind Is = Kind::Unknown;
  std::array<std::int32_t, 5> Numbers{};
  std::vector<EffectCommand> Commands;
};

enum class EffectView : std::uint8_t { OwnAxes, Camera, AlongMotion, WorldAxes };
enum class EffectShape : std::uint8_t { Nothing, Plate, Mesh, Pipe, DoublePipe, ObjectStrip };

struct EffectElement {
  std::int32_t Parent = -1;  // whose pieces emit this one's; below 0: the effect itself
  std::int32_t Value = 0;
  std::string Texture, Mesh;
  EffectView ViewMode = EffectView::Camera;
  EffectShape RenderKind = EffectShape::Nothing;
  std::optional<EffectRenderStates> States;
  bool Follow = false;  // pieces move with what emitted them
  bool NoDepthWrite = false;
  engine::Vec2 UvOffset{0}, UvScale{1};
  std::vector<EffectProgram> Programs;

  bool IsDrawable() const { return RenderKind != EffectShape::Nothing && !Texture.empty(); }
  bool IsLinked() const { return RenderKind >= EffectShape::Pipe; }  // its pieces make one strip
  const EffectProgram* Find(EffectProgram::Kind kind) const;         // null without it
  // Those that say when pieces come and end, or what holds without them.
  const EffectProgram& Emission() const;
  const EffectProgram& LifeRule() const;
  bool IsEndless() const;  // pieces live as long as what emitted them
};

struct EffectFile {
  std::vector<EffectElement> Elements;
  std::int32_t RootLife = 1;  // ticks of one run, at least 1
  float Scale = 1;
  bool GatherBatches = false;
  std::vector<std::string> UnknownNames;  // programs and commands that were left out

  bool IsDrawable() const;
  // The tick in which the last piece of one run is gone.
  int LengthTicks(int rootLife) const;
};

}  // namespace gamedata
