#include "combat/effects/skill_effect_player.h"

#include <algorithm>
#include <cmath>

#include "combat/effects/effect_limits.h"
#include "engine/core/clock.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/tables/object_row.h"
#include "render/effects/effect_player.h"
#include "render/effects/effect_store.h"
#include "world/body/body_model.h"
#include "world/body/model_store.h"
#include "world/entities/entity_scope.h"
#include "world/entities/worn_look.h"

namespace combat {

using engine::Object;
using render::EffectPlayer;

const SkillEffectTable& SkillEffectPlayer::Table() {
  const gamedata::GameSnapshot* data = services_.Models.Data();
  if (data != tableOf_) {
    table_ = data ? SkillEffectTable(*data) : SkillEffectTable();
    tableOf_ = data;
  }
  return table_;
}

world::BodyModel* SkillEffectPlayer::BodyOf(std::uint32_t uniqueId) const {
  const world::Figure* figure = services_.Scope.FigureOf(uniqueId);
  return figure ? figure->Body.get() : nullptr;
}

bool SkillEffectPlayer::PlayNamedEffect(std::uint32_t uniqueId, std::string_view name, bool loops) {
  if (Table().EffectSetRows(name).empty()) return false;
  if (loops && IsNamedEffectOn(uniqueId, name)) return true;
  if (!loops && services_.Time.BackgroundStepsRunning()) return true;  // nobody sees it
  Named named{.UniqueId = uniqueId,
              .Name = std::string(name),
              .Loops = loops,
              .GivesUpAt = services_.Time.Time() + LongestWaitForBody};
  if (!services_.Time.BackgroundStepsRunning()) PutOn(named);
  if (loops || !named.On) named_.push_back(std::move(named));
  return true;
}

void SkillEffectPlayer::EndNamedEffect(std::uint32_t uniqueId, std::string_view name) {
  std::erase_if(named_, [&](Named& named) {
    if (!named.Loops || named.UniqueId != uniqueId || named.Name != name) return false;
    End(named.Shown);
    if (named.On)
      for (const SkillEffectSetRow& row : Table().EffectSetRows(name))
        if (row.Attach == "AT_STOP" || row.Phase == "AT_STOP") PlayRow(*named.On, row, false);
    return true;
  });
}

bool SkillEffectPlayer::IsNamedEffectOn(std::uint32_t uniqueId, std::string_view name) const {
  return std::ranges::any_of(named_, [&](const Named& named) {
    return named.Loops && named.UniqueId == uniqueId && named.Name == name;
  });
}

void SkillEffectPlayer::ShowItemEffect(std::uint32_t uniqueId, std::uint32_t itemRefId) {
  const gamedata::ObjectRow* item = world::FindObject(services_.Models, itemRefId);
  if (item && !item->EffectSet.empty()) PlayNamedEffect(uniqueId, item->EffectSet);
}

void SkillEffectPlayer::ShowHit(world::Figure& target, bool critical) {
  if (!target.Body || !target.Body->IsShown() || services_.Time.BackgroundStepsRunning()) return;
  const auto [known, isNew] = hitFiles_.try_emplace(target.Spawn.RefId);
  const gamedata::ObjectRow* row =
      isNew ? world::FindObject(services_.Models, target.Spawn.RefId) : nullptr;
  if (row) {
    std::string file = "hiteffect/" + engine::ToLower(row->CodeName) + ".efp";
    if (services_.Effects.LoadEffectFile(file)) known->second = std::move(file);
  }
  const std::string_view file = !known->second.empty() ? std::string_view(known->second)
                                : critical             ? "hiteffect/hit_cri.efp"
                                                       : "hiteffect/hit.efp";
  EffectPlayer::PlayEffectOneShot(services_.Effects, file, target.Body->Root(), 1,
                                  {0, target.PlateHeight / 2, 0});
}

void SkillEffectPlayer::Step(double now, float) {
  std::erase_if(named_, [&](Named& named) {
    if (!named.On) PutOn(named);
    return !named.Loops && (named.On || now >= named.GivesUpAt);
  });
}

void SkillEffectPlayer::Forget(std::uint32_t uniqueId) {
  std::erase_if(named_, [&](Named& named) {
    if (named.UniqueId != uniqueId) return false;
    End(named.Shown);
    return true;
  });
}

void SkillEffectPlayer::End(Objects& objects) {
  for (const auto& object : objects) EffectPlayer::EndEffect(object.Get());
  objects.clear();
}

void SkillEffectPlayer::PutOn(Named& named) {
  world::BodyModel* body = BodyOf(named.UniqueId);
  if (!body) return;
  End(named.Shown);  // what was left where another body stood
  named.On = body;
  for (const SkillEffectSetRow& row : Table().EffectSetRows(named.Name)) {
    const bool atEnd = row.Attach == "AT_STOP" || row.Phase == "AT_STOP";
    if (atEnd && named.Loops) continue;
    if (Object* shown = PlayRow(*body, row, named.Loops); shown && named.Loops)
      named.Shown.emplace_back(shown);
  }
}

Object* SkillEffectPlayer::PlayRow(world::BodyModel& body, const SkillEffectSetRow& row,
                                   bool loops) {
  Object& root = body.Root();
  if (!row.StartSound.empty()) SoundAtHook(row.StartSound, root.Position());
  if (row.WhatKind() != SetRowKind::Effect) return nullptr;
  Object* const bone = row.Bone.empty() ? nullptr : body.FindBone(row.Bone);
  Object& parent = bone ? *bone : root;
  const float size = std::abs(root.Scale().x);
  EffectPlayer* player =
      EffectPlayer::PlayEffect(services_.Effects, row.Effect, parent,
                               (row.Scale == 0 ? 1 : row.Scale) * size, row.Offset(), EffectSight);
  if (!player) return nullptr;
  player->Of = body;
  player->UnscaledBy = parent;
  if (row.FadeMs > 0 || row.FadeMs2 > 0)
    player->SetEffectFades(static_cast<float>(row.FadeMs) / 1000,
                           static_cast<float>(row.FadeMs2) / 1000);
  if (!loops) player->MakeEffectOneShot();
  if (row.End > 0) player->EndEffectAfter(static_cast<float>(row.End) / 1000);
  const bool stays = row.Attach == "AT_SOURCE" || row.Attach == "AT_STOP";
  if (stays) player->Owner().SetParent(nullptr);
  return &player->Owner();
}

}  // namespace combat
