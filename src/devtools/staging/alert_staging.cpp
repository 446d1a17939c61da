/*
 * Brings about the events that the player can be warned of, so that the warnings can be watched.
 * The staging functions first switch on the setting concerned, through ChangeExtras or PutOption,
 * and then give the practice orders that cause the event; the other way round it could happen
 * while the warning is still off. Events that need time run as routines through stage.Run. What is
 * handed back joins the undoing of the settings with the end of the hunt or of the routine, where
 * there is one.
 */
#include "devtools/staging/alert_staging.h"

#include <array>
#include <fmt/format.h>
#include <fmt/ranges.h>

#include "automation/hunt/auto_hunt.h"
#include "automation/hunt/hunt_settings.h"
#include "devtools/staging/extras_staging.h"
#include "engine/core/routine.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"
#include "hud/game_hud.h"
#include "hud/windows/options/options_window.h"
#include "net/records/bag_rules.h"
#include "options/option_values.h"
#include "world/player/player_controller.h"

namespace devtools {
namespace {

using automation::HuntSettings;
using automation::MacroExtras;

// Also gives the number of actions that StageAlerts writes, one for each word, so a new word here
// needs its line in Befall.
constexpr std::array<std::string_view, 6> Troubles{"unique",  "gm",  "attack",
                                                   "whisper", "bag", "hp"};

// The deed that stops the hunt, after which BefallInTurn has to start it again.
constexpr int EndsHunt = 3;

// Brand must already be there for "attack" and "whisper", which are ordered in his name. An
// unknown word does nothing.
void Befall(const Stage& stage, std::string_view word) {
  const std::string name = stage.Own().Name;
  if (word == "unique") stage.Order("!monster 1982 900 0");
  if (word == "gm") stage.Order("!person [GM]Orla 90");
  if (word == "attack") stage.Order("!as Brand fight " + name);
  if (word == "whisper") stage.Order("!as Brand whisper " + name + " Are you there?");
  // Nine tenths of what he has now: at 1000 he is hurt by 900 and keeps 100.
  if (word == "hp") stage.Order(fmt::format("!hurt {}", stage.Own().Hp * 9 / 10));
  // The free slots are counted once, before the first order, so the loop ends whether or not the
  // bag has filled up by then.
  if (word == "bag")
    for (int i = net::CountFreeBagSlots(stage.Own()); i > 0; --i) stage.Order("!give 3632");
}

// `hunts`: there is a hunt to end each time.
engine::Routine BefallInTurn(const Stage& stage, std::vector<std::string> words, bool hunts) {
  // The words are taken by value because the routine lives on after StageAlerts has returned. A
  // round takes 8 seconds, half of them before the event and half after it, so all six words take
  // 48.
  constexpr double Between = 4;  // seconds
  for (const std::string& word : words) {
    co_await engine::Seconds(Between);
    engine::LogGame("FAKEALERT " + word);
    auto& hunt = stage.Get<automation::AutoHunt>().Engine();
    // The warning before this one may have ended the hunt, and without a new one there would be
    // nothing to stop.
    if (hunts && !hunt.IsHunting()) hunt.StartAutoHunt();
    // He comes anew in each round, as the end of the round sends him away.
    stage.Order("!person Brand 3");
    Befall(stage, word);
    co_await engine::Seconds(Between);
    stage.Order("!as Brand vanish");  // or he would fight on
    stage.Order("!rise");
  }
}

TakeBack EndOfHunt(const Stage& stage) {
  return [&stage] { stage.Get<automation::AutoHunt>().Engine().StopAutoHunt(); };
}

engine::Routine HuntBesideHim(const Stage& stage) {
  // Leaves Brand the time to strike first; a hunt begun at once could get ahead of him.
  constexpr double FirstBlow = 4;  // seconds
  co_await engine::Seconds(FirstBlow);
  stage.Get<automation::AutoHunt>().Engine().StartAutoHunt();
}

}  // namespace

TakeBack StageAlerts(const Stage& stage, std::string_view words, int deed) {
  std::vector<std::string> wanted;
  // Unknown words are dropped, and if none is left, all six are staged: "hp,foo" gives just "hp",
  // while "foo" alone gives everything.
  for (const std::string_view word : engine::Split(words, ','))
    if (std::ranges::find(Troubles, word) != Troubles.end()) wanted.emplace_back(word);
  if (wanted.empty()) wanted.assign(Troubles.begin(), Troubles.end());
  TakeBack settings = ChangeExtras(stage, [deed](MacroExtras& extras) {
    extras.Alerts = {.On = true, .Actions = std::vector<int>(Troubles.size(), deed)};
  });
  // Logged before the next statement, which moves the words into the routine.
  engine::LogGame(fmt::format("FAKEALERT {}, each does {}", fmt::join(wanted, ","), deed));
  return AllOf({std::move(settings), EndOfHunt(stage),
                stage.Run(BefallInTurn(stage, std::move(wanted), deed == EndsHunt))});
}

TakeBack StageKillSteal(const Stage& stage) {
  const TakeBack settings =
      ChangeExtras(stage, [](MacroExtras& extras) { extras.KillSteal.On = true; });
  // The order counts: Brand is told to fight while just one of the two monsters has been ordered,
  // and the second follows on the other side.
  for (const char* order :
       {"!person Brand 30", "!monster 1933 60 30", "!as Brand fight", "!monster 1933 -60 30"})
    stage.Order(order);
  engine::LogGame("FAKEKS Brand is first at one of two");
  return AllOf({settings, EndOfHunt(stage), stage.Run(HuntBesideHim(stage))});
}

TakeBack StageFakeAvoidList(const Stage& stage, std::string_view names) {
  const TakeBack settings = ChangeExtras(stage, [names](MacroExtras& extras) {
    // The list is replaced, not added to. Blank entries between commas are left out.
    extras.Avoid.clear();
    for (const std::string_view name : engine::Split(names, ','))
      if (!engine::Trim(name).empty()) extras.Avoid.emplace_back(engine::Trim(name));
  });
  // Reads the names back from the settings, so the log shows what was really set.
  engine::LogGame(
      fmt::format("FAKEAVOID {}", fmt::join(stage.Get<HuntSettings>().Extras().Avoid, ", ")));
  return settings;
}

TakeBack StageUniquesSpawned(const Stage& stage, std::string_view ids) {
  hud::GameSettingsPage& page = stage.Hud().Options->GamePage;
  std::vector<hud::GameSettingsPage::Unique> ticked;
  for (const std::string_view word : engine::Split(ids, ',')) {
    const auto id = engine::ParseInteger<std::uint32_t>(engine::Trim(word));
    for (hud::GameSettingsPage::Unique unique : page.Uniques()) {
      // A word that is no number matches no unique here, though its order is still given below.
      if (!id || std::ranges::find(unique.RefIds, *id) == unique.RefIds.end()) continue;
      // One that is already ticked is the player's own choice. It isn't remembered, so taking back
      // leaves it as it was.
      if (unique.Ticked) continue;
      // The copy is kept before its tick is set, so that selecting it again later brings back the
      // unticked state.
      ticked.push_back(unique);
      unique.Ticked = true;
      page.SelectUnique(unique);
    }
  }
  // Ticks and option are both in place before the first monster is ordered.
  TakeBack option = PutOption(stage, &options::OptionValues::AlertUniqueSpawned, true);
  for (const std::string_view word : engine::Split(ids, ','))
    stage.Order(fmt::format("!monster {} 900 0", engine::Trim(word)));
  return AllOf({std::move(option), [&page, ticked] {
                  for (const auto& unique : ticked) page.SelectUnique(unique);
                }});
}

TakeBack StageUniqueInRange(const Stage& stage, std::string_view id) {
  TakeBack option = PutOption(stage, &options::OptionValues::AlertUniqueInRange, true);
  stage.Order(fmt::format("!monster {} 40 0", id));
  return option;
}

TakeBack StagePlayerAttack(const Stage& stage) {
  const TakeBack option = PutOption(stage, &options::OptionValues::AlertUnderAttack, true);
  stage.Order("!person Brand 3");
  stage.Order("!as Brand fight " + stage.Own().Name);
  // Brand goes before the option is put back.
  return [&stage, option] {
    stage.Order("!as Brand vanish");
    option();
  };
}

void AddAlertStaging(Stage& stage) {
  using enum app::SwitchMoment;
  // Gives the default when the switch has no value. The scenes copy it, as they run after this
  // function has returned.
  const auto given = [](const Words& words, const char* otherwise) {
    const std::string value = words.Value();
    return value.empty() ? std::string(otherwise) : value;
  };
  stage.Scene("-fakeuniquespawn", SpawnsPlaced, [&stage, given](const Words& words) {
    return StageUniquesSpawned(stage, given(words, "1954,1982"));
  });
  stage.Scene("-fakeuniqueinrange", SpawnsPlaced, [&stage, given](const Words& words) {
    return StageUniqueInRange(stage, given(words, "1954"));
  });
  stage.Scene("-fakeplayerattack", SpawnsPlaced, [&stage] { return StagePlayerAttack(stage); });
  stage.Details({"-fakealertact"});
  stage.Scene("-fakealert", SpawnsPlaced, [&stage](const Words& words) {
    return StageAlerts(stage, words.Value(), words.NumberOr("-fakealertact", 1));
  });
  stage.Scene("-fakeks", SpawnsPlaced, [&stage] { return StageKillSteal(stage); });
  stage.Scene("-fakeavoid", SpawnsPlaced, [&stage, given](const Words& words) {
    return StageFakeAvoidList(stage, given(words, "Crag Ram"));
  });
}

}  // namespace devtools
