#pragma once

#include <functional>
#include <span>
#include <string>
#include <string_view>

#include "login/panels/shard_window.h"
#include "login/panels/start_frame.h"
#include "net/records/login.h"

namespace engine {
class Preferences;
}

namespace login {

// The login window with its name, password and server, between the bars of the start screens. Sends
// nothing itself. Owned by the `StartScreens`; main thread only.
class LoginPanel {
 public:
  LoginPanel(const hud::SkinPainter& skin, engine::Preferences& stored);

  // What it shows, told for each pass.
  struct View {
    std::string_view ServerName, Message, Version;
    bool MessageIsError = false, MessageIsGood = false;
    bool Busy = false;
    bool MayCancel = false;  // what it is busy with
    std::span<const net::ShardEntry> Shards;
    const net::ShardEntry* Chosen = nullptr;
    float KeyboardHeight = 0;  // pixels
    bool HasScreenKeyboard = false;
    float Veil = 0;  // how dark it is while another window lies over it
  };

  std::string UserText, PasswordText;
  ShardWindow Servers;
  // A control whose event nobody hears isn't shown.
  std::function<void()> Login, Exit, OpenServerList, ServerSettings, Repair, OpenGuardSite, Cancel;

  // False: the first layout. The second also shows the kind of the server, and its settings.
  bool LayoutChoice() const { return layoutChoice_; }
  void OverrideLayout(bool second) { layoutChoice_ = second; }

  // He types it again, and begins with that.
  void ForgetPassword() {
    PasswordText.clear();
    focusGiven_ = false;
  }
  void Draw(engine::Gui& gui, const StartArea& area, const View& view, float opacity = 1);
  void DrawFooter(engine::Gui& gui, const StartArea& area, std::string_view version);
  // The race that the login screen's file names.
  std::string_view RacePicture();

 private:
  void ReadScreenFile();
  void DrawWindow(engine::Gui& gui, const View& view);
  void DrawFields(engine::Gui& gui, const View& view);

  const hud::SkinPainter& skin_;
  bool layoutChoice_;
  bool screenFileRead_ = false;
  bool focusGiven_ = false;
  std::string windowPicture_, racePicture_, flagPicture_;
  std::string versionText_;  // "Version 1.0", made once for each data
  std::uint32_t generation_ = 0;
};

// What "ombrelis/loginscreen.txt" says: lines "key = value".
struct LoginScreenFile {
  std::string Type, Race, Flag;
  static LoginScreenFile Read(std::string_view text);
};

}  // namespace login
