/*
 * Puts the counts of a sleep journal and those of a life in the realm under common names, then
 * checks that both grow by the same amounts. Compare is fed one look after another: it keeps the
 * previous look and, by name, the last pair of amounts that stood still on both sides. Totals are
 * not compared, since each side starts from its own number.
 */
#include "dice/tally.h"

#include <cmath>
#include <fmt/format.h>

#include "automation/powersave/sleep_journal.h"
#include "dice/finding.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/level_table.h"
#include "realm/things/ledger.h"

namespace dice {

Tally TallyOf(const automation::SleepJournal& journal) {
  const automation::HuntExpStatistics& hunt = journal.HuntStats;
  return {{"kills", hunt.Kills},
          {"finds", static_cast<double>(hunt.ItemsPicked)},
          {"deaths", journal.EventLog.OwnDeaths},
          {"sales", journal.SalesLog.SaleCount},
          {"gold", static_cast<double>(hunt.GoldGained(journal.Progress))},
          {"skill points", static_cast<double>(hunt.SpGained(journal.Progress))},
          {"percent of experience", hunt.ExpGained(journal.Progress)}};
}

Tally TallyOf(realm::PracticeCharacter& one, const gamedata::ReferenceData& data) {
  const realm::Ledger::Life& life = realm::Ledger::LifeOf(one);
  const net::OwnCharacterState& own = one.State;
  // Level 7 with 40 from PercentOf makes 740, so the amount keeps growing across a new level.
  return {
      {"kills", life.Kills},
      {"finds", life.Finds},
      {"gains", life.Gains},
      {"deaths", life.Deaths},
      {"sales", life.Sales},
      {"gold", static_cast<double>(own.Gold)},
      {"skill points", own.SkillPoints},
      {"percent of experience", own.Level * 100.0 + data.Levels->PercentOf(own.Level, own.Exp)}};
}

void Tallies::Compare(Look now) {
  constexpr double Same = 0.001;
  // Another journal counts from its own start, so this look is only stored for the next one.
  if (std::abs(now.Session - last_.Session) >= 1) {
    last_ = {};
    Forget();
  }
  for (const auto& [what, ours] : now.Ours) {
    const double theirs = now.Theirs.at(what);
    const auto before = last_.Ours.find(what);
    if (before == last_.Ours.end() || before->second != ours || last_.Theirs.at(what) != theirs)
      continue;
    const Amounts settled{now.Cuts, now.Theirs.at("gains"), ours, theirs};
    // The first settled pair is its own baseline, which makes both differences 0. Later the
    // baseline moves to each settled pair, even where the check below is skipped.
    const auto [known, isNew] = agreed_.try_emplace(what, settled);
    const Amounts agreed = std::exchange(known->second, settled);
    const double counted = ours - agreed.Ours, booked = theirs - agreed.Theirs;
    // A present comes as what he finds does, and so does what he buys of others.
    if (what == "finds" && settled.Gains != agreed.Gains) continue;
    // What was told in the moment of a cut may never have come.
    const bool heardAll = now.Cuts == agreed.Cuts;
    // From 3 and 10 to 5 and 11, the journal has counted 2 and the realm 1: a finding. The reverse
    // is one only if no cut came between.
    if (counted > booked + Same || (heardAll && counted < booked - Same))
      throw Finding(fmt::format("The journal has counted {:.5g} {}, the realm {:.5g}", counted,
                                what, booked));
  }
  last_ = std::move(now);
}

}  // namespace dice
