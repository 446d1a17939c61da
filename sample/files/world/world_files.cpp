#include "sample/files/world/world_files.h"

#include <fmt/format.h>

#include "gamedata/formats/map_lists.h"
#include "sample/files/world/regions.h"

namespace sample {
namespace {

constexpr std::string_view Tiles =
    "1\tFIELD\ttile/meadow.ddj\n"
    "2\tFIELD\ttile/meadow_light.ddj\n"
    "3\tFIELD\ttile/meadow_warm.ddj\n"
    "4\tFIELD\ttile/dry_grass.ddj\n"
    "5\tROAD\ttile/path.ddj\n"
    "6\tSAND\ttile/sand.ddj\n"
    "7\tROCK\ttile/rock.ddj\n"
    "8\tSTONE\ttile/paving.ddj\n"
    "9\tSNOW\ttile/snow.ddj\n";

constexpr std::string_view Environments =
    "[1] The Vale\n"
    "5\t.02\t.03\t.08\t.05\t.07\t.13\t.35\t.42\t.65\t.55\t900\t3000\t.3\n"
    "6.5\t.25\t.35\t.55\t.85\t.60\t.45\t1\t.8\t.65\t.8\t900\t3500\t.4\n"
    "8\t.25\t.48\t.80\t.70\t.75\t.80\t1\t1\t1\t1\t1500\t5500\t.4\n"
    "17\t.25\t.48\t.80\t.70\t.75\t.80\t1\t1\t1\t1\t1500\t5500\t.4\n"
    "19\t.22\t.25\t.45\t.80\t.45\t.30\t1\t.7\t.55\t.8\t900\t3500\t.4\n"
    "20.5\t.02\t.03\t.08\t.05\t.07\t.13\t.35\t.42\t.65\t.55\t900\t3000\t.3\n";

GameFile MapText(std::string path, std::string_view text) {
  const engine::ByteView bytes = engine::AsBytes(text);
  return {std::move(path), {bytes.begin(), bytes.end()}, Place::Map};
}

GameFile Info() {
  constexpr int Side = 256;
  engine::Bytes bytes(8 + Side * Side);
  engine::StoreLittle(bytes.data(), Side);
  engine::StoreLittle(bytes.data() + 4, Side);
  for (const Land* land : {&Vale, &Court})
    for (int row = land->FromRow; row <= land->ToRow; ++row)
      for (int column = land->FromColumn; column <= land->ToColumn; ++column)
        bytes[static_cast<std::size_t>(8 + row * Side + column)] = std::byte{1};
  return {"navmesh/mapinfo.mfo", std::move(bytes), Place::Map};
}

}  // namespace

GameFiles MapLists() {
  return {MapText("tile2d.ifo", Tiles), MapText("object.ifo", ""),
          MapText("environment.ifo", Environments), Info()};
}

GameFiles ValeRegions() {
  return RegionFiles(LandGrid(Vale), {});
}

GameFiles CourtRegions() {
  return RegionFiles(LandGrid(Court), {});
}

}  // namespace sample
