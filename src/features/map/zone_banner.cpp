/*
 * Shows a zone's name with two further lines across the screen, fading in and out. EnterRegion
 * compares the zone of the new region with the current one and the one left last, and
 * ShowZoneBanner fills the lines if the change deserves a banner. OnGui draws them in each repaint
 * until their time is over; an empty first line means that nothing is to be shown.
 */
#include "features/map/zone_banner.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/gui/gui.h"
#include "engine/log/app_log.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "hud/kit/texts.h"
#include "hud/layout/rects.h"

namespace features {

namespace {

constexpr int BehindHud = 5;  // windows lie over it
constexpr double FadeIn = 0.6, Stays = 4, FadeOut = 1.2;
constexpr double Remembered = 120;  // seconds since he has left a zone
// In parts of the screen's height.
constexpr float Top = 0.135f, NameHeight = 0.085f, LineHeight = 0.04f;

const gamedata::RegionRow* RowOf(const gamedata::GameDataContext& data, std::uint16_t region) {
  return data.Data().Regions->Find(region);
}

}  // namespace

std::string ZoneBanner::RegionName(std::uint16_t region) const {
  const gamedata::RegionRow* row = RowOf(data_, region);
  // A region without a row is looked up under the key of a default row, so callers needn't check
  // for one.
  return std::string(data_.LookUpText(row ? row->ZoneKey : gamedata::RegionRow().ZoneKey));
}

void ZoneBanner::EnterRegion(std::uint16_t region) {
  const gamedata::RegionRow* row = RowOf(data_, region);
  // Many regions can share a zone, so a step between two of them ends here and leaves the running
  // banner alone.
  if (!row || row->ZoneKey == zone_) return;
  const double now = OwnEngine().Time().RealTime();
  // Must be worked out before left_ and leftAt_ are overwritten below. Whoever goes from A to B at
  // second 100 and returns at 150 has been away for 50 seconds, less than 120, so A isn't
  // announced again. Only one zone is remembered: by way of B and C, A counts as new.
  const bool comesBack = row->ZoneKey == left_ && now - leftAt_ < Remembered;
  left_ = std::exchange(zone_, row->ZoneKey);
  leftAt_ = now;
  lines_[0].clear();  // one that nobody could see yet would tell of where he has been
  if (!comesBack) ShowZoneBanner(zone_);
}

void ZoneBanner::ShowZoneBanner(std::string_view zoneKey) {
  const gamedata::ReferenceData& data = data_.Data();
  if (data.Text(zoneKey).empty()) return;
  const auto rows = data.Regions->All();
  const auto row = std::ranges::find(rows, zoneKey, &gamedata::RegionRow::ZoneKey);
  if (row == rows.end()) return;
  lines_[0] = data.Text(zoneKey);
  for (int i = 0; i < 2; ++i) lines_[i + 1] = data.Text(row->BannerKeys[i]);
  engine::LogGame(
      fmt::format("Zone banner {}: {} / {} / {}", zoneKey, lines_[0], lines_[1], lines_[2]));
  // The time starts with the first repaint that isn't covered, so a loading screen doesn't use up
  // the banner's seconds.
  since_ = -1;
}

void ZoneBanner::OnGui(engine::Gui& gui) {
  if (!gui.Repainting() || lines_[0].empty() || room_.IsCovered()) return;
  const double now = gui.RealTime();
  if (since_ < 0) since_ = now;
  const double age = now - since_;
  if (age > FadeIn + Stays + FadeOut) {
    lines_[0].clear();
    return;
  }
  // The smaller of the two ramps wins. Of 5.8 seconds in all, age 0.3 gives 0.3 / 0.6 = 0.5 and
  // age 5.2 gives 0.6 / 1.2 = 0.5; in between both exceed 1 and are clamped.
  const double shown = std::min(age / FadeIn, (FadeIn + Stays + FadeOut - age) / FadeOut);
  const auto behind = gui.Depth(BehindHud);
  const auto faint = gui.Opacity(static_cast<float>(std::clamp(shown, 0.0, 1.0)));
  const engine::Vec2 screen = gui.ScreenSize();
  const float wide = room_.Width(screen.x);
  float top = Top * screen.y;
  engine::Rect all;
  const auto line = [&](std::string_view text, float height, engine::Color ink) {
    const float size = height * screen.y * 0.7f;
    const float words =
        std::min(wide, gui.MeasureText(text, hud::StyleOf({.Size = size, .Bold = true})).x);
    const engine::Rect at{(screen.x - words) / 2, top, words, height * screen.y};
    // The first line with words replaces the empty rectangle; joining it to that one could stretch
    // the area beyond the text.
    if (words > 0) all = all.width > 0 ? hud::UnionRect(all, at) : at;
    hud::DrawText(gui, {(screen.x - wide) / 2, top, wide, height * screen.y}, text,
                  {.Size = size,
                   .Ink = ink,
                   .At = engine::Align::MiddleCenter,
                   .Bold = true,
                   .LeastSize = size / 2,
                   .Effect = engine::GuiStyle::TextEffect::Outline});
    top += height * screen.y;
  };
  line(lines_[0], NameHeight, hud::ink::Linen);
  for (int i = 1; i < 3; ++i) line(lines_[i], LineHeight, hud::ink::Linen);
  if (room_.Takes) room_.Takes(all);
}

}  // namespace features
