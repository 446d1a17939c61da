#pragma once

#include <string>

#include "hud/kit/masked_picture.h"
#include "hud/panels/hud_panel.h"
#include "net/records/items.h"

namespace hud {

// Uses the worn spirit, and says how much time it has left.
class SpiritButton final : public HudPanel {
 public:
  explicit SpiritButton(HudKit& kit) : HudPanel("Spirit", kit) {}

  engine::Callback<const net::InventoryItem*()> WornDevilSpirit{*this,
                                                                "WornDevilSpirit"};  // null: none
  // Of that one.
  engine::Callback<double()> SecondsLeft{*this, "SecondsLeft"};
  engine::Callback<std::uint32_t()> Skill{*this, "Skill"};  // 0: it has none to use
  engine::Callback<void(std::uint32_t skill)> UseSkill{*this, "UseSkill"};

  bool ShowsTip = false;

  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void ForgetCharacter() override { ShowsTip = false; }
  void Members(MemberTable& table) override { table.Add("ShowsTip", ShowsTip); }

 private:
  void DrawFace(engine::Gui& gui, engine::Rect at, const net::InventoryItem& spirit,
                std::uint32_t skill);
  void DrawRemainingTimeTip(engine::Gui& gui, const HudScreen& screen, engine::Rect beside,
                            const net::InventoryItem& spirit, double seconds);

  MaskedPicture round_;
  double tipUntil_ = -1;  // real time
};

// "1d 1h", "1:02" hours, "1m 05s".
std::string ShortRemainingTime(double seconds);
// With words for its units: "1 d 2 h 3 m", "0 h 5 m 30 s".
std::string LongRemainingTime(double seconds, const SkinPainter& skin);

}  // namespace hud
