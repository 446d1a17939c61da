/*
 * Lays out buff icons in rows of five, with the time left beneath each, and answers touches on
 * them. Draw looks up a picture for each buff, lets Hear deal with taps and hovering on any event,
 * and paints only at a repaint. A tap either goes to Opens or brings up a tooltip whose buttons
 * depend on which callbacks are filled and on what the buff carries.
 */
#include "hud/panels/buffs/buff_icon_row.h"

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"
#include "hud/windows/tooltip/tooltip_window.h"

namespace hud {

namespace {

// As narrow as an icon: seconds only when they are of interest.
ShortText TimeBelow(double left) {
  constexpr double Minute = 60, Hour = 60 * Minute;
  // From ten minutes to below 48 hours one rounded-down unit is enough: 1800 seconds read "30 m",
  // 5400 read "1 h". Outside that range CountdownText decides.
  if (left < 10 * Minute || left >= 48 * Hour) return CountdownText(left);
  const bool hours = left >= Hour;
  return ShortText("{} {}", static_cast<int>(left / (hours ? Hour : Minute)), hours ? "h" : "m");
}

}  // namespace

engine::Handle<engine::Texture> PictureOfSkill(const SkinPainter& skin, std::uint32_t skillId) {
  const gamedata::SkillRow* skill = skin.Data().Data().SkillById(skillId);
  if (!skill || skill->IconPath.empty()) return {};
  return skin.Data().Textures().InterfaceTexture(skill->IconPath);
}

engine::Handle<engine::Texture> BuffIconRow::PictureOf(const BuffIcon& buff) const {
  // The order matters: a state goes before a thing, a thing before a skill, and only the first
  // that is set is looked up.
  if (buff.State)
    return kit_.Skin().Picture(ShortText("icon/stateodd/s_{}_icon", buff.State->Name));
  if (buff.RefId != 0) return kit_.Skin().Data().Textures().ItemIcon(buff.RefId);
  return PictureOfSkill(kit_.Skin(), buff.SkillId);
}

void BuffIconRow::Hear(engine::Gui& gui, engine::GuiId id, engine::Rect at,
                       const BuffIcon& buff) const {
  // One that has ended is only fading out, so it takes no more taps and shows no tip.
  if (buff.EndedAt >= 0) return;
  if (gui.HitButton(id, at)) {
    if (Opens && Opens(buff)) return;
    std::vector<TooltipWindow::Button> buttons;
    // The buttons hold copies of the callback and the buff, as they may be pressed after the
    // caller's span is gone. A Token of 0 gets no button for cancelling.
    if (Cancel && buff.Token != 0)
      buttons.push_back({.Text = std::string(kit_.Skin().TextOr("UIIT_STT_CANCEL", "Cancel")),
                         .Act = [cancel = Cancel, buff] { cancel(buff); }});
    if (Details && buff.RefId != 0)
      buttons.push_back({.Text = std::string(kit_.Skin().Word("Details")),
                         .Act = [details = Details, buff] { details(buff); }});
    if (PassOn.May && PassOn.May(buff))
      buttons.push_back({.Text = std::string(kit_.Skin().Word("Pass on")), .Act = PassOn.Act});
    return kit_.Tooltip->Show(gui, at, TipLines(buff), std::move(buttons));
  }
  if (!gui.Repainting() || !gui.IsHovered(id) || gui.HoldOf(id).Pressed) return;
  if (kit_.Tooltip->Rests(gui, at)) kit_.Tooltip->Fill(TipLines(buff));
}

float BuffIconRow::Draw(engine::Gui& gui, engine::Vec2 at, std::span<const BuffIcon> buffs) const {
  constexpr int InRow = 5;
  constexpr float Icon = 26, Width = 30, Height = 39;
  int shown = 0;
  for (const BuffIcon& buff : buffs) {
    const auto picture = PictureOf(buff);
    // One without a picture uses up no place, so the others close ranks without a gap.
    if (!picture) continue;
    const engine::Vec2 corner = at + engine::Vec2(Width * static_cast<float>(shown % InRow),
                                                  Height * static_cast<float>(shown / InRow));
    Hear(gui, {"buff", static_cast<std::uint64_t>(shown)}, {corner.x, corner.y, Width, Icon}, buff);
    ++shown;
    if (!gui.Repainting()) continue;
    const double ended = buff.EndedAt >= 0 ? (gui.RealTime() - buff.EndedAt) / Fades : 0;
    // Fading starts at 0.6, not 1, so the end is seen at once: after 1 of the 5 seconds alpha is
    // 0.48, after 5 it is 0.
    const auto alpha = static_cast<float>(ended > 0 ? std::max(0.0, 0.6 * (1 - ended)) : 1);
    gui.Draw(picture, {corner.x + (Width - Icon) / 2, corner.y, Icon, Icon},
             {.Color = {1, 1, 1, alpha}});
    const double left = buff.Until - gui.RealTime();
    if (buff.EndedAt < 0 && buff.Until > 0 && left > 0)
      DrawText(gui, {corner.x - 4, corner.y + Icon, Width + 8, 11}, TimeBelow(left),
               {.Size = 9.4f,
                .At = engine::Align::MiddleCenter,
                .Bold = true,
                .Effect = engine::GuiStyle::TextEffect::Outline});
  }
  // Rounds up to whole rows: 6 icons make 10 / 5 = 2 rows, 78 high; none make 4 / 5 = 0.
  return Height * static_cast<float>((shown + InRow - 1) / InRow);
}

}  // namespace hud
