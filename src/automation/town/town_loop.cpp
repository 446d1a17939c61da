/*
 * Links the trips to town with the hunt that AutoHuntEngine runs. Tick follows touches, the
 * question of presence and the trail, and looks after the remembered slots every two seconds; Step
 * moves the errands of TownTrip on, but gives way while it is the player's turn. Both share
 * tookOver_ and errands_: Tick marks a takeover when a touch ends during errands, and Step learns
 * through IsHisTurn when it has run out. SetOut has to come before Step, ReadsBack and NextPlace,
 * since it resets the counters that these use.
 */
#include "automation/town/town_loop.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "automation/hunt/auto_hunt_engine.h"
#include "automation/hunt/hunt_rights.h"
#include "automation/hunt/hunt_settings.h"
#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "features/items/item_use.h"
#include "features/npc/npc_talk.h"
#include "features/own/own_character.h"
#include "features/scrolls/scrolls.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/hud_kit.h"
#include "hud/panels/quick_slots/quick_slot_bar.h"
#include "net/records/bag_rules.h"
#include "net/records/exchange.h"
#include "rules/journeys.h"
#include "world/player/player_controller.h"
#include "world/terrain/view_state.h"
#include "world/terrain/world_terrain.h"

namespace hud {
class InventoryWindow;
class NpcWindow;
class StorageWindow;
class StoreWindow;
}  // namespace hud

namespace automation {

namespace {

constexpr double LooksEvery = 2, LetsGoAfter = 60;  // seconds
constexpr double ReadsWithin = 5;                   // until its bar shows
constexpr int MostReads = 2;
constexpr float IsThere = 8, TrailStarts = 150;  // m

HuntPlace PlaceOf(const SavedWorldSpot& spot) {
  return {{spot.X, spot.Y}, spot.Dungeon};
}

}  // namespace

TownLoop::TownLoop(const TownServices& services, AutoHuntEngine& engine)
    : Trail(services.Settings),
      services_(services),
      engine_(engine),
      trip_(services),
      prompt_(services.Kit) {
  engine.Join(*this);
  services.Kit.Show(prompt_);
}

void TownLoop::OnOtherCharacter() {
  trip_.End();
  trip_.Home().Forget();
  slots_.Forget();
  Trail.End();
  tookOver_ = errands_ = cameByScroll_ = false;
}

void TownLoop::OnWorld(const world::Surroundings& around) {
  around_ = around;
  trip_.OnWorld(around);
}

void TownLoop::OnLeaveWorld() {
  around_ = {};
  trip_.OnLeaveWorld();
}

std::optional<HuntPlace> TownLoop::Here() const {
  if (!around_.World || !around_.Player) return std::nullopt;
  return HuntPlace{around_.World->GameCoordinates(around_.Player->Position),
                   around_.World->DungeonId()};
}

// Also false when no world is open or no town is found.
bool TownLoop::IsInTown() const {
  const auto here = Here();
  const auto town = here ? MiddleOfNearestTown(services_.Data.Data(), here->At) : std::nullopt;
  return town && DistanceBetween(*here, {*town}) <= TownReaches;
}

// ---- The player

void TownLoop::Tick(double now) {
  const engine::Input& input = services_.Engine.Inputs();
  const std::int64_t frame = services_.Engine.Time().Frame();
  anyTouch_.Look(input, frame, now);
  // On the dark screen a touch isn't meant for the game, so only anyTouch_ takes it in. Rest
  // clears the release as well, so that waking the screen doesn't count as taking over.
  services_.View.PowerSaveOn ? touches_.Rest() : touches_.Look(input, frame, now);
  // The errand is handed over at the release and not at the press, when what he pressed has
  // already acted. Until then Step holds still because IsDown is true.
  if (touches_.LetGo() && errands_) {
    trip_.HandOver();
    tookOver_ = true;
  }
  AskWhetherHeIsThere(now);
  if (const auto here = Here()) Trail.Look(*here);
  if (now - looked_ < LooksEvery) return;
  looked_ = now;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // Without a hunt the remembered slots are dropped; in a hunt that may not go to town they stay
  // as they were.
  if (!engine_.IsHunting())
    slots_.Forget();
  else if (own && MayGo())
    slots_.Look(*own, services_.Kit);
}

void TownLoop::AnswerForHim() {
  anyTouch_.Touch(services_.Engine.Time().RealTime());
}

void TownLoop::AskWhetherHeIsThere(double now) {
  using enum PresenceCheck::Wish;
  const bool loops = engine_.IsHunting() && services_.Settings.Town().On;
  // Between two places nobody may do anything: that begins no new count.
  if (loops && !presence_.Asks() && !MayGo()) return;
  // What he has pressed answers first: "No" is a touch, too.
  const double last = anyTouch_.IsDown() ? 0 : anyTouch_.Last();
  switch (presence_.Step(now, last, loops)) {
    case Ask:
      prompt_.Until = presence_.Until();
      prompt_.Ask(std::string(services_.Data.LookUpText("LOOP_ASK")), [this](bool yes) {
        if (!yes) presence_.Refuse();
      });
      break;
    case Close:
      prompt_.Open = false;
      break;
    case None:
      break;
  }
}

bool TownLoop::HasWindowsOpen() const {
  const hud::HudKit& kit = services_.Kit;
  return services_.Talk.Current() || kit.IsOpen<hud::StoreWindow>() ||
         kit.IsOpen<hud::StorageWindow>() || kit.IsOpen<hud::NpcWindow>();
}

void TownLoop::CloseWindows() {
  const hud::HudKit& kit = services_.Kit;
  // The bag has opened beside these.
  if (kit.IsOpen<hud::StoreWindow>() || kit.IsOpen<hud::StorageWindow>())
    kit.Close<hud::InventoryWindow>();
  services_.Talk.EndTalk();
  kit.Close<hud::StoreWindow>();
  kit.Close<hud::StorageWindow>();
  kit.Close<hud::NpcWindow>();
}

// While he trades with somebody; and once he has taken over, or is in the middle of something,
// until he hasn't touched anything for a while.
bool TownLoop::IsHisTurn(double now) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  // These cases end the errand at once, however long ago the last touch was. A missing character
  // counts as his turn too, so the code after Step's check can rely on there being one.
  if (!own || own->Exchange->Active || services_.Kit.WindowsHoldThings()) {
    trip_.End();
    return true;
  }
  // Windows open during an errand are taken for its own. Without an errand they mean that the
  // player is busy with something.
  if (!tookOver_ && (trip_.IsAtIt() || !HasWindowsOpen())) return false;
  // After a last touch at 100 s it stays his turn until 160 s. Then his windows are closed, so
  // that the next errand doesn't begin among them.
  if (now - touches_.Last() < LetsGoAfter) return true;
  tookOver_ = false;
  CloseWindows();
  return false;
}

