/*
 * Keeps the record of a character's sleep: messages, sales, events, outages, pick-ups and
 * warnings. News arrives through subscriptions or direct calls to the `Log...` methods, which
 * mostly end in `AddSleepEvent`; that stamps the time, stores the event and may buzz the phone.
 * `Tick` adds regular looks that compare the present state with the last one. Events hold keys and
 * numbers, and `TextOf` turns them into words only when somebody reads them. The record belongs to
 * the character named in `session_`; it is emptied when another character begins or
 * `OnOtherCharacter` is called.
 */
#include "automation/powersave/sleep_journal.h"

#include <algorithm>
#include <array>
#include <fmt/format.h>
#include <stdexcept>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_warning.h"
#include "automation/hunt/phone_buzz.h"
#include "automation/powersave/hunt_spoils.h"
#include "automation/powersave/sleep_numbers.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/platform/texts.h"
#include "features/messages/unique_news.h"
#include "features/own/own_character.h"
#include "features/players/people_in_view.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/region_rows.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/hud_kit.h"
#include "net/guard/guard_values.h"
#include "net/records/entities.h"
#include "net/records/invitations.h"
#include "net/records/mall.h"
#include "net/records/own_character.h"
#include "net/records/stalls.h"
#include "net/session/game_session.h"
#include "rules/revival.h"
#include "world/entities/figure.h"
#include "world/player/player_controller.h"
#include "world/terrain/view_state.h"

namespace automation {

using enum SleepEventKind;

namespace {

bool IsRareCode(std::string_view code) {
  constexpr std::string_view Grades[] = {"_A_RARE", "_B_RARE", "_C_RARE"};
  return std::ranges::any_of(Grades, [code](std::string_view grade) {
    return code.find(grade) != std::string_view::npos;
  });
}

}  // namespace

// These sources outlast a single connection, so their subscriptions go into `joined_`, which
// `OnSession` leaves alone. The handlers capture `this`, so the journal must stay where it is
// while they are subscribed.
SleepJournal::SleepJournal(const Services& services) : services_(services) {
  joined_.push_back(services_.Talks.Spoke.Subscribe([this](const features::Chat::Spoken& spoken) {
    using enum net::ChatKind;
    const net::OwnCharacterState* own = services_.Own.OwnCharacter();
    // The player's own lines are no news. Without an own character nobody can tell whose line it
    // is, so it is dropped.
    if (!own || spoken.Speaker == own->Name) return;
    // A whisper or a game master's line goes into both logs: here as an event with an alert, and
    // below as a message with its text.
    if (spoken.Kind == Whisper || spoken.Kind == GameMaster)
      LogPrivateMessage(spoken.Kind == GameMaster, spoken.Speaker);
    AddSleepMessage(spoken.Kind, spoken.Speaker, spoken.Text);
  }));
  joined_.push_back(
      services_.Uniques.Told.Subscribe([this](const net::UniqueMonsterNotice& notice,
                                              const std::string&) { LogUniqueNotice(notice); }));
  joined_.push_back(
      services_.Spoils.Killed.Subscribe([this](std::uint32_t) { ++HuntStats.Kills; }));
  joined_.push_back(services_.Spoils.Found.Subscribe(
      [this](std::uint32_t thing, int pieces) { CountFind(thing, pieces); }));
}

// Drops the subscriptions to the previous session before making new ones, so that no news is
// counted twice after a reconnect.
void SleepJournal::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::Invited>([this](const net::Invited& invited) {
    if (invited.Kind == net::InvitationKind::Party)
      LogInvite(services_.People.ShownNameOf(invited.AskerId));
  }));
  heard_.push_back(session.On<net::StallSaleMade>([this](const net::StallSaleMade& sale) {
    LogSale(sale.RefId, static_cast<int>(sale.Count), sale.Buyer, sale.Gold, sale.MallCurrency);
  }));
  heard_.push_back(session.On<net::GainReceived>([this](const net::GainReceived& gain) {
    if (gain.Kind == net::GainReceived::What::Silk) LogSilkEarned(gain.Amount);
  }));
  // He may have risen again before the next look.
  heard_.push_back(session.On<net::EntityStateChanged>([this](const auto& change) {
    const net::OwnCharacterState* own = services_.Own.OwnCharacter();
    if (!own || change.UniqueId != own->UniqueId ||
        change.Kind != net::EntityStateChanged::Change::Life)
      return;
    // `NoticeLife` reads the character's record and not the message, so the record must have taken
    // the change before this runs. It also updates `dead_`, so the next look doesn't count the
    // same death again.
    NoticeLife(*own);
    // The snapshot is otherwise refreshed only by a look, and would show the old state until then.
    LastSnapshot.Dead = dead_;
    LastSnapshot.Activity = ActivityOf(services_.Hunt, dead_);
  }));
}

