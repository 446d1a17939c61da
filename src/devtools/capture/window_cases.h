#pragma once

#include <span>
#include <string_view>

#include "devtools/staging/stage.h"

namespace devtools {

// One picture of a tour: what it is called, and what shows in it. A window shows its sample, by
// these words; where that isn't enough, `Stage` comes first.
struct WindowCase {
  std::string_view Name;
  std::string_view Window = {}, Words = {};
  std::string_view Beside = {};  // another window that the game opens with it
  TakeBack (*Stage)(devtools::Stage&) = nullptr;
};

std::span<const WindowCase> EveryForm();    // the windows of play and the boxes that ask, each form
std::span<const WindowCase> AmongOthers();  // what players have with each other, and with the town

// Throws when there is no such window yet.
TakeBack OpenWindowCase(Stage& stage, const WindowCase& one);

}  // namespace devtools
