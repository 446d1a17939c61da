#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "gamedata/store/game_data_context.h"
#include "gamedata/texts/format_game_text.h"

namespace automation {

// A text with a number in it. Made anew only when that or the language changes.
class FilledText {
 public:
  std::string_view Of(const gamedata::GameDataContext& data, std::string_view key,
                      std::int64_t number) {
    if (number_ != number || key_ != key || data_ != data.Generation()) {
      number_ = number;
      key_ = key;
      data_ = data.Generation();
      text_ = gamedata::FormatGameText(data.LookUpText(key), {number});
    }
    return text_;
  }

 private:
  std::string text_;
  std::string_view key_;
  std::int64_t number_ = 0;
  std::uint32_t data_ = 0;
};

}  // namespace automation
