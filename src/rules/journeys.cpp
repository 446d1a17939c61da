/*
 * Type ids of an item's row tell the two kinds of scroll apart, and how long they are read hangs
 * on that. ReadingTime and CastingTime give 0 for whatever isn't theirs. WayBack picks a place
 * from the traveller's memory or from the table of teleport places.
 */
#include "rules/journeys.h"

#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/skill_row.h"
#include "gamedata/tables/teleport_rows.h"
#include "net/records/item_use.h"

namespace rules {

namespace {

bool IsScroll(const gamedata::ObjectRow& item, int kind) {
  constexpr int Stackable = 3, Scroll = 3;
  return item.AsItem() && item.TypeId2 == Stackable && item.TypeId3 == Scroll &&
         item.TypeId4 == kind;
}

}  // namespace

bool LeadsHome(const gamedata::ObjectRow& item) {
  constexpr int Return = 1;
  return IsScroll(item, Return);
}

bool LeadsBack(const gamedata::ObjectRow& item) {
  constexpr int ReverseReturn = 3;
  return IsScroll(item, ReverseReturn);
}

std::chrono::milliseconds ReadingTime(const gamedata::ObjectRow& item) {
  return std::chrono::milliseconds(LeadsHome(item) || LeadsBack(item) ? item.CastTime : 0);
}

std::chrono::milliseconds CastingTime(const gamedata::ObjectRow& item,
                                      const gamedata::ReferenceData& data) {
  const auto* details = item.AsItem();
  // Without item details, without a skill code or with a code that no skill bears, this stays null
  // and the time is 0.
  const gamedata::SkillRow* skill =
      details && !details->SkillCode.empty() ? data.SkillByCodeName(details->SkillCode) : nullptr;
  // Both phases count: 500 of preparation and 1500 of casting make 2000 ms.
  return std::chrono::milliseconds(skill ? skill->PreparationTime + skill->CastTime : 0);
}

std::optional<net::Place> WayBack(const net::UseItem& wish, const Travels& travels,
                                  const gamedata::ReferenceData& data) {
  if (wish.ReturnTo == net::UseItem::LastReturn) return travels.LastReturn;
  if (wish.ReturnTo == net::UseItem::LastDeath) return travels.LastDeath;
  const auto* place = data.TeleportPlaces->Find(wish.Point);
  // A wish names the point itself, so it has to exist and be Appointed; otherwise one could ask
  // for any place in the table.
  if (wish.ReturnTo != net::UseItem::ToPoint || !place || !place->Appointed) return std::nullopt;
  return net::Place{place->Region, place->Position.x, place->Position.y, place->Position.z};
}

}  // namespace rules
