#pragma once

#include <vector>

#include "hud/kit/level_text.h"
#include "hud/kit/masked_picture.h"
#include "hud/panels/buffs/buff_icon_row.h"
#include "hud/panels/hud_panel.h"
#include "hud/panels/pets/pet_entry.h"

namespace hud {

// The pet that fights, below the own character's frame: how it fares, and whether it is hungry. A
// tap opens what it is under and what it can be told.
class PetFrame final : public HudPanel {
 public:
  explicit PetFrame(HudKit& kit) : HudPanel("PetFrame", kit), Icons(*this, kit) {}

  engine::Callback<const PetEntryView*()> Pet{*this, "Pet"};  // null: none is out
  engine::Callback<void(PetCommand)> Command{*this, "Command"};
  engine::Callback<bool()> Covered{*this, "Covered"};  // something else hangs there now

  std::vector<BuffIcon> Buffs;  // written by whoever knows
  BuffIconRow Icons;
  bool Details = false;
  void OpenPetDetails() { Details = true; }

  // `at`: of the own character's frame.
  engine::Rect Draw(engine::Gui& gui, const HudScreen& screen, engine::Rect at) override;
  void Members(MemberTable& table) override { table.Add("Details", Details); }
  void ForgetCharacter() override { Details = false; }

 private:
  void Paint(engine::Gui& gui, const PetEntryView& pet);

  MaskedPicture icon_;
  LevelText level_;
};

}  // namespace hud
