/*
 * Reads two text files into a table that leads from a place to the name of its area, and from that
 * name to a piece of music. `ParseRegionInfo` makes the table and `LoadAreaMusic` then adds to it.
 * Area names are put in small letters on both sides, which is what lets the two files match.
 */
#include "gamedata/tables/region_sound_table.h"

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace gamedata {
namespace {

std::string_view TextOf(engine::ByteView file) {
  return {reinterpret_cast<const char*>(file.data()), file.size()};
}

}  // namespace

RegionSoundTable RegionSoundTable::ParseRegionInfo(engine::ByteView file) {
  RegionSoundTable table;
  std::string name;
  bool town = false;
  for (const std::string_view line : engine::SplitLines(TextOf(file))) {
    const auto fields = engine::Split(line, '\t');
    if (fields[0].starts_with('#')) {
      // A heading without a second field clears the name, so the lines below it are skipped until
      // the next named heading.
      name = fields.size() > 1 ? engine::ToLower(fields[1]) : "";
      town = engine::Trim(fields[0]) == "#TOWN" && name.find("fortress") == name.npos;
      continue;
    }
    if (name.empty() || fields.size() < 2) continue;
    const auto column = engine::ParseInteger<int>(fields[0]);
    const auto row = engine::ParseInteger<int>(fields[1]);
    if (!column || !row) continue;
    // Row in the high byte, column in the low one: column 168 and row 97 give 97 * 256 + 168 =
    // 25000.
    const std::uint32_t key = KeyOf(*column, *row);
    auto& areas = table.areas_[key];
    if (fields.size() < 3) continue;
    // Comes before the borders are read, so a region counts as a town even if its area is dropped.
    if (town) table.towns_.insert(key);
    if (auto area = ReadArea(fields, name)) areas.push_back(std::move(*area));
  }
  return table;
}

std::optional<RegionSoundTable::Area> RegionSoundTable::ReadArea(
    const std::vector<std::string_view>& fields, const std::string& name) {
  Area area{.Name = name, .Whole = fields[2] == "ALL"};
  if (area.Whole) return area;
  if (fields.size() < 7) return std::nullopt;
  float* const borders[] = {&area.Left, &area.Near, &area.Right, &area.Far};
  for (std::size_t i = 0; i < 4; ++i) {
    const auto number = engine::ParseNumber(fields[i + 3]);
    if (!number) return std::nullopt;
    *borders[i] = static_cast<float>(*number);
  }
  return area;
}

void RegionSoundTable::LoadAreaMusic(engine::ByteView file) {
  std::string area;
  for (std::string_view line : engine::SplitLines(TextOf(file))) {
    line = engine::Trim(line);
    if (line.starts_with("<1>")) {
      area = engine::ToLower(engine::Trim(line.substr(3)));
      continue;
    }
    if (area.empty() || !line.starts_with('"')) continue;
    std::string_view path = line.substr(1);
    const auto end = path.find('"');
    // Clearing the name makes only the first quoted line after "<1>" count. The path
    // "snd/Town.ogg" is stored as "town".
    const std::string key = std::exchange(area, "");
    if (end == path.npos || end == 0) continue;
    path = path.substr(0, end);
    path.remove_prefix(path.find_last_of("/\\") + 1);  // nothing found: 0
    music_[key] = engine::ToLower(path.substr(0, path.rfind('.')));
  }
}

// Borders are inclusive, so on a shared edge the area listed first wins.
std::string_view RegionSoundTable::AreaAt(int column, int row, float x, float z) const {
  const auto found = areas_.find(KeyOf(column, row));
  if (found == areas_.end()) return {};
  for (const Area& area : found->second)
    if (area.Whole || (x >= area.Left && x <= area.Right && z >= area.Near && z <= area.Far))
      return area.Name;
  return {};
}

std::string_view RegionSoundTable::MusicOf(std::string_view area) const {
  // While no music is loaded, the area's own name stands in for it; afterwards an unknown area
  // gives an empty text.
  if (area.empty() || music_.empty()) return area;
  const auto found = music_.find(engine::ToLower(area));
  return found == music_.end() ? std::string_view() : found->second;
}

}  // namespace gamedata
