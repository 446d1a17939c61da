/*
 * Searches the object table by id or by a piece of text. `Prepare` joins the lower-cased codes and
 * names into one string and notes where each object's part begins; `Find` looks for the term in
 * that string and turns a hit's place back into a row. Both follow the data's generation, so an
 * index built from older tables is dropped before the next search uses it.
 */
#include "login/plain/object_search.h"

#include <algorithm>

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_table.h"

namespace login {

void ObjectSearch::Prepare() {
  // `Find` comes through here too, so an earlier call only moves the cost of building away from
  // the first typed letter.
  if (generation_ == data_.Generation()) return;
  generation_ = data_.Generation();
  texts_.clear();
  beginnings_.clear();
  const gamedata::ReferenceData& tables = data_.Data();
  for (const gamedata::ObjectRow& row : tables.Objects->All()) {
    beginnings_.push_back(texts_.size());
    texts_.append(row.CodeName).append("\n").append(tables.Text(row.NameKey)).append("\n");
  }
  texts_ = engine::ToLower(texts_);
  // Lower letters may be longer or shorter than upper ones: the places are found again.
  std::size_t at = 0;
  // Two line ends close an object's part, so skipping two of them leads to the next one. With
  // "ab\nsword\n" first, the second object begins at 9.
  for (std::size_t& beginning : beginnings_) {
    beginning = at;
    for (int line = 0; line < 2; ++line) at = texts_.find('\n', at) + 1;
  }
}

std::vector<const gamedata::ObjectRow*> ObjectSearch::Find(std::string_view text) {
  Prepare();
  const std::string_view term = engine::Trim(text);
  const gamedata::ReferenceData& tables = data_.Data();
  // A number that is no object's id goes on as ordinary text; a known id returns its one row even
  // when it is a single digit.
  if (const auto id = engine::ParseInteger<std::uint32_t>(term))
    if (const gamedata::ObjectRow* row = tables.ObjectById(*id)) return {row};
  std::vector<const gamedata::ObjectRow*> found;
  if (engine::CountLetters(term) < 2) return found;
  const std::string wanted = engine::ToLower(term);
  const auto rows = tables.Objects->All();
  for (std::size_t at = texts_.find(wanted);
       at != std::string::npos && found.size() < MostResults;) {
    // The last beginning at or before the hit belongs to its object. With beginnings 0, 9 and 20,
    // a hit at 12 gives row 1, and the search goes on at 20, so an object that matches twice is
    // listed once.
    const auto next = std::upper_bound(beginnings_.begin(), beginnings_.end(), at);
    found.push_back(&rows[static_cast<std::size_t>(next - beginnings_.begin()) - 1]);
    at = next == beginnings_.end() ? std::string::npos : texts_.find(wanted, *next);
  }
  return found;
}

}  // namespace login
