#include "hud/panels/quests/tracked_quests.h"

#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/torn_paper.h"

namespace hud {

using engine::Rect;

namespace {

constexpr float Width = 254, Inset = 14, Edge = 7, Title = 24, Line = 19, Gap = 5, Count = 58;

float HeightOf(const QuestLines& quest) {
  const std::size_t lines = quest.Goals.size() + (quest.TurnIn.empty() ? 0 : 1);
  return Title + Line * static_cast<float>(lines) + Gap;
}

}  // namespace

void TrackedQuests::DrawQuest(engine::Gui& gui, const QuestLines& quest, Rect at) const {
  constexpr float Sign = 16;
  skin_.Draw(gui, "interface/minimap/mm_sign_questnpc",
             {at.x, at.y + (Title - Sign) / 2, Sign, Sign});
  DrawText(
      gui, {at.x + Sign + 6, at.y, at.width - Sign - 6, Title}, quest.Name,
      {.Size = text_size::Note, .Ink = ink::Saffron, .Bold = true, .LeastSize = text_size::Count});
  float top = at.y + Title;
  for (const QuestLines::Goal& goal : quest.Goals) {
    const engine::Color ink = goal.Done ? ink::Good : ink::Linen;
    const float count = goal.Count.empty() ? 0 : Count;
    DrawText(gui, {at.x, top, at.width - count, Line}, goal.Text,
             {.Size = text_size::Count, .Ink = ink, .LeastSize = 11});
    DrawText(
        gui, {at.Right() - count, top, count, Line}, goal.Count,
        {.Size = text_size::Count, .Ink = ink, .At = engine::Align::MiddleRight, .Bold = true});
    top += Line;
  }
  DrawText(
      gui, {at.x, top, at.width, Line}, quest.TurnIn,
      {.Size = text_size::Count, .Ink = quest.Complete ? ink::Linen : ink::Hint, .LeastSize = 11});
}

// The last ones give way to their number where there is no room for all.
float TrackedQuests::Draw(engine::Gui& gui, Rect room) {
  if (quests_.empty()) return 0;
  const float unit = room.width / Width, most = room.height / unit;
  std::size_t shown = 0;
  float height = 2 * Edge;
  for (; shown < quests_.size(); ++shown) {
    const float more = shown + 1 < quests_.size() ? Line : 0;
    if (shown > 0 && height + HeightOf(quests_[shown]) + more > most) break;
    height += HeightOf(quests_[shown]);
  }
  const std::size_t rest = quests_.size() - shown;
  if (rest > 0) height += Line;

  const auto corner = gui.Move({room.x, room.y});
  const auto units = gui.Scale(unit);
  DrawTornPaper(gui, skin_, {0, 0, Width, height}, TornSide::Left);
  std::uint32_t tapped = 0;
  float top = Edge;
  for (std::size_t i = 0; i < shown; ++i) {
    const float high = HeightOf(quests_[i]);
    if (gui.HitButton({"quest", i}, {0, top, Width, high})) tapped = quests_[i].Id;
    if (gui.Repainting()) DrawQuest(gui, quests_[i], {Inset, top, Width - Inset - Edge - 3, high});
    top += high;
  }
  if (rest > 0)
    DrawText(gui, {Inset, top, Width - 2 * Inset, Line}, ShortText("+ {}", rest),
             {.Size = text_size::Count, .Ink = ink::Hint});
  if (tapped != 0) Tapped(tapped);
  return height * unit;
}

}  // namespace hud
