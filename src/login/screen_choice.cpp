#include "login/screen_choice.h"

namespace login {

StartScreen ChooseScreen(const ScreenQuestion& now) {
  using enum net::SessionState;
  if (now.DataLoading) return StartScreen::GameLoading;
  // Without pictures the plain screens tell of the join, and offer a way back.
  if (now.WorldIsLoading && (now.HasPictures || now.WorldOpen)) return StartScreen::WorldLoading;
  if (now.WorldOpen) return StartScreen::None;
  if (!now.HasStage || now.ServerScreenWanted) return StartScreen::Plain;
  if (now.State == ImageCodeAsked) return StartScreen::ImageCode;
  if (now.State == CharacterSelection) return StartScreen::Characters;
  if (now.HasPreview && (now.State == Disconnected || now.State == Closed))
    return StartScreen::Characters;
  return net::LoginPanelStates.Has(now.State) ? StartScreen::Login : StartScreen::Plain;
}

}  // namespace login
