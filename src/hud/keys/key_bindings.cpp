/*
 * Translates key strokes into actions and keeps the player's own choice of keys as text. `Rows`
 * holds the usual keys, and a row's index is the number of its action, in `keys_` and in the
 * stored text alike. `ActionOf` looks through the bound keys first and turns to `FixedActionOf`
 * only when none matches, so a player's binding beats a fixed key. `Text` and `FromText` are a
 * pair: both rely on the order of the rows and on the bits that `Pack` sets.
 */
#include "hud/keys/key_bindings.h"

#include <algorithm>

#include "engine/input/held_keys.h"
#include "engine/input/keys.h"
#include "engine/platform/numbers.h"

namespace hud {
namespace {

using engine::Key;

// `Text` is the key of the words that name the action; `Window` stays empty for actions that open
// none.
struct Row {
  std::string_view Text;
  KeyStroke Usual;
  std::string_view Window;
};
// The order must match `KeyAction::Codes`: row 8 is `Berserk` with Tab, row 32 `HideEnemies` with
// Alt+B. A row put in the middle would shift the later codes and the keys that players have
// stored. Empty braces mean no usual key.
constexpr std::array<Row, KeyBindings::Actions> Rows{{
    {"UIIT_STT_CHARACTER", {'c'}, "Character"},
    {"UIIT_STT_INVENTORY", {'i'}, "Inventory"},
    {"UIIT_STT_SKILL", {'s'}, "Skills"},
    {"UIIT_STT_ACTION", {'a'}, "Action"},
    {"UIIT_STT_PARTY", {'p'}, "Party"},
    {"UIIT_STT_QUEST", {'q'}, "Quest"},
    {"UIIT_STT_COMMUNITY", {'u'}, "Community"},
    {"UIIT_STT_WORLDMAP", {'m'}, "WorldMap"},
    {"UIIT_STT_HWANMODE", {Key::Tab}},
    {"UIIT_STT_HELP", {'h'}, "GameGuide"},
    {"UIIT_STT_VIEW_DROPPED_ITEM", {'v'}},
    {"UIIT_STT_MOUSE_RIGHT_BUTTON", {}},
    {"UIIT_STT_TOGGLE_CONTENTS_MENU_SITDOWNSTAND", {'z'}},
    {"UIIT_STT_TOGGLE_CONTENTS_MENU_AUTOGET", {'g'}},
    {"UIIT_STT_OPTION_COS_INFO", {'k'}, "Pet"},
    {"UIIT_STT_OPTION_COS_RIDE", {'r'}},
    {"UIIT_STT_OPTION_COS_SUMMONCANCEL", {}},
    {"UIIT_STT_OPTION_COS_FOLLOW", {'f', true}},
    {"UIIT_STT_OPTION_COS_ATTACK", {'a', true}},
    {"UIIT_STT_OPTION_COS_AI", {}},
    {"UIIT_CTL_REPLY_TT", {'r', true}},
    {"UIIT_PAG_MACROPOTION_TITLE", {'o'}, "AutoPotion"},
    {"UIIT_STT_OPTION_COS", {'k', true}},
    {"UIIT_CTL_PARTYMATCH_MAINBUTTEN", {'p', true}, "PartyMatch"},
    {"UIIT_CTL_ALCHEMYBOX", {'y'}, "Alchemy"},
    {"UIIT_STT_ENEMYUSER_SELECT_KEY", {'e'}},
    {"UIIT_STT_LATEST_TARGET", {'l'}},
    {"UIIT_STT_ASSIST_TARGET", {'t'}},
    {"UIIT_STT_FACE_TARGET", {'f'}},
    {"UIIT_STT_USER_MOSTER_BLIND", {'b'}},
    {"UIIT_CTL_TC_TRAININGCAMP", {'j'}, "Academy"},
    {"UIIT_STT_BLIND_ALLY", {'b', true}},
    {"UIIT_STT_BLIND_ENEMY", {'b', false, true}},
}};

// Digits press the skills that show, with Alt against whoever is selected, and with Ctrl the
// draughts; F1 to F8 choose oneself and the party.
std::optional<KeyAction> FixedActionOf(const KeyStroke& key) {
  // Places 0 to 3 are the draughts and 4 to 11 the skills: Ctrl+2 gives place 1, plain 2 gives
  // place 5.
  constexpr int Draughts = 4, Skills = 8;
  if (key.Alt && key.Control) return std::nullopt;
  // Alt+2 gives place 5 as well; the action doesn't tell that Alt was held. Ctrl+5 has digit 4,
  // fails the limit of 4 and ends at the next check.
  if (const int digit = key.Code - '1'; digit >= 0 && digit < (key.Control ? Draughts : Skills))
    return KeyAction{KeyAction::QuickSlot, key.Control ? digit : Draughts + digit};
  if (key.Control || key.Alt) return std::nullopt;
  if (key.Code == Key::Return || key.Code == Key::KeypadEnter)
    return KeyAction{KeyAction::ChatInput};
  // Keeps lower codes out of the switch, where their number would be below 1 and pass as a party
  // member.
  if (key.Code < Key::F1) return std::nullopt;
  switch (const int number = key.Code - Key::F1 + 1) {
    case 1:
      return KeyAction{KeyAction::SelectSelf};
    case 9:
      return KeyAction{KeyAction::CameraMode};
    case 10:
      return KeyAction{KeyAction::ItemMall};
    case 12:
      return KeyAction{KeyAction::Interface};
    // F2 to F8 give members 0 to 6. F11 and whatever lies beyond F12 do nothing.
    default:
      if (number > 8) return std::nullopt;
      return KeyAction{KeyAction::SelectMember, number - 2};
  }
}

// Above the 16 bits that `FromText` reads as the code, so the three never overlap: Ctrl+A is 97 +
// 65536 = 65633.
constexpr int Control = 1 << 16, Alt = 1 << 17;

int Pack(const KeyStroke& key) {
  return key.Code | (key.Control ? Control : 0) | (key.Alt ? Alt : 0);
}

}  // namespace

// The held modifiers must match exactly: a stroke of plain A doesn't count as held while Ctrl is
// down.
bool IsHeld(const engine::Input& input, const KeyStroke& key) {
  const bool control = input.IsHeld(Key::LeftControl) || input.IsHeld(Key::RightControl);
  const bool alt = engine::HoldsAlt(input);
  return key.Code != 0 && input.IsHeld(key.Code) && control == key.Control && alt == key.Alt;
}

ShortText NameOf(const KeyStroke& key) {
  constexpr std::pair<int, std::string_view> Named[] = {
      {Key::Tab, "Tab"},       {Key::Return, "Enter"},
      {Key::Space, "Space"},   {Key::Delete, "Delete"},
      {Key::Up, "Up"},         {Key::Down, "Down"},
      {Key::Left, "Left"},     {Key::Right, "Right"},
      {Key::Insert, "Insert"}, {Key::Home, "Home"},
      {Key::End, "End"},       {Key::PageUp, "Page up"},
      {Key::Print, "Print"},   {Key::PageDown, "Page down"}};
  if (key.Code == 0) return ShortText("");
  const char* const control = key.Control ? "Ctrl+" : "";
  const char* const alt = key.Alt ? "Alt+" : "";
  if (key.Code >= Key::F1 && key.Code < Key::F1 + 12)
    return ShortText("{}{}F{}", control, alt, key.Code - Key::F1 + 1);
  if (key.Code >= Key::Keypad0 && key.Code < Key::Keypad0 + 10)
    return ShortText("{}{}Num {}", control, alt, key.Code - Key::Keypad0);
  const auto named = std::ranges::find(Named, key.Code, &std::pair<int, std::string_view>::first);
  if (named != std::end(Named)) return ShortText("{}{}{}", control, alt, named->second);
  // Letters are bound by their small codes but shown as capitals: 97 becomes 65, "A". Codes
  // without any name show as numbers.
  if (key.Code > ' ' && key.Code < 127) {
    const bool small = key.Code >= 'a' && key.Code <= 'z';
    return ShortText("{}{}{}", control, alt, static_cast<char>(small ? key.Code - 32 : key.Code));
  }
  return ShortText("{}{}{}", control, alt, key.Code);
}

ShortText NameOf(const KeyAction& action) {
  return action.Argument == 0 ? ShortText("{}", action.Code)
                              : ShortText("{} {}", action.Code, action.Argument);
}

// Takes 0 to 32 only; the fixed actions, from 101 up, have no row.
std::string_view KeyBindings::TextKeyOf(int action) {
  return Rows[static_cast<std::size_t>(action)].Text;
}

std::string_view KeyBindings::WindowOf(int action) {
  return action < Actions ? Rows[static_cast<std::size_t>(action)].Window : "";
}

KeyBindings::KeyBindings() {
  std::ranges::transform(Rows, keys_.begin(), &Row::Usual);
}

// The old owner is cleared before the new one is set; the other way round the new binding would be
// wiped too. Code 0 just unbinds this action.
void KeyBindings::Bind(int action, const KeyStroke& key) {
  if (key.Code != 0) std::ranges::replace(keys_, key, KeyStroke{});
  keys_[static_cast<std::size_t>(action)] = key;
}

std::optional<KeyAction> KeyBindings::ActionOf(const KeyStroke& key) const {
  // Unbound actions hold an empty stroke, so without this check no key at all would match the
  // first of them, 11 in the usual set.
  if (key.Code == 0) return std::nullopt;
  const auto found = std::ranges::find(keys_, key);
  if (found == keys_.end()) return FixedActionOf(key);
  return KeyAction{static_cast<int>(found - keys_.begin())};
}

// One number for each action, 0 where there is no key; the usual set begins "99,105,115,97".
std::string KeyBindings::Text() const {
  std::string text;
  for (const KeyStroke& key : keys_) {
    if (!text.empty()) text += ',';
    text += std::to_string(Pack(key));
  }
  return text;
}

KeyBindings KeyBindings::FromText(std::string_view text) {
  KeyBindings made;
  for (KeyStroke& key : made.keys_) {
    // Without a further comma the rest of the text is the last field.
    const std::size_t comma = std::min(text.find(','), text.size());
    const auto packed = engine::ParseInteger<int>(text.substr(0, comma));
    // A 0 is valid and leaves the action without a key, whereas a refused number leaves the usual
    // one.
    if (packed && *packed >= 0 && (*packed & 0xFFFF) < Key::Count)
      key = {*packed & 0xFFFF, (*packed & Control) != 0, (*packed & Alt) != 0};
    // The limit matters after the last field, where one step past the comma would leave the text.
    text.remove_prefix(std::min(comma + 1, text.size()));
  }
  return made;
}

}  // namespace hud
