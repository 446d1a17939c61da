#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "hud/kit/masked_picture.h"
#include "login/panels/start_frame.h"
#include "net/records/characters.h"

namespace login {

// What is known of the chosen character, and what the player may do with it. Owned by the
// `StartScreens`; main thread only.
class CharacterSelectPanel {
 public:
  explicit CharacterSelectPanel(const hud::SkinPainter& skin) : skin_(skin) {}

  struct View {
    const net::CharacterEntry* Chosen = nullptr;  // null: nobody
    std::uint32_t MinutesLeft = 0;
    bool JoinPending = false;
    std::string_view ServerName;
    std::size_t Count = 0;  // characters of the account
    std::string_view RacePicture;
    engine::Handle<engine::Texture> Face;
  };
  // A button whose event nobody hears is grey.
  std::function<void()> Start, Back, Delete, Restore, Create;
  bool PressDeleteOnce = false;  // as soon as somebody is chosen, without a finger

  // What the panel and its bars leave to the characters.
  static engine::Rect FreeArea(const StartArea& area);
  void Draw(engine::Gui& gui, const StartArea& area, const View& view);

 private:
  static engine::Rect PanelArea(const StartArea& area);
  void DrawChosen(engine::Gui& gui, const View& view);
  void DrawFace(engine::Gui& gui, const View& view);
  void DrawValues(engine::Gui& gui, const net::CharacterEntry& character);
  void DrawDeletion(engine::Gui& gui, std::uint32_t minutesLeft);
  void DrawButtons(engine::Gui& gui, const StartArea& area, const View& view);

  const hud::SkinPainter& skin_;
  hud::MaskedPicture round_;
};

struct DeletionTime {
  std::uint32_t Days, Hours, Minutes;
  float Passed;  // share of the week that a deletion takes
  static DeletionTime Of(std::uint32_t minutesLeft);
};

}  // namespace login
