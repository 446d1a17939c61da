/*
 * Tells the hunt which monsters the player has named to be left alone. Tick refreshes the permit
 * and watches for changes, and WordOf answers for a monster from a cache by kind that Tick
 * empties.
 */
#include "automation/company/avoid_list.h"

#include <algorithm>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/platform/texts.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"

namespace automation {

AvoidList::AvoidList(const Services& services)
    : services_(services), permit_(services.App, HuntFeature::Avoid) {
  // The hunt gets a reference to this object, so it must stay where it was constructed.
  services_.Hunt.Join(*this);
}

// By its code or by what it is called on the screen.
bool AvoidList::IsNamed(std::uint32_t kind) const {
  const gamedata::ObjectRow* row = services_.Data.Data().ObjectById(kind);
  if (!row) return false;
  const std::string_view name = services_.Data.LookUpText(row->NameKey);
  return std::ranges::any_of(services_.Settings.Extras().Avoid, [&](const std::string& avoided) {
    return engine::EqualIgnoringCase(avoided, row->CodeName) ||
           engine::EqualIgnoringCase(avoided, name);
  });
}

TargetWord AvoidList::WordOf(const HuntMonster& monster) const {
  // While switched off nothing is looked up or remembered.
  if (!on_) return TargetWord::None;
  const auto known = known_.find(monster.Kind);
  // The list is compared once for a kind; later monsters of that kind take the stored answer, a
  // "no" included.
  const bool named = known != known_.end()
                         ? known->second
                         : known_.emplace(monster.Kind, IsNamed(monster.Kind)).first->second;
  return named ? TargetWord::Avoided : TargetWord::None;
}

void AvoidList::Tick(double now) {
  constexpr double Every = 0.5;
  // A negative asked_ means never asked, so the first tick always goes through.
  if (now - asked_ < Every && asked_ >= 0) return;
  asked_ = now;
  on_ = permit_.Ask(!services_.Settings.Extras().Avoid.empty());
  const std::uint32_t revision = services_.Settings.Revision(),
                      generation = services_.Data.Generation();
  // Either a changed list or reloaded game data can make stored answers wrong.
  if (revision == revision_ && generation == generation_) return;
  revision_ = revision;
  generation_ = generation;
  known_.clear();
}

}  // namespace automation
