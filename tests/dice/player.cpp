#include "dice/player.h"

#include "app/world/world_hud.h"
#include "engine/core/clock.h"
#include "engine/input/input.h"
#include "hud/windows/chat/chat_window.h"
#include "net/session/game_session.h"
#include "world/entities/entity_lookups.h"

namespace dice {
namespace {

engine::ScriptMoment Next(engine::Engine& engine, int frames = 1) {
  return engine::ScriptMoment::Frame(engine.Time().Frame() + frames);
}

}  // namespace

hud::GameHud& Player::Hud() {
  return *client_.Get<app::WorldHud>().Hud();
}
world::EntityManager& Player::Registry() {
  return *client_.Get<app::SessionOwner>().Registry();
}
const net::OwnCharacterState& Player::Own() {
  return client_.Session().OwnCharacter();
}

void Player::Tap(engine::Vec2 point) {
  engine::InputScript& script = Engine().Inputs().Script();
  script.Press(Next(Engine()), 1, point);
  script.Release(Next(Engine(), 2), 1, point);
}

void Player::Drag(engine::Vec2 from, engine::Vec2 to) {
  Engine().Inputs().Script().Drag(Next(Engine()), 1, from, to, 8);
}

void Player::Type(std::string_view text) {
  Engine().Inputs().Script().Type(Next(Engine()), text);
}

void Player::Press(int key) {
  Engine().Inputs().Script().Tap(Next(Engine()), key);
}

void Player::Say(std::string line) {
  With = line;
  Hud().Chat->SetInput(std::move(line));
  Hud().Chat->SendInput();
}

std::uint32_t Player::Companion() {
  const auto* she = world::FindPlayerByName(Registry(), CompanionsName);
  if (!she) Say(std::string("!person ") + CompanionsName + " 33 yes");
  return she ? she->UniqueId() : 0;
}

std::uint32_t Player::Anybody(const std::function<bool(const world::EntityRecord&)>& fits) {
  std::vector<std::uint32_t> all;
  Registry().Entities.Each([&](const world::EntityRecord& one) {
    if (fits(one)) all.push_back(one.UniqueId());
  });
  const std::uint32_t* found = Any(all);
  return found ? *found : 0;
}

std::uint32_t Player::Somebody() {
  const std::uint32_t who = Anybody([](const world::EntityRecord& one) {
    // Those who only walk by never answer.
    return one.Kind() == net::EntityKind::Character && !one.Spawn.Name.starts_with("Walker");
  });
  if (who != 0) With = Registry().Entities.Find(who)->Spawn.Name;
  return who;
}

}  // namespace dice
