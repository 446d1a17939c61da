#pragma once

#include <functional>

#include "automation/window/hunt_page.h"

namespace automation {

class HuntRights;
class HuntSettings;

// What the operator lets him do by himself, and for how long; and the way of another character of
// this device takes the place of the own one.
class RightsPage final : public HuntPage {
 public:
  RightsPage(const HuntPageParts& parts, const HuntRights& rights, HuntSettings& settings)
      : HuntPage(parts), rights_(rights), settings_(settings) {}

  std::function<void()> Copied;  // all texts of the character have changed

  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;

 private:
  void AskCopy(const std::string& name);

  const HuntRights& rights_;
  HuntSettings& settings_;
  std::vector<std::string> others_;
  WordList names_;
};

}  // namespace automation
