#pragma once

#include <cstdint>
#include <functional>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/log/few_failures.h"
#include "hud/registry/hud_draw_log.h"
#include "hud/registry/hud_window.h"
#include "hud/registry/part_field.h"
#include "hud/registry/window_rows.h"

namespace hud {

// All windows by their names, and their order from back to front. Part of the `GameHud`, whose
// fields bind themselves here; main thread only.
class HudWindowRegistry {
 public:
  explicit HudWindowRegistry(HudDrawLog& log);

  // Under its name, which must have a row. Several windows may share one. It lives for as long as
  // the HUD is drawn, or is unbound.
  void Bind(HudWindow& window);
  void Unbind(HudWindow& window);

  // By names from anywhere, in any case. False: no such name, or nobody has made the window.
  bool OpenWindow(std::string_view name);
  bool IsWindowOpen(std::string_view name) const;
  HudWindow* Find(std::string_view name) const;
  std::vector<std::string_view> Missing() const;  // names without a window

  // On every event, from back to front; each window alone: one that throws stops no other.
  void Draw(engine::Gui& gui, const HudScreen& screen, std::int64_t frame);
  // Each window hears whether it was opened or closed. `Draw` begins with it; while nothing is
  // drawn, somebody else has to ask for it.
  void TellChanges(double now);
  // As Escape does: those that close first by their rows, else the one in front. False when none is
  // open.
  bool CloseTopWindow();
  bool CloseWindow(std::string_view name);  // false: it wasn't open
  void CloseAll();
  // Whether taps beside the windows stay away from the world.
  bool BlocksWorld() const;
  bool HidesWorld() const;  // one of them does
  bool Asks() const;        // one of them waits for an answer
  // Whether an open window lies over this part of the screen.
  bool Covers(engine::Rect screenPart) const;

  // Whether an open one has some of the own things: those stay in their places.
  bool HoldThings() const;

  // None shows but those that ask; all stay as they are.
  bool Rest = false;

  engine::Callback<void(std::string_view name, bool opened)> Toggled;
  PartFields Fields;

  // They close at once, and nobody hears it.
  void LeaveWorld();
  void ForgetCharacter();

 private:
  struct Entry {
    const WindowRow* Row;
    std::vector<HudWindow*> Windows;
    bool WasOpen = false;
    engine::FewFailures Failures{1};
  };
  static bool IsOpen(const Entry& entry);
  static void Close(Entry& entry);
  bool CloseFirst();
  bool WithOthers() const;  // another player is at one of them: no other one may take things
  Entry* EntryOf(std::string_view name);
  void RaisePressed(const engine::Gui& gui);
  void Raise(std::size_t index);
  void Place(Entry& entry);
  void DrawEntry(Entry& entry, engine::Gui& gui, const HudScreen& screen, std::int64_t frame);
  float FadeUnderWindows(HudWindow& window, double now) const;
  void TellChange(std::size_t index, double now);

  HudDrawLog& log_;
  std::vector<Entry> entries_;      // as the rows
  std::vector<std::size_t> order_;  // of the entries, from back to front
};

}  // namespace hud
