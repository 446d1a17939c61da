#pragma once

#include <string_view>

#include "engine/core/callback.h"
#include "hud/kit/form.h"
#include "hud/layout/hud_layout.h"

namespace hud {

// Lies over the HUD and lets the player push its elements about, resize, fade and hide them; while
// none is chosen, he sets how all of them look. What he sees is the layout itself; calling it off
// brings the old one back. Part of the `GameHud`.
class HudLayoutEditor : public engine::CallbackOwner {
 public:
  HudLayoutEditor(const SkinPainter& skin, HudLayout& layout)
      : skin_(skin), layout_(layout), form_(skin) {}

  engine::Callback<void(const LayoutProfile&)> Saved{*this, "Saved"};

  bool IsOpen() const { return open_; }
  void Show();
  void Save();
  void Cancel();
  void Select(std::string_view element) { chosen_ = element; }

  // On every event, over everything else; nothing below hears a finger.
  void Draw(engine::Gui& gui, const HudScreen& screen);

 private:
  void DrawElements(engine::Gui& gui, const HudScreen& screen);
  void Push(std::string_view element, engine::Vec2 by, const HudScreen& screen);
  std::string Title() const;  // of the part that is chosen
  void DrawControls(engine::Gui& gui, const HudScreen& screen);
  void DrawStyle(engine::Gui& gui, engine::Rect row);
  void DrawChange(engine::Gui& gui, engine::Rect row);
  ElementChange& Chosen() { return layout_.Profile.Elements[chosen_]; }

  const SkinPainter& skin_;
  HudLayout& layout_;
  Form form_;
  LayoutProfile before_;
  std::string chosen_;       // empty: none
  engine::Vec2 movedBy_{0};  // the controls, off what they cover; in window units
  bool open_ = false;
};

}  // namespace hud
