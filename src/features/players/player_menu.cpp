#include "features/players/player_menu.h"

#include "features/chat/chat.h"
#include "features/messages/game_messages.h"
#include "features/messages/message_catalog.h"
#include "features/players/party_kind.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "net/records/exchange.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/invitations.h"
#include "net/records/movement.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "options/options_store.h"
#include "world/entities/entity_lookups.h"
#include "world/entities/entity_manager.h"
#include "world/entities/shown_names.h"

namespace features {
namespace {

constexpr std::uint8_t PartyMessages = 2, ExchangeMessages = 1;  // the categories of refusals

// Kinds of lines in the system log.
constexpr int Party = 4, Requests = 5;

constexpr char GuildQuestion = 0;  // its box is known by this address

}  // namespace

PlayerMenu::PlayerMenu(const Services& services)
    : kit_(services.Kit),
      chat_(services.Talks),
      messages_(services.Messages),
      options_(services.Options),
      parties_(services.Parties),
      menu_(services.Kit) {
  menu_.Whisper = [this](std::uint32_t id) {
    if (const std::string name = NameOf(id); !name.empty()) chat_.WhisperTo(name);
  };
  menu_.AskFriend = [this](std::uint32_t id) { AskFriend(NameOf(id)); };
  menu_.AskExchange = [this](std::uint32_t id) { AskExchange(id); };
  menu_.InviteToParty = [this](std::uint32_t id) { InviteToPartyById(id); };
  menu_.Trace = [this](std::uint32_t id) { Trace(id); };
}

void PlayerMenu::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::Invited>([this](const net::Invited& invited) { HearInvitation(invited); }));
  heard_.push_back(
      session.On<net::PartyRequestAnswer>([this](const net::PartyRequestAnswer& answer) {
        if (!answer.Result.Done()) messages_.ShowGameMessage(PartyMessages, answer.Result.Code);
      }));
  heard_.push_back(session.On<net::PartyInviteFailed>([this](const net::PartyInviteFailed& failed) {
    messages_.ShowGameMessage(PartyMessages, failed.Code);
  }));
  heard_.push_back(session.On<net::FriendRequested>([this](const net::FriendRequested& asks) {
    const auto answer = [this, asks](bool accepts) {
      session_->Send(net::AnswerFriend{asks.RequestId, asks.SecondId, accepts});
    };
    if (options_.Current().BlockFriendRequests) return answer(false);
    kit_.Questions.AskYesNo(
        asks.Name + " " + messages_.TextOf("UIIT_MSG_FRIEND_REQUEST_01"),
        messages_.TextOf("UIIT_MSG_FRIEND_REQUEST_02"), [answer] { answer(true); },
        [answer] { answer(false); });
  }));
  heard_.push_back(
      session.On<net::FriendRequestResult>([this](const net::FriendRequestResult& result) {
        using Answer = net::FriendRequestResult::Answer;
        if (result.Result == Answer::Accepted)
          messages_.Tell(messages_.TextOf("UIIT_MSG_FRIEND_CONCLUSION", {wantedFriend_}));
        if (result.Result == Answer::Refused)
          messages_.Tell(messages_.TextOf("UIIT_MSG_FRIENDERR_REFUSAL"));
        if (result.Result == Answer::Cancelled)
          messages_.Tell(messages_.TextOf("UIIT_MSG_FRIEND_SYSCANCEL"));
      }));
  // Nobody here can lay things before others yet: whoever waits for that is told at once.
  heard_.push_back(session.On<net::ExchangeOpened>([this](const net::ExchangeOpened& opened) {
    if (opened.Result.Done())
      session_->Send(net::CancelExchange{});
    else
      messages_.ShowGameMessage(ExchangeMessages, opened.Result.Code);
  }));
}

void PlayerMenu::OnRegistry(world::EntityManager& registry) {
  registry.Taps.PlayerMenu = [this](std::uint32_t id, engine::Vec2 point) { Open(id, point); };
  registry.Taps.PlayerMenuClose = [this] { menu_.Open = false; };
}

void PlayerMenu::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.PlayerMenu = menu_;
}

// `point` counts from the lower left corner, as fingers do.
void PlayerMenu::Open(std::uint32_t id, engine::Vec2 point) {
  if (hud_ && options_.Current().ActionShortcut)
    menu_.Show(id, ShownNameOf(id), {point.x, hud_->Screen().Size.y - point.y});
}

std::string PlayerMenu::NameOf(std::uint32_t id) const {
  const world::EntityManager* entities = around_.Entities.Get();
  const auto* entity = entities ? entities->Entities.Find(id) : nullptr;
  return entity ? entity->Spawn.Name : std::string();
}

// Without telling who is in a job's suit.
std::string PlayerMenu::ShownNameOf(std::uint32_t id) const {
  const world::EntityManager* entities = around_.Entities.Get();
  const auto* entity = entities ? entities->Entities.Find(id) : nullptr;
  return entity ? world::ShownNameOf(entity->Spawn, kit_.Skin().Data().Data()) : std::string();
}

