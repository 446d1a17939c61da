/*
 * Shows one page of talk at a time, with notes, words and numbered answers in one scrolled area,
 * and runs the Act of the answer that is pressed. ShowTalk replaces the whole page, ends the
 * waiting and opens the window. Taps noted by DrawBody and presses from scripts both go through
 * PressOptionAt, so the same conditions hold for both. Scripts may name a row by number, label or
 * key, which MatchOptionText turns into an index. DrawBody also measures the page into height_,
 * from which Size takes the window's height.
 */
#include "hud/windows/npc/npc_window.h"

#include <algorithm>
#include <utility>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/object_name.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"

namespace hud {

using engine::Rect;

namespace {

constexpr float Margin = 12, Top = 42, RowHeight = 48, NoteHeight = 20, Number = 34;
constexpr float Around = 12, Inset = 6;  // of what is said
constexpr TextLook Said{.Size = text_size::List, .At = engine::Align::UpperLeft, .Wrap = true};

}  // namespace

// Tries a number first, then a whole text, then a part. What parses as a number is only ever a
// number: "3" with two texts gives -1, even if one of them contains a 3.
int MatchOptionText(std::span<const std::string> texts, std::string_view meant) {
  meant = engine::Trim(meant);
  // An empty text would be found as a part of the first one.
  if (meant.empty()) return -1;
  const auto count = static_cast<int>(texts.size());
  if (const auto number = engine::ParseInteger<int>(meant))
    return *number >= 1 && *number <= count ? *number - 1 : -1;
  const auto find = [&](auto matches) {
    const auto found = std::ranges::find_if(texts, matches);
    return found == texts.end() ? -1 : static_cast<int>(found - texts.begin());
  };
  // Whole texts go first, so that with "Trade goods" and "Trade" the word "trade" finds the
  // second.
  const int whole = find([&](const std::string& text) {
    return engine::EqualIgnoringCase(engine::Trim(text), meant);
  });
  if (whole >= 0) return whole;
  return find([&](const std::string& text) { return engine::ContainsIgnoringCase(text, meant); });
}

void NpcWindow::ShowTalk(Talk talk) {
  talk_ = std::move(talk);
  scrolled_ = {0, 0};
  Waits = false;
  Open = true;
}

void NpcWindow::ForgetCharacter() {
  FramedWindow::ForgetCharacter();
  talk_ = {};
}

void NpcWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("PressOptionAt", [this](int index) { PressOptionAt(index); });
  // A line that isn't found arrives as -1, which PressOptionAt refuses.
  table.AddOperation("PressNpcLine",
                     [this](std::string_view text) { PressOptionAt(FindNpcLine(text)); });
}

std::vector<std::string> NpcWindow::NpcOptionLabels() const {
  std::vector<std::string> labels;
  // The ending belongs to the label, so the bare words of a grey row match it only as a part.
  for (const Row& row : talk_.Rows) labels.push_back(row.Act ? row.Text : row.Text + " (grey)");
  return labels;
}

std::vector<std::string> NpcWindow::NpcOptionKeys() const {
  std::vector<std::string> keys;
  for (const Row& row : talk_.Rows) keys.push_back(row.Key);
  return keys;
}

int NpcWindow::FindNpcLine(std::string_view text) const {
  const int label = MatchOptionText(NpcOptionLabels(), text);
  // Keys count only when no label fits, so even a part of a label goes before a whole key.
  return label >= 0 ? label : MatchOptionText(NpcOptionKeys(), text);
}

bool NpcWindow::PressOptionAt(int index) {
  if (!Open || Waits || index < 0 || index >= static_cast<int>(talk_.Rows.size())) return false;
  // It may show another page.
  const auto act = talk_.Rows[static_cast<std::size_t>(index)].Act;
  // Runs a copy, because an Act that calls ShowTalk replaces talk_ and would destroy the function
  // while it runs. For the same reason the result is read from the copy and not from the row.
  if (act) act();
  return static_cast<bool>(act);
}

// Until something has been drawn height_ is 0 and the window takes its full size. Later it shrinks
// to the page, but never grows beyond that size.
engine::Vec2 NpcWindow::Size() const {
  const engine::Vec2 most = FramedWindow::Size();
  return {most.x, height_ > 0 ? std::min(height_, most.y) : most.y};
}

