/*
 * Compares the revision on the stage with that of the flow on each tick, and swaps the characters
 * when the fade says that it is time. A new scene or a lost list forgets the shown revision, so
 * the next list is put up afresh.
 */
#include "login/characters/character_stage.h"

#include "login/characters/character_flow.h"
#include "login/login_backdrop.h"
#include "login/scene/login_scene.h"

namespace login {

// Needs a list: the source is read without a check.
void CharacterStage::Show(LoginScene& scene) {
  scene.ShowCharacterSelect(*characters_.CharacterListSource());
  TakeShown();
  if (Pick >= 0) scene.SelectCharacter(Pick);
}

void CharacterStage::TakeShown() {
  shown_ = characters_.ListRevision();
}

void CharacterStage::TickCharacterSelect(double frameTime) {
  LoginScene* scene = backdrop_.Scene();
  if (known_.Get() != scene) {
    known_ = scene;
    shown_.reset();
    fade_.Open();
  }
  if (!scene) return fade_.Stop();
  const auto source = characters_.CharacterListSource();
  bool prepared = true;
  if (!source) {
    if (shown_) {
      scene->LeaveCharacterSelect();
      scene->ShowLoginForm();
      fade_.Open();
    }
    shown_.reset();
  } else if (shown_ != characters_.ListRevision()) {
    // A new revision with the same characters is just noted, which spares the player a darkness.
    if (shown_ && scene->SameCharacterList(*source)) {
      TakeShown();
    } else {
      fade_.Begin();
      prepared = scene->PrepareCharacters(*source);
    }
  }
  if (fade_.Step(frameTime, !scene->IsBuilding(), prepared) && source) Show(*scene);
}

void CharacterStage::TickFade(double frameTime) {
  const LoginScene* scene = backdrop_.Scene();
  fade_.Step(frameTime, !scene || !scene->IsBuilding());
}

}  // namespace login
