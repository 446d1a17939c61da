/*
 * Declares the login stage that needs no 3D world: it keeps its own copy of the characters, and
 * drawing it also records where they can be tapped.
 */
#pragma once

#include <vector>

#include "hud/kit/skin_painter.h"
#include "login/login_stage.h"

namespace login {

// The stage without a world: the vale as a picture, and a card for each character.
class FlatStage : public LoginStage {
 public:
  // The skin is kept by reference and must outlive the stage.
  explicit FlatStage(const hud::SkinPainter& skin) : skin_(skin) {}

  std::string Describe() const override { return "a picture"; }
  bool FormShown() const override { return true; }
  void ShowLoginForm() override {}
  void ShowCharacterSelect(std::span<const net::CharacterEntry> characters) override;
  void LeaveCharacterSelect() override;
  std::span<const net::CharacterEntry> Characters() const override { return characters_; }
  int Selected() const override { return selected_; }
  // Stored unchecked; -1 means nobody, and other values should be an index into `characters_`.
  void SelectCharacter(int index) override { selected_ = index; }
  int CharacterAt(engine::Vec2 point) const override;
  void DrawBehind(engine::Gui& gui, engine::Rect free) override;

 private:
  void DrawCard(engine::Gui& gui, engine::Rect at, std::size_t index) const;

  const hud::SkinPainter& skin_;
  bool selecting_ = false;
  int selected_ = -1;
  std::vector<net::CharacterEntry> characters_;
  // In the order of `characters_`; empty until the first repaint with characters.
  std::vector<engine::Rect> cards_;  // on the screen
};

}  // namespace login
