#pragma once

#include <array>
#include <functional>

#include "combat/hits/hit_numbers.h"
#include "engine/core/component.h"
#include "engine/core/handle.h"

namespace engine {
class Texture;
}

namespace hud {

class GameHud;

// The numbers of blows, rising over whoever took them. On the object of the HUD, behind all its
// parts.
class HitNumberOverlay final : public engine::Component {
 public:
  explicit HitNumberOverlay(GameHud& hud) : hud_(hud) {}

  std::function<bool()> MarksCriticals = [] { return true; };  // else they look as any other

  void OnGui(engine::Gui& gui) override;

 private:
  enum Picture { FirstDigit, CriticalWord = 10, BlockedWord, ResistedWord, Pictures };
  struct Letters {
    engine::Handle<engine::Texture> Shadow, Face;
  };
  // Both answer what they cover.
  engine::Rect DrawNumber(engine::Gui& gui, const combat::FloatingText& text, engine::Vec2 at,
                          float shown);
  engine::Rect Draw(engine::Gui& gui, int picture, engine::Vec2 middle, engine::Vec2 size,
                    engine::Color ink, float shown);
  const Letters& LettersOf(int picture);

  GameHud& hud_;
  std::array<Letters, Pictures> letters_;
};

}  // namespace hud
