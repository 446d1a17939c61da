/*
 * Translates one element of an effect file into the description its pieces are drawn by. The
 * texture, mesh, view and link kind are taken first, then the render states that lie in range.
 * From that result it is worked out last whether the part is plain, which decides if the effect
 * store may look for its picture on the shared sheet.
 */
#include "render/effects/effect_render_part.h"

#include <algorithm>
#include <utility>

#include "render/effects/effect_render_math.h"

namespace render {
namespace {

constexpr std::pair Covering(5, 10), Adding(5, 1);  // as materials number blend factors

bool ShowsWholePicture(const gamedata::EffectElement& element) {
  const engine::Vec2 from = element.UvOffset, to = from + element.UvScale;
  // An offset of 0.5 with a scale of 1 reaches 1.5, which would need the picture to repeat; on a
  // shared sheet that would show its neighbours.
  return std::min(from.x, from.y) >= 0 && std::max(to.x, to.y) <= 1 &&
         std::ranges::none_of(element.Programs, [](const gamedata::EffectProgram& program) {
           return std::ranges::find(program.Commands, gamedata::EffectCommand::Kind::TextureSlide,
                                    &gamedata::EffectCommand::Does) != program.Commands.end();
         });
}

// Where they make sense.
void TakeStates(EffectRenderPart& part, const gamedata::EffectRenderStates& from) {
  const auto copy = [](std::int32_t& to, std::int32_t value, std::int32_t least,
                       std::int32_t most) {
    if (value >= least && value <= most) to = value;
  };
  // Both go over unchecked, as MapBlendFactor takes unknown numbers for the source's alpha. The
  // others keep the part's default when out of range.
  part.States.SourceBlend = from.SourceBlend;
  part.States.DestinationBlend = from.DestinationBlend;
  copy(part.States.Cull, from.Cull, 1, 3);
  copy(part.States.ColorOperation, from.ColorOperation, 1, 26);
  copy(part.States.AlphaOperation, from.AlphaOperation, 1, 26);
  copy(part.States.ColorArgument1, from.ColorArgument1, 0, 63);
  copy(part.States.ColorArgument2, from.ColorArgument2, 0, 63);
  copy(part.States.AlphaArgument1, from.AlphaArgument1, 0, 63);
  copy(part.States.AlphaArgument2, from.AlphaArgument2, 0, 63);
}

// The picture's colour times that of the corner, seen from both sides.
bool IsPlain(const EffectRenderPart& part) {
  const gamedata::EffectRenderStates& states = part.States;
  const auto multiplies = [](int operation, int first, int second) {
    const StageConstantsOf stage = StageConstants(operation);
    // The default stage constants mean a times b, and a sum of 1 means that exactly one of the two
    // is the picture; two pictures give 2, two corners 0.
    return stage.K == engine::Vec4(0, 0, 1, 0) && stage.Scale == 1 &&
           FirstArgumentIsTexture(operation, first) + ArgumentIsTexture(second) == 1;
  };
  const auto blend = MapBlendPair(states.SourceBlend, states.DestinationBlend);
  return part.Mesh.empty() && (blend == Covering || blend == Adding) &&
         EffectCullValue(states.Cull, part.Linked) == 0 &&
         multiplies(states.ColorOperation, states.ColorArgument1, states.ColorArgument2) &&
         multiplies(states.AlphaOperation, states.AlphaArgument1, states.AlphaArgument2);
}

}  // namespace

bool OnlyAdds(const EffectRenderPart& part) {
  return MapBlendPair(part.States.SourceBlend, part.States.DestinationBlend) == Adding;
}

EffectRenderPart MakeEffectRenderPart(const gamedata::EffectElement& element, int index) {
  EffectRenderPart part{.Texture = element.Texture,
                        .ViewMode = element.ViewMode,
                        .Linked = element.IsLinked(),
                        .OrderKey = index,
                        .Value = element.Value,
                        .Negative = element.Parent < 0};
  if (element.RenderKind == gamedata::EffectShape::Mesh) part.Mesh = element.Mesh;
  if (part.Linked) part.LinkKind = element.RenderKind;
  if (element.States) TakeStates(part, *element.States);
  // Comes last, since IsPlain reads the mesh, the link and the states set above.
  part.Plain = IsPlain(part) && ShowsWholePicture(element);
  return part;
}

}  // namespace render
