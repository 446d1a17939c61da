/*
 * Keeps a list of item moves that were sent and not yet answered, so that other code can avoid
 * their slots. Send adds an entry; the answer, the deadline checked in Tick, or a new session
 * removes it. Touch reads the list, and both Send and FreeSlot build on it.
 */
#include "features/items/moves_under_way.h"

#include <algorithm>

#include "features/check_wait.h"
#include "net/records/bag_rules.h"
#include "net/session/game_session.h"

namespace features {

void MovesUnderWay::OnSession(net::GameSession& session) {
  session_ = &session;
  moves_.clear();
  heard_ = session.On<net::ItemMoved>([this](const net::ItemMoved& moved) {
    // A refusal doesn't say what it means: the oldest one.
    const auto answered = moved.Result.Done()
                              ? std::ranges::find_if(moves_,
                                                     [&moved](const Move& one) {
                                                       // A success is matched by kind and both slots; the
                                                       // bags are not compared. One that fits no entry,
                                                       // such as a move never asked for here, changes
                                                       // nothing.
                                                       return one.Kind == moved.Kind &&
                                                              one.Source == moved.Source &&
                                                              one.Target == moved.Target;
                                                     })
                              : moves_.begin();
    if (answered != moves_.end()) moves_.erase(answered);
  });
}

void MovesUnderWay::Tick(double now) {
  now_ = now;
  std::erase_if(moves_, [now](const Move& one) { return now >= one.Until; });
}

void MovesUnderWay::Check() const {
  for (const Move& one : moves_) CheckWait("The move of a thing", one.Until, now_);
}

bool MovesUnderWay::Send(const net::ItemMove& wish, const net::BagId& from, const net::BagId& to) {
  // A source slot that another move will fill is refused too, not just one that is being emptied.
  // The target is not checked here; FreeSlot finds one that no move touches.
  if (Touch(from, wish.Source) || !session_->Send(wish)) return false;
  moves_.push_back({wish.Kind, from, to, wish.Source, wish.Target, now_ + Patience});
  return true;
}

bool MovesUnderWay::Touch(const net::BagId& bag, int slot) const {
  return std::ranges::any_of(moves_, [&](const Move& one) {
    return (one.From == bag && one.Source == slot) || (one.To == bag && one.Target == slot);
  });
}

// An empty slot that a move is heading for is passed over: with 13 and 14 empty and a move on its
// way to 13, the answer is 14. A bag that isn't found gives -1.
int MovesUnderWay::FreeSlot(const net::OwnCharacterState& own, const net::BagId& bag) const {
  const auto* items = net::FindItems(own, bag);
  const net::SlotRange slots = net::SlotsOf(own, bag);
  for (int slot = slots.First; items && slot < slots.End; ++slot)
    if (!net::ItemIn(*items, slot) && !Touch(bag, slot)) return slot;
  return -1;
}

}  // namespace features
