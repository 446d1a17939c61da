/*
 * Asks whether a feature of the hunt is allowed, keeps the reason and draws it beside a small
 * padlock. The text is fetched again only when the feature or the block changes, so Ask can run in
 * each pass.
 */
#include "automation/window/hunt_lock.h"

#include "automation/hunt/hunt_rights.h"
#include "hud/kit/texts.h"

namespace automation {

bool HuntLock::Ask(HuntFeature kind) {
  const AutoHuntBlock block = rights_.CheckAutoHuntAllowed(kind);
  if (kind != kind_ || block != block_) {
    kind_ = kind;
    block_ = block;
    const bool says = block != AutoHuntBlock::None && block != AutoHuntBlock::NotInWorld;
    text_ = says ? rights_.RefusalText(kind, block) : std::string();
  }
  // Other blocks may still give a reason, but leave the settings open to change.
  return block == AutoHuntBlock::Premium || block == AutoHuntBlock::SwitchedOff;
}

void HuntLock::Draw(engine::Gui& gui, engine::Rect at) const {
  constexpr float Wide = 16, High = 12, Ring = 10;
  const engine::Vec2 corner{at.x + 4, at.Center().y - High / 2 + 4};
  // Drawn first, so that the body covers the ring's lower part.
  gui.Box({corner.x + (Wide - Ring) / 2, corner.y - 8, Ring, 14},
          {.Line = hud::ink::Bad, .LineWidth = 2, .Radius = Ring / 2});
  gui.Box({corner.x, corner.y, Wide, High}, {.Fill = hud::ink::Bad, .Radius = 2});
  hud::DrawText(gui, {corner.x + Wide + 8, at.y, at.Right() - corner.x - Wide - 8, at.height},
                text_, {.Size = hud::text_size::Note, .Ink = hud::ink::Bad, .Wrap = true});
}

}  // namespace automation
