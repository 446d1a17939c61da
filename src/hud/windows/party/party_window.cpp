/*
 * Draws the own party as a list of rows with the terms above it and two rows of buttons below, and
 * passes what is pressed on to the callbacks. Each pass of DrawBody asks Mates for the members
 * anew, while the terms come from terms_, which AskRows filled. A tapped row or the "Press"
 * operation sets chosen_, and "Expel" acts on that number. Presses are collected during drawing
 * and carried out once the list is no longer read.
 */
#include "hud/windows/party/party_window.h"

#include <algorithm>
#include <cmath>

#include "hud/hud_kit.h"
#include "hud/kit/bars.h"
#include "hud/kit/buttons.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "hud/panels/buffs/buff_icon_row.h"

namespace hud {

using engine::Align;
using engine::Gui;
using engine::Rect;

namespace {

// LeastRow is the lower limit of a row's height and also the fixed height of the content that
// DrawMate centres in it.
constexpr float LeastRow = 38, Row = 48, Button = 40, Gap = 8, TermsHeight = 36;
constexpr engine::Color Friend = engine::Color::Rgb(0x9AFFD0);

}  // namespace

void PartyWindow::Members(MemberTable& table) {
  FramedWindow::Members(table);
  table.AddOperation("Invite", [this] { Invite(); });
  table.AddOperation("Leave", [this] { Leave(); });
  table.AddOperation("Settings", [this] { Settings(); });
  // The index is a place in the present Mates, counted from 0. One out of range is ignored, and
  // the earlier choice stays.
  table.AddOperation("Press", [this](int index) {
    const auto mates = Mates();
    if (index < 0 || static_cast<std::size_t>(index) >= mates.size()) return;
    chosen_ = mates[static_cast<std::size_t>(index)].Number;
    Choose(chosen_);
  });
  table.AddOperation("Expel", [this] {
    if (chosen_ != 0) Expel(chosen_);
  });
}

void PartyWindow::DrawBody(Gui& gui, engine::Vec2 size) {
  const WindowBody body = DivideWindow(size);
  const Rect& all = body.Contents;
  // Two rows of buttons with a gap between them: 2 * 40 + 8 = 88.
  const float buttons = 2 * Button + Gap;
  const std::span<const PartyMate> mates = Mates();
  DrawTerms(gui, {all.x, all.y, all.width, TermsHeight}, !mates.empty());
  const Rect rows{all.x, all.y + TermsHeight, all.width, all.height - TermsHeight - buttons - Gap};
  // The members share the height evenly, within 38 to 48: eight of them in 340 get 42.5 each,
  // while two get 48 and leave the rest empty. The 1 keeps an empty party from dividing by zero.
  const float row = std::clamp(
      rows.height / static_cast<float>(std::max<std::size_t>(1, mates.size())), LeastRow, Row);
  // The tapped number waits here until everything is drawn, because `mates` is only a view and
  // Choose may change what it looks at. 0 means that no row was tapped.
  std::uint32_t pressed = 0;
  for (std::size_t i = 0; i < mates.size(); ++i) {
    const Rect at{rows.x, rows.y + static_cast<float>(i) * row, rows.width, row};
    if (gui.HitButton({"mate", i}, at)) pressed = mates[i].Number;
    // Hits are tested in every pass, but a row is painted only in the repainting one.
    if (gui.Repainting()) DrawMate(gui, at, mates[i], mates[i].Number == chosen_);
  }
  if (mates.empty()) DrawAlone(gui, rows);
  DrawButtons(gui, {all.x, all.Bottom() - buttons, all.width, buttons}, mates);
  if (pressed == 0) return;
  chosen_ = pressed;
  Choose(pressed);
}

void PartyWindow::DrawTerms(Gui& gui, Rect at, bool together) const {
  DrawText(gui, {at.x, at.y, at.width, 17},
           skin_.Word(together ? "Terms" : "Terms of your next party"),
           {.Size = text_size::Count, .Ink = ink::Hint});
  DrawText(gui, {at.x, at.y + 15, at.width, 18}, terms_,
           {.Size = text_size::Note, .Ink = ink::Second, .LeastSize = 11});
  gui.Fill({at.x, at.Bottom() - 1, at.width, 1}, ink::Line);
}

void PartyWindow::DrawAlone(Gui& gui, Rect at) const {
  const float middle = at.Center().y;
  DrawText(gui, {at.x, middle - 40, at.width, 28}, skin_.Word("You hunt alone."),
           {.Size = text_size::Title, .At = Align::MiddleCenter, .Bold = true});
  DrawText(gui, {at.x + 24, middle - 8, at.width - 48, 60},
           skin_.Word("Face another player and invite him: company pays."),
           {.Size = text_size::Note, .Ink = ink::Second, .At = Align::UpperCenter, .Wrap = true});
}

// A row has two lines at the left (leader's star, flag and name above; buffs and guild below),
// then the level with the distance under it, and the two bars at the right.
void PartyWindow::DrawMate(Gui& gui, Rect row, const PartyMate& mate, bool chosen) const {
  constexpr float Bars = 118, Star = 12, Flag = 15, Icon = 14, Level = 26;
  // The content keeps its 38 in the middle of a higher row: in one of 48 it begins 5 below the
  // top. The marks of the choice and the dividing line use the whole row instead.
  const Rect at{row.x, row.Center().y - LeastRow / 2, row.width, LeastRow};
  if (chosen) {
    gui.Fill(row, ink::ChosenRow);
    gui.Fill({row.x, row.y, 3, row.height}, ink::Saffron);
  }
  gui.Fill({row.x, row.Bottom() - 1, row.width, 1}, ink::Line);
  // Dead and lost members both lose their colour, but only a lost one also gets the notice in
  // place of buffs and guild, and faint bars.
  const bool grey = mate.Dead || mate.Lost;
  float left = at.x + 9;
  if (mate.Leads) {
    skin_.Draw(gui, "interface/ifcommon/com_pt_leader", {left, at.y + 5, Star, Star});
    left += Star + 4;
  }
  // The name moves right only if the flag was really drawn, so a country without a picture leaves
  // no hole.
  if (!mate.Country.empty() &&
      skin_.Draw(gui, ShortText("icon/flag/{}", mate.Country), {left, at.y + 6, Flag, 10}))
    left += Flag + 4;
  // Name and second line end here, 118 + 26 + 8 = 152 before the right edge, which leaves room for
  // level and bars.
  const float end = at.Right() - Bars - Level - 8;
  DrawText(gui, {left, at.y + 1, end - left, 20}, mate.Name,
           {.Size = text_size::Note,
            .Ink = grey       ? ink::Disabled
                   : mate.Own ? ink::Rare
                              : Friend,
            .Bold = true,
            .LeastSize = text_size::Count});
  const Rect below{at.x + 9, at.y + 19, end - at.x - 9, 17};
  const TextLook small{.Size = text_size::Count, .Ink = ink::Hint, .LeastSize = 11};
  if (mate.Lost) {
    DrawText(gui, below, skin_.Word("Connection lost"), small);
  } else {
    float icons = below.x;
    // A buff without a picture is skipped and takes no room. Each icon needs 14 and a gap of 2, so
    // a line of 100 holds six: the sixth ends at 94, a seventh would end at 110.
    for (const std::uint32_t skill : mate.Buffs) {
      const auto picture = PictureOfSkill(skin_, skill);
      if (!picture || icons + Icon > below.Right()) continue;
      gui.Draw(picture, {icons, below.y + 1, Icon, Icon});
      icons += Icon + 2;
    }
    // The guild follows the icons, set off by 4 if there are some. With 40 or less left of the
    // line it is dropped: three icons in a line of 100 leave 52 and keep it, four leave 36 and
    // don't.
    const Rect rest{icons + (icons > below.x ? 4 : 0), below.y, below.Right() - icons,
                    below.height};
    if (rest.width > 40) DrawText(gui, rest, mate.Guild, small);
  }
  DrawText(gui, {end, at.y + 1, Level, 20}, ShortText("{}", mate.Level),
           {.Size = text_size::Note, .Ink = ink::Second, .At = Align::MiddleRight});
  // A negative distance is not shown, nor is the player's own. The field begins 24 further left
  // than the level but ends at the same edge, so that both numbers line up.
  if (!mate.Own && mate.Distance >= 0 && !mate.Lost)
    DrawText(gui, {end - 24, below.y, Level + 24, below.height},
             ShortText("{} m", static_cast<int>(std::lround(mate.Distance))),
             {.Size = text_size::Count, .Ink = ink::Second, .At = Align::MiddleRight});
  const Rect bars{at.Right() - Bars, at.y + 6, Bars - 6, 14};
  // This local lives to the end of the method, so the opacity covers both bars.
  const auto faint = gui.Opacity(mate.Lost ? 0.4f : 1);
  DrawBar(gui, bars, BarKind::Health, mate.Health);
  DrawBar(gui, {bars.x, bars.Bottom() + 3, bars.width, 9}, BarKind::Mana, mate.Mana);
}

void PartyWindow::DrawButtons(Gui& gui, Rect at, std::span<const PartyMate> mates) {
  const std::string label = InviteLabel();
  const auto chosen = std::ranges::find(mates, chosen_, &PartyMate::Number);
  const bool together = !mates.empty();
  // Without a matching window the lower row has three columns instead of four, and the others grow
  // wider.
  const bool matches = kit_.HasWindow<PartyMatchWindow>();
  const float columns = matches ? 4 : 3, low = at.y + Button + Gap;
  // Four columns in a width of 412 are (412 - 3 * 8) / 4 = 97 wide, and the last one ends exactly
  // at the right edge.
  const float wide = (at.width - (columns - 1) * Gap) / columns;
  const auto place = [&](float column) {
    return Rect{at.x + column * (wide + Gap), low, wide, Button};
  };
  const std::string_view word = skin_.Word("Invite");
  // With nobody faced the label is empty: the button then shows the bare word and is disabled.
  const bool invites =
      DrawButton(gui, skin_, "invite", {at.x, at.y, at.width, Button},
                 label.empty() ? word : std::string_view(ShortText("{}: {}", word, label)),
                 {.Main = row_.Strip, .Enabled = !label.empty()});
  // chosen_ may still name somebody who has left the party. The search then gives end(), which has
  // to be tested before `chosen` is dereferenced.
  const bool expels = DrawButton(
      gui, skin_, "expel", place(0), skin_.Word("Expel"),
      {.TextSize = text_size::Note, .Enabled = Leads() && chosen != mates.end() && !chosen->Own});
  const bool asks = DrawButton(gui, skin_, "settings", place(1), skin_.Word("Settings"),
                               {.TextSize = text_size::Note, .Enabled = MayChangeTerms()});
  const bool leaves = DrawButton(gui, skin_, "leave", place(2), skin_.Word("Leave"),
                                 {.TextSize = text_size::Note, .Enabled = together});
  if (matches && DrawButton(gui, skin_, "matching", place(3), skin_.Word("Matching"),
                            {.TextSize = text_size::Note}))
    kit_.Open<PartyMatchWindow>();
  // The callbacks run after the last use of `mates` and `chosen`, as each of them may change the
  // party.
  if (invites) Invite();
  if (expels) Expel(chosen_);
  if (asks) Settings();
  if (leaves) Leave();
}

}  // namespace hud
