#include "hud/panels/quests/tracked_quests.h"

#include <algorithm>
#include <optional>

#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/torn_paper.h"

namespace hud {

using engine::Rect;

namespace {

constexpr float Width = 254, Inset = 14, Edge = 7, Title = 24, Line = 19, Gap = 5, Count = 58;

float HeightOf(const QuestLines& quest, bool brief) {
  if (brief) return Title;
  const std::size_t lines = quest.Goals.size() + (quest.TurnIn.empty() ? 0 : 1);
  return Title + Line * static_cast<float>(lines) + Gap;
}

void DrawCount(engine::Gui& gui, Rect at, std::string_view count, engine::Color ink) {
  DrawText(gui, at, count,
           {.Size = text_size::Count, .Ink = ink, .At = engine::Align::MiddleRight, .Bold = true});
}

}  // namespace

void TrackedQuests::DrawQuest(engine::Gui& gui, const QuestLines& quest, Rect at,
                              bool brief) const {
  constexpr float Sign = 16;
  const auto next = std::ranges::find(quest.Goals, false, &QuestLines::Goal::Done);
  const std::string_view left =
      brief && next != quest.Goals.end() ? std::string_view(next->Count) : std::string_view();
  const float aside = left.empty() ? 0 : Count;
  skin_.Draw(gui, "interface/minimap/mm_sign_questnpc",
             {at.x, at.y + (Title - Sign) / 2, Sign, Sign});
  DrawText(
      gui, {at.x + Sign + 6, at.y, at.width - Sign - 6 - aside, Title}, quest.Name,
      {.Size = text_size::Note, .Ink = ink::Saffron, .Bold = true, .LeastSize = text_size::Count});
  if (aside > 0) DrawCount(gui, {at.Right() - aside, at.y, aside, Title}, left, ink::Linen);
  if (brief) return;
  float top = at.y + Title;
  for (const QuestLines::Goal& goal : quest.Goals) {
    const engine::Color ink = goal.Done ? ink::Good : ink::Linen;
    const float count = goal.Count.empty() ? 0 : Count;
    DrawText(gui, {at.x, top, at.width - count, Line}, goal.Text,
             {.Size = text_size::Count, .Ink = ink, .LeastSize = 11});
    DrawCount(gui, {at.Right() - count, top, count, Line}, goal.Count, ink);
    top += Line;
  }
  DrawText(
      gui, {at.x, top, at.width, Line}, quest.TurnIn,
      {.Size = text_size::Count, .Ink = quest.Complete ? ink::Linen : ink::Hint, .LeastSize = 11});
}

// Where there is no room for all each has one line, and the last ones give way to their number.
float TrackedQuests::Draw(engine::Gui& gui, Rect room) {
  if (quests_.empty()) return 0;
  const float unit = room.width / Width, most = room.height / unit;
  const auto heightOf = [this](bool brief) {
    float all = 2 * Edge;
    for (const QuestLines& quest : quests_) all += HeightOf(quest, brief);
    return all;
  };
  const bool brief = quests_.size() > 1 && heightOf(false) > most;
  std::size_t shown = quests_.size();
  float height = heightOf(brief);
  if (height > most && shown > 1) {
    const float lines = (most - 2 * Edge - Line) / Title;
    shown = std::clamp<std::size_t>(static_cast<std::size_t>(std::max(1.0f, lines)), 1, shown - 1);
    height = 2 * Edge + Title * static_cast<float>(shown) + Line;
  }
  const std::size_t rest = quests_.size() - shown;

  const auto corner = gui.Move({room.x, room.y});
  const auto units = gui.Scale(unit);
  DrawTornPaper(gui, skin_, {0, 0, Width, height}, TornSide::Left);
  std::optional<std::uint32_t> tapped;
  float top = Edge;
  for (std::size_t i = 0; i < shown; ++i) {
    const float high = HeightOf(quests_[i], brief);
    if (gui.HitButton({"quest", i}, {0, top, Width, high})) tapped = quests_[i].Id;
    if (gui.Repainting())
      DrawQuest(gui, quests_[i], {Inset, top, Width - Inset - Edge - 3, high}, brief);
    top += high;
  }
  if (rest > 0) {
    if (gui.HitButton("rest", {0, top, Width, Line + Edge})) tapped = 0;
    DrawText(gui, {Inset, top, Width - 2 * Inset, Line}, ShortText("+ {}", rest),
             {.Size = text_size::Count, .Ink = ink::Hint});
  }
  if (tapped) Tapped(*tapped);
  return height * unit;
}

}  // namespace hud
