#pragma once

#include <cstdint>
#include <string_view>

#include "engine/gui/gui.h"

namespace automation {

// The colours of the dark screen: dim ones, for a phone beside the bed.
namespace night {
inline constexpr engine::Color Light{0.78f, 0.78f, 0.78f, 1}, Dim{0.47f, 0.47f, 0.47f, 1},
    Bright{0.86f, 0.86f, 0.86f, 1}, Button{0.88f, 0.88f, 0.88f, 1}, Frame{0.30f, 0.30f, 0.30f, 1},
    Knob{0.26f, 0.26f, 0.26f, 1}, Gold{0.72f, 0.62f, 0.36f, 1}, Red{0.78f, 0.24f, 0.20f, 1},
    Green{0.35f, 0.78f, 0.35f, 1}, Alarm{1.00f, 0.38f, 0.38f, 1}, Cyan{0.40f, 0.85f, 0.85f, 1},
    Sky{0.55f, 0.78f, 1.00f, 1};
inline constexpr engine::Color Amber = engine::Color::Rgb(0xE5A415);
inline constexpr engine::Color Broken = engine::Color::Rgb(0xF61100);
inline constexpr engine::Color Title = engine::Color::Rgb(0x9C8558);
inline constexpr engine::Color Rule = engine::Color::Rgb(0x241C14);
inline constexpr engine::Color Cream = engine::Color::Rgb(0xD9D2C0);
inline constexpr engine::Color Bronze = engine::Color::Rgb(0x6E5A3A);
inline constexpr engine::Color Line = engine::Color::Rgb(0x2A2016);

// What the tabs have of the screen, in parts of it.
inline constexpr float Left = 0.03f, Width = 0.94f, Top = 0.262f, Bottom = 0.846f;
inline constexpr float LineHeight = 0.0365f;
}  // namespace night

// So that the clock never stays on the same pixels: another place each minute, 25 in all.
engine::Vec2 BurnInShift(std::int64_t minutes, float screenHeight);

// Draws the dark screen for one interface event. Places and sizes are parts of the screen's width
// and height, texts of its height.
class SleepPainter {
 public:
  SleepPainter(engine::Gui& gui, bool classic, bool fullBlack)
      : Gui(gui), Classic(classic), FullBlack(fullBlack), size_(gui.ScreenSize()) {}

  struct Ink {
    engine::Color Color;
    bool Bold = false;
    engine::Align At = engine::Align::MiddleCenter;
    float Shrinks = 0.6f;  // to this part of its size, before it is cut
  };

  engine::Rect ScreenRect(float x, float y, float width, float height) const {
    return {x * size_.x, y * size_.y, width * size_.x, height * size_.y};
  }
  engine::Vec2 Size() const { return size_; }
  engine::Color Shade(engine::Color color) const;  // half as bright in full black
  void Text(engine::Rect at, std::string_view text, float size, const Ink& ink) const;
  float WidthOf(std::string_view text, float size, bool bold) const;  // in pixels
  // True in the event in which a finger comes down on it.
  bool FramedButton(engine::GuiId id, engine::Rect at, std::string_view text,
                    engine::Color ink) const;
  // A plate over whatever shows, with a title and, behind a line break, what it means.
  struct BoxLook {
    float Opacity;       // in the newer look
    float PlainOpacity;  // in the classic one
    bool Framed;         // there, too
  };
  void Box(engine::Rect at, const BoxLook& look) const;

  void DrawFramedBox(engine::Rect at) const;
  void DrawPanelBox(engine::Rect at) const;  // nothing in the classic look
  void DrawSeparator(float x, float y, float width) const;
  // `title`: as the newer look writes it.
  void DrawSectionHeader(float x, float y, float width, std::string_view title) const;
  struct Part {
    std::string_view Text;
    float Size;
    SleepPainter::Ink Ink;
  };
  // One at the left, which makes room for one at the right.
  void DrawPairRow(float x, float y, float width, const Part& left, const Part& right) const;
  void DrawLabelValueRow(float x, float y, float width, std::string_view label,
                         std::string_view value, engine::Color ink = night::Button) const;
  enum class Gauge : std::uint8_t { Health, Mana, Experience };
  void DrawBar(engine::Rect at, double share, Gauge kind, std::string_view text = {}) const;

  engine::Gui& Gui;
  const bool Classic, FullBlack;

 private:
  float PixelsOf(float size) const;

  engine::Vec2 size_;
};

// The part before the first line break, and the next one.
struct TitledText {
  explicit TitledText(std::string_view text);
  std::string_view Title, Body;
};

}  // namespace automation
