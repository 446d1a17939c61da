#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "hud/kit/form.h"
#include "hud/kit/tab_row.h"

namespace hud {

// Which kinds of things are fetched, on four pages. Windows that show them own it.
class PetFilterRows {
 public:
  static constexpr int Kinds = 17;  // by their numbers, as they are stored
  static constexpr int Pages = 4;
  static std::string_view NameOf(int kind);  // in English

  // Answers the kind that was switched, or -1.
  int Draw(engine::Gui& gui, const SkinPainter& skin, Form& form, engine::Rect tabs,
           engine::Rect at, int& page, const std::function<bool(int kind)>& isOn);

 private:
  TabRow row_;
  std::vector<std::string_view> labels_;
};

}  // namespace hud
