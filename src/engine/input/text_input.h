#pragma once

#include <cstddef>
#include <string>
#include <string_view>

namespace engine {

class Input;

enum class TextInputKind { Text, Lines, Number, Address };

// A text that the player types outside of the interface's own fields: through the screen keyboard
// where there is one, else with the keys. One is open at a time. Whoever makes it owns it; it must
// go before the `Input`. Main thread only.
class TextInput {
 public:
  enum class State {
    Typing,
    Done,       // with Return, or by closing it
    Cancelled,  // with Escape or the back key
    Lost,       // another one was opened, or the app lost the focus
  };

  TextInput(Input& input, TextInputKind kind, std::string text, bool masked = false);
  TextInput(const TextInput&) = delete;
  TextInput& operator=(const TextInput&) = delete;
  ~TextInput();

  bool IsOpen() const { return state_ == State::Typing; }
  State HowItStands() const { return state_; }
  const std::string& Text() const { return text_; }
  std::string ShownText() const;   // dots when masked
  std::size_t Caret() const;       // letters before it
  void SetText(std::string text);  // caret to its end
  void Close() { End(State::Done); }

  static bool HasScreenKeyboard();

 private:
  friend class Input;
  bool TakeKey(int key);  // false: somebody else may have it
  void TakeText(std::string_view text);
  void Lose() { End(State::Lost); }
  void End(State state);
  std::size_t Before(std::size_t offset) const;
  std::size_t After(std::size_t offset) const;

  Input& input_;
  TextInputKind kind_;
  std::string text_;
  std::size_t caret_;  // in bytes
  bool masked_;
  State state_ = State::Typing;
};

}  // namespace engine
