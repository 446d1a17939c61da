#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <vector>

#include "hud/kit/message_box.h"
#include "login/characters/double_tap.h"
#include "net/records/characters.h"

namespace gamedata {
class GameDataContext;
}
namespace net {
class GameSession;
}

namespace login {

class AccountLists;
class ErrorLine;
class LoginBackdrop;
class LoginFlow;

// What the player does with the characters of the account: choose, start, delete, restore, leave.
// Owned by the app; main thread only.
class CharacterFlow {
 public:
  CharacterFlow(const gamedata::GameDataContext& data, const AccountLists& lists, LoginFlow& login,
                LoginBackdrop& backdrop, ErrorLine& errors);

  std::optional<net::CharacterEntry> ChosenCharacter;  // who was started last
  std::vector<net::CharacterEntry> PreviewCharacters;  // shown while no server is there

  void OnSession(net::GameSession& session) { session_ = &session; }

  // None outside of the character selection.
  std::optional<std::span<const net::CharacterEntry>> CharacterListSource() const;
  const net::CharacterEntry* SelectedCharacter() const;
  bool JoinPending() const;
  bool InPreview() const;  // `PreviewCharacters` are shown
  std::uint32_t MinutesLeft(const net::CharacterEntry& character) const;
  // Tells one list from the next.
  std::uint64_t ListRevision() const;

  void Start(const net::CharacterEntry& character);
  void StartSelectedCharacter();
  void CancelCharacterSelect();  // first lets go of the chosen one, then logs out
  void ConfirmCharacterDelete();
  void ConfirmCharacterRestore();
  void TapCharacter(int index, double now);  // now in ms; -1: beside them all

  hud::GameMessageBox& Questions() { return questions_; }

 private:
  net::CharacterEntry* FindPreview(const std::string& name);
  bool WarnCharacterDelete(const net::CharacterEntry& character);
  void Delete(const std::string& name);
  void Restore(const std::string& name);
  void Ask(std::string_view text, std::string_view button, std::string_view buttonOtherwise,
           const std::string& name, std::function<void()> act);

  const gamedata::GameDataContext& data_;
  const AccountLists& lists_;
  LoginFlow& login_;
  LoginBackdrop& backdrop_;
  ErrorLine& errors_;
  net::GameSession* session_ = nullptr;
  hud::GameMessageBox questions_;
  TapTracker taps_;
  std::uint32_t previewRevision_ = 0;
};

}  // namespace login
