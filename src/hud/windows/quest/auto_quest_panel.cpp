/*
 * Draws the foot of the quest list: three switches for automatic questing and, above them, a strip
 * that tells what is being done or that the quests rest. `AskRows` takes a copy of the state from
 * `Now`, and both `Height` and `Draw` work from that copy, so they agree until it is taken again.
 * Without `Now` there is neither height nor drawing.
 */
#include "hud/windows/quest/auto_quest_panel.h"

#include <algorithm>
#include <array>
#include <optional>

#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/texts.h"

namespace hud {

using engine::Rect;

namespace {

constexpr float Row = 66, Doing = 46, Gap = 6;

}  // namespace

void AutoQuestPanel::AskRows() {
  if (Now) state_ = Now();
}

float AutoQuestPanel::Height() const {
  // Three heights: 0 without a source, 66 with the switches alone, 112 with the strip above them.
  return !Now ? 0 : state_.Doing.empty() && !state_.Rests ? Row : Row + Doing;
}

void AutoQuestPanel::Draw(engine::Gui& gui, Rect at, std::uint32_t quest) {
  if (!Now) return;
  bool stops = false, starts = false;
  std::optional<Choice> chosen;
  gui.Fill({at.x, at.y, at.width, 1}, ink::Line);
  // More than the switches' height means that there is a strip, so `Height` alone decides on it.
  if (Height() > Row) {
    constexpr float Button = 84, High = 30, Line = 20, First = 4;
    const Rect button{at.Right() - Button, at.y + (Doing - High) / 2 + 1, Button, High};
    const auto tell = [&](float top, std::string_view text, engine::Color ink) {
      DrawText(gui, {at.x, at.y + top, at.width - Button - Gap, Line}, text,
               {.Size = text_size::Note, .Ink = ink, .LeastSize = text_size::Count});
    };
    // The strip is there, so nothing being done means that the quests rest, and the button starts
    // them instead of stopping them.
    if (state_.Doing.empty()) {
      tell((Doing - Line) / 2, skin_.TextOr("TVM_AQ_RESTS", "Your quests are at rest."),
           ink::Second);
      starts = DrawButton(gui, skin_, "start", button, skin_.Word("Start"),
                          {.TextSize = text_size::Note});
    } else {
      tell(First, state_.Quest, ink::Second);
      tell(First + Line, state_.Doing, ink::Good);
      stops =
          DrawButton(gui, skin_, "halt", button, skin_.Word("Stop"), {.TextSize = text_size::Note});
    }
  }
  struct Box {
    Choice Is;
    std::string_view Word, NoteKey;  // what comes of it
    bool On;
  };
  // In the order of `Choice`, because the pressed one is looked up by its number at the end.
  const std::array boxes{Box{Choice::Auto, "By itself", "TVM_AQ_ALL_NOTE", state_.Auto},
                         Box{Choice::Chain, "The next too", "TVM_AQ_CHAIN_NOTE", state_.Chain},
                         Box{Choice::Hunts, "Hunt there", "TVM_AQ_HUNT_NOTE", state_.Hunts}};
  constexpr float Side = 22, Head = 30;
  // One gap is added before dividing because each box gives one up: a width of 300 makes 306 / 3 -
  // 6 = 96, and three of those with two gaps fill 300 again.
  const float width = (at.width + Gap) / static_cast<float>(boxes.size()) - Gap;
  for (std::size_t i = 0; i < boxes.size(); ++i) {
    const Rect box{at.x + static_cast<float>(i) * (width + Gap), at.Bottom() - Row, width, Row};
    if (gui.HitButton({"auto", i}, box)) chosen = boxes[i].Is;
    DrawTickBox(gui, {box.x, box.y + (Head - Side) / 2 + 1, Side, Side}, boxes[i].On,
                gui.IsHovered({"auto", i}));
    DrawText(gui, {box.x + Side + Gap, box.y + 1, width - Side - Gap, Head},
             skin_.Word(boxes[i].Word), {.Size = text_size::Note, .LeastSize = text_size::Count});
    DrawText(gui, {box.x, box.y + Head, width, Row - Head}, skin_.Text(boxes[i].NoteKey),
             {.Size = text_size::Count,
              .Ink = ink::Second,
              .At = engine::Align::UpperLeft,
              .Wrap = true});
  }
  // Acts after all is drawn, and on one thing per pass. A switch is sent as the opposite of what
  // it showed; `state_` itself waits for the next `AskRows`.
  if (chosen)
    Choose(*chosen, !boxes[static_cast<std::size_t>(*chosen)].On, quest);
  else if (starts)
    Start(quest);
  else if (stops)
    Stop();
}

}  // namespace hud
