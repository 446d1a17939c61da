#pragma once

#include <string>

#include "engine/gui/gui_painter.h"

namespace engine {

// One call of `Gui::TextField`: what the finger and the keys do to its text, and how it looks.
class GuiTextField {
 public:
  GuiTextField(GuiInternals& internals, std::uint64_t key, const Rect& at, std::string& text,
               const FieldLook& look);
  // True when the text changed.
  bool Run();

 private:
  bool Key(const GuiEvent& event);
  bool Command(char letter);
  void Step(int key, bool selecting);
  void Point(bool selecting);
  void Draw();
  void DrawSelection(const GuiPainter::SetText& set);
  void DrawCaret(const GuiPainter::SetText& set);
  void KeepCaretInView(const GuiPainter::SetText& set);

  // The text as it is shown: masked, or with what is being composed in it.
  const std::string& Shown();
  std::uint32_t ToShown(std::uint32_t offset) const;
  std::uint32_t FromShown(std::uint32_t offset) const;
  GuiPainter::SetText Set();
  TextEditor::Clusters Clusters();
  Rect Inner() const;

  GuiInternals& in_;
  std::uint64_t key_;
  Rect at_;
  std::string& text_;
  const FieldLook& look_;
  GuiStyle style_;
  bool focused_;
};

}  // namespace engine
