#include "gallery.h"

#include <gmock/gmock.h>

#include "engine/gui/gui_system.h"
#include "engine/text/text_engine.h"
#include "support/screen_test.h"

namespace gallery {
namespace {

class GalleryTest : public tests::ScreenTest {
 protected:
  void Frame() {
    engine::Component* components[] = {&gallery_};
    now_ += 1.0 / 60;
    system_.RunPass(components, {screen_.Width(), screen_.Height()}, now_);
    screen_.Clear({0, 0, 0, 1});
    system_.Render();
    texts_.EndFrame();
  }

  engine::TextEngine texts_;
  engine::GuiSystem system_{texts_};
  Gallery gallery_;
  double now_ = 0;
};

TEST_F(GalleryTest, LooksGoodOnEveryScreen) {
  system_.Failed = [](engine::Component&) { throw; };
  const struct {
    const char* name;
    int width, height;
  } screens[] = {
      {"gallery-phone", 2400, 1080}, {"gallery-small", 1280, 720}, {"gallery-upright", 1080, 2400}};
  for (const auto& screen : screens) {
    screen_.Resize(screen.width, screen.height);
    Frame();
    Frame();
    Photograph(screen.name);
  }
}

}  // namespace
}  // namespace gallery
