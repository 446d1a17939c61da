/*
 * Draws the rings that the sun leaves in the lens, then the flash over the whole screen. `Draw`
 * projects the sun and asks whether it is on the screen and unblocked; `shown_` fades that answer,
 * so the rings don't snap on and off. `DrawFlare` strings the table of rings along a line through
 * the middle of the screen. Materials and the answer of the last ray are kept between calls.
 */
#include "hud/overlay/hud_world_overlay.h"

#include <cstdint>

#include "engine/graphics/camera.h"
#include "engine/space/ray_casts.h"
#include "world/terrain/view_state.h"

namespace hud {

using engine::Vec2;
using engine::Vec3;

namespace {

// From the sun through the middle of the picture and as far again. Sizes are pixels of a screen
// 1080 high.
struct Ring {
  std::uint8_t Lens;  // 0: nothing here
  std::uint16_t Size;
};
// The index is the place on the line: 2 is the sun, 29 its mirror image. Entries with lens 0 only
// keep the spacing.
constexpr Ring Rings[] = {{7, 30}, {6, 40}, {3, 300}, {7, 30}, {6, 40}, {7, 50}, {4, 300}, {7, 40},
                          {6, 30}, {7, 50}, {0, 0},   {6, 30}, {7, 40}, {0, 0},  {6, 40},  {7, 30},
                          {0, 0},  {6, 80}, {7, 40},  {0, 0},  {0, 0},  {6, 30}, {8, 120}, {0, 0},
                          {6, 40}, {7, 30}, {7, 30},  {6, 80}, {7, 40}, {0, 0}};
constexpr int OnSun = 2, Last = 29;
constexpr std::string_view Lenses[] = {"", "",          "",          "sun/lens3", "sun/lens4",
                                       "", "sun/lens6", "sun/lens7", "sun/lens8"};

// Ring 10 gets 20/255, and each later one 1/255 less.
constexpr float AlphaOf(int ring) {
  if (ring == OnSun) return 1;
  return static_cast<float>(ring < OnSun ? 10 : ring < 10 ? 20 : 30 - ring) / 255;
}

}  // namespace

const engine::Material* HudWorldOverlay::PaperOf(Glass& glass) {
  if (!glass.Paper) {
    glass.Paper = engine::Material::Make("Tornvale/Flare");
    glass.Paper->Set("_Dst", glass.Blending);
  }
  return glass.Paper.get();
}

// Asked a few times a second: hills and houses don't run.
bool HudWorldOverlay::IsSunFree(const engine::Camera& camera, Vec2 point, double now) {
  constexpr double Gap = 0.1;
  constexpr float Reach = 4000;
  // Below 0 no ray was cast yet, so the first call asks at once.
  if (askedAt_ < 0 || now >= askedAt_ + Gap) {
    askedAt_ = now;
    free_ = !engine::CastRay(camera.ScreenToRay(point), Reach);
  }
  return free_;
}

void HudWorldOverlay::DrawFlare(engine::Gui& gui, Vec2 sun, float shown) {
  const Vec2 screen = gui.ScreenSize();
  // With the sun at (480, 270) on 1920 x 1080 a step is about (35.6, 20), and ring 29 lands at
  // (1440, 810).
  const Vec2 step = (screen / 2.0f - sun) * 2.0f / static_cast<float>(Last - OnSun);
  const float unit = screen.y / 1080;
  // One picture after the other, so that each is one call to the device.
  for (std::size_t lens = 0; lens < std::size(Lenses); ++lens) {
    const auto picture =
        Lenses[lens].empty() ? engine::Handle<engine::Texture>() : skin_.Picture(Lenses[lens]);
    if (!picture) continue;
    const engine::Material* paper = PaperOf(glasses_[lens == Rings[OnSun].Lens ? 0 : 1]);
    for (int i = 0; i <= Last; ++i) {
      if (Rings[i].Lens != lens) continue;
      const float size = Rings[i].Size * unit;
      const Vec2 middle = sun + step * static_cast<float>(i - OnSun);
      gui.Draw(picture, {middle.x - size / 2, middle.y - size / 2, size, size},
               {.Color = {1, 1, 1, AlphaOf(i) * shown}, .Material = paper});
    }
  }
}

void HudWorldOverlay::Draw(engine::Gui& gui, const world::ViewState& view, bool flares) {
  constexpr double FadeTime = 0.2;
  const Vec2 screen = gui.ScreenSize();
  const engine::Camera* camera = engine::MainCamera();
  if (flares && camera && !view.Backdrop && view.IsSeen()) {
    const Vec3 point = camera->WorldToScreen(view.SunPosition);
    const Vec2 target = camera->TargetSize();
    const bool inView = view.SunShown && point.z > 0 && point.x >= 0 && point.y >= 0 &&
                        point.x <= target.x && point.y <= target.y;
    const double now = gui.RealTime();
    shown_.Turn(inView && IsSunFree(*camera, Vec2(point), now) ? 1.0f : 0.0f, now, FadeTime);
    // Behind the camera the projected point is no place to draw at, so the fade is cut short
    // there.
    const float shown = point.z > 0 ? shown_.At(now) : 0;
    // The camera counts y from the bottom and the GUI from the top: 810 of 1080 becomes 270.
    if (shown > 0)
      DrawFlare(gui, {point.x / target.x * screen.x, (1 - point.y / target.y) * screen.y}, shown);
  }
  if (view.Flash.a > 0) gui.Fill({0, 0, screen.x, screen.y}, view.Flash);
}

}  // namespace hud
