#pragma once

#include <cstdint>
#include <unordered_map>

#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

// Some grow or shrink for a while, and each new body of theirs has the same size.
class BodyResizes final : public EntityService {
 public:
  explicit BodyResizes(const EntityScope& scope) : scope_(scope) {}

  // To so many times its natural size, within so many seconds. One that is no size changes nothing.
  // What has started for a while ends at the size that it was given for good.
  void Resize(std::uint32_t uniqueId, float scale, float seconds);
  void StartBodyResize(std::uint32_t uniqueId, float scale, float seconds);
  void EndBodyResize(std::uint32_t uniqueId, float seconds);
  float SizeOf(std::uint32_t uniqueId) const;  // 1: its natural one

  void Step(double now, float seconds) override;
  void BodyCame(Figure& figure) override;
  void Forget(std::uint32_t uniqueId) override { sizes_.erase(uniqueId); }

 private:
  struct Size {
    float Own = 1;           // given for good
    bool ForAWhile = false;  // it has another one now
    float From = 1, To = 1, Now = 1;
    float Elapsed = 0, Seconds = 0;
    engine::Vec3 Natural{1};  // of the body that it has now
    float PlateHeight = 0;
  };
  Size* Find(std::uint32_t uniqueId, float scale);  // null: nobody, or no size
  void Begin(Size& size, float scale, float seconds);
  static void Measure(const Figure& figure, Size& size);
  static void Apply(Figure& figure, const Size& size);

  const EntityScope& scope_;
  std::unordered_map<std::uint32_t, Size> sizes_;
  bool changes_ = false;  // one of them, still
};

}  // namespace world
