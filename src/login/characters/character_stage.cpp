#include "login/characters/character_stage.h"

#include <algorithm>

#include "login/characters/character_flow.h"
#include "login/login_backdrop.h"

namespace login {
namespace {

// Whether the stage would look the same.
bool SameCharacterList(std::span<const net::CharacterEntry> a,
                       std::span<const net::CharacterEntry> b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](const net::CharacterEntry& x, const net::CharacterEntry& y) {
                      return x.Name == y.Name && x.ModelId == y.ModelId && x.Scale == y.Scale &&
                             x.Deleting == y.Deleting && x.Worn == y.Worn && x.Avatar == y.Avatar;
                    });
}

}  // namespace

void CharacterStage::Show() {
  LoginStage& stage = *backdrop_.Stage();
  const auto source = characters_.CharacterListSource();
  stage.ShowCharacterSelect(source ? *source : std::span<const net::CharacterEntry>());
  shown_ = characters_.ListRevision();
  if (Pick >= 0) stage.SelectCharacter(Pick);
}

void CharacterStage::TickCharacterSelect(double frameTime) {
  LoginStage* stage = backdrop_.Stage();
  if (!stage) {
    shown_.reset();
    fade_.Stop();
    return;
  }
  const auto source = characters_.CharacterListSource();
  if (!source) {
    if (shown_) {
      stage->LeaveCharacterSelect();
      stage->ShowLoginForm();
    }
    shown_.reset();
    fade_.Stop();
    return;
  }
  if (shown_ != characters_.ListRevision()) {
    if (shown_ && SameCharacterList(*source, stage->Characters()))
      Show();
    else if (!fade_.Running())
      fade_.Begin(stage->HoldTime());
  }
  if (fade_.Step(frameTime)) Show();
}

}  // namespace login
