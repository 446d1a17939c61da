/*
 * Lets a camera draw into a texture in between when its own target will not do, then runs its
 * image effects one after another into that target. `Begin` gathers the effects, picks where to
 * draw and clears; `Finish` has to follow for the same camera, since it works on the effects and
 * the picture that `Begin` left in the members. Place 0 holds the camera's picture, 1 and 2 serve
 * the effects, and 3 a copy of the window.
 */
#include "engine/graphics/image_chain.h"

#include <algorithm>

#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "engine/graphics/device.h"
#include "engine/graphics/display.h"
#include "engine/graphics/target_painter.h"
#include "engine/log/log.h"

namespace engine {

RenderTarget* ImageChain::Between(std::size_t place, int width, int height, bool hdr, int samples) {
  // Lowered before the comparison below; otherwise a device without such targets would get a new
  // one at each call.
  hdr = hdr && Display::Current()->Abilities().HdrTargets;
  // Growing moves the pointers, not the targets, so `drawn_` stays valid.
  if (between_.size() <= place) between_.resize(place + 1);
  std::unique_ptr<RenderTarget>& target = between_[place];
  // The name holds the sample count that was asked for, so comparing names tells whether the same
  // count is wanted again.
  if (!target || !target->StillValid() || target->Width() != width || target->Height() != height ||
      target->IsHdr() != hdr || target->Settings().Name != std::to_string(samples))
    target = RenderTarget::Make(width, height,
                                {.Hdr = hdr, .Samples = samples, .Name = std::to_string(samples)});
  return target.get();
}

void ImageChain::Begin(Camera& camera) {
  effects_.clear();
  if (!camera.Idle)
    camera.Owner().Tell([&](Component& component) {
      if (auto* effect = dynamic_cast<ImageEffect*>(&component)) effects_.push_back(effect);
    });
  RenderTarget* target = camera.Target.Get();
  const int has = target ? target->Samples() : 1;
  drawn_ = nullptr;
  if (!effects_.empty() || (camera.Hdr && !(target && target->IsHdr())) || camera.Samples > has) {
    const Vec2 size = camera.TargetSize();
    drawn_ = Between(0, static_cast<int>(size.x), static_cast<int>(size.y), camera.Hdr,
                     std::max(camera.Samples, 1));
  }
  device.BindTarget(drawn_ ? drawn_ : target);
  if (camera.Clearing != Camera::ClearMode::Nothing)
    device.Clear(camera.Background);
  else if (drawn_)
    TakeOver(target);
}

// What the camera draws over. Its depth stays behind, so the camera's things hide only each other.
void ImageChain::TakeOver(RenderTarget* target) {
  device.Clear({0, 0, 0, 0});
  if (!target) target = Display::Current()->OwnTarget();
  if (!target) {  // the window is no texture
    target = Between(3, drawn_->Width(), drawn_->Height(), false, 1);
    device.CopyWindow(*target);
  }
  CopyPicture(*target, drawn_);
}

void ImageChain::Finish(Camera& camera) {
  if (!drawn_) return;
  RenderTarget* target = camera.Target.Get();
  RenderTarget* source = drawn_;
  device.BindTarget(target);  // the picture in between is complete
  for (std::size_t i = 0; i < effects_.size(); ++i) {
    const bool last = i + 1 == effects_.size();
    // Places 1 and 2 take turns, so no effect writes the texture it reads. Three effects go from 0
    // to 1, from 1 to 2, and from 2 to the target.
    RenderTarget* to =
        last ? target : Between(1 + i % 2, source->Width(), source->Height(), camera.Hdr, 1);
    const TargetScope scope(to);
    // An effect that does not succeed passes its source on unchanged, so the next one still has a
    // picture.
    if (!Guarded([&] { effects_[i]->OnImage(camera, *source, to); })) CopyPicture(*source, to);
    source = to;
  }
  if (effects_.empty()) CopyPicture(*source, target);
}

}  // namespace engine
