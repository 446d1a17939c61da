/*
 * Checks the installed game against the host's manifest and fetches single damaged files into the
 * repair layer beside the archives. `Work` drives it in a fixed order: stale layers go first, then
 * come the manifest, the check, the disk space and the fetching. `Check` answers with pointers
 * into the manifest that `Work` holds, so that manifest must stay alive and unchanged until the
 * last `Fetch`. What can't be mended file by file gathers in `result_`, which `Found` hands out
 * only after the job is done.
 */
#include "gamefiles/repair/game_files_repairer.h"

#include <fmt/format.h>
#include <utility>

#include "engine/platform/digests.h"
#include "engine/platform/file_writer.h"
#include "gamefiles/lists/archive_names.h"
#include "gamefiles/lists/list_fields.h"
#include "gamefiles/repair/repair_layer.h"

namespace gamefiles {
namespace {

// 64 << 20 is 67,108,864 bytes, the limit handed to the host for the text of the manifest, which
// is held in memory as a whole.
constexpr std::size_t MostManifestBytes = 64 << 20;
constexpr int MostTries = 6;

// The host has no manifest that can be read: whole archives are all that's left.
struct NoManifest : std::runtime_error {
  using std::runtime_error::runtime_error;
};

}  // namespace

GameFilesRepairer::GameFilesRepairer(InstalledFiles installed, const std::string& address,
                                     JobSettings settings, FreeSpace freeSpace)
    : FileJob("GamePackRepair", "repair: ", std::move(settings)),
      installed_(std::move(installed)),
      host_(address),
      freeSpace_(std::move(freeSpace)) {}

// The job writes `result_` while it runs, so the state is asked first; in every other state the
// caller gets an empty result.
GameFilesRepairer::Result GameFilesRepairer::Found() const {
  return Progress().State == JobState::Done ? result_ : Result{};
}

JobState GameFilesRepairer::Work() {
  result_ = {};
  // Must come before the check: mended files count in the place of those in the archives, so a
  // layer made for another archive would be compared instead of what the archive holds.
  for (const auto& archive : RemoveStaleRepairLayers(installed_.RepairRoot, installed_.Root))
    Log("repair layer removed for " + archive + " (made for another archive)");
  RepairManifest manifest;
  try {
    manifest = ReadManifest();
  } catch (const NoManifest& reason) {
    Log(std::string("manifest.txt: ") + reason.what());
    // A host without a usable manifest is an outcome and not a failure: the job ends as Done and
    // names every archive for the whole download.
    result_.HasManifest = false;
    result_.WholeArchives.insert(std::begin(ArchiveNames), std::end(ArchiveNames));
    return JobState::Done;
  }

  const auto toFetch = Check(manifest);
  std::int64_t total = 0, bytes = 0;
  for (const auto* file : toFetch) total = AddSizes(total, file->Size);
  // With nothing to fetch the disk isn't asked at all, so a full one doesn't spoil the check of an
  // intact game.
  if (total > 0 && !HasRoomFor(total)) return JobState::NoSpace;
  SetState(JobState::Fetching, {});
  // Until here `FilesDone` counted checked files; it starts again from zero for the fetched ones.
  Update([&](JobProgress& progress) {
    progress.FilesDone = 0;
    progress.FilesTotal = static_cast<int>(toFetch.size());
    progress.BytesTotal = total;
  });
  // `bytes` grows only after a whole file, so `Fetch` gets the sum of those before it. With files
  // of 100 and 50 bytes, the second begins at 100 and ends at 150.
  for (const ManifestFileEntry* file : toFetch) try {
      ThrowIfStopped(Stop());
      Fetch(*file, bytes);
      bytes += file->Size;
      ++result_.FilesFetched;
    } catch (const NotOnHost&) {
      Log(fmt::format("{}/{} is not on the host (no files/ tree)", file->Archive, file->Name));
      Log("the host has no files/ tree: the damaged PK2s are fetched whole");
      // One absent file ends the fetching for all. The archives of the whole list are added, also
      // of files already fetched in this run; the set drops duplicates.
      for (const auto* damaged : toFetch) result_.WholeArchives.insert(damaged->Archive);
      break;
    }
  Log(fmt::format("done: {} files into the repair layer, {} PK2s left for the whole download",
                  result_.FilesFetched, result_.WholeArchives.size()));
  return JobState::Done;
}

bool GameFilesRepairer::HasRoomFor(std::int64_t bytes) {
  const auto free = freeSpace_(installed_.Root);
  // An unknown amount of free space counts as enough. `SpareDiskSpace` must stay free on top of
  // the files, and `cmp_greater_equal` compares the unsigned with the signed number without
  // converting either.
  if (!free || std::cmp_greater_equal(*free, bytes + SpareDiskSpace)) return true;
  Update([&](JobProgress& progress) {
    progress.BytesNeeded = bytes;
    progress.FreeBytes = static_cast<std::int64_t>(*free);
  });
  Log(fmt::format("needs {} bytes, {} free", bytes, *free));
  return false;
}

// Sorts failures into two kinds. A manifest that is absent or can't be parsed becomes
// `NoManifest`, which `Work` answers with whole archives; a failed transfer becomes a plain
// runtime_error, which `Work` lets through, so a broken connection doesn't condemn every archive.
RepairManifest GameFilesRepairer::ReadManifest() {
  const auto address = host_.ManifestAddress();
  std::string text;
  try {
    text = GameFilesHost::FetchText(address, MostManifestBytes, Stop());
  } catch (const NotOnHost& failure) {
    throw NoManifest(failure.what());
  } catch (const TransferError& failure) {
    Update([](JobProgress& progress) { progress.HostUnreachable = true; });
    throw std::runtime_error("could not read " + address + ": " + failure.what());
  }
  try {
    return RepairManifest::Parse(text);
  } catch (const ListError& fault) {
    throw NoManifest(fault.what());
  }
}

std::vector<const ManifestFileEntry*> GameFilesRepairer::Check(const RepairManifest& manifest) {
  Update([&](JobProgress& progress) {
    progress.FilesTotal = static_cast<int>(manifest.Files.size());
  });
  // The callback comes from several threads, so it touches the progress only inside `Update`.
  const auto checked =
      CheckManifestFiles(manifest.Files, installed_, Stop(), [this](const ManifestFileEntry& file) {
        Update([&](JobProgress& progress) {
          progress.Archive = file.Archive;
          ++progress.FilesDone;
        });
      });
  result_.WholeArchives = checked.LostArchives;
  std::vector<const ManifestFileEntry*> toFetch;
  // `Results` has the manifest's order, so one index serves both. Files of a lost archive are left
  // out, because that archive is fetched whole anyway.
  for (std::size_t i = 0; i < manifest.Files.size(); ++i)
    if (checked.Results[i] != FileCheckResult::Fine &&
        !checked.LostArchives.contains(manifest.Files[i].Archive))
      toFetch.push_back(&manifest.Files[i]);
  Log(fmt::format("{} files checked, {} to fetch again, {} PK2s whole", manifest.Files.size(),
                  toFetch.size(), checked.LostArchives.size()));
  return toFetch;
}

// Writes the file under a temporary name, checks its size and digest, and only then moves it into
// the layer. `bytesBefore` is the size of the files fetched earlier and serves the progress alone.
void GameFilesRepairer::Fetch(const ManifestFileEntry& file, std::int64_t bytesBefore) {
  const auto target = RepairedFile(installed_.RepairRoot, file.Archive, file.Name);
  if (!target)
    throw std::runtime_error(fmt::format("{}/{}: not a safe path", file.Archive, file.Name));
  // The note comes before the file: a layer without a matching note is taken for stale and removed
  // at the start of the next run.
  NoteArchiveOfLayer(installed_.RepairRoot, file.Archive, installed_.Root);
  engine::MakeFolders(target->parent_path());
  const engine::Path arriving = target->string() + ".tmp";
  Update([&](JobProgress& progress) { progress.Archive = file.Archive; });

  // Every attempt starts from nothing, with an emptied file, a new digest and size 0, so pieces of
  // a failed one can't mix in. The shown progress falls back accordingly.
  const auto attempt = [&] {
    engine::FileWriter writer(arriving);
    writer.Resize(0);
    engine::DigestBuilder digest(engine::DigestBuilder::Kind::Sha256);
    std::int64_t size = 0;
    GameFilesHost::Fetch(
        host_.FileAddress(file.Archive, file.Name), {}, {}, Stop(), [](std::int64_t) {},
        [&](engine::ByteView piece) {
          // Checked before writing, so `size` never passes `file.Size`. With 90 of 100 bytes here,
          // a piece of 10 is taken and one of 11 ends the attempt.
          if (std::cmp_greater(piece.size(), file.Size - size))
            throw TransferError(
                fmt::format("{}/{}: more bytes than the manifest says", file.Archive, file.Name));
          digest.Add(piece);
          writer.Write(size, piece);
          size += static_cast<std::int64_t>(piece.size());
          Update([&](JobProgress& progress) { progress.BytesDone = bytesBefore + size; });
        });
    const auto came = engine::ToHex(digest.Finish());
    if (size != file.Size || came != file.Digest)
      throw TransferError(fmt::format("{}/{} came {} bytes {}, the manifest says {} {}",
                                      file.Archive, file.Name, size, came, file.Size, file.Digest));
    writer.Flush();
  };
  try {
    Retry(MostTries, attempt);
  } catch (...) {
    // Whatever ended the attempts, the half file goes and the failure travels on. The writer is
    // local to `attempt` and already closed here.
    std::filesystem::remove(arriving);
    throw;
  }
  engine::MoveIntoPlace(arriving, *target);
  Update([](JobProgress& progress) { ++progress.FilesDone; });
}

}  // namespace gamefiles
