#pragma once

#include <unordered_map>

#include "hud/registry/hud_part.h"

namespace hud {

// Tells one class of parts from the others, also where it isn't known.
using PartType = const void*;
template <class Part>
inline char PartMark = 0;
template <class Part>
PartType PartTypeOf() {
  return &PartMark<Part>;
}

// A field of the HUD for one of its parts, as whoever knows only the part's type sees it.
class AnyPartField {
 public:
  virtual void Show(void* part, HudPart& base) = 0;  // the same part, of the field's own class
  virtual HudPart* Base() const = 0;                 // null: nobody has made it

 protected:
  ~AnyPartField() = default;
};

// Where fields are found by the types of their parts.
class PartFields {
 public:
  void Add(PartType type, AnyPartField& field) {
    const auto [place, first] = fields_.emplace(type, &field);
    if (!first) place->second = nullptr;
  }
  // None too where several fields have such parts: those are set by their names.
  AnyPartField* FieldOf(PartType type) const {
    const auto found = fields_.find(type);
    return found == fields_.end() ? nullptr : found->second;
  }

 private:
  std::unordered_map<PartType, AnyPartField*> fields_;
};

// Its header needn't know the class of the part. Empty until the feature that owns the part shows
// it, which it does once: the part must live for as long as the HUD is drawn. `Home` is where the
// HUD draws it from.
template <class Part, class Home, class PartBase>
class PartField final : public AnyPartField {
 public:
  explicit PartField(Home& home) : home_(home) { home.Fields.Add(PartTypeOf<Part>(), *this); }
  PartField(const PartField&) = delete;

  PartField& operator=(Part& part) {
    Show(&part, part);
    return *this;
  }
  void Show(void* part, HudPart& base) override {
    if (base_) home_.Unbind(*base_);
    part_ = static_cast<Part*>(part);
    home_.Bind(*(base_ = static_cast<PartBase*>(&base)));
  }
  HudPart* Base() const override { return base_; }

  explicit operator bool() const { return part_ != nullptr; }
  Part* Get() const { return part_; }
  Part* operator->() const { return part_; }
  Part& operator*() const { return *part_; }

 private:
  Home& home_;
  Part* part_ = nullptr;
  PartBase* base_ = nullptr;
};

}  // namespace hud
