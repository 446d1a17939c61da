#pragma once

#include <string>
#include <string_view>

#include "engine/gui/gui.h"

namespace login {

// A column of plain controls below each other, 860 units wide. Made anew for each pass.
class PlainColumn {
 public:
  static constexpr float Width = 860;

  explicit PlainColumn(engine::Gui& gui) : gui_(gui) {}

  engine::Gui& Gui() { return gui_; }
  float Height() const { return y_; }
  void Gap(float height) { y_ += height; }
  engine::Rect Row(float height);

  void Title(std::string_view text);
  void Label(std::string_view text);
  void SmallLabel(std::string_view text);
  void ErrorLabel(std::string_view text);
  bool Button(engine::GuiId id, std::string_view text, float height, bool enabled = true);
  bool Field(engine::GuiId id, std::string& text, std::size_t greatestLength, bool masked = false);
  bool Choice(engine::GuiId id, std::string_view text, bool on);  // whether it is on now

  // In a rectangle of the caller's, for several controls side by side.
  bool ButtonAt(engine::GuiId id, engine::Rect at, std::string_view text, bool enabled = true);
  bool FieldAt(engine::GuiId id, engine::Rect at, std::string& text, std::size_t greatestLength,
               bool masked = false);

 private:
  void Words(std::string_view text, float size, engine::Color color, bool title = false);

  engine::Gui& gui_;
  float y_ = 0;
};

}  // namespace login
