#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "engine/core/callback.h"
#include "world/player/surroundings.h"

namespace gamedata {
class GameDataContext;
}
namespace options {
class OptionsStore;
}

namespace features {

class Chat;
struct ChatCommand;
class ExchangeRequests;
class OwnFriends;
class ItemUse;
class OwnCharacterSource;
class OwnGuild;
class OwnParty;
class PeopleInView;
class PetOrders;

// Carries out the lines of the chat that begin with "/". Owned by the app; main thread only.
class ChatOrders {
 public:
  struct Services {
    const gamedata::GameDataContext& Data;
    OwnCharacterSource& Own;
    options::OptionsStore& Options;
    Chat& Talk;
    const PeopleInView& People;
    OwnParty& Party;
    OwnFriends& Friends;
    ExchangeRequests& Exchanges;
    OwnGuild& Guild;
    ItemUse& Use;
    PetOrders& Pets;
  };
  explicit ChatOrders(const Services& services);

  void OnWorld(const world::Surroundings& around) { around_ = around; }

  // Those whose features take them over. Nobody: the player is told so.
  engine::Callback<void()> OpenStall;
  engine::Callback<void(const std::string& name)> ProposePvp;
  engine::Callback<void(const std::string& words)> GameMasterLine;

  void RunChatCommand(std::string_view line);

 private:
  void Carry(const ChatCommand& command);
  void StartWhisper(const std::string& name, const std::string& words);
  void BlockName(const std::string& name);
  void HearWhispers(bool on);
  void TellPlayer(const ChatCommand& command);  // a request about somebody in view
  void ExpelFromParty(const std::string& name);
  void UseScroll(std::string_view code);
  void OrderPet(const ChatCommand& command);
  void Refuse();
  std::string_view Word(std::string_view english) const;  // of the client's own

  Services services_;
  world::Surroundings around_;
};

}  // namespace features
