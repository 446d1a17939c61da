#include <algorithm>

#include "sample/files/icons/icon.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

const std::string Folder = "interface/hitcount/";

struct Lettering {
  std::string_view Name, Text;
  double Width, Height;
  double Letters = Height;  // as high as that, in the middle
};
// Half as high as the numbers that they stand among.
constexpr Lettering Words[] = {{"critical", "critical", 96, 24},
                               {"blocking", "block", 120, 56, 22},
                               {"resist", "resist", 120, 56, 22}};

// Bold and leaning forward: the face in one picture, its dark rim in the other, so that colours
// laid over them leave the rim dark. They are as high as the picture and as slim as that wants:
// phones draw it broader.
void AddLetters(Paintings& paintings, const Lettering& word) {
  constexpr double Lean = 0.105, Capital = 0.72, Rim = 0.075;  // of the size, but for the lean
  const double size = word.Letters / (Capital + 2 * Rim), rim = size * Rim, high = size * Capital;
  const Outline letters = Canvas::TextOutline(word.Text, size, true);
  const double width = Canvas::TextWidth(word.Text, {.Size = size, .Bold = true});
  const double slim = std::min(1.0, (word.Width - Lean * high) / (width + rim));
  for (const bool shadow : {false, true}) {
    Canvas canvas(word.Width, word.Height);
    cairo_translate(canvas.Pen(), (word.Width - width * slim - Lean * high) / 2,
                    (word.Height + high) / 2);
    const cairo_matrix_t lean{slim, 0, -Lean, 1, 0, 0};
    cairo_transform(canvas.Pen(), &lean);
    if (shadow) {
      canvas.Stroke(letters, Rgb(0x180C06, 0.92), 2 * rim);
      canvas.Fill(letters, Rgb(0x180C06, 0.92));
    } else {
      canvas.Fill(letters, Paint(Rgb(0xFFFFFF), Rgb(0xE6D5AE), -high, 0));
    }
    paintings.push_back(
        {Folder + std::string(word.Name) + (shadow ? "_shadow" : ""), std::move(canvas)});
  }
}

// The keys of the PIN pad.
void AddKeys(Paintings& paintings) {
  constexpr double Width = 84, Height = 56;
  constexpr std::pair<std::string_view, ButtonLook> Looks[] = {
      {"", ButtonLook::Plain}, {"_focus", ButtonLook::Focus}, {"_press", ButtonLook::Press}};
  for (const char key : std::string_view("0123456789cx"))
    for (const auto& [ending, look] : Looks) {
      Canvas canvas(Width, Height, 1.5);
      DrawButton(canvas, 2, 2, Width - 4, Height - 6, dye::Walnut, look);
      const double middle = Height / 2 - 2 + (look == ButtonLook::Press ? 0.9 : 0);
      if (key == 'x')
        DrawSign(canvas, "left", Width / 2 - 12, middle - 11, 22);
      else
        canvas.Text(
            key == 'c' ? "C" : std::string_view(&key, 1), Width / 2, middle,
            {.Size = 27, .Ink = Rgb(0xFEFBD8), .At = Align::Centre, .Bold = true, .Shadow = true});
      paintings.push_back({std::string("interface/2secret/sec_num_") + key + std::string(ending),
                           std::move(canvas)});
    }
}

}  // namespace

Paintings NumberSkins() {
  Paintings paintings;
  for (char digit = '0'; digit <= '9'; ++digit) {
    const std::string name = std::string("hitcount_") + digit;
    AddLetters(paintings, {name, std::string_view(&digit, 1), 24, 40});
  }
  for (const Lettering& word : Words) AddLetters(paintings, word);
  AddKeys(paintings);
  return paintings;
}

}  // namespace sample
