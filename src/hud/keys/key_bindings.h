#pragma once

#include <array>
#include <optional>
#include <string>
#include <string_view>

#include "hud/kit/short_text.h"

namespace engine {
class Input;
}

namespace hud {

// A key with what is held beside it; `Code` as in input/keys.h, 0: none.
struct KeyStroke {
  int Code = 0;
  bool Control = false, Alt = false;
  friend bool operator==(const KeyStroke&, const KeyStroke&) = default;
};
ShortText NameOf(const KeyStroke& key);  // "Ctrl+F5"; empty for none
bool IsHeld(const engine::Input& input, const KeyStroke& key);

// What a key does. Those up to 32 are the player's to bind; all others have fixed keys.
struct KeyAction {
  enum Codes : int {
    Berserk = 8,
    DropNames = 10,  // while it is held
    SitOrStand = 12,
    PetGathers = 13,
    PetRide = 15,
    PetSendAway = 16,
    PetFollow = 17,
    PetAttack = 18,
    PetMode = 19,
    WhisperReply = 20,
    NextPet = 22,
    EnemyPlayer = 25,
    LatestTarget = 26,
    AssistTarget = 27,
    FaceTarget = 28,
    HideObjects = 29,  // while it is held
    HideAllies = 31,
    HideEnemies = 32,
    SelectSelf = 101,
    SelectMember = 102,  // of the party, by the argument
    CameraMode = 104,    // the next one
    ItemMall = 105,
    Interface = 106,  // hides and shows all of it
    ChatInput = 110,
    QuickSlot = 1000,  // at the place of the argument
  };
  int Code = 0, Argument = 0;
  friend bool operator==(const KeyAction&, const KeyAction&) = default;
};

ShortText NameOf(const KeyAction& action);  // "102 3": its numbers

// What the keys of a keyboard do, by the numbers of the actions. Plain values.
class KeyBindings {
 public:
  static constexpr int Actions = 33;
  static std::string_view TextKeyOf(int action);  // of the text that names it
  static std::string_view WindowOf(int action);   // which it opens and closes; empty: none

  KeyBindings();  // the usual ones

  const KeyStroke& KeyOf(int action) const { return keys_[static_cast<std::size_t>(action)]; }
  // Whatever had that key before has none then.
  void Bind(int action, const KeyStroke& key);
  std::optional<KeyAction> ActionOf(const KeyStroke& key) const;

  std::string Text() const;  // as it is stored
  static KeyBindings FromText(
      std::string_view text);  // what is missing or wrong keeps its usual key
  friend bool operator==(const KeyBindings&, const KeyBindings&) = default;

 private:
  std::array<KeyStroke, Actions> keys_;
};

}  // namespace hud
