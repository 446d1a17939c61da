/*
 * Draws the forms of the start column, from the choice of a server to the details of the character
 * in the game. Controls are drawn and report their presses in the same call, so a condition in
 * front of a button with `&&` decides whether the button exists in this pass. User name, password
 * and image code are edited directly in strings that live outside these functions, while the
 * server's address stays in `typed_` until it is sent. Presses are handed to the login flow, the
 * character flow or the viewer. `DrawState` chooses the form anew in each pass, so a form doesn't
 * have to switch to the next one itself.
 */
#include <algorithm>
#include <fmt/format.h>

#include "engine/platform/numbers.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_table.h"
#include "hud/kit/text_fields.h"
#include "login/account_lists.h"
#include "login/characters/character_flow.h"
#include "login/error_line.h"
#include "login/login_flow.h"
#include "login/login_settings.h"
#include "login/plain/plain_screens.h"
#include "login/server_address.h"
#include "net/records/own_character.h"
#include "net/session/session_state.h"
#include "world/viewer/viewer_requests.h"

// The screens of the column, one for each part of the way.
namespace login {
namespace {

using engine::FormatNumber;
using engine::Rect;

constexpr std::size_t MostLetters = 32, MostCodeLetters = 16, MostAddressLetters = 255;
constexpr engine::Vec2 Ostmere{6418, 1028};

// Keeps the order of the items, and an id that is worn twice appears twice.
std::vector<std::uint32_t> IdsOf(const std::vector<net::WornItem>& items) {
  std::vector<std::uint32_t> ids;
  for (const net::WornItem& item : items) ids.push_back(item.RefId);
  return ids;
}

}  // namespace

void PlainScreens::DrawServerSelect(PlainColumn& column) {
  engine::Gui& gui = column.Gui();
  LoginFlow& flow = services_.Flow;
  ServerAddress& server = services_.Server;
  std::string inForce = fmt::format("{}:{}", server.ServerHost, server.ServerPort);
  // The fields are filled again only when the address in force differs from the one they were
  // filled from. Without this test each pass would overwrite what the player is typing.
  if (typed_.InPlaceOf != inForce)
    typed_ = {std::move(inForce), server.ServerHost, server.ServerPort};
  column.Label("Server");
  // Both fields share one row of 860 units: the host takes 690, the port 160 at the right edge,
  // and 10 stay free between them.
  const Rect row = column.Row(60);
  column.FieldAt("host", {row.x, row.y, row.width - 170, 60}, typed_.Host, MostAddressLetters);
  column.FieldAt("port", {row.Right() - 160, row.y, 160, 60}, typed_.Port, 12);
  column.Gap(10);
  const bool pressed = column.Button("connect", "Connect", 70);
  // The button is drawn before this test, since `||` would skip the call, and with it the drawing,
  // in a pass where the form is sent by the keyboard.
  if (hud::SendsForm(gui) || pressed) flow.ConnectToServer(typed_.Host, typed_.Port);

  column.Gap(20);
  const gamedata::StoreState store = services_.Data.State();
  const bool ready = store == gamedata::StoreState::Ready;
  if (ready)
    column.SmallLabel(services_.Data.Status());
  else if (store == gamedata::StoreState::NotLoaded)
    column.ErrorLabel(services_.Data.LookUpText("TVM_INST_NOT_FINISHED"));
  else
    column.ErrorLabel(services_.Data.Status());
  // While the data are loading, neither button is offered. A retry is possible for the other
  // states that aren't ready, provided that a reload function was given; a repair needs a failed
  // load and the consent of `MayRepair`.
  if (!ready && store != gamedata::StoreState::Loading) {
    if (services_.ReloadData && column.Button("retry", "Retry", 55)) services_.ReloadData();
    if (store == gamedata::StoreState::Failed && services_.MayRepair() &&
        column.Button("repair", "Repair", 55))
      services_.Repair();
  }
  // Setting the flag is enough: `DrawState` looks at it first and shows the browser from the next
  // pass on.
  if (ready && column.Button("browser", "Game Data", 55)) services_.Settings.DataBrowserOpen = true;
  if (ready && services_.Viewer.OpenWorld && column.Button("world", "World: Ostmere", 55))
    services_.Viewer.OpenWorld(Ostmere);
  if (flow.ServerScreenWanted && column.Button("back", "Back to login", 55)) {
    flow.ServerScreenWanted = false;
    // Emptying this also empties `InPlaceOf`, which can't equal an address in force because that
    // contains at least the colon. The next visit thus starts with the address in force and not
    // with abandoned typing.
    typed_ = {};
  }
}

void PlainScreens::DrawLoginForm(PlainColumn& column) {
  LoginFlow& flow = services_.Flow;
  const auto shards = flow.ShardList();
  // With several servers the player gets a list to choose from; a single one is just named, and
  // with none there is no line and the login button stays disabled.
  if (shards.size() > 1) {
    column.Label("Server");
    for (std::size_t i = 0; i < shards.size(); ++i) {
      const bool chosen = static_cast<int>(i) == flow.ShardIndex;
      // `Choice` also returns true for the entry that is already on. The second test keeps
      // `SelectShard` from being called again in every pass.
      if (column.Choice({"shard", i}, shards[i].ToString(), chosen) && !chosen)
        flow.SelectShard(static_cast<int>(i));
    }
  } else if (shards.size() == 1) {
    column.Label(shards.front().ToString());
  }
  std::string& user = services_.Server.UserName;
  column.Label("Username");
  column.Field("id", user, MostLetters);
  column.Label("Password");
  column.Field("pw", flow.Password, MostLetters, true);
  column.Gap(10);
  const bool loggingIn = flow.State() == net::SessionState::LoggingIn;
  // Needs a session that waits for a login, a server in the list, and both texts. During
  // `LoggingIn` this is false, so a second login can't be sent while the first is under way.
  const bool ready = flow.State() == net::SessionState::ReadyToLogin && !shards.empty() &&
                     !user.empty() && !flow.Password.empty();
  const bool pressed = column.Button("login", loggingIn ? "Logging in..." : "Login", 70, ready);
  // The keyboard's way of sending ignores the button's disabled look, so `ready` is tested for it
  // separately.
  if ((hud::SendsForm(column.Gui()) && ready) || pressed)
    flow.StartLogin(std::string(user), flow.Password);
  if (column.Button("back", "Back", 55)) flow.Close();
}

void PlainScreens::DrawCaptchaForm(PlainColumn& column) {
  column.Label("Enter the code shown in the image");
  if (const auto picture = captcha_.Get()) {
    // Fills the column's width and keeps the picture's shape: one of 200 x 50 becomes 860 x 215.
    const float height = PlainColumn::Width * static_cast<float>(picture->Height()) /
                         static_cast<float>(picture->Width());
    column.Gui().Draw(picture, column.Row(height));
  }
  column.Field("code", imageCode_, MostCodeLetters);
  column.Gap(10);
  const bool pressed = column.Button("confirm", "Confirm", 70);
  if (hud::SendsForm(column.Gui()) || pressed) services_.Flow.SendImageCode(imageCode_);
  if (column.Button("back", "Back", 55)) services_.Flow.Close();
}

void PlainScreens::DrawCharacterListScreen(PlainColumn& column) {
  const auto& characters = services_.Lists.Characters;
  column.Label(characters.empty() ? "No characters on this account." : "Select character");
  // The list is also drawn while the game is being joined. Its buttons are disabled then, so a
  // second character can't be started.
  const bool choosable = services_.Flow.State() == net::SessionState::CharacterSelection;
  const net::CharacterEntry* started = nullptr;
  for (std::size_t i = 0; i < characters.size(); ++i) {
    const net::CharacterEntry& character = characters[i];
    std::string text = fmt::format("{}   Lv.{}", character.Name, character.Level);
    if (const std::string label = LabelOf(character.ModelId); !label.empty()) text += "   " + label;
    if (!character.GuildName.empty()) text += "   [" + character.GuildName + "]";
    // Only remembered here and started after the loop, so that nothing `Start` does can disturb
    // the list while it is being walked.
    if (column.Button({"character", i}, text, 75, choosable)) started = &character;
    // A character that is being deleted keeps its button but shows no equipment.
    if (character.Deleting) continue;
    DrawItemIcons(column, IdsOf(character.Worn), false);
    column.Gap(8);
  }
  if (started) services_.Characters.Start(*started);
  if (column.Button("logout", "Logout", 55)) services_.Flow.Close();
}

void PlainScreens::DrawConnectedDetails(PlainColumn& column) {
  column.Label("● Connected");
  // The name serves as the sign that the character's data have come; until then the block of name
  // and values is left out.
  if (const net::OwnCharacterState* own = services_.Flow.OwnCharacter();
      own && !own->Name.empty()) {
    column.Title(fmt::format("{}   Lv.{}", own->Name, own->Level));
    column.Label(fmt::format("HP {}    MP {}", own->Hp, own->Mp));
    column.Label(fmt::format("Gold {}    SP {}", FormatNumber(own->Gold, "N0"),
                             FormatNumber(own->SkillPoints, "N0")));
    const std::string label = LabelOf(own->RefObjId);
    column.SmallLabel(fmt::format("Unique ID {}    Model {}{}", own->UniqueId, own->RefObjId,
                                  label.empty() ? "" : " (" + label + ")"));
  }
  column.Gap(10);
  // What the character wears comes from the entry picked in the list and not from the state of the
  // character in the game.
  const auto& chosen = services_.Characters.ChosenCharacter;
  if (chosen && !chosen->Worn.empty()) {
    column.Gap(10);
    column.Label("Equipment");
    DrawItemIcons(column, IdsOf(chosen->Worn), true);
  }
  if (services_.Viewer.OpenModel && column.Button("view", "View my character", 60)) {
    if (chosen) services_.Viewer.AskForEquip(chosen->Worn);
    services_.Viewer.OpenModel(services_.Flow.OwnCharacter()->RefObjId);
  }
  if (column.Button("disconnect", "Disconnect", 60)) services_.Flow.Close();
}

}  // namespace login
