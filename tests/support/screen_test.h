#pragma once

#include <array>
#include <filesystem>
#include <gtest/gtest.h>
#include <memory>
#include <string>

#include "engine/graphics/display.h"
#include "engine/graphics/picture.h"

namespace tests {

// Where the pictures that tests take land, to be looked at: the folder in TORNVALE_PICTURES.
std::filesystem::path PictureFile(const std::string& name);
void SavePicture(const std::string& name, const engine::Picture& picture);

// Red, green, blue and alpha, 0 to 255.
using Pixel = std::array<int, 4>;
Pixel PixelAt(const engine::Picture& picture, int x, int fromTop);

// A fixture with a screen of its own, drawn by software and shown nowhere.
class ScreenTest : public testing::Test {
 protected:
  explicit ScreenTest(int width = 1280, int height = 720);
  // Saves the screen as NAME.png.
  void Photograph(const std::string& name);

  engine::Display screen_;
};

}  // namespace tests