// ---- What is told

void SleepJournal::AddSleepMessage(net::ChatKind channel, const std::string& name,
                                   const std::string& text) {
  const bool read = !services_.View.PowerSaveOn && !services_.View.Away;  // in the chat
  if (read || !SleepMessageLog::IsLoggedChannel(channel)) return;
  // Line breaks become spaces, so that a message stays on one line of the list.
  MessageLog.Add({.Time = services_.Engine.Time().Date(),
                  .Channel = channel,
                  .Name = name,
                  .Text = engine::ReplaceAll(text, "\n", " ")});
  // The others have done so by themselves.
  if (channel != net::ChatKind::Whisper && channel != net::ChatKind::GameMaster) AlertVibrate();
}

// Kept even when power save is off, unlike what others say, and without an alert.
void SleepJournal::AddOwnReply(const std::string& name, const std::string& text) {
  MessageLog.Add(
      {.Time = services_.Engine.Time().Date(), .Name = name, .Text = text, .Outgoing = true});
}

void SleepJournal::LogPrivateMessage(bool fromGameMaster, const std::string& name) {
  AddSleepEvent({.Kind = Whisper,
                 .Key = fromGameMaster ? "TVM_SLEEP_LOG_GM" : "TVM_SLEEP_LOG_PM",
                 .Name = name},
                true);
}

void SleepJournal::LogInvite(const std::string& name) {
  AddSleepEvent({.Kind = Social, .Key = "TVM_SLEEP_LOG_INVITE", .Name = name}, true);
}

void SleepJournal::LogUniqueNotice(const net::UniqueMonsterNotice& notice) {
  if (notice.General) return;  // it tells of something else
  // Each notice that isn't general counts, a kill as well as an appearance, but only an appearance
  // alerts.
  ++UniqueCount;
  AddSleepEvent({.Kind = Unique, .Unique = notice},
                notice.Kind == net::UniqueMonsterNotice::News::Appeared);
}

void SleepJournal::LogSale(std::uint32_t thing, int count, const std::string& buyer,
                           std::uint64_t gold, std::uint32_t silk) {
  // The sale is kept twice: here with buyer and price for the sales tab, and below as a short
  // event among the others.
  SalesLog.Add({.Time = services_.Engine.Time().Date(),
                .Thing = thing,
                .Buyer = buyer,
                .Count = count,
                .Gold = gold,
                .Silk = silk});
  AddSleepEvent({.Kind = Trade, .Key = "TVM_SLEEP_LOG_SALE", .Thing = thing, .Number = count},
                true);
}

void SleepJournal::LogSilkEarned(std::uint32_t amount) {
  if (amount == 0) return;
  // Silk earned this way raises the total but adds no entry to the sales log, so the total can be
  // more than the listed sales add up to.
  SalesLog.SilkTotal += amount;
  AddSleepEvent({.Kind = Trade, .Key = "TVM_SLEEP_LOG_SILK", .Number = amount}, false);
}

void SleepJournal::LogHuntEnd(const HuntEnd& end) {
  // A copy stays outside the event log for `HuntEndSince`. It gets its own time here, because
  // `AddSleepEvent` stamps only the event passed to it.
  huntEnd_ = {.Time = services_.Engine.Time().Date(),
              .Kind = SleepEventKind::Status,
              .Key = end.Key,
              .Name = end.Name,
              .Value = end.Value};
  AddSleepEvent(*huntEnd_, true);
}

void SleepJournal::LogWarning(const HuntWarning& warning) {
  // Remembered even when no event follows below, since `JustWarned` asks for the last warning of
  // whatever kind.
  LastWarning = {.Time = services_.Engine.Time().Date(),
                 .Kind = Alert,
                 .Key = warning.Key,
                 .Name = warning.Name};
  // Of these it tells by itself.
  const bool told = warning.EndsHunt || warning.What == WarningKind::Unique ||
                    warning.What == WarningKind::Whisper || warning.What == WarningKind::FullBag ||
                    ThreatKindOf(warning.Name, 0, 0) != ThreatKind::None;
  if (!told) AddSleepEvent(*LastWarning, true);
}

