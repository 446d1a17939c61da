/*
 * Runs the column of plain start screens. `Draw` scales the GUI to a fixed width, opens the scroll
 * area and builds a new `PlainColumn`; `DrawState` then picks the form by settings, flow and
 * session state, and the error text, log switch and version follow below it. The height reached at
 * the end is kept in `contents_`, which the scroll area of the next pass uses. Typed texts, scroll
 * place and log switch outlive a pass, while the column doesn't. The functions for labels and item
 * icons serve several forms and read the current game data at each call.
 */
#include "login/plain/plain_screens.h"

#include <algorithm>

#include "engine/log/app_log.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/texts.h"
#include "login/characters/character_flow.h"
#include "login/error_line.h"
#include "login/login_flow.h"
#include "login/login_settings.h"
#include "net/session/session_state.h"

namespace login {
namespace {

using engine::Rect;
using enum net::SessionState;

// The column's 860 units and a margin of 20 on both sides make up the 900.
constexpr float VirtualWidth = 900, Margin = 20;

}  // namespace

std::string_view SessionStateText(net::SessionState state) {
  switch (state) {
    case ConnectingGateway:
      return "Connecting";
    case VersionCheckSent:
      return "Checking version";
    case ShardListAsked:
      return "Loading servers";
    case ConnectingAgent:
      return "Connecting to game server";
    case Authenticating:
      return "Authenticating";
    case CharacterListAsked:
      return "Loading characters";
    case LoadingWorld:
      return "Entering the world";
    // States with a form of their own, and those without a wording here, fall back to the name of
    // the state.
    default:
      return net::NameOf(state);
  }
}

// Four of these members are references, so the services, the skin, the captcha picture and the
// code's string must outlive this object.
PlainScreens::PlainScreens(const LoginServices& services, const hud::SkinPainter& skin,
                           CaptchaTexture& captcha, std::string& imageCode)
    : services_(services),
      skin_(skin),
      captcha_(captcha),
      imageCode_(imageCode),
      browser_(skin, services.Settings, services.Viewer) {}

void PlainScreens::Draw(engine::Gui& gui, Rect safe, std::string_view version,
                        float keyboardHeight) {
  const engine::Vec2 screen = gui.ScreenSize();
  // A screen 1800 pixels wide gives a unit of 2, so 900 units always span the width. Heights
  // follow from the same unit; values that come in pixels, such as the safe area and the keyboard,
  // are divided by it.
  const float unit = screen.x / VirtualWidth;
  const auto scaled = gui.Scale(unit);
  const float height = screen.y / unit;
  gui.Box({0, 0, VirtualWidth, height}, {.Fill = engine::Color::Rgb(0x241A13),
                                         .FillBelow = engine::Color::Rgb(0x0E0A08),
                                         .Gradient = true});
  gui.Block({0, 0, VirtualWidth, height});
  // At least 10 units stay free at the top, even on a screen whose safe area begins at its edge.
  const float top = std::max(10.0f, safe.y / unit);
  const float below = keyboardHeight > 0 ? keyboardHeight / unit : 0;
  // Everything scrolls together: sideways a screen is lower than most of its forms.
  // The scroll bar stands beside the column.
  const Rect area{Margin, top, PlainColumn::Width + 16, height - 10 - below - top};
  // The height of the contents is known only once they are drawn, so this uses the last pass's
  // value. It is 0 in the first pass, and after a change of form the scroll range is one pass
  // late.
  const auto view = gui.Scroll("plain", area, scroll_, {PlainColumn::Width, contents_});
  PlainColumn column(gui);
  column.Title("Tornvale Mobile");
  DrawState(column);
  if (!services_.Errors.ErrorText.empty()) column.ErrorLabel(services_.Errors.ErrorText);
  const Rect row = column.Row(36);
  engine::GuiStyle toggle = gui.Skin().Toggle;
  toggle.Text.Size = 18;
  showLog_ = gui.Toggle("show log", {row.x, row.y, 300, row.height}, showLog_, "Show log", &toggle);
  if (gui.Repainting())
    hud::DrawText(gui, {row.Right() - 300, row.y, 300, row.height}, "v" + std::string(version),
                  {.Size = 18, .Ink = hud::ink::Second, .At = engine::Align::MiddleRight});
  if (showLog_) DrawLog(column);
  // Must come after the last control, the log included, or the end of the column couldn't be
  // reached by scrolling.
  contents_ = column.Height();
}

void PlainScreens::DrawState(PlainColumn& column) {
  // The order of the tests is the order of precedence: an open data browser covers any session
  // state, and a wanted server screen covers the form that the state would bring.
  if (services_.Settings.DataBrowserOpen) return browser_.DrawSearchList(column);
  const net::SessionState state = services_.Flow.State();
  if (services_.Flow.ServerScreenWanted) return DrawServerSelect(column);
  switch (state) {
    case Disconnected:
    case Closed:
      return DrawServerSelect(column);
    case ReadyToLogin:
    case LoggingIn:
      return DrawLoginForm(column);
    case ImageCodeAsked:
      return DrawCaptchaForm(column);
    case CharacterSelection:
    case JoiningGame:
      return DrawCharacterListScreen(column);
    case InGame:
      return DrawConnectedDetails(column);
    // The states in which the player can only wait: they get a line of text and a way to close the
    // session.
    default:
      column.Label(std::string(SessionStateText(state)) + "...");
      if (column.Button("cancel", "Cancel", 60)) services_.Flow.Close();
  }
}

void PlainScreens::DrawLog(PlainColumn& column) {
  constexpr float Line = 24;
  engine::AppLog& log = engine::ShownLog();
  const Rect at = column.Row(280);
  engine::Gui& gui = column.Gui();
  gui.Box(at, {.Fill = hud::ink::Sunk, .Radius = 4});
  // The area is as high as the lines together, 24 units each: 100 lines make 2400 units, of which
  // 280 show at a time.
  const auto view = gui.Scroll("log", at, log.LogScroll,
                               {at.width, Line * static_cast<float>(log.LogLines.size())});
  // The scroll area above has to run in every pass to follow input; the lines only matter when
  // something is painted.
  if (!gui.Repainting()) return;
  float y = 0;
  for (const std::string& line : log.LogLines) {
    // Draws just the lines that touch the visible part. Scrolled to 100, the line from 72 to 96 is
    // skipped, the one from 96 to 120 is drawn, and the last one drawn begins at 360, before 380.
    // `y` moves on for skipped lines too.
    if (y + Line > log.LogScroll.y && y < log.LogScroll.y + at.height)
      hud::DrawText(gui, {8, y, at.width - 16, Line}, line, {.Size = 18, .Ink = hud::ink::Second});
    y += Line;
  }
}

// Empty for an id that the tables don't know, as it is for a thing without such a label; callers
// test for that and leave the label out.
std::string PlainScreens::LabelOf(std::uint32_t modelId) const {
  const gamedata::ReferenceData& tables = services_.Data.Data();
  const gamedata::ObjectRow* row = tables.ObjectById(modelId);
  return row ? RaceGenderLabel(row->CodeName) : std::string();
}

void PlainScreens::DrawItemIcons(PlainColumn& column, const std::vector<std::uint32_t>& ids,
                                 bool withNames) {
  const gamedata::ReferenceData& tables = services_.Data.Data();
  // If the tables know none of the ids, as before the game data are loaded or for an empty list,
  // no row is reserved and no gap is left in the column.
  if (std::ranges::none_of(ids, [&](auto id) { return tables.ObjectById(id) != nullptr; })) return;
  engine::Gui& gui = column.Gui();
  const auto icon = [&](std::uint32_t id, Rect at) {
    gui.Draw(services_.Data.Textures().ItemIcon(id), at, {.KeepAspect = true});
  };
  if (!withNames) {
    const Rect row = column.Row(44);
    // Icons of 44 units stand 48 apart, so the eighteenth begins at 816 and ends exactly at the
    // column's 860.
    for (std::size_t i = 0; i < ids.size(); ++i)
      icon(ids[i], {row.x + 48 * static_cast<float>(i), row.y, 44, 44});
    return;
  }
  for (const std::uint32_t id : ids) {
    const Rect row = column.Row(48);
    icon(id, {row.x, row.y, 48, 48});
    // An id without a row in the tables still gets its line and the call for its icon, but no
    // name.
    if (const gamedata::ObjectRow* object = tables.ObjectById(id))
      hud::DrawText(gui, {row.x + 60, row.y, row.width - 60, 48}, skin_.Text(object->NameKey),
                    {.Size = 24});
  }
}

}  // namespace login
