/*
 * Warns the player of things that happen while he is not looking, by message, sound and, if he
 * wants, a notice on the phone or the end of the hunt. Events from the chat, fights and the
 * session come in through subscriptions, while Tick looks for game masters, the bag and health
 * twice a second. All of them end in RaiseAutoHuntAlert, which keeps a pause for each kind. Forget
 * resets what is remembered, and Check tests that the warnings stay within the limit that the
 * pause sets.
 */
#include "automation/company/hunt_alerts.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_settings.h"
#include "automation/hunt/phone_buzz.h"
#include "engine/core/clock.h"
#include "engine/phone/phone_layer.h"
#include "features/chat/chat.h"
#include "features/fights/action_watch.h"
#include "features/messages/game_messages.h"
#include "features/messages/unique_news.h"
#include "features/own/own_character.h"
#include "features/players/people_in_view.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/texts/format_game_text.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/entities.h"
#include "net/records/messages.h"
#include "net/session/game_session.h"
#include "render/sound/sound_player.h"
#include "rules/revival.h"
#include "world/entities/entity_manager.h"

namespace automation {

namespace {

// LongAgo lies so far back that the first warning of a kind never falls into the pause.
constexpr double Every = 0.5, Pause = 30, LongAgo = -1e9;  // seconds
constexpr double Forgotten = 300;                          // a game master who was out of view
constexpr float Low = 0.2f, Recovered = 0.4f;              // of his health
constexpr int Emptied = 3;                                 // places of the bag
constexpr std::uint32_t Ink = 0xEFFF1100;
// Indexed by Kind, as are raised_ and the player's chosen actions, so the order must match the
// enum.
constexpr std::array<std::string_view, HuntAlerts::Kinds> Texts{
    "ALERT_UNIQUE", "ALERT_GM", "ALERT_ATTACK", "ALERT_WHISPER", "ALERT_BAG", "ALERT_HP"};

bool IsGameMaster(const net::SpawnRecord& one) {
  constexpr std::uint8_t HidesHimself = 4;
  return one.Kind == net::EntityKind::Character &&
         (one.Name.starts_with("[GM]") || one.ShowLevel == HidesHimself);
}

}  // namespace

HuntAlerts::HuntAlerts(const Services& services)
    : services_(services), permit_(services.App, HuntFeature::Alerts) {
  Forget();
  heard_.push_back(services_.Uniques.Told.Subscribe(
      [this](const net::UniqueMonsterNotice& notice, const std::string&) {
        OnAlertUniqueNotice(notice);
      }));
  // The chat leaves out whom the player has blocked.
  heard_.push_back(services_.Talks.Spoke.Subscribe([this](const features::Chat::Spoken& spoken) {
    if (spoken.Speaker.empty()) return;
    net::ChatMessage message;
    message.Kind = spoken.Kind;
    message.SenderId = spoken.SpeakerId;
    message.Sender = spoken.Speaker;
    OnAlertChat(message);
  }));
  heard_.push_back(services_.Actions.Seen.Subscribe(
      [this](const net::ActionRecord& action) { HearAction(action); }));
}

void HuntAlerts::Forget() {
  // The times, began_ and count_ belong together: Check derives its limit from the time since
  // began_, so clearing the pauses without restarting the count would break it.
  raised_.fill(LongAgo);
  masters_.clear();
  knowsOfBag_ = knowsOfHealth_ = false;
  began_ = services_.Time.RealTime();
  count_ = 0;
  last_.clear();
}

// A draught may help him before the next look.
void HuntAlerts::OnSession(net::GameSession& session) {
  // Assigning replaces the subscription to the session before. Health is heeded as the status
  // arrives, not at the next look.
  felt_ = session.On<net::EntityStatus>([this](const net::EntityStatus& status) {
    const net::OwnCharacterState* own = services_.Own.OwnCharacter();
    if (own && status.UniqueId == own->UniqueId) HeedHealth();
  });
}

void HuntAlerts::OnOtherCharacter() {
  Forget();
  // Stays off until a Tick in a world has asked the permit again.
  on_ = false;
}

// ---- What happens

void HuntAlerts::OnAlertUniqueNotice(const net::UniqueMonsterNotice& notice) {
  if (notice.General || notice.Kind != net::UniqueMonsterNotice::News::Appeared) return;
  const gamedata::ObjectRow* row = services_.Data.Data().ObjectById(notice.RefId);
  RaiseAutoHuntAlert(Kind::Unique,
                     row ? std::string(services_.Data.LookUpText(row->NameKey)) : std::string("?"));
}

void HuntAlerts::OnAlertChat(const net::ChatMessage& message) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // The player's own whispers are left out by name and by id.
  if (message.Kind == net::ChatKind::Whisper && own && message.Sender != own->Name &&
      message.SenderId != own->UniqueId)
    RaiseAutoHuntAlert(Kind::Whisper, message.Sender);
}

