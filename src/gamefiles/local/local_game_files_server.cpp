/*
 * Answers HTTP GET requests with files from a folder and spoils the answers as the current faults
 * demand. One thread accepts connections and starts another for each, which reads a single
 * request, notes it, and sends a head and then the file in pieces. Faults and traffic are shared
 * with the caller under one mutex, and faults are copied out so that no lock is held while
 * sleeping or sending. The visits have no lock: they belong to the accepting thread until the
 * destructor has joined it.
 */
#include "gamefiles/local/local_game_files_server.h"

#include <algorithm>
#include <fmt/format.h>
#include <thread>
#include <utility>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace gamefiles {
namespace {

// Faults are looked up and traffic is counted once per piece.
constexpr std::int64_t PieceSize = 16'384;
constexpr std::size_t MostRequest = 65'536;

const char* StatusText(int status) {
  switch (status) {
    case 200:
      return "OK";
    case 206:
      return "Partial Content";
    case 404:
      return "Not Found";
    case 416:
      return "Range Not Satisfiable";
    default:
      return "Out of Order";
  }
}

// `more` holds whole header lines, each with its own line end, since the blank line that closes
// the head follows at once.
std::string Head(int status, std::int64_t length, const std::string& more = {}) {
  return fmt::format(
      "HTTP/1.1 {} {}\r\nContent-Length: {}\r\nContent-Type: application/octet-stream\r\n"
      "Accept-Ranges: bytes\r\nConnection: close\r\n{}\r\n",
      status, StatusText(status), length, more);
}

std::string Unescape(std::string_view text) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // "%20" becomes a blank and its two digits are skipped. For a "%" at the very end substr may
    // start at the text's size and gives an empty view, so the "%" stays as it is.
    const auto byte = text[i] == '%' ? engine::FromHex(text.substr(i + 1, 2)) : std::nullopt;
    const bool escaped = byte && byte->size() == 1;
    plain += escaped ? static_cast<char>(byte->front()) : text[i];
    if (escaped) i += 2;
  }
  return plain;
}

}  // namespace

// door_ is declared last and so starts last: its thread uses the listener, the mutex and the
// faults at once.
LocalGameFilesServer::LocalGameFilesServer(engine::Path folder, HostFaults faults,
                                           std::uint16_t port)
    : folder_(std::move(folder)),
      faults_(faults),
      listener_(port),
      door_("GameFilesFakeHost", [this](const std::stop_token&) { Welcome(); }) {}

LocalGameFilesServer::~LocalGameFilesServer() {
  // The order matters: ending the listener lets Welcome leave its loop, and only after the join
  // may this thread touch visits_ to end the connections still open.
  listener_.End();
  door_.Join();
  for (auto& visit : visits_) visit.Peer.End();
}

std::string LocalGameFilesServer::Address() const {
  return fmt::format("http://127.0.0.1:{}/", listener_.Port());
}

void LocalGameFilesServer::SetFaults(const HostFaults& faults) {
  const std::lock_guard lock(mutex_);
  faults_ = faults;
}

HostFaults LocalGameFilesServer::Faults() const {
  const std::lock_guard lock(mutex_);
  return faults_;
}

LocalGameFilesServer::Traffic LocalGameFilesServer::TakeServed() {
  const std::lock_guard lock(mutex_);
  // Reading and emptying under one lock means that no request noted in between is lost.
  return std::exchange(served_, {});
}

void LocalGameFilesServer::Welcome() {
  while (auto peer = listener_.Accept()) {
    std::erase_if(visits_, [](const Visit& visit) { return !visit.Thread.Running(); });
    // The visit's thread keeps a reference to this element, which a list leaves in place when
    // others come and go. A vector would move it.
    Visit& visit = visits_.emplace_back(Visit{std::move(*peer), {}});
    visit.Thread = engine::Worker("GameFilesFake", [this, &visit](const std::stop_token&) {
      try {
        Answer(visit.Peer);
      } catch (const std::runtime_error&) {
        // The visitor went away.
      }
      visit.Peer.End();
    });
  }
}

