/*
 * Registers the friend messages and keeps the friend list, where an entry is known by its Number
 * and not by its name. Put replaces or appends by that number, Find and Remove search for it, and
 * each walks the vector.
 */
#include "net/records/friends.h"

#include <algorithm>

#include "net/session/opcode_rows.h"

namespace net {

void AddFriendRows(OpcodeTable& table) {
  constexpr std::uint8_t Category = 19;
  // Category is the last column, so the server kind and the mark before it have to be written out
  // too; the events leave all three at their defaults.
  const auto request = [](std::uint16_t opcode, std::string_view name) {
    return OpcodeRow{opcode, name, InWorld, ServerKind::Agent, RowMark::None, Category};
  };
  table.Request<AskFriend>(request(0x7302, "AskFriend"));
  table.Request<AnswerFriend>(request(0x8901, "AnswerFriend"));
  table.Request<DeleteFriend>(request(0x7304, "DeleteFriend"));
  table.Event<FriendRequestResult>({0xB302, "FriendRequestResult", InWorld});
  table.Event<FriendDeleted>({0xB304, "FriendDeleted", InWorld});
  table.Event<FriendRequested>({0x4980, "FriendRequested", InWorld});
  table.Event<FriendList>({0x4981, "FriendList", InWorld});
  table.Event<FriendChanged>({0x4982, "FriendChanged", InWorld});
  table.Event<FriendMessage>({0x4983, "FriendMessage", InWorld});
  table.Event<FriendFailed>({0x4984, "FriendFailed", InWorld});
}

// The pointer goes into the vector itself, so a later Put or Remove can leave it dangling.
const FriendEntry* FriendList::Find(std::uint32_t number) const {
  const auto found = std::ranges::find(Friends, number, &FriendEntry::Number);
  return found == Friends.end() ? nullptr : &*found;
}

// Most isn't enforced here; IsFull tells beforehand whether there is room.
void FriendList::Put(const FriendEntry& one) {
  const auto found = std::ranges::find(Friends, one.Number, &FriendEntry::Number);
  if (found == Friends.end())
    Friends.push_back(one);
  else
    *found = one;
}

bool FriendList::Remove(std::uint32_t number) {
  return std::erase_if(Friends, [number](const FriendEntry& one) { return one.Number == number; }) >
         0;
}

}  // namespace net
