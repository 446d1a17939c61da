#pragma once

#include <cstdint>
#include <functional>

namespace hud {

class QuestionBoxes;
class SkinPainter;

// Asks whether all shall be mended, and says what that costs. Owned by whoever asks; main thread
// only.
class RepairAllBox {
 public:
  RepairAllBox(QuestionBoxes& boxes, const SkinPainter& skin) : boxes_(boxes), skin_(skin) {}

  // One at a time: a second question takes the place of the first.
  void ShowRepairAll(std::int64_t cost, std::function<void()> yes);
  bool RepairAllShown() const;
  void CloseRepairAll();

 private:
  QuestionBoxes& boxes_;
  const SkinPainter& skin_;
};

}  // namespace hud
