/*
 * Builds the icons of the buff panel anew on each tick, from abnormal states, the character's own
 * buffs, academy buffs, worn sets, world buffs and premium tickets. Session messages mostly just
 * update the tables of end times, sets and world buffs, which Tick then reads. Buffs that end are
 * copied out of the panel so that they can fade after the server has dropped them. Ends are in
 * real time, so the time given to Tick must come from the same clock as Now.
 */
#include "features/skills/running_buffs.h"

#include <algorithm>
#include <fmt/format.h>

#include "engine/core/clock.h"
#include "features/items/set_lines.h"
#include "features/skills/premium_tickets.h"
#include "features/skills/skill_info.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/buff_rows.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/row_table.h"
#include "gamedata/tables/skill_row.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "hud/windows/tooltip/tooltip_window.h"
#include "net/guard/guard_values.h"
#include "net/records/academy.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/session_events.h"
#include "render/sound/sound_player.h"
#include "world/entities/abnormal_states.h"
#include "world/entities/entity_manager.h"

namespace features {

using hud::BuffIcon;

RunningBuffs::RunningBuffs(const Services& services)
    : services_(services), kit_(services.Kit), panel_(services.Kit) {
  panel_.Icons.TipLines = [this](const BuffIcon& buff) { return TipLines(buff); };
  panel_.Icons.Cancel = [this](const BuffIcon& buff) {
    // When a question is asked, nothing is sent here; the callback of the answer does it.
    if (!AskMallItemUseCancel(buff)) session_->Send(net::CancelBuff{buff.Token});
  };
  panel_.Icons.Opens = [this](const BuffIcon& buff) {
    const auto& tickets = services_.Tickets.All();
    // Icons of plain skills have no RefId. Without the test for 0 they could match a ticket whose
    // item isn't known.
    const bool isOne =
        buff.RefId != 0 &&
        std::ranges::find(tickets, buff.RefId, &hud::PremiumTicket::RefId) != tickets.end();
    if (isOne) services_.Tickets.ShowPremiumBox();
    return isOne;
  };
  panel_.Icons.Details = [this](const BuffIcon& buff) { ShowSet(buff); };
  kit_.Show(panel_);
}

void RunningBuffs::OnSession(net::GameSession& session) {
  session_ = &session;
  OnOtherCharacter();
  heard_.clear();
  // Announced anew, it begins anew.
  heard_.push_back(session.On<net::BuffBegan>([this](const net::BuffBegan& buff) {
    // With the old entry gone, EndOf works out a fresh end at the next Tick. Otherwise a token
    // used again would keep its former end.
    if (buff.TargetId == session_->OwnCharacter().UniqueId) until_.erase(buff.Token);
  }));
  heard_.push_back(session.On<net::BuffTime>([this](const net::BuffTime& time) {
    // With 2500 ms left at time 100, the end becomes 102.5. This replaces an end that EndOf had
    // worked out.
    if (time.LeftMs > 0) until_[time.Token] = Now() + time.LeftMs / 1000.0;  // 0: it isn't given
  }));
  heard_.push_back(session.On<net::TimedOwnBuff>([this](const net::TimedOwnBuff& buff) {
    // A skill of 60 seconds with 5000 extra ms ends 65 seconds from now. A skill without a length
    // stores nothing here and is left to EndOf.
    if (const double length = LengthOf(buff.SkillId); length > 0)
      until_[buff.Token] = Now() + length + buff.ExtraMs / 1000.0;
  }));
  heard_.push_back(session.On<net::BuffEnded>([this](const net::BuffEnded& ended) { End(ended); }));
  heard_.push_back(session.On<net::WorldBuffs>([this](const net::WorldBuffs& buffs) {
    // The message holds the whole list, so it replaces the former one instead of adding to it.
    worlds_.clear();
    for (const net::WorldBuff& buff : buffs.All)
      worlds_.push_back({buff, Now() + buff.SecondsLeft});
  }));
  // All of it is told anew after the next login.
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { OnOtherCharacter(); }));
  heard_.push_back(session.On<net::SetItemBuff>([this](const net::SetItemBuff& set) {
    // Keyed by set, so a set has one icon at most, and a new thing of the same set replaces the
    // old one.
    if (set.RefId != 0)
      sets_[set.SetId] = set.RefId;
    else
      sets_.erase(set.SetId);
  }));
}

