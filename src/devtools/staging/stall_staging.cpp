/*
 * Stages stalls in a realm without a server, with a made-up keeper as the other side. Two scenes
 * start routines once the spawns are placed; these wait, check that the session is alone and in
 * the world, and then act through typed orders, direct access to the realm and the player's stall
 * feature. Taking a scene back also closes the own stall if it is open.
 */
#include "devtools/staging/stall_staging.h"

#include <fmt/format.h>
#include <string>

#include "engine/core/object.h"
#include "engine/core/routine.h"
#include "engine/graphics/renderer.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "features/players/player_stall.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "hud/game_hud.h"
#include "hud/windows/inventory/inventory_window.h"
#include "net/records/bag_rules.h"
#include "realm/groups/stalls.h"
#include "realm/realm.h"
#include "rules/things.h"
#include "world/body/body_model.h"
#include "world/entities/directions.h"
#include "world/player/player_controller.h"

namespace devtools {
namespace {

constexpr const char* Keeper = "Isolde";
constexpr double Moment = 1.5;
constexpr std::uint32_t Awning = 3847;

// Looks for the keeper first and orders her only if she is not there, so a second scene uses the
// same person. The second look fetches the id after the order; it stays 0 if she still cannot be
// found.
std::uint32_t BringKeeper(const Stage& stage) {
  std::uint32_t id = 0;
  const auto find = [&id](realm::Realm& realm, realm::Client&) {
    if (const realm::PracticeCharacter* one = realm.Characters.Find(Keeper))
      id = one->State.UniqueId;
  };
  stage.Ask(find);
  if (id == 0) stage.Order(fmt::format("!person {} 33 yes", Keeper));
  stage.Ask(find);
  return id;
}

// The argument is a prefix for orders, not a name: "!" makes "!stall Cheap potions" for the own
// character, while "!as Isolde " makes "!as Isolde stall Cheap potions". The stall has to be
// opened before goods are offered in it.
void SetOut(const Stage& stage, const std::string& keeper) {
  constexpr const char* Goods[] = {"offer 61401 40 180", "offer 80 1 2500000 4"};
  stage.Order(keeper + "stall Cheap potions");
  for (const char* goods : Goods) stage.Order(keeper + goods);
}

// What stands in the world is seen; the stall stays open.
void HideWindows(const Stage& stage) {
  stage.Hud().Inventory->Open = stage.Hud().Stall->Open = false;
}

bool IsOpen(const Stage& stage) {
  return stage.Get<features::PlayerStall>().GetStallState().Open;
}

// The words are taken by value because the routine outlives the call that starts it. The scene
// name is lowered, so "Own" and "own" are the same.
engine::Routine Play(const Stage& stage, Words words) {
  const std::string scene = engine::ToLower(words.Value());
  co_await engine::Seconds(2);
  // Checked after the wait, since a server may have come or the world ended in those two seconds.
  if (!stage.Session().IsAlone() || !stage.InWorld()) co_return;
  auto& stall = stage.Get<features::PlayerStall>();
  if (scene == "input") {
    stall.StallOpen();
    co_return;
  }
  const std::uint32_t other = BringKeeper(stage);
  const std::string hers = fmt::format("!as {} ", Keeper);
  if (scene != "own") {
    SetOut(stage, hers);
    stage.Order(hers + "trade");
    // For "world" her stall stands there and is not entered; any word other than "input", "own"
    // and "world" ends in a visit with her id.
    if (scene != "world") stall.EnterStall(other);
    co_return;
  }
  // The character is turned before the stall is set out. Without a number for the yaw he keeps his
  // direction.
  if (const auto yaw = engine::ParseNumber(words.Text("-fakestallyaw")))
    stage.Player().Turned(world::Yaw{static_cast<float>(*yaw)});
  SetOut(stage, "!");
  // She is sent in last, as there is no stall to visit before.
  stage.Order(hers + "visit " + stage.Own().Name);
  if (!words.Has("-fakestallview")) co_return;
  // Gives the windows time to come up; hidden too early, they could open again afterwards.
  co_await engine::Seconds(Moment);
  HideWindows(stage);
  engine::LogGame(
      fmt::format("STALLVIEW windows hidden, stall open={}", engine::TruthText(IsOpen(stage))));
}

// She has such a stand as well, and uses it.
void StandAs(const Stage& stage, std::uint32_t look) {
  // The keeper must exist already, as the result of Find is dereferenced; BringKeeper has to come
  // first.
  stage.Ask([look](realm::Realm& realm, realm::Client&) {
    realm::PracticeCharacter& one = *realm.Characters.Find(Keeper);
    const gamedata::ObjectRow* row = realm.Tables.Items().Find(look);
    const auto slot = net::FirstFreeSlot(one.State);
    // With an unknown item or a full bag she opens no stall, and nothing is logged about it.
    if (!row || !slot) return;
    // The item goes into her bag before the look is chosen, so that she owns the stand she asks
    // for.
    one.State.Inventory.push_back(rules::NewItem(*row, *slot, 1));
    auto& stalls = realm.Use<realm::Stalls>();
    stalls.ChooseLooks(one, {look, look});
    stalls.Open(one, "Cheap potions");
  });
}

// Counts the object itself and everything below it, at most one renderer for each object: a parent
// with one and two children with one each make 3.
int CountRenderers(const engine::Object& object) {
  int count = object.Find<engine::Renderer>() ? 1 : 0;
  for (const engine::Object* child : object.Children()) count += CountRenderers(*child);
  return count;
}

std::string TryStand(const Stage& stage, const gamedata::ObjectRow* row) {
  // This text remains when there is no row, because LoadBody is not called then; otherwise
  // LoadBody has the string to report its own failure.
  std::string error = "no such thing";
  const auto body = row ? world::BodyModel::LoadBody(stage.Get<world::ModelStore>(),
                                                     fmt::format("res/{}", row->Model), error)
                        : nullptr;
  return body ? fmt::format("loads, {} renderers", CountRenderers(body->Root()))
              : "failed: " + error;
}

// Gives the item to the own character, lets the keeper use the same one, then asks to open a
// stall. The optional press switch goes on to answer the boxes that follow, with waits in between
// so that each has time to appear.
engine::Routine PlayAvatar(const Stage& stage, Words words) {
  const std::uint32_t look = words.ValueOr(Awning);
  co_await engine::Seconds(2);
  if (!stage.Session().IsAlone() || !stage.InWorld()) co_return;
  const gamedata::ObjectRow* row = stage.Data().ObjectById(look);
  // Null for an unknown id or a row that is no item; the log then says the look is no avatar.
  const gamedata::ItemDetails* item = row ? row->AsItem() : nullptr;
  stage.Order(fmt::format("!give {} 1", look));
  engine::LogGame(
      fmt::format("STALLAVATAR held {} {} avatar={} model {}", look, row ? row->CodeName : "?",
                  engine::TruthText(item && item->StallLook != 0), row ? row->Model : "?"));
  const std::uint32_t keeper = BringKeeper(stage);
  StandAs(stage, look);
  engine::LogGame(fmt::format("STALLAVATAR player {} stands as {}", keeper, look));
  co_await engine::Seconds(2);
  stage.Get<features::PlayerStall>().StallOpen();

  const auto press = words.ValueOf("-fakestallavatarpress");
  if (!press) co_return;
  co_await engine::Seconds(4);
  hud::QuestionBoxes& boxes = stage.Hud().Questions;
  // Read before the answer is given, since closing or confirming may change it. Only "no" closes
  // the box; any other word confirms.
  const bool asked = boxes.IsOpen();
  *press == "no" ? boxes.Close() : boxes.Confirm();
  engine::LogGame(fmt::format("STALLAVATAR press {}: {}", *press, engine::TruthText(asked)));
  co_await engine::Seconds(2);
  // Tells whether a box with an input field was open before the confirm, which is sent either way.
  const bool named = boxes.IsOpen() && !boxes.Shown().Fields.empty();
  boxes.Confirm();
  engine::LogGame(fmt::format("STALLAVATAR name box confirmed: {}", engine::TruthText(named)));
  if (!words.Has("-fakestallavatarview")) co_return;
  co_await engine::Seconds(Moment);
  HideWindows(stage);
  engine::LogGame("STALLAVATAR view: windows closed; the stand model " + TryStand(stage, row));
}

}  // namespace

void AddStallStaging(Stage& stage) {
  // These only refine the two scenes, which read them from their words.
  stage.Details(
      {"-fakestallyaw", "-fakestallview", "-fakestallavatarpress", "-fakestallavatarview"});
  // The bare order is sent only while the own stall is open, so taking back a scene that opened
  // none orders nothing.
  const TakeBack close = [&stage] {
    if (IsOpen(stage)) stage.Order("!stall");
  };
  stage.Scene("-fakestall", app::SwitchMoment::SpawnsPlaced, [&stage, close](const Words& words) {
    return AllOf({close, stage.Run(Play(stage, words))});
  });
  stage.Scene("-fakestallavatar", app::SwitchMoment::SpawnsPlaced,
              [&stage, close](const Words& words) {
                return AllOf({close, stage.Run(PlayAvatar(stage, words))});
              });
}

}  // namespace devtools
