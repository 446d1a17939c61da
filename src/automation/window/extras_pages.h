#pragma once

#include "automation/window/name_list.h"

namespace automation {

class HuntStatistics;
class HuntWorld;

// How free points are spent.
class StatPage final : public HuntPage {
 public:
  using HuntPage::HuntPage;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;
};

// What he is warned of, and how.
class AlertPage final : public HuntPage {
 public:
  using HuntPage::HuntPage;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;

 private:
  int open_ = 0;
};

// Whom he leaves alone.
class TargetPage final : public HuntPage {
 public:
  TargetPage(const HuntPageParts& parts, const HuntWorld& world);
  void AskRows() override { names_.Changed(); }
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;
  void ForgetCharacter() override { names_.Rows.Selected = -1; }

 private:
  NameList names_;
};

// What the hunt brings.
class StatisticsPage final : public HuntPage {
 public:
  StatisticsPage(const HuntPageParts& parts, const HuntStatistics& statistics)
      : HuntPage(parts), statistics_(statistics) {}
  void Draw(engine::Gui& gui, engine::Rect at) override;

 private:
  const HuntStatistics& statistics_;
};

// With whom he goes.
class FollowPage final : public HuntPage {
 public:
  FollowPage(const HuntPageParts& parts, const HuntWorld& world) : HuntPage(parts), world_(world) {}
  void Draw(engine::Gui& gui, engine::Rect at) override;

 private:
  const HuntWorld& world_;
};

// How many monsters he brings together.
class LurePage final : public HuntPage {
 public:
  using HuntPage::HuntPage;
  void Draw(engine::Gui& gui, engine::Rect at) override;
};

}  // namespace automation
