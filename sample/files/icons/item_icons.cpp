/*
 * Paints the item icons and returns them as pairs of path and canvas. Each thing comes in three
 * looks, the clothes come once more in each dye, and a few icons with fixed paths follow. A name
 * without a drawing throws and no icons are returned.
 */
#include <fmt/format.h>

#include "sample/files/icons/icon.h"
#include "sample/files/icons/icon_files.h"
#include "sample/files/models/clothes_dyes.h"

namespace sample {
namespace {

// As large as the grid of the drawings, so one unit of a path is one unit of the icon.
constexpr double Side = 32;

}  // namespace

Paintings ItemIcons() {
  // The plain look has no ending: "sword" gives icon/item/sword, icon/item/sword_2 and
  // icon/item/sword_3.
  constexpr std::pair<std::string_view, ThingLook> Looks[] = {
      {"", ThingLook::Plain}, {"_2", ThingLook::Good}, {"_3", ThingLook::Best}};
  Paintings paintings;
  // Takes whatever names the drawings have, so a new drawing gets its three icons without a change
  // here.
  for (const std::string_view name : ThingNames())
    for (const auto& [ending, look] : Looks) {
      Canvas icon(Side, Side);
      DrawThing(icon, name, 0, 0, Side, look);
      paintings.push_back(
          {"icon/item/" + std::string(name) + std::string(ending), std::move(icon)});
    }
  // These are the things drawn with dye or hide, the only colours that a dye changes. The loop
  // below counts from 0 to Cloth::Night, so Night has to stay the last value and the numbers may
  // not have gaps.
  for (const std::string_view name :
       {"hood", "cap", "pads", "chest", "hands", "legs", "feet", "hat"})
    for (int cloth = 0; cloth <= static_cast<int>(Cloth::Night); ++cloth) {
      Canvas icon(Side, Side);
      DrawClothes(icon, name, Side, InkOf(static_cast<Cloth>(cloth)));
      paintings.push_back({fmt::format("icon/item/{}_{}", name, NameOf(static_cast<Cloth>(cloth))),
                           std::move(icon)});
    }
  // The same picture as icon/item/helm, under a path formed like those of the dyed clothes.
  Canvas helm(Side, Side);
  DrawThing(helm, "helm", 0, 0, Side);
  paintings.push_back({"icon/item/helm_steel", std::move(helm)});
  Canvas unknown(Side, Side), broken(Side, Side);
  DrawThing(unknown, "bag", 0, 0, Side);
  // Centred: 6 free, 20 for the sign and 6 free make up the 32.
  DrawSign(broken, "cross", 6, 6, 20, Fade(dye::Bad, 0.9));
  paintings.push_back({"icon/icon_default", std::move(unknown)});
  paintings.push_back({"icon/icon_item_broken", std::move(broken)});
  return paintings;
}

}  // namespace sample
