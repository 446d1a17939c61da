#include <gmock/gmock.h>
#include <png.h>

#include "engine/text/text_engine.h"
#include "painter.h"

namespace engine {
namespace {

constexpr const char* kAllScripts =
    "Vale Привет Đường ngọc مرحبا 123 بالعالم สวัสดี 你好世界 こんにちは 안녕하세요 ←↑→↓ 😀👍🏽";

void Save(const Picture& picture, const std::string& name) {
  const char* folder = std::getenv("TORNVALE_PICTURES");
  if (!folder) return;
  std::filesystem::create_directories(folder);
  png_image image{};
  image.version = PNG_IMAGE_VERSION;
  image.width = picture.width;
  image.height = picture.height;
  image.format = PNG_FORMAT_RGBA;
  png_image_write_to_file(&image, (std::filesystem::path(folder) / name).c_str(), 0,
                          picture.rgba.data(), 0, nullptr);
}

TEST(TextPictures, EveryScriptAtEverySize) {
  TextEngine texts;
  Painter painter(texts, 1700, 400, Color::Rgb(0x1D1812));
  float y = 8;
  for (const float size : {8.0f, 13.0f, 17.0f, 24.0f, 32.0f, 48.0f}) {
    TextStyle style;
    style.size = size;
    const TextLayout& layout = texts.Layout(kAllScripts, style);
    painter.Draw(layout, {8, y}, Color::Rgb(0xF0E6D2));
    y += layout.size.y + 4;
    style.bold = true;
    if (size < 32) {
      const TextLayout& bold = texts.Layout(kAllScripts, style);
      painter.Draw(bold, {8, y}, Color::Rgb(0xF0E6D2));
      y += bold.size.y + 4;
    }
  }
  Save(painter.Result(), "text-scripts.png");
}

}  // namespace
}  // namespace engine
