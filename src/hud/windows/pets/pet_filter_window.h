#pragma once

#include <string_view>

#include "hud/registry/framed_window.h"
#include "hud/windows/pets/pet_filter_rows.h"

namespace hud {

// What the pet that gathers may fetch, by kinds of things. A change counts at once.
class PetFilterWindow final : public FramedWindow {
 public:
  static constexpr int Kinds = PetFilterRows::Kinds;
  explicit PetFilterWindow(HudKit& kit) : FramedWindow("PetFilter", kit) {}

  engine::Callback<bool()> HasPet{*this, "HasPet"};
  engine::Callback<bool(int kind)> IsOn{*this, "IsOn"};
  engine::Callback<void(int kind, bool on)> Switch{*this, "Switch"};

  void Members(MemberTable& table) override;
  void OnOpened() override;

 protected:
  void DrawBody(engine::Gui& gui, engine::Vec2 size) override;

 private:
  PetFilterRows rows_;
};

}  // namespace hud
