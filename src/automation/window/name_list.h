#pragma once

#include <functional>
#include <string>
#include <vector>

#include "automation/window/hunt_page.h"
#include "hud/kit/list_view.h"

namespace automation {

// Names that he puts together: chosen among those near, or typed. Pages own it.
class NameList {
 public:
  explicit NameList(const HuntPageParts& parts);

  using Names = std::vector<std::string>;
  std::function<Names()> Near;   // whom he may mean; none: nobody asks
  std::string_view Asks, Empty;  // in English: what is asked, and what stands in an empty list
  hud::ListView Rows;

  void Changed() { ++revision_; }
  // `names` outlives the window, `most` are taken.
  void Draw(engine::Gui& gui, engine::Rect at, Names& names, std::size_t most);

  // One name, chosen or typed in the same way.
  static void AskNear(const HuntPageParts& parts, std::string_view asks, Names near,
                      std::function<void(const std::string&)> chosen);
  static void AskName(const HuntPageParts& parts, std::string_view asks,
                      std::function<void(const std::string&)> written);

 private:
  HuntPageParts parts_;
  const Names* shown_ = nullptr;
  std::uint64_t revision_ = 0;
};

}  // namespace automation
