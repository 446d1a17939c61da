#pragma once

#include <cstdint>
#include <optional>

#include "login/characters/stage_fade.h"

namespace login {

class CharacterFlow;
class LoginBackdrop;

// Keeps the characters on the stage the same as those of the account, behind a short darkness.
class CharacterStage {
 public:
  CharacterStage(CharacterFlow& characters, LoginBackdrop& backdrop)
      : characters_(characters), backdrop_(backdrop) {}

  int Pick = -1;  // chosen by itself after each change

  void TickCharacterSelect(double frameTime);  // not while the world loads
  float Darkness() const { return fade_.Opacity(); }
  bool IsShown() const { return shown_.has_value(); }

 private:
  void Show();

  CharacterFlow& characters_;
  LoginBackdrop& backdrop_;
  StageFade fade_;
  std::optional<std::uint64_t> shown_;  // revision of the list on the stage
};

}  // namespace login
