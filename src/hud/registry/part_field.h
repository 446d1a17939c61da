#pragma once

namespace hud {

// A field of the HUD for one of its parts, whose class this header needn't know. Empty until the
// feature that owns the part hands it over, which it does once: the part must live for as long as
// the HUD is drawn. `Home` is where the HUD draws it from.
template <class Part, class Home, class Base>
class PartField {
 public:
  explicit PartField(Home& home) : home_(home) {}
  PartField(const PartField&) = delete;

  PartField& operator=(Part& part) {
    if (base_) home_.Unbind(*base_);
    part_ = &part;
    home_.Bind(*(base_ = &part));
    return *this;
  }

  explicit operator bool() const { return part_ != nullptr; }
  Part* Get() const { return part_; }
  Part* operator->() const { return part_; }
  Part& operator*() const { return *part_; }

 private:
  Home& home_;
  Part* part_ = nullptr;
  Base* base_ = nullptr;
};

}  // namespace hud
