/*
 * Hangs marks over figures through the registry's Attached list. Each kind of mark set up here has
 * a pair of functions: Wanted pushes the numbers of the marks that a figure should carry now, and
 * PutOn turns such a number into an effect over its head. The quest signs come from quests_, which
 * the session's messages replace as a whole; capes and head signs are read from the figure's spawn
 * record and the registry. QuestSignsOf and HeadSignOf choose between rival marks and touch no
 * shared state.
 */
#include "features/heads/head_marks.h"

#include <algorithm>
#include <fmt/format.h>
#include <set>
#include <string>

#include "engine/log/app_log.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "net/records/outward_changes.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "render/effects/over_head.h"
#include "rules/enmity.h"
#include "world/entities/entity_manager.h"
#include "world/entities/shown_names.h"
#include "world/entities/stall_stands.h"
#include "world/entities/worn_look.h"

namespace features {

using net::EntityKind;
using world::Attachments;
using world::Figure;

namespace {

// Above the head, in world units.
constexpr float CapeAbove = 10, HelperAbove = 13, WarAbove = 16, CapturedAbove = 5;

constexpr std::string_view QuestMonster = "system/system_questmonster_mark.efp";

// Kinds without a case, such as 1, get the plain start mark.
std::string_view QuestMarkEffectName(std::uint64_t kind) {
  switch (kind) {
    case 2:
      return "system/system_questmark_going.efp";
    case 3:
      return "system/system_questmark_end.efp";
    case 4:
      return "system/system_questmark_start_r.efp";
    default:
      return "system/system_questmark_start.efp";
  }
}

// Higher over larger bodies.
float QuestMarkAbove(const Figure& on) {
  // The height grows faster than the body: scale 1 gives 1.2 + 5 = 6.2, scale 2 gives 4.8 + 10 =
  // 14.8. The lower bound of 0.01 keeps a zero or negative scale from putting the mark at or below
  // the starting height.
  const float size = std::max(0.01f, on.Body->Root().Scale().y);
  return 1.2f * size * size + 5 * size;
}

// Each file that the game lacks is told once.
void LogMissing(std::string_view what, std::string_view file) {
  static std::set<std::string, std::less<>> told;
  // The second part of emplace's result tells whether the name was new, so many figures that want
  // the same file cause one line.
  if (told.emplace(file).second) engine::LogGame(fmt::format("{} missing: {}", what, file));
}

bool IsCapturedKind(const gamedata::ObjectRow* row) {
  return row && row->TypeId1 == 1 && row->TypeId2 == 2 && row->TypeId3 == 3 && row->TypeId4 == 6;
}

}  // namespace

// Sorts by Key and lets try_emplace keep the first mark of each entity. With key 5 kind 2 and key
// 3 kind 4 on one NPC, kind 4 is kept. Marks with equal keys stay in the order of the list, so the
// earlier one wins.
std::unordered_map<std::uint32_t, std::uint8_t> QuestSignsOf(
    const std::vector<net::QuestMapMark>& marks) {
  std::vector<const net::QuestMapMark*> shown;
  for (const net::QuestMapMark& mark : marks)
    if (mark.Shows()) shown.push_back(&mark);
  std::ranges::stable_sort(shown, {}, [](const auto* mark) { return mark->Key; });
  std::unordered_map<std::uint32_t, std::uint8_t> signs;
  for (const net::QuestMapMark* mark : shown) signs.try_emplace(mark->EntityId, mark->Kind);
  return signs;
}

// The order of the tests is the ranking: captured, guild war, helper. StateFlag hides the last
// two, except during a fortress war.
HeadSign HeadSignOf(const HeadSignFacts& facts) {
  const auto has = [&](net::HeadMark::What kind) {
    return (facts.Flags & net::HeadMark::FlagOf(kind)) != 0;
  };
  using enum net::HeadMark::What;
  if (facts.CapturedKind || has(Captured)) return HeadSign::Captured;
  if (facts.StateFlag && !facts.FortressWar) return HeadSign::None;
  // Concerns only the war worked out from the guild; the GuildWar flag shows the mark even over a
  // job suit. In a job suit without that flag, GuildAtWar comes to nothing and Helper is next.
  const bool atWar = facts.GuildAtWar && !facts.JobSuit && !facts.FortressWar;
  if (has(GuildWar) || atWar) return HeadSign::GuildWar;
  return has(Helper) ? HeadSign::Helper : HeadSign::None;
}

void HeadMarks::OnSession(net::GameSession& session) {
  heard_.clear();
  // The map is replaced rather than merged, so signs that the new list lacks vanish.
  heard_.push_back(session.On<net::QuestMarksReceived>(
      [this](const net::QuestMarksReceived& told) { quests_ = QuestSignsOf(told.Marks); }));
  heard_.push_back(session.On<net::OwnCharacterReceived>(
      [this](const net::OwnCharacterReceived& own) { quests_ = QuestSignsOf(own.QuestMarks); }));
}

void HeadMarks::OnRegistry(world::EntityManager& registry) {
  AddQuestSigns(registry);
  AddCapes(registry);
  AddHeadSigns(registry);
  registry.Attached.Add(world::StallStands(models_));
}

void HeadMarks::AddQuestSigns(world::EntityManager& registry) {
  registry.Attached.Add(
      {.Wanted =
           [this](const Figure& of, Attachments::Numbers& carries) {
             if (quests_.empty() || of.Dead) return;
             // Before OnHud there is no hud to ask, and the marks are not held back.
             if (hud_ && hud_->SceneShows) return;  // they belong to the interface, which rests
             if (of.Kind() != EntityKind::Npc && of.Kind() != EntityKind::Monster) return;
             if (const auto sign = quests_.find(of.UniqueId()); sign != quests_.end())
               carries.push_back(sign->second);
           },
       .PutOn =
           [this](Figure& on, std::uint64_t kind) {
             const bool monster = on.Kind() == EntityKind::Monster;
             const std::string_view file = monster ? QuestMonster : QuestMarkEffectName(kind);
             auto shown = render::ShowOverHead(effects_, on, file, QuestMarkAbove(on));
             if (!shown) LogMissing(monster ? "Quest monster mark" : "Quest mark effect", file);
             return shown;
           }});
}

// At the fortress that is fought about they would only tell what everybody knows.
void HeadMarks::AddCapes(world::EntityManager& registry) {
  constexpr std::string_view Colors[] = {"red", "gray", "blue", "white", "yellow"};
  registry.Attached.Add(
      {.Wanted =
           [&registry](const Figure& of, Attachments::Numbers& carries) {
             // PutOn indexes Colors with cape - 1, so only 1 to 5 may pass here; cape 3 becomes
             // blue.
             if (of.Kind() == EntityKind::Character && rules::CapeIsValid(of.Spawn.Cape) &&
                 !registry.Side.OwnFortressSide().TakesPart)
               carries.push_back(of.Spawn.Cape);
           },
       .PutOn =
           [this, Colors](Figure& on, std::uint64_t cape) {
             return render::ShowOverHead(
                 effects_, on, fmt::format("system/freebattle_{}_keep.efp", Colors[cape - 1]),
                 CapeAbove);
           }});
}

void HeadMarks::AddHeadSigns(world::EntityManager& registry) {
  struct Look {
    std::string_view File;
    float Above;
  };
  // Wanted does not push None, so the default is reached for Helper alone.
  const auto lookOf = [](std::uint64_t sign) -> Look {
    switch (static_cast<HeadSign>(sign)) {
      case HeadSign::GuildWar:
        return {"map/guild/guild_war_mark.efp", WarAbove};
      case HeadSign::Captured:
        return {"system/system_capture_mark.efp", CapturedAbove};
      default:
        return {"system/system_helpermark.efp", HelperAbove};
    }
  };
  registry.Attached.Add(
      {.Wanted =
           [this, &registry](const Figure& of, Attachments::Numbers& carries) {
             const net::SpawnRecord& look = of.Spawn;
             // The facts are gathered anew at each call; without OwnState, GuildAtWar is false.
             const HeadSign sign = HeadSignOf(
                 {.Flags = look.HeadMark,
                  .GuildAtWar =
                      registry.OwnState && net::IsAtWarWith(*registry.OwnState, look.GuildId),
                  .JobSuit = world::WearsJobSuit(look),
                  .FortressWar = registry.Side.OwnFortressSide().TakesPart,
                  .StateFlag = (look.StateByte & 1) != 0,
                  .CapturedKind = look.Kind == EntityKind::Pet &&
                                  IsCapturedKind(world::FindObject(models_, look.RefId))});
             if (sign != HeadSign::None) carries.push_back(static_cast<std::uint64_t>(sign));
           },
       .PutOn =
           [this, lookOf](Figure& on, std::uint64_t sign) {
             const Look look = lookOf(sign);
             auto shown = render::ShowOverHead(effects_, on, look.File, look.Above);
             if (!shown) LogMissing("Head mark effect", look.File);
             return shown;
           }});
}

}  // namespace features
