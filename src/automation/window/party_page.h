#pragma once

#include "automation/window/name_list.h"

namespace automation {

class HuntWorld;

// With whom he forms a party by himself.
class AutoPartyPage final : public HuntPage {
 public:
  AutoPartyPage(const HuntPageParts& parts, const HuntWorld& world);
  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;
  void ForgetCharacter() override { names_.Rows.Selected = -1; }

 private:
  void DrawLeader(engine::Gui& gui, engine::Rect at);

  NameList names_;
  std::vector<std::string> led_;  // as the list of leaders was made for
  std::string leader_;
  WordList leaders_;
  int open_ = 0;
};

}  // namespace automation
