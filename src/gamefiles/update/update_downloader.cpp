/*
 * Downloads the files of an update over one connection and has the patch folder install them.
 * `Work` connects, plans, fetches and commits in that order, and nothing is installed before every
 * planned file has arrived. `connection_` is the shared state: `Connect` does nothing while it is
 * set, and `Fetch` drops it after a failed transfer, so the next try begins on a fresh one. All
 * waiting is done by polling, with the stop request looked at in each round.
 */
#include "gamefiles/update/update_downloader.h"

#include <fmt/format.h>
#include <optional>
#include <thread>
#include <utility>

#include "engine/platform/file_writer.h"
#include "gamefiles/update/patch_file.h"
#include "gamefiles/update/patch_target.h"
#include "net/connection/game_connection.h"
#include "net/records/download.h"
#include "net/records/field_reader.h"
#include "net/session/opcode_table.h"

namespace gamefiles {
namespace {

using std::chrono::milliseconds;

constexpr int MostTries = 8;
constexpr std::size_t PacketsPerSecond = 1'000;
constexpr milliseconds Look{5};

// Gives nothing for a packet of another kind, so callers can try one message type after the other.
template <class Message>
std::optional<Message> As(const net::Packet& packet) {
  const auto& row = net::OpcodeTable::Game().RowOf<Message>();
  if (packet.Opcode() != row.Opcode) return {};
  return net::ReadRecord<Message>(packet.GetBytes());
}

}  // namespace

UpdateDownloader::UpdateDownloader(PatchFolder folder, net::PatchInfo update,
                                   const std::string& host, JobSettings settings, TimeOuts timeOuts)
    : FileJob("Viz-Patch", "patch: ", std::move(settings), "patch FAILED: "),
      folder_(std::move(folder)),
      update_(std::move(update)),
      timeOuts_(timeOuts) {
  if (update_.Host.empty()) update_.Host = host;
}

// Ends the job here and not in the base class, whose destructor runs only after `folder_` and
// `connection_` are destroyed.
UpdateDownloader::~UpdateDownloader() {
  End();
}

JobState UpdateDownloader::Work() try {
  SetState(JobState::Connecting, {});
  Connect();
  const auto files = Plan();
  SetState(JobState::Fetching, {});
  FetchAll(files);
  connection_.reset();
  SetState(JobState::Installing, {});
  // `Commit` only records the decision and `FinishCommit` does the moves; between the two a break
  // loses nothing, as a later run can finish them.
  folder_.Commit(update_.NewVersion, files);
  folder_.FinishCommit();
  Log(fmt::format("patch to version {} installed in {}", update_.NewVersion,
                  folder_.Root().string()));
  return JobState::Done;
} catch (const std::runtime_error& failure) {
  connection_.reset();
  // A full disk is recognized by the system's wording, "No space left on device", so the text of
  // the failure must reach this point unchanged.
  if (std::string_view(failure.what()).find("No space") == std::string_view::npos) throw;
  throw std::runtime_error("Failed to update due to insufficient hard disk space.");
}

void UpdateDownloader::Connect() {
  if (connection_) return;
  auto connection = std::make_unique<net::GameConnection>(
      "Download", net::ConnectionRules{.PacketsPerSecond = PacketsPerSecond});
  connection->Connect(update_.Host, update_.Port, timeOuts_.Connect);
  const auto until = std::chrono::steady_clock::now() + timeOuts_.Connect;
  while (!connection->Connected()) {
    ThrowIfStopped(Stop());
    const auto reason = connection->CloseReason();
    const bool late = std::chrono::steady_clock::now() >= until;
    // Being late takes precedence over a reason, so `*reason` is read only when there is one.
    if (late || reason)
      throw TransferError(
          "Could not reach the game's download server (" +
          (late ? fmt::format("no answer in {} s", timeOuts_.Connect.count() / 1000) : *reason) +
          ")");
    std::this_thread::sleep_for(Look);
  }
  // `NextPacket` reads from the member, so the connection has to move there before the first
  // packet is awaited.
  connection_ = std::move(connection);
  const auto first = NextPacket(timeOuts_.NoData);
  const auto server = As<net::DownloadIdentity>(first);
  if (!server || server->Name != "DownloadServer") {
    // Otherwise the next `Connect` would find a connection and take the wrong server for the right
    // one.
    connection_.reset();
    throw TransferError(fmt::format("{}:{} is not a DownloadServer ({})", update_.Host,
                                    update_.Port, server ? server->Name : "no name"));
  }
}

std::vector<net::PatchFile> UpdateDownloader::Plan() {
  std::vector<net::PatchFile> files;
  std::int64_t bytes = 0;
  int leftOut = 0;
  for (const auto& file : update_.Files) {
    const auto target = TargetOf(file);
    if (target.ForOthers) {
      ++leftOut;
    } else if (!target.Refusal.empty()) {
      Log(fmt::format("skipped patch file {}: {}", file.Id, target.Refusal));
    } else {
      files.push_back(file);
      bytes += file.PackedSize;
    }
  }
  // Only files that passed the filter reach the folder, and later `Commit`, which needs a target
  // path for each.
  folder_.Begin(update_.NewVersion, files);
  Update([&](JobProgress& progress) {
    progress.BytesTotal = bytes;
    progress.FilesTotal = static_cast<int>(files.size());
  });
  Log(fmt::format("patch to version {}: {} files, {} bytes, from {}:{}{}", update_.NewVersion,
                  files.size(), bytes, update_.Host, update_.Port,
                  leftOut > 0 ? fmt::format(", {} left out", leftOut) : ""));
  return files;
}

void UpdateDownloader::FetchAll(const std::vector<net::PatchFile>& files) {
  std::int64_t bytes = 0;
  for (const auto& file : files) {
    if (folder_.HasArrived(file.Id)) {
      Log(fmt::format("skipped {} ({} bytes already here)", file.Id, file.PackedSize));
    } else {
      // `Connect` belongs to each try: it returns at once while the connection holds and builds a
      // new one after `Fetch` has dropped it.
      Retry(MostTries, [&] {
        Connect();
        Fetch(file, bytes);
      });
    }
    // Files already here count too, since `BytesTotal` includes them. After files of 300 and 200
    // packed bytes the progress stands at 500, whether they were fetched or skipped.
    bytes += file.PackedSize;
    Update([&](JobProgress& progress) {
      ++progress.FilesDone;
      progress.BytesDone = bytes;
    });
  }
}

void UpdateDownloader::Fetch(const net::PatchFile& file, std::int64_t bytesBefore) try {
  std::uint64_t size = 0;
  {
    // The inner block closes the writer before `TakePart` measures and reads the same file.
    engine::FileWriter part(folder_.PartOf(file.Id));
    // A part is never continued: each try asks for the whole file and writes from the start.
    part.Resize(0);
    connection_->Send(net::OpcodeTable::Game().Build(net::FileRequest{file.Id}));
    while (true) {
      // Each call starts a new wait, so the limit is on silence between packets and not on the
      // whole file. Packets that are neither data nor end are passed over.
      const auto packet = NextPacket(timeOuts_.NoData);
      if (const auto data = As<net::FileData>(packet)) {
        // `size` stays at or below `PackedSize`, so the unsigned subtraction can't wrap.
        if (data->Bytes.size() > file.PackedSize - size)
          throw TransferError(file.Name + ": more bytes than the list says");
        part.Write(size, data->Bytes);
        size += data->Bytes.size();
        Update([&](JobProgress& progress) {
          progress.BytesDone = bytesBefore + static_cast<std::int64_t>(size);
        });
      } else if (const auto end = As<net::FileEnd>(packet)) {
        if (end->Result != 1)
          throw TransferError(
              fmt::format("the download server refused file {} ({})", file.Id, end->Reason));
        break;
      }
    }
  }
  if (size < file.PackedSize)
    throw TransferError(fmt::format("the server ended {} at {} bytes", file.Name, size));
  std::uint64_t unpacked = 0;
  try {
    unpacked = folder_.TakePart(file);
  } catch (const BadPatchFile& fault) {
    // A file that doesn't unpack is treated like a broken transfer: the handler below drops the
    // connection and passes the failure on to `Retry`.
    throw TransferError(fault.what());
  }
  Log(fmt::format("got {}\\{} ({} -> {} bytes)", file.Folder, file.Name, size, unpacked));
} catch (const TransferError&) {
  connection_.reset();  // what it still sends belongs to no file
  throw;
}

net::Packet UpdateDownloader::NextPacket(milliseconds atMost) {
  const auto until = std::chrono::steady_clock::now() + atMost;
  while (true) {
    ThrowIfStopped(Stop());
    // Asked first: what came before the end still counts.
    const auto reason = connection_->CloseReason();
    // Taken before the end and the deadline are considered, so a packet that is already waiting is
    // delivered even when the time is up.
    if (auto packet = connection_->TryTakeReceived()) return std::move(*packet);
    if (reason) throw TransferError("the download server closed the connection (" + *reason + ")");
    if (std::chrono::steady_clock::now() >= until)
      throw TransferError(
          fmt::format("no data from the download server for {} s", atMost.count() / 1000));
    std::this_thread::sleep_for(Look);
  }
}

}  // namespace gamefiles
