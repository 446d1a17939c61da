/*
 * Turns a folder of game archives into the tree that a files host serves. WriteHostTree starts one
 * or two tasks for an archive it finds: PackArchive gzips it whole and gives back its list entry,
 * and WriteFiles unpacks it into loose files and a zip and gives back the manifest records. The
 * tasks answer through futures, which are read in the order of the archive names, so both lists
 * keep that order whichever task ends first. A list is written once the tasks it describes have
 * ended.
 */
#include "sample/host/host_tree.h"

#include <archive.h>
#include <archive_entry.h>
#include <future>
#include <memory>
#include <stdexcept>
#include <string>
#include <utility>
#include <vector>

#include "engine/platform/compression.h"
#include "engine/platform/digests.h"
#include "engine/platform/thread_pool.h"
#include "gamedata/archives/archive_file.h"
#include "gamefiles/lists/archive_names.h"
#include "gamefiles/lists/game_files_list.h"
#include "gamefiles/lists/repair_manifest.h"

namespace sample {
namespace {

using engine::ByteView, engine::Bytes, engine::Path;

std::string DigestOf(ByteView bytes) {
  return engine::ToHex(engine::Sha256(bytes));
}

// Writes a zip through libarchive: construct it, Add the files, then Close. A step that fails
// throws with libarchive's own text.
class ZipWriter {
 public:
  explicit ZipWriter(const Path& path) : zip_(archive_write_new(), archive_write_free) {
    Require(archive_write_set_format_zip(zip_.get()));
    Require(archive_write_open_filename(zip_.get(), path.c_str()));
  }
  void Add(const std::string& name, ByteView bytes) {
    const std::unique_ptr<archive_entry, decltype(&archive_entry_free)> entry(archive_entry_new(),
                                                                              archive_entry_free);
    // libarchive reads name, size and type from the entry when the header is written, so they have
    // to be set before that.
    archive_entry_set_pathname_utf8(entry.get(), name.c_str());
    archive_entry_set_size(entry.get(), static_cast<la_int64_t>(bytes.size()));
    archive_entry_set_filetype(entry.get(), AE_IFREG);
    archive_entry_set_perm(entry.get(), 0644);
    Require(archive_write_header(zip_.get(), entry.get()));
    // The call gives a count of bytes or a negative code, so a negative one is passed on as
    // ARCHIVE_FATAL, on which Require throws.
    if (archive_write_data(zip_.get(), bytes.data(), bytes.size()) < 0) Require(ARCHIVE_FATAL);
  }
  // Closing writes the zip's directory at its end. The destructor would close it as well, but
  // could not report a failure.
  void Close() { Require(archive_write_close(zip_.get())); }

 private:
  void Require(int result) {
    // Worse results are lower numbers: ARCHIVE_WARN itself still passes, ARCHIVE_FAILED and
    // ARCHIVE_FATAL throw.
    if (result < ARCHIVE_WARN) throw std::runtime_error(archive_error_string(zip_.get()));
  }
  std::unique_ptr<archive, decltype(&archive_write_free)> zip_;
};

gamefiles::GameFilesListEntry PackArchive(std::string_view name, const Path& archive,
                                          const Path& folder, const HostTree& tree) {
  // The whole archive and its packed copy are in memory together, and several tasks may be doing
  // this at once.
  const Bytes plain = engine::ReadFile(archive);
  const Bytes packed = engine::Pack(plain, engine::Packing::Gzip);
  engine::WriteFile(folder / (gamefiles::ArchiveFileName(name) + ".gz"), packed);
  // Filled by position, packed size and digest before the plain ones. Swapped pairs would still
  // compile.
  gamefiles::GameFilesListEntry entry{std::string(name),
                                      static_cast<std::int64_t>(packed.size()),
                                      DigestOf(packed),
                                      static_cast<std::int64_t>(plain.size()),
                                      DigestOf(plain),
                                      tree.ChunkSize,
                                      {}};
  for (std::int64_t i = 0; i < entry.ChunkCount(); ++i) {
    // Chunks are cut from the packed bytes, and the last may be short. With 2,500,000 bytes and
    // chunks of 1,048,576, the one at i = 2 starts at 2,097,152 and holds the 402,848 left;
    // without the min, first() would reach past the end.
    const auto rest = ByteView(packed).subspan(i * tree.ChunkSize);
    entry.ChunkDigests.push_back(
        DigestOf(rest.first(std::min<std::size_t>(rest.size(), tree.ChunkSize))));
  }
  return entry;
}

struct SingleFiles {
  gamefiles::ManifestZipEntry Zip;
  std::vector<gamefiles::ManifestFileEntry> Files;
};

SingleFiles WriteFiles(std::string_view name, const Path& path, const Path& folder) {
  const gamedata::ArchiveFile archive(path, {});
  const Path zipPath = folder / (std::string(name) + ".zip");
  SingleFiles written;
  written.Zip.Archive = name;
  ZipWriter zip(zipPath);
  for (const auto& entry : archive.AllEntries()) {
    // Folders get no record. Those that hold a file are made on the way, so an empty one leaves no
    // trace.
    if (entry.IsFolder) continue;
    const Bytes bytes = archive.ReadEntry(entry);
    const std::string inside(entry.Path);
    const Path file = folder / "files" / name / inside;
    engine::MakeFolders(file.parent_path());
    engine::WriteFile(file, bytes);
    zip.Add(inside, bytes);
    written.Files.push_back({std::string(name), entry.Size, DigestOf(bytes), inside});
    ++written.Zip.FileCount;
    written.Zip.Unpacked += entry.Size;
  }
  // The zip has to be complete before it is read back for its size and digest.
  zip.Close();
  const Bytes packed = engine::ReadFile(zipPath);
  written.Zip.Size = static_cast<std::int64_t>(packed.size());
  written.Zip.Digest = DigestOf(packed);
  return written;
}

}  // namespace

void WriteHostTree(const Path& game, const Path& folder, const HostTree& tree) {
  engine::MakeFolders(folder);
  engine::ThreadPool pool("HostTree");
  std::vector<std::future<gamefiles::GameFilesListEntry>> archives;
  std::vector<std::future<SingleFiles>> files;
  for (std::string_view name : gamefiles::ArchiveNames) {
    const Path archive = game / gamefiles::ArchiveFileName(name);
    if (!exists(archive)) continue;
    // name and archive end with this turn of the loop, perhaps before the task runs, so they are
    // copied; folder and tree belong to the caller.
    archives.push_back(
        pool.Run([=, &folder, &tree] { return PackArchive(name, archive, folder, tree); }));
    if (tree.SingleFiles)
      files.push_back(pool.Run([=, &folder] { return WriteFiles(name, archive, folder); }));
  }

  gamefiles::GameFilesList list;
  list.ChunkSize = tree.ChunkSize;
  list.Version = tree.Version;
  for (auto& archive : archives) list.Entries.push_back(archive.get());
  engine::WriteFile(folder / "gamefiles.txt", engine::AsBytes(list.Write()));
  if (!tree.SingleFiles) return;

  gamefiles::RepairManifest manifest;
  manifest.Version = tree.Version;
  for (auto& pending : files) {
    SingleFiles written = pending.get();
    manifest.Zips.push_back(std::move(written.Zip));
    std::move(written.Files.begin(), written.Files.end(), std::back_inserter(manifest.Files));
  }
  engine::WriteFile(folder / "manifest.txt", engine::AsBytes(manifest.Write()));
}

}  // namespace sample
