#include "hud/windows/party/party_quick_panel.h"

#include <algorithm>

#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/kit/torn_paper.h"
#include "hud/panels/buffs/buff_icon_row.h"

namespace hud {

using engine::Rect;
using TextEffect = engine::GuiStyle::TextEffect;

namespace {

constexpr float Width = 150, Height = 30, Gap = 3;
constexpr engine::Color Friend = engine::Color::Rgb(0x9AFFD0);

}  // namespace

void PartyQuickPanel::Members(MemberTable& table) {
  table.AddOperation("Press", [this](int index) { Press(static_cast<std::size_t>(index)); });
}

std::span<const PartyMate> PartyQuickPanel::Shown() const {
  return InParty() ? Mates() : std::span<const PartyMate>(sample_);
}

void PartyQuickPanel::Sample(std::string_view) {
  sample_ = {
      {.Number = 1, .Name = "Isolde", .Level = 33, .Health = 0.9f, .Mana = 0.7f},
      {.Number = 2, .Name = "Corvin", .Level = 35, .Health = 0.8f, .Mana = 0.3f, .Leads = true}};
  Open = true;
}

void PartyQuickPanel::Press(std::size_t index) {
  for (const PartyMate& mate : Shown())
    if (!mate.Own && index-- == 0) return Choose(mate.Number);
}

void PartyQuickPanel::Paint(engine::Gui& gui, Rect at, const PartyMate& mate) const {
  constexpr float Left = 11, Side = 8, Star = 10;
  DrawTornPaper(gui, skin_, at, TornSide::Right, mate.Chosen ? 0.96f : 0.84f);
  if (mate.Chosen) gui.Fill({at.x, at.y, 3, at.height}, ink::Saffron);
  const float wide = at.width - Left - Side;
  const Rect name{at.x + Left, at.y + 1, wide - 30 - (mate.Leads ? Star + 2 : 0), 16};
  DrawText(gui, name, mate.Name,
           {.Size = 13,
            .Ink = mate.Dead || mate.Lost ? ink::Disabled : Friend,
            .Bold = true,
            .LeastSize = 10,
            .Effect = TextEffect::Shadow});
  if (mate.Leads)
    skin_.Draw(gui, "interface/ifcommon/com_pt_leader", {name.Right() + 1, at.y + 4, Star, Star});
  DrawText(gui, {at.Right() - Side - 28, at.y + 1, 28, 16}, ShortText("{}", mate.Level),
           {.Size = 12, .Ink = ink::Second, .At = engine::Align::MiddleRight});
  const auto faint = gui.Opacity(mate.Lost ? 0.35f : 1);
  const auto bar = [&](float top, float high, float share, engine::Color ink) {
    const Rect whole{at.x + Left, at.y + top, wide, high};
    gui.Fill(whole, ink::Sunk);
    gui.Fill({whole.x, whole.y, whole.width * std::clamp(share, 0.0f, 1.0f), high}, ink);
  };
  bar(18, 4, mate.Health, engine::Color::Rgb(0xD6452F));
  bar(24, 3, mate.Mana, engine::Color::Rgb(0x4E7BE0));
}

// As many as stand beside the row: the others are in the window.
void PartyQuickPanel::PaintBuffs(engine::Gui& gui, Rect beside, const PartyMate& mate) const {
  constexpr float Icon = 17, Step = 19;
  constexpr int Fit = 6;
  float left = beside.Right() + 4;
  int shown = 0;
  for (const std::uint32_t skill : mate.Buffs) {
    const auto picture = shown < Fit ? PictureOfSkill(skin_, skill) : nullptr;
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
  const float top = above.Bottom() + 2 * Gap * unit;
  const float room = kit_.Layout.RectOf("joystick").Center().y - top;
  const float wanted = count * (Height + Gap) * unit;
  const float scale = unit * std::clamp(room / wanted, 0.6f, 1.0f);
  const auto corner = gui.Move({screen.Safe.x, top});
  const auto units = gui.Scale(scale);
  const Rect all{0, 0, Width, count * (Height + Gap) - Gap};
  const bool buffs = gui.Repainting() && BuffsShown();
  std::size_t row = 0, pressed = others;
  for (const PartyMate& mate : mates) {
    if (mate.Own || row >= Most) continue;
    const Rect at{0, static_cast<float>(row) * (Height + Gap), Width, Height};
    if (gui.HitButton({"mate", row}, at)) pressed = row;
    if (gui.Repainting()) Paint(gui, at, mate);
    if (buffs && !mate.Lost) PaintBuffs(gui, at, mate);
    ++row;
  }
  const Rect covered = gui.ToScreen(all);
  if (pressed < others) Press(pressed);
  return covered;
}

}  // namespace hud
