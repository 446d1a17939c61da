/*
 * Fills the sleep journal with a made-up night and puts the power save screen over it. StageSleep
 * goes to sleep first and calls StageNight only if that worked, so a refused try adds no night to
 * the journal. Messages, sales and notices go in through the journal's own calls, while the
 * figures of the hunt and the picked items are written straight into its fields. Taken back, the
 * screen is left before the journal is reset.
 */
#include "devtools/staging/sleep_staging.h"

#include <fmt/format.h>

#include "automation/powersave/power_save_screen.h"
#include "automation/powersave/sleep_journal.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/core/routine.h"
#include "engine/log/app_log.h"
#include "engine/platform/numbers.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/object_table.h"
#include "world/player/player_controller.h"

namespace devtools {
namespace {

using automation::PowerSaveScreen;
using automation::SleepJournal;
using automation::SleepStatusData;

// These turn up in more than one list as the same person: the Trader whispers, kills the unique
// and buys, and the Keeper writes and also stands near by.
constexpr const char *Friend = "Isolde", *Trader = "Old Corwin", *Keeper = "[GM]Orla";

// The other one where the game has no such thing.
std::uint32_t Thing(const Stage& stage, std::uint32_t id, std::string_view otherwise) {
  // The id wins if the game data has it. If neither the id nor the name is known, the id comes
  // back as it was, so a caller may get a number that has no row.
  const gamedata::ObjectRow* row =
      stage.Data().ObjectById(id) ? nullptr : stage.Data().ObjectByCodeName(otherwise);
  return row ? row->Id : id;
}

void StageTalk(SleepJournal& journal) {
  using enum net::ChatKind;
  journal.AddSleepMessage(Global, "Tamsin", "WTS Seal of Star blade +7, pm me");
  journal.AddSleepMessage(Guild, "Edda", "Guild war at 21:00, be online!");
  journal.LogPrivateMessage(false, Friend);
  journal.AddSleepMessage(Whisper, Friend, "Are you still hunting at the tigers?");
  journal.AddSleepMessage(Party, "Piers", "brb 5 min");
  journal.LogPrivateMessage(true, Keeper);
  journal.AddSleepMessage(GameMaster, Keeper, "Server restart in 2 hours.");
  journal.AddSleepMessage(Union, "Anwen", "need help at Karvan");
  journal.LogPrivateMessage(false, Trader);
  journal.AddSleepMessage(Whisper, Trader, "selling 200 HP potions cheap");
}

void StageBusiness(const Stage& stage, SleepJournal& journal) {
  using enum net::UniqueMonsterNotice::News;
  constexpr std::uint32_t Unique = 1954;
  journal.LogUniqueNotice({.Kind = Appeared, .RefId = Unique});
  journal.LogUniqueNotice({.Kind = Killed, .RefId = Unique, .Killer = Trader});
  const std::uint32_t herb = Thing(stage, 8, "ITEM_ETC_HP_POTION_01");
  journal.LogSale(Thing(stage, 4035, "ITEM_CH_SWORD_01_A"), 1, "Wren", 1'250'000, 0);
  journal.LogSale(herb, 50, Trader, 45'000, 0);
  journal.LogSale(3847, 1, "Joss", 1, 300);
  journal.LogSilkEarned(285);
  journal.PickedItems[herb] += 37;
  journal.PickedItems[Thing(stage, 15, "ITEM_ETC_MP_POTION_01")] += 12;
}

void StageOutage(SleepJournal& journal, double now) {
  constexpr double Seconds = 14;
  journal.LogNetworkDown();
  // The start of the outage is moved into the past, so nobody has to wait for it: with now at 100,
  // the line is marked as down since 86 when LogNetworkBack is called.
  journal.Outages.MarkUp(now);
  journal.Outages.MarkDown(now - Seconds);
  journal.LogNetworkBack();
}

void StageHunt(SleepJournal& journal) {
  automation::HuntExpStatistics& hunt = journal.HuntStats;
  hunt.Kills += 137;
  hunt.ItemsPicked += 49;
  // The start is lowered and the character left as he is: a start of 1'000'000 gold becomes
  // 654'400, so the difference to what he has now grows by 345'600.
  hunt.Start.ExpPercent -= 12.47;
  hunt.Start.Gold -= 345'600;
  hunt.Start.SkillPoints -= 1'820;
  ++journal.EventLog.OwnDeaths;
}

// Everything here is set, not added to, so it can be called again and again for the same status
// with the same outcome.
void FillStatus(SleepStatusData& status) {
  using enum automation::SleepTimedEntry::Right;
  using enum automation::ThreatKind;
  using gamedata::ItemWear;
  // Four ids from here on, for two pets and two threats, at the top of the 32-bit range and so far
  // from those that Stage::NewId counts up from 1000.
  constexpr std::uint32_t Made = 0xFFFFFF00;
  status.PingMs = 48;
  status.Pets = {{.Name = "Bramble",
                  .Id = Made,
                  .Health = 412,
                  .MaxHealth = 520,
                  .HasBag = true,
                  .BagUsed = 28,
                  .BagSlots = 28,
                  .RentLeft = 2'419'140},
                 {.Name = "Wolf", .Id = Made + 1, .Health = 230, .MaxHealth = 1100}};
  status.TimedEntries = {{"Premium", 1'051'200, Premium},
                         {"VIP", 284'400, Ticket},
                         {"Gold Time", 8'100, Buff},
                         {"EXP Scroll 50%", 1'510, Buff},
                         {"Skill EXP Scroll", 420, Buff}};
  status.SortTimed();
  status.Threats = {{Made + 2, "Ravenna", Murderer, 23}, {Made + 3, Keeper, GameMaster, 41}};
  // All slots first, then the three exceptions; the other way round this would wipe them out.
  status.SlotWear.fill(ItemWear::Fine);
  status.SlotWear[0] = status.SlotWear[6] = ItemWear::NearBreaking;
  status.SlotWear[1] = ItemWear::Broken;
}

engine::Routine WakeSoon(const Stage& stage) {
  constexpr double After = 12;
  co_await engine::Seconds(After);
  engine::AppendLogLine("FAKESLEEP wake: the slider pulled");
  stage.Get<PowerSaveScreen>().WakeUp();
}

}  // namespace

TakeBack StageNight(const Stage& stage) {
  auto& journal = stage.Get<SleepJournal>();
  StageTalk(journal);
  StageBusiness(stage, journal);
  StageOutage(journal, stage.App().OwnEngine().Time().RealTime());
  StageHunt(journal);
  journal.StagedStatus = FillStatus;
  journal.LogGameEvent();
  engine::AppendLogLine(fmt::format("FAKESLEEP filled: {} messages, {} sales, {} uniques",
                                    journal.MessageLog.Entries.Count(), journal.SalesLog.SaleCount,
                                    journal.UniqueCount));
  // Nothing is taken out entry by entry; the journal does what it does for another character.
  return [&journal] {
    journal.StagedStatus = nullptr;
    journal.OnOtherCharacter();
  };
}

TakeBack StageSleep(const Stage& stage, std::string_view how) {
  auto& screen = stage.Get<PowerSaveScreen>();
  const bool refuse = how == "refuse", wasBlack = screen.FullBlack;
  if (refuse) stage.Order("!right 0 0");
  if (how == "oled") screen.FullBlack = true;
  const bool asleep = screen.TryEnterPowerSave();
  engine::AppendLogLine(fmt::format("FAKESLEEP start ({}): {}", how.empty() ? "plain" : how,
                                    asleep ? "asleep" : "refused"));
  if (!asleep)
    return [&stage, refuse] {
      if (refuse) stage.Order("!right 0 2");
    };
  const TakeBack night = StageNight(stage);
  // Comes after the night, since the one to be answered is looked up among its messages.
  if (how == "reply")
    screen.Tabs.Reply().OpenReplyBox(stage.Get<SleepJournal>().MessageLog.LastPmSender());
  return [&screen, wasBlack, night] {
    screen.LeavePowerSave();
    screen.FullBlack = wasBlack;
    night();
  };
}

void AddSleepStaging(Stage& stage) {
  stage.Details({"-fakesleeptab"});
  // Also "wake": 12 seconds later he wakes, and reads what there has been.
  stage.Scene("-fakesleep", app::SwitchMoment::SpawnsPlaced, [&stage](const Words& words) {
    using Tabs = automation::SleepTabs;
    // A missing, negative or too high number leaves the selected tab as it is.
    if (const int tab = words.NumberOr("-fakesleeptab", -1); tab >= 0 && tab < Tabs::Tabs)
      stage.Get<PowerSaveScreen>().Tabs.SelectedTab = static_cast<Tabs::Tab>(tab);
    TakeBack sleep = StageSleep(stage, words.Value());
    // Taken back within the 12 seconds, AllOf stops the routine before the way back of StageSleep
    // runs, so it can't wake a screen that has been left already.
    return words.Value() == "wake" ? AllOf({std::move(sleep), stage.Run(WakeSoon(stage))}) : sleep;
  });
}

}  // namespace devtools