std::uint32_t PlayerMenu::IdOf(const std::string& name) const {
  const world::EntityManager* entities = around_.Entities.Get();
  const auto* player = entities ? world::FindPlayerByName(*entities, name) : nullptr;
  return player ? player->UniqueId() : 0;
}

void PlayerMenu::InviteToPartyById(std::uint32_t id) {
  if (id == 0) return messages_.Tell(messages_.ServerTextOf(NobodyThere));
  const bool sent = session_->OwnCharacter().Party->InParty
                        ? session_->Send(net::InviteToParty{id})
                        : session_->Send(net::FormParty{id, parties_.OfNewParty()});
  if (!sent) return;
  messages_.AddSystemLogLine(messages_.TextOf("UIIT_STT_PARTY_PROPOSAL_PENDING", {ShownNameOf(id)}),
                             Party);
}

void PlayerMenu::InviteToGuildById(std::uint32_t id) {
  if (!session_->Send(net::InviteToGuild{id})) messages_.Tell(messages_.ServerTextOf(NobodyThere));
}

std::uint32_t PlayerMenu::FacedPlayer() const {
  if (!session_ || !session_->IsInWorld() || !around_.Entities) return 0;
  const std::uint32_t id = around_.Entities->Selected;
  const bool plays = world::GetEntityKind(*around_.Entities, id) == net::EntityKind::Character;
  return plays && !around_.Entities->IsOwn(id) ? id : 0;
}

void PlayerMenu::LeaveParty() {
  session_->Send(net::LeaveParty{});
}

void PlayerMenu::AskFriend(const std::string& name) {
  if (name.empty() || !session_->Send(net::AskFriend{name})) return;
  wantedFriend_ = name;
  messages_.AddSystemLogLine(messages_.TextOf("TVM_FRIEND_ASKED", {name}), Requests);
}

void PlayerMenu::AskExchange(std::uint32_t id) {
  if (session_->Send(net::AskExchange{id}))
    messages_.AddSystemLogLine(messages_.TextOf("UIIT_MSG_DEAL_ASKING", {ShownNameOf(id)}),
                               Requests);
}

void PlayerMenu::Trace(std::uint32_t id) {
  if (session_->Send(net::Trace{id}))
    messages_.AddSystemLogLine(messages_.TextOf("TVM_FOLLOWING", {ShownNameOf(id)}), Requests);
}

void PlayerMenu::Answer(bool accepts) {
  session_->Send(
      net::AnswerInvitation{accepts, accepts ? std::uint16_t{0} : net::AnswerInvitation::Refused});
}

void PlayerMenu::HearInvitation(const net::Invited& invited) {
  using enum net::InvitationKind;
  // The server takes an answer to the newest question only.
  if (invited.Kind == Party || invited.Kind == Exchange) kit_.Questions.CloseBoxByKey(this);
  if (invited.Kind == Guild) return AskIntoGuild(invited.AskerId);
  if (invited.Kind != Party) return Decline(invited);
  if (!options_.Current().PartyInvites) return Answer(false);
  kit_.Questions.AskYesNoTimed(
      this, 0, ShownNameOf(invited.AskerId), std::string(kit_.Skin().Word("Join this party?")),
      [this] { Answer(true); }, [this] { Answer(false); });
}

void PlayerMenu::AskIntoGuild(std::uint32_t askerId) {
  const auto answer = [this](bool accepts) {
    session_->Send(net::AnswerGuildInvitation{{accepts}});
  };
  const world::EntityManager* entities = around_.Entities.Get();
  const auto* asker = entities ? entities->Entities.Find(askerId) : nullptr;
  if (!asker) return answer(false);
  kit_.Questions.CloseBoxByKey(&GuildQuestion);
  kit_.Questions.AskYesNoTimed(
      &GuildQuestion, 0, ShownNameOf(askerId),
      messages_.TextOf("TVM_GUILD_JOIN_QUESTION", {asker->Spawn.GuildName}),
      [answer] { answer(true); }, [answer] { answer(false); });
}

// Nobody here can accept these yet: whoever waits for an answer has it at once.
void PlayerMenu::Decline(const net::Invited& invited) {
  using enum net::InvitationKind;
  if (invited.Kind == Exchange) session_->Send(net::AnswerInvitation{});
  if (invited.Kind == Union) session_->Send(net::AnswerUnionInvitation{});
  if (invited.Kind == Academy) session_->Send(net::AnswerAcademyInvitation{});
  const std::string name = ShownNameOf(invited.AskerId);
  messages_.AddSystemLogLine(
      messages_.TextOf("TVM_INVITATION_DECLINED", {name.empty() ? "???" : name}), Requests);
}

}  // namespace features
