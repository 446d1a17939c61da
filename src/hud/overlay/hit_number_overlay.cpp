/*
 * Draws the rising numbers and words of fights at the figures they belong to. At a repaint `OnGui`
 * goes through the texts of the `ActionPlayback`, takes each figure's place from `HeadsOnScreen`
 * and lets `DrawNumber` choose between plain words, a pictured word and digits. `Draw` lays the
 * pictures down, shadow first. The rectangles come back up and are joined into one for the draw
 * log.
 */
#include "hud/overlay/hit_number_overlay.h"

#include <algorithm>
#include <cmath>
#include <string>
#include <string_view>

#include "combat/actions/action_playback.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/gui/gui.h"
#include "hud/game_hud.h"
#include "hud/kit/texts.h"
#include "hud/layout/rects.h"
#include "world/entities/entity_manager.h"

namespace hud {

using engine::Rect;
using engine::Vec2;

namespace {

constexpr int BehindHud = 9;        // but before names and bars
constexpr Vec2 Screen(1600, 1200);  // that all sizes are given for
// Indexed by the picture's number less `CriticalWord`, so the order here must follow those
// numbers.
constexpr std::string_view Words[] = {"critical", "blocking", "resist"};

}  // namespace

// Numbers below `CriticalWord` are the digits themselves: 7 asks for "hitcount_7". Until both
// pictures are there, each call asks again.
const HitNumberOverlay::Letters& HitNumberOverlay::LettersOf(int picture) {
  Letters& letters = letters_[static_cast<std::size_t>(picture)];
  if (letters.Face && letters.Shadow) return letters;  // each comes once it has been read
  const std::string name =
      "interface/hitcount/" + (picture < CriticalWord ? "hitcount_" + std::to_string(picture)
                                                      : std::string(Words[picture - CriticalWord]));
  letters = {hud_.Skin().Picture(name, "_shadow"), hud_.Skin().Picture(name)};
  return letters;
}

// The shadow keeps its own colours and only fades, while the face is tinted with the ink. The
// rectangle is returned even if neither picture is there yet.
engine::Rect HitNumberOverlay::Draw(engine::Gui& gui, int picture, Vec2 middle, Vec2 size,
                                    engine::Color ink, float shown) {
  const Letters& letters = LettersOf(picture);
  const engine::Rect at{middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
  if (letters.Shadow) gui.Draw(letters.Shadow, at, {.Color = {1, 1, 1, shown}});
  if (letters.Face) gui.Draw(letters.Face, at, {.Color = ink.WithAlpha(shown)});
  return at;
}

engine::Rect HitNumberOverlay::DrawNumber(engine::Gui& gui, const combat::FloatingText& text,
                                          Vec2 at, float shown) {
  using enum combat::NumberKind;
  // Each axis has its own factor, so on a screen that is not 4:3 the pictures are stretched along
  // with the distances.
  const Vec2 unit = gui.ScreenSize() / Screen;
  if (!text.Words.empty()) {
    const Vec2 size = Vec2(400, 36) * unit;
    const engine::Rect line{at.x - size.x / 2, at.y - size.y / 2, size.x, size.y};
    DrawText(gui, line, text.Words,
             {.Size = 28 * unit.y,
              .Ink = text.Ink.WithAlpha(shown),
              .At = engine::Align::MiddleCenter,
              .Bold = true,
              .Effect = engine::GuiStyle::TextEffect::Outline});
    return line;
  }
  if (text.Kind == Blocked || text.Kind == Resisted)
    return Draw(gui, text.Kind == Blocked ? BlockedWord : ResistedWord, at, Vec2(120, 56) * unit,
                text.Ink, shown);
  // With the marking off, a critical hit looks like an ordinary number. With it on, the word's
  // middle is 45 units below that of the digits: they end at 30 and it begins at 33.
  const bool critical = text.Kind == Critical && MarksCriticals();
  if (critical)
    Draw(gui, CriticalWord, at + Vec2(0, 45 * unit.y), Vec2(96, 24) * unit, text.Ink, shown);
  const Vec2 size = (critical ? Vec2(36, 60) : Vec2(24, 40)) * unit;
  // A little less than the width of a digit, so that neighbours overlap slightly.
  const float advance = (critical ? 33.0f : 22.0f) * unit.x;
  // `x` is the middle of a digit, hence one step fewer than there are digits: three ordinary ones
  // stand at -22, 0 and 22 units around `at`.
  float x = at.x - advance * static_cast<float>(text.Digits.size() - 1) / 2;
  engine::Rect all;
  for (const char digit : text.Digits) {
    const engine::Rect one = Draw(gui, digit - '0', {x, at.y}, size, text.Ink, shown);
    // The first rectangle is taken as it is; joined with the empty one, it would reach to that
    // one's corner.
    all = all.width > 0 ? UnionRect(all, one) : one;
    x += advance;
  }
  return all;
}

void HitNumberOverlay::OnGui(engine::Gui& gui) {
  const world::EntityManager* registry = hud_.World().Entities.Get();
  if (!gui.Repainting() || !registry) return;
  const auto* actions = registry->FindService<combat::ActionPlayback>();
  if (!actions || actions->Show.Numbers.All().empty()) return;
  const auto behind = gui.Depth(BehindHud);
  const double now = OwnEngine().Time().Time();
  const Vec2 unit = gui.ScreenSize() / Screen;
  Rect all;
  for (const combat::FloatingText& text : actions->Show.Numbers.All()) {
    const HeadsOnScreen::Head* over = hud_.Heads.Of(gui, text.UniqueId);
    const auto age = static_cast<float>(now - text.Start);
    // Skips a text whose figure is not in view or whose start is still to come; it stays in the
    // list.
    if (!over || age < 0) continue;
    const float tall = over->Of->Head().y - over->Of->Position.y;
    // How far up the body the text begins: a height of 5 on a figure 10 tall gives 0.5, halfway
    // between feet and head on the screen. Without any height it begins at the feet, which avoids
    // dividing by zero.
    const float share = tall > 0 ? text.Height / tall : 0;
    // Built on the settled head, so that numbers move together with the name. The rise is negative
    // because y grows downwards.
    const Vec2 at = over->Feet + (over->At - over->Feet) * share +
                    Vec2(text.AsideAt(now), -text.RisenAt(now)) * unit;
    // Fully visible up to an age of 0.5, half at 0.75 and gone from 1 on.
    const Rect one = DrawNumber(gui, text, at, std::clamp((1 - age) * 2, 0.0f, 1.0f));
    all = all.width > 0 ? UnionRect(all, one) : one;
  }
  if (all.width > 0) hud_.DrawLog.Drew("hud", "DamageNumbers", all, OwnEngine().Time().Frame());
}

}  // namespace hud
