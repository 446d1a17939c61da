#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/gui/gui.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// A question over everything else, with a button for each answer. One shows at a time, later ones
// wait behind it. Whoever asks owns the box; main thread only.
class GameMessageBox {
 public:
  struct Answer {
    std::string Text;
    std::function<void()> Act;
  };
  struct Question {
    std::string Title, Text;
    std::string Note;             // smaller, below the text
    std::vector<Answer> Answers;  // the first is the main one; Escape gives the last
    Dye Strip = Dye::Walnut;
    std::string Picture;  // the whole box as one picture; empty: made of the kit
    std::string Button;   // the same of its buttons
  };

  void Ask(Question question) { questions_.push_back(std::move(question)); }
  bool IsOpen() const { return !questions_.empty(); }
  const Question& Shown() const { return questions_.front(); }
  void Close();  // as the last answer
  void CloseAll() { questions_.clear(); }

  // Last in a repaint; while it is open, every other event is for it alone. In window units; `area`
  // is what it covers. Its buttons are named "answer", numbered from 0.
  void Draw(engine::Gui& gui, const SkinPainter& skin, engine::Rect area);

 private:
  void Give(std::size_t answer);

  std::deque<Question> questions_;
};

}  // namespace hud
