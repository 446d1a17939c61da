#pragma once

#include "hud/layout/hud_fade.h"
#include "hud/registry/hud_part.h"

namespace hud {

struct WindowRow;

// What the `HudWindowRegistry` knows under one of its names: windows, boxes, the chat, tips. Most
// are made of the usual frame and derive from `FramedWindow`.
class HudWindow : public HudPart {
 public:
  using HudPart::HudPart;

  // Written by whoever opens or closes it, by name too; the registry notices the change.
  bool Open = false;

  virtual bool IsOpen() const { return Open; }
  virtual void Close() { Open = false; }  // as its cross does
  // The player is at it: if it belongs to the HUD, it stays though a window lies over it.
  virtual bool IsBusy() const { return false; }

  // It covers the whole screen, and nothing shines through: the world needn't be drawn.
  virtual bool HidesWorld() const { return false; }

  // On every event. In screen pixels; answers what it covers, empty while nothing shows.
  virtual engine::Rect Draw(engine::Gui& gui, const HudScreen& screen) = 0;

  // Told by the registry, once for each change: fresh data are asked for here, drags dropped.
  virtual void OnOpened() {}
  virtual void OnClosed() {}

  // To one of its pages, by a word: "relations"; without one to the first. False: it has no such.
  virtual bool Turn(std::string_view page) { return page.empty(); }
  // Shows itself, for pictures and checks. Only what no scene fills yet makes up its contents here.
  virtual void Sample(std::string_view text) {
    Turn(text);
    Open = true;
  }

  void Members(MemberTable& table) override { table.Add("Open", Open); }

  // Kept by the registry for those that stand in a place of their row.
  struct Stance {
    engine::Vec2 MovedBy{0};               // by the player, in window units
    bool Aside = false;                    // out of its usual place: another one has it
    HudFade Shown;                         // 0 away, 1 there
    HudFade Uncovered = SteadyHudFade(1);  // of what belongs to the HUD, under a window 0
    engine::Rect At;                       // where that was last shown
  };
  Stance Stands;
  bool HasContents = true;  // at its last repaint there was more than an empty frame
};

}  // namespace hud
