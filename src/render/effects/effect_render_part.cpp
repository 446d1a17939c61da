#include "render/effects/effect_render_part.h"

namespace render {

EffectRenderPart MakeEffectRenderPart(const gamedata::EffectElement& element, int index) {
  EffectRenderPart part{.Texture = element.Texture,
                        .ViewMode = element.ViewMode,
                        .Linked = element.IsLinked(),
                        .OrderKey = index,
                        .Value = element.Value,
                        .Negative = element.Parent < 0};
  if (element.RenderKind == gamedata::EffectShape::Mesh) part.Mesh = element.Mesh;
  if (part.Linked) part.LinkKind = element.RenderKind;
  if (!element.States) return part;
  const gamedata::EffectRenderStates& from = *element.States;
  const auto copy = [](std::int32_t& to, std::int32_t value, std::int32_t least,
                       std::int32_t most) {
    if (value >= least && value <= most) to = value;
  };
  part.States.SourceBlend = from.SourceBlend;
  part.States.DestinationBlend = from.DestinationBlend;
  copy(part.States.Cull, from.Cull, 1, 3);
  copy(part.States.ColorOperation, from.ColorOperation, 1, 26);
  copy(part.States.AlphaOperation, from.AlphaOperation, 1, 26);
  copy(part.States.ColorArgument1, from.ColorArgument1, 0, 63);
  copy(part.States.ColorArgument2, from.ColorArgument2, 0, 63);
  copy(part.States.AlphaArgument1, from.AlphaArgument1, 0, 63);
  copy(part.States.AlphaArgument2, from.AlphaArgument2, 0, 63);
  return part;
}

}  // namespace render
