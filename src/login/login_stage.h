#pragma once

#include <span>
#include <string>

#include "engine/gui/gui.h"
#include "net/records/characters.h"

namespace login {

// What stands behind the start screens: a flight over the vale, then the account's characters. The
// screens choose through it and draw their panels over it. Points are screen pixels from the upper
// left corner.
class LoginStage {
 public:
  virtual ~LoginStage() = default;
  // For the log: "12 camera keys, 340 objects".
  virtual std::string Describe() const = 0;

  // The login form waits for the end of the flight, unless the player can't.
  virtual bool FormShown() const = 0;
  virtual void ShowLoginForm() = 0;

  virtual void ShowCharacterSelect(std::span<const net::CharacterEntry> characters) = 0;
  virtual void LeaveCharacterSelect() = 0;
  // How long the screen stays dark while new characters come.
  virtual double HoldTime() const { return 0; }
  virtual std::span<const net::CharacterEntry> Characters() const = 0;
  virtual int Selected() const = 0;  // -1: none
  virtual void SelectCharacter(int index) = 0;
  virtual int CharacterAt(engine::Vec2 point) const = 0;  // -1: none

  // Before the panels, which leave `free` to the characters. A stage that cameras draw does
  // nothing here.
  virtual void DrawBehind(engine::Gui& gui, engine::Rect free) = 0;
};

}  // namespace login
