/*
 * Works out the usual place of each HUD element from the screen alone, in pixels inside the safe
 * area. One table pairs the names with functions, and HudLayout::SetScreen runs through it
 * whenever the screen or the slot grid changes. Some places hang on others: the system log stands
 * on the chat, and the chat ends before the first quick slot. What the player has moved plays no
 * part here.
 */
#include "hud/layout/default_places.h"

#include <algorithm>
#include <array>

#include "hud/layout/touch_places.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

namespace {

// In frame units from the upper left corner of the safe area.
Rect FrameRect(const HudScreen& screen, float x, float y, float width, float height) {
  // Only the offsets and sizes are scaled; the safe area's corner is in pixels already.
  const float unit = screen.HudUnit();
  return {screen.Safe.x + x * unit, screen.Safe.y + y * unit, width * unit, height * unit};
}
// The safe width in frame units, for places counted from the right: 1600 pixels at a unit of 2 are
// 800.
float FrameWidth(const HudScreen& screen) {
  return screen.Safe.width / screen.HudUnit();
}

constexpr float MinimapEdge = 129, QuestWidth = 254, QuestGap = 6;

// Counts back from the right edge past minimap, gap and quests, 389 units in all. In a frame 800
// wide the quests begin at 411 and end at 665, 6 before the minimap.
float QuestLeft(const HudScreen& screen) {
  return FrameWidth(screen) - MinimapEdge - QuestGap - QuestWidth;
}

Rect Minimap(const HudScreen& screen) {
  return FrameRect(screen, FrameWidth(screen) - MinimapEdge, 0, MinimapEdge, 184);
}
Rect Quest(const HudScreen& screen) {
  return FrameRect(screen, QuestLeft(screen), 88, QuestWidth, 70);
}

// Below buffs and costumes: above them a target is shown, and farther right are the quests.
Rect Pets(const HudScreen& screen) {
  return FrameRect(screen, 217, 104, 188, 57);
}

// The middle half of the screen, as far as the side notices leave it.
Rect Notices(const HudScreen& screen) {
  const float middle = screen.Safe.Center().x;
  // The narrower half counts for both sides, so the box stays centred. With the middle at 800, a
  // quarter of 400 and the notice slot at 1100, half is 300 and the box reaches from 500 to 1100.
  const float half = std::min(screen.Safe.width / 4, NoticeSlotRect(screen, 3).x - middle);
  const float unit = screen.HudUnit();
  return {middle - half, screen.Safe.y + 161 * unit, 2 * half, 110 * unit};
}

Rect Chat(const HudScreen& screen) {
  // In touch units, like the joystick, whose square ends at 202.5 + 166.4 = 368.9. Left keeps the
  // chat 16 units clear of it; a larger joystick needs a larger Left.
  constexpr float Left = 385, Up = 30, Height = 123, Greatest = 495, Gap = 16;
  const float unit = screen.TouchUnit();
  const float x = screen.Safe.x + Left * unit;
  // Ends 16 units before the first quick slot, and is never wider than 495. At a unit of 1 with
  // the safe area at 0 and the slot at 800, the width is 800 - 16 - 385 = 399.
  const float width = std::min(Greatest * unit, QuickSlotRect(screen, 0).x - Gap * unit - x);
  return {x, screen.Safe.Bottom() - (Up + Height) * unit, width, Height * unit};
}
// Its lower edge is the chat's upper one, so a change to the chat's place or width carries the log
// along.
Rect SystemLog(const HudScreen& screen) {
  const Rect chat = Chat(screen);
  const float height = 144 * screen.TouchUnit();
  return {chat.x, chat.y - height, chat.width, height};
}

Rect Joystick(const HudScreen& screen) {
  // The middle is counted from the lower left corner of the safe area, to the right and upwards.
  // With this side the square ends 1.1 units above the lower edge.
  constexpr Vec2 Middle{202.5f, 167.5f};
  constexpr float Side = 332.8f;
  const float unit = screen.TouchUnit();
  return {screen.Safe.x + (Middle.x - Side / 2) * unit,
          screen.Safe.Bottom() - (Middle.y + Side / 2) * unit, Side * unit, Side * unit};
}

// From the upper right corner, in touch units.
Rect CornerRect(const HudScreen& screen, float left, float top, float side) {
  // `left` is the way from the right edge to the square's left side, so it includes the square's
  // own width.
  const float unit = screen.TouchUnit();
  return {screen.Safe.Right() - left * unit, screen.Safe.y + top * unit, side * unit, side * unit};
}

// HudElement::Place is a plain function pointer that takes only the screen. These lambdas capture
// nothing and so convert to one, with the index fixed at compile time.
template <int Index>
constexpr auto Slot = [](const HudScreen& screen) { return QuickSlotRect(screen, Index); };
template <int Index>
constexpr auto Extra = [](const HudScreen& screen) { return ExtraSlotRect(screen, Index); };
template <int Index>
constexpr auto Set = [](const HudScreen& screen) { return WeaponSetRect(screen, Index); };
template <int Index>
constexpr auto Mode = [](const HudScreen& screen) { return TargetModeRect(screen, Index); };
template <int Index>
constexpr auto Notice = [](const HudScreen& screen) { return NoticeSlotRect(screen, Index); };

// The names are keys: HudLayout finds places and the player's changes by them, and the editor
// makes its titles from their beginnings and numbers. A renamed element loses its changes, and two
// of one name would share a place. Numbers in names begin at 1 and indices at 0; the draughts have
// slots 0 to 3, so skill1 is slot 4.
constexpr auto Elements = std::to_array<HudElement>({
    {"minimap", Minimap},
    {"hpmp", [](const HudScreen& s) { return FrameRect(s, 4, 7, 212, 70); }},
    {"buffs", [](const HudScreen& s) { return FrameRect(s, 220, 10, 184, 56); }},
    {"pets", Pets},
    {"skillbtn", SkillButtonRect, true},
    {"bag", BagButtonRect, true},
    {"burger", BurgerButtonRect, true},
    {"g_mentor", Notice<0>, true},
    {"g_calendar", Notice<1>, true},
    {"g_discord", Notice<2>, true},
    {"g_letter", Notice<3>, true},
    {"g_reputation", Notice<4>, true},
    {"g_market", Notice<5>, true},
    {"g_event", Notice<6>, true},
    {"g_eventguide", Notice<7>, true},
    {"g_quests", Notice<8>, true},
    {"g_filter", Notice<9>, true},
    {"quest", Quest},
    {"system", SystemLog},
    {"chat", Chat},
    {"notices", Notices},
    {"joystick", Joystick, true},
    {"attack", AttackButtonRect, true},
    {"chipa", Mode<0>, true},
    {"chipm", Mode<1>, true},
    {"chipp", Mode<2>, true},
    {"dash", DashButtonRect, true},
    {"devil", DevilButtonRect, true},
    {"pot1", Slot<0>},
    {"pot2", Slot<1>},
    {"pot3", Slot<2>},
    {"pot4", Slot<3>},
    {"skill1", Slot<4>, true},
    {"skill2", Slot<5>, true},
    {"skill3", Slot<6>, true},
    {"skill4", Slot<7>, true},
    {"skill5", Slot<8>, true},
    {"skill6", Slot<9>, true},
    {"skill7", Slot<10>, true},
    {"skill8", Slot<11>, true},
    {"set1", Set<0>, true},
    {"set2", Set<1>, true},
    {"set3", Set<2>, true},
    {"page", PageControlRect},
    {"clock", [](const HudScreen& s) { return MovableButtonRect(s, 1); }, true},
    {"auto", [](const HudScreen& s) { return MovableButtonRect(s, 0); }, true},
    {"moon", [](const HudScreen& s) { return UnitRect(s, 22, 315.5f, 40); }, true},
    {"party", [](const HudScreen& s) { return UnitRect(s, 22, 270.5f, 40); }, true},
    {"x1", Extra<0>},
    {"x2", Extra<1>},
    {"x3", Extra<2>},
    {"x4", Extra<3>},
    {"x5", Extra<4>},
    {"x6", Extra<5>},
    {"x7", Extra<6>},
    {"x8", Extra<7>},
    {"x9", Extra<8>},
});
// Has to be changed together with the table, so that no row comes or goes unnoticed.
static_assert(Elements.size() == 57);

}  // namespace

// The table lives as long as the program, so the span may be kept.
std::span<const HudElement> HudElements() {
  return Elements;
}

// This edge and the two below follow the usual places; they stay when the player moves the
// element.
float ChatLeftEdge(const HudScreen& screen) {
  return Chat(screen).x;
}
float MinimapLeftEdge(const HudScreen& screen) {
  return Minimap(screen).x;
}
float LeftOfMinimapX(const HudScreen& screen) {
  return Quest(screen).x;
}
Rect BagButtonRect(const HudScreen& screen) {
  return CornerRect(screen, 320.7f, 6, 68);
}
Rect SkillButtonRect(const HudScreen& screen) {
  return CornerRect(screen, 391.7f, 6, 68);
}
Rect BurgerButtonRect(const HudScreen& screen) {
  return CornerRect(screen, 240.7f, 15, 50);
}

}  // namespace hud
