/*
 * Moves saved preferences and files from an old name to the current one. AtStart takes the known
 * keys first, saves them, then turns to the files. A key goes through FindOldKeyName, which builds
 * the old spelling and tells which of the two names is stored; the callers copy and delete by
 * that. Files are found by the old pattern and renamed one at a time.
 */
#include "options/tornvale_migration.h"

#include <utility>

#include "engine/log/app_log.h"
#include "engine/phone/phone_values.h"
#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "engine/preferences/preferences.h"

namespace options {

namespace {

using Names = std::pair<std::string_view, std::string_view>;
// The current text comes first, the old one second; the two directions differ only in which member
// they search for.
constexpr Names RenamedTexts[] = {
    {"Tornvale", "Vardel"}, {"tornvale", "vardel"}, {"TORNVALE", "VARDEL"}};

std::string Renamed(std::string_view name, std::string_view Names::*from,
                    std::string_view Names::*to) {
  std::string renamed(name);
  for (const Names& names : RenamedTexts)
    renamed = engine::ReplaceAll(renamed, names.*from, names.*to);
  return renamed == name ? std::string() : renamed;
}

}  // namespace

std::string TornvaleMigration::ToOldName(std::string_view name) {
  return Renamed(name, &Names::first, &Names::second);
}
std::string TornvaleMigration::ToCurrentName(std::string_view name) {
  return Renamed(name, &Names::second, &Names::first);
}

void TornvaleMigration::AtStart(const engine::PhoneFolders& folders) {
  try {
    MigrateIntKey("Tornvale.CameraView");
    MigrateStringKey("tornvale_options");
    for (const char* key :
         {"tornvale.autoquest", "tornvale.autoquest.chain", "tornvale.questwalk.hunt"})
      MigrateIntKey(key);
    // Saved before the files are touched, so an exception from the file steps can't keep the moved
    // keys from being stored.
    stored_.Save();
    MigrateOldFile(folders.Persistent, "tornvale_font_*.ttf");
    MigrateOldFile(folders.Persistent, "tornvale_teleportcheck.txt");
    MigrateOldFile(folders.Temporary, "tornvale_teleportcheck.txt");
    MigrateOldFile(folders.Temporary, "tornvale_walklog.txt");
  } catch (const std::exception& error) {
    engine::AppendLogLine(std::string("old saved names: ") + error.what());
  }
}

// The set takes a key at its first visit, so a second call answers Nothing without asking the
// store. For "tornvale_options" it looks for "vardel_options".
TornvaleMigration::Found TornvaleMigration::FindOldKeyName(std::string_view key,
                                                           std::string& oldName) {
  if (!handled_.emplace(key).second) return Found::Nothing;
  oldName = ToOldName(key);
  if (oldName.empty() || !stored_.Has(oldName)) return Found::Nothing;
  return stored_.Has(key) ? Found::Both : Found::OldOnly;
}

std::string_view TornvaleMigration::MigrateIntKey(std::string_view key) {
  std::string old;
  const Found found = FindOldKeyName(key, old);
  if (found == Found::OldOnly) stored_.SetNumber(key, stored_.Number(old));
  // Also for Both: the old value is then deleted unread. For OldOnly the copy above has to come
  // first.
  if (found != Found::Nothing) stored_.Delete(old);
  return key;
}

std::string_view TornvaleMigration::MigrateStringKey(std::string_view key) {
  std::string old;
  const Found found = FindOldKeyName(key, old);
  if (found == Found::OldOnly) stored_.SetText(key, stored_.Text(old));
  if (found != Found::Nothing) stored_.Delete(old);
  return key;
}

void TornvaleMigration::MigrateOldFile(const std::filesystem::path& folder,
                                       std::string_view pattern) {
  const std::string oldPattern = ToOldName(pattern);
  // With an empty folder the target path would be relative to the working directory.
  if (oldPattern.empty() || folder.empty()) return;
  for (const auto& old : engine::ListFiles(folder, oldPattern)) {
    // "vardel_font_a.ttf" becomes "tornvale_font_a.ttf"; if that exists already, the old file is
    // removed instead.
    const std::string name = ToCurrentName(old.filename().string());
    if (name.empty()) continue;
    try {
      if (std::filesystem::exists(folder / name))
        std::filesystem::remove(old);
      else
        std::filesystem::rename(old, folder / name);
    } catch (const std::exception& error) {
      engine::AppendLogLine("old saved file " + old.string() + ": " + error.what());
    }
  }
}

}  // namespace options
