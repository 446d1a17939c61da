/*
 * Tells the registry what each figure should carry at the moment and how to put it on, in three
 * registrations: effect sets, a tint and a pace. In each, `Wanted` lists numbers for what is on
 * him, and `PutOn` turns such a number into an attachment, or null if there is nothing to show. A
 * subscription to state changes fills `newest_` on the side, which only the choice of tint reads.
 */
#include "combat/looks/lasting_looks.h"

#include <algorithm>
#include <bit>
#include <fmt/format.h>

#include "combat/effects/skill_effect_player.h"
#include "combat/looks/set_on_body.h"
#include "engine/core/clock.h"
#include "gamedata/tables/skill_row.h"
#include "world/entities/abnormal_states.h"
#include "world/entities/entity_manager.h"

namespace combat {

using world::Attachment;
using world::Attachments;
using world::Figure;

namespace {

constexpr std::uint8_t Rages = 1;  // `SpawnRecord::ShowLevel`

// Numbers of what is to be seen: what it is of, and which.
enum class Of : std::uint64_t { State = 1, Berserk, Skill, OwnSkill };
// The kind takes the upper 32 bits and the id the lower: berserk at level 1 becomes 0x200000001.
// Kinds start at 1, so no number made here is 0, which `TintWanted` uses for none.
constexpr std::uint64_t Number(Of kind, std::uint32_t which) {
  return static_cast<std::uint64_t>(kind) << 32 | which;
}
constexpr Of KindOf(std::uint64_t number) {
  return static_cast<Of>(number >> 32);
}
constexpr auto WhichOf(std::uint64_t number) {
  return static_cast<std::uint32_t>(number);
}

// The pulse starts when this is put on. A culled body is skipped while the time goes on, so the
// tint is at the right point once he is seen again.
class TintOnBody final : public Attachment {
 public:
  TintOnBody(const PulsingTint& tint, const engine::Clocks& time)
      : tint_(tint), time_(time), since_(time.Time()) {}

  void Follow(Figure& of) override {
    if (!of.Body->IsCulled()) of.Body->SetTint(tint_.At(time_.Time() - since_));
  }
  void End(Figure& of) override { of.Body->ClearTint(); }

