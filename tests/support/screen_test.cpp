#include "support/screen_test.h"

#include <cstdlib>

// The graphics driver leaks a little at its end. Its libraries stay loaded, so that the leak check
// can tell whose memory that is, and leaves it out.
extern "C" int dlclose(void*) {
  return 0;
}
extern "C" const char* __lsan_default_suppressions() {
  return "leak:libgallium\nleak:swrast_dri.so\nleak:libEGL\nleak:libGLX\nleak:libGLESv2\n"
         "leak:libLLVM\nleak:libdrm\nleak:libSDL2\n";
}

namespace tests {

std::filesystem::path PictureFile(const std::string& name) {
  const char* folder = std::getenv("TORNVALE_PICTURES");
  const std::filesystem::path into = folder && *folder ? folder : "build/pictures";
  std::filesystem::create_directories(into);
  return into / (name + ".png");
}

void SavePicture(const std::string& name, const engine::Picture& picture) {
  engine::WritePng(PictureFile(name), picture);
}

Pixel PixelAt(const engine::Picture& picture, int x, int fromTop) {
  const std::uint8_t* pixel = picture.At(x, fromTop);
  return {pixel[0], pixel[1], pixel[2], pixel[3]};
}

ScreenTest::ScreenTest(int width, int height)
    : screen_({.width = width, .height = height, .window = false}) {}

void ScreenTest::Photograph(const std::string& name) {
  SavePicture(name, screen_.Read());
}

}  // namespace tests
