#pragma once

#include "automation/window/hunt_page.h"

namespace automation {

class TownLoop;

// When he goes to town.
class TripPage final : public HuntPage {
 public:
  using HuntPage::HuntPage;
  void Draw(engine::Gui& gui, engine::Rect at) override;
};

// Which kinds of things he sells there, or puts into his storage.
class KindsPage final : public HuntPage {
 public:
  enum Use { Sold, Stored };
  KindsPage(const HuntPageParts& parts, Use use) : HuntPage(parts), use_(use) {}
  void Draw(engine::Gui& gui, engine::Rect at) override;

 private:
  Use use_;
};

// How he comes back. A way is kept at once, for it is walked while this window is closed.
class WayPage final : public HuntPage {
 public:
  WayPage(const HuntPageParts& parts, TownLoop& trips) : HuntPage(parts), trips_(trips) {}
  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;

 private:
  TownLoop& trips_;
  std::string text_;
};

// Where he hunts, when the hunt begins near by.
class AreaPage final : public HuntPage {
 public:
  AreaPage(const HuntPageParts& parts, const TownLoop& trips) : HuntPage(parts), trips_(trips) {}
  void AskRows() override;
  void Draw(engine::Gui& gui, engine::Rect at) override;
  bool SetView(std::string_view key, int value) override;

 private:
  const TownLoop& trips_;
  WordList ranges_;
  std::string text_;
};

}  // namespace automation
