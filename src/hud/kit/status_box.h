#pragma once

#include <cstdint>
#include <filesystem>
#include <optional>
#include <string_view>
#include <utility>

#include "engine/gui/gui.h"
#include "hud/kit/built_in_art.h"
#include "hud/kit/skin_painter.h"

namespace hud {

// The full-screen picture with a gauge that shows while something long runs: loading, installing,
// waiting for a connection. Works before the game's files are there, with the client's own
// pictures. Whoever shows it owns it; main thread only.
class StatusBox {
 public:
  struct Show {
    float Progress = 0;  // 0 to 1
    std::string_view Text;
    std::string_view Picture;  // a path without ".ddj"; empty: the vale in the light of `Hour`
    int Hour = 18;
    bool Caption = true;  // the words above the gauge
    bool Gauge = true;
  };

  // `art`: the folder of the client's own pictures.
  StatusBox(const SkinPainter& skin, std::filesystem::path art)
      : skin_(skin), art_(std::move(art)) {}

  std::optional<engine::Color> TextColor;

  // In screen pixels. A showing that goes on from frame to frame keeps its picture.
  void Draw(engine::Gui& gui, std::int64_t frame, const Show& show);
  // The picture alone, as long as nothing else is behind the start screens; `shown` from 0 to 1.
  void DrawPicture(engine::Gui& gui, engine::Rect at, int hour, float shown);
  // Nothing of it is shown for now: the client's own pictures give their memory back.
  void Rest() { art_.Forget(); }

 private:
  engine::Handle<engine::Texture> Find(std::string_view path);
  void DrawGauge(engine::Gui& gui, engine::Vec2 screen, float progress, bool caption);

  const SkinPainter& skin_;
  BuiltInArt art_;
  std::int64_t lastFrame_ = -10;
  std::string_view background_;
};

}  // namespace hud
