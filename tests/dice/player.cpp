/*
 * Plays the part of somebody at the game, who looks at what the client shows and answers with
 * touches, keys and chat lines. Touches and keys go into the engine's input script for coming
 * frames, so they have had no effect yet when a method returns. Reaching somebody takes several
 * calls, each doing the next step that is missing. With keeps what the last deed was about, and
 * OutOfWorld ends whatever needs a world that is gone.
 */
#include "dice/player.h"

#include <algorithm>
#include <fmt/format.h>

#include "app/world/world_hud.h"
#include "engine/core/clock.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "engine/phone/phone_layer.h"
#include "engine/platform/texts.h"
#include "features/items/bag.h"
#include "features/npc/npc_talk.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/windows/chat/chat_window.h"
#include "login/connection/passcode_flow.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"
#include "world/entities/entity_lookups.h"
#include "world/player/player_controller.h"
#include "world/terrain/region_place.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_terrain.h"

namespace dice {
namespace {

engine::ScriptMoment Next(engine::Engine& engine, int frames = 1) {
  return engine::ScriptMoment::Frame(engine.Time().Frame() + frames);
}

}  // namespace

// Throws rather than returning null, so that deeds needn't check at each step; Then catches it for
// the steps it runs.
hud::GameHud& Player::Hud() {
  hud::GameHud* hud = client_.Get<app::WorldHud>().Hud();
  if (!hud) throw OutOfWorld();
  return *hud;
}
world::EntityManager& Player::Registry() {
  world::EntityManager* registry = client_.Get<app::SessionOwner>().Registry();
  if (!registry) throw OutOfWorld();
  return *registry;
}
bool Player::HasScreen() {
  const hud::GameHud& hud = Hud();
  return !hud.UiHidden && !hud.SceneShows && !hud.Questions.IsOpen() &&
         !hud.LayoutEditor.IsOpen() && !Get<world::ViewState>().PowerSaveOn &&
         !Engine().Interface().Alone && !Get<login::PasscodeFlow>().Change.IsOpen() &&
         !Engine().Phone().IsPaused();
}
bool Player::MayWalk() {
  const world::PlayerController* body = Hud().World().Player.Get();
  return body && !body->Dead && !body->Posture.Sits() && !body->Posture.Locked() &&
         !body->Rooted() && !body->ActionLocked() && !body->ArrowsBlocked();
}
bool Player::HasFreeHands() {
  return Engine().Inputs().Script().Done();
}
const net::OwnCharacterState& Player::Own() {
  return client_.Session().OwnCharacter();
}

// Press and release fall on different frames: called at frame 100, it presses at 101 and lets go
// at 102.
void Player::Tap(engine::Vec2 point) {
  Sees.MoveHand();
  engine::InputScript& script = Engine().Inputs().Script();
  script.Press(Next(Engine()), 1, point);
  script.Release(Next(Engine(), 2), 1, point);
}

void Player::Drag(engine::Vec2 from, engine::Vec2 to) {
  Sees.MoveHand();
  Engine().Inputs().Script().Drag(Next(Engine()), 1, from, to, 8);
}

void Player::Hold(engine::Vec2 point) {
  Sees.MoveHand();
  constexpr double Long = 1;  // seconds
  engine::InputScript& script = Engine().Inputs().Script();
  script.Press(Next(Engine()), 1, point);
  // Timed by the engine's clock and not by frames, so that it stays a long press at any frame
  // rate.
  script.Release(engine::ScriptMoment::Time(Engine().Time().Time() + Long), 1, point);
}

bool Player::TapControl(std::string_view window, std::string_view control) {
  return TapControl(engine::GuiId(control).In(engine::GuiId(window)));
}

bool Player::TapControl(engine::GuiId control) {
  const auto at = Engine().Interface().PointOn(Hud(), control);
  if (at) Tap(*at);
  return at.has_value();
}

void Player::Type(std::string_view text) {
  Sees.MoveHand();
  Engine().Inputs().Script().Type(Next(Engine()), text);
}

void Player::Press(int key) {
  Sees.MoveHand();
  Engine().Inputs().Script().Tap(Next(Engine()), key);
}

void Player::Write(std::string_view text) {
  constexpr int Shown = 5;  // frames: no hand is quicker
  engine::InputScript& script = Engine().Inputs().Script();
  script.Type(Next(Engine(), Shown), text);
  script.Tap(Next(Engine(), Shown + 1), engine::Key::Return);
}

// Sends plain words and orders such as !go alike through the chat window. With takes its copy
// first, since the line is moved away below; whoever wants something else in With must set it
// after Say.
void Player::Say(std::string line) {
  Sees.MoveHand();
  With = line;
  hud::ChatWindow& chat = *Hud().Chat;
  const bool writes = chat.Unfolded;
  chat.SpeakTo(net::ChatKind::All);
  chat.SetInput(std::move(line));
  chat.SendInput();
  if (!writes) chat.Close();  // else it would have the keys, and lie over everything
}

// The step may run when this Player is gone, so it holds on to Sees and builds a Player of its own
// at each call. Its random numbers are seeded by a single draw now: however often the step is
// asked, the dice of this Player don't move on.
void Player::Then(std::string what, std::function<bool(Player&)> step, double within) {
  Sees.Expect(
      std::move(what),
      [&see = Sees, dice = engine::Random(Dice.Next()), step = std::move(step)]() mutable {
        Player player(see.Client, dice, see);
        try {
          // A disturbance counts as fulfilled, as does a lost world below: bad luck excuses what
          // didn't come of a deed.
          return see.IsDisturbed() || step(player);
        } catch (const OutOfWorld&) {
          return true;
        }
      },
      within);
}

// Leaves the question open now and then. Otherwise it touches a choice if there are some, writes
// into the first field if that is empty, and confirms in all other cases, so a field that already
// has text is confirmed as it stands.
void Player::SayYes(std::string_view words) {
  if (!Hud().Questions.IsOpen() || OneIn(4)) return;
  const auto& asked = Hud().Questions.Shown();
  if (!asked.Choices.empty()) {
    // They can be touched from the next frame on: whoever answers questions does it then.
    const auto choice =
        static_cast<std::uint64_t>(Dice.Integer(0, static_cast<int>(asked.Choices.size())));
    const auto at = Engine().Interface().PointOn(Hud(), {"choice", choice});
    if (at) Tap(*at);
  } else if (!asked.Fields.empty() && asked.Fields[0].Text.empty()) {
    Write(words);
  } else {
    Hud().Questions.Confirm();
  }
}

void Player::UseThing(std::uint32_t thing) {
  const auto& bag = Own().Inventory;
  const auto there = std::ranges::find(bag, thing, &net::InventoryItem::RefId);
  if (there == bag.end())
    Say(fmt::format("!give {} 5", thing));
  else
    Get<features::Bag>().RouteItemToOpenWindow(net::InventoryItem(*there));
  // Set last, since Say has put its own line there.
  With = fmt::format("{}", thing);
}

void Player::GoToTown() {
  const auto towns = Get<gamedata::GameDataContext>().Data().QuestWalks->Towns();
  if (const gamedata::TownPlace* town = Any(towns))
    Say(fmt::format("!go {:.0f} {:.0f}", town->X, town->Y));
}

void Player::GoToHunt() {
  const auto areas = Get<gamedata::GameDataContext>().Data().QuestWalks->Areas();
  const gamedata::HuntingArea* area = Any(areas);
  if (area && area->Dungeon == 0) Say(fmt::format("!go {:.0f} {:.0f}", area->X, area->Y));
}

// True only when he already talks to this NPC. Until then each call does one step and returns
// false: with the NPC out of sight he travels to its place, with it in sight he taps it, and a
// later call may find the talk open. A name without a row or a place also gives false.
bool Player::TalkTo(std::string_view npc) {
  const gamedata::ReferenceData& data = Get<gamedata::GameDataContext>().Data();
  const gamedata::ObjectRow* row = data.ObjectByCodeName(npc);
  const gamedata::NpcPlace* place = data.QuestWalks->PlaceOf(npc);
  if (!row || !place) return false;
  if (Get<features::NpcTalk>().NpcRef() == row->Id) return true;
  const std::uint32_t there =
      Anybody([row](const world::EntityRecord& one) { return one.Spawn.RefId == row->Id; });
  if (there == 0) {
    const world::MapFrame frame{world::RegionPlace::Of(place->Region)};
    const engine::Vec2 at = frame.GameCoordinates({place->X, 0, place->Z});
    Say(fmt::format("!go {:.0f} {:.0f}", at.x, at.y));
  } else {
    Registry().Taps.TapEntity(there, {.Point = {640, 360}});
  }
  With = npc;
  return false;
}

// Gives her id once she is near, else 0 after one step towards that. Out of sight, she may not be
// there at all or only be far off, so chance picks between calling her in and sending her here; in
// sight but 20 or more away, she is only sent.
std::uint32_t Player::Companion() {
  constexpr float Near = 20;  // as close as whoever visits a stall
  const world::Surroundings& around = Hud().World();
  const auto* she = world::FindPlayerByName(Registry(), CompanionsName);
  if (!around.World || !around.Player) return 0;
  const engine::Vec2 here = around.World->GameCoordinates(around.Player->Position);
  if (she && glm::distance(around.World->GameCoordinates(she->Position), here) < Near)
    return she->UniqueId();
  // Whoever is somewhere already would be sent away by the second order.
  if (!she && !OneIn(2)) {
    Say(fmt::format("!person {} 33 yes", CompanionsName));
    return 0;
  }
  const net::Place place = around.World->ToRegion(around.Player->Position);
  Say(fmt::format("!as {} travel ", CompanionsName) +
      (place.InDungeon()
           ? fmt::format("{} {:.0f} {:.0f} {:.0f}", place.Region, place.X, place.Y, place.Z)
           : fmt::format("{:.0f} {:.0f}", here.x, here.y)));
  return 0;
}

// A whim that lasts, found without drawing from Dice. With seconds at 60, times 130 and 179 both
// give number 2 and thus the same answer, while 180 gives 3. The name in the hash lets players
// differ. Neither count nor seconds may be 0.
std::size_t Player::Fancy(std::size_t count, double seconds) {
  const auto number = static_cast<int>(Engine().Time().RealTime() / seconds);
  return engine::StableHash(fmt::format("{} {}", Own().Name, number)) % count;
}

// The result points into the inventory itself, so it must be used before that changes; null if he
// has nothing but what he wears.
const net::InventoryItem* Player::Thing() {
  std::vector<const net::InventoryItem*> bag;
  for (const net::InventoryItem& item : Own().Inventory)
    if (item.Slot >= net::FirstBagSlot) bag.push_back(&item);
  const auto* item = Any(bag);
  if (item) With = fmt::format("{} in slot {}", (*item)->RefId, (*item)->Slot);
  return item ? *item : nullptr;
}

std::uint32_t Player::Anybody(const std::function<bool(const world::EntityRecord&)>& fits) {
  std::vector<std::uint32_t> all;
  Registry().Entities.Each([&](const world::EntityRecord& one) {
    if (fits(one)) all.push_back(one.UniqueId());
  });
  // Any gives null for an empty list, which becomes 0, the id that stands for nobody.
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
