/*
 * Builds the info lines for the set of an item: a heading, then a line for each thing of the set,
 * inked by whether the character wears it.
 */
#include "features/items/set_lines.h"

#include "features/items/item_info.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/skin_painter.h"
#include "net/records/own_character.h"
#include "rules/worn_sets.h"

namespace features {

std::vector<hud::InfoLine> SetLines(const gamedata::GameDataContext& data, std::uint32_t refId,
                                    const net::OwnCharacterState& own) {
  using enum hud::InfoLine::Kind;
  std::vector<hud::InfoLine> lines{
      {.Is = Name, .Text = std::string(hud::WordOf(data, "Whole set"))}};
  const gamedata::ObjectRow* thing = data.Data().ObjectById(refId);
  // Without an item row the heading is dropped as well, and the caller gets an empty list.
  if (!thing || !thing->AsItem()) return {};
  auto things = rules::ThingsOfSet(data.Data(), thing->AsItem()->SetCode);
  // An item for which no set is found stands alone under the heading.
  if (things.empty()) things.push_back(thing);
  for (const gamedata::ObjectRow* one : things)
    lines.push_back({.Text = std::string(data.LookUpTextOr(one->NameKey, one->CodeName)),
                     .Ink = rules::IsWorn(own, one->Id) ? ItemInk(*one) : hud::ink::Disabled});
  return lines;
}

}  // namespace features
