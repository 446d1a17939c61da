/*
 * Decides when the player is called and how. Three sources lead to RaiseGameSettingsAlert: news of
 * a unique that appeared, actions that hit the own character, and a scan of the entities in view
 * that Tick runs. That method checks the option and picks a phone notice or a sound. The ticked
 * uniques are loaded when the playing character's name changes and stored at each change on the
 * options page. OnWorld must have handed over the surroundings before Tick scans or selects
 * anything.
 */
#include "features/alerts/game_alerts.h"

#include <algorithm>
#include <fmt/format.h>
#include <glm/geometric.hpp>
#include <map>
#include <utility>

#include "engine/core/clock.h"
#include "engine/log/app_log.h"
#include "engine/phone/phone_layer.h"
#include "engine/preferences/preferences.h"
#include "features/fights/action_watch.h"
#include "features/messages/unique_news.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "features/players/people_in_view.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "hud/game_hud.h"
#include "hud/windows/options/options_window.h"
#include "net/records/actions.h"
#include "net/records/messages.h"
#include "net/records/own_character.h"
#include "options/options_store.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"
#include "world/entities/monster_rarity.h"
#include "world/terrain/view_state.h"

namespace features {
namespace {

// One row ties a kind to its option, text and sound. The option is a pointer to member, so it is
// read from the current values at each use and a switch takes effect at once.
struct Alert {
  bool options::OptionValues::*Option;
  std::string_view TextKey, Sound;
};
// By their kinds.
constexpr Alert Alerts[] = {
    {&options::OptionValues::AlertUniqueInRange, "TVM_GS_UNIQUE_RANGE", "SND_UNIQUE_IN_RANGE"},
    {&options::OptionValues::AlertUnderAttack, "TVM_GS_ATTACKED", "SND_CHARACTER_UNDER_ATTACK"},
    {&options::OptionValues::AlertUniqueSpawned, "TVM_GS_UNIQUE_SPAWN", "SND_UNIQUE_SPAWNED"},
    {&options::OptionValues::AlertUnderAttackJob, "TVM_GS_ATTACKED_JOB",
     "SND_CHARACTER_UNDER_ATTACK_JOB"},
};

const Alert& AlertOf(GameAlerts::Kind kind) {
  // The kind's number is the row's index: AttackedOnJob is 3 and takes the fourth row. Kinds and
  // rows must be added, removed or reordered together.
  return Alerts[static_cast<std::size_t>(kind)];
}

bool IsUnique(const world::EntityRecord& one) {
  // A dead unique does not count, so it neither alerts nor gets selected while its body still lies
  // there.
  return one.Kind() == net::EntityKind::Monster && !one.Dead &&
         world::IsUniqueRarity(one.Spawn.Rarity);
}

}  // namespace

GameAlerts::GameAlerts(const Services& services) : services_(services) {
  // The handlers capture this and end with heard_, so the object must stay where it was built.
  heard_.push_back(services_.Uniques.Told.Subscribe(
      [this](const net::UniqueMonsterNotice& notice, const std::string&) {
        if (!notice.General && notice.Kind == net::UniqueMonsterNotice::News::Appeared)
          OnUniqueSpawnedAlert(notice.RefId);
      }));
  heard_.push_back(services_.Actions.Seen.Subscribe(
      [this](const net::ActionRecord& action) { CheckUnderAttackAlert(action); }));
}

void GameAlerts::OnHud(hud::GameHud& hud) {
  // The page's handlers call back into this object, which must therefore outlive the page or be
  // replaced there.
  if (!hud.Options) return;
  hud.Options->GamePage.Uniques = [this] { return KnownUniques(); };
  hud.Options->GamePage.SelectUnique = [this](const Unique& unique) { Select(unique); };
}

void GameAlerts::OnLeaveWorld() {
  // Without entities Tick stops after the question to the phone. Emptying seen_ lets a unique that
  // is in view on the next entry raise its alert anew.
  around_ = {};
  seen_.clear();
}

bool GameAlerts::IsOn(Kind kind) const {
  return services_.Options.Current().*AlertOf(kind).Option;
}

std::string GameAlerts::NameOf(std::uint32_t refId) const {
  // Empty for an unknown id as well as for a missing text. KnownUniques skips such a row, and an
  // alert leaves out its ": name" part.
  const gamedata::ObjectRow* row = services_.Data.Data().ObjectById(refId);
  return row ? std::string(services_.Data.LookUpTextOr(row->NameKey, "")) : std::string();
}

// ---- Whom he wants to hear of

UniqueAlertSelection& GameAlerts::Selection() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const std::string name = own ? own->Name : std::string();
  // Loading happens on the first use after the name changed, so no call at login is needed. Select
  // writes each change back at once, so replacing the former character's ticks here loses nothing.
  if (name != selection_.Character())
    selection_.Load(name, services_.Stored.Text(UniqueAlertSelection::KeyFor(name)));
  return selection_;
}

