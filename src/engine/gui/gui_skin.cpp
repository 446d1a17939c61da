#include "engine/gui/gui_style.h"

namespace engine {
namespace {

constexpr Color kLinen = Color::Rgb(0xF4E9CF);
constexpr Color kSecond = Color::Rgb(0xCDBE9F);
constexpr Color kSaffron = Color::Rgb(0xF2B950);
constexpr Color kOnButton = Color::Rgb(0xFEFBD8);
constexpr Color kDisabled = Color::Rgb(0x999999);

GuiStyle::Look Face(std::uint32_t above, std::uint32_t below, std::uint32_t line, Color text) {
  return {.text = text,
          .fill = Color::Rgb(above),
          .fillBelow = Color::Rgb(below),
          .line = Color::Rgb(line),
          .gradient = true};
}

}  // namespace

GuiSkin DefaultSkin() {
  GuiSkin skin;
  skin.accent = kSaffron;

  skin.label.text.size = 17;
  skin.label.text.wrap = true;
  skin.label.normal.text = kLinen;
  skin.label.disabled = GuiStyle::Look{.text = kDisabled};

  GuiStyle& button = skin.button;
  button.text = {.size = 17, .bold = true, .align = Align::MiddleCenter};
  button.effect = GuiStyle::TextEffect::Shadow;
  button.normal = Face(0x664F3B, 0x513B2B, 0x7A634B, kOnButton);
  button.hover = Face(0x7D6752, 0x665140, 0x8A745C, kOnButton);
  button.pressed = Face(0x4A3627, 0x3B2A1F, 0x5A4630, kOnButton);
  button.disabled = Face(0x241D17, 0x241D17, 0x3A3026, kDisabled);
  button.radius = 4;
  button.lineWidth = 1;
  button.padding = {12, 6, 12, 6};
  button.margin = Edges::All(3);

  GuiStyle& field = skin.textField;
  field.text = {.size = 17, .align = Align::MiddleLeft};
  field.normal = Face(0x070504, 0x120D0A, 0x5A4630, kLinen);
  field.focused = Face(0x070504, 0x120D0A, 0xF2B950, kLinen);
  field.disabled = Face(0x241D17, 0x241D17, 0x3A3026, kDisabled);
  field.radius = 4;
  field.lineWidth = 1;
  field.padding = {10, 6, 10, 6};
  field.margin = Edges::All(3);

  GuiStyle& toggle = skin.toggle;
  toggle.text = {.size = 17, .align = Align::MiddleLeft};
  toggle.normal = Face(0x070504, 0x120D0A, 0x6E5A3A, kLinen);
  toggle.pressed = Face(0x241D17, 0x241D17, 0xF4E9CF, kLinen);
  toggle.disabled = Face(0x241D17, 0x241D17, 0x3A3026, kDisabled);
  toggle.radius = 4;
  toggle.lineWidth = 1.4f;
  toggle.margin = Edges::All(3);

  GuiStyle& slider = skin.slider;  // `normal` is the ground, `pressed` the knob
  slider.normal = Face(0x070504, 0x120D0A, 0x3F3123, kLinen);
  slider.pressed = Face(0x8A6B50, 0x553E2D, 0xCDBE9F, kLinen);
  slider.disabled = Face(0x3A3026, 0x241D17, 0x3A3026, kDisabled);
  slider.radius = 12;
  slider.lineWidth = 1;
  slider.margin = Edges::All(3);

  GuiStyle& bar = skin.scrollBar;  // `normal` is the ground, `pressed` the thumb
  bar.normal.fill = Color::Rgb(0x0B0806);
  bar.pressed = GuiStyle::Look{.fill = Color::Rgb(0x6E5A3A)};
  bar.radius = 3;

  GuiStyle& hint = skin.hint;
  hint.text = {.size = 15, .wrap = true};
  hint.normal = Face(0x1C140E, 0x0E0A07, 0xC9A15A, kSecond);
  hint.radius = 6;
  hint.lineWidth = 1.4f;
  hint.padding = {10, 8, 10, 8};
  return skin;
}

}  // namespace engine
