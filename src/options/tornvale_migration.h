#pragma once

#include <filesystem>
#include <set>
#include <string>
#include <string_view>

namespace engine {
class Preferences;
struct PhoneFolders;
}  // namespace engine

namespace options {

// An earlier build had another name, which stands in the keys and files that it has left. They move
// over before anything reads them. Main thread only.
class TornvaleMigration {
 public:
  explicit TornvaleMigration(engine::Preferences& stored) : stored_(stored) {}

  // Everything that is known to have been stored; what fails is logged and stays for the next
  // start.
  void AtStart(const engine::PhoneFolders& folders);

  // Each key is looked at once a run; the current value wins. They answer the key.
  std::string_view MigrateIntKey(std::string_view key);
  std::string_view MigrateStringKey(std::string_view key);
  // `pattern` is the current name, such as "tornvale_font_*.ttf".
  static void MigrateOldFile(const std::filesystem::path& folder, std::string_view pattern);

  // Empty where there is nothing to change.
  static std::string ToOldName(std::string_view name);
  static std::string ToCurrentName(std::string_view name);

 private:
  enum class Found { Nothing, OldOnly, Both };
  Found FindOldKeyName(std::string_view key, std::string& oldName);

  engine::Preferences& stored_;
  std::set<std::string, std::less<>> handled_;
};

}  // namespace options
