#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <functional>

namespace gamedata {

struct SkillRow;

// A skill and all that follow it by themselves, in order.
class SkillChain {
 public:
  using FindSkill = std::function<const SkillRow*(std::uint32_t id)>;
  // One that leads back ends there.
  SkillChain(const SkillRow& first, const FindSkill& find);

  const SkillRow* const* begin() const { return steps_.data(); }
  const SkillRow* const* end() const { return steps_.data() + count_; }

 private:
  std::array<const SkillRow*, 16> steps_{};
  std::size_t count_ = 0;
};

}  // namespace gamedata
