#pragma once

#include <cstdint>
#include <string>

#include "automation/hunt/hunt_records.h"

namespace automation {

class HuntSettings;

// The copy that the windows edit, while the hunt goes on by what is saved. Owned by the app; main
// thread only.
class HuntDraft {
 public:
  explicit HuntDraft(HuntSettings& settings) : settings_(settings) {}

  MacroSettings Macro;
  PartyBuffSettings PartyBuffs;
  TownLoopSettings Town;
  AutoPartySettings AutoParty;
  MacroExtras Extras;

  // What was saved elsewhere since comes in, but for what has been changed here. True: it did.
  bool Follow();
  void Save();
  void Drop() { whose_.clear(); }  // what was changed here

 private:
  void TakeAll();

  HuntSettings& settings_;
  MacroSettings macroBefore_;
  PartyBuffSettings partyBuffsBefore_;
  TownLoopSettings townBefore_;
  AutoPartySettings autoPartyBefore_;
  MacroExtras extrasBefore_;
  std::string whose_;
  std::uint32_t revision_ = 0;
};

}  // namespace automation
