/*
 * Joins two text tables into one list of structure spots. All places are read first and kept by
 * their code; then each spot, in file order, takes the region, position and heading of the place
 * with its code.
 */
#include "gamedata/tables/structure_table.h"

#include <map>
#include <string>

#include "gamedata/tables/text_table_reader.h"

namespace gamedata {

StructureTable::StructureTable(TextTableReader& spots, TextTableReader& places) {
  struct Place {
    std::uint16_t Region;
    engine::Vec3 Position;
    float Heading;
  };
  // The keys own their text because a field's view ends with the next row. When a code comes
  // twice, the last place wins.
  std::map<std::string, Place, std::less<>> known;
  while (places.Next())
    if (const auto region = places.NumberField<std::uint16_t>(2); places.InService() && region)
      known[std::string(places.TextField(1))] = {
          *region,
          {places.MeasureField(3), places.MeasureField(4), places.MeasureField(5)},
          places.MeasureField(6)};
  while (spots.Next()) {
    const auto place = known.find(spots.TextField(2));
    // A spot is also left out when its place is out of service or has no region that fits 16 bits.
    if (!spots.InService() || place == known.end()) continue;
    rows_.push_back({.Id = spots.UintField(1),
                     .Code = texts_.Keep(spots.TextField(2)),
                     .Kind = texts_.Keep(spots.TextField(3)),
                     .ObjectCode = texts_.Keep(spots.TextField(4)),
                     .NextCode = texts_.Keep(spots.TextField(5)),
                     .Flag = spots.FlagField(6),
                     .World = texts_.Keep(spots.TextField(7)),
                     .Level = spots.UintField(8),
                     .Region = place->second.Region,
                     .Position = place->second.Position,
                     .Heading = place->second.Heading});
  }
}

}  // namespace gamedata
