#pragma once

#include <cstdint>
#include <set>
#include <string_view>

#include "engine/preferences/trial.h"
#include "net/records/own_character.h"

namespace devtools {

class Stage;

// How it is around the own character at one moment: who is there, which windows are open, whom he
// faces, what he has and how he is, and the preferences.
class Moment {
 public:
  explicit Moment(const Stage& stage);

  // Takes back what has changed from this moment to `then`: whoever has come goes, windows close.
  // What has become something else again by `now` stays as it is.
  void Return(const Stage& stage, const Moment& then, const Moment& now) const;

 private:
  std::set<std::uint32_t> people_, things_;  // made-up characters by their numbers; all else by id
  std::set<std::string_view> windows_;
  bool asks_ = false;
  std::uint32_t selected_ = 0;
  net::OwnCharacterState own_;
  engine::StoredValues stored_;
};

}  // namespace devtools
