#pragma once

#include <string>

#include "engine/core/handle.h"
#include "engine/gui/gui_style.h"
#include "hud/overlay/plate.h"

namespace engine {
class Gui;
}

namespace hud {

class SkinPainter;

// Draws plates so that their number hardly counts: all signs share one sheet, all words another.
class PlatePainter {
 public:
  explicit PlatePainter(const SkinPainter& skin);

  // In pixels of this screen: a unit of frames, the height of a line.
  float Unit = 1, Line = 0;
  void Begin(const engine::Gui& gui, float unit);

  // Cuts the text where it gets too wide, and answers how wide it is.
  float Fit(const engine::Gui& gui, std::string& text, bool bold, float most) const;
  static constexpr float GaugesWidth = 74;
  static constexpr float GaugesHeight(bool mana) { return mana ? 12 : 6; }

  // All with the head in the origin.
  // `atRest`: how much shows of flag and guild, which are no matter in a fight.
  void DrawSigns(engine::Gui& gui, const Plate& plate, float atRest) const;
  void DrawWords(engine::Gui& gui, const Plate& plate, float atRest);
  void DrawGauges(engine::Gui& gui, const Plate& plate) const;  // health and mana, if it has them

 private:
  using Picture = engine::Handle<engine::Texture>;
  void DrawUnderline(engine::Gui& gui, const Plate& plate) const;
  void DrawCountdown(engine::Gui& gui, const Plate& plate);
  void Draw(engine::Gui& gui, const Plate::Words& words, float shown, bool bold);
  const engine::GuiStyle& StyleOf(bool bold) const { return bold ? bold_ : plain_; }

  const SkinPainter& skin_;
  engine::GuiStyle plain_, bold_;
  float thin_ = 1;  // a line below the chosen one's name
  // Looked up once for each picture.
  Picture healthForm_, bothForm_, health_, mana_, partyMark_, beginnerMark_;
};

}  // namespace hud
