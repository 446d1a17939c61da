#include "login/panels/login_panel.h"

#include <algorithm>

#include "engine/platform/text_format.h"
#include "engine/preferences/preferences.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_data_context.h"
#include "hud/kit/buttons.h"
#include "hud/kit/text_fields.h"
#include "hud/kit/texts.h"
#include "hud/kit/window_frame.h"
#include "login/panels/shard_crowding.h"

namespace login {
namespace {

using engine::Align;
using engine::GuiId;
using engine::Rect;
using engine::Vec2;

constexpr const char* StoredLayout = "tornvale.globallogin";
constexpr std::size_t MostLetters = 32;
constexpr float Scale = 2;  // the window's units in those of the start screens
constexpr float Label = 10.6f, Value = 11, Button = 11.4f, Message = 9.6f, LongMessage = 7.6f;

// Where things stand in the window, in its own units.
struct Layout {
  const char* Picture;
  Vec2 Size;
  float LabelX;
  Rect User, Password, Server, List;
  Rect Exit, Connect, Message;
  Rect Type, Settings;  // empty: the layout has none
};
constexpr Layout First{.Picture = "interface/outer/login_window",
                       .Size = {288, 172},
                       .LabelX = 36,
                       .User = {104, 31, 148, 22},
                       .Password = {104, 59, 148, 22},
                       .Server = {104, 87, 94, 22},
                       .List = {203, 86, 48, 24},
                       .Exit = {36, 116, 62, 26},
                       .Connect = {104, 116, 148, 26},
                       .Message = {10, 146, 268, 20}};
constexpr Layout Second{.Picture = "interface/outer/login_window_2016_id",
                        .Size = {312, 184},
                        .LabelX = 14,
                        .User = {88, 28.4f, 149, 20},
                        .Password = {88, 56.4f, 208, 20},
                        .Server = {88, 84.4f, 149, 20},
                        .List = {241, 82.4f, 55, 24},
                        .Exit = {14, 135, 68, 26},
                        .Connect = {88, 135, 149, 26},
                        .Message = {10, 164, 292, 16},
                        .Type = {88, 111, 149, 20},
                        .Settings = {241, 135, 55, 26}};

const Layout& LayoutOf(bool second) {
  return second ? Second : First;
}

}  // namespace

LoginPanel::LoginPanel(const hud::SkinPainter& skin, engine::Preferences& stored)
    : Servers(skin),
      skin_(skin),
      layoutChoice_(stored.Number(StoredLayout, 1) != 0),
      windowPicture_("interface/outer/login_window_eu_located_eu.ddj"),
      racePicture_("interface/outer/race_ch.ddj") {}

void LoginPanel::ReadScreenFile() {
  const gamedata::GameArchive* media = skin_.Data().Media();
  if (screenFileRead_ || !media) return;
  screenFileRead_ = true;
  const auto bytes = media->TryReadFile("ombrelis/loginscreen.txt");
  if (!bytes) return;
  LoginScreenFile file =
      LoginScreenFile::Read({reinterpret_cast<const char*>(bytes->data()), bytes->size()});
  if (!file.Type.empty()) windowPicture_ = std::move(file.Type);
  if (!file.Race.empty()) racePicture_ = std::move(file.Race);
  if (!file.Flag.empty()) flagPicture_ = std::move(file.Flag);
}

std::string_view LoginPanel::RacePicture() {
  ReadScreenFile();
  return racePicture_;
}

void LoginPanel::Draw(engine::Gui& gui, const StartArea& area, const View& view, float opacity) {
  ReadScreenFile();
  const auto faded = gui.Opacity(opacity);
  const Layout& layout = LayoutOf(layoutChoice_);
  const Vec2 size = layout.Size * Scale;
  const Rect& safe = area.Safe;
  // Below the name of the game, which takes 200 units.
  const float top = safe.y + std::max(212.0f, safe.height * 0.42f - size.y / 2 + 40);
  const Rect window{safe.Center().x - size.x / 2, top, size.x, size.y};
  // The name of the game needs a calm sky.
  gui.Box({0, safe.y + 40, area.Size.x, 220}, {.Fill = {0.13f, 0.08f, 0.13f, 0.5f},
                                               .FillBelow = {0.13f, 0.08f, 0.13f, 0},
                                               .Gradient = true});
  const float lift = hud::KeyboardLift(gui, window, view.KeyboardHeight);
  // A form that has moved up lies over the bar, not under it.
  if (lift > 0) DrawBars(gui, skin_, area, "interface/outer/text-connect");
  {
    const auto raised = gui.Move({0, -lift});
    constexpr Vec2 Logo{864, 289};
    const float fitted = std::min(1.0f, (safe.width - 30) / (Logo.x * 0.93f));
    skin_.Draw(gui, "interface/outer/logo_1792x600",
               {safe.Center().x - Logo.x * fitted / 2, top - 91 - Logo.y * fitted / 2,
                Logo.x * fitted, Logo.y * fitted});
    const auto moved = gui.Move({window.x, window.y});
    const auto scaled = gui.Scale(Scale);
    DrawWindow(gui, view);
  }
  gui.Fill({0, safe.y + 40, area.Size.x, safe.height - 80}, {0, 0, 0, view.Veil});
  if (lift == 0) DrawBars(gui, skin_, area, "interface/outer/text-connect");
  DrawFooter(gui, area, view.Version);
  Servers.Draw(gui, area, view.Shards, layoutChoice_);
}

void LoginPanel::DrawWindow(engine::Gui& gui, const View& view) {
  const Layout& layout = LayoutOf(layoutChoice_);
  const Rect window{0, 0, layout.Size.x, layout.Size.y};
  gui.Block(window);
  hud::DrawShadow(gui, window, 1 / Scale);
  skin_.Draw(gui, layout.Picture, window);
  hud::DrawText(gui, {0, 0, window.width, 17}, skin_.TextOr("TVM_W_WELCOME", "Welcome to the vale"),
                {.Size = 10.4f,
                 .At = Align::MiddleCenter,
                 .Bold = true,
                 .Effect = engine::GuiStyle::TextEffect::Shadow});
  DrawFields(gui, view);

  const auto button = [&](GuiId id, Rect at, std::string_view text, const char* picture,
                          bool enabled = true) {
    return hud::DrawButton(gui, skin_, id, at, text,
                           {.Picture = picture, .TextSize = Button, .Enabled = enabled});
  };
  constexpr const char* Main = "interface/outer/button";
  constexpr const char* Plain = "interface/outer/button_europe";
  if (Exit && button("exit", layout.Exit, skin_.TextOr("TVM_LOGIN_EXIT", "Exit"), Plain)) Exit();
  if (view.Busy && view.MayCancel && Cancel) {
    if (button("cancel", layout.Connect, skin_.TextOr("UIO_COMMON_CTL_CANCEL", "Cancel"), Main))
      Cancel();
  } else if (button("connect", layout.Connect,
                    view.Busy ? "..." : skin_.TextOr("TVM_LOGIN_CONNECT", "Connect"), Main,
                    !view.Busy) &&
             Login) {
    // Without both nothing is sent: what is missing waits to be typed.
    if (UserText.empty() || PasswordText.empty()) gui.SetFocus(UserText.empty() ? "id" : "pw");
    Login();
  }
  if (layout.Settings.width > 0 && ServerSettings &&
      button("macro", layout.Settings, skin_.TextOr("TVM_LOGIN_MACRO", "Macro"), Plain))
    ServerSettings();
  if (!gui.Repainting()) return;
  hud::TextLook look{.Size = Message,
                     .Ink = view.MessageIsError  ? hud::ink::Bad
                            : view.MessageIsGood ? hud::ink::Good
                                                 : hud::ink::Second,
                     .At = Align::MiddleCenter};
  if (gui.MeasureText(view.Message, StyleOf(look)).x > layout.Message.width) {
    look.Size = LongMessage;  // on two lines
    look.Wrap = true;
  }
  hud::DrawText(gui, layout.Message, view.Message, look);
}

void LoginPanel::DrawFields(engine::Gui& gui, const View& view) {
  const Layout& layout = LayoutOf(layoutChoice_);
  const auto label = [&](const Rect& row, std::string_view key, std::string_view otherwise) {
    hud::DrawText(gui, {layout.LabelX, row.y, row.x - layout.LabelX - 4, row.height},
                  skin_.TextOr(key, otherwise), {.Size = Label, .Ink = hud::ink::Second});
  };
  label(layout.User, "TVM_LOGIN_ID", "ID");
  label(layout.Password, "TVM_LOGIN_PW", "PW");
  label(layout.Server, "TVM_LOGIN_SERVER", "Server");
  if (!focusGiven_ && !Servers.Shown) {
    focusGiven_ = true;
    // Whoever comes back types the password only. A phone's keyboard waits for a tap.
    if (!view.HasScreenKeyboard) gui.SetFocus(UserText.empty() ? "id" : "pw");
  }
  hud::FieldOptions field{.GreatestLength = MostLetters, .Framed = false, .TextSize = Value};
  hud::DrawTextField(gui, skin_, "id", layout.User, UserText, field);
  field.Masked = true;
  hud::DrawTextField(gui, skin_, "pw", layout.Password, PasswordText, field);
  if (!Servers.Shown && hud::SendsForm(gui)) {
    // Return in the name's field goes on to an empty password.
    if (PasswordText.empty() && gui.HasFocus("id"))
      gui.SetFocus("pw");
    else if (!view.Busy && Login)
      Login();
  }

  const Rect& server = layout.Server;
  hud::DrawText(gui, {server.x + 6, server.y, server.width - 20, server.height}, view.ServerName,
                {.Size = Value, .Bold = true});
  if (view.Chosen)
    gui.Box({server.Right() - 11, server.Center().y - 2.4f, 4.8f, 4.8f},
            {.Fill = ColorOf(CrowdingOf(*view.Chosen, skin_)), .Radius = 2.4f});
  const bool opens =
      hud::DrawButton(gui, skin_, "list", layout.List, skin_.TextOr("TVM_W_LIST", "List"),
                      {.Picture = "interface/outer/list_button", .TextSize = Label});
  if ((gui.HitButton("server", server) || opens) && OpenServerList) OpenServerList();

  if (layout.Type.width <= 0) return;
  label(layout.Type, "TVM_LOGIN_TYPE", "Type");
  const auto draw = [&](const std::string& path, Rect at) {
    if (!path.empty())
      gui.Draw(skin_.Data().Textures().InterfaceTexture(path), at, {.KeepAspect = true});
  };
  draw(windowPicture_, layout.Type);
  hud::DrawText(gui,
                {layout.Type.x + 24, layout.Type.y, layout.Type.width - 24, layout.Type.height},
                skin_.TextOr("UIO_LOGIN_STT_WORLD_KIND", ""), {.Size = Value, .Bold = true});
  draw(flagPicture_, {layout.Type.Right() + 4, layout.Type.y + 1, 27, 18});
  draw(racePicture_, {layout.User.Right() + 19, layout.User.y - 3, 26, 26});
}

void LoginPanel::DrawFooter(engine::Gui& gui, const StartArea& area, std::string_view version) {
  const Rect& safe = area.Safe;
  const float y = safe.Bottom() - 36;
  if (versionText_.empty() || generation_ != skin_.Data().Generation()) {
    generation_ = skin_.Data().Generation();
    versionText_ =
        engine::FillText(skin_.TextOr("TVM_LOGIN_VERSION", "Version %s"), {std::string(version)});
  }
  hud::DrawText(gui, {safe.x + 24, y, 200, 26}, versionText_,
                {.Size = 15, .Ink = hud::ink::Second});
  const Rect credit{safe.Center().x - 110, y, 220, 26};
  hud::DrawText(gui, credit, "Guarded by Ombrelis",
                {.Size = 15, .Ink = hud::ink::Hint, .At = Align::MiddleCenter});
  if (OpenGuardSite && gui.HitButton("guard", credit.Grown(8))) OpenGuardSite();
  if (Repair && hud::DrawButton(gui, skin_, "repair", {safe.Right() - 190, y - 5, 166, 34},
                                skin_.TextOr("TVM_LOGIN_REPAIR", "Repair"), {.TextSize = 15}))
    Repair();
}

}  // namespace login
