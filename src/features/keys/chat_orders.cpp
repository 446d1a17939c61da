/*
 * Turns a command typed into the chat into calls on the features that do the work. A line comes in
 * through Talk.Command, is parsed into a ChatCommand and goes to Carry, which chooses by its kind
 * and leaves what it has no case for to OrderPet. Commands aimed at another player first turn the
 * name into an id, where 0 means that nobody was found. Answers to the player go back through
 * Talk.
 */
#include "features/keys/chat_orders.h"

#include <algorithm>
#include <fmt/format.h>

#include "features/chat/chat.h"
#include "features/chat/chat_commands.h"
#include "features/guild/own_guild.h"
#include "features/items/item_use.h"
#include "features/own/own_character.h"
#include "features/pets/pet_orders.h"
#include "features/players/exchange_requests.h"
#include "features/players/own_friends.h"
#include "features/players/own_party.h"
#include "features/players/people_in_view.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/kit/skin_painter.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "options/options_store.h"
#include "rules/laid_out.h"
#include "world/entities/entity_manager.h"

namespace features {

using Kind = ChatCommand::Kind;

namespace {

constexpr std::string_view SwiftReturn = "ITEM_MALL_RETURN_SCROLL_HIGH_SPEED",
                           ReverseReturn = "ITEM_MALL_REVERSE_RETURN_SCROLL",
                           Resurrection = "ITEM_MALL_RESURRECTION_100P_SCROLL";

}  // namespace

ChatOrders::ChatOrders(const Services& services) : services_(services) {
  // The chat keeps a callback holding this object's address, so the object must stay in place for
  // as long as the chat may call it.
  services_.Talk.Command = [this](std::string_view line) { RunChatCommand(line); };
}

void ChatOrders::RunChatCommand(std::string_view line) {
  // The parser asks for texts by key through this function; a key without a text comes back as an
  // empty string.
  const ChatCommand command = ParseChatCommand(
      line, [this](std::string_view key) { return services_.Data.LookUpTextOr(key, ""); });
  if (command.Is == Kind::None)
    services_.Talk.Tell(Word("There is no such command."));
  else
    Carry(command);
}

std::string_view ChatOrders::Word(std::string_view english) const {
  return hud::WordOf(services_.Data, english);
}

void ChatOrders::Refuse() {
  services_.Talk.Tell(Word("This is not possible now."));
}

void ChatOrders::Carry(const ChatCommand& command) {
  // These callbacks are set from outside and may be empty. A command without one is refused
  // instead of calling nothing.
  const auto hand = [this](const auto& callback, const auto&... values) {
    callback ? callback(values...) : Refuse();
  };
  switch (command.Is) {
    // RunChatCommand has already answered None; the case keeps it from falling to the pet orders
    // under default.
    case Kind::None:
      return;
    case Kind::Whisper:
      return StartWhisper(command.Name, command.Rest);
    case Kind::Reply:
      // If there is nobody to reply to, the empty name makes StartWhisper ask for one.
      return StartWhisper(services_.Talk.ReplyTo(), command.Rest);
    case Kind::BlockWhispers:
    case Kind::AllowWhispers:
      return HearWhispers(command.Is == Kind::AllowWhispers);
    case Kind::Block:
      return BlockName(command.Name);
    case Kind::Unblock:
      if (services_.Talk.Blocked.RemoveName(command.Name))
        services_.Talk.Tell(fmt::format("{}: {}", Word("Heard again"), command.Name));
      return;
    case Kind::LeaveParty:
      return services_.Party.LeaveParty();
    case Kind::AskFriend:
      return services_.Friends.SendFriendRequest(command.Name);
    case Kind::FindUser:
    case Kind::Exchange:
    case Kind::InviteToParty:
    case Kind::InviteToGuild:
      // These four need somebody's id, so they share one lookup by name in TellPlayer.
      return TellPlayer(command);
    case Kind::ExpelFromParty:
      return ExpelFromParty(command.Name);
    case Kind::OpenStall:
      return hand(OpenStall);
    case Kind::ProposePvp:
      return hand(ProposePvp, command.Name);
    case Kind::GameMaster:
      return hand(GameMasterLine, command.Rest);
    case Kind::Return:
      return UseScroll(SwiftReturn);
    case Kind::ReverseReturn:
      return UseScroll(ReverseReturn);
    case Kind::Resurrection:
      return UseScroll(Resurrection);
    // What has no case above is taken for a pet order. A new Kind without its own case therefore
    // ends in OrderPet, which refuses what its table lacks.
    default:
      return OrderPet(command);
  }
}

// With words it is sent at once; without any, the input line waits for them.
void ChatOrders::StartWhisper(const std::string& name, const std::string& words) {
  if (name.empty()) return services_.Talk.Tell(Word("Choose somebody to whisper to."));
  // Builds the line the player would type himself: name "Name" with words "hello" gives "$Name
  // hello", and without words "$Name " with the space already there for what follows.
  services_.Talk.Type("$" + name + " " + words, !words.empty());
}

void ChatOrders::BlockName(const std::string& name) {
  const bool refused = services_.Talk.IsRefused(name);
  // A refused name never reaches AddName, so the list stays untouched, and it gets the same answer
  // as NoName. Each other result is confirmed as blocked.
  if (refused || services_.Talk.Blocked.AddName(name) == ChatBlockList::Added::NoName)
    services_.Talk.Tell(
        services_.Data.LookUpTextOr("UIO_MSG_ERROR_CHARACTER_WRONGSTRING", "This is no name."));
  else
    services_.Talk.Tell(fmt::format("{}: {}", Word("Blocked"), name));
}

void ChatOrders::HearWhispers(bool on) {
  // A copy of the current options is changed and set as a whole, so the other options keep their
  // values.
  options::GameOptions now = services_.Options.Current();
  now.Whispers = on;
  services_.Options.SetCurrentOptions(now, true);
  services_.Talk.Tell(Word(on ? "You hear whispers." : "You hear no whispers."));
}

void ChatOrders::TellPlayer(const ChatCommand& command) {
  const std::uint32_t id = services_.People.IdOf(command.Name);
  if (id == 0) return services_.Talk.TellNobody();
  switch (command.Is) {
    case Kind::FindUser:
      return around_.Entities->Taps.SelectEntity(id);
    case Kind::Exchange:
      return services_.Exchanges.AskExchangeRequest(id);
    case Kind::InviteToParty:
      return services_.Party.InviteToParty(id);
    // Carry sends only four kinds here, so default stands for InviteToGuild. A fifth kind would
    // become a guild invitation unless it gets its own case.
    default:
      return services_.Guild.InviteToGuild(id);
  }
}

void ChatOrders::ExpelFromParty(const std::string& name) {
  // Outside a party the whole command is refused; inside one, only a name that no member has gets
  // the answer that nobody was found.
  if (!services_.Party.CurrentParty().InParty) return Refuse();
  const std::uint32_t member = services_.Party.MemberOf(name);
  if (member == 0) return services_.Talk.TellNobody();
  services_.Party.ExpelFromParty(member);
}

void ChatOrders::UseScroll(std::string_view code) {
  const net::OwnCharacterState* own = services_.Own.OwnCharacter();
  const gamedata::ReferenceData& data = services_.Data.Data();
  if (!own) return;
  for (const net::InventoryItem& item : own->Inventory) {
    const gamedata::ObjectRow* row = data.ObjectById(item.RefId);
    // The first match in inventory order is used, and only if it is at hand. UseItem gets a copy,
    // so it doesn't depend on an entry of the list being walked.
    if (row && row->CodeName == code && rules::IsAtHand(*own, item))
      return services_.Use.UseItem(net::InventoryItem(item));
  }
  services_.Talk.Tell(Word("You have no such scroll."));
}

void ChatOrders::OrderPet(const ChatCommand& command) {
  using enum hud::PetCommand;
  // The pairs are written out because the two enums name things differently: PetReturn is
  // SendAway, PetDismount is GetOff and PetLeave is SetFree.
  constexpr std::pair<Kind, hud::PetCommand> Orders[] = {
      {Kind::PetAttack, Attack},         {Kind::PetReturn, SendAway},    {Kind::PetRide, Mount},
      {Kind::PetDismount, GetOff},       {Kind::PetLeave, SetFree},      {Kind::PetFollow, Follow},
      {Kind::PetAggressive, Aggressive}, {Kind::PetDefensive, Defensive}};
  const auto order =
      std::ranges::find(Orders, command.Is, &std::pair<Kind, hud::PetCommand>::first);
  if (order == std::end(Orders)) return Refuse();  // nobody charms by word yet
  // A false answer means that no pet took the order, and the player is told so.
  if (!services_.Pets.CarryAny({order->second}))
    services_.Talk.Tell(Word("You have no such pet here."));
}

}  // namespace features
