/*
 * Edits a UTF-8 text at a caret that is kept as a byte offset. The constructor registers the
 * object with its `Input`, and every way of ending goes through `End`, which takes it out again.
 * In between, `TakeKey` moves the caret and deletes, `TakeText` inserts, and `Before` and `After`
 * find the borders that both deleting and moving keep to.
 */
#include "engine/input/text_input.h"

#include <SDL.h>
#include <utility>

#include "engine/input/input.h"
#include "engine/platform/texts.h"

namespace engine {

TextInput::TextInput(Input& input, TextInputKind kind, std::string text, bool masked)
    : input_(input), kind_(kind), text_(std::move(text)), caret_(text_.size()), masked_(masked) {
  // This must come before the next two steps: `Lose` clears the registration and stops SDL's text
  // input, which would otherwise hit the new object.
  if (input_.textInput_) input_.textInput_->Lose();
  input_.textInput_ = this;
  if (HasScreenKeyboard()) SDL_StartTextInput();
}

TextInput::~TextInput() {
  Close();
}

bool TextInput::HasScreenKeyboard() {
  return SDL_HasScreenKeyboardSupport() == SDL_TRUE;
}

std::string TextInput::ShownText() const {
  if (!masked_) return text_;
  std::string dots;
  for (std::size_t left = CountLetters(text_); left > 0; --left) dots += "\u2022";
  return dots;
}

std::size_t TextInput::Caret() const {
  // The byte offset becomes a count: behind "éa" `caret_` is 3, and this gives 2.
  return CountLetters(std::string_view(text_).substr(0, caret_));
}

void TextInput::SetText(std::string text) {
  text_ = std::move(text);
  caret_ = text_.size();
}

void TextInput::End(State state) {
  // Only the first end counts. A lost input that is destroyed later keeps its state and leaves its
  // successor registered.
  if (!IsOpen()) return;
  state_ = state;
  input_.textInput_ = nullptr;
  if (HasScreenKeyboard()) SDL_StopTextInput();
}

void TextInput::TakeText(std::string_view text) {
  for (std::size_t i = 0; i < text.size();) {
    const std::size_t from = i;
    const char32_t letter = TakeLetter(text, i);
    // Control characters are dropped, so a line break gets in only through `TakeKey`.
    if (letter < 32 || letter == 127) continue;
    // Only single characters are checked, not the number as a whole: "1e-5" leaves "1-5".
    if (kind_ == TextInputKind::Number && !(letter >= '0' && letter <= '9') && letter != '-' &&
        letter != '.')
      continue;
    text_.insert(caret_, text.substr(from, i - from));
    caret_ += i - from;
  }
}

bool TextInput::TakeKey(int key) {
  switch (key) {
    case Key::Return:
    case Key::KeypadEnter:
      if (kind_ == TextInputKind::Lines)
        text_.insert(caret_++, 1, '\n');
      else
        Close();
      break;
    case Key::Escape:
      End(State::Cancelled);
      break;
    case Key::Backspace: {
      const std::size_t from = Before(caret_);
      text_.erase(from, caret_ - from);
      caret_ = from;
      break;
    }
    case Key::Delete:
      text_.erase(caret_, After(caret_) - caret_);
      break;
    case Key::Left:
      caret_ = Before(caret_);
      break;
    case Key::Right:
      caret_ = After(caret_);
      break;
    case Key::Home:
      caret_ = 0;
      break;
    case Key::End:
      caret_ = text_.size();
      break;
    default:
      // A printable key comes again as text, and is no short cut meanwhile.
      return (key >= Key::Space && key < Key::Delete) ||
             (key >= Key::Keypad0 && key <= Key::KeypadPlus);
  }
  return true;
}

// Behind a mask every letter stands for itself.
std::size_t TextInput::Before(std::size_t offset) const {
  // The masked way steps back over UTF-8 continuation bytes: from 2 in "é" (C3 A9) it passes A9
  // and stops at C3, offset 0.
  if (!masked_) return ClusterBefore(text_, offset);
  while (offset > 0 && (static_cast<unsigned char>(text_[--offset]) & 0xC0) == 0x80) continue;
  return offset;
}

std::size_t TextInput::After(std::size_t offset) const {
  if (!masked_) return ClusterBehind(text_, offset);
  if (offset < text_.size()) TakeLetter(text_, offset);
  return offset;
}

}  // namespace engine
