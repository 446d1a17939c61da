/*
 * Holds the typed PIN fields, checks them and hands them to OnSubmit or OnChange, which must be
 * set by then. From Submit until Show the form waits and takes no typing. Show empties the fields
 * whatever the answer, and closes the form only if it was accepted.
 */
#include "login/connection/passcode_form.h"

#include <algorithm>

namespace login {

PasscodeForm::Rules PasscodeForm::Rules::Of(const net::PasscodeAsk& ask) {
  constexpr int Most = net::EnterPin::Longest;
  // A Longest out of range becomes Most, and Shortest is pulled down to fit: 8 with a permitted
  // Longest of 6 becomes 6, so some length can always pass.
  const int longest = ask.Longest < 1 || ask.Longest > Most ? Most : ask.Longest;
  return {std::min<int>(ask.Shortest, longest), longest, (ask.DigitsOnly & 1) != 0};
}

void PasscodeForm::Open(Mode mode, const Rules& rules) {
  mode_ = mode;
  rules_ = rules;
  open_ = true;
  Ticked = false;
  message_ = {};
  Clear();
}

void PasscodeForm::Clear() {
  // Indexed by Mode, so the order must follow the enum.
  constexpr std::size_t FieldsOf[] = {1, 2, 3};
  fields_.assign(FieldsOf[static_cast<std::size_t>(mode_)], "");
  Active = 0;
  waiting_ = false;
}

void PasscodeForm::Cancel() {
  // Closed and emptied first, so OnCancel finds the form already done.
  open_ = false;
  Clear();
  if (OnCancel) OnCancel();
}

void PasscodeForm::Press(char key) {
  if (key == 'c') {
    if (!waiting_) fields_[Active].clear();
  } else if (key == 'x') {
    Delete();
  } else {
    Type(static_cast<char32_t>(key));
  }
}

void PasscodeForm::Type(char32_t letter) {
  const bool digit = letter >= '0' && letter <= '9';
  const bool ascii = (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z');
  if (waiting_ || !(digit || (ascii && !rules_.DigitsOnly))) return;
  // An old PIN may be longer than a new one.
  const bool isOld = mode_ == Mode::Change && Active == 0;
  const std::size_t most =
      isOld ? net::EnterPin::Longest : static_cast<std::size_t>(rules_.Longest);
  if (fields_[Active].size() < most) fields_[Active] += static_cast<char>(letter);
}

void PasscodeForm::Delete() {
  if (!waiting_ && !fields_[Active].empty()) fields_[Active].pop_back();
}

void PasscodeForm::Submit() {
  if (!open_ || waiting_) return;
  // An empty field gets the keys instead of an error, so submitting also steps through the fields.
  const auto empty = std::ranges::find(fields_, "");
  if (empty != fields_.end()) {
    Active = static_cast<std::size_t>(empty - fields_.begin());
    return;
  }
  // In a change, field 0 is the current PIN, whose length isn't checked here; the repeat is the
  // last field.
  const std::string& pin = fields_[mode_ == Mode::Change ? 1 : 0];
  const int length = static_cast<int>(pin.size());
  if (length < rules_.Shortest || length > rules_.Longest) {
    message_ = {"@TVM_PASSCODE_LENGTH|The PIN must be %d to %d characters.",
                {std::to_string(rules_.Shortest), std::to_string(rules_.Longest)}};
    return;
  }
  if (mode_ != Mode::Enter && fields_.back() != pin) {
    message_ = {"@TVM_PASSCODE_MISMATCH|The two PIN codes are not the same.", {}};
    return;
  }
  message_ = {};
  // Set before the callback, which may call Show at once when sending fails; set later, it would
  // leave the form waiting.
  waiting_ = true;
  if (mode_ == Mode::Change)
    OnChange(fields_[0], pin, Ticked);
  else
    OnSubmit(pin, Ticked);
}

void PasscodeForm::Show(const net::PasscodeReply& reply) {
  message_ = {reply.Message, {}};
  if (reply.Accepted()) open_ = false;
  Clear();
}

}  // namespace login
