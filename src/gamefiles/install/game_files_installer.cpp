/*
 * Brings the archives up to the host's list in one run of `Work`: it reads the list, finds what is
 * not in place, measures the disk, then downloads and installs one archive after another. A run
 * that still needs the player's yes ends there, and `Continue` starts a new one from the top.
 * Markers with digests in the download folder let that run skip the hashing of archives already
 * found good. `agreed_` and `compared_` belong to the job, so they carry over from run to run.
 */
#include "gamefiles/install/game_files_installer.h"

#include <chrono>
#include <fmt/format.h>
#include <utility>

#include "engine/platform/file_writer.h"
#include "gamefiles/install/archive_download.h"
#include "gamefiles/install/unpack_archive.h"
#include "gamefiles/lists/archive_names.h"
#include "gamefiles/repair/repair_layer.h"

namespace gamefiles {
namespace {

constexpr std::size_t MostListBytes = 4 << 20;
// With the default waits, eight failed tries spend 1 + 2 + 4 + 8 + 15 + 30 + 30 = 90 seconds
// waiting, as no wait follows the last.
constexpr int MostTries = 8;

engine::Path PendingMarker(const engine::Path& root) {
  return root / "install.pending";
}

}  // namespace

// `host_` and `agreed_` read from `order_`, so the class has to declare `order_` before them.
GameFilesInstaller::GameFilesInstaller(Order order, JobSettings settings)
    : FileJob("GameFilesInstall", "install: ", std::move(settings)),
      order_(std::move(order)),
      host_(order_.Address),
      agreed_(order_.Repair) {}

void GameFilesInstaller::Continue() {
  // Set before the start, so that the new run finds it. A run that is still checking finds it too,
  // when it comes to the question.
  agreed_ = true;
  Start();
}

bool GameFilesInstaller::IsPending(const engine::Path& root) {
  return exists(PendingMarker(root));
}

engine::Path GameFilesInstaller::FileOf(const Entry& entry) const {
  return order_.Root / ArchiveFileName(entry.Name);
}

engine::Path GameFilesInstaller::GoodMarker(const Entry& entry) const {
  return DownloadFolder() / (entry.Name + ".ok");
}

JobState GameFilesInstaller::Work() {
  const auto began = std::chrono::steady_clock::now();
  const GameFilesList list = ReadList();
  engine::MakeFolders(DownloadFolder());
  const auto toFetch = FindWork(list);
  if (!toFetch.empty()) {
    if (!MeasureSpace(list, toFetch)) return JobState::NoSpace;
    // Ends the run instead of holding its thread until the player answers.
    if (!agreed_) return JobState::WaitingForGo;
    // A repair leaves a whole archive in each place at any moment: cut off, it keeps nobody out.
    if (!order_.Repair)
      engine::ReplaceFile(PendingMarker(order_.Root),
                          engine::AsBytes(fmt::format("version {}\n", list.Version)));
    std::int64_t bytes = 0;
    for (const Entry* entry : toFetch) {
      ThrowIfStopped(Stop());
      Download(*entry, bytes);
      Install(*entry);
      bytes += entry->PackedSize;
    }
  }
  engine::DeleteFiles(DownloadFolder(), "*.part*");  // of steps that were cut off
  // The pending marker goes last: an install that is cut off before that still counts as
  // unfinished.
  engine::ReplaceFile(order_.Root / "gamefiles.txt", engine::AsBytes(list.Write()));
  std::filesystem::remove(PendingMarker(order_.Root));
  const auto seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - began);
  Log(fmt::format("done: version {} in {:.1f}s", list.Version, seconds.count()));
  return JobState::Done;
}

GameFilesList GameFilesInstaller::ReadList() {
  const auto address = host_.ListAddress();
  try {
    return GameFilesList::Parse(GameFilesHost::FetchText(address, MostListBytes, Stop()));
  } catch (const std::runtime_error& failure) {
    Update([](JobProgress& progress) { progress.HostUnreachable = true; });
    throw std::runtime_error("could not read " + address + ": " + failure.what());
  }
}

// The pointers lead into `list.Entries`, so the list must outlive them unchanged; `Work` keeps it
// to its end.
std::vector<const GameFilesListEntry*> GameFilesInstaller::FindWork(const GameFilesList& list) {
  std::vector<const Entry*> toCheck, toFetch;
  for (const Entry& entry : list.Entries)
    if (order_.Archives.empty() || order_.Archives.contains(entry.Name)) toCheck.push_back(&entry);
  Update([&](JobProgress& progress) { progress.FilesTotal = static_cast<int>(toCheck.size()); });
  for (const Entry* entry : toCheck) {
    if (!IsInPlace(*entry)) toFetch.push_back(entry);
    Update([](JobProgress& progress) { ++progress.FilesDone; });
  }
  if (order_.Repair)
    Log(fmt::format("repair: {} PK2s checked, {} to fetch again", toCheck.size(), toFetch.size()));
  return toFetch;
}