// Those whose coming is announced, by their names: one that has several bodies is one to the
// player.
std::vector<GameAlerts::Unique> GameAlerts::KnownUniques() {
  const gamedata::ReferenceData& data = services_.Data.Data();
  const UniqueAlertSelection& selection = Selection();
  std::map<std::string, Unique> byName;
  for (const gamedata::ObjectRow& row : data.Objects->All()) {
    // An object is listed if it is a creature and has its own announcement text. The cheap test
    // stands first, so the key is not put together for all the other objects.
    if (!row.AsCreature() || data.Text(fmt::format("UIIT_MSG_APPEAR_{}", row.CodeName)).empty())
      continue;
    const std::string name = NameOf(row.Id);
    if (name.empty()) continue;
    Unique& unique = byName[name];
    unique.RefIds.push_back(row.Id);
    // One ticked body ticks the whole entry: if 1954 and 1982 share a name and just 1982 is
    // stored, the player sees a single ticked line with both ids.
    unique.Ticked = unique.Ticked || selection.IsTicked(row.Id);
  }
  std::vector<Unique> known;
  for (auto& [name, unique] : byName) {
    unique.Name = name;
    known.push_back(std::move(unique));
  }
  return known;
}

void GameAlerts::Select(const Unique& unique) {
  UniqueAlertSelection& selection = Selection();
  // With nobody playing there is no key to store under, so the tick is dropped.
  if (selection.Character().empty()) return;
  // All bodies get the same state; otherwise one left ticked would tick the entry again in
  // KnownUniques.
  for (const std::uint32_t id : unique.RefIds) selection.SetTicked(id, unique.Ticked);
  services_.Stored.SetText(UniqueAlertSelection::KeyFor(selection.Character()),
                           selection.TickedText());
  services_.Stored.Save();
}

// ---- What happens

void GameAlerts::Tick(double now) {
  constexpr double ScansEvery = 0.25, KeepsEvery = 1;  // seconds
  // Comes before the test for a world, so an option switched on outside it is noticed too.
  AskForNotices();
  if (!around_.Entities) return;
  // After a scan at 10.0, ticks at 10.1 and 10.2 do nothing and the one at 10.25 scans again.
  if (now >= scanned_ + ScansEvery) {
    scanned_ = now;
    CheckUniquesInRange();
  }
  // kept_ stands still while the option is off, so switching it on acts at the next tick once a
  // second has passed since the last selection.
  if (now < kept_ + KeepsEvery || !services_.Options.Current().KeepUniqueSelected) return;
  kept_ = now;
  KeepUniqueSelected();
}

void GameAlerts::OnUniqueSpawnedAlert(std::uint32_t refId) {
  // The tick is this character's choice of monster; the general option is checked afterwards in
  // RaiseGameSettingsAlert.
  if (Selection().IsTicked(refId)) RaiseGameSettingsAlert(Kind::UniqueSpawned, NameOf(refId));
}

