/*
 * Lets tests play a practice realm as a client would: requests go out on `session_`, and
 * `lone_.Answer()` lets the realm reply. Say, Ask and Drink are the steps to build on, while Own
 * and Player reach into the realm's own state of the character.
 */
#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "net/records/bag_rules.h"
#include "net/records/chat.h"
#include "net/records/item_use.h"
#include "net/records/selection.h"
#include "realm/world/movement.h"
#include "sample/server/entry/accounts.h"
#include "support/lone_session.h"

namespace realm {

// A beginner who looks after himself, by the requests of a client.
class Adventurer {
 public:
  static constexpr std::uint32_t RedDraught = 61401, Smith = 2000, Weaver = 2001;

  explicit Adventurer(const std::vector<net::WornItem>& worn)
      : lone_(session_, sample::MakeCharacter("Newt", 1907, 0x22, worn).State) {}

  Client& Player() { return *lone_.Realm.Player(); }
  net::OwnCharacterState& Own() { return Player().Character->State; }
  Realm& World() { return lone_.Realm.World; }
  int Count(std::uint32_t what) { return net::CountBagItems(Own(), what); }

 protected:
  void Say(const std::string& text) {
    session_.Send(net::SendChat{net::ChatKind::All, "", text, {}});
    lone_.Answer();
  }
  // Goes to somebody of that kind, who is `partner_` then, and talks to him.
  void Ask(std::uint32_t whom, net::TalkOption option) {
    // With several of that kind the last one visited is taken; with none, `partner_` keeps its
    // earlier value.
    World().Entities.Each([&](Entity& one) {
      if (one.Shown.RefId == whom) partner_ = one.Id();
    });
    // Puts the character where the partner stands now, without a walk, so that distance can't
    // spoil the talk.
    if (const Entity* partner = World().Entities.Find(partner_))
      World().Use<Movement>().Put(*Player().Body, partner->Walk.At(World().Now()));
    session_.Send(net::SelectEntity{partner_});
    session_.Send(net::ChooseTalkOption{partner_, option});
    lone_.Answer();
  }
  void Drink() {
    const auto draught = std::ranges::find(Own().Inventory, RedDraught, &net::InventoryItem::RefId);
    // Without a draught nothing is sent. The request isn't answered here either, but when the
    // caller next lets the realm run.
    if (draught != Own().Inventory.end())
      session_.Send(
          net::UseItem{.Slot = draught->Slot, .TypeWord = World().RowOf(*draught)->TypeWord()});
  }

  // Declared before `lone_`, which is built on it and has to be destroyed first.
  net::GameSession session_;
  tests::LoneSession lone_;
  std::uint32_t partner_ = 0;
};

}  // namespace realm
