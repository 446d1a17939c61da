#pragma once

#include <cstdint>
#include <string>
#include <unordered_set>

#include "engine/core/component.h"
#include "engine/gui/gui_style.h"
#include "render/scene/quest_scene_host.h"
#include "render/scene/quest_scene_script.h"

namespace hud {
class GameHud;
}

namespace features {

// A scene that is being told: takes picture, interface and own body, and gives them back however it
// ends. On an object of its own, which goes with it. Main thread only.
class QuestScene final : public engine::Component {
 public:
  static constexpr int LateOrder = 85;  // after the player's camera, before the view follows it

  QuestScene(std::string name, render::QuestSceneFile file,
             const render::QuestSceneHost::Services& services, const world::Surroundings& around,
             hud::GameHud* hud);

  // At once; later calls do nothing.
  void End();
  const std::string& Name() const { return name_; }
  const render::QuestSceneScript& Script() const { return script_; }

  static QuestScene* Current();  // null: none is told
  // Whether a scene concerns somebody with these three flags.
  static bool SceneFlagQuery(bool mode, bool told, bool bodiless);
  static float SceneFontSize(std::uint8_t code);

  void OnFrame() override;
  void OnLateStep() override;
  void OnGui(engine::Gui& gui) override;
  void OnDestroyed() override { End(); }

 private:
  struct Pose {
    engine::Vec3 Position;
    engine::Quat Rotation;
    float FieldOfView;
  };
  std::uint8_t Concerned() const;  // bits of those three flags
  void Begin();
  void HidePlayerBody(bool hide);
  void PlaceCamera();
  void GiveCameraBack();
  void DrawPictures(engine::Gui& gui, float width);
  void DrawCaptions(engine::Gui& gui, float unit, float width);

  std::string name_;
  render::QuestSceneHost::Services services_;
  world::Surroundings around_;
  engine::Handle<hud::GameHud> hud_;
  render::QuestSceneHost host_;
  render::QuestSceneScript script_;
  double longest_;  // ms
  bool ended_ = false, hudWasHidden_ = false, cameraRested_ = false;
  float distance_ = 0;  // of the player's camera, before
  std::optional<Pose> pose_;
  engine::Handle<world::BodyModel> hiddenBody_;
  engine::GuiStyle caption_;
  float captionHeight_ = -1;  // of the screen that it was made for
  std::unordered_set<std::string> reported_;
};

}  // namespace features