// Such a one was paid for.
bool RunningBuffs::AskMallItemUseCancel(const BuffIcon& buff) {
  const gamedata::GameDataContext& data = kit_.Skin().Data();
  const gamedata::SkillRow* skill = data.Data().SkillById(buff.SkillId);
  if (!skill || !skill->CodeName.starts_with("SKILL_MALL_")) return false;
  // The answer comes later, when Tick may have rebuilt the icons. So the callback keeps a copy of
  // the token, not the reference to the icon.
  kit_.Questions.AskYesNo(
      std::string(data.LookUpText("UIIT_MSG_QUESTION_SILKMALL_ITEM_USE_CANCLE_1")),
      std::string(data.LookUpText("UIIT_MSG_QUESTION_SILKMALL_ITEM_USE_CANCLE_2")),
      [this, token = buff.Token] { session_->Send(net::CancelBuff{token}); });
  return true;
}

// The panel still holds the icons of the last Tick, and the fading copies are taken from there.
// Token 0 is shared by icons that have none, so it can't single one out, and an icon with EndedAt
// set is fading already. The sound plays once for the message, however many tokens it ends, and
// only if one of them had an entry in until_.
void RunningBuffs::End(const net::BuffEnded& ended) {
  bool own = false;
  for (const std::uint32_t token : ended.Tokens) {
    own |= until_.erase(token) > 0;
    const auto icon = std::ranges::find(panel_.Buffs, token, &BuffIcon::Token);
    if (token == 0 || icon == panel_.Buffs.end() || icon->EndedAt >= 0) continue;
    ended_.push_back(*icon);
    ended_.back().EndedAt = Now();
  }
  if (own) services_.Sounds.PlaySoundFile("ui/buf_disappear.wav");
}

void RunningBuffs::OnOtherCharacter() {
  until_.clear();
  ended_.clear();
  sets_.clear();
  worlds_.clear();
}

// Unlike OnOtherCharacter, this keeps the sets and world buffs, so they are shown again without a
// new message.
void RunningBuffs::OnLeaveWorld() {
  until_.clear();
  ended_.clear();
}

double RunningBuffs::Now() const {
  return services_.Time.RealTime();
}

double RunningBuffs::LengthOf(std::uint32_t id) const {
  const gamedata::SkillRow* skill = kit_.Skin().Data().Data().SkillById(id);
  // The row counts in milliseconds: 90000 gives 90. An unknown skill gives 0, just like one
  // without a duration.
  return skill && skill->Duration > 0 ? static_cast<double>(skill->Duration) / 1000 : 0;
}

bool RunningBuffs::IsTimed(std::uint32_t id) const {
  const gamedata::SkillRow* skill = kit_.Skin().Data().Data().SkillById(id);
  return skill && skill->TimedBuff;
}

// The first result is stored, because the duration counts from when the buff was first seen: 30000
// ms seen at 100 ends at 130 on every later tick. Worked out anew each time, the end would move
// along with the clock. An end of 0 is stored too, until a message replaces or erases it.
double RunningBuffs::EndOf(const net::OwnBuff& buff) {
  const auto known = until_.find(buff.Token);
  if (known != until_.end()) return known->second;
  const double seconds = buff.DurationMs > 0 ? buff.DurationMs / 1000.0 : LengthOf(buff.SkillId);
  return until_[buff.Token] = seconds > 0 ? Now() + seconds : 0;
}

// These icons carry no token, so End can't match them. They go as soon as their source no longer
// lists them.
void RunningBuffs::AddOthers(std::vector<BuffIcon>& shown) const {
  for (const auto& [set, item] : sets_) shown.push_back({.RefId = item});
  if (services_.Values.IsGuardValueOn(net::GuardFeature::WorldBuffs))
    for (const Running& one : worlds_)
      shown.push_back({.SkillId = one.Buff.SkillId, .Until = one.Until});
  for (const hud::PremiumTicket& ticket : services_.Tickets.All())
    shown.push_back({.RefId = ticket.RefId, .Until = ticket.Until});
}