std::optional<LocalGameFilesServer::Request> LocalGameFilesServer::ReadRequest(
    engine::TcpConnection& peer) {
  std::string head;
  engine::Bytes buffer(4096);
  while (head.find("\r\n\r\n") == head.npos) {
    const std::size_t count = peer.Receive(buffer);
    // The size is tested before the buffer is added, so a head can grow to 65,536 + 4,096 bytes at
    // most.
    if (count == 0 || head.size() > MostRequest) return {};
    head += engine::AsText(engine::ByteView(buffer).first(count));
  }
  const auto lines = engine::SplitLines(head);
  const auto words = engine::Split(lines[0], ' ');
  if (words.size() != 3 || words[0] != "GET" || !words[1].starts_with('/')) return {};
  Request request{Unescape(words[1].substr(1)), {}, {}};
  for (std::string_view line : lines) {
    // The header has to be spelled just so. "Range: bytes=100-199" gives First 100 and Last 199.
    constexpr std::string_view Range = "Range: bytes=";
    if (!line.starts_with(Range)) continue;
    const auto ends = engine::Split(line.substr(Range.size()), '-');
    request.First = engine::ParseWhole(ends[0]);
    if (ends.size() > 1) request.Last = engine::ParseWhole(ends[1]);
  }
  return request;
}

void LocalGameFilesServer::Answer(engine::TcpConnection& peer) {
  const auto request = ReadRequest(peer);
  if (!request) return;
  // One copy decides status and range for this answer, even if SetFaults is called during the
  // delay. SendFile asks anew for each piece.
  const HostFaults faults = Faults();
  {
    // Noted before any fault or check, so requests answered with an error are listed too.
    const std::lock_guard lock(mutex_);
    auto& line = served_.Requests.emplace_back(request->Path);
    if (request->First) line += fmt::format(" from {}", *request->First);
  }
  std::this_thread::sleep_for(faults.Delay);
  const auto say = [&](const std::string& text) { peer.Send(engine::AsBytes(text)); };
  if (faults.Status != 0) return say(Head(faults.Status, 0));
  const auto file = engine::JoinInside(folder_, request->Path);
  if (!file || !is_regular_file(*file)) return say(Head(404, 0));

  const auto size = static_cast<std::int64_t>(file_size(*file));
  if (!request->First || faults.IgnoresRanges) {
    say(Head(200, size));
    return SendFile(peer, *file, 0, size);
  }
  const std::int64_t first = *request->First;
  if (first >= size) return say(Head(416, 0, fmt::format("Content-Range: bytes */{}\r\n", size)));
  // Last is inclusive in HTTP, `end` is not. For 200-499 of 1,000 bytes, end is 500 and 300 bytes
  // go out; a Last beyond the file is cut to its last byte.
  const std::int64_t end = std::min(request->Last.value_or(size - 1), size - 1) + 1;
  say(Head(206, end - first,
           fmt::format("Content-Range: bytes {}-{}/{}\r\n", first, end - 1, size)));
  SendFile(peer, *file, first, end);
}

// Finds the fault and clears it under one lock, so that just one of several connections suffers
// it. `to` itself is outside the range.
std::optional<std::int64_t> LocalGameFilesServer::TakeOnce(
    std::optional<std::int64_t> HostFaults::*fault, std::int64_t from, std::int64_t to) {
  const std::lock_guard lock(mutex_);
  auto& place = faults_.*fault;
  if (!place || *place < from || *place >= to) return {};
  return std::exchange(place, std::nullopt);
}

void LocalGameFilesServer::SendFile(engine::TcpConnection& peer, const engine::Path& path,
                                    std::int64_t first, std::int64_t end) {
  const engine::PositionedFile file(path);
  const auto began = std::chrono::steady_clock::now();
  for (std::int64_t at = first; at < end;) {
    const HostFaults faults = Faults();
    std::int64_t count = std::min(PieceSize, end - at);
    // With DropAfter 20,000 the pieces are 16,384 and 3,616 bytes; then nothing is left and the
    // visit ends short of the length its head promised.
    if (faults.DropAfter >= 0) count = std::min(count, faults.DropAfter - (at - first));
    if (count <= 0) return;
    engine::Bytes piece = file.Read(at, count);
    // The place counts from the file's start, the piece from `at`: place 20,000 is byte 3,616 of
    // the piece that starts at 16,384.
    if (const auto place = TakeOnce(&HostFaults::SpoilAt, at, at + count))
      piece[*place - at] ^= std::byte{1};
    const auto lost = TakeOnce(&HostFaults::LoseAt, at, at + count);
    // The bytes ahead of the place are still sent and counted.
    if (lost) piece.resize(*lost - at);
    peer.Send(piece);
    {
      const std::lock_guard lock(mutex_);
      served_.Bytes += static_cast<std::int64_t>(piece.size());
    }
    if (lost) return;
    at += count;
    // Measured from the start and not from the last piece, so time spent sending isn't added to
    // the pause. At 16,384 bytes a second, 32,768 bytes are due after 2 seconds.
    if (faults.BytesPerSecond > 0)
      std::this_thread::sleep_until(
          began + std::chrono::microseconds((at - first) * 1'000'000 / faults.BytesPerSecond));
  }
}

}  // namespace gamefiles
