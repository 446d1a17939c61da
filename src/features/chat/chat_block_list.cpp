/*
 * Keeps the blocked names in memory and mirrors them in a small binary file. The file has two
 * little-endian 32-bit numbers in front, the version and the count, then for each name one length
 * byte and its letters in Windows-1252. `AddName` and `RemoveName` write only when the list has
 * really changed. `Read` has to come before the first of them, or the names already in the file
 * are lost. A fault with the file is logged, and the list in memory goes on working.
 */
#include "features/chat/chat_block_list.h"

#include <algorithm>
#include <cstdint>
#include <filesystem>
#include <stdexcept>

#include "engine/log/log.h"
#include "engine/platform/files.h"
#include "engine/platform/texts.h"

namespace features {
namespace {

using net::ChatKind;

constexpr std::int32_t Version = 1;
constexpr std::size_t LongestName = 255, Head = 8;

void LogFault(const std::exception& error) {
  engine::Log(std::string("Chat block list: ") + error.what());
}

}  // namespace

std::vector<std::string> ChatBlockList::NamesIn(engine::ByteView bytes) {
  // Both numbers of the head are read without another check, so all 8 bytes have to be there.
  if (bytes.size() < Head) throw std::runtime_error("the file ends in its head");
  if (engine::LoadLittle<std::int32_t>(bytes.data()) != Version)
    throw std::runtime_error("the file is of another version");
  const auto count = engine::LoadLittle<std::int32_t>(bytes.data() + 4);
  bytes = bytes.subspan(Head);
  std::vector<std::string> names;
  // The count is only an upper bound: a negative one gives no names, and one that is too big ends
  // with the bytes.
  for (std::int32_t i = 0; i < count && !bytes.empty(); ++i) {
    const auto length = std::to_integer<std::size_t>(bytes[0]);
    // With a length byte of 5 and only 3 letters left, this name is dropped and those before it
    // are kept.
    if (bytes.size() < 1 + length) break;
    names.push_back(engine::FromWindows1252(engine::AsText(bytes.subspan(1, length))));
    bytes = bytes.subspan(1 + length);
  }
  return names;
}

engine::Bytes ChatBlockList::BytesOf(const std::vector<std::string>& names) {
  engine::Bytes bytes(Head);
  engine::StoreLittle(bytes.data(), Version);
  engine::StoreLittle(bytes.data() + 4, static_cast<std::int32_t>(names.size()));
  for (const std::string& name : names) {
    // Cut after the conversion, since it is the written bytes that must fit the single length
    // byte.
    const std::string written = engine::ToWindows1252(name).substr(0, LongestName);
    bytes.push_back(static_cast<std::byte>(written.size()));
    const engine::ByteView letters = engine::AsBytes(written);
    bytes.insert(bytes.end(), letters.begin(), letters.end());
  }
  return bytes;
}

void ChatBlockList::Read() {
  try {
    const auto bytes = engine::ReadFileIfThere(file_);
    if (!bytes) return;
    // `NamesIn` throws before the assignment, so a bad file leaves the names in memory as they
    // were.
    names_ = NamesIn(*bytes);
  } catch (const std::exception& error) {
    LogFault(error);
    std::error_code ignored;  // then the next change replaces it
    std::filesystem::rename(file_, file_.string() + ".unreadable", ignored);
  }
}

void ChatBlockList::Write() const {
  try {
    engine::ReplaceFile(file_, BytesOf(names_));
  } catch (const std::exception& error) {
    LogFault(error);
  }
}

ChatBlockList::Added ChatBlockList::AddName(const std::string& name) {
  if (name.empty()) return Added::NoName;
  if (std::ranges::find(names_, name) != names_.end()) return Added::Already;
  names_.push_back(name);
  Write();
  return Added::Yes;
}

bool ChatBlockList::RemoveName(std::string_view name) {
  const auto found = std::ranges::find(names_, name);
  if (found == names_.end()) return false;
  names_.erase(found);
  Write();
  return true;
}

bool ChatBlockList::IsBlocked(ChatKind kind, std::string_view sender, std::string_view own) const {
  switch (kind) {
    case ChatKind::All:
    case ChatKind::Whisper:
    case ChatKind::GameMaster:
    case ChatKind::Party:
    case ChatKind::Guild:
    case ChatKind::Union:
    case ChatKind::Academy:
      // Names are compared exactly, case included. The player's own lines get through even if his
      // name is on the list.
      return !sender.empty() && sender != own && std::ranges::find(names_, sender) != names_.end();
    default:
      return false;
  }
}

}  // namespace features
