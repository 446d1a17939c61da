#include "login/panels/shard_window.h"

#include <algorithm>

#include "engine/input/keys.h"
#include "hud/kit/buttons.h"
#include "hud/kit/texts.h"
#include "login/panels/shard_crowding.h"

namespace login {
namespace {

using engine::Rect;
using engine::Vec2;

// In units of the window, which is drawn twice as large.
constexpr Vec2 Size{296, 264};
constexpr float Scale = 2, Row = 30;
constexpr Rect Rows{10, 30, 264, 190};
constexpr float Text = 9.5f;

}  // namespace

void ShardWindow::Open(int index) {
  if (!Shown && PlaySound) PlaySound("SND_WINDOW_OPEN");
  Shown = true;
  Index = index;
}

void ShardWindow::Close() {
  if (Shown && PlaySound) PlaySound("SND_WINDOW_CLOSE");
  Shown = false;
}

void ShardWindow::Draw(engine::Gui& gui, const StartArea& area,
                       std::span<const net::ShardEntry> shards, bool global) {
  if (!Shown) return;
  const Rect all{0, 0, area.Size.x, area.Size.y};
  gui.Block(all);
  gui.Fill(all, hud::ink::Sunk.WithAlpha(0.55f));
  const auto moved = gui.Move(area.Safe.Center() - Size * Scale / 2.0f);
  const auto scaled = gui.Scale(Scale);
  const Rect window{0, 0, Size.x, Size.y};
  if (!skin_.Draw(gui,
                  global ? "interface/outer/server_global_window" : "interface/outer/server_window",
                  window))
    gui.Box(window,
            {.Fill = hud::ink::Window, .Line = hud::ink::Edge, .LineWidth = 1, .Radius = 5});
  hud::DrawText(gui, {0, 0, Size.x, 18}, skin_.TextOr("TVM_LOGIN_SERVER", "Server"),
                {.Size = 10.4f,
                 .At = engine::Align::MiddleCenter,
                 .Bold = true,
                 .Effect = engine::GuiStyle::TextEffect::Shadow});
  DrawRows(gui, shards);

  const bool choosable = Index >= 0 && static_cast<std::size_t>(Index) < shards.size();
  if (hud::DrawButton(
          gui, skin_, "select", {152, 228, 122, 26}, skin_.TextOr("UIO_CTL_SELECT", "Select"),
          {.Picture = "interface/outer/button", .TextSize = 10.4f, .Enabled = choosable})) {
    Close();
    if (Chosen) Chosen(Index);
  } else if (hud::DrawButton(gui, skin_, "cancel", {10, 228, 122, 26},
                             skin_.TextOr("UIO_COMMON_CTL_CANCEL", "Cancel"),
                             {.Picture = "interface/outer/button_europe", .TextSize = 10.4f})) {
    Close();
  }
  if (gui.Event().Kind != engine::GuiEventKind::KeyDown) return;
  if (gui.Event().Key == engine::Key::Escape) Close();
  gui.Use();
}

void ShardWindow::DrawRows(engine::Gui& gui, std::span<const net::ShardEntry> shards) {
  const float contents = Row * static_cast<float>(shards.size());
  DrawScrollBar(gui, contents);
  const auto view = gui.Scroll("shards", Rows, scroll_, {Rows.width, contents});
  for (std::size_t i = 0; i < shards.size(); ++i) {
    const net::ShardEntry& shard = shards[i];
    const Rect row{0, Row * static_cast<float>(i), Rows.width, Row};
    if (gui.HitButton({"shard", i}, row)) Index = static_cast<int>(i);
    const bool chosen = static_cast<int>(i) == Index;
    if (chosen) skin_.Draw(gui, "interface/outer/server_select", row);
    gui.Fill({row.x + 4, row.Bottom() - 0.5f, row.width - 8, 0.5f}, hud::ink::Line);
    const Crowding crowding = CrowdingOf(shard, skin_);
    hud::DrawText(
        gui, {12, row.y, 150, Row}, shard.Name,
        {.Size = Text, .Ink = chosen ? hud::ink::Saffron : hud::ink::Linen, .Bold = true});
    hud::DrawText(gui, {164, row.y, 88, Row}, NameOf(crowding, skin_),
                  {.Size = Text, .Ink = ColorOf(crowding), .At = engine::Align::MiddleRight});
  }
}

void ShardWindow::DrawScrollBar(engine::Gui& gui, float contents) {
  const float hidden = contents - Rows.height;
  if (hidden <= 0) return;
  constexpr float Side = 16, X = Rows.x + Rows.width + 1;
  const Rect up{X, Rows.y, Side, Side}, down{X, Rows.Bottom() - Side, Side, Side};
  skin_.Draw(gui, "interface/outer/server_up", up);
  skin_.Draw(gui, "interface/outer/server_down", down);
  if (gui.HitButton("up", up)) scroll_.y = std::max(0.0f, scroll_.y - Row);
  if (gui.HitButton("down", down)) scroll_.y = std::min(hidden, scroll_.y + Row);
  const float way = Rows.height - 2 * Side - 24;
  skin_.Draw(gui, "interface/outer/server_mov",
             {X + 5, up.Bottom() + 2 + way * std::clamp(scroll_.y / hidden, 0.0f, 1.0f), 6, 20});
}

}  // namespace login