void HuntAlerts::HearAction(const net::ActionRecord& action) {
  if (!on_ || !around_.Entities) return;
  const std::uint32_t own = around_.Entities->OwnUniqueId;
  // Goes on only if the player is among those hit; who struck is settled afterwards, and blows
  // from other sides than strangers and party members are dropped.
  if (std::ranges::find(action.Hits, own, &net::HitRecord::TargetId) == action.Hits.end()) return;
  const HuntStriker by = services_.App.StrikerBehind(action.CasterId);
  if (by.Of != HuntStriker::Side::Stranger && by.Of != HuntStriker::Side::Party) return;
  const std::string name = services_.People.ShownNameOf(by.Id);
  RaiseAutoHuntAlert(Kind::Attack, name.empty() ? "?" : name);
}

// Each is told once, also when he walks out of view and back.
void HuntAlerts::LookForGameMasters(double now) {
  // Last seen at 100, a name is still known at 400 and is dropped after that, so he would be
  // announced anew.
  std::erase_if(masters_, [now](const auto& one) { return now > one.second + Forgotten; });
  std::string newcomer;
  around_.Entities->Entities.Each([&](const world::EntityRecord& one) {
    if (!IsGameMaster(one.Spawn)) return;
    const auto [known, isNew] = masters_.try_emplace(one.Spawn.Name, now);
    known->second = now;
    if (isNew) newcomer = one.Spawn.Name;
  });
  // A warning held back by the pause was not told, so the name is forgotten again and the next
  // look retries it.
  if (!newcomer.empty() && !RaiseAutoHuntAlert(Kind::GameMaster, newcomer))
    masters_.erase(newcomer);
}

// What still holds when the pause after the last warning is over is told then.
void HuntAlerts::LookIntoBag() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // Without a character or a bag size, one free place is assumed: neither full (0) nor emptied (3
  // or more), so no warning comes of it.
  const int free = own && own->BagSize > 0 ? net::CountFreeBagSlots(*own) : 1;
  // The result is stored: false, when the pause holds the warning back, leaves it to be tried at
  // the next look.
  if (Begins(knowsOfBag_, free == 0, free >= Emptied))
    knowsOfBag_ = RaiseAutoHuntAlert(Kind::FullBag, {});
}

void HuntAlerts::HeedHealth() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // Needed here as well as in Tick, because a status message can call this at any time; a maximum
  // of zero would also spoil the division.
  if (!on_ || !own || own->Hp == 0 || own->MaxHp == 0 || rules::IsDead(*own)) return;
  const float health = static_cast<float>(own->Hp) / static_cast<float>(own->MaxHp);
  // 190 of 1000 is 0.19 and counts as low, while recovery takes 400; the gap keeps the two limits
  // apart when health hovers around 200.
  if (Begins(knowsOfHealth_, health < Low, health >= Recovered))
    knowsOfHealth_ = RaiseAutoHuntAlert(Kind::LowHealth, {});
}

