/*
 * Compares the letter sheets in memory with their textures on the graphics device. OnDevice reads
 * a texture back through a framebuffer, and the test follows one sheet as letters are added and as
 * the device is restored. Asking for Page is what brings the texture up to date; laying out text
 * alone changes only the picture in memory.
 */
#include <gmock/gmock.h>

#include "engine/graphics/device_picture.h"
#include "engine/graphics/gl.h"
#include "engine/graphics/texture.h"
#include "engine/text/text_engine.h"
#include "support/screen_test.h"

namespace engine {
namespace {

class TextPages : public tests::ScreenTest {
 protected:
  TextPages() : ScreenTest(16, 16) {}

  // The device keeps a letter's alpha as red.
  static std::vector<std::byte> OnDevice(const Texture& texture) {
    std::vector<std::uint8_t> pixels(std::size_t{4} * texture.Width() * texture.Height());
    GLuint framebuffer = 0;
    gl.GenFramebuffers(1, &framebuffer);
    gl.BindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    gl.FramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D,
                            texture.DeviceName(), 0);
    gl.ReadPixels(0, 0, texture.Width(), texture.Height(), GL_RGBA, GL_UNSIGNED_BYTE,
                  pixels.data());
    // Deleting the bound framebuffer also unbinds it, so later reads are not affected.
    gl.DeleteFramebuffers(1, &framebuffer);
    std::vector<std::byte> red;
    for (std::size_t i = 0; i < pixels.size(); i += 4) red.push_back(std::byte{pixels[i]});
    return red;
  }
};

TEST_F(TextPages, BringNewLettersToTheDevice) {
  TextEngine texts;
  texts.Layout("first", {});
  const Handle<Texture> page = texts.Page(0);
  EXPECT_TRUE(OnDevice(*page) == texts.PagePicture(0).Levels[0]);

  TextStyle large;
  large.Size = 150;
  texts.Layout("then more", large);
  // The new letters are in the picture but not yet in the texture, since Page was not called after
  // the layout.
  EXPECT_FALSE(OnDevice(*page) == texts.PagePicture(0).Levels[0]);
  EXPECT_EQ(texts.Page(0), page);
  EXPECT_TRUE(OnDevice(*page) == texts.PagePicture(0).Levels[0]);

  screen_.RestoreDevice();
  // Page is called again here, so the sheet has its contents after the restore.
  EXPECT_TRUE(OnDevice(*texts.Page(0)) == texts.PagePicture(0).Levels[0]);
}

}  // namespace
}  // namespace engine