// ---- Trips

bool TownLoop::MayGo() const {
  return services_.Settings.Town().On &&
         services_.Rights.CheckAutoHuntAllowed(HuntFeature::TownLoop) == AutoHuntBlock::None;
}

bool TownLoop::IsWorthIt() {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  return own && !own->Exchange->Active && trip_.Home().FindNeeds().Any();
}

int TownLoop::CountReturnScrolls() const {
  int count = 0;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own) return 0;
  for (const net::InventoryItem& item : own->Inventory) {
    const auto* row = services_.Data.Data().ObjectById(item.RefId);
    // Pieces count, not slots: stacks of 5 and 3 give 8. What lies below the first bag slot is
    // left out.
    if (row && item.Slot >= net::FirstBagSlot && rules::LeadsHome(*row)) count += item.Count;
  }
  return count;
}

void TownLoop::SetOut() {
  trip_.SetOut();
  // The first Step compares with this number: 5 now and 4 then means that he came by scroll.
  scrolls_ = CountReturnScrolls();
  cameByScroll_ = false;
  begun_ = false;
  reads_ = 0;
  // Puts the last read a full wait before time 0, so that ReadsBack isn't held up by a read that
  // never happened.
  read_ = -ReadsWithin;
  point_ = 0;
}

TownTrips::State TownLoop::Step() {
  const double now = services_.Engine.Time().RealTime();
  // Compared only in the first step after SetOut, before an errand of this trip can buy scrolls
  // and hide that one was used.
  if (!std::exchange(begun_, true)) cameByScroll_ = CountReturnScrolls() < scrolls_;
  if (touches_.IsDown()) return State::Runs;  // he may be about to take over
  if (IsHisTurn(now)) return State::Waits;
  if (!services_.Settings.Town().On) {  // he has thought better of it
    trip_.End();
    return State::Done;
  }
  // Where he is and whether anybody is there matters only between errands; one that is under way
  // is carried on.
  if (!trip_.IsAtIt()) {
    if (!IsInTown()) return State::Away;
    if (presence_.IsOver()) {
      why_ = {"LOOP_NOBODY", {}};
      return State::Failed;
    }
  }
  const TownTrip::State state = trip_.Go(now);
  // Go also reports Runs while it waits between two errands, so a touch in that pause still counts
  // as taking over.
  errands_ = state == TownTrip::State::Runs;
  if (errands_) return State::Runs;
  if (state == TownTrip::State::Done) return State::Done;
  why_ = {"TOWN_FAILED", trip_.WhyFailed()};
  return State::Failed;
}

