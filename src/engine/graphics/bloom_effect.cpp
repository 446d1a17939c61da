/*
 * Lays a glow over a finished picture in four passes. The first writes the source into a small
 * picture, two blurs carry it sideways into a second one and then upright back into the first, and
 * the last joins it with the full source. The two small targets are kept between frames and made
 * anew only when they no longer fit.
 */
#include "engine/graphics/bloom_effect.h"

#include <algorithm>

#include "engine/graphics/material.h"
#include "engine/graphics/target_painter.h"

namespace engine {
namespace {

constexpr int Smaller = 4;

void Fit(std::unique_ptr<RenderTarget>& target, int width, int height) {
  if (!target || !target->StillValid() || target->Width() != width || target->Height() != height)
    target = RenderTarget::Make(width, height, {.DepthBits = 0, .Name = "Bloom"});
}

}  // namespace

BloomEffect::BloomEffect()
    : bright_(Material::Make("Hidden/Tornvale/Bright")),
      blur_(Material::Make("Hidden/Tornvale/Blur")),
      joined_(Material::Make("Hidden/Tornvale/Bloom")) {}

BloomEffect::~BloomEffect() = default;

void BloomEffect::CopyFields(const BloomEffect& from) {
  Threshold = from.Threshold;
  Strength = from.Strength;
}

void BloomEffect::OnImage(Camera&, const Handle<Texture>& source, RenderTarget* to) {
  // 1920 x 1080 becomes 480 x 270; `max` keeps a very thin source from asking for a target 0 wide.
  const int width = std::max(1, source->Width() / Smaller);
  const int height = std::max(1, source->Height() / Smaller);
  Fit(small_, width, height);
  Fit(other_, width, height);
  bright_->Set("_Threshold", Threshold);
  CopyPicture(source, small_.get(), bright_.get());
  blur_->Set("_Step", Vec4(1.0f / static_cast<float>(width), 0, 0, 0));
  CopyPicture(*small_, other_.get(), blur_.get());
  blur_->Set("_Step", Vec4(0, 1.0f / static_cast<float>(height), 0, 0));
  CopyPicture(*other_, small_.get(), blur_.get());
  joined_->Set("_Strength", Strength);
  joined_->Set("_Glow", Handle<Texture>(*small_));
  CopyPicture(source, to, joined_.get());
}

}  // namespace engine
