/*
 * Keeps an editable copy of the settings records beside a snapshot of what was saved when the two
 * last met. Follow merges later saves into the copy, and Save does so first, lest it overwrite
 * what was changed elsewhere. Once Drop has cleared the owner's name, Follow loads everything
 * afresh for a named character.
 */
#include "automation/window/hunt_draft.h"

#include "automation/hunt/hunt_settings.h"
#include "engine/platform/json_record.h"

namespace automation {

namespace {

// Field by field: what differs from `before` stays, all else is as it is now.
template <class Record>
void Merge(Record& draft, Record& before, const Record& now) {
  // With 5 in the snapshot, a draft of 8 stays 8 even if 6 is saved now; an untouched 5 becomes 6.
  const engine::Json old = engine::ToJson(before), wished = engine::ToJson(draft);
  engine::Json merged = engine::ToJson(now);
  for (const auto& [name, value] : wished.items())
    if (value != old[name]) merged[name] = value;
  engine::FromJson(merged, draft);
  before = now;
}

template <class Record>
bool Differ(const Record& a, const Record& b) {
  return engine::ToJson(a) != engine::ToJson(b);
}

}  // namespace

void HuntDraft::TakeAll() {
  whose_ = settings_.Character();
  Macro = macroBefore_ = settings_.Macro();
  PartyBuffs = partyBuffsBefore_ = settings_.PartyBuffs();
  Town = townBefore_ = settings_.Town();
  AutoParty = autoPartyBefore_ = settings_.AutoParty();
  Extras = extrasBefore_ = settings_.Extras();
  revision_ = settings_.Revision();
}

bool HuntDraft::Follow() {
  if (whose_ != settings_.Character()) {
    TakeAll();
    return true;
  }
  if (revision_ == settings_.Revision()) return false;
  revision_ = settings_.Revision();
  // Merging Macro replaces the whole of macroBefore_, its Potion included, so the potions are
  // merged first from copies and put back afterwards.
  PotionSettings potion = Macro.Potion, potionBefore = macroBefore_.Potion;
  Merge(potion, potionBefore, settings_.Macro().Potion);
  Merge(Macro, macroBefore_, settings_.Macro());
  Macro.Potion = potion;
  Merge(PartyBuffs, partyBuffsBefore_, settings_.PartyBuffs());
  Merge(Town, townBefore_, settings_.Town());
  Merge(AutoParty, autoPartyBefore_, settings_.AutoParty());
  Merge(Extras, extrasBefore_, settings_.Extras());
  return true;
}

void HuntDraft::Save() {
  // After Drop, or once another character's settings are in, nothing may be written.
  if (whose_.empty() || whose_ != settings_.Character()) return;
  Follow();
  if (Differ(Macro, macroBefore_) || Differ(Macro.Potion, macroBefore_.Potion))
    settings_.AdoptMacroSettings(Macro);
  if (Differ(PartyBuffs, partyBuffsBefore_)) settings_.Adopt(PartyBuffs);
  if (Differ(Town, townBefore_)) settings_.Adopt(Town);
  if (Differ(AutoParty, autoPartyBefore_)) settings_.Adopt(AutoParty);
  if (Differ(Extras, extrasBefore_)) settings_.Adopt(Extras);
  TakeAll();
}

}  // namespace automation
