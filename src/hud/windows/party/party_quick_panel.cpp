/*
 * Draws a narrow strip of party members at the left edge, with name, level, gauges and, if wanted,
 * the skills they are under. Draw fits the strip between the area above it and the joystick,
 * paints the rows in scaled units, then draws all gauges in screen pixels. The player's own entry
 * is skipped throughout, so a row number counts the others only. A tap goes through Press, which
 * turns that number back into a member.
 */
#include "hud/windows/party/party_quick_panel.h"

#include <algorithm>
#include <cmath>

#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/torn_paper.h"
#include "hud/panels/buffs/buff_icon_row.h"

namespace hud {

using engine::Rect;

namespace {

constexpr float Width = 150, Row = 32, Gap = 6, Left = 11, Side = 10;
constexpr engine::Color Friend = engine::Color::Rgb(0x9AFFD0);

}  // namespace

PartyQuickPanel::PartyQuickPanel(HudKit& kit)
    : HudWindow("PartyQuick", kit),
      name_(StyleOf({.Size = 13, .Ink = Friend, .Bold = true})),
      gone_(StyleOf({.Size = 13, .Ink = ink::Disabled, .Bold = true})),
      level_(StyleOf({.Size = 12, .Ink = ink::Second, .At = engine::Align::MiddleRight})) {}

void PartyQuickPanel::Members(MemberTable& table) {
  table.AddOperation("Press", [this](int index) { Press(static_cast<std::size_t>(index)); });
}

std::span<const PartyMate> PartyQuickPanel::Shown() const {
  return InParty() ? Mates() : std::span<const PartyMate>();
}

// The index goes down only at members who are not the player. With the player, A and B in the
// list, index 1 passes A and chooses B. One that is too high chooses nobody.
void PartyQuickPanel::Press(std::size_t index) {
  for (const PartyMate& mate : Shown())
    if (!mate.Own && index-- == 0) return Choose(mate.Number);
}

void PartyQuickPanel::Paint(engine::Gui& gui, Rect at, const PartyMate& mate) const {
  constexpr float Star = 10;
  if (mate.Chosen) {
    gui.Fill({at.x, at.y, at.width - Side + 2, at.height}, ink::ChosenRow);
    gui.Fill({at.x, at.y, 3, at.height}, ink::Saffron);
  }
  const float wide = at.width - Left - Side;
  // Of the 150 units, 129 lie between the margins. The level takes 30, leaving 99 for the name, or
  // 87 beside a leader's star.
  const Rect name{at.x + Left, at.y + 2, wide - 30 - (mate.Leads ? Star + 2 : 0), 16};
  const engine::GuiStyle& style = mate.Dead || mate.Lost ? gone_ : name_;
  if (gui.MeasureText(mate.Name, style).x <= name.width)
    gui.Text(name, mate.Name, style);
  else
    DrawText(gui, name, mate.Name,
             {.Size = 13, .Ink = style.Normal.Text, .Bold = true, .LeastSize = 10});
  if (mate.Leads)
    skin_.Draw(gui, "interface/ifcommon/com_pt_leader", {name.Right() + 1, at.y + 5, Star, Star});
  gui.Text({at.Right() - Side - 28, at.y + 2, 28, 16}, ShortText("{}", mate.Level), level_);
}

// On whole pixels they are sharp, and quickly drawn.
void PartyQuickPanel::PaintGauges(engine::Gui& gui, Rect all, std::span<const PartyMate> mates) {
  const auto pixels = gui.Pixels();
  // Finds the scale again from the screen width: 225 pixels for 150 units give 1.5, so each row is
  // 48 pixels high.
  const float unit = all.width / Width;
  float row = all.y;
  for (const PartyMate& mate : mates) {
    // The area is only as high as the rows drawn, so this also drops members beyond Most. The
    // extra pixel absorbs rounding.
    if (mate.Own || row + 1 > all.Bottom()) continue;
    const auto fill = [&](float top, float high, float share, engine::Color ink) {
      const float wide = (Width - Left - Side) * std::clamp(share, 0.0f, 1.0f);
      gui.Fill({std::round(all.x + Left * unit), std::round(row + top * unit),
                std::round(wide * unit), std::round(high * unit)},
               mate.Lost ? ink.WithAlpha(0.35f) : ink);
    };
    // The dark ground comes first and reaches one unit above and below the two bars, which also
    // leaves a line between them.
    fill(18, 11, 1, ink::Sunk);
    fill(19, 5, mate.Health, engine::Color::Rgb(0xD6452F));
    fill(25, 3, mate.Mana, engine::Color::Rgb(0x4E7BE0));
    row += Row * unit;
  }
}

// As many as stand beside the row: the others are in the window.
void PartyQuickPanel::PaintBuffs(engine::Gui& gui, Rect beside, const PartyMate& mate) const {
  constexpr float Icon = 17, Step = 19;
  constexpr int Fit = 6;
  float left = beside.Right() + 4;
  int shown = 0;
  for (const std::uint32_t skill : mate.Buffs) {
    const auto picture = shown < Fit ? PictureOfSkill(skin_, skill) : nullptr;
    // A skill without a picture takes neither a gap nor one of the six places.
    if (!picture) continue;
    gui.Draw(picture, {left, beside.Center().y - Icon / 2, Icon, Icon});
    left += Step;
    ++shown;
  }
}

// Where a whole party has no room above the thumb, all rows are a little smaller.
Rect PartyQuickPanel::Draw(engine::Gui& gui, const HudScreen& screen) {
  if (!IsOpen()) return {};
  const std::span<const PartyMate> mates = Shown();
  const Rect above = Above();
  if (mates.empty() || above.width <= 0) return {};
  const float unit = screen.WindowUnit();
  const auto others = static_cast<std::size_t>(
      std::ranges::count_if(mates, [](const PartyMate& mate) { return !mate.Own; }));
  if (others == 0) return {};
  const auto count = static_cast<float>(std::min(others, Most));
  const float top = above.Bottom() + Gap * unit;
  const float room = kit_.Layout.RectOf("joystick").Center().y - top;
  const float wanted = count * Row * unit;
  // With seven others at unit 1, 224 are wanted; if 168 are free, the rows shrink to 0.75. They
  // never go below 0.6, even if they then reach past the joystick's centre.
  const float scale = unit * std::clamp(room / wanted, 0.6f, 1.0f);
  const auto corner = gui.Move({screen.Safe.x, top});
  const auto units = gui.Scale(scale);
  const Rect all{0, 0, Width, count * Row};
  DrawTornPaper(gui, skin_, all, TornSide::Right);
  const bool buffs = gui.Repainting() && BuffsShown();
  // The count of others stands for no tap, as no row has that number.
  std::size_t row = 0, pressed = others;
  for (const PartyMate& mate : mates) {
    if (mate.Own || row >= Most) continue;
    const Rect at{0, static_cast<float>(row) * Row, Width, Row};
    if (gui.HitButton({"mate", row}, at)) pressed = row;
    if (gui.Repainting()) Paint(gui, at, mate);
    if (buffs && !mate.Lost) PaintBuffs(gui, at, mate);
    ++row;
  }
  // Must be asked while the move and scale above still hold.
  const Rect covered = gui.ToScreen(all);
  if (gui.Repainting()) PaintGauges(gui, covered, mates);
  // Waits until all is drawn, so the loops do not run over members that Choose might change.
  if (pressed < others) Press(pressed);
  return covered;
}

}  // namespace hud