bool SleepJournal::JustWarned() const {
  // A warning from 12:00:00 is fresh up to but not including 12:01:00.
  constexpr std::chrono::minutes Fresh{1};
  return LastWarning && services_.Engine.Time().Date() < LastWarning->Time + Fresh;
}

void SleepJournal::LogNetworkDown() {
  // Outages are measured in `RealTime`, while the event itself gets the date. An event is written
  // only if the tracker reports a change.
  if (Outages.MarkDown(services_.Engine.Time().RealTime()))
    AddSleepEvent({.Kind = Connection, .Key = "TVM_SLEEP_LOG_NET_DOWN"}, true);
}

void SleepJournal::LogNetworkBack() {
  // The result is both the condition and the length of the outage: without a length nothing is
  // logged.
  if (const auto seconds = Outages.MarkUp(services_.Engine.Time().RealTime()))
    AddSleepEvent({.Kind = Connection, .Key = "TVM_SLEEP_LOG_NET_BACK", .Seconds = seconds}, false);
}

// Overwrites whatever time the caller has set. The event is stored in any case; `alert` only asks
// for a buzz, which `AlertVibrate` may still withhold.
void SleepJournal::AddSleepEvent(SleepEvent event, bool alert) {
  event.Time = services_.Engine.Time().Date();
  EventLog.Add(std::move(event));
  if (alert) AlertVibrate();
}

// Buzzes only in power save, if the guard value allows it, and at most once in 15 seconds. After a
// buzz at 100, an alert at 110 stays silent and one at 115 buzzes again. The start value of -100
// lets the very first alert through even at time 0.
void SleepJournal::AlertVibrate() {
  constexpr double Pause = 15;  // seconds
  const double now = services_.Engine.Time().RealTime();
  if (!services_.View.PowerSaveOn || now < alertedAt_ + Pause ||
      services_.Values.GuardValueOf(net::GuardFeature::SleepAlerts) == 0)
    return;
  // Set only when it really buzzes; if silent alerts moved it too, a steady stream of them could
  // keep the phone quiet for good.
  alertedAt_ = now;
  services_.Buzz.Vibrate();
}

void SleepJournal::CountFind(std::uint32_t thing, int pieces) {
  const gamedata::ObjectRow* row = services_.Data.Data().ObjectById(thing);
  // Both counts must grow by the same number, as `Check` compares the sum over the kinds with the
  // total. A thing without a row is counted too, as an ordinary pick.
  HuntStats.ItemsPicked += pieces;
  PickedItems[thing] += pieces;
  AddSleepEvent({.Kind = row && IsRareCode(row->CodeName) ? RarePick : Pick,
                 .Key = "TVM_SLEEP_LOG_PICK",
                 .Thing = thing,
                 .Number = pieces},
                false);
}

void SleepJournal::NoticeLife(const net::OwnCharacterState& own) {
  const bool dead = rules::IsDead(own);
  // `exchange` stores the new state before the test, so only the step from alive to dead goes on.
  // Staying dead or rising again just updates `dead_`.
  if (std::exchange(dead_, dead) || !dead) return;
  ++EventLog.OwnDeaths;
  AddSleepEvent(HappensHere(Death, "TVM_SLEEP_LOG_DEATH"), true);
}

// A region without a name of its own has the one that the map shows now.
SleepEvent SleepJournal::HappensHere(SleepEventKind kind, std::string_view key) const {
  const std::uint16_t region = LastSnapshot.Region;
  // A named region is stored by its number and follows the language when it is read. The fallback
  // is stored as text and stays in the language of that moment.
  if (!RegionName(region).empty()) return {.Kind = kind, .Key = key, .Region = region};
  return {.Kind = kind, .Key = key, .Name = services_.Kit.ZoneName};
}

// ---- In words

std::string_view SleepJournal::RegionName(std::uint16_t region) const {
  const gamedata::GameDataContext& data = services_.Data;
  const gamedata::RegionRow* row = data.Data().Regions->Find(region);
  return row ? data.LookUpTextOr(row->ZoneKey, "") : std::string_view();
}

std::string SleepJournal::NameOfThing(std::uint32_t thing) const {
  const gamedata::GameDataContext& data = services_.Data;
  const gamedata::ObjectRow* row = data.Data().ObjectById(thing);
  const std::string_view name = row ? data.LookUpTextOr(row->NameKey, "") : std::string_view();
  return name.empty() ? std::to_string(thing) : std::string(name);
}

