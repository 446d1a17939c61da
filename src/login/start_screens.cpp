/*
 * Ties the start screens to the services behind them and decides in each frame which one shows.
 * OnStart builds the panels and wires their buttons to the flows. OnFrame then loads or drops the
 * stage behind the screens, moves the fades on, and asks ChooseScreen last, so that the answer
 * fits what the frame has just changed. `shown_` still holds the previous frame's screen until
 * then, and several steps rely on that. Drawing uses the result, kept in `shown_`, for all events
 * up to the next frame.
 */
#include "login/start_screens.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/gui/gui_system.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/numbers.h"
#include "engine/text/font.h"
#include "gamedata/store/game_data_context.h"
#include "hud/overlay/screen_fade.h"
#include "login/account_lists.h"
#include "login/characters/character_creation.h"
#include "login/characters/character_flow.h"
#include "login/characters/staged_characters.h"
#include "login/connection/offline_stall_login.h"
#include "login/login_backdrop.h"
#include "login/login_flow.h"
#include "login/login_settings.h"
#include "login/scene/login_scene.h"
#include "login/server_address.h"
#include "login/world_loading.h"
#include "net/session/session_state.h"
#include "render/sound/sound_player.h"
#include "world/terrain/view_state.h"
#include "world/viewer/viewer_requests.h"

