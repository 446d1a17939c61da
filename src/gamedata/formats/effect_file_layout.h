/*
 * Walks the bytes of a particle effect through a generic `f`, so that the same functions fill an
 * EffectFile when `f` reads and put one out when `f` writes. FileFields checks the head and runs
 * ElementFields in a block for each element; NamedBlocks leads on to ProgramFields and, for the
 * two kinds that hold commands, to ArgumentFields. The tables tie names to kinds and to the shape
 * of their numbers. Values are set before they go to `f`, because a block that ends early leaves
 * them alone. Unknown program and command names gather in one list and don't fail the file.
 */
#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <cstdlib>
#include <span>
#include <string>
#include <string_view>

#include "gamedata/formats/effect_file.h"

// The bytes of a `.efp`, listed once for the reader and for the sample game's writer.
namespace gamedata::efp {

inline constexpr int NewestVersion = 13, OldestVersion = 11;
// MostElements and MostKeys are checked before a list grows to the file's count, MostCommands
// after the commands are read.
inline constexpr std::size_t MostElements = 256, MostCommands = 64, MostKeys = 1024;
inline constexpr std::int32_t MostTicks = 1 << 20;

template <class Value>
struct Name {
  std::string_view Text;
  Value Is;
};

inline constexpr Name<EffectView> Views[] = {
    {"ViewBillboard", EffectView::Camera},
    {"ViewNone", EffectView::OwnAxes},
    {"ViewVBillboard", EffectView::AlongMotion},
    {"ViewYBillboard", EffectView::WorldAxes},
};
inline constexpr Name<EffectShape> Shapes[] = {
    {"RenderNone", EffectShape::Nothing},
    {"RenderPlate", EffectShape::Plate},
    {"RenderMesh", EffectShape::Mesh},
    {"RenderLinkPipe", EffectShape::Pipe},
    {"RenderLinkDPipe", EffectShape::DoublePipe},
    {"RenderLinkObj", EffectShape::ObjectStrip},
};

// Numbers that vary, behind the name of their kind.
struct NumberGroup {
  std::string_view Text;
  // 0 marks an empty place and ends the groups of a command.
  int Count = 0;
};
inline constexpr NumberGroup Float{"float", 1}, Vector{"Vector", 3}, Turns{"RotVector", 3},
    Angle{"AngleVector1", 1}, Axis{"AxisVector4", 4};

// The groups come first; what a command holds besides them is listed by kind in ArgumentFields, so
// a new kind with such data needs a case there as well as a row.
struct CommandForm {
  std::string_view Text;
  EffectCommand::Kind Is;
  std::array<NumberGroup, 2> Groups{};
};
using Do = EffectCommand::Kind;
// The longest forms, Attraction with 3 + 1 numbers and the axis commands with 4, reach Numbers[3]
// of EffectCommand; a longer one needs room there.
inline constexpr CommandForm Commands[] = {
    {"SetPosition", Do::SetPosition, {Vector}},
    {"SetSpherePos", Do::SetSpherePos, {Float, Float}},
    {"SetConePos", Do::SetConePos, {Float, Float}},
    {"SetBANPos", Do::SetBANPos},
    {"SetBANRot", Do::SetBANRot},
    {"SetVelocity", Do::SetVelocity, {Vector}},
    {"SetConeVel", Do::SetConeVel, {Float, Float}},
    {"Force", Do::Force, {Vector}},
    {"ConeForce", Do::ConeForce, {Float, Float}},
    {"Attraction", Do::Attraction, {Vector, Float}},
    {"SetRotation", Do::SetRotation, {Turns}},
    {"SetRotationAxis", Do::SetRotationAxis, {Axis}},
    {"SetRotationMat", Do::SetRotationMat},
    {"SetRVelocity", Do::SetRVelocity, {Turns}},
    {"SetRVelocityAxis", Do::SetRVelocityAxis, {Axis}},
    {"SetRVelocityMat", Do::SetRVelocityMat},
    {"SetShapeRot", Do::SetShapeRot, {Angle}},
    {"SetShapeRotVel", Do::SetShapeRotVel, {Angle}},
    {"SetGraphDiffuse", Do::SetGraphDiffuse},
    {"SetGraphScale", Do::SetGraphScale},
    {"SetGraphRandomScale", Do::SetGraphRandomScale},
    {"TextureSlide", Do::TextureSlide, {Float, Float}},
};

struct ProgramForm {
  std::string_view Text;
  EffectProgram::Kind Is;
  int Numbers = 0;
  std::array<std::int32_t, 5> Start{};  // where the file leaves them out
};
using Run = EffectProgram::Kind;
// Names are compared whole, so "Program" doesn't catch "ProgramUpdate". The two Blend rows have
// neither numbers nor commands: what their blocks hold is passed over.
inline constexpr ProgramForm Programs[] = {
    {"StaticEmit", Run::StaticEmit, 5, {0, 1, 1, 1, 0}},
    {"NormalTimeLife", Run::NormalTimeLife, 2, {20, 0}},
    {"NormalTimeLoop", Run::NormalTimeLoop, 1, {20}},
    {"NormalTimeLoopLife", Run::NormalTimeLoopLife, 3, {20, 0, 20}},
    {"NeverExtinct", Run::NeverExtinct, 1, {20}},
    {"Program", Run::Program},
    {"ProgramUpdate", Run::ProgramUpdate},
    {"BlendDiffuseGraph", Run::BlendDiffuseGraph},
    {"BlendScaleGraph", Run::BlendScaleGraph},
};

// Null for a name, or a kind, that is unknown.
template <class Form>
const Form* FormNamed(std::span<const Form> forms, std::string_view text) {
  const auto found = std::ranges::find(forms, text, &Form::Text);
  return found == forms.end() ? nullptr : &*found;
}
template <class Form, class Kind>
const Form* FormOf(std::span<const Form> forms, Kind kind) {
  const auto found = std::ranges::find(forms, kind, &Form::Is);
  return found == forms.end() ? nullptr : &*found;
}

// The name of the present value goes in first, so a text that is left out or unknown keeps that
// value. The prefix may be missing: "Billboard" becomes "ViewBillboard" and gives
// EffectView::Camera.
template <class Value>
void Named(auto& f, Value& value, std::span<const Name<Value>> names, std::string_view prefix) {
  const auto* now = FormOf(names, value);
  std::string text(now ? now->Text : std::string_view());
  f.ShortText(text);
  if (!text.starts_with(prefix)) text = std::string(prefix) + text;
  if (const auto* named = FormNamed(names, text)) value = named->Is;
}

// Graphs and tracks: a count, then the items.
template <class Item>
void List(auto& f, std::vector<Item>& items, const auto& fields) {
  auto count = static_cast<std::int32_t>(items.size());
  f(count);
  // Stands before the resize, so that a negative or huge count fails instead of asking for memory.
  f.Require(count >= 0 && static_cast<std::size_t>(count) <= MostKeys, "it has too many keys");
  items.resize(static_cast<std::size_t>(count));
  for (Item& item : items) fields(item);
}
template <class Key>
void Graph(auto& f, std::vector<Key>& keys, const auto& value) {
  List(f, keys, [&](Key& key) {
    f(key.Time);
    value(key);
  });
  f.Require(std::ranges::is_sorted(keys, {}, &Key::Time), "the keys of a graph are out of order");
}
// A kind name stands ahead of the values. The expected one goes in first, so a block that has
// already ended passes and the values keep their start.
void ArgumentKind(auto& f, std::string_view kind) {
  std::string text(kind);
  f.ShortText(text);
  f.Require(text == kind, "a command has an argument of another kind");
}

// `number` runs on across the groups: Attraction puts its vector in Numbers[0] to [2] and its
// float in [3]. Each number is a pair, Base and then Spread.
void ArgumentFields(auto& f, EffectCommand& command, const CommandForm& form) {
  int number = 0;
  for (const NumberGroup& group : form.Groups) {
    if (group.Count == 0) break;
    ArgumentKind(f, group.Text);
    for (int i = 0; i < group.Count; ++i, ++number)
      f(command.Numbers[number].Base, command.Numbers[number].Spread);
  }
  switch (command.Does) {
    case Do::SetBANPos:
      ArgumentKind(f, "FrameBANPosition");
      List(f, command.Places, [&](engine::Vec3& place) { f(place); });
      break;
    case Do::SetBANRot:
      ArgumentKind(f, "FrameBANRotation");
      List(f, command.Turns, [&](engine::Quat& turn) { f(turn); });
      break;
    case Do::SetRotationMat:
    case Do::SetRVelocityMat:
      ArgumentKind(f, "Matrix");
      for (int row = 0; row < 4; ++row)
        for (int i = 0; i < 4; ++i) f(command.Matrix[row][i]);
      break;
    // Graphs have no kind name ahead of them, unlike the other arguments.
    case Do::SetGraphDiffuse:
      Graph(f, command.Colors, [&](EffectColorKey& key) { f(key.Color); });
      break;
    case Do::SetGraphScale:
    case Do::SetGraphRandomScale:
      Graph(f, command.Sizes, [&](EffectSizeKey& key) { f(key.Size); });
      if (command.Does == Do::SetGraphRandomScale) f(command.Factors);
      break;
    default:
      break;
  }
}

// A count, then each behind its name and its length. `unknown` gets the names that have no form.
template <class Item, class Form>
void NamedBlocks(auto& f, std::vector<Item>& items, std::span<const Form> forms, auto Item::*kind,
                 std::vector<std::string>& unknown, const auto& fields) {
  // One byte, so a list that is to be written may have 255 items at most.
  auto count = static_cast<std::uint8_t>(items.size());
  f(count);
  items.resize(count);
  for (Item& item : items) {
    const Form* form = FormOf(forms, item.*kind);
    std::string text(form ? form->Text : std::string_view());
    f.ShortText(text);
    form = FormNamed(forms, text);
    if (form)
      item.*kind = form->Is;
    else
      unknown.push_back(text);
    // The length lets a reader step over a block whose name has no form; nothing in it is looked
    // at then.
    f.Block(std::uint16_t{0}, [&](auto& block) {
      if (form) fields(block, item, *form);
    });
  }
  // An item with an unknown name still has the kind it started with and goes here if that kind has
  // no form. A start kind that stood in the table would let it stay.
  std::erase_if(items, [&](const Item& item) { return !FormOf(forms, item.*kind); });
}

void ProgramFields(auto& f, EffectProgram& program, const ProgramForm& form,
                   std::vector<std::string>& unknown) {
  // All zeros count as not set. Start goes in before the reading: a StaticEmit block with only 7
  // and 8 gives 7, 8, 1, 1, 0, while zeros that the file does hold stay zeros.
  if (program.Numbers == decltype(program.Numbers){}) program.Numbers = form.Start;
  for (int i = 0; i < form.Numbers; ++i) {
    f(program.Numbers[i]);
    f.Require(std::abs(program.Numbers[i]) <= MostTicks, "a program has a number out of range");
  }
  if (form.Is != Run::Program && form.Is != Run::ProgramUpdate) return;
  NamedBlocks(f, program.Commands, std::span<const CommandForm>(Commands), &EffectCommand::Does,
              unknown, [](auto& block, EffectCommand& command, const CommandForm& command_form) {
                ArgumentFields(block, command, command_form);
              });
  // Counts what NamedBlocks kept, not what the file announced.
  f.Require(program.Commands.size() <= MostCommands, "a program has too many commands");
}

void StateFields(auto& f, std::optional<EffectRenderStates>& states) {
  bool present = states.has_value();
  f(present);
  if (!present) return;
  // States that the block leaves out keep the start values of EffectRenderStates.
  if (!states) states.emplace();
  f(states->Cull, states->SourceBlend, states->DestinationBlend, states->ColorArgument1,
    states->ColorArgument2, states->ColorOperation, states->AlphaArgument1, states->AlphaArgument2,
    states->AlphaOperation, states->Unused);
}

void ElementFields(auto& f, EffectElement& element, std::vector<std::string>& unknown) {
  f(element.Parent, element.Value);
  f.ShortText(element.Texture);
  f.ShortText(element.Mesh);
  Named(f, element.ViewMode, std::span<const Name<EffectView>>(Views), "View");
  Named(f, element.RenderKind, std::span<const Name<EffectShape>>(Shapes), "Render");
  StateFields(f, element.States);
  f(element.Follow, element.NoDepthWrite, element.UvOffset, element.UvScale);
  NamedBlocks(f, element.Programs, std::span<const ProgramForm>(Programs), &EffectProgram::Is,
              unknown, [&](auto& block, EffectProgram& program, const ProgramForm& form) {
                ProgramFields(block, program, form, unknown);
              });
}

void FileFields(auto& f, EffectFile& file) {
  f.Head("VEFF", NewestVersion, OldestVersion);
  std::uint8_t flags = file.GatherBatches;
  auto count = static_cast<std::uint16_t>(file.Elements.size());
  f(flags, file.RootLife, file.Scale, count);
  f.Require(count <= MostElements, "it has too many elements");
  f.Require(std::abs(file.RootLife) <= MostTicks, "its life is out of range");
  // Only the lowest bit counts: 3 reads as 1 does.
  file.GatherBatches = flags & 1;
  file.Elements.resize(count);
  for (std::int32_t i = 0; i < count; ++i) {
    EffectElement& element = file.Elements[static_cast<std::size_t>(i)];
    f.Block(std::uint32_t{0},
            [&](auto& block) { ElementFields(block, element, file.UnknownNames); });
    // One pass in order thus meets each emitter before what it emits. Element 0 passes only with a
    // negative parent.
    f.Require(element.Parent < i, "an element comes before the one that emits it");
  }
}

}  // namespace gamedata::efp
