#pragma once

#include <cstdint>
#include <string_view>

#include "login/characters/character_creation.h"
#include "login/panels/start_frame.h"

namespace login {

// The choices of a character that is being made, around its preview. Owned by the `StartScreens`;
// main thread only.
class CharacterCreationWindow {
 public:
  explicit CharacterCreationWindow(const hud::SkinPainter& skin) : skin_(skin) {}

  struct View {
    engine::Handle<engine::Texture> Preview;  // as large as the screen
    float KeyboardHeight = 0;
  };
  // Over the whole screen. Presses change `creation` at once.
  void Draw(engine::Gui& gui, const StartArea& area, CharacterCreation& creation, const View& view);

 private:
  enum class Row : std::uint8_t { Figure, Height, Volume, Cloth, Weapon };
  struct Places;
  struct Explanation {
    std::string_view Title, Text;
  };

  void DrawPreview(engine::Gui& gui, const StartArea& area, const Places& places,
                   const engine::Handle<engine::Texture>& picture);
  void DrawChoices(engine::Gui& gui, CharacterCreation& creation);
  void DrawName(engine::Gui& gui, CharacterCreation& creation);
  void DrawSexes(engine::Gui& gui, CharacterCreation& creation);
  // One of `count` steps between two arrows; true when it changed. `chosen`: what it is called.
  bool DrawSlider(engine::Gui& gui, Row row, int& value, int count, std::string_view chosen = {});
  void DrawAnswers(engine::Gui& gui, CharacterCreation& creation);
  Explanation Explain(const NewCharacter& choices) const;
  void DrawExplanation(engine::Gui& gui, const NewCharacter& choices);
  void DrawTurning(engine::Gui& gui, CharacterCreation& creation);
  bool DrawPictureButton(engine::Gui& gui, engine::GuiId id, engine::Rect at,
                         std::string_view picture);

  const hud::SkinPainter& skin_;
  Row explained_ = Row::Figure;  // what was changed last
};

}  // namespace login
