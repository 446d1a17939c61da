/*
 * Draws the berserk points, their embers and the glow around the own portrait, and makes the
 * portrait a button while the gauge is full. At a repaint the count and the berserk flag from the
 * kit go into the gauge first, then the drawing reads lit points and fades back from it. A tap on
 * the button goes straight to the kit's UseBerserk.
 */
#include "hud/panels/berserk/berserk_panel.h"

#include "hud/hud_kit.h"
#include "hud/kit/skin_painter.h"
#include "hud/layout/rects.h"
#include "net/records/own_character.h"
#include "rules/revival.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

namespace {

// In frame units, from the corner of the own frame.
constexpr Rect Portrait{15, 7, 48, 48}, Glow{0, 0, 78, 76}, All{0, 0, 66, 70};
constexpr Vec2 PointPlaces[BerserkGauge::Points] = {{7, 13}, {4, 28}, {7, 43}, {17, 54}, {31, 60}};
// Each lies 5 left of and 19 above its point, so the 16 by 28 ember surrounds the 8 by 8 light:
// the first spans 2 to 18 across, its point 7 to 15.
constexpr Vec2 EmberPlaces[BerserkGauge::Points] = {{2, -6}, {-1, 9}, {2, 24}, {12, 35}, {26, 41}};

void DrawFadedPicture(engine::Gui& gui, const engine::Handle<engine::Texture>& picture, Rect at,
                      float alpha, Rect uv = {0, 0, 1, 1}) {
  if (alpha > 0 && picture) gui.Draw(picture, at, {.Uv = uv, .Color = {1, 1, 1, alpha}});
}

}  // namespace

Rect BerserkPanel::Draw(engine::Gui& gui, const HudScreen& screen, Rect at) {
  if (!kit_.OwnCharacter() || !kit_.UseBerserk) return {};
  const auto corner = gui.Move({at.x, at.y});
  const auto units = gui.Scale(screen.HudUnit());
  const std::string_view design = kit_.OwnCharacter()->BerserkLevel == 0
                                      ? "interface/playerminiinfo/pmi_jahwan"
                                      : "interface/playerminiinfo/pmi_jahwan_02";
  if (gui.Repainting()) {
    UpdateBerserkGauge(gui.RealTime());
    DrawPoints(gui, design);
  }
  // For whoever has fallen the portrait is the way back to life.
  if (gauge_.IsFull() && !rules::IsDead(*kit_.OwnCharacter())) DrawBerserkButton(gui, design);
  return MapPanelRect({{at.x, at.y}, screen.HudUnit()}, All);
}

void BerserkPanel::UpdateBerserkGauge(double now) {
  const int count =
      kit_.DevBerserkCount >= 0 ? kit_.DevBerserkCount : kit_.OwnCharacter()->BerserkGauge;
  // Unfilled gives -1, which the gauge takes as unknown and replaces with its usual 60 seconds. A
  // DevBerserkSeconds above 0 outweighs either.
  const int server = BerserkFilterSeconds ? BerserkFilterSeconds() : -1;
  // The distribution includes both ends, hence below - 1: for 12 it answers 0 to 11.
  gauge_.Update(count, kit_.BerserkOn, {.ByServer = server, .Staged = kit_.DevBerserkSeconds}, now,
                [this](int below) { return std::uniform_int_distribution(0, below - 1)(chance_); });
}

void BerserkPanel::DrawPoints(engine::Gui& gui, std::string_view design) {
  constexpr int Pictures = 12, InRow = 8;
  constexpr float Width = 16, Height = 28, SheetWidth = 128, SheetHeight = 64;
  constexpr double PicturesASecond = 20;
  const double now = gui.RealTime();
  const float glow = gauge_.GlowAt(now);
  DrawFadedPicture(gui, skin_.Picture(design, "_glow"), Glow, glow);
  const auto light = skin_.Picture(design), embers = skin_.Picture(design, "_burn");
  const int first = static_cast<int>((now - gauge_.BurnsSince()) * PicturesASecond);
  for (std::size_t i = 0; i < gauge_.All().size(); ++i) {
    const BerserkGauge::Point& point = gauge_.All()[i];
    const Vec2 at = PointPlaces[i], ember = EmberPlaces[i];
    if (point.Lit) DrawFadedPicture(gui, light, {at.x, at.y, 8, 8}, point.Light.At(now));
    if (!point.Burns) continue;
    // After 1.5 seconds first is 30; with an Offset of 5 that is 35 % 12, cell 11. The offsets
    // keep the five from flickering in step.
    const int cell = (first + point.Offset) % Pictures;
    // Rows count from the top of the sheet but v from its bottom: cell 9 is column 1 of row 1, so
    // u is 16 / 128 and v is 1 - 56 / 64 = 0.125.
    DrawFadedPicture(gui, embers, {ember.x, ember.y, Width, Height}, point.Ember.At(now),
                     {static_cast<float>(cell % InRow) * Width / SheetWidth,
                      1 - static_cast<float>(cell / InRow + 1) * Height / SheetHeight,
                      Width / SheetWidth, Height / SheetHeight});
  }
  DrawFadedPicture(gui, skin_.Picture(design, "_face"), Portrait, glow);
}

void BerserkPanel::DrawBerserkButton(engine::Gui& gui, std::string_view design) {
  const bool tapped = gui.HitButton("berserk", Portrait);
  if (gui.Repainting()) {
    auto face = gui.HoldOf("berserk").Pressed ? skin_.Picture(design, "_button_press")
                                              : engine::Handle<engine::Texture>();
    if (!face) face = skin_.Picture(design, "_button");
    round_.Draw(gui, face, Portrait);
  }
  if (tapped) kit_.UseBerserk();
}

}  // namespace hud
