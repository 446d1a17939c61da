#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/core/handle.h"
#include "engine/gui/gui_style.h"

namespace engine {
class Gui;
}

namespace hud {

class SkinPainter;

struct PlateGauges {
  float Health = 0;
  std::optional<float> Mana;
};

// One plate as it is drawn. Rectangles are whole pixels; without a width there is nothing in them.
struct Plate {
  struct Words {
    std::string_view Text;
    engine::Rect At;
    engine::Color Ink;
  };
  std::uint32_t UniqueId = 0;
  float Shown = 1;
  bool Keeps = false;  // its place, whoever stands nearer
  bool Bold = false;
  bool Underlined = false;
  bool OnBox = false;  // a dim one, as things on the ground have it
  Words Main, Second, Below;
  std::optional<PlateGauges> Gauges;
  engine::Rect GaugesAt;
  // Beside the name, to the left and to the right of it.
  std::string_view Flag;  // of a country, in two letters
  std::uint8_t Job = 0;   // 1 trader, 2 thief, 3 hunter
  bool PartyMark = false, BeginnerMark = false;
  std::uint8_t State = 0;
  std::string_view FortressMark;  // a picture above all
  engine::Rect FortressMarkAt;
  int Countdown = 0;  // seconds
  engine::Rect CountdownAt;
};

// Draws plates so that their number hardly counts: all signs share one sheet, all words another.
class PlatePainter {
 public:
  explicit PlatePainter(const SkinPainter& skin);

  // In pixels of this screen: a unit of frames, the height of a line.
  float Unit = 1, Line = 0;
  void Begin(const engine::Gui& gui, float unit);

  float WidthOf(const engine::Gui& gui, std::string_view text, bool bold) const;
  // Writes as much of the text as fits, and answers how wide that is.
  float Fit(const engine::Gui& gui, Plate::Words& words, std::string_view text, bool bold,
            float most) const;
  static constexpr float GaugesWidth = 74;
  static constexpr float GaugesHeight(bool mana) { return mana ? 12 : 6; }

  void DrawSigns(engine::Gui& gui, const Plate& plate) const;
  void DrawWords(engine::Gui& gui, const Plate& plate);

 private:
  using Picture = engine::Handle<engine::Texture>;
  void DrawGauges(engine::Gui& gui, const Plate& plate) const;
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
