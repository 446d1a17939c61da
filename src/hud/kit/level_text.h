#pragma once

#include <cstdint>
#include <string>

#include "engine/platform/text_format.h"
#include "gamedata/store/game_data_context.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// "Lv 34", as the game's language says it. Made anew only when the level or the language changes.
class LevelText {
 public:
  const std::string& Of(const SkinPainter& skin, int level) {
    if (level_ != level || data_ != skin.Data().Generation()) {
      level_ = level;
      data_ = skin.Data().Generation();
      text_ = engine::FillText(skin.TextOr("UIIT_STT_LV_LEVEL", "Lv %d"), {std::to_string(level)});
    }
    return text_;
  }

 private:
  std::string text_;
  int level_ = -1;
  std::uint32_t data_ = 0;
};

}  // namespace hud
