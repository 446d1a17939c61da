/*
 * Reads a text of areas with their sounds for day and night, and looks them up without regard to
 * case. The parser keeps the current area and the current list: headlines choose them, and entry
 * lines go into whatever list is chosen. Lines that don't fit are passed over.
 */
#include "render/sound/ambient_table.h"

#include <optional>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace render {
namespace {

constexpr char NightMark = '\xB9';  // begins the headline of the second list

// Takes a quoted name and a range: "wind.wav" 5 ~ 10 gives that file with 5 and 10. If a quote or
// a number is lacking, there is no entry.
std::optional<AmbientEntry> ReadEntry(std::string_view text) {
  const auto begin = text.find('"');
  const auto end = begin == text.npos ? begin : text.find('"', begin + 1);
  if (end == text.npos) return std::nullopt;
  const auto range = engine::Split(engine::Trim(text.substr(end + 1)), '~');
  if (range.size() != 2) return std::nullopt;
  const auto least = engine::ParseInteger<int>(engine::Trim(range[0]));
  const auto most = engine::ParseInteger<int>(engine::Trim(range[1]));
  if (!least || !most) return std::nullopt;
  return AmbientEntry{std::string(text.substr(begin + 1, end - begin - 1)), *least, *most};
}

}  // namespace

AmbientTable AmbientTable::ParseAmbientSets(engine::ByteView file) {
  AmbientTable table;
  Lists* area = nullptr;
  std::vector<AmbientEntry>* list = nullptr;
  const std::string_view text(reinterpret_cast<const char*>(file.data()), file.size());
  for (std::string_view line : engine::SplitLines(text)) {
    line = engine::Trim(line);
    const std::string_view rest = line.size() > 3 ? engine::Trim(line.substr(3)) : "";
    if (line.starts_with("<1>") && rest.starts_with(NightMark)) {
      if (area) list = &(*area)[1];
    } else if (line.starts_with("<1>") && !rest.empty()) {
      area = &table.areas_[engine::ToLower(rest)];
      *area = {};
      // Entries straight after an area's headline are dropped until a line chooses day or night.
      // An area that comes twice starts empty again, so the later one counts.
      list = nullptr;
    } else if (line.starts_with("<2>") && area) {
      list = &(*area)[0];
    } else if (line.starts_with("<3>") && list) {
      if (auto entry = ReadEntry(rest)) list->push_back(std::move(*entry));
    }
  }
  return table;
}

const std::vector<AmbientEntry>* AmbientTable::AmbientEntries(std::string_view area,
                                                              bool night) const {
  const auto found = areas_.find(engine::ToLower(area));
  return found == areas_.end() ? nullptr : &found->second[night ? 1 : 0];
}

bool AmbientTable::IsNight(float dayFraction) {
  const float hour = dayFraction * 24;
  // 0.1 is 2.4 hours and thus night; 4 and 20 themselves are day.
  return hour < 4 || hour > 20;
}

}  // namespace render
