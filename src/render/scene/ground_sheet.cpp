/*
 * Holds the heights, tiles and lamps' light of up to 16 regions as layers of texture arrays. A
 * region takes a layer, fills it and releases it in the end. Two materials read the same arrays,
 * one of them for ground with holes, so what is set later has to go to both.
 */
#include "render/scene/ground_sheet.h"

#include "engine/graphics/device_picture.h"
#include "engine/graphics/picture.h"
#include "gamedata/formats/region_file.h"

namespace render {

using engine::Handle;
using engine::Texture;
using gamedata::RegionFile;

namespace {

std::unique_ptr<engine::TextureArray> MakeArray(int side, std::size_t layers, engine::Filter filter,
                                                const char* name) {
  return engine::TextureArray::Make(side, side, static_cast<int>(layers),
                                    {.Filter = filter, .Name = name});
}

// The array object stays and only what it holds is replaced, so the materials' handles needn't be
// set again. The layers are empty afterwards.
void MakeAnew(engine::TextureArray& lost) {
  lost.Become(
      engine::TextureArray::Make(lost.Width(), lost.Height(), lost.Layers(), lost.Settings()));
}

}  // namespace

// Nothing may be blended here: between two tile numbers lies a third tile, and between packed
// bytes a wrong height. The clone is made after the values that both materials share.
GroundSheet::GroundSheet(float tileCells)
    : heights_(MakeArray(RegionFile::Heights, Layers, engine::Filter::Point, "ground heights")),
      ground_(MakeArray(RegionFile::Points, Layers, engine::Filter::Point, "ground tiles")),
      whole_(engine::Material::Make("Tornvale/Terrain")) {
  whole_->Set("_Heights", Handle<Texture>(*heights_));
  whole_->Set("_Ground", Handle<Texture>(*ground_));
  whole_->Set("_TileCells", tileCells);
  holed_ = whole_->Clone();
  holed_->Set("_Holes", 1.0f);
}

std::optional<int> GroundSheet::Take() {
  for (std::size_t i = 0; i < Layers; ++i)
    if (!taken_[i]) {
      taken_.set(i);
      return static_cast<int>(i);
    }
  return {};
}

void GroundSheet::Fill(int layer, const engine::Picture& heights, const engine::Picture& ground) {
  heights_->Fill(layer, engine::DevicePicture::Of(heights, false));
  ground_->Fill(layer, engine::DevicePicture::Of(ground, false));
}

void GroundSheet::Shine(int layer, const engine::Picture& lamps) {
  // Made with the first light, so a sheet without lamps does without this array. Light may be
  // blended, unlike the other two.
  if (!lamps_) {
    lamps_ = MakeArray(RegionFile::Points, Layers, engine::Filter::Bilinear, "light of lamps");
    for (const auto& paper : {whole_.get(), holed_.get()})
      paper->Set("_Lamps", Handle<Texture>(*lamps_));
  }
  lamps_->Fill(layer, engine::DevicePicture::Of(lamps, false));
}

void GroundSheet::Restore() {
  for (engine::TextureArray* lost : {heights_.get(), ground_.get(), lamps_.get()})
    if (lost) MakeAnew(*lost);
}

void GroundSheet::SetTiles(const Handle<Texture>& tiles) {
  for (const auto& paper : {whole_.get(), holed_.get()}) paper->Set("_Tiles", tiles);
}

}  // namespace render
