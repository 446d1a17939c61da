/*
 * Starts quest scenes when the server names one, and ends them when the world is left. A name
 * leads to a script file in the game's archive, which is parsed and handed to a QuestScene on an
 * object of its own. One scene is told at a time.
 */
#include "features/quests/quest_scenes.h"

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/platform/texts.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "net/records/quest_talks.h"
#include "net/session/game_session.h"
#include "world/terrain/world_terrain.h"

namespace features {
namespace {

// It becomes a part of a path.
bool IsSceneName(std::string_view name) {
  // Letters, digits and the underscore pass. An empty name, a dot or a slash doesn't, so the path
  // stays within the script folder.
  return !name.empty() && std::ranges::all_of(name, [](char letter) {
    return (letter >= 'a' && letter <= 'z') || (letter >= 'A' && letter <= 'Z') ||
           (letter >= '0' && letter <= '9') || letter == '_';
  });
}

}  // namespace

void QuestScenes::OnSession(net::GameSession& session) {
  // Lets go of what was heard from an earlier session, so that one message doesn't start a scene
  // twice.
  heard_.clear();
  heard_.push_back(session.On<net::QuestText>([this](const net::QuestText& text) {
    if (text.Kind == net::QuestText::What::Scene) RunQuestScript(text.TextKey);
  }));
  // Nobody sees what happens to the line while a scene has the screen.
  heard_.push_back(
      session.On<net::SessionStateChanged>([this, &session](const net::SessionStateChanged&) {
        if (!session.IsInWorld()) EndScene();
      }));
}

void QuestScenes::OnLeaveWorld() {
  EndScene();
  // Without a world RunQuestScript refuses until the surroundings are set again.
  around_ = {};
}

void QuestScenes::EndScene() {
  if (scene_) scene_->End();
  scene_ = {};
}

bool QuestScenes::RunQuestScript(std::string_view name) {
  if (!around_.World) return false;
  const std::string path =
      fmt::format("{}questscript/{}.txt", gamedata::TextDataFolder, engine::ToLower(name));
  const gamedata::GameArchive* media = services_.Data.Media();
  // A refused name, an absent archive and an absent file all end in the same log line and false.
  const auto file = media && IsSceneName(name) ? media->TryReadFile(path) : std::nullopt;
  if (!file) {
    engine::AppendLogLine(fmt::format("Quest script {}: the game has none", name));
    return false;
  }
  TellScene(std::string(name), render::ParseQuestScript(engine::AsText(*file)));
  return true;
}

void QuestScenes::TellScene(std::string name, render::QuestSceneFile file) {
  // Before the new one is made, so that interface and camera are back when its constructor notes
  // them.
  EndScene();
  scene_ = objects_.Create("Quest scene")
               .Add<QuestScene>(std::move(name), std::move(file), services_, around_, hud_);
}

}  // namespace features
