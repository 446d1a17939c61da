/*
 * Matches rows and names against one text that is parsed a single time, when the object is built.
 */
#include "gamedata/store/wanted.h"

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"

namespace gamedata {

Wanted::Wanted(const GameDataContext& data, std::string_view text)
    : Number(engine::ParseInteger<std::uint32_t>(text)), data_(data), text_(engine::Trim(text)) {}

// A text that is a number never matches by name, so "12" doesn't find "Room 12".
bool Wanted::IsCalled(std::string_view name) const {
  return !Number && !text_.empty() && engine::ContainsIgnoringCase(name, text_);
}

// An empty text has to fail here, or it would match rows whose code is empty.
bool Wanted::HasCode(std::string_view code) const {
  return !text_.empty() && engine::EqualIgnoringCase(code, text_);
}

std::string_view Wanted::NameBehind(std::string_view key) const {
  return data_.LookUpTextOr(key, "");
}

}  // namespace gamedata
