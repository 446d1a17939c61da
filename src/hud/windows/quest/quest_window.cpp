/*
 * Shows the character's quests as a scrolling list, or one of them as a page with its words, goals
 * and rewards, and lets a reward be chosen and claimed. AskRows refills quests_ from the Quests
 * callback; DrawBody then draws the page if shown_ is found there, else the list. A reward page is
 * the same page with rewards_ set: ChooseThing fills chosen_, ConfirmQuestReward sends it off and
 * raises Waits. ShowList wipes the state of the page.
 */
#include "hud/windows/quest/quest_window.h"

#include <algorithm>
#include <utility>

#include "hud/hud_kit.h"
#include "hud/kit/buttons.h"
#include "hud/kit/check_box.h"
#include "hud/kit/item_slot.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "hud/windows/tooltip/tooltip_window.h"

namespace hud {

using engine::Rect;

namespace {

// Tick is both the tap zone that DrawList cuts from a row and the width that DrawRow keeps clear
// of text.
constexpr float Margin = 12, Top = 42, RowHeight = 64, Tick = 52, GoalHeight = 26, ThingHeight = 52;
constexpr float Button = 40, Gap = 8;
// DrawWords measures and draws with this one look; with two, the height kept free would not fit
// the text.
constexpr TextLook Said{.Size = text_size::List, .At = engine::Align::UpperLeft, .Wrap = true};

}  // namespace

void QuestWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  // No words come with it, so said_ stays empty and the page shows the quest's own Words.
  table.AddOperation("ShowQuest",
                     [this](int quest) { ShowQuestPaper(static_cast<std::uint32_t>(quest)); });
  table.AddOperation("ChooseThing", [this](int place) { ChooseThing(place); });
  table.AddOperation("TakeReward", [this] { ConfirmQuestReward(); });
}

// Null if the quest isn't listed. The pointer leads into quests_ and dies when AskRows puts a new
// list there, so look it up again after a refresh.
const QuestWindow::Quest* QuestWindow::Find(std::uint32_t id) const {
  const auto found = std::ranges::find(quests_, id, &Quest::Id);
  return found == quests_.end() ? nullptr : &*found;
}

// A quest that is gone leaves the list behind. Whoever has paid closes the window, and what it has
// shown fades with it.
void QuestWindow::AskRows() {
  Auto.AskRows();
  // Kept aside at first: if a quest is gone from an open reward page, quests_ stays as it was, and
  // Find still has something to draw while the window fades.
  std::vector<Quest> now = Quests();
  const bool gone = shown_ != 0 && std::ranges::find(now, shown_, &Quest::Id) == now.end();
  if (gone && IsRewardOpen()) return Close();
  quests_ = std::move(now);
  if (gone) ShowList();
}

// Drops all that belongs to a page, Waits included. scrolled_ is kept, so the list stands where
// the player left it.
void QuestWindow::ShowList() {
  shown_ = 0;
  rewards_ = Waits = false;
  said_ = {};
  chosen_.clear();
}

// ShowList goes first, to drop the words and choices of the page before; called later it would
// undo shown_ and said_.
void QuestWindow::ShowQuestPaper(std::uint32_t quest, gamedata::ParsedText said) {
  ShowList();
  shown_ = quest;
  said_ = std::move(said);
  page_ = {0, 0};
  Open = true;
  Changed();
}

void QuestWindow::OpenQuestReward(std::uint32_t quest, gamedata::ParsedText said) {
  ShowQuestPaper(quest, std::move(said));
  // Set after ShowQuestPaper, which clears it by way of ShowList.
  rewards_ = true;
}

// Behind a dark screen it opens and closes unseen, and isn't told.
void QuestWindow::Close() {
  FramedWindow::Close();
  if (DrawnAt.width <= 0) ShowList();
}

// A window that was drawn is wiped here and not in Close, so its page keeps its contents until
// then. Choices not yet confirmed are lost.
void QuestWindow::OnClosed() {
  FramedWindow::OnClosed();
  kit_.Tooltip->Close();
  ShowList();
}

void QuestWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  ShowList();
  quests_.clear();
}

// Another one takes the place of the first where no more can be had.
void QuestWindow::ChooseThing(int place) {
  if (Open) AskRows();
  const Quest* quest = rewards_ && !Waits ? Find(shown_) : nullptr;
  // Checked after the refresh, which may have changed the number of choices; a script can pass a
  // negative place, too.
  if (!quest || place < 0 || place >= static_cast<int>(quest->Choices.size())) return;
  const std::uint32_t thing = quest->Choices[static_cast<std::size_t>(place)].Item.RefId;
  // Choosing the same thing again takes it back.
  if (std::erase(chosen_, thing) > 0) return;
  // With Take 2 and A, B chosen, C drives out A and leaves B, C. The check for empty matters when
  // Take is 0: 0 >= 0 holds, but there is nothing to erase.
  if (chosen_.size() >= quest->Take && !chosen_.empty()) chosen_.erase(chosen_.begin());
  chosen_.push_back(thing);
}

void QuestWindow::ConfirmQuestReward() {
  if (Open) AskRows();
  const Quest* quest = IsRewardOpen() && !Waits ? Find(shown_) : nullptr;
  // Where there are fewer choices than Take, all of them are enough: Take 3 with 2 choices asks
  // for 2. DrawButtons enables its button by the same rule; keep the two alike.
  if (!quest || chosen_.size() < std::min(quest->Take, quest->Choices.size())) return;
  // Raised before the callback, so a second press sends nothing until ShowList or the owner lowers
  // it.
  Waits = true;
  ChooseQuestReward(shown_, chosen_);
}

// True means that nothing was left to choose, even if an earlier request still waits and no new
// one is sent. False also comes back when no reward page is open.
bool QuestWindow::AutoPickQuestReward() {
  AskRows();
  const Quest* quest = IsRewardOpen() ? Find(shown_) : nullptr;
  if (!quest || (quest->Take > 0 && !quest->Choices.empty())) return false;
  ConfirmQuestReward();
  return true;
}

void QuestWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  Rect body{Margin, Top, size.x - 2 * Margin, size.y - Top - Margin};
  // Noted before the drawing, as a tap below may change shown_; Auto still gets the quest this
  // pass began with.
  const std::uint32_t shown = Find(shown_) ? shown_ : 0;
  const float foot = rewards_ ? 0 : Auto.Height();
  // Cut from the bottom: with size.y 600 and Auto 100 high, the body runs from 42 to 588, the
  // panel starts at 488 and the page or list ends at 480.
  const Rect panel{body.x, body.Bottom() - foot, body.width, foot};
  if (foot > 0) body.height -= foot + Gap;
  if (const Quest* quest = Find(shown_))
    DrawPage(gui, *quest, body);
  else
    DrawList(gui, body);
  if (foot > 0) Auto.Draw(gui, panel, shown);
}

void QuestWindow::DrawList(engine::Gui& gui, Rect at) {
  if (quests_.empty())
    return DrawText(gui, {at.x + 24, at.y, at.width - 48, at.height},
                    skin_.TextOr("TVM_QUEST_NONE",
                                 "Nobody counts on you yet. Look for people with a sign over their "
                                 "heads."),
                    {.Ink = ink::Second, .At = engine::Align::MiddleCenter, .Wrap = true});
  // Taps are noted as ids, 0 for none, and carried out after the loop: a refill of quests_ in its
  // midst would pull the rows from under it.
  std::uint32_t opened = 0, tracked = 0;
  {
    const float all = RowHeight * static_cast<float>(quests_.size());
    const auto inside = gui.Scroll("quests", at, scrolled_, {at.width, all});
    for (std::size_t i = 0; i < quests_.size(); ++i) {
      const Rect row{0, RowHeight * static_cast<float>(i), at.width, RowHeight};
      if (gui.HitButton({"track", i}, {row.Right() - Tick, row.y, Tick, RowHeight}))
        tracked = quests_[i].Id;
      if (gui.HitButton({"open", i}, {row.x, row.y, row.width - Tick, RowHeight}))
        opened = quests_[i].Id;
      // Taps are asked for in each pass, but rows are painted in the repainting one alone.
      if (!gui.Repainting()) continue;
      if (gui.IsHovered({"open", i})) gui.Fill(row, ink::ChosenRow);
      DrawRow(gui, quests_[i], row);
    }
  }
  if (tracked != 0) Track(tracked);
  if (opened != 0) ShowQuestPaper(opened);
}

