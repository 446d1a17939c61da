/*
 * Presses the picture key twice on the login screen and expects two new files, comparing the
 * pictures found before and after.
 */
#include <filesystem>
#include <set>

#include "engine/input/keys.h"
#include "engine/phone/phone_layer.h"
#include "support/login_road.h"

namespace tests {
namespace {

class ScreenshotTest : public LoginRoad {
 protected:
  std::set<std::filesystem::path> Pictures() {
    std::set<std::filesystem::path> found;
    const engine::PhoneFolders& folders = app_->Engine().Phone().Folders();
    for (const auto& parent : {folders.AppData.parent_path(), folders.Persistent}) {
      // With an error code a missing folder gives an empty walk instead of an exception.
      std::error_code none;
      for (const auto& file : std::filesystem::directory_iterator(parent / "ScreenShot", none))
        if (file.path().extension() == ".jpg" && file.file_size() > 0) found.insert(file.path());
    }
    return found;
  }
};

TEST_F(ScreenshotTest, EachPressLeavesAPictureOfItsOwn) {
  Begin();
  ASSERT_TRUE(ReachScreen(login::StartScreen::Login));
  const auto before = Pictures();
  Press(engine::Key::Print);
  Press(engine::Key::Print);
  // If both presses wrote to the same name, the count would rise by one only and the wait would
  // fail.
  EXPECT_TRUE(app_->Until([&] { return Pictures().size() == before.size() + 2; }));
  // Only the new ones are removed.
  for (const auto& picture : Pictures())
    if (!before.contains(picture)) std::filesystem::remove(picture);
}

}  // namespace
}  // namespace tests
