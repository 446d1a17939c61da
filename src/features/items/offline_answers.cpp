/*
 * Plays the server's part for items: it answers moves, uses, finished casts and pick-ups by
 * raising the events a server would send. The rules plan each answer from the own character's
 * state, and the raised events carry out the change. A use goes from Use to Work, either at once
 * or through EndCast when a cast comes first; reading is left to the journeys. Dropped things are
 * kept in dropped_ by the id they were spawned with, until Taken removes them or the world is
 * left.
 */
#include "features/items/offline_answers.h"

#include <algorithm>
#include <bit>

#include "features/own/offline_journeys.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/tables/skill_row.h"
#include "net/records/bag_rules.h"
#include "net/records/buffs.h"
#include "net/records/entities.h"
#include "net/records/item_casts.h"
#include "net/session/game_session.h"
#include "rules/influences.h"
#include "rules/journeys.h"
#include "rules/revival.h"
#include "rules/tables.h"
#include "rules/things.h"
#include "rules/trade_goods.h"
#include "rules/worn_sets.h"
#include "world/entities/body_choice.h"
#include "world/entities/entity_manager.h"
#include "world/player/player_controller.h"
#include "world/terrain/world_terrain.h"

namespace features {

void ItemAnswers::OnSession(net::GameSession& session) {
  session_ = &session;
  session.Answer<net::ItemMove>([this](const net::ItemMove& wish) { Move(wish); });
  session.Answer<net::UseItem>([this](const net::UseItem& wish) { Use(wish); });
  session.Answer<net::ItemCastDone>([this](const net::ItemCastDone&) { EndCast(); });
  session.Answer<net::PickUp>([this](const net::PickUp& wish) { PickUp(wish.UniqueId); });
  // The session has them already.
  session.Answer<net::SaveQuickSlots>([](const net::SaveQuickSlots&) {});
}

void ItemAnswers::Move(const net::ItemMove& wish) {
  // A handler registered with On takes over its kind of move completely; none of the steps below
  // run for it.
  if (const auto other = others_.find(wish.Kind); other != others_.end())
    return other->second(wish);
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const net::InventoryItem* item = rules::ThingToDrop(own, wish);
  // Copied before the moves are raised, since the drop is laid down after its move has been
  // announced and the bag may have changed by then.
  const net::InventoryItem dropped = item ? *item : net::InventoryItem();
  // The whole sets before the moves are compared with those after them, and the differences are
  // raised as buffs.
  const auto sets = rules::WholeSets(own, tables_);
  for (const net::ItemMoveRecord& move : rules::PlanAnswer(own, tables_, wish)) {
    session_->Raise(net::ItemMoved{move});
    // A refusal ends the answer: the remaining moves and the set changes are dropped.
    if (!move.Result.Done()) return;
    if (item) Lay(rules::DroppedThing(tables_, dropped), {dropped, 0});
    if (move.Kind == net::MoveKind::DropGold) Lay(rules::DroppedGold(move.Gold), {{}, move.Gold});
  }
  for (const net::SetItemBuff& set : rules::SetChanges(sets, rules::WholeSets(own, tables_)))
    session_->Raise(set);
}

void ItemAnswers::Use(const net::UseItem& wish) {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const net::InventoryItem* item = net::ItemIn(own.Inventory, wish.Slot);
  const gamedata::ObjectRow* row = item ? tables_.Data().ObjectById(item->RefId) : nullptr;
  // The row may be null at this point. It is dereferenced only where the planned result is done,
  // so a plan must refuse an empty slot or an unknown item.
  net::ItemUsed used = rules::PlanAnswer(own, tables_, wish);
  const bool reads = used.Result.Done() && rules::ReadingTime(*row).count() > 0;
  // The journey has the last word on something to read: a code other than 0 turns the planned
  // success into a refusal before anything is raised.
  if (reads)
    if (const std::uint16_t code = journeys_.Read(*row, wish)) used = {net::Result::Refused(code)};
  session_->Raise(used);
  if (!used.Result.Done() || reads) return;
  // A cast remembers just the kind of item. Its effect waits for ItemCastDone, which EndCast
  // answers.
  if (rules::CastingTime(*row, tables_.Data()).count() > 0)
    cast_ = row->Id;
  else
    Work(*row, wish.ItemSlot);
}

void ItemAnswers::EndCast() {
  const auto& bag = session_->OwnCharacter().Inventory;
  // Clears the cast while looking for it, so that one cast can't work twice. The first item of
  // that kind is taken, whichever slot it is in; if it has left the bag, nothing happens.
  const auto item = std::ranges::find(bag, std::exchange(cast_, 0), &net::InventoryItem::RefId);
  if (item == bag.end()) return;
  // Fetched before the item is reported gone; the row belongs to the tables and outlasts the entry
  // in the bag.
  const gamedata::ObjectRow& row = *tables_.Data().ObjectById(item->RefId);
  session_->Raise(net::ItemMoved{{.Kind = net::MoveKind::Gone, .Source = item->Slot, .Count = 1}});
  Work(row, 0);
}

// An item has the first effect that fits: firework, return to life, draught. Anything else goes to
// Influence.
void ItemAnswers::Work(const gamedata::ObjectRow& item, std::uint8_t otherSlot) {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  if (rules::IsFirework(item)) return session_->Raise(net::ItemLook{own.UniqueId, item.Id});
  if (rules::CallsBack(item)) return rules::IsDead(own) && CallBack ? CallBack() : void();
  const rules::Draught draught = rules::DraughtOf(item);
  if (!draught) return Influence(item, otherSlot);
  net::EntityStatus status;
  status.UniqueId = own.UniqueId;
  status.Flags = 1 | 2;
  // Capped at the maximum: 180 of 200 with a draught of 50 gives 200, not 230.
  status.Hp = std::min(own.MaxHp, own.Hp + draught.Health);
  status.Mp = std::min(own.MaxMp, own.Mp + draught.Mana);
  session_->Raise(status);
}

// Unlike in Work, the effects here don't exclude each other: one item can cure, start a ticket,
// renew a spirit and begin a buff.
void ItemAnswers::Influence(const gamedata::ObjectRow& item, std::uint8_t otherSlot) {
  constexpr std::uint8_t HasStates = 4;
  const std::uint32_t own = session_->OwnCharacter().UniqueId;
  if (const std::uint32_t cured = rules::CuredBy(item); cured != 0 && around_.Entities) {
    net::EntityStatus status;
    status.UniqueId = own;
    status.Flags = HasStates;
    // Clears just the cured bits and gives each state that stays a level of 1. With bits 1101 and
    // a cure for 0100, 1001 remains and two levels are sent.
    status.StateBits = around_.Entities->States.BitsOf(own) & ~cured;
    status.Levels.assign(static_cast<std::size_t>(std::popcount(status.StateBits)), 1);
    session_->Raise(status);
  }
  if (const std::uint8_t category = rules::TicketCategoryOf(item))
    session_->Raise(net::PremiumBegan{item.Id, static_cast<std::uint32_t>(item.AsItem()->Duration),
                                      0, category});
  if (rules::RenewsSpirit(item))
    session_->Raise(net::SpiritResult{true, 0, 0, net::SpiritResult::What::Renewed, otherSlot});
  const gamedata::SkillRow* skill = rules::SkillOfItem(tables_.Data(), item);
  if (!skill) return;
  net::BuffBegan buff;
  buff.TargetId = buff.CasterId = own;
  buff.SkillId = skill->Id;
  // Buffs and things on the ground draw from the same counter, so their numbers don't collide.
  buff.Token = nextId_++;
  session_->Raise(buff);
  session_->After(std::chrono::milliseconds(skill->Duration),
                  [this, token = buff.Token] { session_->Raise(net::BuffEnded{{token}}); });
}

void ItemAnswers::Lay(net::SpawnRecord shown, Dropped thing) {
  // Without a player there is no place to lay it, and nothing is spawned or kept.
  if (!around_.Player) return;
  shown.UniqueId = nextId_++;
  shown.Position = around_.World->ToRegion(around_.Player->Position);
  shown.DropperId = session_->OwnCharacter().UniqueId;
  // Stored before the spawn is raised, so a listener that asks Lies about the new id finds the
  // full item.
  dropped_.emplace(shown.UniqueId, std::move(thing));
  session_->Raise(net::EntitiesSpawned{{std::move(shown)}});
}

// Whoever has laid it there: as much of it as one sees.
ItemAnswers::Dropped ItemAnswers::AsLying(const net::SpawnRecord& shown) const {
  const gamedata::ObjectRow* row = tables_.Data().ObjectById(shown.RefId);
  if (!row || !row->AsItem() || world::BodyChoice::IsGold(*row)) return {{}, shown.Amount};
  // An amount of 0 still makes one item.
  Dropped thing{rules::NewItem(*row, 0, static_cast<std::uint16_t>(std::max(1u, shown.Amount))), 0};
  thing.Item.PlusLevel = shown.Plus;
  return thing;
}

// It must be in view as an item, even if dropped_ knows it. The stored entry is preferred because
// it holds the whole item; otherwise it is put together from what the spawn shows.
std::optional<ItemAnswers::Dropped> ItemAnswers::Lies(std::uint32_t id) const {
  const world::EntityManager* registry = around_.Entities.Get();
  const world::EntityRecord* shown = registry ? registry->Entities.Find(id) : nullptr;
  if (!shown || shown->Kind() != net::EntityKind::Item) return {};
  const auto found = dropped_.find(id);
  return found == dropped_.end() ? AsLying(shown->Spawn) : found->second;
}

void ItemAnswers::Taken(std::uint32_t id) {
  // Does nothing for items that weren't dropped through Lay; the despawn is raised for those as
  // well.
  dropped_.erase(id);
  session_->Raise(net::EntitiesDespawned{{id}});
}

// Each refusal leaves the thing on the ground: it has gone, it is a trade good, or the bag has no
// room. Taken comes last, once the gain has been raised.
void ItemAnswers::PickUp(std::uint32_t id) {
  const auto refuse = [this](std::uint16_t code) {
    session_->Raise(net::ItemMoved{{.Result = net::Result::Refused(code)}});
  };
  const auto thing = Lies(id);
  if (!thing) return refuse(rules::ItemGone);
  const auto& [item, gold] = *thing;
  const gamedata::ObjectRow* row = tables_.Data().ObjectById(item.RefId);
  if (row && rules::IsTradeGood(*row)) return refuse(rules::NotHere);
  std::optional<net::ItemMoveRecord> gained;
  // Gold goes to the purse and so needs no room in the bag; it also raises no ItemGained.
  if (gold > 0)
    gained = {.Kind = net::MoveKind::Gained, .Target = net::PurseSlot, .Gold = gold};
  else
    gained = net::PlanGain(session_->OwnCharacter(), tables_, item);
  if (!gained) return refuse(rules::BagFull);
  session_->Raise(net::ItemMoved{*gained});
  if (gold == 0) session_->Raise(net::ItemGained{item.RefId, item.Count});
  Taken(id);
}

}  // namespace features