void QuestWindow::DrawRow(engine::Gui& gui, const Quest& quest, Rect at) const {
  constexpr float Level = 56, Box = 24, Inset = 6;
  const float width = at.width - Tick - Inset;
  gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, ink::Line);
  DrawText(gui, {at.x + Inset, at.y + 8, width - Level, 24}, quest.Name,
           {.Ink = quest.Complete ? ink::Saffron : ink::Linen, .LeastSize = text_size::Note});
  DrawText(gui, {at.x + Inset + width - Level, at.y + 8, Level, 24}, quest.Level,
           {.Size = text_size::Note, .Ink = ink::Second, .At = engine::Align::MiddleRight});
  // The row names the first goal still open. If there is none, also because the quest has no goals
  // at all, it shows TurnIn.
  const auto next = std::ranges::find(quest.Goals, false, &QuestLines::Goal::Done);
  const bool done = next == quest.Goals.end();
  DrawText(gui, {at.x + Inset, at.y + 33, width - Level, 20}, done ? quest.TurnIn : next->Text,
           {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = text_size::Count});
  if (!done)
    DrawText(gui, {at.x + Inset + width - Level, at.y + 33, Level, 20}, next->Count,
             {.Size = text_size::Note, .Ink = ink::Second, .At = engine::Align::MiddleRight});
  // Centred in the tap zone of 52: the box starts 38 from the right edge and ends 14 from it.
  DrawTickBox(gui, {at.Right() - (Tick + Box) / 2, at.Center().y - Box / 2, Box, Box},
              quest.Tracked, false);
}

// Answers where it ends.
float QuestWindow::DrawWords(engine::Gui& gui, const Quest& quest, float width, bool measures) {
  const gamedata::ParsedText& words = said_.Text.empty() ? quest.Words : said_;
  // DrawPage runs this twice, to measure and to draw, so top must grow by the same steps in both.
  // Words measured at 96, two goals and a TurnIn end at 40 + 108 + 3 * 26 + 8 = 234.
  float top = 6;
  if (!measures)
    DrawText(gui, {0, top, width, 28}, quest.Name,
             {.Size = text_size::Title, .Ink = ink::Saffron, .LeastSize = text_size::Note});
  top += 34;
  if (!words.Text.empty()) {
    const float high = gui.MeasureText(words.Text, StyleOf(Said), width, words.Spans).y + 4;
    if (!measures) DrawText(gui, {0, top, width, high}, words.Text, Said, words.Spans);
    top += high + Gap;
  }
  if (rewards_) return top;
  const auto line = [&](const std::string& left, const std::string& right, engine::Color ink,
                        bool leads = false) {
    // An empty text takes no line and no height.
    if (left.empty()) return;
    if (!measures) {
      constexpr float Sign = 16;
      const float aside = leads ? Sign + 6 : 0;
      gui.Fill({0, top, width, 1}, ink::Line);
      if (leads)
        skin_.Draw(gui, "interface/minimap/mm_sign_questnpc",
                   {0, top + (GoalHeight - Sign) / 2, Sign, Sign});
      DrawPair(gui, {aside, top, width - aside, GoalHeight}, left, right, ink);
    }
    top += GoalHeight;
  };
  for (const QuestLines::Goal& goal : quest.Goals) {
    // A goal can be tapped while it is open, has a place and WalkToQuestPlace is set. That this is
    // off while measuring does no harm, since the sign doesn't change the height.
    const bool leads = goal.HasPlace && !goal.Done && WalkToQuestPlace && !measures;
    const engine::GuiId id{"goal", static_cast<std::uint64_t>(goal.Step)};
    if (leads && gui.HitButton(id, {0, top, width, GoalHeight})) walksTo_ = goal.Step;
    const bool lit = leads && gui.IsHovered(id);
    line(goal.Text, goal.Count, goal.Done ? ink::Good : lit ? ink::Saffron : ink::Linen, leads);
  }
  line(quest.TurnIn, "", quest.Complete ? ink::Linen : ink::Hint);
  return top + Gap;
}

