/*
 * Joins the places that belong to an object with the links that start there, and tells for each
 * link who may take it and at what fare. Links come from QuestWalks, their ends from
 * TeleportPlaces, and a link whose end isn't found there is left out.
 */
#include "rules/passages.h"

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/quest_walk_table.h"
#include "rules/laid_out.h"
#include "rules/tables.h"
#include "rules/things.h"
#include "rules/trade.h"

namespace rules {

std::vector<Passage> PassagesOf(const Tables& tables, std::uint32_t object) {
  std::vector<Passage> passages;
  // Otherwise 0 would match any place that has no object.
  if (object == 0) return passages;
  const gamedata::ReferenceData& data = tables.Data();
  for (const gamedata::TeleportPlaceRow& place : data.TeleportPlaces->All()) {
    if (place.Object != object) continue;
    for (const gamedata::TeleportLinkRow& way : data.QuestWalks->Ways().Of(place.Id))
      if (const auto* to = data.TeleportPlaces->Find(way.Destination))
        passages.push_back({&way, to});
  }
  return passages;
}

bool IsOpenTo(const net::OwnCharacterState& own, const gamedata::TeleportLinkRow& way) {
  // LevelTo 0 sets no upper end: from 20 to 0 is open to 20 and above.
  return own.Level >= way.LevelFrom && (way.LevelTo == 0 || own.Level <= way.LevelTo);
}

std::int64_t FareOf(const gamedata::TeleportLinkRow& way, int tax) {
  return WithTax(way.Fee, tax);
}

std::uint16_t RefusalOf(const net::OwnCharacterState& own, const gamedata::TeleportLinkRow& way,
                        int tax) {
  if (!IsOpenTo(own, way)) return NotOfThatLevel;
  // Gold on offer doesn't count: of 500 with 200 offered, 300 are left for the fare.
  return static_cast<std::int64_t>(FreeGold(own)) < FareOf(way, tax) ? NotEnoughGold
                                                                     : std::uint16_t{0};
}

const gamedata::TeleportPlaceRow* DoorTo(const gamedata::ReferenceData& data,
                                         std::uint16_t dungeon) {
  for (const gamedata::TeleportLinkRow& way : data.QuestWalks->Ways().All()) {
    const auto* to = data.TeleportPlaces->Find(way.Destination);
    const auto* from = data.TeleportPlaces->Find(way.Place);
    // Links between two places of the same dungeon are passed over; the first that comes in from
    // another region gives its outer end.
    if (to && from && to->Region == dungeon && from->Region != dungeon) return from;
  }
  return nullptr;
}

// Aside lies flat on the ground, so its y is added to z and the height stays.
net::Place ArrivalAt(const gamedata::TeleportPlaceRow& place) {
  return {place.Region, place.Position.x + place.Aside.x, place.Position.y,
          place.Position.z + place.Aside.y};
}

}  // namespace rules