// Goes from cheap to dear: the size, then the marker, then the digest of the whole file. A marker
// made for another digest than the list's counts for nothing.
bool GameFilesInstaller::IsInPlace(const Entry& entry) {
  std::error_code missing;
  const auto size = std::filesystem::file_size(FileOf(entry), missing);
  if (missing || !std::cmp_equal(size, entry.Size)) return false;
  // A repair trusts no marker but those that it wrote itself.
  const bool trusted = !order_.Repair || compared_.contains(entry.Name);
  const auto marker = engine::ReadFileIfThere(GoodMarker(entry));
  if (trusted && marker && engine::AsText(*marker) == entry.Digest + "\n") return true;

  // The old marker goes before the hashing, so that neither a stop halfway nor a difference leaves
  // one behind.
  std::filesystem::remove(GoodMarker(entry));
  SetState(JobState::Checking, entry.Name);
  Log("checking " + entry.Name);
  const auto digest =
      DigestOf(engine::PositionedFile(FileOf(entry)), 0, size, Stop(), [&](std::uint64_t read) {
        Update([&](JobProgress& progress) {
          progress.StepFraction = static_cast<double>(read) / static_cast<double>(size);
        });
      });
  if (digest != entry.Digest) {
    Log(entry.Name + " differs from the host's");
    return false;
  }
  Log(entry.Name + " found in place");
  NoteGood(entry);
  return true;
}

void GameFilesInstaller::NoteGood(const Entry& entry) {
  engine::ReplaceFile(GoodMarker(entry), engine::AsBytes(entry.Digest + "\n"));
  compared_.insert(entry.Name);
  // It needs none of the files that were mended beside the old one.
  if (!order_.RepairRoot.empty() && RemoveRepairLayer(order_.RepairRoot, entry.Name))
    Log("repair layer removed for " + entry.Name);
}

bool GameFilesInstaller::MeasureSpace(const GameFilesList& list,
                                      const std::vector<const Entry*>& toFetch) {
  std::int64_t total = 0, kept = 0, unpacked = 0;  // the list has no sizes that overflow
  for (const Entry* entry : toFetch) {
    total += entry->PackedSize;
    unpacked += entry->Size;
    kept += ArchiveDownload(*entry, DownloadFolder(), {}).KeptBytes();
  }
  // Counts as if all packed and unpacked files lay on the disk together: with 100 bytes to
  // download, 40 of them kept, and 300 unpacked, it needs 100 - 40 + 300 = 360.
  const std::int64_t needed = total - kept + unpacked;
  const auto space = order_.FreeSpace(order_.Root);
  const auto free = space ? static_cast<std::int64_t>(*space) : -1;
  Update([&](JobProgress& progress) {
    progress.BytesTotal = total;
    progress.BytesDone = kept;
    progress.BytesNeeded = needed;
    progress.FreeBytes = free;
  });
  Log(fmt::format("version {}, {} of {} PK2s to fetch, {} bytes ({} kept), needs {} free, {} free",
                  list.Version, toFetch.size(), list.Entries.size(), total, kept, needed, free));
  // Unknown space (-1) holds nothing up. Otherwise the spare part is set aside first: of
  // 500,000,000 free bytes, 290,284,800 may be used.
  return free < 0 || free - SpareDiskSpace >= needed;
}

void GameFilesInstaller::Download(const Entry& entry, std::int64_t bytesBefore) {
  SetState(JobState::Fetching, entry.Name);
  ArchiveDownload download(
      entry, DownloadFolder(),
      {[this](const std::string& line) { Log(line); },
       [&](std::int64_t size) {
         // `bytesBefore` is the packed size of the archives that this run has finished: with 70
         // bytes of those and 30 of this one, the progress shows 100.
         Update([&](JobProgress& progress) { progress.BytesDone = bytesBefore + size; });
       }});
  try {
    Retry(MostTries, [&] { download.Continue(host_, Stop()); });
  } catch (const NotOnHost&) {
    throw std::runtime_error(entry.Name + " is not on the host");
  }
}

void GameFilesInstaller::Install(const Entry& entry) {
  SetState(JobState::Installing, entry.Name);
  Log("installing " + entry.Name);
  const ArchiveDownload download(entry, DownloadFolder(), {});
  const engine::Path unpacked = FileOf(entry).string() + ".tmp";
  try {
    UnpackArchive(entry, download.File(), unpacked, Stop(), [this](double fraction) {
      Update([&](JobProgress& progress) { progress.StepFraction = fraction; });
    });
  } catch (const WrongArchive&) {
    // Unpacking the same packed file again would end the same way, so it goes too, and the next
    // start downloads it anew.
    std::filesystem::remove(unpacked);
    download.Remove();
    throw;
  } catch (...) {
    // A stop or a full disk says nothing against the packed file, so that one stays for the next
    // start.
    std::filesystem::remove(unpacked);
    throw;
  }
  // Until this move the old archive stands untouched. Cut off between the move and the marker, the
  // next start finds the right size without a matching marker and settles it by the digest.
  engine::MoveIntoPlace(unpacked, FileOf(entry));
  replaced_ = true;
  NoteGood(entry);
  download.Remove();
  Log(fmt::format("{} installed ({} bytes)", entry.Name, entry.Size));
}

}  // namespace gamefiles