// Runs twice like DrawWords, starts at at.y and returns its lower edge; at.height plays no part.
float QuestWindow::DrawThings(engine::Gui& gui, const Quest& quest, Rect at, bool measures) {
  float top = at.y;
  const auto title = [&](std::string_view text) {
    if (!measures)
      DrawText(gui, {at.x, top, at.width, 26}, text, {.Size = text_size::Note, .Ink = ink::Hint});
    top += 26;
  };
  int pressed = -1;
  // choice is the place in Choices, or -1 for what can't be picked: that has no tick box, and a
  // tap on its slot just explains it.
  const auto thing = [&](const Thing& one, int choice) {
    const Rect row{at.x, top, at.width, ThingHeight};
    top += ThingHeight;
    if (measures) return;
    const Rect slot{row.x, row.y + 4, SlotSide, SlotSide};
    const bool chosen = std::ranges::find(chosen_, one.Item.RefId) != chosen_.end();
    // top has already moved on by one row, which gives each slot an id of its own.
    if (gui.HitButton({"about", static_cast<std::uint64_t>(top)}, slot)) {
      kit_.Tooltip->Show(gui, slot, kit_.ItemLines(one.Item), {});
      // One already chosen is left alone, since ChooseThing would take it back.
      if (!chosen) pressed = choice;  // what one looks at is what one takes
    }
    if (choice >= 0 && gui.HitButton({"thing", static_cast<std::uint64_t>(choice)},
                                     {slot.Right(), row.y, row.width - SlotSide, row.height}))
      pressed = choice;
    if (!gui.Repainting()) return;
    DrawSlot(gui, skin_, slot,
             {.RefId = one.Item.RefId,
              .Count = one.Item.Count,
              .Frame = chosen ? SlotFrame::Chosen : SlotFrame::Plain});
    DrawText(gui, {slot.Right() + 10, row.y, row.width - SlotSide - 46, row.height}, one.Name,
             {.Ink = chosen ? ink::Saffron : ink::Linen, .LeastSize = text_size::Note});
    if (choice >= 0)
      DrawTickBox(gui, {row.Right() - 28, row.Center().y - 12, 24, 24}, chosen, false);
  };
  if (!quest.Money.empty() || !quest.Things.empty()) title(skin_.Word("Reward"));
  if (!quest.Money.empty()) {
    if (!measures) DrawText(gui, {at.x, top, at.width, 26}, quest.Money, {.Ink = ink::Rare});
    top += 30;
  }
  for (const Thing& one : quest.Things) thing(one, -1);
  if (!quest.Choices.empty()) title(skin_.Word("Choose"));
  // A page that doesn't pay shows the choices too, but they can't be ticked.
  for (std::size_t i = 0; i < quest.Choices.size(); ++i)
    thing(quest.Choices[i], rewards_ ? static_cast<int>(i) : -1);
  if (pressed >= 0) ChooseThing(pressed);
  return top;
}

