/*
 * Turns the map's tables into lists by id. The tile, object and name lists share VisitRows, which
 * picks the usable lines and hands each to a callback; environments are read in sections, a header
 * in brackets and then a line for each hour, and MapInfo is binary and goes through FormatReader.
 * Bad text lines are skipped, while a bad map info throws.
 */
#include "gamedata/formats/map_lists.h"

#include <algorithm>
#include <optional>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/formats/format_reader.h"

namespace gamedata {
namespace {

using Row = std::vector<std::string_view>;

// Rows of at least so many columns that begin with an id.
template <class Visit>
void VisitRows(engine::ByteView bytes, std::size_t columns, Visit visit) {
  for (const std::string_view line : engine::SplitLines(engine::AsText(bytes))) {
    const Row row = engine::Split(line, '\t');
    const auto id = engine::ParseInteger<std::uint32_t>(row[0]);
    if (id && row.size() >= columns) visit(*id, row);
  }
}

// Empty if the line has fewer than 14 columns or one of those isn't a number; columns after them
// are ignored.
std::optional<DayEnvironment::Hour> ReadHour(std::string_view line) {
  constexpr std::size_t Columns = 14;
  const Row row = engine::Split(line, '\t');
  if (row.size() < Columns) return {};
  std::array<float, Columns> value;
  for (std::size_t i = 0; i < Columns; ++i) {
    const auto number = engine::ParseNumber(row[i]);
    if (!number) return {};
    value[i] = static_cast<float>(*number);
  }
  const auto triple = [&](std::size_t at) {
    return engine::Vec3(value[at], value[at + 1], value[at + 2]);
  };
  // Column 0 is the time, 1 to 3 SkyTop, 4 to 6 Horizon, 7 to 9 Tint, then Ambient, FogStart,
  // FogEnd and Clouds.
  return DayEnvironment::Hour{value[0],  triple(1), triple(4), triple(7),
                              value[10], value[11], value[12], value[13]};
}

}  // namespace

TileList ReadTileList(engine::ByteView bytes) {
  TileList tiles;
  VisitRows(bytes, 3, [&](std::uint32_t id, const Row& row) {
    // For an id that comes twice the later line wins, as in the lists below.
    tiles[id] = {std::string(row[1]), std::string(row[2])};
  });
  return tiles;
}

ObjectList ReadObjectList(engine::ByteView bytes) {
  ObjectList objects;
  VisitRows(bytes, 3, [&](std::uint32_t id, const Row& row) {
    // A column that is no number counts as 0, so the object keeps its collider.
    const int bits = engine::ParseInteger(row[1]).value_or(0);
    objects[id] = {(bits & 1) != 0, std::string(row[2])};
  });
  return objects;
}

ObjectNames ReadObjectNames(engine::ByteView bytes) {
  ObjectNames names;
  VisitRows(bytes, 2, [&](std::uint32_t id, const Row& row) { names[id] = row[1]; });
  return names;
}

MapInfo ReadMapInfo(engine::ByteView bytes) {
  FormatReader reader(bytes, "map info");
  MapInfo info;
  reader(info.Columns, info.Rows);
  // Comes before the product below, which is thus 65536 at most and never negative.
  reader.Require(info.Columns >= 0 && info.Rows >= 0 && info.Columns <= 256 && info.Rows <= 256,
                 "its size is impossible");
  reader.Same(static_cast<std::size_t>(info.Columns) * static_cast<std::size_t>(info.Rows),
              info.Present);
  return info;
}

EnvironmentList ReadEnvironments(engine::ByteView bytes) {
  EnvironmentList environments;
  DayEnvironment* current = nullptr;
  for (const std::string_view line : engine::SplitLines(engine::AsText(bytes))) {
    if (line.starts_with('[')) {
      const std::size_t end = line.find(']');
      // "[12] Desert" has its end at 3, so the id is "12" and the name "Desert".
      const auto id = end == std::string_view::npos
                          ? std::nullopt
                          : engine::ParseInteger<std::uint32_t>(line.substr(1, end - 1));
      // Null after a header without an id, so its hours are dropped. The pointer outlasts later
      // inserts, since an unordered_map doesn't move its entries.
      current = id ? &environments[*id] : nullptr;
      if (current) *current = {std::string(engine::Trim(line.substr(end + 1))), {}};
    } else if (const auto hour = ReadHour(line); hour && current) {
      current->Hours.push_back(*hour);
    }
  }
  // Keeps the promise that an environment has at least one hour.
  std::erase_if(environments, [](const auto& entry) { return entry.second.Hours.empty(); });
  for (auto& [id, environment] : environments)
    std::ranges::stable_sort(environment.Hours, {}, &DayEnvironment::Hour::At);
  return environments;
}

}  // namespace gamedata
