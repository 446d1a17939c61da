/*
 * Fills an effect element step by step. Each call writes either into a program of the element,
 * found or created by its kind, or into its drawing fields, and answers the same piece for the
 * next call. What happens at birth goes into `Run::Program` as commands in the order of the calls.
 */
#include "sample/files/effects/piece.h"

#include <algorithm>

namespace sample {

using gamedata::EffectCommand;
using gamedata::EffectProgram;
using gamedata::EffectShape;
using gamedata::EffectView;
using Run = EffectProgram::Kind;

Piece::Piece(std::string_view picture) {
  element_.Texture = "textures/" + std::string(picture) + ".ddj";
  element_.RenderKind = EffectShape::Plate;
}

// Without a picture: texture and shape keep the defaults of the element.
Piece Piece::Unseen() {
  return {};
}

EffectProgram& Piece::Program(Run kind) {
  auto& all = element_.Programs;
  // There is one program of a kind, so a second `Comes` or `Lives` replaces the numbers of the
  // first. Adding a program can move the others, so don't hold a reference to one across this
  // call.
  const auto found = std::ranges::find(all, kind, &EffectProgram::Is);
  return found != all.end() ? *found : all.emplace_back(EffectProgram{.Is = kind});
}

EffectCommand& Piece::Command(Run program, Do kind) {
  // Appends without looking for an earlier one: `At` called twice leaves two commands.
  return Program(program).Commands.emplace_back(EffectCommand{.Does = kind});
}

Piece& Piece::Numbers(Run program, Do kind,
                      std::initializer_list<gamedata::VaryingNumber> numbers) {
  // Overwrites the first numbers of a fresh command and doesn't make room, so no more may be
  // passed than it holds. Calls here pass three at most.
  std::ranges::copy(numbers, Command(program, kind).Numbers.begin());
  return *this;
}

Piece& Piece::Vector(Run program, Do kind, Vec3 base, Vec3 spread) {
  return Numbers(program, kind, {{base.x, spread.x}, {base.y, spread.y}, {base.z, spread.z}});
}

Piece& Piece::Comes(int count, int every, int bursts, int start) {
  // The order differs from that of the parameters: `Comes(1, 9, 2)` is stored as 0, 9, 1, 2, 0.
  Program(Run::StaticEmit).Numbers = {start, every, count, bursts, 0};
  return *this;
}
Piece& Piece::Lives(int ticks, int spread) {
  Program(Run::NormalTimeLife).Numbers = {ticks, spread};
  return *this;
}
Piece& Piece::Endless(int period) {
  Program(Run::NormalTimeLoop).Numbers = {period};
  return *this;
}
Piece& Piece::From(int parent) {
  element_.Parent = parent;
  return *this;
}

Piece& Piece::Follows() {
  element_.Follow = true;
  return *this;
}
Piece& Piece::Flat() {
  element_.ViewMode = EffectView::OwnAxes;
  // Uses up the rotation: a later `Turned` adds a second rotation command behind this one.
  return Turned({90, 0, 0});
}
Piece& Piece::AlongMotion() {
  element_.ViewMode = EffectView::AlongMotion;
  return *this;
}
Piece& Piece::Strip() {
  element_.RenderKind = EffectShape::Pipe;
  return *this;
}
Piece& Piece::Covers() {
  // Makes the states anew, so whatever was set in them before is dropped.
  element_.States.emplace().DestinationBlend = 6;
  return *this;
}

Piece& Piece::At(Vec3 place, Vec3 spread) {
  return Vector(Run::Program, Do::SetPosition, place, spread);
}
Piece& Piece::InBall(float least, float most) {
  return Numbers(Run::Program, Do::SetSpherePos, {{least}, {most}});
}
Piece& Piece::Flies(Vec3 velocity, Vec3 spread) {
  return Vector(Run::Program, Do::SetVelocity, velocity, spread);
}
Piece& Piece::FliesUp(float speed, float spread, float degrees) {
  return Numbers(Run::Program, Do::SetConeVel, {{speed, spread}, {degrees}});
}
Piece& Piece::Pulled(Vec3 force) {
  // Goes into the update program and not among the commands of birth, because it acts again with
  // each tick.
  return Vector(Run::ProgramUpdate, Do::Force, force, Vec3(0));
}
Piece& Piece::Turned(Vec3 degrees, Vec3 spread) {
  return Vector(Run::Program, Do::SetRotation, degrees, spread);
}
Piece& Piece::Turning(Vec3 degrees) {
  return Vector(Run::Program, Do::SetRVelocity, degrees, Vec3(0));
}
Piece& Piece::Spun(float degrees, float spread) {
  return Numbers(Run::Program, Do::SetShapeRot, {{degrees, spread}});
}
Piece& Piece::Spinning(float degrees, float spread) {
  return Numbers(Run::Program, Do::SetShapeRotVel, {{degrees, spread}});
}

Piece& Piece::Colors(std::initializer_list<gamedata::EffectColorKey> keys) {
  // The graph needs both: a program of its own, empty, and the command that carries the keys.
  Program(Run::BlendDiffuseGraph);
  Command(Run::Program, Do::SetGraphDiffuse).Colors = keys;
  return *this;
}
Piece& Piece::Sizes(std::initializer_list<SizeAt> keys, float least, float most) {
  // Has to come before `graph` is taken, since adding a program could leave that reference
  // dangling.
  Program(Run::BlendScaleGraph);
  // Equal factors choose the plain graph; 0.7 and 1.3 choose the random one.
  EffectCommand& graph =
      Command(Run::Program, least == most ? Do::SetGraphScale : Do::SetGraphRandomScale);
  for (const SizeAt& key : keys)
    graph.Sizes.push_back({key.Time, {key.Width, key.Height > 0 ? key.Height : key.Width, 1}});
  graph.Factors = {least, most};
  return *this;
}

gamedata::EffectFile Effect(int ticks, std::vector<gamedata::EffectElement> elements) {
  return {.Elements = std::move(elements), .RootLife = ticks};
}

}  // namespace sample
