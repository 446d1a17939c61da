/*
 * Gives controls their default appearance as one plain value: colours, text sizes, spacing and
 * line widths. Most looks go through one helper, so controls share the same kind of box with a
 * gradient and a line. Fonts stay unset here; the constructor of `GuiSystem` puts them in right
 * after it has taken the skin.
 */
#include "engine/gui/gui_style.h"

namespace engine {
namespace {

constexpr Color Linen = Color::Rgb(0xF4E9CF);
constexpr Color Second = Color::Rgb(0xCDBE9F);
constexpr Color Saffron = Color::Rgb(0xF2B950);
constexpr Color OnButton = Color::Rgb(0xFEFBD8);
constexpr Color Disabled = Color::Rgb(0x999999);

// Always turns the gradient on, so a flat box takes the same colour twice, as the disabled button
// does with 0x241D17. No picture is set, which makes the box colours count.
GuiStyle::Look Face(std::uint32_t above, std::uint32_t below, std::uint32_t line, Color text) {
  return {.Text = text,
          .Fill = Color::Rgb(above),
          .FillBelow = Color::Rgb(below),
          .Line = Color::Rgb(line),
          .Gradient = true};
}

}  // namespace

GuiSkin DefaultSkin() {
  GuiSkin skin;
  skin.Accent = Saffron;

  skin.Label.Text.Size = 17;
  skin.Label.Text.Wrap = true;
  skin.Label.Normal.Text = Linen;
  // A state's look replaces `Normal` as a whole and inherits nothing from it. Here the fill and
  // line stay transparent, as a label has no box.
  skin.Label.Disabled = GuiStyle::Look{.Text = Disabled};

  GuiStyle& button = skin.Button;
  button.Text = {.Size = 17, .Bold = true, .Align = Align::MiddleCenter};
  button.Effect = GuiStyle::TextEffect::Shadow;
  button.Normal = Face(0x664F3B, 0x513B2B, 0x7A634B, OnButton);
  button.Hover = Face(0x7D6752, 0x665140, 0x8A745C, OnButton);
  button.Pressed = Face(0x4A3627, 0x3B2A1F, 0x5A4630, OnButton);
  button.Disabled = Face(0x241D17, 0x241D17, 0x3A3026, Disabled);
  button.Radius = 4;
  button.LineWidth = 1;
  // Left, top, right, bottom: a button 100 wide keeps 76 for its text.
  button.Padding = {12, 6, 12, 6};
  button.Margin = Edges::All(3);

  GuiStyle& field = skin.TextField;
  field.Text = {.Size = 17, .Align = Align::MiddleLeft};
  field.Normal = Face(0x070504, 0x120D0A, 0x5A4630, Linen);
  // Differs from `Normal` only in its line, which has the value of `Saffron`.
  field.Focused = Face(0x070504, 0x120D0A, 0xF2B950, Linen);
  field.Disabled = Face(0x241D17, 0x241D17, 0x3A3026, Disabled);
  field.Radius = 4;
  field.LineWidth = 1;
  field.Padding = {10, 6, 10, 6};
  field.Margin = Edges::All(3);

  GuiStyle& toggle = skin.Toggle;
  toggle.Text = {.Size = 17, .Align = Align::MiddleLeft};
  toggle.Normal = Face(0x070504, 0x120D0A, 0x6E5A3A, Linen);
  toggle.Pressed = Face(0x241D17, 0x241D17, 0xF4E9CF, Linen);
  toggle.Disabled = Face(0x241D17, 0x241D17, 0x3A3026, Disabled);
  toggle.Radius = 4;
  toggle.LineWidth = 1.4f;
  toggle.Margin = Edges::All(3);

  GuiStyle& slider = skin.Slider;  // `normal` is the ground, `pressed` the knob
  slider.Normal = Face(0x070504, 0x120D0A, 0x3F3123, Linen);
  slider.Pressed = Face(0x8A6B50, 0x553E2D, 0xCDBE9F, Linen);
  slider.Disabled = Face(0x3A3026, 0x241D17, 0x3A3026, Disabled);
  slider.Radius = 12;
  slider.LineWidth = 1;
  slider.Margin = Edges::All(3);

  GuiStyle& bar = skin.ScrollBar;  // `normal` is the ground, `pressed` the thumb
  // `Gradient` stays false here, so `Fill` alone colours the ground.
  bar.Normal.Fill = Color::Rgb(0x0B0806);
  bar.Pressed = GuiStyle::Look{.Fill = Color::Rgb(0x6E5A3A)};
  bar.Radius = 3;

  GuiStyle& hint = skin.Hint;
  hint.Text = {.Size = 15, .Wrap = true};
  hint.Normal = Face(0x1C140E, 0x0E0A07, 0xC9A15A, Second);
  hint.Radius = 6;
  hint.LineWidth = 1.4f;
  hint.Padding = {10, 8, 10, 8};
  return skin;
}

}  // namespace engine
