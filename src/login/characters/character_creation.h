#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "engine/core/event.h"
#include "hud/kit/message_box.h"
#include "login/characters/new_character.h"
#include "login/characters/stage_fade.h"
#include "net/records/characters.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}  // namespace net

namespace login {

class CharacterFlow;
class ErrorLine;
class LoginBackdrop;
class LoginScene;

// The way to a new character: to the idols, into the dark, to the choices and the server, and back.
// Owned by the app; main thread only.
class CharacterCreation {
 public:
  CharacterCreation(const gamedata::GameDataContext& data, CharacterFlow& characters,
                    LoginBackdrop& backdrop, ErrorLine& errors);

  enum class Stage : std::uint8_t {
    Closed,
    Idols,      // the camera goes there and waits for a tap
    Opening,    // it gets dark
    Open,       // the player chooses
    Closing,    // it gets dark again
    Returning,  // the camera comes back from the idols
  };
  Stage CreationStage() const { return stage_; }
  // Otherwise the characters have the screen.
  bool HasScreen() const { return stage_ != Stage::Closed && stage_ != Stage::Returning; }
  float Darkness() const { return fade_.Opacity(); }
  // The choices wait for the body that they are shown on.
  float ScreenDarkness() const { return HasScreen() ? Darkness() : fade_.ScreenOpacity(); }

  NewCharacter Choices;
  bool Zoomed = false;
  int Rotating = 0;  // -1, 0 or 1
  std::string MessageText;
  bool MessageIsError = false;
  bool NameConfirmed = false;  // the server would take it
  bool RequestOut = false;     // its answer is on the way

  bool PendingCreate = false;  // opens by itself, once
  bool TapsIdols = false;      // the same of the idols
  std::function<void(const char* event)> PlaySound;

  void OnSession(net::GameSession& session);
  void SetUpCharacterCreation();
  void TickCharacterCreation(double frameTime);
  void TapIdols();
  void UpdateCreationPreview();  // the looks have changed
  void ChangeName();             // what was known of the old one counts no more
  void CheckNewCharacterName();
  void ConfirmNewCharacter();
  void CancelCharacterCreation();

  hud::GameMessageBox& Questions() { return questions_; }

 private:
  void Reset();
  void ChangeStage(LoginScene& scene);  // in the dark
  void SetCreationMessage(std::string_view text, bool isError);
  bool ValidateCharacterName();
  void SendCreateCharacter();
  void Ask(net::CharacterOp request);
  void WaitForAnswer(double frameTime);
  void OnCharacterCreateResult(const net::CharacterAnswer& answer);
  void Take(const net::CharacterAnswer& answer, const std::string& why);
  void Close();

  const gamedata::GameDataContext& data_;
  CharacterFlow& characters_;
  LoginBackdrop& backdrop_;
  ErrorLine& errors_;
  net::GameSession* session_ = nullptr;
  engine::Subscription answers_;
  hud::GameMessageBox questions_;
  Stage stage_ = Stage::Closed;
  StageFade fade_;
  std::string askedName_;
  net::CharacterAction asked_{};
  double asks_ = 0;       // seconds
  int staleAnswers_ = 0;  // to what was asked before the player left, or gave it up
  // It may have been for something older: then the right one follows.
  struct Doubtful {
    net::CharacterAnswer Answer;
    std::string Why;   // it was refused
    double Since = 0;  // seconds
  };
  std::optional<Doubtful> doubtful_;
  bool lacksWeapon_ = false;  // the message says so
  bool made_ = false;         // and the list that shows it is on the way
  std::uint64_t listBefore_ = 0;
  double waited_ = 0;
};

}  // namespace login
