#include "hud/game_hud.h"

#include <fmt/format.h>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/graphics/display.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/system/system_menu_window.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/records/own_character.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace hud {

GameHud::GameHud(Services services) : services_(std::move(services)), skin_(services_.Assets) {
  StoreBox = std::make_shared<StoreAmountBox>(skin_);
  Tooltip = std::make_shared<TooltipWindow>(skin_);
  Tooltip->Hidden = [this] { return StoreBox->Open; };
  StoreBox->OwnGold = [this] {
    const net::OwnCharacterState* own = OwnCharacter();
    return own ? own->Gold : 0;
  };
}
GameHud::~GameHud() = default;

HudScreen GameHud::Screen() const {
  const engine::Rect safe = OwnEngine().Phone().SafeArea();
  const engine::Display& display = OwnEngine().Screen();
  return {.Size = engine::Vec2(display.Width(), display.Height()), .Safe = safe};
}

bool GameHud::OpenWindowByName(std::string_view text) {
  const std::string_view name = engine::Trim(text);
  if (const auto kind = engine::ParseInteger<int>(name)) {
    for (const WindowRow& row : WindowRows())
      if (row.MainKind == *kind && *kind != 0) return Windows.OpenWindow(row.Name);
    return false;
  }
  return Windows.OpenWindow(name);
}

std::vector<std::string> GameHud::UnfilledCallbacks() {
  std::vector<std::string> names;
  const auto look = [&names](HudPart* part) {
    if (!part) return;
    MemberTable table;
    part->Members(table);
    for (const Member& member : table.Members)
      if (!member.Filled) names.push_back(fmt::format("{}.{}", part->Name(), member.Name));
  };
  for (const PanelRow& row : PanelRows()) look(Panels.Find(row.Name));
  for (const WindowRow& row : WindowRows()) look(Windows.Find(row.Name));
  return names;
}

void GameHud::OnGui(engine::Gui& gui) {
  if (UiHidden) return;
  const HudScreen screen = Screen();
  Layout.RefHeight = screen.RefHeight();
  const std::int64_t frame = OwnEngine().Time().Frame();
  // A key is for the question in front alone.
  if (Questions.IsOpen() && gui.Event().kind == engine::GuiEventKind::KeyDown)
    return DrawQuestions(gui, screen);
  Drag.BeginPass(gui);
  Panels.Draw(gui, screen, frame);
  Windows.Draw(gui, screen, frame);
  DrawQuestions(gui, screen);
  Drag.EndPass(gui, screen.WindowUnit());
}

void GameHud::DrawQuestions(engine::Gui& gui, const HudScreen& screen) {
  const float unit = screen.WindowUnit();
  const auto units = gui.Scale(unit);
  const auto front = gui.Depth(-6);
  Questions.Draw(gui, skin_, {0, 0, screen.Size.x / unit, screen.Size.y / unit},
                 OwnEngine().Phone().KeyboardHeight());
}

}  // namespace hud
