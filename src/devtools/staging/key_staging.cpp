/*
 * Turns a text of timed keys into scripted input events, so that key commands can be tried from
 * the command line. ParseKeyScript reads and sorts the entries; once the world is entered,
 * PressKeys waits out the loading screen and feeds them one by one through PressScripted and Hold
 * into the engine's input script. What each key means at that moment goes to the log. With key
 * logging on, LogWindows runs beside it and reports the open windows and where the player stands.
 * Taking the scene back includes Release, which empties the input script.
 */
#include "devtools/staging/key_staging.h"

#include <algorithm>
#include <fmt/format.h>
#include <string>

#include "app/world/world_hud.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/routine.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "engine/log/app_log.h"
#include "engine/log/log.h"
#include "engine/platform/hex_numbers.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"
#include "login/world_loading.h"
#include "world/player/player_controller.h"

namespace devtools {

using engine::Key;

namespace {

// 0: there is no such key.
int CodeOf(std::string_view name) {
  constexpr std::pair<std::string_view, int> Named[] = {
      {"enter", Key::Return},  {"tab", Key::Tab},       {"space", Key::Space},
      {"escape", Key::Escape}, {"esc", Key::Escape},    {"delete", Key::Delete},
      {"del", Key::Delete},    {"insert", Key::Insert}, {"ins", Key::Insert},
      {"home", Key::Home},     {"end", Key::End},       {"pgup", Key::PageUp},
      {"pgdn", Key::PageDown}, {"up", Key::Up},         {"down", Key::Down},
      {"left", Key::Left},     {"right", Key::Right}};
  const std::string low = engine::ToLower(name);
  const char first = low.empty() ? ' ' : low.front();
  const bool plain = (first >= 'a' && first <= 'z') || (first >= '0' && first <= '9');
  // A single character is settled before the names and the F keys, so "f" is the letter, and only
  // longer names such as "f9" get as far as the function keys.
  if (low.size() == 1) return plain ? first : 0;
  const auto named = std::ranges::find(Named, low, &std::pair<std::string_view, int>::first);
  if (named != std::end(Named)) return named->second;
  int code = 0;
  if (low.starts_with("0x")) code = engine::ParseHex<std::uint16_t>(low).value_or(0);
  if (first == 'f') {
    const int number = engine::ParseInteger<int>(low.substr(1)).value_or(0);
    // "f12" gives F1 + 11; "f0", "f13" and "foo" give 0, and the entry is dropped.
    code = number >= 1 && number <= 12 ? Key::F1 + number - 1 : 0;
  }
  // Needed for the hex form, which can spell a number that no key has.
  return code > 0 && code < Key::Count ? code : 0;
}

void Hold(const Stage& stage, const ScriptedKey& key) {
  engine::Engine& engine = stage.App().OwnEngine();
  engine::InputScript& script = engine.Inputs().Script();
  const auto down = engine::ScriptMoment::Frame(engine.Time().Frame() + 1);
  // For w@2-4 the key goes up 2 seconds from now. Without a later end, as in a@1, both strokes
  // fall on the same frame, with the press added first.
  const auto up = key.To > key.From
                      ? engine::ScriptMoment::Time(engine.Time().Time() + key.To - key.From)
                      : down;
  using enum engine::InputEventKind;
  // Ctrl goes down before the key and up after it, so that it encloses the whole stroke.
  if (key.Key.Control) script.Add(down, {.Kind = KeyDown, .Code = Key::LeftControl});
  script.Add(down, {.Kind = KeyDown, .Code = key.Key.Code});
  script.Add(up, {.Kind = KeyUp, .Code = key.Key.Code});
  if (key.Key.Control) script.Add(up, {.Kind = KeyUp, .Code = Key::LeftControl});
}

// No more of them, and none is held for longer.
void Release(const Stage& stage, const std::vector<ScriptedKey>& keys) {
  engine::Engine& engine = stage.App().OwnEngine();
  const auto now = engine::ScriptMoment::Frame(engine.Time().Frame() + 1);
  // This also drops the releases that Hold has put in, so a key that is still down needs the new
  // one added below. Clearing after the loop would lose those as well.
  engine.Inputs().Script().Clear();
  for (const ScriptedKey& key : keys)
    if (engine.Inputs().IsHeld(key.Key.Code))
      engine.Inputs().Script().Add(now,
                                   {.Kind = engine::InputEventKind::KeyUp, .Code = key.Key.Code});
}

void PressScripted(const Stage& stage, const ScriptedKey& key) {
  const auto name = hud::NameOf(key.Key);
  const std::string when =
      fmt::format("FAKEKEYS {:.1f} s {} -> ", key.From, std::string_view(name));
  // With the keyboard in a text field the key is only logged and doesn't get to Hold, so the
  // script types nothing there.
  if (stage.App().OwnEngine().Interface().HasKeyboard())
    return engine::LogGame(when + "a text field has the keyboard: not a command");
  const auto action = stage.Hud().Keys.ActionOf(key.Key);
  engine::LogGame(when + (action ? std::string(std::string_view(hud::NameOf(*action)))
                                 : "(nothing here; arrows: held)"));
  // Held even when no action is bound to it, as the arrows work by being held.
  Hold(stage, key);
}

engine::Routine PressKeys(const Stage& stage, std::vector<ScriptedKey> keys) {
  // Behind the loading screen nobody would hear them.
  const auto& loading = stage.Get<login::WorldLoading>();
  co_await engine::Until([&loading] { return loading.LoadingScreenStart < 0; });
  engine::LogGame(fmt::format("FAKEKEYS {} keys from now", keys.size()));
  double now = 0;
  for (const ScriptedKey& key : keys) {
    // Waits for the gaps between the begins, not for a key's end: From 1, 2 and 5 wait 1, 1 and 3
    // seconds, and w@2-4 is still down when another key comes at 3. This relies on the keys being
    // sorted by From.
    if (key.From > now) co_await engine::Seconds(key.From - now);
    now = std::max(now, key.From);
    PressScripted(stage, key);
  }
}

// Once a second, as long as the script goes on.
engine::Routine LogWindows(const Stage& stage, double seconds) {
  // Both ends count: 7 seconds give eight lines, at 0 to 7.
  for (double passed = 0; passed <= seconds; ++passed) {
    std::string open;
    for (int action = 0; action < hud::KeyBindings::Actions; ++action)
      if (const auto name = hud::KeyBindings::WindowOf(action);
          !name.empty() && stage.Hud().IsWindowOpen(name))
        open += std::string(name) + " ";
    const world::PlayerController& player = stage.Player();
    engine::LogGame(fmt::format("FAKEKEYS windows open: {} body at {:.1f},{:.1f} heading {:.1f}",
                                open.empty() ? "none" : open, player.Position.x, player.Position.z,
                                player.Facing.Degrees));
    co_await engine::Seconds(1);
  }
}

}  // namespace

std::vector<ScriptedKey> ParseKeyScript(std::string_view text) {
  constexpr std::string_view Control = "Ctrl+";
  std::vector<ScriptedKey> keys;
  for (const std::string_view entry : engine::Split(text, ';')) {
    const auto parts = engine::Split(engine::Trim(entry), '@');
    if (parts.size() != 2) continue;
    const auto times = engine::Split(parts[1], '-');
    // A single time is both front and back, so From equals To; "1-2-3" fails the size check below.
    const auto from = engine::ParseNumber(times.front()), to = engine::ParseNumber(times.back());
    // The prefix must be spelled exactly so, while CodeOf ignores the case of the key's name.
    const bool control = parts[0].starts_with(Control);
    const int code = CodeOf(parts[0].substr(control ? Control.size() : 0));
    if (code != 0 && from && to && times.size() <= 2)
      keys.push_back({.Key = {code, control}, .From = *from, .To = *to});
  }
  // Stable, so that entries with the same begin are pressed in the order they were written.
  std::ranges::stable_sort(keys, {}, &ScriptedKey::From);
  return keys;
}

void AddKeyStaging(Stage& stage) {
  hud::HudValues& values = stage.Get<app::WorldHud>().Kit();
  stage.App().Switches.AddFlag("-keylog", values.LogsKeys);
  stage.Scene("-fakekeys", app::SwitchMoment::WorldEntered, [&](const Words& words) -> TakeBack {
    const std::vector<ScriptedKey> keys = ParseKeyScript(words.Value());
    if (keys.empty()) return {};
    // Both hold their own copy of the keys, since they are used after this function has returned.
    std::vector<TakeBack> typing{[&stage, keys] { Release(stage, keys); },
                                 stage.Run(PressKeys(stage, keys))};
    // The last key to begin need not be the last to end: w@2-9;F9@5 ends at 9. The maximum needs
    // at least one key, which the check above ensures.
    const double end = std::ranges::max(keys, {}, &ScriptedKey::To).To;
    if (values.LogsKeys) typing.push_back(stage.Run(LogWindows(stage, end + 1)));
    return AllOf(std::move(typing));
  });
}

}  // namespace devtools
