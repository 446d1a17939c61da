/*
 * Lays out the followed quests on a sheet of paper that is as high as its content. Draw first
 * measures, choosing between full and brief entries and dropping the first ones if needed, then
 * paints the paper and walks the remaining quests with the same heights. EachLine serves both
 * measuring and drawing, so the two agree. Sizes are in units of a sheet 254 wide, converted from
 * and to pixels in Draw.
 */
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
constexpr auto Outlined = engine::GuiStyle::TextEffect::Outline;  // it may stand before the sky

// The lines under its name, one after another. What is left of a complete quest is to return.
template <class Take>
void EachLine(const QuestLines& quest, const Take& take) {
  if (!quest.Complete)
    for (const QuestLines::Goal& goal : quest.Goals)
      take(goal.Text, goal.Count, goal.Done ? ink::Hint : ink::Linen);
  if (!quest.TurnIn.empty()) take(quest.TurnIn, "", quest.Complete ? ink::Good : ink::Hint);
}

float HeightOf(const QuestLines& quest, bool brief) {
  if (brief) return Title;
  // Two goals and a turn-in line give 24 + 5 + 3 * 19 = 86; once complete, only the turn-in
  // counts, which gives 48.
  float height = Title + Gap;
  EachLine(quest, [&](std::string_view, std::string_view, engine::Color) { height += Line; });
  return height;
}

void DrawCount(engine::Gui& gui, Rect at, std::string_view count, engine::Color ink) {
  DrawText(gui, at, count,
           {.Size = text_size::Count,
            .Ink = ink,
            .At = engine::Align::MiddleRight,
            .Bold = true,
            .Effect = Outlined});
}

}  // namespace

void TrackedQuests::DrawQuest(engine::Gui& gui, const QuestLines& quest, Rect at,
                              bool brief) const {
  constexpr float Sign = 16;
  skin_.Draw(gui, "interface/minimap/mm_sign_questnpc",
             {at.x, at.y + (Title - Sign) / 2, Sign, Sign});
  const Rect first{at.x + Sign + 6, at.y, at.width - Sign - 6, Title};
  const auto line = [&](Rect row, std::string_view text, std::string_view count,
                        engine::Color ink) {
    // A line without a count gives its text the whole width.
    const float aside = count.empty() ? 0 : Count;
    DrawText(gui, {row.x, row.y, row.width - aside, row.height}, text,
             {.Size = text_size::Count, .Ink = ink, .LeastSize = 11, .Effect = Outlined});
    DrawCount(gui, {row.Right() - aside, row.y, aside, row.height}, count, ink);
  };
  // A brief entry shows the first goal not yet done, else the turn-in, else the quest's name.
  const auto next = std::ranges::find(quest.Goals, false, &QuestLines::Goal::Done);
  if (brief && !quest.Complete && next != quest.Goals.end())
    return line(first, next->Text, next->Count, ink::Linen);
  if (brief && !quest.TurnIn.empty()) return line(first, quest.TurnIn, "", ink::Good);
  DrawText(gui, first, quest.Name,
           {.Size = text_size::Note,
            .Ink = ink::Saffron,
            .Bold = true,
            .LeastSize = text_size::Count,
            .Effect = Outlined});
  if (brief) return;
  float top = at.y + Title;
  EachLine(quest, [&](std::string_view text, std::string_view count, engine::Color ink) {
    line({at.x, top, at.width, Line}, text, count, ink);
    top += Line;
  });
}

// Where there is no room for all of it each quest has one line for what is next, and the oldest
// ones give way to their number.
float TrackedQuests::Draw(engine::Gui& gui, Rect room) {
  if (quests_.empty()) return 0;
  // A room of 508 by 600 pixels has a unit of 2, so 300 units of height are available.
  const float unit = room.width / Width, most = room.height / unit;
  const auto heightFrom = [this](std::size_t first, bool brief) {
    float all = 2 * Edge + (first > 0 ? Line : 0);
    for (std::size_t i = first; i < quests_.size(); ++i) all += HeightOf(quests_[i], brief);
    return all;
  };
  // A single quest is never shortened, even if it is higher than the room.
  const bool brief = quests_.size() > 1 && heightFrom(0, false) > most;
  // Stops before the last quest, so one is shown even where it doesn't fit. Ten brief quests need
  // 254 units; with 210 available three are dropped: 14 + 19 + 7 * 24 = 201.
  std::size_t rest = 0;
  while (rest + 1 < quests_.size() && heightFrom(rest, brief) > most) ++rest;
  const float height = heightFrom(rest, brief);

  // Asked before Move and Scale, since the rectangle is still in the pixels of `room`.
  const float solid = Sight.Of(gui, {room.x, room.y, room.width, height * unit});
  const auto corner = gui.Move({room.x, room.y});
  const auto units = gui.Scale(unit);
  {
    // The scope ends the opacity before any text is drawn.
    const auto faint = gui.Opacity(solid);
    DrawTornPaper(gui, skin_, {0, 0, Width, height}, TornSide::Left);
  }
  // Only noted in the loop and reported at the end: a handler that calls Show would replace the
  // list while it is being walked.
  std::optional<std::uint32_t> tapped;
  float top = Edge;
  for (std::size_t i = rest; i < quests_.size(); ++i) {
    const float high = HeightOf(quests_[i], brief);
    if (gui.HitButton({"quest", i}, {0, top, Width, high})) tapped = quests_[i].Id;
    if (gui.Repainting())
      DrawQuest(gui, quests_[i], {Inset, top, Width - Inset - Edge - 3, high}, brief);
    top += high;
  }
  if (rest > 0) {
    // Includes the lower edge, so the hit area reaches the end of the paper.
    if (gui.HitButton("rest", {0, top, Width, Line + Edge})) tapped = 0;
    DrawText(gui, {Inset, top, Width - 2 * Inset, Line}, ShortText("+ {}", rest),
             {.Size = text_size::Count, .Ink = ink::Hint, .Effect = Outlined});
  }
  if (tapped) Tapped(*tapped);
  return height * unit;
}

}  // namespace hud
