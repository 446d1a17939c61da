#pragma once

#include <cstdint>
#include <optional>

#include "engine/core/handle.h"
#include "login/characters/stage_fade.h"

namespace login {

class CharacterFlow;
class LoginBackdrop;
class LoginScene;

// Keeps the characters on the stage the same as those of the account, behind a short darkness.
class CharacterStage {
 public:
  CharacterStage(CharacterFlow& characters, LoginBackdrop& backdrop)
      : characters_(characters), backdrop_(backdrop) {}

  int Pick = -1;  // chosen by itself after each change

  void TickCharacterSelect(double frameTime);  // not while the world loads
  void TickFade(double frameTime);             // in its place while somebody else has the stage
  // Somebody else has put the list on the stage.
  void TakeShown();
  float Darkness() const { return fade_.Opacity(); }
  float ScreenDarkness() const { return fade_.ScreenOpacity(); }
  bool IsShown() const { return shown_.has_value(); }

 private:
  void Show(LoginScene& scene);

  CharacterFlow& characters_;
  LoginBackdrop& backdrop_;
  StageFade fade_;
  engine::Handle<LoginScene> known_;
  std::optional<std::uint64_t> shown_;  // revision of the list on the stage
};

}  // namespace login