void QuestWindow::DrawPage(engine::Gui& gui, const Quest& quest, Rect at) {
  // One row of buttons needs 48, two need 96: of a height of 438 the contents keep 342, and the
  // buttons get 88 below a gap of 8.
  const float rows = rewards_ ? 1 : 2, foot = rows * (Button + Gap);
  const Rect contents{at.x, at.y, at.width, at.height - foot};
  const float width = at.width - 10;
  // Measured first, because Scroll must be told the full height before anything is drawn in it.
  const float words = DrawWords(gui, quest, width, true);
  const float all = DrawThings(gui, quest, {0, words, width, 0}, true);
  {
    const auto inside = gui.Scroll("page", contents, page_, {at.width, all});
    DrawWords(gui, quest, width, false);
    DrawThings(gui, quest, {0, words, width, 0}, false);
  }
  // Read and reset in one step, so that one tap asks for one walk. As -1 means no tap, a goal's
  // Step must be 0 or more.
  if (const int goal = std::exchange(walksTo_, -1); goal >= 0) WalkToQuestPlace(quest.Id, goal);
  DrawButtons(gui, quest, {at.x, contents.Bottom() + Gap, at.width, foot - Gap});
}

// Acts when the drawing is over: the quest may be gone by then.
void QuestWindow::DrawButtons(engine::Gui& gui, const Quest& quest, Rect at) {
  const std::uint32_t id = quest.Id;
  if (rewards_) {
    const bool ready = !Waits && chosen_.size() >= std::min(quest.Take, quest.Choices.size());
    if (DrawButton(gui, skin_, "take", {at.x, at.y, at.width, Button}, skin_.Word("Take"),
                   {.Main = row_.Strip, .Enabled = ready}))
      ConfirmQuestReward();
    return;
  }
  // The next step leads the others; what can't be taken back is small.
  constexpr float Small = 30;
  // At a width of 424 a quarter is 100, and place(1, second, 2) starts at 108 and is 208 wide: two
  // quarters and the gap between them.
  const float quarter = (at.width - 3 * Gap) / 4, second = at.y + Button + Gap;
  const auto place = [&](int column, float top, int columns = 1) {
    return Rect{at.x + static_cast<float>(column) * (quarter + Gap), top,
                static_cast<float>(columns) * (quarter + Gap) - Gap, Button};
  };
  // Without QuestWalkAction the map button gets two columns and the strip, and the walk button
  // shrinks to one.
  const bool mayWalk = static_cast<bool>(QuestWalkAction);
  const auto leads = [&](bool main) { return main ? std::optional(row_.Strip) : std::nullopt; };
  const bool maps = DrawButton(gui, skin_, "map", place(0, at.y, mayWalk ? 1 : 2),
                               skin_.Word("Map"), {.Main = leads(!mayWalk)});
  const bool walks = DrawButton(gui, skin_, "walk", place(mayWalk ? 1 : 2, at.y, mayWalk ? 2 : 1),
                                skin_.Word("Walk"), {.Main = leads(mayWalk), .Enabled = mayWalk});
  const bool talks = DrawButton(gui, skin_, "talk", place(3, at.y), skin_.Word("Story"));
  const bool back = DrawButton(gui, skin_, "back", place(0, second), skin_.Word("Back"));
  const bool tracks = DrawButton(gui, skin_, "track", place(1, second, 2),
                                 quest.Tracked ? skin_.Word("Don't track") : skin_.Word("Track"));
  Rect aside = place(3, second);
  aside.y += (Button - Small) / 2;
  aside.height = Small;
  const bool gives = DrawButton(gui, skin_, "give up", aside, skin_.Word("Give up"),
                                {.TextSize = text_size::Count});
  // From here on the copied id is used, not quest, as a callback may lead to quests_ being
  // refilled.
  if (back) ShowList();
  if (tracks) Track(id);
  if (maps) ShowQuestOnMap(id);
  if (gives) GiveUpQuest(id);
  if (talks) RequestQuestTalk(id);
  if (walks) QuestWalkAction(id);
}

// Its callbacks answer as in play: whoever stages it gives the character some quests first.
bool QuestWindow::Turn(std::string_view page) {
  // FirstListedQuest reads quests_, so it is filled first. Without quests it gives 0, and "page"
  // opens the list instead.
  AskRows();
  if (page == "page") ShowQuestPaper(FirstListedQuest());
  return page.empty() || page == "page";
}

}  // namespace hud
