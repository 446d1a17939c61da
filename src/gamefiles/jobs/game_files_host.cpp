/*
 * Builds the addresses on the host and fetches from them, either a whole text into memory or a
 * file's bytes through callbacks. Both ways go through `Open`, which lets through only
 * uncompressed answers with status 200 or 206. Failures of the HTTP library come out as
 * `TransferError`, which a caller may try again, and a stop comes out as `Cancelled`. `Fetch`
 * compares the answer's start and size with what was expected before it hands out the first byte.
 */
#include "gamefiles/jobs/game_files_host.h"

#include <cctype>
#include <fmt/format.h>
#include <utility>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamefiles/lists/archive_names.h"

namespace gamefiles {
namespace {

// A space becomes %20. A slash would become %2F, so a path has to be split before its parts come
// here. The cast keeps bytes above 127 from being formatted as negative numbers.
std::string EscapeForAddress(std::string_view part) {
  std::string escaped;
  for (const char letter : part) {
    const bool plain = (letter >= '0' && letter <= '9') || (letter >= 'a' && letter <= 'z') ||
                       (letter >= 'A' && letter <= 'Z') ||
                       std::string_view("-._~").find(letter) != std::string_view::npos;
    if (plain)
      escaped += letter;
    else
      escaped += fmt::format("%{:02X}", static_cast<unsigned char>(letter));
  }
  return escaped;
}

// What the library reports, as a failure that another try may mend.
template <class Call>
auto Translated(const Call& call) {
  try {
    return call();
  } catch (const engine::HttpError& error) {
    if (error.Reason == engine::HttpFailure::Cancelled) throw Cancelled();
    throw TransferError(error.what());
  }
}

engine::HttpAnswer Open(engine::HttpRequest request, const std::stop_token& stop) {
  // Ranges and lengths are to count the file's own bytes, which a compressed answer would upset.
  request.Headers = {"Accept-Encoding: identity", "Cache-Control: no-cache"};
  engine::HttpAnswer answer(request, stop);
  const auto encoding = answer.Header("Content-Encoding");
  if (encoding && !engine::EqualIgnoringCase(*encoding, "identity"))
    throw TransferError("the host compresses the answer (" + *encoding +
                        "): serve the files as plain bytes");
  if (answer.Status() == 404 || answer.Status() == 410)
    throw NotOnHost(fmt::format("the host answered {} for {}", answer.Status(), request.Address));
  if (answer.Status() != 200 && answer.Status() != 206)
    throw TransferError(fmt::format("the host answered {}", answer.Status()));
  return answer;
}

struct ContentRange {
  std::int64_t First, Whole;
};

// "bytes 5-9/20"
std::optional<ContentRange> ReadContentRange(std::string_view text) {
  // The example gives First 5 and Whole 20; the 9 is not read. Text without a dash or a slash
  // gives nothing.
  if (!text.starts_with("bytes ")) return {};
  text.remove_prefix(6);
  const auto dash = text.find('-'), slash = text.find('/');
  if (dash == text.npos || slash == text.npos || slash < dash) return {};
  const auto first = engine::ParseWhole(text.substr(0, dash));
  const auto whole = engine::ParseWhole(text.substr(slash + 1));
  if (!first || !whole) return {};
  return ContentRange{*first, *whole};
}

}  // namespace

GameFilesHost::GameFilesHost(std::string base) : base_(std::move(base)) {
  if (base_.empty()) throw std::invalid_argument("no address of a game-files host");
  // The functions that build addresses append right behind this slash.
  if (!base_.ends_with('/')) base_ += '/';
}

std::string GameFilesHost::ArchiveAddress(std::string_view name) const {
  return base_ + ArchiveFileName(name) + ".gz";
}

std::string GameFilesHost::FileAddress(std::string_view archive, std::string_view path) const {
  std::string address = base_ + "files/" + std::string(archive);
  const std::string parts = engine::ReplaceAll(path, "\\", "/");
  // The path `a\b c` in the archive `x` becomes "files/x/a/b%20c" behind the base.
  for (std::string_view part : engine::Split(parts, '/')) address += "/" + EscapeForAddress(part);
  return address;
}

std::string GameFilesHost::FetchText(const std::string& address, std::size_t atMost,
                                     const std::stop_token& stop) {
  return Translated([&] {
    auto answer = Open({.Address = address}, stop);
    try {
      return std::string(engine::AsText(answer.ReadAll(atMost)));
    } catch (const engine::HttpError& error) {
      // Other failures go on to the surrounding `Translated`.
      if (error.Reason != engine::HttpFailure::TooLarge) throw;
      throw TransferError(fmt::format("the list is larger than {} MB", atMost >> 20));
    }
  });
}

void GameFilesHost::Fetch(const std::string& address, Range range,
                          std::optional<std::int64_t> whole, const std::stop_token& stop,
                          const std::function<void(std::int64_t)>& began,
                          const std::function<void(engine::ByteView)>& take) {
  engine::HttpRequest request{.Address = address};
  // From byte 0 with no end is the whole file and is asked for without a range.
  if (range.First > 0 || range.Last) request.FirstByte = range.First;
  if (range.Last) request.LastByte = *range.Last;
  auto answer = Translated([&] { return Open(request, stop); });

  // A Whole of -1 means that the host told no size, and the comparison below is skipped.
  ContentRange sent{0, -1};
  if (answer.Status() == 206) {
    const auto told = ReadContentRange(answer.Header("Content-Range").value_or(""));
    if (!told || told->First != range.First)
      throw TransferError("the host sent another part than the one asked for");
    sent = *told;
  } else if (const auto length = answer.Header("Content-Length")) {
    sent.Whole = engine::ParseWhole(*length).value_or(-1);
  }
  if (whole && sent.Whole >= 0 && sent.Whole != *whole)
    throw TransferError(
        fmt::format("the host's file changed ({} bytes, the list says {})", sent.Whole, *whole));
  // A host may ignore the range and send the whole file with status 200. Then this says 0 although
  // a later start was asked for, and the caller has to place the bytes from there.
  began(sent.First);

  engine::Bytes piece(PieceSize);
  // Only the read is translated, so what `take` throws reaches the caller unchanged. The buffer
  // serves again for the next piece, so `take` must be done with the bytes when it returns.
  while (const auto count = Translated([&] { return answer.Read(piece); }))
    take(engine::ByteView(piece).first(count));
}

}  // namespace gamefiles
