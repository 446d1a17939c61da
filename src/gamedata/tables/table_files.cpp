/*
 * Fetches text tables from one folder of an archive during a load. Read, Open and PartsIfThere go
 * through Find, which adds the folder and checks for a stop, so a load ends between two files and
 * not within one. Progress hears a name once the file is found and before it is read; missing
 * tables, lists of parts and ReadBeside aren't reported.
 */
#include "gamedata/tables/table_files.h"

#include <stdexcept>

#include "engine/platform/texts.h"
#include "gamedata/file_layouts.h"

namespace gamedata {

// The archive is held by reference and has to outlive this object.
TableFiles::TableFiles(const GameArchive& archive, Progress progress, std::stop_token stop)
    : archive_(archive), progress_(std::move(progress)), stop_(std::move(stop)) {}

std::optional<FileSlice> TableFiles::Find(std::string_view name) const {
  if (stop_.stop_requested()) throw std::runtime_error("The load was stopped");
  return archive_.TryOpenFile(std::string(TextDataFolder).append(name));
}

std::optional<engine::Bytes> TableFiles::Read(std::string_view name) const {
  const auto file = Find(name);
  if (!file) return {};
  if (progress_) progress_(name);
  return file->ReadAll();
}

std::optional<engine::Bytes> TableFiles::ReadBeside(std::string_view path) const {
  const auto file = archive_.TryOpenFile(path);
  return file ? std::optional(file->ReadAll()) : std::nullopt;
}

std::optional<TextTableReader> TableFiles::Open(std::string_view name) const {
  auto file = Find(name);
  if (!file) return {};
  if (progress_) progress_(name);
  return TextTableReader(std::move(*file));
}

std::vector<std::string> TableFiles::PartsIfThere(std::string_view list) const {
  std::vector<std::string> parts;
  auto file = Find(list);
  if (!file) return parts;
  for (TextTableReader table(std::move(*file)); table.Next();)
    if (const auto name = engine::Trim(table.Field(0)); !name.empty()) parts.emplace_back(name);
  return parts;
}

std::vector<std::string> TableFiles::PartsOf(std::string_view list) const {
  const std::string path = std::string(TextDataFolder).append(list);
  // Asked first because PartsIfThere gives the same empty list for a missing file and for one
  // without names.
  if (!archive_.Exists(path)) throw std::runtime_error(archive_.Name() + ": " + path);
  return PartsIfThere(list);
}

}  // namespace gamedata
