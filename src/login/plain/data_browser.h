#pragma once

#include <string>
#include <vector>

#include "hud/kit/skin_painter.h"
#include "login/plain/object_search.h"
#include "login/plain/plain_column.h"

namespace world {
class ViewerRequests;
}

namespace login {

struct LoginSettings;

// Searches the game's objects, and shows one as a model where something can. Owned by the
// `PlainScreens`.
class DataBrowser {
 public:
  DataBrowser(const hud::SkinPainter& skin, LoginSettings& settings, world::ViewerRequests& viewer);

  void DrawSearchList(PlainColumn& column);

 private:
  void DrawResult(PlainColumn& column, const gamedata::ObjectRow& row);

  const hud::SkinPainter& skin_;
  LoginSettings& settings_;
  world::ViewerRequests& viewer_;
  ObjectSearch search_;
  std::string lastSearch_;
  std::uint32_t generation_ = 0;
  std::vector<const gamedata::ObjectRow*> results_;
};

// "Chinese female", by the code of a character's model; empty for other things.
std::string RaceGenderLabel(std::string_view modelCode);

}  // namespace login
