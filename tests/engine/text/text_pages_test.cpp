#include <gmock/gmock.h>

#include "engine/graphics/gl.h"
#include "engine/graphics/texture.h"
#include "engine/text/text_engine.h"
#include "support/screen_test.h"

namespace engine {
namespace {

class TextPages : public tests::ScreenTest {
 protected:
  TextPages() : ScreenTest(16, 16) {}

  static std::vector<std::uint8_t> OnDevice(const Texture& texture) {
    std::vector<std::uint8_t> pixels(std::size_t{4} * texture.Width() * texture.Height());
    GLuint framebuffer = 0;
    gl.GenFramebuffers(1, &framebuffer);
    gl.BindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    gl.FramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D,
                            texture.DeviceName(), 0);
    gl.ReadPixels(0, 0, texture.Width(), texture.Height(), GL_RGBA, GL_UNSIGNED_BYTE,
                  pixels.data());
    gl.DeleteFramebuffers(1, &framebuffer);
    return pixels;
  }
};

TEST_F(TextPages, BringNewLettersToTheDevice) {
  TextEngine texts;
  texts.Layout("first", {});
  const Handle<Texture> page = texts.Page(0);
  EXPECT_TRUE(OnDevice(*page) == texts.PagePicture(0).Rgba);

  TextStyle large;
  large.Size = 150;
  texts.Layout("then more", large);
  EXPECT_FALSE(OnDevice(*page) == texts.PagePicture(0).Rgba);
  EXPECT_EQ(texts.Page(0), page);
  EXPECT_TRUE(OnDevice(*page) == texts.PagePicture(0).Rgba);

  screen_.RestoreDevice();
  EXPECT_TRUE(OnDevice(*texts.Page(0)) == texts.PagePicture(0).Rgba);
}

}  // namespace
}  // namespace engine
