/*
 * Makes each kind of bad luck happen on demand: a strike changes the client or the world at once
 * and returns for how many seconds it may still do harm. Strikes that end by themselves either
 * leave an end time behind or hand World::At a callback that undoes them. Such a callback may run
 * after another strike has killed the client, so those that reach into the engine or the HUD ask
 * Runs() first.
 */
#include "dice/luck.h"

#include "app/world/world_hud.h"
#include "engine/phone/scripted_phone.h"
#include "engine/platform/held_work.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"

namespace dice {
namespace {

double CutLine(World&, Client& client, engine::Random&) {
  client.CutLine("The connection was reset");
  return 0;
}

double SlowLine(World& world, Client& client, engine::Random& dice) {
  const double lasts = dice.Float(5, 60);
  client.Network.Delay = dice.Float(0.1f, 3);
  world.At(lasts, [&client] { client.Network.Delay = 0; });
  // What was sent at the last moment is still held up on its way there and back, so the harm
  // outlasts the delay: 30 seconds with a delay of 2 return 34.
  return lasts + client.Network.Delay * 2;
}

double DeadLine(World& world, Client& client, engine::Random& dice) {
  const double lasts = dice.Float(1, 60);
  client.Network.DeadUntil = world.Seconds() + lasts;
  return lasts;
}

double SpoilAnswers(World& world, Client&, engine::Random& dice) {
  const double lasts = dice.Float(10, 120);
  world.Strike(Disaster::SpoiltAnswers, lasts);
  return lasts;
}

double RestartServer(World& world, Client&, engine::Random& dice) {
  const double lasts = dice.Float(2, 90);
  world.Strike(Disaster::Restart, lasts);
  return lasts;
}

// A phone call; where the phone is strict, nothing goes on meanwhile.
double LookAway(World& world, Client& client, engine::Random& dice) {
  engine::ScriptedPhone& phone = client.Engine().PhoneScript();
  phone.Answers.Identity.OnPhone = dice.Integer(0, 2) == 0;
  phone.Answers.ServiceStarts = dice.Integer(0, 2) == 0;
  phone.Pause(true);
  const double lasts = dice.Float(0.1f, 90);
  world.At(lasts, [&client] {
    if (client.Runs()) client.Engine().PhoneScript().Pause(false);
  });
  return lasts;
}

double HideInterface(World& world, Client& client, engine::Random& dice) {
  hud::GameHud* hud = client.Get<app::WorldHud>().Hud();
  if (!hud) return 0;
  hud->UiHidden = true;
  const double lasts = dice.Float(1, 60);
  world.At(lasts, [&client] {
    // The HUD is looked up anew, as the one that was hidden may be gone by then.
    hud::GameHud* now = client.Runs() ? client.Get<app::WorldHud>().Hud() : nullptr;
    if (now) now->UiHidden = false;
  });
  return lasts;
}

double Kill(World&, Client& client, engine::Random&) {
  client.Kill();
  return 0;
}

// Started again on a slow disk: the server may be quicker than the game's files.
double ReadLate(World& world, Client& client, engine::Random& dice) {
  client.Kill();
  const double lasts = dice.Float(1, 60);
  client.DataComeAt = world.Seconds() + lasts;
  return lasts;
}

// The game's files have changed, and are read anew beside his play, which goes on as before.
double Update(World& world, Client& client, engine::Random& dice) {
  auto& data = client.Get<gamedata::GameDataContext>();
  client.DataComeAt = world.Seconds() + dice.Float(0, 20);
  engine::HoldWork("GameAssets-reload");
  data.ReloadAfterPatch(data.Language());
  // The files may take up to 20 seconds, yet no harm is allowed for: his play must hold all the
  // while.
  return 0;
}

// The numbers are mean seconds between strikes: while both are on, 1200 seconds bring about ten
// cuts but two kills.
constexpr Luck Rows[] = {{"cut", 120, CutLine},   {"slow", 120, SlowLine},
                         {"dead", 200, DeadLine}, {"answers", 200, SpoilAnswers},
                         {"away", 120, LookAway}, {"hidden", 120, HideInterface},
                         {"killed", 600, Kill},   {"restart", 600, RestartServer},
                         {"data", 600, ReadLate}, {"update", 300, Update}};

}  // namespace

std::span<const Luck> LuckRows() {
  return Rows;
}

}  // namespace dice