void RunningBuffs::Tick(double now) {
  std::erase_if(worlds_, [now](const Running& one) { return one.Until <= now; });
  std::vector<BuffIcon>& shown = panel_.Buffs;
  // The panel's own vector is refilled in place. Whatever must outlast the tick has to be in
  // ended_ by now.
  shown.clear();
  if (const world::EntityManager* registry = around_.Entities.Get())
    world::EachAbnormalState(registry->States.BitsOf(registry->OwnUniqueId),
                             [&](const auto& state) { shown.push_back({.State = &state}); });
  const net::OwnCharacterState* own = kit_.OwnCharacter();
  // Without an own character, only the abnormal states stay on the panel.
  if (!own) return;
  // One whose time is over waits for the server to end it. Others only change how he looks.
  for (const net::OwnBuff& buff : own->Buffs)
    if (IsTimed(buff.SkillId))
      shown.push_back({.SkillId = buff.SkillId, .Token = buff.Token, .Until = EndOf(buff)});
  // Another one of the kind takes the place of what has ended.
  std::erase_if(ended_, [&](const BuffIcon& one) {
    return now >= one.EndedAt + hud::BuffIconRow::Fades ||
           std::ranges::find(own->Buffs, one.SkillId, &net::OwnBuff::SkillId) != own->Buffs.end();
  });
  // What a guardian may still pass on.
  if (own->Academy->MayPassBuff)
    for (const net::AcademyBuff& buff : own->Academy->Buffs)
      if (std::ranges::find(shown, buff.Id, &BuffIcon::SkillId) == shown.end())
        shown.push_back({.SkillId = buff.Id});
  AddOthers(shown);
  // The fading ones come last, so the cap below cuts them first.
  shown.insert(shown.end(), ended_.begin(), ended_.end());
  // No cap, or a negative one, means no limit. With a cap of 20 and 23 icons, the last three are
  // dropped; a buff cut off this way also ends without a fade, as End no longer finds its icon.
  const auto most = services_.Values.GuardValueOf(net::GuardFeature::BuffPanelCap);
  if (most && *most >= 0 && shown.size() > static_cast<std::size_t>(*most))
    shown.resize(static_cast<std::size_t>(*most));
}

// An abnormal state comes first, then a thing by RefId, then a skill; an icon that is none of
// these gets no lines.
std::vector<hud::InfoLine> RunningBuffs::TipLines(const BuffIcon& buff) const {
  using enum hud::InfoLine::Kind;
  const gamedata::GameDataContext& data = kit_.Skin().Data();
  if (buff.State)
    return {
        {.Text = std::string(data.LookUpTextOr(
             fmt::format("UIIT_MSG_STATE_SKILL_CURSING_{}", buff.State->Code), buff.State->Name))}};
  std::vector<hud::InfoLine> lines;
  if (const gamedata::ObjectRow* thing = data.Data().ObjectById(buff.RefId)) {
    lines.push_back({.Is = Name, .Text = std::string(data.LookUpText(thing->NameKey))});
    if (thing->AsItem() && !thing->AsItem()->SetCode.empty())
      lines.push_back({.Is = Note, .Text = std::string(kit_.Skin().Word("Whole set"))});
  } else if (const gamedata::SkillRow* skill = data.Data().SkillById(buff.SkillId)) {
    lines = services_.Skills.SkillTipLines(*skill);
  } else {
    return lines;
  }
  // Icons of world buffs have neither token nor RefId, which tells them apart from an own buff of
  // the same skill. The note names the group world that the buff belongs to.
  for (const Running& one : worlds_)
    if (buff.Token == 0 && buff.RefId == 0 && one.Buff.SkillId == buff.SkillId)
      if (const auto* world = data.Data().GroupWorlds->Find(one.Buff.Id))
        lines.push_back({.Is = Note, .Text = std::string(data.LookUpText(world->NameKey))});
  // An end of 0 is never later than now, so a buff without one shows no time, and neither does one
  // that is overdue.
  if (buff.Until > Now())
    lines.push_back(
        {.Is = Pair,
         .Text = std::string(data.LookUpTextOr("TVM_SLEEP_TIME_LEFT", "Time left")),
         .Value = std::string(std::string_view(hud::CountdownText(buff.Until - Now())))});
  return lines;
}

void RunningBuffs::ShowSet(const BuffIcon& set) const {
  if (const net::OwnCharacterState* own = kit_.OwnCharacter())
    kit_.Tooltip->Fill(SetLines(kit_.Skin().Data(), set.RefId, *own));
}

}  // namespace features