 private:
  PulsingTint tint_;
  const engine::Clocks& time_;
  double since_;
};

class PaceOfBody final : public Attachment {
 public:
  PaceOfBody(Figure& of, float pace) { of.Body->SetSpeed(pace); }
  void End(Figure& of) override { of.Body->SetSpeed(1); }
};

std::string_view BerserkSet(std::uint32_t level) {
  return level > 1 ? "SYSTEM_CH_HWAN2MODE" : "SYSTEM_CH_HWANMODE";
}

}  // namespace

LastingLooks::LastingLooks(world::EntityManager& registry, SkillEffectPlayer& effects,
                           const engine::Clocks& time, StallWatch& watch)
    : registry_(registry), effects_(effects), time_(time), watch_(watch) {
  changed_ = registry.States.Changed.Subscribe(
      [this](std::uint32_t id, std::uint32_t before, std::uint32_t now) {
        // `now & ~before` leaves the bits that have just come on: from 0x1 to 0x5 that is 0x4, bit
        // 2. States without a tint don't replace the one remembered; of several at once, the
        // highest bit stays.
        for (int bit = 0; bit < 32; ++bit)
          if (((now & ~before) >> bit & 1) != 0 && TintOfState(bit)) newest_[id] = bit;
      });
  AddEffects();
  AddTints();
  AddPaces();
}

void LastingLooks::AddEffects() {
  const auto wanted = [this](const Figure& of, Attachments::Numbers& carries) {
    const net::SpawnRecord& look = of.Spawn;
    for (std::uint32_t bits = registry_.States.BitsOf(look.UniqueId); bits != 0; bits &= bits - 1)
      carries.push_back(Number(Of::State, static_cast<std::uint32_t>(std::countr_zero(bits))));
    if (look.ShowLevel == Rages) carries.push_back(Number(Of::Berserk, look.BerserkLevel));
    for (const net::SpawnBuff& buff : look.Buffs)
      carries.push_back(Number(buff.Flag == 1 ? Of::OwnSkill : Of::Skill, buff.SkillId));
  };
  const auto putOn = [this](Figure& on, std::uint64_t what) -> std::unique_ptr<Attachment> {
    const std::uint32_t which = WhichOf(what);
    SetOnBody::Look look{.ByOthers = KindOf(what) == Of::Skill};
    if (KindOf(what) == Of::State) {
      if (which >= world::AbnormalStates.size() || world::AbnormalStates[which].Code.empty())
        return nullptr;
      look.Name = "PARAM_" + std::string(world::AbnormalStates[which].Code);
      look.Ask = [this, set = look.Name] { return effects_.Shows.Table().EffectSetRows(set); };
    } else if (KindOf(what) == Of::Berserk) {
      look.Name = BerserkSet(which);
      look.Ask = [this, which] { return effects_.Shows.Table().EffectSetRows(BerserkSet(which)); };
    } else {
      look.Name = fmt::format("look of skill {}", which);
      // The motion group is copied here, so later asks use the one he had when this was put on.
      look.Ask = [this, which, group = std::string(on.Body->MotionGroup())]() -> SetOnBody::Rows {
        const gamedata::SkillRow* skill = effects_.Shows.Skill(which);
        if (!skill) return {};
        return effects_.Shows.Of(group, effects_.Shows.PlayedSkillRow(*skill)).Rows;
      };
    }
    // The constructor already shows the set. If nothing came of it, it is dropped, so a set with
    // rows only for its end is not put on and plays nothing later.
    auto shown = std::make_unique<SetOnBody>(effects_.Rows, watch_, std::move(look), on);
    return shown->ShowsAnything() ? std::move(shown) : nullptr;
  };
  registry_.Attached.Add({.Wanted = wanted, .PutOn = putOn});
}

void LastingLooks::AddTints() {
  registry_.Attached.Add(
      {.Wanted =
           [this](const Figure& of, Attachments::Numbers& carries) {
             if (const std::uint64_t tint = TintWanted(of)) carries.push_back(tint);
           },
       .PutOn = [this](Figure&, std::uint64_t what) -> std::unique_ptr<Attachment> {
         const auto tint = TintOf(what);
         return tint ? std::make_unique<TintOnBody>(*tint, time_) : nullptr;
       }});
}

std::uint64_t LastingLooks::TintWanted(const Figure& of) {
  const std::uint32_t bits = registry_.States.BitsOf(of.UniqueId());
  if (bits != 0) {
    const auto newest = newest_.find(of.UniqueId());
    // The remembered state counts only while its bit is on: bits 0x12 with newest 4 give state 4,
    // but bits 0x2 fall through to the lowest bit with a tint.
    if (newest != newest_.end() && (bits >> newest->second & 1) != 0)
      return Number(Of::State, static_cast<std::uint32_t>(newest->second));
    for (int bit = 0; bit < 32; ++bit)
      if ((bits >> bit & 1) != 0 && TintOfState(bit))
        return Number(Of::State, static_cast<std::uint32_t>(bit));
  }
  const auto& buffs = of.Spawn.Buffs;
  // Read from the back, as the last buff counts as the newest. Own skills get `Of::Skill` here
  // too, the only skill kind `TintOf` knows.
  for (auto buff = buffs.rbegin(); buff != buffs.rend(); ++buff)
    if (effects_.Traits.Of(buff->SkillId).Tint) return Number(Of::Skill, buff->SkillId);
  return of.Spawn.ShowLevel == Rages ? Number(Of::Berserk, of.Spawn.BerserkLevel) : 0;
}

// Takes only numbers from `TintWanted`: a state's tint is dereferenced unchecked, since a state is
// chosen there only if it has one. Berserk is chosen without that test, so its rows may yield
// none.
std::optional<PulsingTint> LastingLooks::TintOf(std::uint64_t wanted) {
  if (KindOf(wanted) == Of::Skill) return effects_.Traits.Of(WhichOf(wanted)).Tint;
  if (KindOf(wanted) == Of::State) return *TintOfState(static_cast<int>(WhichOf(wanted)));
  for (const SkillEffectSetRow& row :
       effects_.Shows.Table().EffectSetRows(BerserkSet(WhichOf(wanted))))
    if (auto tint = TintOfControl(row.Control)) return tint;
  return std::nullopt;
}

// Whoever is frozen stays in his pose.
void LastingLooks::AddPaces() {
  constexpr std::uint32_t Frozen = 0x1, Frostbitten = 0x2, Slowed = 0x100;  // numbers of ours too
  registry_.Attached.Add(
      {.Wanted =
           [this](const Figure& of, Attachments::Numbers& carries) {
             const std::uint32_t bits = registry_.States.BitsOf(of.UniqueId());
             if (of.Held) return carries.push_back(Frozen);
             // At most one pace is asked for, and this order decides: bits 0x102 hold both states
             // and give Slowed, so 0.75 and not 0.5.
             for (const std::uint32_t state : {Slowed, Frostbitten})
               if ((bits & state) != 0) return carries.push_back(state);
           },
       .PutOn = [](Figure& on, std::uint64_t state) -> std::unique_ptr<Attachment> {
         const float pace = state == Frozen ? 0 : state == Slowed ? 0.75f : 0.5f;
         return std::make_unique<PaceOfBody>(on, pace);
       }});
}

}  // namespace combat
