/*
 * Reads the manifest's text into zip and file entries, checks that the two agree, and writes them
 * back in the same form. Parse takes the lines in whatever order they come, so the checks that
 * need both lists wait for CheckFiles after the last line. Faults found within a line get its
 * number from ReadListLines; those of CheckFiles name the archive or file instead.
 */
#include "gamefiles/lists/repair_manifest.h"

#include <algorithm>
#include <fmt/format.h>
#include <map>
#include <unordered_set>
#include <utility>

#include "engine/platform/texts.h"
#include "gamedata/archives/archive_path.h"
#include "gamefiles/lists/archive_names.h"
#include "gamefiles/lists/list_fields.h"

namespace gamefiles {
namespace {

// Keeps the normalized name and not the text, so that archives can be matched by plain comparison
// from here on.
std::string ArchiveField(std::string_view text) {
  const auto name = NormalizeArchiveName(text);
  if (!name) throw ListError(fmt::format("'{}' is not one of the five PK2s", text));
  return std::string(*name);
}

std::int32_t OneNumber(const std::vector<std::string_view>& parts) {
  if (parts.size() != 2) throw ListError(fmt::format("'{}' takes 1 value", parts[0]));
  return SmallNumberField(parts[1]);
}

ManifestFileEntry ReadFileLine(std::string_view line) {
  // The name comes last and may hold blanks.
  std::string_view fields[4], rest = line;
  // The fourth cut falls behind the digest, so blanks still left in `rest` belong to the name: "my
  // file.txt" stays whole. The keyword itself is fields[0].
  for (auto& field : fields) {
    const auto blank = rest.find(' ');
    if (blank == rest.npos) throw ListError("a file line is: file <pk2> <size> <sha256> <name>");
    field = rest.substr(0, blank);
    rest.remove_prefix(blank + 1);
  }
  return {ArchiveField(fields[1]), NumberField(fields[2]), DigestField(fields[3]),
          engine::ReplaceAll(rest, "\\", "/")};
}

void CheckFiles(const RepairManifest& manifest) {
  struct Sum {
    std::int64_t Files = 0, Bytes = 0;
  };
  std::map<std::string_view, Sum> sums;
  // An archive without file lines gets its entry too, and has to declare 0 files and 0 bytes. The
  // keys are views into manifest.Zips, which must stay unchanged meanwhile.
  for (const auto& zip : manifest.Zips) sums[zip.Archive];

  std::int64_t total = 0;  // whoever adds up sizes later needs no care
  std::unordered_set<std::string> known;
  for (const auto& file : manifest.Files) {
    const auto refuse = [&](const std::string& why) {
      throw ListError(fmt::format("file {} {}: {}", file.Archive, file.Name, why));
    };
    const auto sum = sums.find(file.Archive);
    if (sum == sums.end()) refuse("no zip line for " + file.Archive);
    if (!IsSafePath(file.Name)) refuse("not a safe path");
    // Spellings that normalize to the same path count as one file. The archive in front keeps
    // equal paths in two archives apart.
    if (!known.insert(file.Archive + "/" + gamedata::NormalizePath(file.Name)).second)
      refuse("listed twice");
    // Checking the total is enough: sizes are 0 or more, so no archive's own sum can exceed it,
    // and the plain addition to Bytes can't overflow.
    total = AddSizes(total, file.Size);
    ++sum->second.Files;
    sum->second.Bytes += file.Size;
  }
  for (const auto& zip : manifest.Zips) {
    const Sum& sum = sums[zip.Archive];
    if (zip.FileCount != sum.Files)
      throw ListError(
          fmt::format("zip {}: count {}, {} file lines", zip.Archive, zip.FileCount, sum.Files));
    if (zip.Unpacked != sum.Bytes)
      throw ListError(
          fmt::format("zip {}: unpacked {}, files sum {}", zip.Archive, zip.Unpacked, sum.Bytes));
  }
}

}  // namespace

RepairManifest RepairManifest::Parse(std::string_view text) {
  RepairManifest manifest;
  bool hasFormat = false, hasVersion = false;
  auto title = ReadListLines(text, "manifest", [&](std::string_view line) {
    // Has to come before the split at blanks, which would tear up a name that holds some.
    if (line.starts_with("file ")) return manifest.Files.push_back(ReadFileLine(line));
    const auto parts = engine::Split(line, ' ');
    if (parts[0] == "format") {
      manifest.Format = OneNumber(parts);
      if (manifest.Format != 1) throw ListError(fmt::format("unknown format {}", manifest.Format));
      hasFormat = true;
    } else if (parts[0] == "version") {
      manifest.Version = OneNumber(parts);
      hasVersion = true;
    } else if (parts[0] == "zip") {
      if (parts.size() != 6) throw ListError("a zip line has 6 fields");
      ManifestZipEntry zip{ArchiveField(parts[1]), NumberField(parts[2]), DigestField(parts[3]),
                           SmallNumberField(parts[4]), NumberField(parts[5])};
      for (const auto& other : manifest.Zips)
        if (other.Archive == zip.Archive)
          throw ListError(fmt::format("zip {} listed twice", zip.Archive));
      manifest.Zips.push_back(std::move(zip));
    } else {
      throw ListError(fmt::format("unknown line '{}'", line));
    }
  });
  // The flags are needed because the values don't tell: Format starts as 1 and 0 is a valid
  // version.
  if (!hasFormat) throw ListError("manifest: no format line");
  if (!hasVersion) throw ListError("manifest: no version line");
  CheckFiles(manifest);
  // Without a comment line the default title stays.
  if (!title.empty()) manifest.Title = std::move(title);
  return manifest;
}

std::string RepairManifest::Write() const {
  std::string text = fmt::format("# {}\nformat {}\nversion {}\n", Title, Format, Version);
  for (const auto& zip : Zips)
    text += fmt::format("zip {} {} {} {} {}\n", zip.Archive, zip.Size, zip.Digest, zip.FileCount,
                        zip.Unpacked);
  // The name goes last and unquoted, as ReadFileLine takes all that is left for it.
  for (const auto& file : Files)
    text += fmt::format("file {} {} {} {}\n", file.Archive, file.Size, file.Digest, file.Name);
  return text;
}

bool IsSafePath(std::string_view path) {
  if (path.size() > 1 && path[1] == ':') return false;  // a drive
  const std::string parts = engine::ReplaceAll(path, "\\", "/");
  const auto names = engine::Split(parts, '/');
  // Whole names are compared, so "a..b" passes and "a/../b" doesn't. A slash in front leaves an
  // empty first name, which refuses rooted paths.
  return std::none_of(names.begin(), names.end(), [](std::string_view name) {
    return name.empty() || name == "." || name == "..";
  });
}

}  // namespace gamefiles
