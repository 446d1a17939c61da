#pragma once

#include <functional>
#include <string>
#include <vector>

#include "net/guard/guard_messages.h"

namespace login {

// What the player types into a PIN window, and the rules for it. Draws nothing. Main thread only.
class PasscodeForm {
 public:
  enum class Mode { Enter, Create, Change };
  struct Rules {
    int Shortest = 4, Longest = 12;
    bool DigitsOnly = true;
    static Rules Of(const net::PasscodeAsk& ask);
  };
  // A text of the game with its values, or the guard's own words.
  struct Line {
    std::string Text;  // "@key|English" or as it is
    std::vector<std::string> Values;
  };

  std::function<void(const std::string& pin, bool ticked)> OnSubmit;  // Enter and Create
  std::function<void(const std::string& current, const std::string& wanted, bool ticked)> OnChange;
  std::function<void()> OnCancel;

  void Open(Mode mode, const Rules& rules);
  void Cancel();  // by the player
  void Close() { open_ = false; }

  bool IsOpen() const { return open_; }
  bool IsWaiting() const { return waiting_; }  // for the guard's answer
  Mode Kind() const { return mode_; }
  const std::vector<std::string>& Fields() const { return fields_; }
  const Line& Message() const { return message_; }
  std::size_t Active = 0;  // the field that keys go to
  bool Ticked = false;     // remember this device; Change: forget all devices

  // The keys of the pad: digits, "c" clears the field, "x" takes the last one back.
  void Press(char key);
  void Type(char32_t letter);
  void Delete();
  void NextField() { Active = (Active + 1) % fields_.size(); }

  void Submit();
  void Show(const net::PasscodeReply& reply);

 private:
  void Clear();

  Mode mode_ = Mode::Enter;
  Rules rules_;
  std::vector<std::string> fields_{""};
  Line message_;
  bool open_ = false, waiting_ = false;
};

}  // namespace login
