#pragma once

#include <cstdint>
#include <span>
#include <string_view>
#include <vector>

#include "engine/core/callback.h"
#include "engine/log/few_failures.h"
#include "hud/layout/hud_fade.h"
#include "hud/layout/hud_layout.h"
#include "hud/panels/hud_panel.h"
#include "hud/registry/hud_draw_log.h"
#include "hud/registry/part_field.h"

namespace hud {

// A panel's name, and the element of the layout in whose place it stands; without one it places
// itself. In the order of drawing.
struct PanelRow {
  std::string_view Name, Element;
};
std::span<const PanelRow> PanelRows();

// The panels that the HUD has now. Part of the `GameHud`, whose fields bind themselves here.
class HudPanels {
 public:
  HudPanels(const HudLayout& layout, HudDrawLog& log);

  // Whether a window lies over that part of the screen: such panels fade away and are deaf.
  engine::Callback<bool(engine::Rect screenPart)> IsCovered;

  PartFields Fields;

  void Bind(HudPanel& panel);  // its name must have a row
  void Unbind(HudPanel& panel);

  // On every event; each panel alone: one that throws stops no other.
  void Draw(engine::Gui& gui, const HudScreen& screen, std::int64_t frame);
  HudPanel* Find(std::string_view name) const;

 private:
  struct Entry {
    const PanelRow* Row;
    HudPanel* Panel = nullptr;
    engine::Rect Place;  // on the screen, while it was last shown
    HudFade Shown = SteadyHudFade(1);
    engine::FewFailures Failures{1};
  };
  void DrawPanel(Entry& entry, engine::Gui& gui, const HudScreen& screen, std::int64_t frame);

  const HudLayout& layout_;
  HudDrawLog& log_;
  std::vector<Entry> entries_;
};

}  // namespace hud
