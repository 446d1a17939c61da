/*
 * Slides a paper drawer in from the left, with either the channels and whisper partners or the
 * ready phrases. Which one is out is kept in the chat window's Drawn, so both classes share that
 * state, and a tapped row acts through the chat window's own methods. Each pass settles whether
 * the drawer is open, then its slide, then a touch outside, and only then places the rows one
 * below the other.
 */
#include "hud/windows/chat/chat_drawers.h"

#include <algorithm>
#include <array>
#include <utility>

#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "hud/kit/torn_paper.h"
#include "hud/windows/chat/chat_kinds.h"

namespace hud {
namespace {

using engine::Rect;
using net::ChatKind;
using Drawer = ChatWindow::Drawer;

constexpr float Width = 300, Row = 48, Title = 40, Margin = 10;
constexpr double Slide = 0.16;  // seconds
constexpr std::array Channels{ChatKind::All,   ChatKind::Party,   ChatKind::Guild,
                              ChatKind::Union, ChatKind::Academy, ChatKind::Global};
// These are keys for skin_.Word, and the word found is both shown and sent.
constexpr std::array<std::string_view, 8> Phrases{"Hello!",        "Thank you!", "Help, please!",
                                                  "Heal, please!", "Follow me.", "Wait a moment.",
                                                  "I am ready.",   "Goodbye!"};

}  // namespace

// Clears the wish to open along with the drawer, or the next pass would bring the channels back.
void ChatDrawers::Close() {
  Open = false;
  chat_.Drawn = Drawer::None;
}

bool ChatDrawers::DrawRow(engine::Gui& gui, engine::GuiId id, std::string_view text,
                          engine::Color ink, bool chosen, bool possible) {
  // The place comes from the order of calls: top_ starts at 0 and grows by 48, so the third row
  // lies at 96. A row that is left out leaves no gap.
  const Rect row{0, top_, Width - 2 * Margin, Row};
  top_ += Row;
  const auto enabled = gui.Enabled(possible);
  const bool tapped = gui.HitButton(id, row);
  if (chosen || gui.IsHovered(id)) gui.Fill(row, ink::ChosenRow);
  if (chosen) gui.Fill({row.x, row.y, 3, row.height}, ink::Saffron);
  gui.Fill({row.x, row.Bottom() - 1, row.width, 1}, engine::Color::Rgb(0x33271C));
  DrawText(gui, {row.x + 12, row.y, row.width - 24, row.height}, text,
           {.Ink = possible ? ink : ink::Disabled, .Bold = chosen});
  return tapped;
}

void ChatDrawers::DrawChannels(engine::Gui& gui) {
  for (const ChatKind kind : Channels)
    if (DrawRow(gui, {"channel", static_cast<std::uint64_t>(kind)}, skin_.Word(NameOf(kind)),
                ColorOf(kind), chat_.Channel == kind, chat_.MayUse(kind))) {
      chat_.SpeakTo(kind);
      Close();
    }
  for (std::size_t i = 0; i < chat_.Partners().size(); ++i) {
    const std::string& name = chat_.Partners()[i];
    const bool chosen = chat_.Channel == ChatKind::Whisper && chat_.Partner == name;
    // The name goes over as a copy and the loop ends at once, so neither the reference nor the
    // list of partners is read after WhisperTo.
    if (DrawRow(gui, {"partner", i}, name, ColorOf(ChatKind::Whisper), chosen))
      return chat_.WhisperTo(std::string(name));
  }
}

void ChatDrawers::DrawPhrases(engine::Gui& gui) {
  for (std::size_t i = 0; i < Phrases.size(); ++i) {
    const std::string_view phrase = skin_.Word(Phrases[i]);
    if (!DrawRow(gui, {"phrase", i}, phrase, ink::Linen)) continue;
    // Closed first, so the phrase is put in and sent with the drawer already away.
    Close();
    chat_.SetInput(std::string(phrase));
    return chat_.SendInput();
  }
  if (chat_.MayShareLocation() &&
      DrawRow(gui, "location", skin_.Word("Share location"), ink::Saffron)) {
    Close();
    chat_.ShareLocation();
  }
}

Rect ChatDrawers::Draw(engine::Gui& gui, const HudScreen& screen) {
  if (!IsOpen()) {
    // Marks the drawer as shut, so that the next opening slides from the start and scrolls from
    // the top.
    since_ = -1;
    return {};
  }
  // Opened by name.
  if (std::exchange(Open, false) && chat_.Drawn == Drawer::None) chat_.Drawn = Drawer::Channels;
  if (since_ < 0) {
    since_ = gui.RealTime();
    scrolled_ = {0, 0};
  }
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  const engine::Vec2 size = screen.Size / unit;
  // The touch is used up by closing, and the pass ends before a row can be drawn or tapped.
  if (gui.Hears("outside", {0, 0, size.x, size.y})) {
    gui.Use();
    Close();
    return {};
  }
  const auto part = static_cast<float>(std::clamp((gui.RealTime() - since_) / Slide, 0.0, 1.0));
  // Fast at first, then slowing: after 0.08 s part is 0.5, 0.5 * 1.5 gives 0.75, and 75 of the 300
  // units are still hidden.
  const float hidden = (1 - part * (2 - part)) * Width;
  const Rect at{screen.Safe.x / unit - hidden, 0, Width, size.y};
  gui.Block({0, 0, at.Right(), size.y});
  // Covers the strip between the screen's edge and the paper, which stops at the left of the safe
  // area.
  gui.Fill({0, 0, at.x, size.y}, ink::Window);
  DrawTornPaper(gui, skin_, at, TornSide::Right, 1);
  const bool phrases = chat_.Drawn == Drawer::Phrases;
  DrawText(gui, {at.x + Margin, at.y + 8, at.width - 2 * Margin, Title},
           skin_.Word(phrases ? "Phrases" : "Channel"),
           {.Size = text_size::Title, .At = engine::Align::MiddleCenter, .Bold = true});
  const Rect list{at.x + Margin, Title + 12, at.width - 2 * Margin, size.y - Title - 20};
  // The one more is the location's row. The sum sets how far the list scrolls, so a row added to
  // either drawer has to be counted here.
  const std::size_t rows = phrases ? Phrases.size() + 1 : Channels.size() + chat_.Partners().size();
  const Rect covered = gui.ToScreen(at);  // before the rows move
  const auto inside =
      gui.Scroll("rows", list, scrolled_, {list.width, Row * static_cast<float>(rows)});
  top_ = 0;
  phrases ? DrawPhrases(gui) : DrawChannels(gui);
  return covered;
}

bool ChatDrawers::Turn(std::string_view page) {
  // Any other page turns to the channels, but only an empty one or "phrases" is answered with
  // true.
  chat_.Drawn = page == "phrases" ? Drawer::Phrases : Drawer::Channels;
  return page.empty() || chat_.Drawn == Drawer::Phrases;
}

}  // namespace hud
