/*
 * Decides where a file of an update may be written, and tests such paths again when they return
 * from a list on the disk. `TargetOf` turns the server's folder and name into a path that starts
 * with a known archive, or says why not; `IsPatchPath` accepts only paths whose archive name is
 * already in that normalized form.
 */
#include "gamefiles/update/patch_target.h"

#include <algorithm>

#include "engine/platform/texts.h"
#include "gamedata/archives/archive_path.h"
#include "gamefiles/lists/archive_names.h"
#include "gamefiles/lists/repair_manifest.h"

namespace gamefiles {
namespace {

constexpr std::string_view WindowsEndings[] = {".pdb",      ".dll", ".bat", ".sys", ".cmd",
                                               ".manifest", ".msi", ".exe", ".ocx"};

bool EndsWith(std::string_view name, std::string_view ending) {
  // The length is compared first, as the subtraction would wrap for a name shorter than the
  // ending.
  return name.size() >= ending.size() &&
         engine::EqualIgnoringCase(name.substr(name.size() - ending.size()), ending);
}

// They would break the lines of the lists that name the file.
bool HasControlCharacter(std::string_view text) {
  return std::any_of(text.begin(), text.end(),
                     [](char c) { return static_cast<unsigned char>(c) < ' ' || c == '\x7F'; });
}

}  // namespace

PatchTarget TargetOf(const net::PatchFile& file) {
  const auto refuse = [](const char* why) { return PatchTarget{{}, why}; };
  if (HasControlCharacter(file.Name) || HasControlCharacter(file.Folder))
    return refuse("control characters in its name");
  // Comes before the refusals below, so a Windows program is marked as meant for others even when
  // it lies outside an archive.
  for (std::string_view ending : WindowsEndings)
    if (EndsWith(file.Name, ending)) return {{}, {}, true};
  if (EndsWith(file.Name, ".pk2")) return refuse("a whole pk2 is never written");
  if (!file.IntoArchive || file.Folder.empty()) return refuse("not inside a pk2");

  std::string folder = engine::ReplaceAll(file.Folder, "\\", "/");
  while (folder.ends_with('/')) folder.pop_back();
  // Without a slash `find` gives npos, and `min` makes that the length: "Media" is then all
  // archive name and the rest is empty. For "Media/Config" and "A.txt", `slash` is 5 and `inside`
  // becomes "/Config/A.txt".
  const auto slash = std::min(folder.find('/'), folder.size());
  const auto archive = NormalizeArchiveName(folder.substr(0, slash));
  if (!archive) return refuse("no pk2 at the start of the path");
  const std::string inside = folder.substr(slash) + "/" + file.Name;
  // `inside` always starts with a slash, which is left out for the test.
  if (!IsSafePath(inside.substr(1))) return refuse("an unsafe path");
  return {std::string(*archive) + "/" + gamedata::NormalizePath(inside)};
}

bool IsPatchPath(std::string_view path) {
  const auto slash = path.find('/');
  // An unknown archive gives no name and so equals nothing; a known one in another spelling fails
  // too.
  return slash != path.npos && !HasControlCharacter(path) && IsSafePath(path) &&
         NormalizeArchiveName(path.substr(0, slash)) == path.substr(0, slash);
}

}  // namespace gamefiles
