/*
 * Reads the sectioned text table of skill effects and answers look-ups by name from it. Add walks
 * a file line by line: a line that starts with '#' is offered to the four sections as a title, and
 * other lines go to the section that is open. Motions, looks and lights are appended and sorted by
 * name, while effect sets are gathered aside and merged by AddSets. Rows and the keys of sets_
 * view into texts kept in the arena. Another Add can move rows, so pointers and spans got before
 * it must not be used afterwards.
 */
#include "combat/effects/skill_effect_table.h"

#include <algorithm>
#include <charconv>
#include <fmt/format.h>
#include <optional>
#include <tuple>
#include <utility>

#include "combat/effects/skill_effect_columns.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/tables/table_files.h"

namespace combat {

namespace {

// The columns of one section as its first line orders them.
template <class Row>
class SectionReader {
 public:
  // A title line has the section's name in front, which the data lines lack, so its field 3 names
  // field 2 of the lines below. Titles that match no column are skipped. columns_ points into the
  // given span, which must outlive the reader.
  SectionReader(const gamedata::TextTableReader& titles,
                std::span<const SkillEffectColumn<Row>> columns) {
    for (int i = 1; i < titles.Fields(); ++i) {
      const auto found = std::ranges::find(columns, titles.Field(i), &SkillEffectColumn<Row>::Name);
      if (found != columns.end()) columns_.push_back({i - 1, &*found});
    }
  }
  // Starts from the row's defaults, so members without a column in this file keep them. The visit
  // picks the Set overload by the type of the member.
  Row Read(const gamedata::TextTableReader& line, gamedata::TextArena& texts) const {
    Row row;
    for (const auto& [place, column] : columns_)
      std::visit([&](auto member) { Set(row.*member, line, place, texts); }, column->To);
    return row;
  }

 private:
  static void Set(std::string_view& to, const gamedata::TextTableReader& line, int place,
                  gamedata::TextArena& texts) {
    to = texts.Keep(line.TextField(place));
  }
  static void Set(std::int32_t& to, const gamedata::TextTableReader& line, int place,
                  gamedata::TextArena&) {
    to = line.IntField(place);
  }
  static void Set(float& to, const gamedata::TextTableReader& line, int place,
                  gamedata::TextArena&) {
    to = static_cast<float>(engine::ParseNumber(line.Field(place)).value_or(0));
  }
  static void Set(std::uint32_t& to, const gamedata::TextTableReader& line, int place,
                  gamedata::TextArena&) {
    constexpr int Hexadecimal = 16;
    const std::string_view text = line.Field(place);
    // from_chars takes no "0x" in front, so it is skipped by hand; with no hex digit behind it,
    // `to` keeps its default.
    if (text.starts_with("0x"))
      std::from_chars(text.data() + 2, text.data() + text.size(), to, Hexadecimal);
    else
      to = line.UintField(place, to);
  }
  static void Set(EffectPhase& to, const gamedata::TextTableReader& line, int place,
                  gamedata::TextArena&) {
    to = SkillEffectColumns::PhaseOf(line.TextField(place));
  }
  static void Set(EffectPlace& to, const gamedata::TextTableReader& line, int place,
                  gamedata::TextArena&) {
    to = SkillEffectColumns::PlaceOf(line.TextField(place));
  }
  static void Set(EffectSubKeys& to, const gamedata::TextTableReader& line, int place,
                  gamedata::TextArena&) {
    to = SkillEffectColumns::SubKeysOf(line.TextField(place));
  }
  static void Set(MotionChoice& to, const gamedata::TextTableReader& line, int place,
                  gamedata::TextArena&) {
    // Parts that are no number take up no place, and what follows the fourth number is dropped:
    // "12,x,40" gives Count 2 with 12 and 40.
    for (const std::string_view number : gamedata::SplitList(line.Field(place), ','))
      if (const auto id = engine::ParseInteger<std::int32_t>(number);
          id && to.Count < static_cast<std::int32_t>(to.Clips.size()))
        to.Clips[static_cast<std::size_t>(to.Count++)] = static_cast<world::ClipId>(*id);
  }
  std::vector<std::pair<int, const SkillEffectColumn<Row>*>> columns_;
};

// One section, wherever it stands in a file.
template <class Row>
class Section {
 public:
  Section(std::string_view name, std::span<const SkillEffectColumn<Row>> columns,
          std::vector<Row>& rows)
      : name_(name), columns_(columns), rows_(rows) {}

  // The reader is dropped at every title, so that lines under another section's title aren't read
  // with these columns. The caller has checked for the '#' that substr cuts off.
  void Begin(const gamedata::TextTableReader& titles) {
    reader_.reset();
    if (titles.Field(0).substr(1) == name_) reader_.emplace(titles, columns_);
  }
  void Read(const gamedata::TextTableReader& line, gamedata::TextArena& texts) {
    if (reader_) rows_.push_back(reader_->Read(line, texts));
  }

