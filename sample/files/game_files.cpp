/*
 * Makes the files of the sample game and writes them to disk. MakeGameFiles runs the chosen
 * subjects on worker threads and joins their results in a fixed order. WriteSampleGame lets that
 * list grow if asked, then sorts the files by Place into archives or puts them directly into the
 * folder.
 */
#include "sample/files/game_files.h"

#include <algorithm>
#include <future>
#include <iterator>
#include <map>
#include <stdexcept>

#include "engine/platform/files.h"
#include "engine/platform/thread_pool.h"
#include "sample/files/archive_writer.h"
#include "sample/files/full_size_game.h"

namespace sample {
namespace {

// `Beside` has no row, as its files go into no archive. Another Place needs one here, or its
// archive is filled but not written.
constexpr std::pair<Place, std::string_view> Archives[] = {{Place::Media, "Media.pk2"},
                                                           {Place::Data, "Data.pk2"},
                                                           {Place::Map, "Map.pk2"},
                                                           {Place::Particles, "Particles.pk2"},
                                                           {Place::Music, "Music.pk2"}};

}  // namespace

GameFiles MakeGameFiles(std::span<const std::string_view> subjects) {
  // Checked before any work starts, so a misspelt name fails at once instead of giving a game that
  // lacks a subject.
  for (const std::string_view name : subjects)
    if (std::ranges::find(Subjects(), name, &Subject::Name) == Subjects().end())
      throw std::invalid_argument("No such subject: " + std::string(name));
  engine::ThreadPool workers("SampleGame");
  std::vector<std::future<GameFiles>> parts;
  // Walks the table and not the request: names given twice or in another order yield the same
  // files in the same order.
  for (const Subject& subject : Subjects())
    if (subjects.empty() || std::ranges::find(subjects, subject.Name) != subjects.end())
      parts.push_back(workers.Run(subject.Make));
  GameFiles files;
  for (auto& part : parts) {
    GameFiles made = part.get();
    std::ranges::move(made, std::back_inserter(files));
  }
  return files;
}

void WriteSampleGame(const std::filesystem::path& folder, GameSize size,
                     std::span<const std::string_view> subjects) {
  engine::MakeFolders(folder);
  GameFiles files = MakeGameFiles(subjects);
  if (size == GameSize::Full) GrowToFullSize(files);
  std::map<Place, ArchiveWriter> archives;
  for (GameFile& file : files) {
    if (file.In != Place::Beside) {
      // The first file of a Place creates its archive. The bytes are moved out, so `files` is of
      // no use for them afterwards.
      archives[file.In].Add(file.Path, std::move(file.Bytes));
      continue;
    }
    const std::filesystem::path path = folder / file.Path;
    engine::MakeFolders(path.parent_path());
    engine::ReplaceFile(path, file.Bytes);
  }
  // A Place that got no files has no entry in the map, and no archive is written for it.
  for (const auto& [place, name] : Archives)
    if (const auto archive = archives.find(place); archive != archives.end())
      archive->second.Write(folder / name);
}

}  // namespace sample
