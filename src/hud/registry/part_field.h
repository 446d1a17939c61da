#pragma once

#include <concepts>
#include <memory>
#include <utility>

namespace hud {

// A field of the HUD for one of its parts, whose class this header needn't know. Empty until
// somebody hands the part over, who may also keep it beyond this HUD. `Home` is where the HUD draws
// it from.
template <class Part, class Home, class Base>
class PartField {
 public:
  explicit PartField(Home& home) : home_(home) {}
  PartField(const PartField&) = delete;
  ~PartField() { Drop(); }

  PartField& operator=(std::shared_ptr<Part> part) {
    Drop();
    part_ = std::move(part);
    if (part_) home_.Bind(*(base_ = part_.get()));
    return *this;
  }

  explicit operator bool() const { return part_ != nullptr; }
  Part* Get() const { return part_.get(); }
  Part* operator->() const { return part_.get(); }
  Part& operator*() const { return *part_; }

 private:
  void Drop() {
    if (base_) home_.Unbind(*std::exchange(base_, nullptr));
  }

  Home& home_;
  std::shared_ptr<Part> part_;
  Base* base_ = nullptr;
};

}  // namespace hud
