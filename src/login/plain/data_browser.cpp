#include "login/plain/data_browser.h"

#include <fmt/format.h>

#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/texts.h"
#include "login/login_settings.h"
#include "world/viewer/viewer_requests.h"

namespace login {

DataBrowser::DataBrowser(const hud::SkinPainter& skin, LoginSettings& settings,
                         world::ViewerRequests& viewer)
    : skin_(skin), settings_(settings), viewer_(viewer), search_(skin.Data()) {}

void DataBrowser::DrawSearchList(PlainColumn& column) {
  search_.Prepare();
  if (column.Button("close browser", "Back", 55)) settings_.DataBrowserOpen = false;
  column.Label("Search by name, code or ID");
  column.Field("browse", settings_.BrowseText, 40);
  if (settings_.BrowseText != lastSearch_ || generation_ != skin_.Data().Generation()) {
    lastSearch_ = settings_.BrowseText;
    generation_ = skin_.Data().Generation();
    results_ = search_.Find(lastSearch_);
  }
  for (const gamedata::ObjectRow* row : results_) DrawResult(column, *row);
}

void DataBrowser::DrawResult(PlainColumn& column, const gamedata::ObjectRow& row) {
  engine::Gui& gui = column.Gui();
  const engine::Rect at = column.Row(68);
  gui.Draw(skin_.Data().Textures().ItemIcon(row.Id), {at.x, at.y + 2, 64, 64},
           {.KeepAspect = true});
  if (gui.Repainting()) {
    hud::DrawText(gui, {at.x + 78, at.y + 2, 680, 36}, skin_.Text(row.NameKey), {.Size = 24});
    hud::DrawText(gui, {at.x + 78, at.y + 38, 680, 26},
                  fmt::format("{}   {}", row.Id, row.CodeName),
                  {.Size = 18, .Ink = hud::ink::Second});
  }
  if (viewer_.OpenModel && !row.Model.empty() &&
      column.ButtonAt({"3d", row.Id}, {at.Right() - 90, at.y + 6, 90, 56}, "3D"))
    viewer_.OpenModel(row.Id);
}

std::string RaceGenderLabel(std::string_view modelCode) {
  const auto has = [&](std::string_view part) {
    return modelCode.find(part) != std::string_view::npos;
  };
  const std::string race = has("_EU_") ? "European " : has("_CH_") ? "Chinese " : "";
  const std::string_view sex = has("WOMAN") ? "female" : has("_MAN_") ? "male" : "";
  return std::string(engine::Trim(race + std::string(sex)));
}

}  // namespace login
