#pragma once

#include "hud/layout/hud_screen.h"

namespace hud {

// Where the controls for the right thumb stand by themselves, in screen pixels. Points count touch
// units from the lower right corner of the safe area to the control's middle.
engine::Rect UnitRect(const HudScreen& screen, float left, float up, float size);
engine::Rect UnitRect(const HudScreen& screen, float left, float up, engine::Vec2 size);

engine::Rect AttackButtonRect(const HudScreen& screen);
engine::Rect DashButtonRect(const HudScreen& screen);
engine::Rect TargetChangeRect(const HudScreen& screen);
engine::Rect PageControlRect(const HudScreen& screen);  // of the quick slots; wider than high
engine::Rect DevilButtonRect(const HudScreen& screen);

// 0: auto-hunt, 1: clock.
engine::Rect MovableButtonRect(const HudScreen& screen, int which);
// "A", "M" and "P", from the top or the left.
engine::Rect TargetModeRect(const HudScreen& screen, int index);
// 0 to 3 are the potions, 4 to 11 the skills around the attack button.
engine::Rect QuickSlotRect(const HudScreen& screen, int index);
engine::Rect ExtraSlotRect(const HudScreen& screen, int index);  // 0 to 8
engine::Rect WeaponSetRect(const HudScreen& screen, int index);  // 0 to 2
// Of the small notices left of the minimap, from the right; four in a row.
engine::Rect NoticeSlotRect(const HudScreen& screen, int index);

// What one thumb may press together: the attack button with the target modes, and four slots.
engine::Rect AttackClusterRect(const HudScreen& screen);
engine::Rect QuickSlotGroupRect(const HudScreen& screen, int group);

}  // namespace hud
