#include "automation/company/hunt_alerts.h"

#include <algorithm>
#include <utility>

#include "automation/company/action_watch.h"
#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/core/clock.h"
#include "engine/phone/phone_layer.h"
#include "features/chat/chat.h"
#include "features/messages/game_messages.h"
#include "features/own/own_character.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/texts/format_game_text.h"
#include "net/records/actions.h"
#include "net/records/bag_rules.h"
#include "net/records/messages.h"
#include "net/session/game_session.h"
#include "render/sound/sound_player.h"
#include "world/entities/entity_manager.h"

namespace automation {

namespace {

constexpr double Every = 0.5, Pause = 30, LongAgo = -1e9;  // seconds
constexpr float Low = 0.2f;                                // of his health
constexpr std::uint32_t Ink = 0xEFFF1100;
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
  raised_.fill(LongAgo);
}

void HuntAlerts::OnSession(net::GameSession& session) {
  heard_.clear();
  heard_.push_back(session.On<net::UniqueMonsterNotice>(
      [this](const net::UniqueMonsterNotice& notice) { OnAlertUniqueNotice(notice); }));
  // Whom the player has blocked nobody hears.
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

void HuntAlerts::OnOtherCharacter() {
  raised_.fill(LongAgo);
  masters_.clear();
  wasFull_ = wasLow_ = false;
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
  if (message.Kind == net::ChatKind::Whisper && own && message.Sender != own->Name &&
      message.SenderId != own->UniqueId)
    RaiseAutoHuntAlert(Kind::Whisper, message.Sender);
}

void HuntAlerts::HearAction(const net::ActionRecord& action) {
  if (!on_ || !around_.Entities) return;
  const std::uint32_t own = around_.Entities->OwnUniqueId;
  if (std::ranges::find(action.Hits, own, &net::HitRecord::TargetId) == action.Hits.end()) return;
  const HuntStriker by = services_.App.StrikerBehind(action.CasterId);
  if (by.Of != HuntStriker::Side::Stranger && by.Of != HuntStriker::Side::Party) return;
  const world::EntityRecord* one = around_.Entities->Entities.Find(by.Id);
  RaiseAutoHuntAlert(Kind::Attack, one ? one->Spawn.Name : std::string("?"));
}

// Each is told once, as long as he stays.
void HuntAlerts::LookForGameMasters() {
  std::set<std::string> near;
  std::string newcomer;
  around_.Entities->Entities.Each([&](const world::EntityRecord& one) {
    if (!IsGameMaster(one.Spawn)) return;
    near.insert(one.Spawn.Name);
    if (!masters_.contains(one.Spawn.Name)) newcomer = one.Spawn.Name;
  });
  masters_ = std::move(near);
  if (!newcomer.empty()) RaiseAutoHuntAlert(Kind::GameMaster, newcomer);
}

void HuntAlerts::LookAtHimself() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const auto self = services_.App.Self();
  if (!own || !self) return;
  if (!std::exchange(wasFull_, !net::FirstFreeSlot(*own)) && wasFull_)
    RaiseAutoHuntAlert(Kind::FullBag, {});
  const bool low = !self->Dead && self->Health < Low;
  if (!std::exchange(wasLow_, low) && low) RaiseAutoHuntAlert(Kind::LowHealth, {});
}

// As soon as he wants any, while he sees the question.
void HuntAlerts::AskForNotices() {
  const auto& alerts = services_.Settings.Extras().Alerts;
  const bool wants = on_ && std::ranges::any_of(alerts.Actions, [](int deed) {
                       return deed >= static_cast<int>(Deed::Phone);
                     });
  if (wants && !asked_) services_.Phone.AskNoticePermission();
  asked_ = wants;
}

void HuntAlerts::Tick(double) {
  const double now = services_.Time.RealTime();
  if (now - looked_ < Every) return;
  looked_ = now;
  on_ = permit_.Ask(services_.Settings.Extras().Alerts.On);
  AskForNotices();
  if (!on_ || !around_.Entities) return;
  LookForGameMasters();
  LookAtHimself();
}

// ---- What he is told

void HuntAlerts::RaiseAutoHuntAlert(Kind kind, const std::string& name) {
  const auto place = static_cast<std::size_t>(kind);
  const auto deed = static_cast<Deed>(services_.Settings.Extras().Alerts.Actions[place]);
  const double now = services_.Time.RealTime();
  if (!on_ || deed == Deed::Nothing || now - raised_[place] < Pause) return;
  raised_[place] = now;
  const std::string text =
      gamedata::FormatGameText(services_.Data.LookUpText(Texts[place]), {name});
  services_.Messages.AutoHuntSay(text, engine::Color::Argb(Ink));
  services_.Sounds.PlayAlarm("ui/alarm_sound.wav");
  if (deed >= Deed::Phone) {
    services_.Phone.ShowNotice({.Title = "Tornvale Mobile",
                                .Body = text,
                                .Channel = std::string(services_.Data.LookUpText("TVM_W_ALERTS"))});
    services_.Phone.Vibrate();
  }
  if (deed != Deed::StopsHunt || !services_.Hunt.IsHunting()) return;
  services_.Hunt.ToggleAutoHunt();
  services_.Hunt.Ended.Raise({Texts[place], {}, name});
}

}  // namespace automation
