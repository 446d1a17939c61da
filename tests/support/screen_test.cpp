/*
 * Saves what tests have drawn as PNG files and reads single pixels back for comparison.
 */
#include "support/screen_test.h"

#include <cstdlib>

namespace tests {

std::filesystem::path PictureFile(const std::string& name) {
  const char* folder = std::getenv("TORNVALE_PICTURES");
  // An empty variable counts as unset. The folder is then relative to wherever the test program
  // was started.
  const std::filesystem::path into = folder && *folder ? folder : "build/pictures";
  std::filesystem::create_directories(into);
  return into / (name + ".png");
}

void SavePicture(const std::string& name, const engine::Picture& picture) {
  engine::WritePng(PictureFile(name), picture);
}

Pixel PixelAt(const engine::Picture& picture, int x, int fromTop) {
  // The bytes widen to int, so the difference of two pixels can be negative.
  const std::uint8_t* pixel = picture.At(x, fromTop);
  return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

ScreenTest::ScreenTest(int width, int height)
    : screen_({.width = width, .height = height, .Window = false}) {}

void ScreenTest::Photograph(const std::string& name) {
  SavePicture(name, screen_.Read());
}

}  // namespace tests
