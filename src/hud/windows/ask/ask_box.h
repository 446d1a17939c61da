#pragma once

#include <functional>
#include <string>

#include "hud/registry/framed_window.h"

namespace hud {

// A question to be answered with yes or no at leisure: taps beside it still reach the world. Closed
// without an answer it may be asked again.
class AskBox : public FramedWindow {
 public:
  using FramedWindow::FramedWindow;

  void Ask(std::string question, std::function<void(bool yes)> answered);
  double Until = 0;  // real time that is shown to be left; 0: as long as he likes

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  void Answer(bool yes);
  bool HearsReturn(engine::Gui& gui, engine::Rect main);

  std::string question_;
  std::function<void(bool yes)> answered_;
  double hearsFrom_ = -1;  // keys: it comes while he plays
};

}  // namespace hud
