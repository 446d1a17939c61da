/*
 * Lists the parts of the interface that the smoke check opens, with the small functions that bring
 * about what some of them need: a target, a line of chat, a number over a head. Such a function
 * changes the stage and hands back a TakeBack that undoes the change, or does nothing where
 * nothing is undone. If it can't do its work it throws SmokeCheckFailure, and the run marks the
 * part as skipped. Several look for somebody on the screen, so SpawnSmokeRivals has to come first.
 */
#include "devtools/smoke/smoke_parts.h"

#include <array>
#include <fmt/format.h>
#include <limits>
#include <map>
#include <memory>
#include <vector>

#include "combat/actions/action_playback.h"
#include "devtools/staging/entity_staging.h"
#include "devtools/staging/exchange_staging.h"
#include "devtools/staging/quest_staging.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/object.h"
#include "engine/graphics/camera.h"
#include "features/chat/chat.h"
#include "features/heads/plates.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/overlay/overhead_chat_lines.h"
#include "hud/panels/messages/notices_panel.h"
#include "hud/windows/chat/chat_kinds.h"
#include "net/records/entities.h"
#include "net/records/own_character.h"
#include "options/option_values.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"

namespace devtools {

using engine::Vec2;
using engine::Vec3;
using net::EntityKind;

namespace {

// Nearest to the own character, of those that the camera shows.
std::uint32_t NearestEntityOnScreen(const Stage& stage, EntityKind kind) {
  const engine::Camera* camera = engine::MainCamera();
  std::uint32_t nearest = 0;
  float least = std::numeric_limits<float>::max();
  stage.Entities().Entities.Each([&](const world::EntityRecord& one) {
    if (one.Kind() != kind || !camera) return;
    const Vec3 point = camera->WorldToScreen(one.Position);
    const Vec2 size = camera->TargetSize();
    // A point behind the camera can still fall within the width and height of the picture, so its
    // depth has to be above zero too.
    const bool shown =
        point.z > 0 && point.x >= 0 && point.y >= 0 && point.x <= size.x && point.y <= size.y;
    // The distance runs from the player and not from the camera. On a tie the first one found
    // stays, as an equal distance is turned away.
    const float distance = glm::distance(one.Position, stage.Player().Position);
    if (!shown || distance >= least) return;
    least = distance;
    nearest = one.UniqueId();
  });
  // An id of 0 stands for nobody here. The text thrown differs from NotBuilt, so a part skipped
  // for this reason leaves the whole report unsound.
  if (nearest == 0)
    throw SmokeCheckFailure(fmt::format("no {} on the screen (-fakespawn)", net::NameOf(kind)));
  return nearest;
}

TakeBack Nothing() {
  return [] {};
}
// Changes nothing, yet its presence matters: a HUD element with neither a function nor a launch
// line counts as not built, and SmokeRun would skip it without looking at the draw log.
TakeBack Always(Stage&) {
  return Nothing();
}

TakeBack ShowTarget(Stage& stage) {
  const std::uint32_t before = stage.Entities().Selected;
  stage.Entities().Targets.SelectEntity(NearestEntityOnScreen(stage, EntityKind::Monster));
  return [&stage, before] { stage.Entities().Targets.SelectEntity(before); };
}

// A braced list is worked through from left to right, so a missing monster throws before the
// option is touched and nothing is left to put back.
TakeBack ShowHealthOfMonsters(Stage& stage) {
  return AllOf({ShowTarget(stage), PutOption(stage, &options::OptionValues::MonsterBars, true)});
}

// Ten seconds outlast the five that an element waits by default, so the number still stands when
// the picture is taken. Starting again with zero seconds is how the countdown is taken back.
TakeBack CountOver(Stage& stage, std::uint32_t id) {
  constexpr int Seconds = 10;
  stage.Entities().Countdowns.Start(id, Seconds);
  return [&stage, id] { stage.Entities().Countdowns.Start(id, 0); };
}
TakeBack CountOverOwnHead(Stage& stage) {
  return CountOver(stage, stage.Entities().OwnUniqueId);
}
TakeBack CountOverPlayer(Stage& stage) {
  return CountOver(stage, NearestEntityOnScreen(stage, EntityKind::Character));
}

TakeBack ShowDrop(Stage& stage) {
  constexpr std::uint32_t Sword = 71;
  return AllOf({StageEntity(stage, EntityKind::Item, Sword, {12, 4}),
                Put(stage.Get<features::Plates>().ShowsAllDrops, true)});
}

TakeBack ShowQuestMark(Stage& stage) {
  constexpr std::uint8_t Shows = 2, Begins = 1;
  return StageQuestSigns(stage, {{.EntityId = NearestEntityOnScreen(stage, EntityKind::Npc),
                                  .Flags = Shows,
                                  .Kind = Begins}});
}

TakeBack ShowExchange(Stage& stage) {
  return StageExchange(stage);
}

TakeBack ShowChat(Stage& stage) {
  stage.Get<features::Chat>().OnChatLine(net::ChatKind::All, "Smoke", "smoke check line", false);
  return Nothing();
}

TakeBack ShowSystemLine(Stage& stage) {
  stage.Hud().AddSystemLogLine("Smoke check: a system line", 0);
  return Nothing();
}

TakeBack ShowNotice(Stage& stage) {
  stage.Hud().Notices->Add("[Notice] smoke check", hud::NoticesPanel::Notice);
  return Nothing();
}

// An overlay that can't be found counts as not built, which the report forgives, unlike a missing
// player. Saying an empty text for the same id takes the line back.
TakeBack Say(const Stage& stage, std::uint32_t id) {
  auto* lines = stage.Hud().Owner().Find<hud::OverheadChatLines>();
  if (!lines) throw SmokeCheckFailure(std::string(NotBuilt));
  lines->Say(id, "smoke check", hud::ColorOf(net::ChatKind::All));
  return [lines, id] { lines->Say(id, "", {}); };
}
TakeBack SayOverOwnHead(Stage& stage) {
  return Say(stage, stage.Entities().OwnUniqueId);
}
TakeBack SayOverPlayer(Stage& stage) {
  return Say(stage, NearestEntityOnScreen(stage, EntityKind::Character));
}

// One number after another, as each rises out of sight.
TakeBack ShowDamage(Stage& stage) {
  const std::uint32_t own = stage.Entities().OwnUniqueId;
  auto& numbers = stage.Entities().FindService<combat::ActionPlayback>()->Show.Numbers;
  const auto shows = std::make_shared<bool>(true);
  // Start gets the lambda and not a routine made from it: the captures live in the lambda, which
  // has to last as long as the coroutine reads them.
  stage.Player().Start([&stage, &numbers, own, shows]() -> engine::Routine {
    while (*shows) {
      numbers.Add({.UniqueId = own,
                   .Kind = combat::NumberKind::Plain,
                   .Digits = "1234",
                   .Ink = world::FloatingTextColor(false, true),
                   .Start = stage.App().OwnEngine().Time().Time(),
                   .Height = stage.Player().PlateHeight});
      co_await engine::Seconds(combat::FloatingText::Lasts);
    }
  });
  // The routine may be asleep at this moment. The flag keeps it from adding another number when it
  // wakes, and Forget removes the one that is still rising.
  return [&numbers, own, shows] {
    *shows = false;
    numbers.Forget(own);
  };
}

// All that he wears is broken.
TakeBack ShowWear(Stage& stage) {
  constexpr int LastWorn = 7;
  std::map<int, std::uint32_t> worn;  // by slot, as it was
  // Zeroes the durability and keeps the old value in one step: an item in slot 3 with 60 left
  // gives worn[3] = 60 and then stands at 0.
  stage.Change([&worn](net::OwnCharacterState& own) {
    for (net::InventoryItem& item : own.Inventory)
      if (item.Slot <= LastWorn) worn[item.Slot] = std::exchange(item.Durability, 0);
  });
  if (worn.empty()) throw SmokeCheckFailure("nothing worn (-fakeinv)");
  return [&stage, worn] {
    // Items are looked up by slot again, since the inventory may have changed meanwhile. One that
    // still stands at 0 gets its old value back; one set to 58 since then keeps its 58.
    stage.Change([&worn](net::OwnCharacterState& own) {
      for (net::InventoryItem& item : own.Inventory)
        if (const auto before = worn.find(item.Slot); before != worn.end() && item.Durability == 0)
          item.Durability = before->second;
    });
  };
}

TakeBack ShowScene(Stage& stage) {
  return StageScene(stage, stage.Launched().ValueOf("-smokeqscript").value_or("qno_ch_hwan_1_5"));
}

using Lines = decltype(Stop::Lines);
// An empty drawn name means that the draw log uses the key itself, so hud.Buffs can pass "" to
// reach the wait of 8 seconds behind it. Window stays empty, which marks an element of the HUD.
constexpr SmokePart Element(Stop shows, std::string_view drawn = {}, double waits = 5,
                            double settles = 0) {
  return {shows, drawn.empty() ? shows.Name : drawn, {}, waits, settles};
}
// It opens, behind what else it needs.
constexpr SmokePart Window(std::string_view key, Lines lines = {},
                           TakeBack (*show)(Stage&) = nullptr) {
  // The key has to begin with these four characters, as nothing checks it here: "win.Store" gives
  // the window name "Store", while the draw log is asked for the whole key.
  constexpr std::string_view Kind = "win.";
  return {{key, lines, show}, key, key.substr(Kind.size())};
}
// Without the realm it would be empty.
constexpr SmokePart Alone(SmokePart part) {
  part.IsAlone = true;
  return part;
}

constexpr auto Parts = std::to_array<SmokePart>({
    Element({"hud.PlayerInfo", {}, Always}, "hud.PlayerFrame"),
    Element({"hud.ExpBar", {"-fakeexp"}}, "hud.Underbar"),
    Element({"hud.Minimap", {}, Always}),
    Element({"hud.QuickSlots", {}, Always}),
    Element({"hud.MenuButtons", {}, Always}),
    Element({"hud.OwnNamePlate", {}, Always}),
    Element({"hud.OwnHeadBar", {}, Always}),
    Element({"hud.NamePlates", {}, Always}),
    Element({"hud.Target", {}, ShowTarget}, "hud.TargetFrame"),
    Element({"hud.HeadHpBars", {}, ShowHealthOfMonsters}),
    Element({"hud.Buffs", {"-fakebuffs 3"}}, "", 8),
    Element({"hud.GuideRow", {"-fakeguides"}}, "hud.SideNotices"),
    Element({"win.Chat", {}, ShowChat}, "hud.Chat"),
    Element({"hud.SystemBox", {}, ShowSystemLine}, "hud.SystemLog"),
    Element({"hud.Notices", {}, ShowNotice}),
    Element({"hud.OverheadChat", {}, SayOverOwnHead}),
    Element({"hud.OverheadChat.Player", {}, SayOverPlayer}, "hud.OverheadChat"),
    Element({"hud.DamageNumbers", {}, ShowDamage}),
    Element({"hud.HeadCountdown", {}, CountOverOwnHead}),
    Element({"hud.HeadCountdown.Player", {}, CountOverPlayer}, "hud.HeadCountdown"),
    Element({"hud.ArenaScore"}),
    Element({"hud.ArenaRanks"}),
    Element({"hud.EventTimer"}),
    Element({"hud.ArenaResult"}),
    Element({"hud.CastingBar", {"-fakecast"}}, "hud.Casting"),
    Element({"hud.QuestGatherBar"}, "hud.QuestGather"),
    Element({"hud.ServerEvent"}),
    Element({"hud.QuestTracker", {"-fakequest track"}}),
    Element({"world.QuestMarks", {}, ShowQuestMark}),
    Element({"hud.DropLabels", {}, ShowDrop}),
    Element({"hud.EquipState", {}, ShowWear}, "hud.WornWarning"),
    Window("win.Action"),
    Window("win.Inventory"),
    Window("win.Character"),
    Window("win.Skills"),
    Window("win.Store"),
    Window("win.Storage"),
    Window("win.Alchemy"),
    Window("win.AutoAlchemy"),
    Window("win.Npc"),
    Window("win.Quest", {"-fakequest track"}),
    Window("win.Party", {"-fakeparty"}),
    Alone(Window("win.PartyQuick", {"-fakeparty"})),
    Window("win.PlayerMenu"),
    Window("win.System"),
    Window("win.Options"),
    Window("win.Mall"),
    Window("win.Collection"),
    Window("win.Ranking"),
    Window("win.ItemChest"),
    Window("win.UniqueHistory"),
    Window("win.ChangeLog"),
    Window("win.Schedules", {}, StageSchedule),
    Window("win.Attendance"),
    Window("win.Achievements"),
    Window("win.TitlesManager"),
    Window("win.Academy", {"-fakeacademy"}),
    Window("win.Guardian", {"-fakeacademy list"}),
    Window("win.TeamGames"),
    Window("win.FortressTax"),
    Window("win.FortressBusiness"),
    Window("win.FortressWarApply"),
    Window("win.FortressMakeItem"),
    Window("win.FortressMap"),
    Window("win.FortressGuildIntro"),
    Window("win.SkinChange"),
    Window("win.Reputation"),
    Window("win.PartySummon"),
    Window("win.OpenMarket"),
    Window("win.FortressGpHistory"),
    Window("win.GameGuide"),
    Window("win.QuestInfo", {"-fakequestinfo 10"}),
    Window("win.GrantMagic"),
    Window("win.Composite"),
    Window("win.CheckConfirm"),
    Window("win.ReverseExtra"),
    Window("win.SpDaily"),
    {{"win.WholeChat"}, "win.ChatDrawers", "ChatDrawers"},
    Window("win.PartyMatch", {"-fakematch"}),
    Window("win.StallNet"),
    Window("win.Deal"),
    Window("win.TradeInfo"),
    Window("win.Picker", {"-fakepicker"}),
    Window("win.WorldMap"),
    Alone(Window("win.Exchange", {}, ShowExchange)),
    Window("win.Stall"),
    Window("win.Community", {"-fakefriends"}),
    Window("win.AutoPotion"),
    Window("win.FreePvp"),
    Window("win.JobAlias"),
    Window("win.Guild", {"-fakeguild"}),
    Window("win.GuildLevelUp", {"-fakeguildlevel"}),
    Window("win.Menu"),
    Window("win.Practice", {"-fakepractice"}),
    Window("win.Removal", {"-fakewithdraw box"}),
    Window("win.Resurrect"),
    Window("win.BatteryAsk"),
    Window("win.MagicPop"),
    Window("win.NumberBox", {"-fakekeypad"}),
    Window("win.PetFilter", {"-fakepets"}),
    Window("win.Pet", {"-fakepets"}),
    Window("win.Ombrelis"),
    Window("win.MacroOptions"),
    Window("win.UniqueDamage"),
    Window("win.JobRanks"),
    Window("win.PreviousJob"),
    Window("win.Tooltip"),
    Element({"win.BuffTip", {"-fakebufftip"}}, "win.Tooltip", 8),
    Window("win.Revive"),
    Element({"hud.QuestSceneBars", {}, ShowScene}, "", 15, 3),
    Element({"hud.Pets", {"-fakepets"}}, "hud.CosBar"),
    Element({"hud.PetFrame", {"-fakepets"}}),
});
// The array takes its size from the rows, so adding or dropping one stops the build until this
// number follows.
static_assert(Parts.size() == 112);

}  // namespace

std::span<const SmokePart> SmokeParts() {
  return Parts;
}

// With the camera looking along z and its right along x, the monster gets the offset (-12, 30),
// the player (12, 30) and the NPC (-26.4, 30). Outside the world or without a camera nobody is
// placed.
TakeBack SpawnSmokeRivals(Stage& stage) {
  constexpr float Ahead = 30, Aside = 12;
  constexpr std::uint32_t Player = 1911, Npc = 2000;
  const engine::Camera* camera = engine::MainCamera();
  if (!stage.InWorld() || !camera) return Nothing();
  const Vec3 forward = camera->Owner().Forward(), right = camera->Owner().Right();
  // Height is dropped before normalizing, so a camera that looks down at a slant still puts them
  // the full 30 units ahead.
  const Vec2 ahead = glm::normalize(Vec2(forward.x, forward.z)) * Ahead;
  const Vec2 aside = Vec2(right.x, right.z) * Aside;
  std::vector<TakeBack> rivals;
  if (const auto* monster = stage.Data().ObjectByCodeName("MOB_CH_MANGNYANG"))
    rivals.push_back(StageEntity(stage, EntityKind::Monster, monster->Id, ahead - aside));
  rivals.push_back(StageEntity(stage, EntityKind::Character, Player, ahead + aside, "SmokeRival"));
  rivals.push_back(StageEntity(stage, EntityKind::Npc, Npc, ahead - aside * 2.2f));
  return AllOf(std::move(rivals));
}

}  // namespace devtools
