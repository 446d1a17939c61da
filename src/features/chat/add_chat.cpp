/*
 * Builds the chat and the speech that depends on it, then ties the chat to the bag, to the use of
 * items and to the guard values. These ties hold references to the chat, so it must keep its
 * address for as long as they may be called.
 */
#include "engine/core/engine.h"
#include "engine/phone/phone_layer.h"
#include "features/basics.h"
#include "features/chat/chat.h"
#include "features/chat/speech.h"
#include "features/feature_table.h"
#include "features/heads/pointer.h"
#include "features/items/bag.h"
#include "features/items/item_use.h"
#include "net/guard/guard_values.h"
#include "rules/things.h"

namespace features {

void AddChat(FeatureTable& table, const Basics& basics) {
  const engine::PhoneLayer& phone = basics.Engine.Phone();
  auto& chat = table.Make<Chat>("chat", basics.Kit, basics.Messages, basics.Options,
                                basics.Engine.Time(), phone.Folders().Persistent);
  // The value is looked up at each call, so a change takes effect at once; a missing value counts
  // as 0 and leaves the filter on.
  chat.IsFilterOff = [&values = table.Get<net::GuardValueTable>()] {
    return values.GuardValueOf(net::GuardFeature::WordFilterOff).value_or(0) != 0;
  };
  table.Get<Bag>().Link = [&chat](const net::InventoryItem& item) { chat.LinkItemToChat(item); };
  // The result says whether the item was taken here: a bell opens the input for a line to
  // everybody, anything else is left to others.
  table.Get<ItemUse>().Takers.push_back([&chat](const auto&, const gamedata::ObjectRow& row) {
    const bool rings = rules::IsBell(row);
    if (rings) chat.SpeakToEverybody();
    return rings;
  });
  table.Make<Speech>("speech", chat,
                     Speech::Host{.AddTalkBubble = [&pointer = table.Get<Pointer>()](
                                                       hud::GameHud& hud) -> hud::TalkBubble& {
                                    return pointer.AddTalkBubble(hud);
                                  },
                                  .OnPhone = [&phone] { return phone.Identity().OnPhone; }});
}

}  // namespace features
