#pragma once

#include <string>

#include "realm/realm.h"

// How guilds and academies answer their members, and whoever orders made-up people about.
namespace realm {

// `deed` says why not, or 0; whoever has asked then hears of it in a `Failed`.
template <class Wish, class Failed, class Deed>
void AnswerOrRefuse(Realm& realm, Deed deed) {
  realm.On<Wish>([deed](Client& client, const Wish& wish) {
    if (const std::uint16_t code = deed(client, wish))
      client.Send(Failed{net::OpcodeTable::Game().RowOf<Wish>().Opcode, code});
  });
}

// All behind the first word: a name may have several.
inline std::string BehindFirstWord(const Order& order) {
  if (order.Words.size() < 2) return {};
  return std::string(order.Text.substr(order.Words[1].data() - order.Text.data()));
}

}  // namespace realm
