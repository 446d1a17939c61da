#pragma once

#include <cstdint>
#include <deque>
#include <string>
#include <string_view>

#include "dice/witness.h"

namespace dice {

// What has come to be read in the last moments: lines of the system log and of the chat, large
// notices, questions.
class ReadLately {
 public:
  void Look(Witness& see);  // once a frame
  // A line with both in it.
  bool Has(std::string_view text, std::string_view other = {}) const;
  // A line of the chat of that kind with both in it; a kind below 0: of any.
  int ChatLines(int kind, std::string_view one, std::string_view other) const;

 private:
  static constexpr int System = -1, Notice = -2, Question = -3;
  void Add(double now, int kind, const std::string& text);
  struct Line {
    double At;
    int Kind;  // of the chat, or where else it stood
    std::string Text;
  };
  std::deque<Line> lines_;
  std::uint64_t logged_ = 0, chatted_ = 0;
  std::string notices_[3], question_;
};

}  // namespace dice
