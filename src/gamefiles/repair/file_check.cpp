/*
 * Finds out for each file of a manifest whether the installed copy has the right size and digest.
 * CheckManifestFiles groups the files by archive and takes one archive after another, sharing its
 * files out among the threads of a pool. A repaired copy outside the archive counts before the one
 * inside. Results keep the order of the input, whatever order the files are read in, and an
 * archive that is absent or can't be opened is reported as lost.
 */
#include "gamefiles/repair/file_check.h"

#include <algorithm>
#include <atomic>
#include <future>
#include <map>
#include <optional>
#include <utility>

#include "engine/platform/thread_pool.h"
#include "gamedata/archives/archive_file.h"
#include "gamefiles/jobs/file_digest.h"
#include "gamefiles/lists/archive_names.h"
#include "gamefiles/repair/repair_layer.h"

namespace gamefiles {
namespace {

// A whole archive's files, checked side by side in the order in which they lie in it.
class ArchiveCheck {
 public:
  ArchiveCheck(std::string_view archive, const InstalledFiles& installed)
      : archive_(archive), installed_(installed) {
    const engine::Path path = installed.Root / ArchiveFileName(archive);
    std::error_code ignored;
    if (!std::filesystem::is_regular_file(path, ignored)) return;
    try {
      // Index and bytes are there together or not at all, and the methods test only index_. As
      // opening the bytes may fail after the index was read, the handler takes the index away
      // again.
      index_.emplace(path, installed.Keys);
      bytes_.emplace(path);
    } catch (const std::runtime_error&) {
      index_.reset();  // nothing in it can be found: it's lost as a whole
    }
  }

  bool Lost() const { return !index_; }

  std::int64_t PositionOf(const ManifestFileEntry& file) const {
    const auto* entry = index_ ? index_->FindEntry(file.Name) : nullptr;
    // A file that isn't found just sorts to the front; its check reads nothing from the archive.
    return entry ? entry->Position : 0;
  }

  FileCheckResult CheckManifestFile(const ManifestFileEntry& file,
                                    const std::stop_token& stop) const {
    // Only a missing copy leads on to the archive. One with a wrong size or digest is the answer,
    // even if the archive's own file is fine.
    if (const auto mended = RepairedFile(installed_.RepairRoot, archive_, file.Name))
      if (const auto result = CheckLooseFile(*mended, file.Size, file.Digest, true, stop);
          result != FileCheckResult::Missing)
        return result;
    const auto* entry = index_ ? index_->FindEntry(file.Name) : nullptr;
    if (!entry || entry->IsFolder) return FileCheckResult::Missing;
    if (entry->Size != file.Size) return FileCheckResult::WrongSize;
    // The archive may be shorter than it says.
    const auto length = static_cast<std::int64_t>(bytes_->Size());
    // Subtracting on the right can't overflow as Position + Size could. With 1,000 bytes and a
    // file of 300, the last good position is 700; a file longer than the archive makes the limit
    // negative and fails too.
    if (entry->Position < 0 || entry->Position > length - file.Size)
      return FileCheckResult::WrongDigest;
    const bool equal = DigestOf(*bytes_, entry->Position, entry->Size, stop) == file.Digest;
    return equal ? FileCheckResult::Fine : FileCheckResult::WrongDigest;
  }

 private:
  // Name and installation are only referred to, so both must outlive this object.
  std::string_view archive_;
  const InstalledFiles& installed_;
  std::optional<gamedata::ArchiveFile> index_;
  std::optional<engine::PositionedFile> bytes_;
};

}  // namespace

FileCheckResult CheckLooseFile(const engine::Path& path, std::int64_t size, std::string_view digest,
                               bool deep, const std::stop_token& stop) {
  std::error_code ignored;
  if (!std::filesystem::is_regular_file(path, ignored)) return FileCheckResult::Missing;
  const engine::PositionedFile file(path);
  // cmp_equal compares the values correctly even if one type is signed and the other isn't.
  if (!std::cmp_equal(file.Size(), size)) return FileCheckResult::WrongSize;
  // Without `deep` the size alone decides and no content is read.
  if (!deep || DigestOf(file, 0, file.Size(), stop) == digest) return FileCheckResult::Fine;
  return FileCheckResult::WrongDigest;
}

CheckedFiles CheckManifestFiles(const std::vector<ManifestFileEntry>& files,
                                const InstalledFiles& installed, const std::stop_token& stop,
                                const std::function<void(const ManifestFileEntry&)>& checked) {
  std::map<std::string_view, std::vector<std::size_t>> byArchive;
  for (std::size_t i = 0; i < files.size(); ++i) byArchive[files[i].Archive].push_back(i);

  // Files of a lost archive keep this Missing. The vector has its full size from the start, so
  // threads can write to different elements without a lock.
  CheckedFiles found{std::vector<FileCheckResult>(files.size(), FileCheckResult::Missing), {}};
  engine::ThreadPool pool("FileCheck");
  for (auto& [name, order] : byArchive) {
    const ArchiveCheck archive(name, installed);
    if (archive.Lost()) {
      found.LostArchives.emplace(name);
      // Called for these as well, so that the caller hears of each file once.
      for (std::size_t i : order) checked(files[i]);
      continue;
    }
    std::vector<std::pair<std::int64_t, std::size_t>> placed;
    for (std::size_t i : order) placed.emplace_back(archive.PositionOf(files[i]), i);
    // Sorted by position, so that the archive is read from front to back and not in jumps.
    std::sort(placed.begin(), placed.end());

    std::atomic<std::size_t> next = 0;
    std::vector<std::future<void>> threads;
    for (int i = 0; i < pool.Threads(); ++i)
      threads.push_back(pool.Run([&] {
        // The atomic count gives each place to one thread, and a thread busy with a large file
        // simply takes fewer.
        for (std::size_t at; (at = next++) < placed.size();) {
          const std::size_t file = placed[at].second;
          found.Results[file] = archive.CheckManifestFile(files[file], stop);
          // Runs on the pool's threads, possibly on several at once, so the callback has to bear
          // that.
          checked(files[file]);
        }
      }));
    // get() rethrows what a thread threw. Without waiting for all first, that would destroy
    // `archive`, `placed` and `next` while other threads still use them.
    for (auto& thread : threads) thread.wait();  // all of them use what ends here
    for (auto& thread : threads) thread.get();
  }
  return found;
}

}  // namespace gamefiles