void TownLoop::End() {
  trip_.End();
  tookOver_ = errands_ = false;
}

std::string_view TownLoop::StateText() const {
  // The order must match TownTrip::Step, whose value is the index: Repair is 2 and gives "has
  // things mended".
  constexpr std::string_view Names[] = {"sells", "stores", "has things mended", "buys"};
  return tookOver_ ? "waits for the player" : Names[static_cast<std::size_t>(trip_.Now())];
}

// An errand needs a hunt, and a held talk needs an errand; either one left alone throws.
void TownLoop::Check() const {
  if (trip_.IsAtIt() && !engine_.IsHunting())
    throw std::logic_error("Nobody hunts, and an errand goes on: " + std::string(StateText()));
  if (trip_.HoldsTalk() && !trip_.IsAtIt())
    throw std::logic_error("No errand goes on, and it still holds a talk");
}

// ---- Back to his field

// The recorded one: he may have walked it to another field.
bool TownLoop::HasWayTo(const HuntPlace& field) const {
  const auto& path = services_.Settings.Town().Path;
  // The way counts if its end is no farther from the field than its beginning: 900 m at first and
  // 40 m at last will do, the reverse won't. An empty path is ruled out before its ends are read.
  return !path.empty() &&
         DistanceBetween(PlaceOf(path.back()), field) <= DistanceBetween(PlaceOf(path[0]), field);
}

// It leads to where he read the other one: so he must have come by it.
bool TownLoop::ReadsBack(const HuntPlace& field) {
  const double now = services_.Engine.Time().RealTime();
  // A scroll that was just asked for doesn't show as being read yet. For five seconds the answer
  // is therefore yes, which keeps a second one from being used.
  if (services_.Scrolls.IsReading() || now - read_ < ReadsWithin) return true;
  // After two reads that left him in town no third is tried.
  if (!cameByScroll_ || services_.Settings.Town().WalksBack || HasWayTo(field) ||
      reads_ == MostReads || !IsInTown())
    return false;
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  if (!own) return false;
  for (const net::InventoryItem& item : own->Inventory) {
    const auto* row = services_.Data.Data().ObjectById(item.RefId);
    if (!row || !rules::LeadsBack(*row) || !services_.Use.MayChoose(item) ||
        services_.Kit.Quick->WaitOf(*row).Left > 0)
      continue;
    ++reads_;
    read_ = now;
    services_.Use.Request(item, {.ReturnTo = net::UseItem::LastReturn});
    return true;
  }
  return false;
}

// The recorded way counts when it begins near by. Its points needn't be in sight of each other.
HuntPlace TownLoop::NextPlace(const HuntPlace& here, const HuntPlace& field) {
  const auto& path = services_.Settings.Town().Path;
  // Settled while point_ is 0: a way that doesn't fit is skipped whole by setting point_ to its
  // size. HasWayTo must be asked first, as it is false for an empty path, which has no first
  // point.
  if (point_ == 0 && (!HasWayTo(field) || DistanceBetween(here, PlaceOf(path[0])) > TrailStarts))
    point_ = path.size();
  while (point_ < path.size() && DistanceBetween(here, PlaceOf(path[point_])) <= IsThere) ++point_;
  // Points within 8 m are passed in one go, and point_ doesn't turn back before the next SetOut.
  // With points at 0, 15 and 30 m and him at 5 m, the first is passed and the one at 15 m is next.
  return point_ < path.size() ? PlaceOf(path[point_]) : field;
}

}  // namespace automation
