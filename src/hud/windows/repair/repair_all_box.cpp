/*
 * Puts the question about repairing all into the shared QuestionBoxes, with its own address as the
 * key. RepairAllShown and CloseRepairAll find the box by that key, so nothing is remembered here,
 * and ShowRepairAll first closes what it asked before.
 */
#include "hud/windows/repair/repair_all_box.h"

#include "hud/kit/question_boxes.h"

namespace hud {

void RepairAllBox::ShowRepairAll(std::int64_t cost, std::function<void()> yes) {
  CloseRepairAll();
  boxes_.Ask(
      {.Title = std::string(skin_.TextOr("UIIT_STT_AGREEMENT_BOX", "Agreement")),
       .Text = std::string(skin_.TextOr("UIIT_MSG_MSGBOX_REPAIR_ITEM", "Repair all worn items?")),
       .Answers = boxes_.YesNo(std::move(yes)),
       .Strip = Dye::Moss,
       .Plate = std::string(skin_.TextOr("UIIT_CTL_REPAIR_ALL", "Repair all")),
       .Gold = cost,
       .Key = this});
}

bool RepairAllBox::RepairAllShown() const {
  return boxes_.IsAsked(this);
}

void RepairAllBox::CloseRepairAll() {
  boxes_.CloseBoxByKey(this);
}

}  // namespace hud
