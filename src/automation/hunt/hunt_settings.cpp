#include "automation/hunt/hunt_settings.h"

#include <fmt/format.h>

#include "engine/log/app_log.h"
#include "engine/platform/json_record.h"
#include "engine/preferences/preferences.h"

namespace automation {

template <class Record>
std::string HuntSettings::KeyOf() const {
  return fmt::format("{}|{}", Record::Prefix, character_);
}

template <class Record>
void HuntSettings::Read(Record& record) const {
  record = Record();
  const std::string key = KeyOf<Record>();
  if (stored_.Has(key)) try {
      record = engine::ReadRecord<Record>(stored_.Text(key));
    } catch (const std::exception& error) {
      engine::LogGame(fmt::format("{} can't be read: {}", key, error.what()));
    }
  record.Normalize();
}

template <class Record>
void HuntSettings::Keep(const Record& record) {
  if (character_.empty()) return;
  const std::string key = KeyOf<Record>();
  stored_.SetText(key, engine::RecordTextOver(stored_.Text(key), record));
  stored_.Save();
}

template <class Record>
void HuntSettings::Adopt(Record& kept, Record settings) {
  settings.Normalize();
  kept = std::move(settings);
  Keep(kept);
}

template void HuntSettings::Adopt(PartyBuffSettings&, PartyBuffSettings);
template void HuntSettings::Adopt(AutoPartySettings&, AutoPartySettings);
template void HuntSettings::Adopt(MacroExtras&, MacroExtras);
template void HuntSettings::Adopt(TownLoopSettings&, TownLoopSettings);

void HuntSettings::Load(const std::string& character) {
  if (character == character_) return;
  character_ = character;
  Read(macro_);
  Read(macro_.Potion);
  Read(partyBuffs_);
  Read(autoParty_);
  Read(extras_);
  Read(town_);
}

void HuntSettings::AdoptMacroSettings(MacroSettings settings) {
  const std::string before = engine::RecordText(macro_.Potion);
  Adopt(macro_, std::move(settings));
  // As long as he has said nothing about draughts, `BeginWithPotions` may.
  if (stored_.Has(KeyOf<PotionSettings>()) || engine::RecordText(macro_.Potion) != before)
    Keep(macro_.Potion);
}

void HuntSettings::BeginWithPotions() {
  if (stored_.Has(KeyOf<PotionSettings>())) return;
  macro_.Potion.On = true;
  Keep(macro_.Potion);
}

}  // namespace automation
