/*
 * Moves a simulated player about the world by stick, finger, map, keys or the walker that leads
 * him, and watches whether the client does what was meant. A deed takes a Player, returns false
 * when the moment does not suit it, and otherwise scripts input or calls the client, noting its
 * choice in With. Several then hand player.Sees a check that runs after the deed has returned.
 * Such checks capture the witness, the client's objects, and copies or shared pointers, not the
 * Player itself; one that needs a Player builds a new one.
 */
#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "automation/walk/map_walker.h"
#include "dice/deeds.h"
#include "engine/core/clock.h"
#include "engine/graphics/camera.h"
#include "engine/gui/gui_system.h"
#include "engine/input/input.h"
#include "engine/input/keys.h"
#include "engine/phone/scripted_phone.h"
#include "engine/platform/maths.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/quest_walk_table.h"
#include "hud/panels/messages/system_log_panel.h"
#include "hud/panels/touch/touch_buttons.h"
#include "hud/windows/map/world_map_window.h"
#include "net/guard/map_pings.h"
#include "net/records/movement.h"
#include "options/options_store.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace dice {
namespace {

// LookAround drags with fingers 1 and 2, so the thumb needs a number of its own to rest on the
// stick meanwhile.
constexpr int Thumb = 5;  // of the other hand

// In game coordinates, which the walker and the map take, and not in those of Position. The
// offsets that deeds add to it are in the same units.
engine::Vec2 Here(Player& player) {
  const world::Surroundings& around = player.Hud().World();
  return around.World->GameCoordinates(around.Player->Position);
}

using Turn = Witness::Turn;

// Compares whole lines, newest first. An older refusal still among the latest eight counts as
// well, so a true answer does not prove that the last walk was the one refused.
bool HasReadThereIsNoWay(const hud::GameHud& hud) {
  constexpr std::size_t Latest = 8;  // lines
  const hud::LogPanel& log = hud.SystemLog->Lines();
  const std::string_view noWay = hud.Skin().Data().LookUpText("WALK_NO_WAY");
  for (std::size_t i = log.Count(); i > 0 && i + Latest > log.Count(); --i)
    if (log.At(i - 1).Text == noWay) return true;
  return false;
}

// Until this ends nobody sees him: the screen is dark, or the phone in a pocket that lets him go
// on.
class Unseen {
 public:
  // Keeps the client and not the player, since SeeHimGetThere shares this object with a check that
  // outlives the deed. The choice between pocket and dark is made once, and GoOn and the
  // destructor both go by it.
  explicit Unseen(Player& player) : client_(player.Sees.Client), pocket_(player.OneIn(2)) {
    player.With += pocket_ ? ", in his pocket" : ", in the dark";
    if (!pocket_) {
      player.Hud().TouchButtons->EnterPowerSave();
      return;
    }
    engine::ScriptedPhone& phone = client_.Engine().PhoneScript();
    phone.Answers.Identity.OnPhone = phone.Answers.ServiceStarts = true;
  }
  // A copy would let the phone go on when it died, while the other still meant to keep it paused.
  Unseen(const Unseen&) = delete;
  ~Unseen() {
    // The last owner may be a check that is dropped when the client has already stopped, so the
    // engine is asked for only while it runs. After the dark there is nothing to undo here.
    if (pocket_ && client_.Runs()) client_.Engine().PhoneScript().Pause(false);
  }
  // Called at each check of the walk, so it must bear repeating: it pauses only once the service
  // has been requested, and not when the phone is paused already.
  void GoOn() {
    if (!pocket_) return;
    engine::ScriptedPhone& phone = client_.Engine().PhoneScript();
    if (phone.Requests().Service && !phone.IsPaused()) phone.Pause(true);  // it starts in his hand
  }