namespace login {

StartScreens::StartScreens(const LoginServices& services)
    : services_(services),
      skin_(services.Data),
      stage_(services.Characters, services.Backdrop),
      characters_(skin_),
      creation_(skin_),
      imageCode_(skin_) {}

void StartScreens::OnStart() {
  engine::Engine& engine = OwnEngine();
  status_ = std::make_unique<hud::StatusBox>(skin_, engine.Phone().Folders().AppData / "art");
  panel_ = std::make_unique<LoginPanel>(skin_, engine.Stored());
  screenFader_ = &Owner().Add<hud::ScreenFade>();
  // Shares the captcha and the typed code with the picture screen, so both work on the same text.
  plain_ = std::make_unique<PlainScreens>(services_, skin_, captcha_, imageCode_.CodeText);

  LoginFlow& flow = services_.Flow;
  if (services_.Settings.SecondLayout) panel_->OverrideLayout(*services_.Settings.SecondLayout);
  // Copied once, so the stored name must have been loaded before this runs to appear in the field.
  panel_->UserText = services_.Server.UserName;
  // The texts are read when the button is pressed, not now. The callbacks hold references to the
  // services, which must therefore outlive the panels.
  panel_->Login = [this, &flow] { flow.StartLogin(panel_->UserText, panel_->PasswordText); };
  panel_->Cancel = [&flow] { flow.CancelLogin(); };
  panel_->OpenServerList = [&flow] { flow.OpenShardWindow(); };
  panel_->ServerSettings = [&flow] { flow.ServerScreenWanted = true; };
  panel_->Repair = services_.Repair;
  panel_->OpenGuardSite = services_.OpenGuardSite;
  panel_->Exit = [this] {
    const auto text = [this](std::string_view key, std::string_view otherwise) {
      return std::string(skin_.TextOr(key, otherwise));
    };
    // This only opens the question; OnGui draws it, and quitting happens in its first answer. The
    // second has no action.
    exitBox_.Ask({.Title = text("UIIT_STT_CONFIRM_BOX", "Confirmation window"),
                  .Text = text("UIO_CTL_EXIT", "Exit") + "?",
                  .Answers = {{text("UIIT_CTL_CONFIRM", "Confirm"),
                               [this] {
                                 engine::AppendLogLine("Exit confirmed");
                                 OwnEngine().Quit();
                               }},
                              {text("UIO_COMMON_CTL_CANCEL", "Cancel"), {}}}});
  };
  panel_->Servers.Chosen = [&flow](int index) { flow.SelectShard(index); };
  panel_->Servers.PlaySound = [this](const char* event) { services_.Sounds.PlayUiSound(event); };
  imageCode_.Confirm = [this, &flow] { flow.SendImageCode(imageCode_.CodeText); };

  CharacterFlow& characters = services_.Characters;
  // If this list isn't empty, ChooseScreen shows the characters even while disconnected or closed.
  characters.PreviewCharacters =
      StageCharacters(services_.Settings.StagedCharacters, services_.Settings.StagedDeletion);
  stage_.Pick = services_.Settings.PickedCharacter;
  characters_.Start = [&characters] { characters.StartSelectedCharacter(); };
  characters_.Back = [&characters] { characters.CancelCharacterSelect(); };
  characters_.Delete = [&characters] { characters.ConfirmCharacterDelete(); };
  characters_.PressDeleteOnce = services_.Settings.PressesDelete;
  characters_.Restore = [&characters] { characters.ConfirmCharacterRestore(); };
  CharacterCreation& creation = services_.Creation;
  characters_.Create = [&creation] { creation.SetUpCharacterCreation(); };
  creation.PendingCreate = services_.Settings.OpensCreation;
  creation.TapsIdols = services_.Settings.TapsIdols;
  creation.PlaySound = [this](const char* event) { services_.Sounds.PlayUiSound(event); };
}

bool StartScreens::AsksSomething() const {
  return exitBox_.IsOpen() || services_.OfflineStall.Question().IsOpen() || panel_->Servers.Shown;
}

float StartScreens::KeyboardHeight() const {
  // Without a field that has the keys the height counts as 0, so the layout doesn't make room for
  // a keyboard nobody uses.
  return OwnEngine().Interface().HasKeyboard() ? OwnEngine().Phone().KeyboardHeight() : 0;
}

void StartScreens::ChooseFont() {
  if (!services_.Settings.Font || services_.Data.State() != gamedata::StoreState::Ready) return;
  const int number = *services_.Settings.Font;
  // Taken out before the lookup, so a number without a font is tried once and not again in each
  // frame. Until the store is ready the wish is kept.
  services_.Settings.Font.reset();
  const auto font = services_.Data.Fonts().GameFont(number);
  if (!font) return;
  OwnEngine().Interface().Skin().Font = font;
  engine::AppendLogLine("Font " + font->Name() +
                        ", has letters: " + engine::TruthText(font->Has('a')));
}

ScreenQuestion StartScreens::Question() const {
  const net::SessionState state = services_.Flow.State();
  const gamedata::StoreState store = services_.Data.State();
  const WorldLoading& loading = services_.Loading;
  return {
      .State = state,
      .DataLoading = store == gamedata::StoreState::Loading || sceneComes_,
      .WorldIsLoading = loading.IsWorldLoading(state, store == gamedata::StoreState::Ready,
                                               OwnEngine().Time().RealTime()),
      .WorldOpen = state == net::SessionState::InGame && loading.WorldReady,
      .HasPictures = HasPictures(),
      .HasStage = services_.Backdrop.Scene() != nullptr,
      // The list of the game's things shows among the plain screens, too.
      .ServerScreenWanted = services_.Flow.ServerScreenWanted || services_.Settings.DataBrowserOpen,
      .HasPreview = !services_.Characters.PreviewCharacters.empty()};
}

bool StartScreens::HasPictures() const {
  return services_.Data.State() == gamedata::StoreState::Ready &&
         !services_.Settings.PlainScreensOnly && !services_.Settings.NoScreens;
}

void StartScreens::OnFrame() {
  const engine::Clocks& time = OwnEngine().Time();
  ChooseFont();
  ScreenQuestion now = Question();
  const world::ViewerRequests& viewer = services_.Viewer;
  // Two conditions: during the way into a world an existing scene is kept, but a new one isn't
  // begun.
  const bool keepsScene =
      !now.WorldOpen && now.HasPictures && !viewer.Showing && !viewer.AnyPending();
  // Behind the way into a world nobody would see one that comes.
  const bool wantsScene = keepsScene && !now.WorldIsLoading;
  LoginBackdrop& backdrop = services_.Backdrop;
  // The exchange stores the new files and returns the old, so this is true in just the one frame
  // in which they differ.
  const bool changed = std::exchange(sceneFiles_, services_.Data.Media()) != services_.Data.Media();
  const bool loading = shown_ == StartScreen::GameLoading;
  const bool covered =
      loading || shown_ == StartScreen::None || shown_ == StartScreen::WorldLoading;
  // A scene to come is announced first and built in a later frame, so that the loading picture is
  // drawn before the work holds things up. This applies only if something already covers the
  // screen; otherwise the scene is loaded at once, below.
  sceneComes_ = wantsScene && covered && !backdrop.Scene() &&
                ((changed && loading) || !backdrop.IsLandReady());
  // One branch a frame: after a change of files the backdrop hears of it first, and loading waits
  // for a later frame.
  if (changed)
    backdrop.FilesChanged();
  else if (!keepsScene)
    backdrop.DestroyLoginScene();
  else if (wantsScene && !sceneComes_)
    backdrop.LoadLoginScene();

  if (net::LoginPanelStates.Has(now.State)) services_.Flow.TickShardList();
  // Who logs out types the password again.
  if (services_.Flow.Password.empty() && now.State == net::SessionState::Closed &&
      shown_ != StartScreen::Login)
    panel_->ForgetPassword();
  // A start of -1 means that no world is being loaded. The first frame of loading puts the time
  // there, and later ones leave it alone.
  if (!now.WorldIsLoading) {
    services_.Loading.LoadingScreenStart = -1;
    services_.Creation.TickCharacterCreation(time.RealFrameTime());
    services_.Creation.HasScreen() ? stage_.TickFade(time.RealFrameTime())
                                   : stage_.TickCharacterSelect(time.RealFrameTime());
  } else if (services_.Loading.LoadingScreenStart < 0) {
    services_.Loading.LoadingScreenStart = time.RealTime();
  }
  if (services_.Settings.PreviewImageCode && !madeUpCode_) madeUpCode_ = MadeUpCaptcha();
  // A made-up code is built once and then goes before the one in the lists. The typed text belongs
  // to the old picture, so it is emptied when Use tells of a new one.
  if (captcha_.Use(madeUpCode_ ? madeUpCode_ : services_.Lists.ImageCode))
    imageCode_.CodeText.clear();

  const LoginScene* scene = services_.Backdrop.Scene();
  // Held at 0 while the form is hidden, then rising by twice the frame time: with frames of 0.1 it
  // is full after five.
  loginFade_ =
      scene && !scene->FormShown() ? 0 : std::min(1.0, loginFade_ + 2 * time.RealFrameTime());
  if (services_.Flow.ShardWindowWanted) {
    services_.Flow.ShardWindowWanted = false;
    const int count = static_cast<int>(services_.Flow.ShardList().size());
    // An index of -1 or one past the end is brought into the list. An empty list gives 0, since
    // the upper bound never falls below 0.
    panel_->Servers.Open(std::clamp(services_.Flow.ShardIndex, 0, std::max(0, count - 1)));
  }
  // One answer for all events of the frame: what a press changes shows in the next.
  const bool none = services_.Settings.NoScreens || services_.Viewer.Showing;
  // Asked anew, because the scene, its pending flag and the start of loading may have changed
  // since `now` was taken.
  const StartScreen next = none ? StartScreen::None : ChooseScreen(Question());
  // The exchange must stay on the left of &&, so that `shown_` is always updated. The pictures are
  // let go just once, on the change to None.
  if (std::exchange(shown_, next) != next && next == StartScreen::None) {
    services_.Data.Textures().ForgetStartPictures();
    status_->Rest();
  }
  DrawCurtain();
  screenFader_->Alpha = next == StartScreen::Characters
                            ? std::max(stage_.ScreenDarkness(), services_.Creation.ScreenDarkness())
                            : 0;
}

// What no loading picture and no darkness hides is drawn in every frame.
void StartScreens::DrawCurtain() {
  using enum world::ViewState::Curtain;
  // The darker of the two counts, and just full darkness: at 0.99 the curtain is open.
  const bool dark = std::max(stage_.Darkness(), services_.Creation.Darkness()) >= 1;
  world::ViewState::Curtain& curtain = services_.View.LoadingPicture;
  if (shown_ == StartScreen::WorldLoading)
    curtain = !services_.Loading.WorldReady ? Closed : services_.Loading.Builds ? Rising : Open;
  else
    curtain =
        dark && (shown_ == StartScreen::Login || shown_ == StartScreen::Characters) ? Rising : Open;
}

}  // namespace login