// The order in which the values are added is a rule: thing, region, duration, name or value,
// number. The texts' placeholders must expect it. A sale of 3 pieces gives the thing's name and
// then 3. Fields left at zero or empty take no place, so they shift what follows.
std::string SleepJournal::TextOf(const SleepEvent& event) const {
  if (event.Unique) return services_.Uniques.TextOf(*event.Unique);
  std::vector<gamedata::TextValue> values;
  if (event.Thing != 0) values.emplace_back(NameOfThing(event.Thing));
  if (event.Region) values.emplace_back(RegionName(*event.Region));
  if (event.Seconds)
    values.emplace_back(*event.Seconds < 60 ? ExactDurationText(*event.Seconds)
                                            : DurationText(event.Seconds));
  // `Value` is itself a text key: its text is filled with `Name` and goes in as one value, in
  // place of the bare name.
  if (!event.Value.empty())
    values.emplace_back(
        gamedata::FormatGameText(services_.Data.LookUpText(event.Value), {event.Name}));
  else if (!event.Name.empty())
    values.emplace_back(event.Name);
  if (event.Number != 0) values.emplace_back(event.Number);
  if (values.empty()) values.emplace_back("");
  return gamedata::FormatGameText(services_.Data.LookUpText(event.Key), values);
}

std::string SleepJournal::HuntEndSince(NightTime then) const {
  // A hunt that runs again hides the old reason, though `huntEnd_` still holds it.
  const bool rests = huntEnd_ && huntEnd_->Time >= then && !services_.Hunt.IsHunting();
  return rests ? TextOf(*huntEnd_) : std::string();
}

std::string SleepJournal::ThreatText(const SleepThreatEntry& threat) const {
  return gamedata::FormatGameText(services_.Data.LookUpText(TextKeyOf(threat.Kind)),
                                  {threat.Name.empty() ? "?" : threat.Name});
}

// ---- The looks around

void SleepJournal::EndSession() {
  // Without a name here, the next look with a character in the world begins a new session.
  // `Progress` is left alone, because `BeginSleepSession` still needs it as the starting point
  // after this call.
  session_.clear();
  MessageLog.Clear();
  SalesLog.Clear();
  EventLog.Clear();
  Outages = {};
  HuntStats = {};
  PotionUse = {};
  PickedItems.clear();
  Status = {};
  huntEnd_.reset();
  LastWarning.reset();
  memberDead_.clear();
  threats_.clear();
  UniqueCount = 0;
  FreeBagSlots = -1;
  bagWarned_ = potionsWarned_ = gearWarned_ = petBagWarned_ = false;
}

void SleepJournal::BeginSleepSession(const net::OwnCharacterState& own) {
  // Must come first: it empties `session_` and `HuntStats`, which are filled right after.
  EndSession();
  session_ = own.Name;
  startedAt_ = services_.Engine.Time().RealTime();
  HuntStats.Start = Progress;
  // Taken from the present state, so that a character who enters dead isn't logged as having died.
  // `inTown_` starts as false, and `LookAround` stays silent about a town found in the first
  // seconds.
  dead_ = rules::IsDead(own);
  inTown_ = false;
}

double SleepJournal::SleepElapsedSeconds() const {
  return session_.empty() ? 0 : services_.Engine.Time().RealTime() - startedAt_;
}

void SleepJournal::Tick(double now) {
  if (now < nextAt_) return;
  // Two looks a second in power save, else one. Counted from now, so a long pause isn't made up
  // for by a burst of looks.
  nextAt_ = now + (services_.View.PowerSaveOn ? 0.5 : 1);
  LogGameEvent();
}

void SleepJournal::Check() const {
  // Throws `std::logic_error` when the counters contradict each other or the journal belongs to
  // someone else.
  if (MessageLog.UnreadCount < 0 || MessageLog.UnreadCount > MessageLog.ReceivedCount)
    throw std::logic_error("more messages are unread than came");
  std::int64_t picked = 0;
  for (const auto& [thing, pieces] : PickedItems) picked += pieces;
  if (picked != HuntStats.ItemsPicked)
    throw std::logic_error(fmt::format("{} things were picked up, and {} by their kinds",
                                       HuntStats.ItemsPicked, picked));
  // Compared only while the player is in the world, since a look changes the session only then.
  if (services_.Own.OwnCharacter() && !session_.empty() && around_.Player &&
      session_ != services_.Own.OwnCharacter()->Name)
    throw std::logic_error("the journal is " + session_ + "'s");
}

}  // namespace automation
