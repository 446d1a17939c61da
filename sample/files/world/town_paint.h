#pragma once

#include <string>

#include "sample/files/game_files.h"
#include "sample/files/models/shape.h"
#include "sample/files/paint/canvas.h"

namespace sample {

// Everything that is built shares one picture; these are its parts.
namespace town {
inline constexpr const char* Material = "town";
inline constexpr float Width = 1024, Height = 1280;

// A part of the picture, in pixels; a rim of it stays unseen, where smaller versions of the picture
// run into their neighbours.
inline Patch Part(float x, float y, float width, float height, float rim = 4) {
  return {Material, (x + rim) / Width, (y + rim) / Height, (width - 2 * rim) / Width,
          (height - 2 * rim) / Height};
}
inline Patch Roof(int dye) {
  return Part(static_cast<float>(dye) * 256, 0, 256, 256);
}  // 0 to 3
inline Patch Wall(int kind) {  // 0 to 2
  return Part(kind == 1 ? 512 : 0, kind == 2 ? 512 : 256, 512, 256);
}
inline Patch Gable(int kind) {  // 0, 1
  return Part(kind == 0 ? 512 : 768, 512, 256, 256);
}
inline Patch Stone() {
  return Part(0, 768, 256, 256);
}
inline Patch PaleStone() {
  return Part(256, 768, 256, 256);
}
inline Patch Wood() {
  return Part(512, 768, 256, 128);
}
inline Patch DarkWood() {
  return Part(512, 896, 256, 128);
}
inline Patch Layers() {
  return Part(0, 1024, 512, 256);
}  // of torn rock
inline Patch Paving() {
  return Part(512, 1024, 256, 256);
}
// The windows on a wall: their middles, as shares of its height, and their sizes in its pixels.
inline constexpr double UpperRow = 0.28, LowerRow = 0.76;
inline constexpr Vec2 Upper{32, 48}, Lower{42, 56};
enum class Dye { Linen, Dark, Gold, Madder, Saffron, Moss, Indigo, Plum, Glow };
inline Patch Plain(Dye dye) {
  const int number = static_cast<int>(dye);
  return Part(768 + static_cast<float>(number % 4) * 64, 768 + static_cast<float>(number / 4) * 64,
              64, 64, 10);
}
// Small pictures in a square of four by four.
inline Patch Small(int number) {
  return Part(768 + static_cast<float>(number % 4) * 64, 1024 + static_cast<float>(number / 4) * 64,
              64, 64, 2);
}
inline Patch Board(int number) {
  return Small(number);
}  // 0 to 8: what hangs over a shop
inline Patch Goods(int kind) {
  return Small(9 + kind);
}  // 0 to 2, from above
// The town's banner, from above: its heron, and what hangs below that.
inline Patch BannerPart(int part) {
  return Part(832 + static_cast<float>(part) * 64, 896, 64, part == 0 ? 64 : 32, 2);
}
inline Patch BarrowName() {
  return Part(832, 1216, 192, 64, 2);
}
// As bright by night: lamps and flames.
inline Patch Shining(Dye dye) {
  Patch patch = Plain(dye);
  patch.Shines = true;
  return patch;
}
inline Patch Door(int kind) {  // 0 to 3
  return Part(768 + static_cast<float>(kind) * 64, 960, 64, 64, 2);
}
// A window behind which somebody is at home.
inline Patch LitPane() {
  Patch patch = Small(12);
  patch.LitByNight = true;
  return patch;
}
}  // namespace town

// Plants share another: four scraps of leaves in a row, from dark to light, and skirts of firs.
namespace plants {
inline constexpr const char* Material = "plants";
inline constexpr float Width = 512, Height = 768;
inline Patch Scrap(int leaves, int light) {  // each 0 to 3
  return {Material, (static_cast<float>(light) * 128 + 1) / Width,
          (static_cast<float>(leaves) * 128 + 1) / Height, 126 / Width, 126 / Height};
}
inline Patch Skirt(int kind) {  // 0, 1
  return {Material, static_cast<float>(kind) * 256 / Width, 514 / Height, 256 / Width,
          126 / Height};
}
// Grass, flowers, reeds: what grows at one's feet.
inline Patch Tuft(int kind) {
  return {Material, static_cast<float>(kind * 128 + 129) / Width, 661 / Height, 126 / Width,
          104 / Height};
}
inline Patch Bark() {
  return {Material, 4 / Width, 660 / Height, 100 / Width, 100 / Height};
}
}  // namespace plants

Canvas TownPicture();

// The two pictures, and the materials that name them: "prim/mtrl/town.bmt" and "plants.bmt".
GameFiles SceneryPaint();

}  // namespace sample
