/*
 * Compares pictures of the stage to undo what a staging did. In Return the object itself is the
 * picture from before, `then` shows what the staging made of it, and `now` tells whether something
 * has changed since. Stored preferences go back first, as they don't need the world; windows,
 * questions, people, things, target and own state follow only while he is in it.
 */
#include "devtools/staging/moment.h"

#include <algorithm>
#include <iterator>
#include <tuple>
#include <vector>

#include "devtools/staging/stage.h"
#include "engine/core/engine.h"
#include "hud/game_hud.h"
#include "hud/registry/window_rows.h"
#include "realm/realm.h"
#include "realm/world/stand_ins.h"
#include "world/entities/entity_manager.h"

namespace devtools {
namespace {

using Own = net::OwnCharacterState;

// What belongs to a group, a quest or a servant has its own ways.
constexpr std::tuple Parts{&Own::Level,
                           &Own::HighestLevel,
                           &Own::Exp,
                           &Own::SkillExp,
                           &Own::Gold,
                           &Own::SkillPoints,
                           &Own::StatPoints,
                           &Own::BerserkGauge,
                           &Own::Hp,
                           &Own::Mp,
                           &Own::Inventory,
                           &Own::AvatarItems,
                           &Own::QuickSlots,
                           &Own::LifeState,
                           &Own::StateByte,
                           &Own::PvpState,
                           &Own::PkToday,
                           &Own::PkPenalty,
                           &Own::CapeKind,
                           &Own::JobKind,
                           &Own::MaxHp,
                           &Own::MaxMp,
                           &Own::GuildPointBalance};

// Both inputs must be sorted alike, which std::set gives: {1, 2, 5} then and {1, 2} before yields
// {5}.
template <class Value>
std::vector<Value> New(const std::set<Value>& then, const std::set<Value>& before) {
  std::vector<Value> come;
  std::ranges::set_difference(then, before, std::back_inserter(come));
  return come;
}

}  // namespace

Moment::Moment(const Stage& stage)
    : own_(stage.Own()), stored_(engine::ValuesOf(stage.App().OwnEngine().Stored())) {
  // own_ already holds what the stage shows; the realm's own record of him replaces it when this
  // runs.
  stage.Ask([this](realm::Realm& realm, realm::Client& player) {
    own_ = player.Character->State;
    realm.Use<realm::StandIns>().Each(
        [this](const realm::PracticeCharacter& one) { people_.insert(one.Number); });
    realm.Entities.Each([this](const realm::Entity& one) {
      if (!one.Character) things_.insert(one.Id());
    });
  });
  selected_ = stage.Entities().Selected;
  // windows_ keeps views of these names, not copies, so the rows must outlive the Moment.
  for (const hud::WindowRow& row : hud::WindowRows())
    if (stage.Hud().Windows.IsWindowOpen(row.Name)) windows_.insert(row.Name);
  asks_ = stage.Hud().Questions.IsOpen();
}

void Moment::Return(const Stage& stage, const Moment& then, const Moment& now) const {
  engine::ReturnValues(stage.App().OwnEngine().Stored(), stored_, then.stored_, now.stored_);
  if (!stage.InWorld()) return;  // all else has ended with it

  // Also what only came of taking back: a word about the guild that he has left.
  const Moment left(stage);
  for (const auto& opened : {New(then.windows_, windows_), New(left.windows_, now.windows_)})
    for (const std::string_view window : opened) stage.Hud().Windows.CloseWindow(window);
  // A question open from the start prevents this, as CloseAll would take it too. One that came
  // only between `then` and `now` stays.
  if (!asks_ && (then.asks_ || !now.asks_)) stage.Hud().Questions.CloseAll();

  stage.Ask([&](realm::Realm& realm, realm::Client&) {
    for (const std::uint32_t number : New(then.people_, people_))
      if (realm::PracticeCharacter* one = realm.Characters.Find(number))
        realm.Use<realm::StandIns>().Go(*one);
    for (const std::uint32_t id : New(then.things_, things_)) realm.Entities.Remove(id);
  });
  // The old target returns only if the staging changed it and nobody has since; if it is gone, 0
  // is selected.
  if (then.selected_ != selected_ && now.selected_ == then.selected_)
    stage.Entities().Targets.SelectEntity(stage.Entities().Entities.Find(selected_) ? selected_
                                                                                    : 0);

  const auto each = [&](const auto& act) {
    std::apply([&](auto... part) { (act(part), ...); }, Parts);
  };
  // Level 20 before, 42 then and 42 now goes back to 20; with 43 now it stays. Lists are compared
  // whole, so one later change in the Inventory keeps all of it.
  const auto returns = [&](auto part) {
    return own_.*part != then.own_.*part && now.own_.*part == then.own_.*part;
  };
  // A first pass only looks, so that stage.Change isn't called when nothing returns.
  bool any = false;
  each([&](auto part) { any = any || returns(part); });
  if (!any) return;
  stage.Change([&](Own& own) {
    each([&](auto part) {
      if (returns(part)) own.*part = own_.*part;
    });
  });
}

}  // namespace devtools