 private:
  std::string_view name_;
  std::span<const SkillEffectColumn<Row>> columns_;
  std::vector<Row>& rows_;
  std::optional<SectionReader<Row>> reader_;
};

// The first one holds where there are several.
template <class Row>
const Row* RowNamed(const std::vector<Row>& rows, std::string_view name) {
  // Needs rows sorted by Name. lower_bound stops at the first of equal names, which after a stable
  // sort is the one added first.
  const auto found = std::ranges::lower_bound(rows, name, {}, &Row::Name);
  return found == rows.end() || found->Name != name ? nullptr : &*found;
}

}  // namespace

// The order of the two files counts: where both have a set, look or light of the same name, the
// first file's is found.
SkillEffectTable::SkillEffectTable(const gamedata::GameSnapshot& data) {
  if (data.Texts)
    if (auto file = gamedata::TableFiles(*data.Texts).Open("skilleffect.txt"))
      Add(std::move(*file));
  if (data.Media)
    if (auto file = data.Media->TryOpenFile("resinfo/skilleffect.txt"))
      Add(gamedata::TextTableReader(std::move(*file)));
}

void SkillEffectTable::Add(gamedata::TextTableReader file) {
  std::vector<SkillEffectSetRow> added;
  std::tuple sections{
      Section("skilleffectset", SkillEffectColumns::OfSets(), added),
      Section("skillaniset2", SkillEffectColumns::OfMotions(), motions_),
      Section("skilleffect", SkillEffectColumns::OfLooks(), looks_),
      Section("skilllight", SkillEffectColumns::OfLights(), lights_),
  };
  // Hands all four sections to `what` in turn. Their names differ, so at most one has a reader
  // open and takes the line.
  const auto each = [&sections](const auto& what) {
    std::apply([&](auto&... section) { (what(section), ...); }, sections);
  };
  while (file.Next()) {
    const bool title = file.Field(0).starts_with('#');
    each([&](auto& section) { title ? section.Begin(file) : section.Read(file, texts_); });
  }
  // Sorts the whole vector again; among equal names, rows of earlier files stay in front. The
  // searches by name depend on this order.
  std::ranges::stable_sort(motions_, {}, &SkillMotionRow::Name);
  std::ranges::stable_sort(looks_, {}, &SkillLookRow::Name);
  std::ranges::stable_sort(lights_, {}, &HitLightSpec::Name);
  AddSets(std::move(added));
}

const SkillLookRow* SkillEffectTable::Look(std::string_view name) const {
  return RowNamed(looks_, name);
}

const HitLightSpec* SkillEffectTable::Light(std::string_view name) const {
  return name.empty() ? nullptr : RowNamed(lights_, name);
}

void SkillEffectTable::AddSets(std::vector<SkillEffectSetRow> added) {
  const auto odd = std::ranges::find(added, EffectPlace::Unknown, &SkillEffectSetRow::Attach);
  if (odd != added.end())
    engine::LogGame(
        fmt::format("Effect set {} shows something at an unknown place: left out", odd->Set));
  // Brings the rows of a set together even where others stand between them in the file, and keeps
  // their order within the set.
  std::ranges::stable_sort(added, {}, &SkillEffectSetRow::Set);
  for (auto from = added.begin(); from != added.end();) {
    const auto to = std::find_if(
        from, added.end(), [&](const SkillEffectSetRow& row) { return row.Set != from->Set; });
    // A set is taken whole or not at all: if an earlier file has the name, these rows aren't mixed
    // in. First is the size of rows_ before the insert, so 3 rows added to 10 give First 10 and
    // Count 3. Indexes stay right when rows_ grows and moves its memory.
    if (sets_.try_emplace(from->Set, Rows{rows_.size(), static_cast<std::size_t>(to - from)})
            .second)
      rows_.insert(rows_.end(), from, to);
    from = to;
  }
}

const SkillMotionRow* SkillEffectTable::MotionRow(std::string_view group,
                                                  std::string_view name) const {
  const auto rows = std::ranges::equal_range(motions_, name, {}, &SkillMotionRow::Name);
  // A row for the group itself goes before one for all bodies, whichever stands first in the file.
  for (const std::string_view wanted : {group, std::string_view("-")})
    if (const auto found = std::ranges::find(rows, wanted, &SkillMotionRow::Group);
        found != rows.end())
      return &*found;
  return nullptr;
}

std::span<const SkillEffectSetRow> SkillEffectTable::EffectSetRows(std::string_view name) const {
  const auto found = sets_.find(name);
  if (found == sets_.end()) return {};
  return std::span(rows_).subspan(found->second.First, found->second.Count);
}

}  // namespace combat
