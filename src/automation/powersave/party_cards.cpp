/*
 * Draws a panel with up to eight party members, four to a row, on repaint passes only. Each
 * member's record is first reduced to a `Card`; for the player himself the card comes from his own
 * state and the journal instead. The drawing code below sees nothing but that card, so a new
 * source of data needs only another function that fills one.
 */
#include "automation/powersave/party_cards.h"

#include <algorithm>

#include "automation/powersave/sleep_journal.h"
#include "automation/powersave/sleep_painter.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/kit/short_text.h"
#include "hud/kit/skin_painter.h"
#include "net/records/own_character.h"
#include "net/records/party.h"

namespace automation {

using engine::Align;
using engine::Color;
using engine::Rect;

namespace {

constexpr float X = 0.03f, Width = 0.61f, Top = 0.676f, Gap = 0.008f;
constexpr std::size_t Columns = 4, Most = 8;

// Borrows `Name` from the record it was made from, so it is built and drawn at once and never
// kept.
struct Card {
  std::string_view Name;
  int Level = 0;
  double Health = 0;  // 0 to 1
  std::uint16_t Region = 0;
  bool Dead = false, Self = false, Far = false;
  int Deaths = 0;
};

// The party record gives health in tenths: 7 becomes 0.7, and the divisor is a double so that the
// fraction survives. A region of 0 counts as unknown and makes nobody far by itself; another world
// always does.
Card CardOf(const net::PartyMember& one, const SleepJournal& journal,
            const net::OwnCharacterState& own) {
  constexpr double Tenths = 10;
  const std::uint16_t here = journal.LastSnapshot.Region, there = one.Position.Region;
  return {.Name = one.Name,
          .Level = one.Level,
          .Health = one.Hp / Tenths,
          .Region = there,
          .Dead = one.Dead,
          .Far = one.WorldId != own.WorldId || (here != 0 && there != 0 && here != there),
          .Deaths = journal.EventLog.DeathsOf(one.Name)};
}

// The server doesn't tell him of himself.
Card OwnCard(const SleepJournal& journal, const net::OwnCharacterState& own) {
  // Without a known maximum the bar is full, which also avoids a division by zero. The cast keeps
  // the fraction: 150 of 600 gives 0.25, not 0. `Far` stays false, as he can't be far from
  // himself.
  return {.Name = own.Name,
          .Level = own.Level,
          .Health = own.MaxHp == 0 ? 1 : static_cast<double>(own.Hp) / own.MaxHp,
          .Region = journal.LastSnapshot.Region,
          .Dead = journal.LastSnapshot.Dead,
          .Self = true,
          .Deaths = journal.EventLog.OwnDeaths};
}

void DrawFrame(const SleepPainter& paint, Rect at) {
  if (paint.Classic) {
    paint.Gui.Fill(at, paint.Shade(night::Frame));
    // Covers all but the rim of the fill before it, and that rim is the frame.
    return paint.Gui.Fill(at.Grown(-1), {0, 0, 0, 1});
  }
  paint.Gui.Box(at, {.Fill = Color::Rgb(0x050403),
                     .Line = paint.Shade(night::Rule),
                     .LineWidth = 1,
                     .Radius = 0.008f * paint.Size().y});
}

void DrawState(const SleepPainter& paint, const hud::SkinPainter& skin, Rect at, float size,
               const Card& card) {
  // Death outranks distance, here and in the ink below: a dead member far away is shown as dead.
  const std::string_view key = card.Dead  ? "TVM_SLEEP_DEAD"
                               : card.Far ? "TVM_SLEEP_FAR"
                                          : "TVM_SLEEP_ALIVE";
  const Color ink = card.Dead ? night::Alarm : card.Far ? night::Dim : night::Green;
  const std::string_view state = skin.Text(key);
  if (card.Deaths == 0) return paint.Text(at, state, size, {ink, true, Align::MiddleRight});
  paint.Text(at, hud::ShortText("x{}  {}", card.Deaths, state), size,
             {ink, true, Align::MiddleRight});
}

// Three lines: who, how, and where.
void DrawCard(const SleepPainter& paint, const hud::SkinPainter& skin, const SleepJournal& journal,
              Rect at, const Card& card) {
  DrawFrame(paint, at);
  const Rect inner = at.Grown(-0.004f * paint.Size().x);
  // Takes fractions of the whole card's height, but the inset left edge and width. The three bands
  // used below, 0.01 to 0.47, 0.47 to 0.59 and 0.59 to 0.99, meet without overlapping.
  const auto line = [&](float from, float height) {
    return Rect{inner.x, at.y + from * at.height, inner.width, height * at.height};
  };
  // Letters shrink with low cards: at 0.04 of the screen's height they get 0.38 * 0.04 = 0.0152,
  // while from about 0.058 on the cap of 0.022 holds.
  const float letters = std::min(0.022f, 0.38f * at.height / paint.Size().y);
  Rect head = line(0.01f, 0.46f);
  const hud::ShortText level("Lv {}", card.Level);
  paint.Text(head, level, 0.9f * letters, {night::Gold, false, Align::MiddleRight});
  // The level is measured and taken off the head first, with the inset as a gap, so that a long
  // name can't run into it.
  head.width -= paint.WidthOf(level, 0.9f * letters, false) + inner.x - at.x;
  paint.Text(head, card.Name, letters,
             {card.Self ? night::Gold : night::Bright, true, Align::MiddleLeft});
  // A dead member's bar is empty, whatever health his record still holds.
  paint.DrawBar(line(0.47f, 0.12f), card.Dead ? 0 : card.Health, SleepPainter::Gauge::Health);
  const Rect foot = line(0.59f, 0.4f);
  const float half = 0.54f * foot.width;
  paint.Text({foot.x, foot.y, half, foot.height}, journal.RegionName(card.Region), 0.86f * letters,
             {night::Dim, false, Align::MiddleLeft});
  DrawState(paint, skin, {foot.x + half, foot.y, foot.width - half, foot.height}, 0.86f * letters,
            card);
}

}  // namespace

void DrawPartyTab(const SleepPainter& paint, const hud::SkinPainter& skin,
                  const SleepJournal& journal, const net::OwnCharacterState& own,
                  std::string_view title, std::string_view legend) {
  constexpr float Cards = Top + 0.0617f, Room = night::Bottom - Cards - 0.006f, Highest = 0.091f;
  if (!paint.Gui.Repainting()) return;
  // Needs a party: the caller must not draw this tab without one.
  const net::PartyInfo& party = *own.Party;
  const std::size_t count = std::min(Most, party.Members.size());
  // Rounds up: 4 members make one row, 5 make (5 + 3) / 4 = 2. At least one row is counted, since
  // `Room` is divided by this below.
  const auto lines = static_cast<float>(std::max<std::size_t>(1, (count + Columns - 1) / Columns));
  paint.DrawPanelBox(paint.ScreenRect(X - 0.012f, Top, Width + 0.024f, night::Bottom - Top));
  paint.DrawSectionHeader(X, Top + 0.0036f, Width, title);
  paint.Text(paint.ScreenRect(X, Top + 0.0036f, Width, 0.045f), legend, 0.02f,
             {night::Dim, false, Align::MiddleRight});
  const float width = (Width - 3 * Gap) / Columns;
  // The last row needs no gap below it, so 0.004 is added before the division: two rows with one
  // gap then fill `Room` exactly. `Highest` keeps a single row from growing too tall.
  const float step = std::min(Highest, (Room + 0.004f) / lines), height = step - 0.004f;
  for (std::size_t i = 0; i < count; ++i) {
    const net::PartyMember& one = party.Members[i];
    // An own id of 0 means that none is known; then the name decides.
    const bool self =
        party.OwnMemberId != 0 ? one.MemberId == party.OwnMemberId : one.Name == own.Name;
    // Fills row by row: the sixth member, `i` = 5, lands in the second column of the second row.
    DrawCard(paint, skin, journal,
             paint.ScreenRect(X + (width + Gap) * static_cast<float>(i % Columns),
                              Cards + step * static_cast<float>(i / Columns), width, height),
             self ? OwnCard(journal, own) : CardOf(one, journal, own));
  }
}

}  // namespace automation
