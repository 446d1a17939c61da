#pragma once

#include <functional>
#include <map>
#include <stdexcept>
#include <string>

namespace realm {

// The second step of answering, where a message says by a kind what is asked: each kind is answered
// by whoever knows it, and by nobody else.
template <class Kind, class... Given>
class Answers {
 public:
  using Answer = std::function<void(Given...)>;

  void On(Kind kind, Answer answer) {
    if (!answers_.emplace(kind, std::move(answer)).second)
      throw std::logic_error("One kind is answered twice");
  }
  bool Knows(const Kind& kind) const { return answers_.contains(kind); }
  // False: nobody answers it.
  bool Give(const Kind& kind, Given... given) const {
    const auto found = answers_.find(kind);
    if (found == answers_.end()) return false;
    found->second(std::forward<Given>(given)...);
    return true;
  }

 private:
  std::map<Kind, Answer> answers_;
};

}  // namespace realm
