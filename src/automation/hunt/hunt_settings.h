#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "automation/hunt/hunt_records.h"
#include "engine/core/event.h"

namespace engine {
class Preferences;
}

namespace automation {

enum class HuntFeature : std::uint8_t;

// How the present character hunts. Each change is kept at once, under his name, and whatever
// another build has written beside it stays. Owned by the app; main thread only.
class HuntSettings {
 public:
  explicit HuntSettings(engine::Preferences& stored) : stored_(stored) {}

  void Load(const std::string& character);  // the same one again changes nothing
  const std::string& Character() const { return character_; }
  std::uint32_t Revision() const { return revision_; }  // another one after each change

  // All that another character of this device has set takes the place of the own settings. Whether
  // he follows somebody now is no setting.
  void CopyHuntSettings(const std::string& name);
  std::vector<std::string> Others() const;  // who have any

  const MacroSettings& Macro() const { return macro_; }
  void AdoptMacroSettings(MacroSettings settings);
  // A beginner, who has never said anything about draughts, has them taken once he hunts.
  void BeginWithPotions();

  const PartyBuffSettings& PartyBuffs() const { return partyBuffs_; }
  const AutoPartySettings& AutoParty() const { return autoParty_; }
  const MacroExtras& Extras() const { return extras_; }
  const TownLoopSettings& Town() const { return town_; }
  void Adopt(PartyBuffSettings settings) { Adopt(partyBuffs_, std::move(settings)); }
  void Adopt(AutoPartySettings settings) { Adopt(autoParty_, std::move(settings)); }
  void Adopt(MacroExtras settings) { Adopt(extras_, std::move(settings)); }
  void Adopt(TownLoopSettings settings) { Adopt(town_, std::move(settings)); }
  void Switch(HuntFeature kind, bool on);  // of those that have a switch here

 private:
  void ReadAll();
  template <class Record>
  std::string KeyOf() const;
  template <class Record>
  void Read(Record& record) const;
  template <class Record>
  void Keep(const Record& record);
  template <class Record>
  void Adopt(Record& kept, Record settings);

  engine::Preferences& stored_;
  std::string character_;
  std::uint32_t revision_ = 0;
  MacroSettings macro_;
  PartyBuffSettings partyBuffs_;
  AutoPartySettings autoParty_;
  MacroExtras extras_;
  TownLoopSettings town_;
};

}  // namespace automation
