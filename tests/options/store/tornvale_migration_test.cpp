/*
 * Carries preferences and files from names with "vardel" over to names with "tornvale". AtStart
 * goes through the stored keys and the persistent folder, and what already exists under the
 * current name wins over the old one, which is removed either way.
 */
#include "options/tornvale_migration.h"

#include <gmock/gmock.h>

#include "engine/phone/phone_values.h"
#include "engine/platform/files.h"
#include "engine/preferences/preferences.h"
#include "support/temporary_folder.h"

namespace options {
namespace {

TEST(TornvaleMigration, MovesOldKeysAndFilesOverOnce) {
  const tests::TemporaryFolder folder;
  engine::Preferences stored(folder / "preferences");
  stored.SetNumber("Vardel.CameraView", 2);
  stored.SetText("vardel_options", "old");
  // Present under both names: the current text stays and the old key is deleted.
  stored.SetText("tornvale_options", "current");
  stored.SetNumber("vardel.autoquest", 1);
  const auto write = [&](const char* name, std::string_view text) {
    engine::WriteFile(folder / name, engine::AsBytes(text));
  };
  write("vardel_font_1.ttf", "old");
  write("vardel_font_2.ttf", "old");
  // The same for files: font 2 keeps its current content, while font 1 has no counterpart and is
  // moved.
  write("tornvale_font_2.ttf", "current");

  TornvaleMigration migration(stored);
  migration.AtStart({.Persistent = folder.Path()});
  EXPECT_EQ(stored.Number("Tornvale.CameraView"), 2);
  EXPECT_EQ(stored.Text("tornvale_options"), "current");
  EXPECT_EQ(stored.Number("tornvale.autoquest"), 1);
  for (const char* key : {"Vardel.CameraView", "vardel_options", "vardel.autoquest"})
    EXPECT_FALSE(stored.Has(key)) << key;
  EXPECT_EQ(engine::ReadTextFile(folder / "tornvale_font_1.ttf"), "old");
  EXPECT_EQ(engine::ReadTextFile(folder / "tornvale_font_2.ttf"), "current");
  EXPECT_TRUE(engine::ListFiles(folder.Path(), "vardel*").empty());

  // An old key that turns up again after the move is left alone, as the key has been dealt with
  // already.
  stored.SetNumber("Vardel.CameraView", 1);
  migration.MigrateIntKey("Tornvale.CameraView");
  EXPECT_TRUE(stored.Has("Vardel.CameraView"));
}

TEST(TornvaleMigration, ConvertsNames) {
  EXPECT_EQ(TornvaleMigration::ToOldName("Tornvale tornvale TORNVALE"), "Vardel vardel VARDEL");
  // Each occurrence within a name is replaced, and its capitals are kept.
  EXPECT_EQ(TornvaleMigration::ToCurrentName("vardel_Vardel"), "tornvale_Tornvale");
  EXPECT_EQ(TornvaleMigration::ToOldName("host"), "");
}

}  // namespace
}  // namespace options
