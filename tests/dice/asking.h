#pragma once

#include <functional>
#include <string>
#include <utility>

#include "dice/player.h"

namespace dice {

// He has pressed a button that asks first: as soon as the question shows he says yes to it, and
// this request goes out. `asks`: it may still do so, whatever others have done meanwhile.
template <class Ask>
void SayYesAndAsk(Player& player, std::string what, std::function<bool(const Ask&)> fits,
                  std::function<bool(Player&)> asks) {
  player.Then("He is asked: " + what, [what, fits = std::move(fits), asks = std::move(asks),
                                       read = std::string()](Player& then) mutable {
    hud::QuestionBoxes& boxes = then.Hud().Questions;
    if (!asks(then)) return true;
    if (!boxes.IsOpen()) return false;
    if (boxes.Shown().Unexpected) return true;  // somebody else was quicker
    const std::string& text = boxes.Shown().Text;
    if (std::exchange(read, text) != text) return false;  // nobody says yes unseen
    then.Sees.ExpectAsk<Ask>(what, fits);
    boxes.Confirm();
    return true;
  });
}

}  // namespace dice