// Must measure as DrawWords draws: the same look, and the width less the inset on both sides. Two
// notes and a text 60 high give 40 + 24 + 60 = 124; without words the space around them falls away
// too.
float NpcWindow::HeightOfWords(const engine::Gui& gui, float width) const {
  const float notes = NoteHeight * static_cast<float>(talk_.Notes.size());
  if (talk_.Words.Text.empty()) return notes;
  return notes + 2 * Around +
         gui.MeasureText(talk_.Words.Text, StyleOf(Said), width - 2 * Inset, talk_.Words.Spans).y;
}

void NpcWindow::DrawWords(engine::Gui& gui, Rect at) const {
  float top = at.y;
  for (const std::string& note : talk_.Notes) {
    DrawText(gui, {at.x, top, at.width, NoteHeight}, note,
             {.Size = text_size::Note,
              .Ink = ink::Second,
              .At = engine::Align::MiddleCenter,
              .LeastSize = text_size::Count});
    top += NoteHeight;
  }
  DrawText(gui, {at.x + Inset, top + Around, at.width - 2 * Inset, at.Bottom() - top - Around},
           talk_.Words.Text, Said, talk_.Words.Spans);
}

void NpcWindow::DrawRow(engine::Gui& gui, std::size_t number, Rect at) const {
  const Row& row = talk_.Rows[number];
  // While the window waits, rows lose their highlight but keep their ink; only those without an
  // Act are grey.
  const bool possible = row.Act && !Waits;
  // The same id as in DrawBody's HitButton, or the highlight would not follow the row.
  if (possible && gui.IsHovered({"option", number})) {
    gui.Fill(at, ink::ChosenRow);
    gui.Fill({at.x, at.y, 3, at.height}, ink::Saffron);
  }
  gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, ink::Line);
  // Counted from 1, as MatchOptionText expects it.
  DrawText(gui, {at.x, at.y, Number - 10, at.height}, ShortText("{}", number + 1),
           {.Size = text_size::Note,
            .Ink = row.Act ? ink::Hint : ink::Disabled,
            .At = engine::Align::MiddleRight});
  DrawText(gui, {at.x + Number, at.y, at.width - Number - 8, at.height}, row.Text,
           {.Ink = row.Act ? row.Ink : ink::Disabled, .LeastSize = text_size::Note});
}

// Words and rows scroll together, however much somebody has to say.
void NpcWindow::DrawBody(engine::Gui& gui, engine::Vec2 size) {
  const Rect body{Margin, Top, size.x - 2 * Margin, size.y - Top - Margin};
  const float words = HeightOfWords(gui, body.width);
  const float rows = RowHeight * static_cast<float>(talk_.Rows.size());
  // The whole height, even if the window is too low for it: words of 124 and three rows give 42 +
  // 124 + 144 + 12 = 322.
  height_ = Top + words + rows + Margin;
  int pressed = -1;
  {
    const auto inside = gui.Scroll("talk", body, scrolled_, {body.width, words + rows});
    DrawWords(gui, {0, 0, body.width, words});
    if (!talk_.Rows.empty()) gui.Fill({0, words - 1, body.width, 1}, ink::Line);
    for (std::size_t i = 0; i < talk_.Rows.size(); ++i) {
      const Rect at{0, words + RowHeight * static_cast<float>(i), body.width, RowHeight};
      const auto possible = gui.Enabled(talk_.Rows[i].Act && !Waits);
      if (gui.HitButton({"option", i}, at)) pressed = static_cast<int>(i);
      if (gui.Repainting()) DrawRow(gui, i, at);
    }
  }
  // Only after the loop and the scrolled area have ended, since the Act may replace the rows.
  if (pressed >= 0) PressOptionAt(pressed);
}

void NpcWindow::Sample(std::string_view text) {
  constexpr std::uint32_t Smith = 2000;
  const auto row = [this](std::string_view word) {
    // The empty function does nothing, but makes the row count as possible. "Job" below has none
    // and shows a grey row.
    return Row{std::string(skin_.Word(word)), "", [] {}};
  };
  const gamedata::ObjectRow* smith = skin_.Data().Data().ObjectById(Smith);
  Talk talk{.Name = NameOfObject(skin_, Smith),
            .Words = {std::string(smith ? skin_.Text(smith->DescriptionKey) : ""), {}},
            .Rows = {row("Buy and sell"), row("Trade goods"), {std::string(skin_.Word("Job"))}}};
  // Adds eleven rows to the three, enough to try the scrolling.
  if (text == "long")
    for (int i = 4; i < 15; ++i) talk.Rows.push_back(row("To my place of return"));
  ShowTalk(std::move(talk));
}

}  // namespace hud
