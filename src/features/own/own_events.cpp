/*
 * Turns records about the own character and those around him into system log lines, notices,
 * sounds, effects and the HUD's berserk state. OnSession subscribes to the session's records,
 * OnRegistry to changes of abnormal states, and OnWorld supplies the entities over which gains and
 * level effects are shown. asksBerserk_ links the player's wish to the later record that grants
 * it, and OnLeaveWorld drops it.
 */
#include "features/own/own_events.h"

#include <fmt/format.h>
#include <string>
#include <utility>

#include "combat/actions/action_playback.h"
#include "combat/effects/skill_effect_player.h"
#include "features/messages/game_messages.h"
#include "hud/hud_kit.h"
#include "hud/kit/colors.h"
#include "hud/kit/grouped_amount.h"
#include "hud/panels/messages/system_log_panel.h"
#include "net/records/actions.h"
#include "net/records/entities.h"
#include "net/records/growth.h"
#include "net/records/messages.h"
#include "net/records/own_character.h"
#include "net/records/revival.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "render/sound/sound_player.h"
#include "rules/revival.h"
#include "world/entities/abnormal_states.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"

namespace features {

OwnEvents::OwnEvents(hud::HudKit& kit, GameMessages& messages, render::SoundPlayer& sounds)
    : kit_(kit), messages_(messages), sounds_(sounds) {
  kit_.UseBerserk = [this] {
    if (rules::IsDead(session_->OwnCharacter())) return;
    // Set before sending, so that it stands even if the answer comes from within Send.
    asksBerserk_ = true;
    session_->Send(net::Berserk{});
  };
}

void OwnEvents::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(session.On<net::ExpChanged>(
      [this](const net::ExpChanged& change) { OnExpSpChange(change); }));
  heard_.push_back(
      session.On<net::LevelUp>([this](const net::LevelUp& up) { OnLevelUp(up.UniqueId); }));
  heard_.push_back(
      session.On<net::StateSound>([this](const net::StateSound& sound) { PlayStateSound(sound); }));
  heard_.push_back(session.On<net::EntityStateChanged>(
      [this](const net::EntityStateChanged& change) { OnLifeStateChange(change); }));
  heard_.push_back(session.On<net::TextMessage>(
      [this](const net::TextMessage& message) { OnServerText(message); }));
}

void OwnEvents::OnRegistry(world::EntityManager& registry) {
  // Assigning replaces the subscription to an earlier registry. The handler holds this one by
  // reference, so the registry must live as long as the subscription does.
  states_ = registry.States.Changed.Subscribe(
      [this, &registry](std::uint32_t id, std::uint32_t before, std::uint32_t now) {
        if (!registry.IsOwn(id)) return;
        ShowSkillCursingState(before, now);
        constexpr std::uint32_t Afraid = 0x200;  // he turns away from whoever he faces
        // Acts just when fear sets in: before 0 and now 0x200 clears the selection, while 0x200 in
        // both leaves a later choice alone.
        if ((now & ~before & Afraid) != 0) registry.Targets.SelectEntity(0);
      });
}

void OwnEvents::OnLeaveWorld() {
  kit_.BerserkOn = asksBerserk_ = false;
}

// An amount of 0 gets no line, and a loss is handed on with its minus sign. Experience and skill
// experience are told apart, so one record can give two lines.
void OwnEvents::OnExpSpChange(const net::ExpChangeRecord& change) {
  const auto tell = [this](std::string_view key, std::int64_t amount) {
    messages_.AddSystemLogLine(messages_.TextOf(key, {hud::GroupedAmount(amount)}),
                               hud::SystemLogPanel::Gain);
  };
  if (change.TellsLevel)
    messages_.AddNoticeLine(
        messages_.TextOf("UIIT_MSG_STRGERR_LEVEL", {std::to_string(change.Level)}));
  if (change.Experience > 0) tell("UIIT_MSG_STATE_GAIN_EXP", change.Experience);
  if (change.Experience < 0) tell("UIIT_MSG_STATE_LOSE_EXP", change.Experience);
  if (change.SkillExperience > 0) tell("UIIT_MSG_STATE_GET_SKILL_EXP", change.SkillExperience);
  ShowGains(change);
}

