/*
 * Times how the game's archives are opened, loaded and read, and sets yardsticks beside some of
 * the results. All of it works on the full-size game folder. For the zip yardstick, the entry
 * names of the game's archive are first copied into a zip without contents, which libarchive then
 * walks header by header. Loading has its own yardstick, which only reads and decodes the text
 * tables, and the last benchmark compares one reading thread with four on a shared archive.
 */
#include <archive.h>
#include <archive_entry.h>
#include <benchmark/benchmark.h>
#include <filesystem>
#include <thread>

#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "full_size_game.h"
#include "gamedata/archives/archive_file.h"
#include "gamedata/file_layouts.h"
#include "gamedata/store/game_load.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/reference_data.h"

namespace {

using gamedata::ArchiveFile;
using gamedata::FormatKeys;

std::filesystem::path Media() {
  return FullSizeGame::Folder() / "Media.pk2";
}

// A zip that holds the names of Media.pk2. Written once.
const std::filesystem::path& Zip() {
  // The lambda runs on the first call in a process, and later calls return the same path. The
  // yardstick calls this before its loop, so writing the zip isn't timed.
  static const std::filesystem::path path = [] {
    std::filesystem::path made = FullSizeGame::Folder() / "media.zip";
    const ArchiveFile media(Media(), FormatKeys());
    archive* zip = archive_write_new();
    archive_write_set_format_zip(zip);
    archive_write_set_options(zip, "compression=store");
    archive_write_open_filename(zip, made.c_str());
    for (const auto& file : media.AllEntries()) {
      archive_entry* entry = archive_entry_new();
      archive_entry_set_pathname_utf8(entry, std::string(file.Path).c_str());
      archive_entry_set_filetype(entry, file.IsFolder ? AE_IFDIR : AE_IFREG);
      archive_entry_set_perm(entry, 0644);
      // With a size of zero an entry is complete after its header, so no data has to be written
      // for it.
      archive_entry_set_size(entry, 0);
      archive_write_header(zip, entry);
      archive_entry_free(entry);
    }
    // Freeing the writer also closes it, which writes the zip's central directory. This has to
    // happen before the path is handed to a reader.
    archive_write_free(zip);
    return made;
  }();
  return path;
}

void OpenArchive(benchmark::State& state) {
  const auto path = Media();
  for (auto _ : state) {
    const ArchiveFile archive(path, FormatKeys());
    state.counters["entries"] = static_cast<double>(archive.AllEntries().size());
  }
}
BENCHMARK(OpenArchive)->Unit(benchmark::kMillisecond);

void OpenArchiveYardstickZip(benchmark::State& state) {
  const auto path = Zip();
  for (auto _ : state) {
    archive* zip = archive_read_new();
    // The seekable reader works from the central directory at the end of the file instead of
    // streaming through the entries.
    archive_read_support_format_zip_seekable(zip);
    archive_read_open_filename(zip, path.c_str(), 1 << 16);
    int entries = 0;
    // The entry belongs to the reader and is reused for the next header, so it isn't freed here.
    for (archive_entry* entry; archive_read_next_header(zip, &entry) == ARCHIVE_OK; ++entries)
      benchmark::DoNotOptimize(archive_entry_pathname(entry));
    archive_read_free(zip);
    state.counters["entries"] = entries;
  }
}
BENCHMARK(OpenArchiveYardstickZip)->Unit(benchmark::kMillisecond);

// Everything between the start of the client and its first window: five archives, tables, texts.
void LoadGame(benchmark::State& state) {
  gamedata::LoadRequest request;
  request.Places.Candidates = {FullSizeGame::Folder()};
  for (auto _ : state) {
    gamedata::GameLoad load("GameAssets", request);
    const auto snapshot = load.Result();
    // The clock stands still only for the label. The load and its snapshot are destroyed at the
    // end of the body, with the clock running again.
    state.PauseTiming();
    state.SetLabel(load.Status());
    state.ResumeTiming();
  }
}
BENCHMARK(LoadGame)->Unit(benchmark::kMillisecond)->UseRealTime();

// The same tables read and turned into UTF-8, and nothing else, one after the other.
void LoadGameYardstickDecoding(benchmark::State& state) {
  const ArchiveFile media(Media(), FormatKeys());
  for (auto _ : state)
    for (const auto& entry : media.ListFolder(gamedata::TextDataFolder))
      if (!entry.IsFolder) benchmark::DoNotOptimize(engine::FromUtf16Le(media.ReadEntry(entry)));
}
BENCHMARK(LoadGameYardstickDecoding)->Unit(benchmark::kMillisecond);

// Threads that read icons from one archive: with a common lock, four would take four times as long.
void ReadFiles(benchmark::State& state) {
  // Shared by all the threads: the first one to arrive opens it while the others wait, and it
  // stays open for the later runs.
  static const ArchiveFile media(Media(), FormatKeys());
  const auto entries = media.AllEntries();
  // Threads start 1000 entries apart in the second half of the list: of 10,000 entries, thread 0
  // starts at 5000 and thread 3 at 8000. Four threads therefore need more than 6000 entries for
  // each start to be inside the list.
  std::size_t at = entries.size() / 2 + 1000 * state.thread_index();
  for (auto _ : state) {
    benchmark::DoNotOptimize(media.ReadEntry(entries[at]));
    if (++at == entries.size()) at = entries.size() / 2;
  }
}
BENCHMARK(ReadFiles)->Threads(1)->Threads(4)->UseRealTime();

}  // namespace
