#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>

#include "engine/core/component.h"
#include "hud/body/portrait.h"
#include "login/scene/creation_preview.h"
#include "login/scene/intro_flight.h"
#include "login/scene/race_idols.h"
#include "login/scene/select_camera.h"
#include "login/scene/stage_figures.h"
#include "render/scene/ground_ring.h"
#include "render/scene/scenery_looks.h"

namespace engine {
class PointLight;
}
namespace gamedata {
class GameDataContext;
}
namespace render {
class ShadowSphere;
class SkyRenderer;
}  // namespace render
namespace world {
class WorldTerrain;
}

namespace login {

struct LoginSettings;

// The world behind the start screens. Its camera flies over the land, stands before the account's
// characters, goes to the idols, or turns behind a character that is being made; one of these at a
// time. Lives on an object of its own, from the start until a world opens; main thread only.
class LoginScene : public engine::Component {
 public:
  static constexpr int LateOrder = 90;  // the camera stands before anything looks for it

  struct Services {
    engine::Scene& Objects;
    const gamedata::GameDataContext& Data;
    const LoginSettings& Settings;
    world::WorldSettings& World;  // its hour is the scene's own for as long as that lives
    render::SceneryServices Scenery;
  };
  // Throws when the game lacks a way for the camera, or a map; nothing is left behind then.
  static LoginScene& CreateLoginScene(const Services& services);
  // Its first region has been read; the first call begins that.
  static bool IsLandReady(const Services& services);
  LoginScene(const Services& services, IntroFlight flight);
  ~LoginScene() override;
  void DestroyLoginScene();
  std::string Describe() const;  // "12 camera keys, 340 objects"

  // ---- The flight. Once shown, the login form stays.
  bool FormShown() const { return formShown_; }
  void ShowLoginForm() { formShown_ = true; }
  float IntroClock() const { return introClock_; }
  const IntroFlight& Flight() const { return flight_; }

  // ---- The account's characters
  // Reads them and their ground beside the frames; true once that is done.
  bool PrepareCharacters(std::span<const net::CharacterEntry> characters);
  void ShowCharacterSelect(std::span<const net::CharacterEntry> characters);
  void LeaveCharacterSelect();  // back to the flight, from wherever the camera is
  // Whether the stage shows these already; it then takes what is new about them.
  bool SameCharacterList(std::span<const net::CharacterEntry> characters);
  std::span<const StageCharacter> Characters() const { return characters_.All(); }
  int Selected() const { return selected_; }  // -1: none
  void SelectCharacter(int index);
  // Where the middle of the picture lies that no panel covers, from -1 to 1; the chosen one stands
  // there.
  engine::Vec2 FreeMiddle{0};
  // His portrait; none: nobody is chosen.
  void ShowFace(const net::CharacterEntry* of);
  engine::Handle<engine::Texture> Face() const;
  int CharacterAt(engine::Vec2 point) const;  // from the upper left corner; -1: none

  // ---- Making a new one
  void ShowRaceIdols();
  void HideRaceIdols();
  const RaceIdols& Idols() const { return idols_; }
  std::optional<engine::Vec2> IdolScreenPoint(std::size_t idol = 0) const;
  void BeginCharacterCreation();
  void EndCharacterCreation(std::span<const net::CharacterEntry> characters);
  CreationPreview* Creation() { return creation_.get(); }  // none: nobody is being made

  // Behind a loading picture or the dark, something near the camera is still missing.
  bool IsBuilding() const;
  world::WorldTerrain* World() const { return world_.get(); }

  void OnLateStep() override;
  void OnDestroyed() override;

 private:
  void LoadSceneRegion(world::RegionPlace region);
  world::RegionPlace FlightRegion() const;
  void RefreshLook();
  engine::Vec3 Origin(world::RegionPlace region) const;
  void StepIntro(engine::Camera& camera, float seconds);
  void StepSelect(engine::Camera& camera, float seconds);
  void StepIdols(engine::Camera& camera, float seconds);
  void StepCreation(engine::Camera& camera, float seconds);
  void ShowShadows();
  void ShowRing();
  void Release();

  Services services_;
  IntroFlight flight_;
  const float hourBefore_;
  float hour_;  // fraction of the day
  std::unique_ptr<world::WorldTerrain> world_;
  render::SceneryLooks* looks_ = nullptr;
  std::unique_ptr<render::SkyRenderer> sky_;
  std::unique_ptr<render::ShadowSphere> shadows_;

  engine::Vec3 eye_{0};  // where the camera is
  float introClock_ = 0;
  bool formShown_ = false;
  bool onStage_ = false;
  int selected_ = -1;
  engine::Handle<engine::PointLight> light_;  // on the faces of the characters
  StageFigures characters_;
  SelectCamera selectCamera_;
  RaceIdols idols_;
  hud::Portrait face_;
  std::optional<net::SpawnRecord> faceOf_;
  std::unique_ptr<CreationPreview> creation_;
  float pan_ = 0;                // seconds
  render::GroundRing ring_{15};  // under who is chosen
};

}  // namespace login
