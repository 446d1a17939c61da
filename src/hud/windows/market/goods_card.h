#pragma once

#include <string_view>
#include <vector>

#include "hud/kit/info_lines.h"

namespace hud {

// All that is known of the chosen thing, beside a list of goods. Windows that sell own one.
class GoodsCard {
 public:
  void Show(std::vector<InfoLine> lines);  // empty: nothing is chosen
  void Draw(engine::Gui& gui, engine::Rect at, std::string_view otherwise);

 private:
  std::vector<InfoLine> lines_;
  engine::Vec2 scrolled_{0};
};

}  // namespace hud
