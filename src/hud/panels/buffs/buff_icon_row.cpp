#include "hud/panels/buffs/buff_icon_row.h"

#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/skill_row.h"
#include "hud/kit/short_text.h"
#include "hud/kit/texts.h"

namespace hud {

engine::Handle<engine::Texture> BuffIconRow::PictureOf(const BuffIcon& buff) const {
  if (!buff.State.empty())
    return skin_.Picture(ShortText("icon/etc/stateodd/s_{}_icon", buff.State));
  const gamedata::ReferenceData* data = skin_.Data().Data();
  const gamedata::SkillRow* skill = data ? data->SkillById(buff.SkillId) : nullptr;
  if (!skill || skill->IconPath.empty()) return {};
  return skin_.Data().Textures().InterfaceTexture(skill->IconPath);
}

float BuffIconRow::Draw(engine::Gui& gui, engine::Vec2 at, std::span<const BuffIcon> buffs) const {
  constexpr int InRow = 5;
  constexpr float Icon = 26, Width = 30, Height = 39;
  int shown = 0;
  for (const BuffIcon& buff : buffs) {
    const auto picture = PictureOf(buff);
    if (!picture) continue;
    const engine::Vec2 corner = at + engine::Vec2(Width * static_cast<float>(shown % InRow),
                                                  Height * static_cast<float>(shown / InRow));
    ++shown;
    if (!gui.Repainting()) continue;
    gui.Draw(picture, {corner.x + (Width - Icon) / 2, corner.y, Icon, Icon});
    const double left = buff.Until - gui.RealTime();
    if (buff.Until > 0 && left > 0)
      DrawText(gui, {corner.x - 4, corner.y + Icon, Width + 8, 11}, CountdownText(left),
               {.Size = 9.4f,
                .At = engine::Align::MiddleCenter,
                .Bold = true,
                .Effect = engine::GuiStyle::TextEffect::Outline});
  }
  return Height * static_cast<float>((shown + InRow - 1) / InRow);
}

}  // namespace hud
