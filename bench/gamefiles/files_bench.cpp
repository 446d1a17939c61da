/*
 * Times the unpacking and the checking of a big archive against gzip and sha256sum run through the
 * shell. The test data is made once, in a temporary folder, when a benchmark first asks for it,
 * and is shared by all four benchmarks. It consists of the plain archive, its gzip form, and the
 * sizes and digests that the code under test compares with.
 */
#include <benchmark/benchmark.h>
#include <cstdlib>
#include <filesystem>
#include <random>
#include <string>

#include "engine/platform/compression.h"
#include "engine/platform/digests.h"
#include "engine/platform/files.h"
#include "gamefiles/install/unpack_archive.h"
#include "gamefiles/repair/file_check.h"
#include "sample/files/archive_writer.h"

namespace {

using engine::Path;

// An archive of 128 MB that packs about as well as the game's, and its packed form.
class BigArchive {
 public:
  // Built on the first call and destroyed at normal exit, when the destructor deletes the folder.
  // The benchmarks call this before their loops, so the building isn't timed.
  static const BigArchive& Get() {
    static const BigArchive archive;
    return archive;
  }
  ~BigArchive() { std::filesystem::remove_all(Folder); }

  Path Folder;
  gamefiles::GameFilesListEntry Entry;
  std::vector<gamefiles::ManifestFileEntry> Files;
  Path Packed() const { return Folder / "Data.pk2.gz"; }
  Path Plain() const { return Folder / "Data.pk2"; }

 private:
  BigArchive() {
    std::string name = (std::filesystem::temp_directory_path() / "bench.XXXXXX").string();
    // mkdtemp replaces the six X's inside the string it is given, which is why name is a string
    // that can be changed.
    Folder = mkdtemp(name.data());
    sample::ArchiveWriter writer;
    // The fixed seed gives the same bytes in every run, so results can be compared.
    std::minstd_rand random(1);
    // 2048 files of 65,536 bytes make 134,217,728 bytes, the 128 MB.
    for (int i = 0; i < 2048; ++i) {
      engine::Bytes bytes(1 << 16);
      // The mask keeps 16 of each 32 bits and clears the rest: 0x12345678 becomes 0x00340670.
      for (std::size_t at = 0; at < bytes.size(); at += 4)  // half noise, half the same
        engine::StoreLittle(&bytes[at], static_cast<std::uint32_t>(random() & 0x00FF0FF0));
      const std::string file = "folder/" + std::to_string(i);
      // The digest has to be taken here, because the next step moves the bytes into the writer.
      Files.push_back({"Data", 1 << 16, engine::ToHex(engine::Sha256(bytes)), file});
      writer.Add(file, std::move(bytes));
    }
    const auto plain = writer.Pack();
    engine::WriteFile(Plain(), plain);
    engine::WriteFile(Packed(), engine::Pack(plain, engine::Packing::Gzip));
    // Size and digest describe the plain archive, not the gzip file that is unpacked.
    Entry = {.Name = "Data",
             .Size = static_cast<std::int64_t>(plain.size()),
             .Digest = engine::ToHex(engine::Sha256(plain))};
  }
};

// Unpacked, checked and on the disk.
void UnpackArchive(benchmark::State& state) {
  const auto& archive = BigArchive::Get();
  for (auto _ : state)
    gamefiles::UnpackArchive(archive.Entry, archive.Packed(), archive.Folder / "unpacked", {},
                             [](double) {});
}
BENCHMARK(UnpackArchive)->Unit(benchmark::kMillisecond)->UseRealTime();

void RunCommand(benchmark::State& state, const std::string& command) {
  for (auto _ : state)
    if (std::system((command + " >/dev/null").c_str()) != 0) state.SkipWithError("it failed");
}

// The shell joins two processes with a pipe: one unpacks, the other hashes. Nothing is written to
// the disk.
void UnpackArchiveYardstickGzip(benchmark::State& state) {
  RunCommand(state, "gzip -dc " + BigArchive::Get().Packed().string() + " | sha256sum");
}
// The work happens in child processes, whose CPU time isn't counted for the benchmark's thread, so
// wall time is taken.
BENCHMARK(UnpackArchiveYardstickGzip)->Unit(benchmark::kMillisecond)->UseRealTime();

void CheckFiles(benchmark::State& state) {
  const auto& archive = BigArchive::Get();
  for (auto _ : state) {
    // One result other than Fine marks the run as failed, so no time is reported for a check that
    // didn't succeed.
    const auto found = gamefiles::CheckManifestFiles(
        archive.Files, {archive.Folder, archive.Folder / "repair", {}}, {}, [](const auto&) {});
    for (const auto result : found.Results)
      if (result != gamefiles::FileCheckResult::Fine) state.SkipWithError("not fine");
  }
}
BENCHMARK(CheckFiles)->Unit(benchmark::kMillisecond)->UseRealTime();

void CheckFilesYardstickOneCore(benchmark::State& state) {
  RunCommand(state, "sha256sum " + BigArchive::Get().Plain().string());
}
BENCHMARK(CheckFilesYardstickOneCore)->Unit(benchmark::kMillisecond)->UseRealTime();

}  // namespace
