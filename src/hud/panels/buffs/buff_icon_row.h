#pragma once

#include <cstdint>
#include <span>
#include <string_view>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

struct BuffIcon {
  std::uint32_t SkillId = 0;
  std::string_view State = {};  // or an abnormal state, by its name
  double Until = 0;             // real time; 0: nobody knows
};

// What somebody is under the influence of, five beside each other, with the time that is left. In
// frame units.
class BuffIconRow {
 public:
  explicit BuffIconRow(const SkinPainter& skin) : skin_(skin) {}

  // Answers how high they are; 0 without any.
  float Draw(engine::Gui& gui, engine::Vec2 at, std::span<const BuffIcon> buffs) const;

 private:
  engine::Handle<engine::Texture> PictureOf(const BuffIcon& buff) const;

  const SkinPainter& skin_;
};

}  // namespace hud
