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

constexpr float Row = 40, Doing = 34, Gap = 6;

}  // namespace

void AutoQuestPanel::AskRows() {
  if (Now) state_ = Now();
}

float AutoQuestPanel::Height() const {
  return !Now ? 0 : state_.Doing.empty() ? Row : Row + Doing;
}

void AutoQuestPanel::Draw(engine::Gui& gui, Rect at, std::uint32_t quest) {
  if (!Now) return;
  bool stops = false;
  std::optional<Choice> chosen;
  gui.Fill({at.x, at.y, at.width, 1}, ink::Line);
  if (!state_.Doing.empty()) {
    constexpr float Button = 84, High = 28;
    DrawText(gui, {at.x, at.y, at.width - Button - Gap, Doing}, state_.Doing,
             {.Size = text_size::Note, .Ink = ink::Good, .LeastSize = text_size::Count});
    stops = DrawButton(gui, skin_, "halt",
                       {at.Right() - Button, at.y + (Doing - High) / 2, Button, High},
                       skin_.Word("Stop"), {.TextSize = text_size::Note});
  }
  struct Box {
    Choice Is;
    std::string_view Word;
    bool On;
  };
  const std::array boxes{Box{Choice::Auto, "By itself", state_.Auto},
                         Box{Choice::Chain, "The next too", state_.Chain},
                         Box{Choice::Hunts, "Hunt there", state_.Hunts}};
  // Each as wide as its word, as far as there is room.
  constexpr float Side = 22;
  constexpr TextLook Look{
      .Size = text_size::Note, .Ink = ink::Second, .LeastSize = text_size::Count};
  std::array<float, boxes.size()> words{};
  float all = 0;
  for (std::size_t i = 0; i < boxes.size(); ++i)
    all += words[i] = gui.MeasureText(skin_.Word(boxes[i].Word), StyleOf(Look)).x + 1;
  const float room = at.width - static_cast<float>(boxes.size()) * (Side + Gap);
  const float share = std::min(1.0f, (room - 2 * Gap) / all);
  const float between = (room - all * share) / 2;
  float left = at.x;
  for (std::size_t i = 0; i < boxes.size(); ++i) {
    const float width = Side + Gap + words[i] * share;
    const Rect box{left, at.Bottom() - Row, width, Row};
    left += width + between;
    if (gui.HitButton({"auto", i}, box)) chosen = boxes[i].Is;
    DrawTickBox(gui, {box.x, box.Center().y - Side / 2, Side, Side}, boxes[i].On,
                gui.IsHovered({"auto", i}));
    DrawText(gui, {box.x + Side + Gap, box.y, words[i] * share, Row}, skin_.Word(boxes[i].Word),
             Look);
  }
  if (chosen)
    Choose(*chosen, !boxes[static_cast<std::size_t>(*chosen)].On, quest);
  else if (stops)
    Stop();
}

}  // namespace hud
