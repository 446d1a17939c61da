#pragma once

#include <cstdint>
#include <functional>
#include <span>
#include <vector>

#include "engine/core/callback.h"
#include "engine/gui/gui.h"
#include "hud/kit/info_lines.h"
#include "hud/kit/skin_painter.h"
#include "world/entities/abnormal_states.h"

namespace hud {

class HudKit;

struct BuffIcon {
  std::uint32_t SkillId = 0, Token = 0;
  const world::AbnormalState* State = nullptr;  // in place of a skill
  std::uint32_t RefId = 0;                      // the same, of a thing: a ticket, a worn set
  double Until = 0;                             // real time; 0: nobody knows
  double EndedAt = -1;                          // real time; it is fading since
};

// None: the game has none of it.
engine::Handle<engine::Texture> PictureOfSkill(const SkinPainter& skin, std::uint32_t skillId);

// What somebody is under the influence of, five beside each other, with the time that is left. Each
// says more of itself when it is touched. In frame units.
class BuffIconRow {
 public:
  BuffIconRow(engine::CallbackOwner& owner, HudKit& kit)
      : TipLines(owner, "TipLines"), Cancel(owner, "Cancel"), kit_(kit) {}

  engine::Callback<std::vector<InfoLine>(const BuffIcon&)> TipLines;
  engine::Callback<void(const BuffIcon&)> Cancel;  // unfilled: they can't be ended
  // More than a tip: true when a tap on it has opened something.
  std::function<bool(const BuffIcon&)> Opens;
  std::function<void(const BuffIcon&)> Details;  // of a worn set

  // Of one that its owner may give to others; unfilled: of none.
  struct {
    std::function<bool(const BuffIcon&)> May;
    std::function<void()> Act;
  } PassOn;

  static constexpr double Fades = 5;  // seconds, after its end

  // Answers how high they are; 0 without any.
  float Draw(engine::Gui& gui, engine::Vec2 at, std::span<const BuffIcon> buffs) const;

 private:
  engine::Handle<engine::Texture> PictureOf(const BuffIcon& buff) const;
  void Hear(engine::Gui& gui, engine::GuiId id, engine::Rect at, const BuffIcon& buff) const;

  HudKit& kit_;
};

}  // namespace hud
