/*
 * Holds the hunting records of one character in memory and writes each change through to the
 * preferences, under keys made of a record's prefix and his name. `Load` sets the name and reads
 * everything; after that changes go through `Adopt`, which normalizes, replaces the record and
 * calls `Keep`. `Switch` edits copies and hands them to the same path. The revision rises with
 * each reading and each keeping, so that others can notice a change by comparing it.
 */
#include "automation/hunt/hunt_settings.h"

#include <fmt/format.h>
#include <set>
#include <utility>

#include "automation/hunt/hunt_rules.h"
#include "engine/log/app_log.h"
#include "engine/platform/json_record.h"
#include "engine/preferences/preferences.h"

namespace automation {

namespace {

// Of all texts that say how a character is played for him, whoever keeps them.
constexpr std::string_view Prefixes[] = {
    "Macro_",        "MacroParty_",  "MacroPotion_",      "MacroAutoParty_",
    "MacroAlchemy_", "AutoAlchemy_", "AutoAlchemyStats_", "MacroExtras_",
    "MacroPet_",     "PetFilter_",   "MacroTown_"};

}  // namespace

template <class Record>
std::string HuntSettings::KeyOf() const {
  return fmt::format("{}|{}", Record::Prefix, character_);
}

template <class Record>
void HuntSettings::Read(Record& record) const {
  record = Record();
  const std::string key = KeyOf<Record>();
  // The record is back at its defaults before this. A text that throws leaves them in place and is
  // only logged, and `Normalize` runs in either case.
  if (stored_.Has(key)) try {
      record = engine::ReadRecord<Record>(stored_.Text(key));
    } catch (const std::exception& error) {
      engine::LogGame(fmt::format("{} can't be read: {}", key, error.what()));
    }
  record.Normalize();
}

template <class Record>
void HuntSettings::Keep(const Record& record) {
  ++revision_;
  // Before a name is loaded the change lives in memory alone, yet the revision has already risen.
  if (character_.empty()) return;
  const std::string key = KeyOf<Record>();
  // The new values are laid over the stored text, which is how foreign entries in it survive.
  stored_.SetText(key, engine::RecordTextOver(stored_.Text(key), record));
  stored_.Save();
}

template <class Record>
void HuntSettings::Adopt(Record& kept, Record settings) {
  settings.Normalize();
  kept = std::move(settings);
  Keep(kept);
}

// The header's inline overloads call this template, whose body is visible only here. Without these
// instantiations other sources would not link; a new record with such an overload needs its own
// line.
template void HuntSettings::Adopt(PartyBuffSettings&, PartyBuffSettings);
template void HuntSettings::Adopt(AutoPartySettings&, AutoPartySettings);
template void HuntSettings::Adopt(MacroExtras&, MacroExtras);
template void HuntSettings::Adopt(TownLoopSettings&, TownLoopSettings);

void HuntSettings::Load(const std::string& character) {
  if (character == character_) return;
  character_ = character;
  ReadAll();
}

void HuntSettings::ReadAll() {
  ++revision_;
  // `Read` resets the whole record, `Potion` included, so the potions must be read after `macro_`.
  Read(macro_);
  Read(macro_.Potion);
  Read(partyBuffs_);
  Read(autoParty_);
  Read(extras_);
  Read(town_);
}

void HuntSettings::CopyHuntSettings(const std::string& name) {
  if (character_.empty() || name == character_) return;
  // Whether he follows is part of the extras, which are about to be overwritten. It is remembered
  // here and put back after the reading.
  const bool follows = extras_.Follow.On;
  for (const std::string_view prefix : Prefixes) {
    const std::string from = fmt::format("{}|{}", prefix, name);
    const std::string to = fmt::format("{}|{}", prefix, character_);
    // What the other has not stored is deleted here as well, so that he ends up with the same
    // defaults and not with a mixture.
    stored_.Has(from) ? stored_.SetText(to, stored_.Text(from)) : stored_.Delete(to);
  }
  stored_.Save();
  ReadAll();
  Switch(HuntFeature::Follow, follows);
}

std::vector<std::string> HuntSettings::Others() const {
  std::set<std::string> names;
  // One name may turn up under several prefixes; the set keeps it once and sorted. The bar after
  // the prefix is cut off too: from "Macro_|abc" 7 characters go, and "abc" is left.
  for (const std::string_view prefix : Prefixes)
    for (const std::string& key : stored_.KeysFrom(fmt::format("{}|", prefix)))
      names.insert(key.substr(prefix.size() + 1));
  names.erase(character_);
  return {names.begin(), names.end()};
}

void HuntSettings::AdoptMacroSettings(MacroSettings settings) {
  // `Adopt` replaces `macro_` together with its potions, so their former state has to be taken as
  // text beforehand.
  const std::string before = engine::RecordText(macro_.Potion);
  Adopt(macro_, std::move(settings));
  // As long as he has said nothing about draughts, `BeginWithPotions` may.
  if (stored_.Has(KeyOf<PotionSettings>()) || engine::RecordText(macro_.Potion) != before)
    Keep(macro_.Potion);
}

void HuntSettings::Switch(HuntFeature kind, bool on) {
  MacroSettings macro = macro_;
  AutoPartySettings party = autoParty_;
  MacroExtras extras = extras_;
  TownLoopSettings town = town_;
  const auto turn = [on, this](auto& record, bool& part) {
    // Nothing is stored and the revision stays when the switch already stands as wanted.
    if (std::exchange(part, on) != on) Adopt(record);
  };
  switch (kind) {
    case HuntFeature::AutoParty:
      return turn(party, party.On);
    case HuntFeature::TownLoop:
      return turn(town, town.On);
    case HuntFeature::Stats:
      return turn(extras, extras.Stats.On);
    case HuntFeature::SkillUp:
      return turn(extras, extras.SkillUp.On);
    case HuntFeature::Alerts:
      return turn(extras, extras.Alerts.On);
    case HuntFeature::KillSteal:
      return turn(extras, extras.KillSteal.On);
    case HuntFeature::Statistics:
      return turn(extras, extras.Statistics);
    case HuntFeature::Follow:
      // Turning on following ends luring, and the other way round below. Both changes are made in
      // one copy and so reach the store together; turning one off leaves the other as it was.
      extras.Lure.On = extras.Lure.On && !on;
      return turn(extras, extras.Follow.On);
    case HuntFeature::Lure:
      extras.Follow.On = extras.Follow.On && !on;
      return turn(extras, extras.Lure.On);
    case HuntFeature::Potion:
      macro.Potion.On = on;
      return AdoptMacroSettings(std::move(macro));
    case HuntFeature::SleepMode:
      macro.SleepMode = on;
      return AdoptMacroSettings(std::move(macro));
    default:
      return;
  }
}

void HuntSettings::BeginWithPotions() {
  // The stored key itself is the sign that he has made a choice, even if that was to turn potions
  // off. `Keep` writes it, so for a named character a second call ends here.
  if (stored_.Has(KeyOf<PotionSettings>())) return;
  macro_.Potion.On = true;
  Keep(macro_.Potion);
}

}  // namespace automation
