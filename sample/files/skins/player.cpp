/*
 * Paints the bars, warnings, selection line and berserk pictures of the player frame. PlayerSkins
 * gathers them in one list; the helpers either return a finished canvas or, for berserk, add six
 * pictures for one pair of colours. Animations are sheets of frames in a single canvas, where the
 * frame number gives the column by remainder and the row by whole division.
 */
#include <cmath>

#include "sample/files/icons/icon.h"
#include "sample/files/paint/noise.h"
#include "sample/files/paint/paper.h"
#include "sample/files/skins/parts.h"
#include "sample/files/skins/skins.h"

namespace sample {
namespace {

const std::string Folder = "interface/playerminiinfo/";

Canvas Fill(double width, double height, BarFill fill, double top = 0, double bottom = 0) {
  Canvas canvas(width, height);
  // The picture keeps its full height, and `top` and `bottom` stay clear around the bar: 8 high
  // with 0.6 and 3 leaves a fill of 4.4.
  DrawFill(canvas, 0, top, width, height - top - bottom, fill, 1.8);
  return canvas;
}

// Eight frames, four beside each other: the whole ground of a bar comes and goes in its own dye.
Canvas Warning(double width, double height, Colour dye) {
  constexpr double FrameWidth = 128, FrameHeight = 32;
  Canvas canvas(4 * FrameWidth, 2 * FrameHeight, 1);
  for (int frame = 0; frame < 8; ++frame) {
    // Rises from 0 at frame 0 to 0.8 at frame 4 and falls to 0.2 at frame 7, so the step back to
    // frame 0 is as small as the others. Dividing by 4.0 keeps the fractions that whole numbers
    // would drop.
    const double light = 0.8 * (1 - std::abs(frame - 4) / 4.0);
    canvas.Moved(frame % 4 * FrameWidth, frame / 4 * FrameHeight, [&] {
      canvas.Fill(Outline::Box(4, 0, width, height), Fade(dye, 0.65 * light));
      DrawRim(canvas, 3, 0, width + 2, height, 3, Fade(Mix(dye, Rgb(0xFFFFFF), 0.45), light), 1.6);
    });
  }
  return canvas;
}

// The line round the player frame when the own character is chosen; the picture begins 4 left of
// the frame and 3 above it.
Canvas Selection() {
  Canvas canvas(256, 128, 1);
  canvas.Moved(4, 3, [&] {
    const Colour line = dye::Saffron;
    canvas.Stroke(Outline::Arc(39, 31, 29.6, 0.9, 5.2), line, 1.8);
    // The last point lies on the start of the arc: 39 + 29.6 cos 0.9 is 57.4 and 31 + 29.6 sin 0.9
    // is 54.2. Whoever moves the arc must move this point too.
    const Point edge[] = {{58, -1}, {211, -1}, {211, 70}, {60, 70}, {57.4, 54.2}};
    canvas.Stroke(Outline::Polygon(edge, false), line, 1.8);
  });
  return canvas;
}

// The name is the stem of the six paths. The ember colours the glow, flame, rims and sparks, the
// dye the disc of the button.
struct Anger {
  std::string_view Name;
  Colour Ember, Dye;
};
constexpr Anger Angers[] = {{"pmi_jahwan", dye::Saffron, dye::Madder},
                            {"pmi_jahwan_02", Rgb(0xFF7A4C), dye::Plum}};

void AddBerserk(Paintings& paintings, const Anger& anger) {
  const std::string path = Folder + std::string(anger.Name);
  {
    Canvas point(8, 8, 4);
    DrawDisc(point, {4, 4}, 2.6, anger.Ember,
             {.Ragged = 0.4, .Rim = 0.7, .RimInk = Rgb(0xFFF8E4), .Seed = 3, .Shadow = 0.5});
    paintings.push_back({path, std::move(point)});
  }
  {
    Canvas glow(78, 76);
    // Ten faint discs, from radius 30.35 down to 25.4, lie on each other, so the glow grows
    // stronger inwards. The hole is cut afterwards, or the discs would cover the middle.
    for (int ring = 9; ring >= 0; --ring)
      glow.Fill(Outline::Disc(39, 31, 25.4 + ring * 0.55), Fade(anger.Ember, 0.09));
    glow.Erase(Outline::Disc(39, 31, 24.5));
    paintings.push_back({path + "_glow", std::move(glow)});
  }
  {
    Canvas face(48, 48);
    DrawSign(face, "flame", 4, 4, 40, Fade(anger.Ember, 0.85));
    paintings.push_back({path + "_face", std::move(face)});
  }
  for (const bool press : {false, true}) {
    Canvas button(48, 48);
    DrawDisc(button, {24, 24}, 20, press ? Mix(anger.Dye, dye::Ink, 0.3) : anger.Dye,
             {.Ragged = 1.4, .Rim = 2.2, .RimInk = anger.Ember, .Seed = 8});
    DrawSign(button, "flame", 11, press ? 11.6 : 10.6, 26);
    paintings.push_back({path + (press ? "_button_press" : "_button"), std::move(button)});
  }
  // Sixteen frames of embers that rise and go out.
  Canvas burn(128, 64, 1);
  for (int frame = 0; frame < 16; ++frame)
    burn.Moved(frame % 8 * 16, frame / 8 * 28, [&] {
      // Begins anew with the same seed in each frame, so the seven embers keep their start, place
      // and size; one generator for all frames would make them jump.
      Random random(5);
      for (int ember = 0; ember < 7; ++ember) {
        const double start = random.Next(), x = random.Between(4, 12), size = random.Between(1, 2);
        // Sixteen frames are one full round, so the last leads back into the first. An ember with
        // start 0.5 is halfway up at frame 0, at y = 13.5, and is born again at the bottom, at y =
        // 23, at frame 8.
        const double age = std::fmod(start + frame / 16.0, 1);
        const double y = 23 - 19 * age, sway = std::sin(age * 6 + ember) * 2;
        const double left = size * (1 - age);
        const Point scrap[] = {{x + sway, y - 1.5 * left},
                               {x + sway + left, y},
                               {x + sway, y + 1.5 * left},
                               {x + sway - left, y}};
        burn.Fill(Outline::Polygon(scrap), Mix(Rgb(0xFFF3C8), anger.Ember, age));
      }
    });
  paintings.push_back({path + "_burn", std::move(burn)});
}

}  // namespace

Paintings PlayerSkins() {
  Paintings paintings;
  paintings.push_back({Folder + "pmi_hp", Fill(124, 12, BarFill::Health)});
  paintings.push_back({Folder + "pmi_mp", Fill(124, 12, BarFill::Mana)});
  paintings.push_back({Folder + "pmi_pet_hp", Fill(112, 8, BarFill::Health, 0.6, 3)});
  paintings.push_back({Folder + "pmi_pet_hgp", Fill(112, 8, BarFill::Work, 1, 3.4)});
  paintings.push_back({Folder + "pmi_hp_cha_effect_caution", Warning(124, 12, Rgb(0xE0573A))});
  paintings.push_back({Folder + "pmi_mp_cha_effect_caution", Warning(124, 12, Rgb(0x6C93E8))});
  paintings.push_back({Folder + "pet_hp_effect_caution", Warning(106, 7, Rgb(0xE0573A))});
  paintings.push_back({Folder + "pmi_select", Selection()});
  {
    Canvas button(20, 20);
    DrawDisc(button, {10, 10}, 8, Rgb(0x241A13),
             {.Ragged = 0.6, .Rim = 1.1, .RimInk = dye::Rim, .Seed = 5, .Shadow = 0.4});
    DrawSign(button, "plus", 5.4, 5.4, 9.2);
    paintings.push_back({Folder + "pmi_button", std::move(button)});
  }
  for (const Anger& anger : Angers) AddBerserk(paintings, anger);
  return paintings;
}

}  // namespace sample