// Needs a source and the playback service of the present world; otherwise the log lines must do.
// Losses aren't shown here, as show skips amounts that aren't positive.
void OwnEvents::ShowGains(const net::ExpChangeRecord& change) const {
  const world::EntityManager* entities = around_.Entities.Get();
  auto* fights =
      entities && change.SourceId != 0 ? entities->FindService<combat::ActionPlayback>() : nullptr;
  if (!fights) return;
  const auto show = [&](std::int64_t amount, std::string_view of, engine::Color ink) {
    if (amount > 0)
      fights->Show.AddGain(
          change.SourceId,
          fmt::format("+{} {}", std::string_view(hud::GroupedNumber(amount)), kit_.Skin().Word(of)),
          ink);
  };
  show(change.Experience, "EXP", hud::ink::Saffron);
  show(change.SkillExperience, "Skill EXP", hud::ink::Fine);
}

void OwnEvents::OnLevelUp(std::uint32_t uniqueId) {
  const world::EntityManager* entities = around_.Entities.Get();
  if (!entities) return;
  const bool pet = world::GetEntityKind(*entities, uniqueId) == net::EntityKind::Pet;
  if (auto* effects = entities->FindService<combat::SkillEffectPlayer>())
    effects->PlayNamedEffect(uniqueId, pet ? "SYSTEM_PET_LEVEL_UP" : "SYSTEM_LEVELUP");
  // The character, a cos known as his and his mount all count as own. The check for 0 keeps an
  // unknown id from matching an OwnMount that is 0.
  const bool own = entities->IsOwn(uniqueId) || entities->Side.OwnCosKnown(uniqueId) ||
                   (uniqueId != 0 && uniqueId == entities->OwnMount);
  if (own) sounds_.FindEffectSoundRow({"UI", "SND_LEVUP", "*", "CHINESS", "*", "*"});
}

// Worn things that are nearly broken, or are; and what was mended or rises again.
void OwnEvents::PlayStateSound(const net::StateSound& sound) {
  // Asked first, because in such a record Value doesn't tell wear: 0 means risen, anything else
  // mended.
  if (sound.Kind >= net::StateSound::Service && sound.Limit == net::StateSound::Served)
    return sounds_.PlayUiSound(sound.Value == 0 ? "SND_REVIVE" : "SND_REPAIR");
  if (sound.Kind > net::StateSound::LastSlot || sound.Limit == 0) return;
  // With a Limit of 5, a Value of 0 sounds as broken, 3 as in danger, and 6 makes no sound.
  if (sound.Value <= 0)
    sounds_.PlayUiSound("SND_EQBREAK");
  else if (sound.Value <= sound.Limit)
    sounds_.PlayUiSound("SND_EQDANGER");
}

void OwnEvents::OnLifeStateChange(const net::EntityStateChanged& change) {
  if (change.UniqueId != session_->OwnCharacter().UniqueId) return;
  if (change.Kind == net::EntityStateChanged::Change::Visibility) SetBerserkState(change.Value);
}

// Any state but 1 ends berserk on the HUD. The gauge is emptied only if he had asked for it, and
// the exchange uses that wish up, so being told again leaves newly won points alone. A state other
// than 1 doesn't touch the wish.
void OwnEvents::SetBerserkState(std::uint8_t state) {
  constexpr std::uint8_t Berserk = 1;
  kit_.BerserkOn = state == Berserk;
  // In the next place he is told of it anew, and may have won points since it began.
  if (kit_.BerserkOn && std::exchange(asksBerserk_, false))
    session_->ChangeOwn({}).BerserkGauge = 0;
}

void OwnEvents::ShowSkillCursingState(std::uint32_t before, std::uint32_t now) {
  const auto tell = [this](std::string_view key, const world::AbnormalState& state) {
    const std::string text = messages_.TextOf(fmt::format("{}{}", key, state.Code));
    // A state without a text of its own passes in silence.
    if (text.empty()) return;
    messages_.AddSystemLogLine(text, hud::SystemLogPanel::State);
    messages_.AddNoticeLine(text);
  };
  // The exclusive or leaves the bits that differ. From binary 0101 to 0110 these are bits 0 and 1:
  // bit 0 is now clear and tells a release, bit 1 is set and tells a beginning.
  world::EachAbnormalState(before ^ now, [&](const world::AbnormalState& state) {
    // The bit number is the state's index in AbnormalStates, so state must refer to the table's
    // own element; a copy would give a meaningless distance.
    const auto bit = static_cast<std::uint32_t>(&state - world::AbnormalStates.data());
    tell((now >> bit & 1) != 0 ? "UIIT_MSG_STATE_SKILL_CURSING_"
                               : "UIIT_MSG_STATE_SKILL_CURSING_RELEASE_",
         state);
  });
}

// The code and text are resolved by GameMessages, and an empty result adds no line.
void OwnEvents::OnServerText(const net::TextMessage& message) {
  const std::string text = messages_.ServerTextOf(message.Code, message.Text);
  if (!text.empty()) messages_.AddSystemLogLine(text);
}

}  // namespace features