// As soon as he wants any, while he sees the question.
void HuntAlerts::AskForNotices() {
  const auto& alerts = services_.Settings.Extras().Alerts;
  const bool wants = on_ && std::ranges::any_of(alerts.Actions, [](int deed) {
                       return deed >= static_cast<int>(Deed::Phone);
                     });
  // Asked when the wish begins, not at each look; switching it off and on asks once more.
  if (wants && !asked_) services_.Phone.AskNoticePermission();
  asked_ = wants;
}

void HuntAlerts::Tick(double) {
  // The argument is ignored: real time is used throughout, as in raised_ and began_, and mixing
  // clocks would upset the pauses.
  const double now = services_.Time.RealTime();
  if (now - looked_ < Every) return;
  looked_ = now;
  const bool wanted = services_.Settings.Extras().Alerts.On, on = permit_.Ask(wanted);
  // While alerts are switched off the memory is cleared at each look, so switching them on starts
  // afresh.
  if (!wanted) Forget();
  if (!around_.Entities) return;  // on his way to another place he wants to know, too
  on_ = on;
  AskForNotices();
  if (!on_) return;
  LookForGameMasters(now);
  LookIntoBag();
  HeedHealth();
}

void HuntAlerts::Check() const {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (around_.Entities && own && !last_.empty() && last_ == own->Name)
    throw std::logic_error("he is warned of himself");
  // Each kind may be raised once at the start and once more per pause. With six kinds, 60 seconds
  // allow 6 * (60 / 30 + 1) = 18.
  const double most = Kinds * ((services_.Time.RealTime() - began_) / Pause + 1);
  if (count_ > most) throw std::logic_error(std::to_string(count_) + " warnings are a storm");
}

// ---- What he is told

bool HuntAlerts::RaiseAutoHuntAlert(Kind kind, const std::string& name) {
  const auto place = static_cast<std::size_t>(kind);
  const auto deed = static_cast<Deed>(services_.Settings.Extras().Alerts.Actions[place]);
  // True means that the matter is settled, also when nothing is to be done; false means solely
  // that the pause held it back and the caller may retry.
  if (!on_ || deed == Deed::Nothing) return true;
  const double now = services_.Time.RealTime();
  if (now - raised_[place] < Pause) return false;
  raised_[place] = now;
  ++count_;
  last_ = name;
  // EndsHunt is worked out before the hunt is touched, because IsHunting answers differently after
  // the toggle.
  const HuntWarning warning{.What = kind,
                            .Key = Texts[place],
                            .Name = name,
                            .EndsHunt = deed == Deed::StopsHunt && services_.Hunt.IsHunting()};
  const std::string text = gamedata::FormatGameText(services_.Data.LookUpText(warning.Key), {name});
  services_.Messages.AutoHuntSay(text, engine::Color::Argb(Ink));
  services_.Sounds.PlayAlarm("ui/alarm_sound.wav");
  // A toggle would start a hunt that is not running, hence the IsHunting check within EndsHunt.
  if (warning.EndsHunt) services_.Hunt.ToggleAutoHunt();
  // Deeds are ranked, so this covers Phone and whatever stands above it.
  if (deed >= Deed::Phone) {
    const std::string_view ended = services_.Data.LookUpText(HuntEnd::ByWarning);
    services_.Phone.ShowNotice(
        {.Title = "Tornvale Mobile",
         .Body = warning.EndsHunt ? gamedata::FormatGameText(ended, {text}) : text,
         .Channel = std::string(services_.Data.LookUpText("TVM_W_ALERTS"))});
    services_.Buzz.Vibrate();
  }
  Warned.Raise(warning);
  // Comes last, after the hunt has been toggled and the listeners of Warned have been told the
  // cause.
  if (warning.EndsHunt) services_.Hunt.Ended.Raise({HuntEnd::ByWarning, warning.Key, warning.Name});
  return true;
}

}  // namespace automation
