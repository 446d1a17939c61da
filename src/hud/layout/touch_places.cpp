/*
 * Works out where the touch controls stand when the player has moved nothing. Each function picks
 * a point in touch units, and `UnitRect` turns it into pixels from the lower right corner of the
 * safe area. `HudScreen::Grid` decides between the arc and the rows, and several controls shift
 * with it to keep clear of the skills. Nothing is stored, so a new screen size counts from the
 * next call.
 */
#include "hud/layout/touch_places.h"

#include <glm/trigonometric.hpp>

#include "hud/layout/rects.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

namespace {

// The first is also the centre of the skill arc: moving it takes those skills along.
constexpr Vec2 Attack{150, 140}, AttackBesideGrid{127.5f, 135};

// On a circle around the attack button: 90 degrees are up, more is to the left.
Rect AroundAttack(const HudScreen& screen, float radius, float degrees, float size) {
  // The cosine is subtracted because `left` grows to the left. With radius 138, 90 degrees give
  // the point (150, 278), and 128 degrees about (235, 249).
  const float angle = glm::radians(degrees);
  return UnitRect(screen, Attack.x - radius * std::cos(angle), Attack.y + radius * std::sin(angle),
                  size);
}

// Two rows of four, from the attack button to the left and then up.
Rect InGrid(const HudScreen& screen, int skill) {
  // Skill 5 is in column 1 of row 1, at (379, 255). The step leaves 15 units between slots.
  constexpr int InRow = 4;
  constexpr float Step = 90, Size = 75;
  return UnitRect(screen, 289 + Step * static_cast<float>(skill % InRow),
                  165 + Step * static_cast<float>(skill / InRow), Size);
}

}  // namespace

// `left` and `up` point to the middle, so half the size is added to reach the upper left corner.
// Where a unit is one pixel, the attack button at (150, 140) with size 174 begins 237 pixels left
// of the safe edge and 227 above it.
Rect UnitRect(const HudScreen& screen, float left, float up, Vec2 size) {
  const float unit = screen.TouchUnit();
  return {screen.Safe.Right() - (left + size.x / 2) * unit,
          screen.Safe.Bottom() - (up + size.y / 2) * unit, size.x * unit, size.y * unit};
}
Rect UnitRect(const HudScreen& screen, float left, float up, float size) {
  return UnitRect(screen, left, up, Vec2(size));
}

Rect AttackButtonRect(const HudScreen& screen) {
  const Vec2 at = screen.Grid ? AttackBesideGrid : Attack;
  return UnitRect(screen, at.x, at.y, 174);
}
Rect DashButtonRect(const HudScreen& screen) {
  return UnitRect(screen, 84, 258, screen.Grid ? 69 : 58);
}
Rect TargetChangeRect(const HudScreen& screen) {
  return UnitRect(screen, 214, 36, 46);
}
// In the grid it stands below the second column and must be narrower to fit there.
Rect PageControlRect(const HudScreen& screen) {
  if (screen.Grid) return UnitRect(screen, 379, 70, 76);
  return UnitRect(screen, 395, 70, {130, 70});
}
Rect DevilButtonRect(const HudScreen& screen) {
  return UnitRect(screen, 70, 330, 54);
}

Rect MovableButtonRect(const HudScreen& screen, int which) {
  return UnitRect(screen, which == 0 ? 87 : 155, 392, 64);
}

// The index runs against the units: beside the grid 116, 72, 28 go to the right, else 196, 148,
// 100 go down.
Rect TargetModeRect(const HudScreen& screen, int index) {
  const auto step = static_cast<float>(index);
  if (screen.Grid) return UnitRect(screen, 116 - 44 * step, 24, 40);
  return UnitRect(screen, 28, 196 - 48 * step, 40);
}

// Without the grid, skills 0 to 3 stand on the inner circle at 90, 128, 166 and 204 degrees, and 4
// to 7 on the outer one at 108, 130, 152 and 174.
Rect QuickSlotRect(const HudScreen& screen, int index) {
  constexpr int Potions = 4, NearSkills = 4;
  constexpr float SkillSize = 70;
  if (index < Potions) return UnitRect(screen, 662 - 56 * static_cast<float>(index), 52, 48);
  if (screen.Grid) return InGrid(screen, index - Potions);
  const auto skill = static_cast<float>(index - Potions);
  if (skill < NearSkills) return AroundAttack(screen, 138, 90 + 38 * skill, SkillSize);
  return AroundAttack(screen, 222, 108 + 22 * (skill - NearSkills), SkillSize);
}

// Shares its columns with the potions. The grid needs the higher start, as its upper row reaches
// 292.5 units; slot 7 is then at (550, 392).
Rect ExtraSlotRect(const HudScreen& screen, int index) {
  constexpr int InRow = 5;
  return UnitRect(screen, 662 - 56 * static_cast<float>(index % InRow),
                  (screen.Grid ? 336 : 132) + 56 * static_cast<float>(index / InRow), 48);
}

Rect WeaponSetRect(const HudScreen& screen, int index) {
  // At the edge, where nobody is met.
  return UnitRect(screen, 29, 369 + 62 * static_cast<float>(index), 58);
}

// Further rows go down: index 5 is at (256, 476).
Rect NoticeSlotRect(const HudScreen& screen, int index) {
  constexpr int InRow = 4;
  return UnitRect(screen, 206 + 50 * static_cast<float>(index % InRow),
                  526 - 50 * static_cast<float>(index / InRow), 46);
}

Rect AttackClusterRect(const HudScreen& screen) {
  Rect all = AttackButtonRect(screen);
  for (int i = 0; i < 3; ++i) all = UnionRect(all, TargetModeRect(screen, i));
  return all;
}

// Group 0 holds the potions, 1 and 2 the skills. The union starts from a real slot, since an empty
// rectangle would stretch it to its own corner.
Rect QuickSlotGroupRect(const HudScreen& screen, int group) {
  Rect all = QuickSlotRect(screen, 4 * group);
  for (int i = 1; i < 4; ++i) all = UnionRect(all, QuickSlotRect(screen, 4 * group + i));
  return all;
}

}  // namespace hud
