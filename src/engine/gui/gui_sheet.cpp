#include "engine/gui/gui_sheet.h"

#include <algorithm>

#include "engine/graphics/material.h"
#include "engine/graphics/render_target.h"
#include "engine/graphics/target_painter.h"

namespace engine {
namespace {

constexpr int Width = 2048, GreatestHeight = 2048;
constexpr int Growth = GuiSheet::LeastHeight;        // 4 MB, and one repaint without the sheet
constexpr int Widest = 512, MostPixels = 256 * 256;  // of a picture
// Higher ones get half of a large sheet, and don't make it grow: maps have many.
constexpr int Tall = 160;
constexpr int Edge = 1;  // around each one, of its own colours: what lies beside stays away
constexpr int KeptAtLeast = 600;  // repaints, before a full sheet begins anew

bool Fits(const Texture& picture) {
  const TextureSettings& settings = picture.Settings();
  return picture.StillValid() && picture.Width() <= Widest && picture.Height() <= Widest &&
         picture.Width() * picture.Height() <= MostPixels && !settings.Mipmaps &&
         settings.Filter == Filter::Bilinear && settings.Wrap == Wrap::Clamp &&
         !dynamic_cast<const RenderTarget*>(&picture);
}

}  // namespace

GuiSheet::GuiSheet() = default;
GuiSheet::~GuiSheet() = default;

void GuiSheet::Empty() {
  places_.clear();
  steps_.assign(1, {0, 0});
  new_.clear();
  clean_ = full_ = false;
  repaints_ = 0;
}

void GuiSheet::BeginRepaint() {
  ++repaints_;
  const bool grows = full_ && height_ < GreatestHeight;
  const bool lost = grows || (sheet_ && !sheet_->StillValid());
  if (grows) height_ += Growth;
  if (lost) sheet_ = nullptr;
  if (lost || (full_ && repaints_ > KeptAtLeast)) Empty();
}

Handle<Texture> GuiSheet::Sheet() const {
  return sheet_.get();
}

// As high up as it fits, below all that stands there already.
Rect GuiSheet::Place(const Texture& picture) {
  const int width = picture.Width() + 2 * Edge, height = picture.Height() + 2 * Edge;
  std::size_t best = steps_.size();
  int top = height_;
  for (std::size_t i = 0; i < steps_.size() && steps_[i].Left + width <= Width; ++i) {
    int lowest = 0;
    for (std::size_t j = i; j < steps_.size() && steps_[j].Left < steps_[i].Left + width; ++j)
      lowest = std::max(lowest, steps_[j].Bottom);
    if (lowest >= top) continue;
    best = i;
    top = lowest;
  }
  const bool tall = height > Tall;
  if (best == steps_.size() ||
      top + height > (tall ? std::max(height_ / 2, LeastHeight) : height_)) {
    full_ = full_ || !tall;
    return {};
  }
  const int left = steps_[best].Left, right = left + width;
  auto end = steps_.begin() + static_cast<std::ptrdiff_t>(best);
  int covered = 0;  // the height of the last step that is gone, at least in part
  for (; end != steps_.end() && end->Left < right; ++end) covered = end->Bottom;
  const bool reachesOn = (end == steps_.end() ? Width : end->Left) > right;
  const auto at = steps_.erase(steps_.begin() + static_cast<std::ptrdiff_t>(best), end);
  const auto own = steps_.insert(at, {left, top + height});
  if (reachesOn) steps_.insert(own + 1, {right, covered});
  return {static_cast<float>(left + Edge), static_cast<float>(top + Edge),
          static_cast<float>(picture.Width()), static_cast<float>(picture.Height())};
}

const Rect* GuiSheet::Find(const Handle<Texture>& picture) {
  const auto [found, isNew] = places_.try_emplace(picture.Id());
  Rect& uv = found->second;
  if (isNew && Fits(*picture)) {
    const Rect at = Place(*picture);
    if (at.width > 0) {
      if (!sheet_) sheet_ = RenderTarget::Make(Width, height_, {.DepthBits = 0, .Name = "sheet"});
      new_.push_back({picture, at});
      const auto high = static_cast<float>(height_);
      uv = {at.x / Width, 1 - at.Bottom() / high, at.width / Width, at.height / high};
    }
  }
  return uv.width > 0 ? &uv : nullptr;
}

void GuiSheet::CopyNew() {
  if (new_.empty() || !sheet_->StillValid()) return;
  static const auto plain = Material::Make("Hidden/Tornvale/Copy", "Copy");
  TargetPainter painter(sheet_.get());
  if (!clean_) painter.Clear({0, 0, 0, 0});
  clean_ = true;
  for (const Copy& copy : new_) {
    if (!copy.Picture) continue;
    // The picture's edges go on beyond it.
    const float x = Edge / copy.At.width, y = Edge / copy.At.height;
    painter.Draw(*plain, copy.Picture, copy.At.Grown(Edge), {-x, -y, 1 + 2 * x, 1 + 2 * y});
  }
  new_.clear();
}

}  // namespace engine
