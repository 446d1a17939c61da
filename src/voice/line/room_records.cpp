/*
 * Turns records into lines of JSON and back, and cuts a byte stream into such lines. The field
 * `is` carries the record's `Kind`, which on reading decides the alternative to fill. `RoomLines`
 * keeps the unfinished tail between calls, so a record may arrive in several pieces.
 */
#include "voice/line/room_records.h"

#include <optional>
#include <stdexcept>

#include "engine/platform/json_record.h"

namespace voice {
namespace {

constexpr std::size_t LongestLine = 1 << 16;

// Tries the alternatives one after the other; their kinds differ, so at most one fills the result.
template <std::size_t... Index>
std::optional<RoomRecord> ReadKind(const std::string& kind, const engine::Json& json,
                                   std::index_sequence<Index...>) {
  std::optional<RoomRecord> read;
  const auto tryOne = [&]<class Record>(Record record) {
    if (kind != Record::Kind) return;
    engine::FromJson(json, record);
    read = std::move(record);
  };
  (tryOne(std::variant_alternative_t<Index, RoomRecord>()), ...);
  return read;
}

}  // namespace

std::string RoomLine(const RoomRecord& record) {
  return std::visit(
      [](const auto& said) {
        engine::Json json = engine::ToJson(said);
        json["is"] = said.Kind;
        return engine::JsonText(json) + "\n";
      },
      record);
}

RoomRecord ReadRoomLine(std::string_view line) {
  const engine::Json json = engine::ParseJson(line);
  std::string kind;
  // Without `is` the kind stays empty and matches no record, which ends in the throw below.
  if (json.is_object() && json.contains("is")) engine::FromJson(json["is"], kind);
  auto read = ReadKind(kind, json, std::make_index_sequence<std::variant_size_v<RoomRecord>>());
  if (!read) throw std::runtime_error("a line that no room knows");
  return std::move(*read);
}

std::vector<RoomRecord> RoomLines::Add(engine::ByteView bytes) {
  waiting_ += engine::AsText(bytes);
  std::vector<RoomRecord> records;
  std::size_t begin = 0;
  for (std::size_t end; (end = waiting_.find('\n', begin)) != waiting_.npos; begin = end + 1)
    records.push_back(ReadRoomLine(std::string_view(waiting_).substr(begin, end - begin)));
  // With 10 bytes waiting and the last newline at index 6, `begin` is 7 and three bytes stay.
  waiting_.erase(0, begin);
  if (waiting_.size() > LongestLine) throw std::runtime_error("a line without an end");
  return records;
}

}  // namespace voice
