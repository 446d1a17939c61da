#pragma once

#include <cstdint>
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
  struct Choice {
    std::string Text;
    bool Enabled = true, Ticked = false;
  };
  struct Field {
    std::string Text;
    std::size_t GreatestLength = 0;  // letters; 0: unlimited
    bool Lines = false;              // several
    bool NameOnly = false;           // letters, digits and "_"
    bool MayBeEmpty = false;
  };
  struct Question {
    std::string Title, Text;
    std::string Note;             // smaller, below the text
    std::vector<Answer> Answers;  // the first is the main one; Escape gives the last
    Dye Strip = Dye::Walnut;
    std::string Picture;     // the whole box as one picture; empty: made of the kit
    std::string Button;      // the same of its buttons
    std::string Icon;        // a picture beside the text
    std::string Plate;       // what it is about, on a plate of its own above the text
    std::int64_t Gold = -1;  // what the main answer costs, below the text; -1: nothing
    // One row each. Without `Ticks` a press on one is the answer.
    std::vector<Choice> Choices;
    bool Ticks = false;
    std::vector<Field> Fields;
    // Of choices and fields, with what the player chose (-1: the main answer) and wrote.
    std::function<void(const Question&, int choice)> Filled;
    const void* Key = nullptr;  // by which whoever asked closes it again
    double SecondsLeft = 0;     // it closes without an answer then; 0: it stays
    // Nobody has waited for it: what a finger or a key was about to do at first isn't an answer.
    bool Unexpected = false;
    double HearsFrom = -1;  // since it has shown
  };

  void Ask(Question question) { questions_.push_back(std::move(question)); }
  bool IsOpen() const { return !questions_.empty(); }
  const Question& Shown() const { return questions_.front(); }
  void Close();                                          // as the last answer
  void Confirm();                                        // as the main one, if it may be given
  void CloseBoxByKey(const void* key);                   // without an answer
  bool IsAsked(const void* key) const;                   // also while it waits behind others
  void SetSecondsLeft(const void* key, double seconds);  // where they pass unseen too
  void CloseAll() { questions_.clear(); }
  void Rest() { countedAt_ = -1; }  // instead of `Draw`: the seconds wait too

  // Last in a repaint; while it is open, every other event is for it alone. In window units; `area`
  // is what it covers. Its buttons are named "answer", rows "choice" and fields "text", numbered
  // from 0. `keyboard`: the height of the phone's, in pixels.
  void Draw(engine::Gui& gui, const SkinPainter& skin, engine::Rect area, float keyboard = 0);

 protected:
  std::deque<Question> questions_;

 private:
  struct Layout;
  void Give(std::size_t answer);
  void GiveChoice(int choice);
  void CountDown(double now);
  bool IsDeaf(engine::Gui& gui);
  bool MayConfirm() const;
  void DrawWords(engine::Gui& gui, const SkinPainter& skin, const Layout& layout) const;
  void DrawPrice(engine::Gui& gui, const SkinPainter& skin, engine::Rect box) const;
  void DrawFields(engine::Gui& gui, const SkinPainter& skin, const Layout& layout);
  int DrawChoices(engine::Gui& gui, const SkinPainter& skin, const Layout& layout);  // -1: none
  int DrawAnswers(engine::Gui& gui, const SkinPainter& skin, const Layout& layout) const;
  void HearKeys(engine::Gui& gui);

  double countedAt_ = -1;  // the last step of the countdowns
};

}  // namespace hud