// Several at once are one alert. Whoever has been in view raises none when that is switched on.
void GameAlerts::CheckUniquesInRange() {
  std::set<std::uint32_t> inView;
  const world::EntityRecord* newcomer = nullptr;
  around_.Entities->Entities.Each([&](const world::EntityRecord& one) {
    if (!IsUnique(one)) return;
    inView.insert(one.UniqueId());
    if (!newcomer && !seen_.contains(one.UniqueId())) newcomer = &one;
  });
  // The set is replaced, not added to: a unique that left the view or died is forgotten and calls
  // again when it comes back. This happens before the option is looked at, so seen_ stays current
  // while the alert is off.
  seen_ = std::move(inView);
  if (newcomer) RaiseGameSettingsAlert(Kind::UniqueInRange, NameOf(newcomer->Spawn.RefId));
}

// Whom he talks to he faces, too: another one would end that.
void GameAlerts::KeepUniqueSelected() const {
  world::EntityManager& registry = *around_.Entities;
  const world::Figure* own = registry.OwnFigure();
  if (!own || IsHunting() || services_.Talk.NpcId() != 0 || services_.Talk.IsPending()) return;
  const world::EntityRecord* nearest = nullptr;
  const auto away = [own](const world::EntityRecord& one) {
    return glm::distance(one.Position, own->Position);
  };
  registry.Entities.Each([&](const world::EntityRecord& one) {
    if (IsUnique(one) && (!nearest || away(one) < away(*nearest))) nearest = &one;
  });
  // Selecting only on a change keeps the same target from being selected anew each second.
  if (nearest && nearest->UniqueId() != registry.Selected)
    registry.Targets.SelectEntity(nearest->UniqueId());
}

// Told once, as it begins: the next time once nobody has struck him for a while.
void GameAlerts::CheckUnderAttackAlert(const net::ActionRecord& action) {
  constexpr double Peace = 10;  // seconds
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own ||
      std::ranges::find(action.Hits, own->UniqueId, &net::HitRecord::TargetId) == action.Hits.end())
    return;
  // The caster is an entity in view, while people are kept by player id. A caster without a player
  // record, such as a monster, raises nothing.
  const std::uint32_t by = services_.People.PlayerIdForEntity(action.CasterId);
  const net::SpawnRecord* attacker = services_.People.Find(by);
  if (!attacker) return;
  constexpr std::uint8_t NoSuit = 4;
  const bool onJob = attacker->JobSuit != NoSuit;
  const double now = services_.Time.RealTime();
  // Each blow restarts the wait, whether or not it alerts: blows at 100, 105, 112 and 123 alert at
  // 100 and at 123, 11 seconds after the last one. The two kinds of attacker have separate times,
  // so one does not silence the other. LongAgo lets the first blow through.
  if (now - std::exchange(struckAt_[onJob], now) >= Peace)
    RaiseGameSettingsAlert(onJob ? Kind::AttackedOnJob : Kind::Attacked,
                           services_.People.ShownNameOf(by));
}

// ---- What he is told

// As soon as he wants any, while he sees the question.
void GameAlerts::AskForNotices() {
  const bool wants = std::ranges::any_of(
      Alerts, [this](const Alert& alert) { return services_.Options.Current().*alert.Option; });
  // asked_ follows the options: the first alert switched on asks, a second one does not, and after
  // all were off the next one asks again.
  if (wants && !asked_) services_.Phone.AskNoticePermission();
  asked_ = wants;
}

void GameAlerts::RaiseGameSettingsAlert(Kind kind, const std::string& name) {
  if (!IsOn(kind)) return;
  const Alert& alert = AlertOf(kind);
  std::string message(services_.Data.LookUpText(alert.TextKey));
  if (!name.empty()) message += ": " + name;
  engine::AppendLogLine(
      fmt::format("Game Settings: alert {} {} ({})", static_cast<int>(kind), alert.Sound, message));
  // A notice replaces the sound while the app is away. In front, the alert's own sound is tried if
  // it can be heard at all; the alarm file stands in when it cannot or when playing fails.
  if (services_.View.Away)
    services_.Phone.ShowNotice(
        {.Title = "Tornvale Mobile",
         .Body = message,
         .Channel = std::string(services_.Data.LookUpText("UIIT_STT_TORNVALE_BG_ALERTS"))});
  else if (!services_.View.IsHeard() || !services_.Sounds.TryPlayUiSound(alert.Sound))
    services_.Sounds.PlayAlarm("ui/alarm_sound.wav");
}

}  // namespace features