 private:
  Client& client_;
  const bool pocket_;
};

// Some of his ways he goes to their end, and does nothing else meanwhile.
bool SeeHimGetThere(Player& player) {
  // What his fingers have begun would lead him elsewhere.
  if (!player.OneIn(3) || !player.MayWalk() || !player.HasFreeHands()) return true;
  constexpr double Longest = 900;  // seconds
  constexpr float Near = 8;        // also beside whoever waits there
  struct Way {
    // To stays as it was at the start and shows whether another order has taken over. End begins
    // the same, but follows the last point of the route, which may lie short of To.
    engine::Vec2 To, End;
  };
  auto& walker = player.Get<automation::MapWalker>();
  // Shared, because End must keep its value from one check to the next, and be there when he has
  // stopped and the route is gone.
  const auto way = std::make_shared<Way>(Way{walker.Destination(), walker.Destination()});
  player.With += ", to the end";
  // Owned by the check from here on, so he comes back into sight when the check is dropped, not
  // when this function returns.
  const auto unseen = player.OneIn(2) ? std::make_shared<Unseen>(player) : nullptr;
  player.Sees.Expect(
      fmt::format("He gets to {}, or hears that there is no way", walker.TargetName()),
      [&walker, &hud = player.Hud(), &see = player.Sees, way, unseen] {
        if (unseen) unseen->GoOn();
        if (walker.IsWalking()) {
          const auto route = walker.RoutePoints();
          if (!route.empty()) way->End = route.back();
          // True ends the check without a failure: a walk that was replaced says nothing about the
          // first one. While the destination is unchanged, the check goes on waiting.
          return walker.Destination() != way->To;  // something else leads him now
        }
        const world::Surroundings& around = hud.World();
        const engine::Vec2 here = around.World->GameCoordinates(around.Player->Position);
        // He has stopped. Only standing more than 8 from the end without having read of a missing
        // way is a failure; the check ends in either case.
        if (glm::distance(here, way->End) > Near && !HasReadThereIsNoWay(hud))
          see.Fail(fmt::format("He was led to {:.0f},{:.0f}, and stands at {:.0f},{:.0f}",
                               way->End.x, way->End.y, here.x, here.y));
        return true;
      },
      Longest);
  return true;
}

// As a tap on the map does.
bool WalkFar(Player& player) {
  const engine::Vec2 to =
      Here(player) + engine::Vec2(player.Dice.Float(-400, 400), player.Dice.Float(-400, 400));
  player.With = fmt::format("to {:.0f},{:.0f}", to.x, to.y);
  // SeeHimGetThere has to come second, as it reads the destination that WalkTo has just set. It
  // returns true whatever it decides, so the result is the walker's own answer.
  return player.Get<automation::MapWalker>().WalkTo({.To = to, .Label = {}, .Arrived = {}}) &&
         SeeHimGetThere(player);
}

// Picks a place from the quest walks and needs the object row of its code name for the id that the
// walker wants. With no place or no such row it returns false before anything has begun.
bool WalkToSomebody(Player& player) {
  const gamedata::ReferenceData& data = player.Get<gamedata::GameDataContext>().Data();
  const auto places = data.QuestWalks->Npcs();
  const gamedata::NpcPlace* place = player.Any(places);
  const gamedata::ObjectRow* who = place ? data.ObjectByCodeName(place->Npc) : nullptr;
  if (!who) return false;
  player.With = place->Npc;
  return player.Get<automation::MapWalker>().MapWalkToNpc(who->Id, {}) && SeeHimGetThere(player);
}

// With the thumb on the stick, which may go round.
bool Steer(Player& player) {
  const world::Joystick& stick = player.Hud().World().Player->Controls.Joystick;
  std::vector<engine::Vec2> points;
  // Asks the stick itself where it can be gripped, on a grid of 20 pixels, instead of assuming its
  // place. When no point is held, the list stays empty and the deed is refused.
  for (float x = 40; x < 500; x += 20)
    for (float y = 40; y < 400; y += 20)
      if (stick.Holds({x, y})) points.emplace_back(x, y);
  const engine::Vec2* from = player.Any(points);
  if (!from) return false;
  const auto any = [&player] {
    return engine::Vec2(player.Dice.Float(-120, 120), player.Dice.Float(-120, 120));
  };
  engine::InputScript& script = player.Engine().Inputs().Script();
  // All touches are laid down now with moments that only grow. Each pull comes 0.1 seconds after
  // the one before has been held for up to 3, so four pulls last 12.4 seconds at most.
  engine::ScriptMoment when = engine::ScriptMoment::Time(player.Engine().Time().Time());
  script.Press(when, Thumb, *from);
  for (int pulls = player.Dice.Integer(1, 4); pulls > 0; --pulls) {
    script.Move(when = when.After(0.1), Thumb, *from + any());
    when = when.After(player.Dice.Float(0, 3));
  }
  // The thumb has to come up at the end, or it would still hold the stick when later deeds ask for
  // free hands.
  script.Release(when, Thumb, *from);
  return true;
}

// Whoever wants to walk looks at the land.
bool ClearsView(Player& player) {
  // True means that this was the whole deed: the callers return at once, and walk only when they
  // are chosen again with the view clear.
  if (!player.HasScreen() || !player.Hud().Windows.BlocksWorld()) return false;
  player.Hud().CloseOpenWindows();
  player.With = "closes his windows";
  return true;
}

// Once, and long enough to see that he goes where the thumb is, and stands when it has left.
bool SteerThere(Player& player) {
  if (ClearsView(player)) return true;
  if (!player.HasScreen() || !player.MayWalk() || !player.HasFreeHands()) return false;
  world::PlayerController& body = *player.Hud().World().Player;
  const world::Joystick& stick = body.Controls.Joystick;
  if (stick.Shown < 1 || stick.Held() || !stick.Placed) return false;
  // The centre's height is counted from the other edge of a screen 720 high, so 600 there is 120
  // for a finger.
  const engine::Vec2 middle{stick.Placed->Center().x, 720 - stick.Placed->Center().y};
  const float angle = player.Dice.Float(0, 360);
  // Zero degrees points up the screen and 90 to the right: sine and cosine give (0, 1) and (1, 0),
  // and the thumb is then pulled 80 pixels that way.
  const engine::Vec2 way{std::sin(glm::radians(angle)), std::cos(glm::radians(angle))};
  if (!stick.Holds(middle) || player.Engine().Interface().IsClaimed(middle)) return false;
  constexpr double Pulls = 1.2, Settles = 1;
  engine::InputScript& script = player.Engine().Inputs().Script();
  const auto when = engine::ScriptMoment::Time(player.Engine().Time().Time());
  script.Press(when, Thumb, middle);
  script.Move(when.After(0.1), Thumb, middle + way * 80.0f);
  script.Release(when.After(Pulls), Thumb, middle);
  player.With = fmt::format("at {:.0f} degrees", angle);
  const double until = player.Sees.Now() + Pulls;
  player.Sees.ExpectInTurn(
      "He goes where the thumb pulls",
      {[&see = player.Sees, &body, angle, until] {
         // A Player for this check alone, with a Random of its own, so that checking draws nothing
         // from the dice that choose the deeds.
         engine::Random none(0);
         if (!Player(see.Client, none, see).MayWalk()) return Turn::Off;
         // The camera's yaw is read anew at each check, since the stick pulls relative to the
         // view. With a yaw of 30 and an angle of 90 he should face 120, and anything between 100
         // and 140 will do. HasOrder rules out a walk that something else has ordered.
         const float aside = engine::AngleBetween(body.Facing.Degrees, body.Camera.Yaw + angle);
         const bool goes = body.IsWalking() && !body.HasOrder() && std::fabs(aside) < 20;
         return goes && see.Now() < until ? Turn::Comes : Turn::Waits;
       },
       [&see = player.Sees, &body, until] {
         // The thumb leaves at until, and he is given 0.2 seconds to come to rest. If he walks by
         // an order then, it is no longer the stick that moves him, and that passes too.
         if (see.Now() < until + 0.2) return Turn::Waits;
         return !body.IsWalking() || body.HasOrder() ? Turn::Comes : Turn::Waits;
       }},
      Pulls + Settles);
  return true;
}

// Where a finger would touch free ground that he sees.
std::optional<engine::Vec2> FreeGround(Player& player, const engine::Camera& camera) {
  constexpr float Room = 110;  // pixels to whoever stands there
  const world::Surroundings& around = player.Hud().World();
  const engine::Vec3 here = around.Player->Position;
  // Chosen within 45 degrees of where the camera looks, so that most tries fall on land in view;
  // the tests at the end sort out the others.
  const float yaw = glm::radians(around.Player->Camera.Yaw + player.Dice.Float(-45, 45));
  engine::Vec3 point =
      here + engine::Vec3(std::sin(yaw), 0, std::cos(yaw)) * player.Dice.Float(60, 400);
  point.y = around.World->GroundHeightAt(point);
  const engine::Vec3 seen = camera.WorldToScreen(point);
  const engine::Vec2 finger{seen.x, seen.y};
  // Near somebody, a tap means him.
  constexpr float Beside = 60;
  const engine::Ray sight = camera.ScreenToRay(finger);
  // Near in either of two senses: less than 60 from the line of sight in the world, or within the
  // given pixels of the finger, at the feet or 20 above them. The cross product is the distance
  // from the line only because the direction has length 1: a place 300 along and 50 aside gives
  // 50.
  const auto isWithin = [&](engine::Vec3 place, float pixels) {
    const engine::Vec3 low = camera.WorldToScreen(place),
                       high = camera.WorldToScreen(place + engine::Vec3(0, 20, 0));
    return glm::length(glm::cross(place - sight.Origin, sight.Direction)) < Beside ||
           glm::distance({low.x, low.y}, finger) < pixels ||
           glm::distance({high.x, high.y}, finger) < pixels;
  };
  // Large bodies reach far.
  const std::uint32_t touched = player.Registry().Taps.PickEntityAtScreenPoint(finger, true);
  // Whoever the picker already finds under the finger must be four times as far off, 440 pixels
  // instead of 110.
  const auto stands = [&](const world::EntityRecord& one) {
    return isWithin(one.Position, one.UniqueId() == touched ? 4 * Room : Room);
  };
  // The ground height may be no number where there is no land, and a point behind the camera has
  // no place on the screen. He himself, the interface and the stick would each take the tap, so
  // they are ruled out as well.
  const bool free = !std::isnan(point.y) && seen.z > 0 &&
                    engine::Rect{20, 20, 1240, 680}.Contains(finger) &&
                    !isWithin(here, player.Registry().IsOwn(touched) ? 4 * Room : Room) &&
                    player.Anybody(stands) == 0 && !player.Engine().Interface().IsClaimed(finger) &&
                    !around.Player->Controls.Joystick.Holds(finger);
  return free ? std::optional(finger) : std::nullopt;
}

// The finger's place is where he goes.
bool WalkByTap(Player& player) {
  if (ClearsView(player)) return true;
  const engine::Camera* camera = engine::MainCamera();
  if (!camera || !player.HasScreen() || !player.MayWalk() || !player.HasFreeHands() ||
      player.Hud().World().Player->IsWalking())
    return false;
  std::optional<engine::Vec2> found;
  // Each try throws the dice for another point. After ten without free ground the deed is refused,
  // and nothing has been touched.
  for (int tries = 0; tries < 10 && !found; ++tries) found = FreeGround(player, *camera);
  if (!found) return false;
  const engine::Vec2 finger = *found;
  player.With = fmt::format("at {:.0f},{:.0f}", finger.x, finger.y);
  player.Tap(finger);
  // Kept by value: the camera may move on before the answer is checked, and the tap belongs to the
  // view of this moment.
  const engine::Ray sight = camera->ScreenToRay(finger);
  const auto goes = [&registry = player.Registry(), sight](const net::Walk& walk) {
    constexpr float Near = 12;  // servers are told whole numbers, and no heights
    const auto to = walk.Destination ? registry.RegionToWorld(*walk.Destination) : std::nullopt;
    if (!to) return false;
    const engine::Vec2 way{to->x - sight.Origin.x, to->z - sight.Origin.z};
    const engine::Vec2 ahead = glm::normalize(engine::Vec2(sight.Direction.x, sight.Direction.z));
    // Accepts a destination in front of the eye and less than 12 beside the line of sight, seen
    // from above. Looking along (0, 1), a way of (5, 200) fits, and one of (15, 200) is too far
    // aside.
    return glm::dot(way, ahead) > 0 && std::fabs(way.x * ahead.y - way.y * ahead.x) < Near;
  };
  const bool stays = player.Get<options::OptionsStore>().Current().NoTapWalk;
  const auto walks = player.Sees.Asked<net::Walk>(goes);
  const auto rides =
      player.Sees.Asked<net::RideWalk>([goes](const auto& ask) { return goes(ask.Way); });
  // The land may have moved below the finger.
  struct Hit {
    bool Somebody = false;
    engine::Subscription Heard;
  };
  // Shared with the check, so the subscription lasts just as long as somebody still asks about the
  // tap.
  const auto hit = std::make_shared<Hit>();
  // The handler gets the bare pointer. A shared one, held by the subscription inside Hit, would
  // keep Hit alive for ever.
  hit->Heard = player.Registry().Taps.EntityTapped.Subscribe(
      [hit = hit.get()](std::uint32_t, engine::Vec2) { hit->Somebody = true; });
  player.Sees.Expect("He goes where he has tapped", [&see = player.Sees, hit, walks, rides, stays,
                                                     until = player.Sees.Now() + 0.5] {
    // A tap that met somebody is no walk, and ends the check just as a walk or a ride does. With
    // NoTapWalk set, the check instead watches for half a second that no walk is asked for.
    if (!stays) return hit->Somebody || walks() || rides();
    if (walks()) see.Fail("He walks by a tap, and has said that he won't");
    return see.Now() > until;
  });
  return true;
}

// On the whole map: a place, and then "Go".
bool GoByTheMap(Player& player) {
  hud::GameHud& hud = player.Hud();
  if (!hud.WorldMap || !player.HasScreen() || !player.HasFreeHands() ||
      hud.World().World->IsDungeon() || hud.World().Player->Dead)
    return false;
  // Opening the map is a deed in itself; the tap is left to a later turn that finds it open.
  if (!hud.WorldMap->IsOpen()) {
    hud.WorldMap->ShowPlace(Here(player));
    return true;
  }
  const engine::Vec2 point =
      Here(player) + engine::Vec2(player.Dice.Float(-60, 60), player.Dice.Float(-30, 30));
  const engine::Vec2 finger = hud.WorldMap->PlaceOnScreen(point);
  if (!engine::Rect{20, 120, 1000, 480}.Contains(finger)) return false;
  player.With = fmt::format("to {:.0f},{:.0f}", point.x, point.y);
  player.Tap(finger);
  const double since = player.Sees.Now();
  player.Sees.ExpectInTurn(
      "The map leads him where he has tapped",
      {[&see = player.Sees, since] {
         // The map gets 0.3 seconds to take the tap before "go" is pressed. If that control cannot
         // be tapped, the whole expectation is called off.
         if (see.Now() < since + 0.3) return Turn::Waits;
         engine::Random none(0);
         return Player(see.Client, none, see).TapControl("WorldMap", "go") ? Turn::Comes
                                                                           : Turn::Off;
       },
       [&walker = player.Get<automation::MapWalker>(), point, &hud, &see = player.Sees] {
         constexpr float Label = 40;  // whoever's name lies under the finger is meant
         if (walker.IsWalking() && glm::distance(walker.Destination(), point) < Label)
           return Turn::Comes;
         engine::Random none(0);
         Player now(see.Client, none, see);
         // He may have arrived before this check ran, or been refused; neither leaves a walker
         // under way to look at.
         return glm::distance(Here(now), point) < Label || HasReadThereIsNoWay(hud) ? Turn::Comes
                                                                                    : Turn::Waits;
       }});
  return true;
}

// Where somebody has a keyboard: ahead, or on the spot to one side.
bool SteerByKeys(Player& player) {
  using engine::Key, engine::InputEventKind;
  // Up stands here twice, so half of the presses go ahead and a quarter turn to each side.
  constexpr int Keys[] = {Key::Up, Key::Up, Key::Left, Key::Right};
  engine::InputScript& script = player.Engine().Inputs().Script();
  // Each press is timed from this same moment, not from the one before, so keys may be held
  // together. Each gets its own release, 0.1 to 3 seconds after it goes down.
  const auto now = engine::ScriptMoment::Time(player.Engine().Time().Time());
  for (int presses = player.Dice.Integer(1, 3); presses > 0; --presses) {
    const int key = *player.Any(Keys);
    const auto down = now.After(player.Dice.Float(0, 2));
    script.Add(down, {.Kind = InputEventKind::KeyDown, .Code = key});
    script.Add(down.After(player.Dice.Float(0.1f, 3)),
               {.Kind = InputEventKind::KeyUp, .Code = key});
  }
  return true;
}

// Around himself, nearer or farther, with one finger or two.
bool LookAround(Player& player) {
  engine::InputScript& script = player.Engine().Inputs().Script();
  // Both drags start in the same frame, so that two fingers are down together.
  const auto when = engine::ScriptMoment::Frame(player.Engine().Time().Frame() + 1);
  const auto any = [&player] {
    return engine::Vec2(player.Dice.Float(500, 1000), player.Dice.Float(200, 600));
  };
  script.Drag(when, 1, any(), any(), 8);
  if (player.OneIn(2)) script.Drag(when, 2, any(), any(), 8);
  return true;
}

// Where creatures live.
bool WalkToHunt(Player& player) {
  const auto areas = player.Get<gamedata::GameDataContext>().Data().QuestWalks->Areas();
  const gamedata::HuntingArea* area = player.Any(areas);
  // Areas that belong to a dungeon are passed over.
  if (!area || area->Dungeon != 0) return false;
  player.With = area->Monster;
  return player.Get<automation::MapWalker>().WalkTo(
             {.To = {area->X, area->Y}, .Label = {}, .Arrived = {}}) &&
         SeeHimGetThere(player);
}

// He thinks better of it on the way, and reads a scroll that takes him to town.
bool GoHomeInstead(Player& player) {
  constexpr std::uint32_t ReturnScroll = 61451;
  // Only while the walker leads him is there a way to break off.
  if (!player.Hud().Chat || !player.Get<automation::MapWalker>().IsWalking()) return false;
  player.UseThing(ReturnScroll);
  return true;
}

// On the map, to his mates or his guild.
bool ShowPlace(Player& player) {
  auto& map = player.Hud().WorldMap;
  if (!map) return false;
  const engine::Vec2 at = Here(player) + engine::Vec2(player.Dice.Float(-50, 50), 20);
  // His mates come first; the guild is tried only when the party may not be pinged or its wait is
  // not over. If neither is possible, nothing is sent.
  const bool party = map->MayPingParty() && map->PingWait(true) <= 0;
  if (!party && !(map->MayPingGuild() && map->PingWait(false) <= 0)) return false;
  const auto there = [at](const net::PingedPlace& ask) {
    return glm::distance({ask.X, ask.Y}, at) < 1;
  };
  // The expectation is set before the ping, so that an ask sent at once is not missed. It allows a
  // distance of up to 1, which lets rounded coordinates pass.
  if (party)
    player.Sees.ExpectAsk<net::PingParty>("He points at a place for his mates", there);
  else
    player.Sees.ExpectAsk<net::PingGuild>("He points at a place for his guild", there);
  party ? map->PingParty(at) : map->PingGuild(at);
  return true;
}

constexpr Deed Rows[] = {{"steer", 24, Steer},
                         {"steer there", 16, SteerThere},
                         {"walk by a tap", 40, WalkByTap},
                         {"go by the map", 10, GoByTheMap},
                         {"steer by keys", 4, SteerByKeys},
                         {"look around", 4, LookAround},
                         {"walk far", 2, WalkFar},
                         {"go home instead", 12, GoHomeInstead},
                         {"show a place", 6, ShowPlace},
                         {"walk to somebody", 4, WalkToSomebody},
                         {"walk to a hunt", 4, WalkToHunt}};

}  // namespace

// The span points into Rows, which has static storage, so callers may keep it.
std::span<const Deed> WalkDeeds() {
  return Rows;
}

}  // namespace dice
