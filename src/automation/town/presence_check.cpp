#include "automation/town/presence_check.h"

#include <algorithm>
#include <utility>

namespace automation {

PresenceCheck::Wish PresenceCheck::Step(double now, double lastTouch, bool loops) {
  const bool asks = Asks();
  if (!loops) {
    *this = {};
    return asks ? Wish::Close : Wish::None;
  }
  if (since_ < 0) since_ = now;
  if (lastTouch > since_) {  // he is back, also after the silence
    since_ = lastTouch;
    if (answer_ == Answer::Silence) answer_ = Answer::Yes;
    if (asks) {
      asked_ = -1;
      return Wish::Close;
    }
  }
  if (answer_ != Answer::Yes) {
    asked_ = -1;
    return asks ? Wish::Close : Wish::None;
  }
  if (!asks && now - since_ >= AsksAfter) {
    asked_ = now;
    return Wish::Ask;
  }
  if (asks && now - asked_ >= WaitsFor) {
    answer_ = Answer::Silence;
    asked_ = -1;
    return Wish::Close;
  }
  return Wish::None;
}

}  // namespace automation
