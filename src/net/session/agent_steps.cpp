/*
 * Leads a session through the agent server, from authentication over the character list and the
 * join into the world, and keeps the own character's state up to date from what is heard. Each
 * step handles one message, sends the next request and sets the session's state, on which later
 * steps depend. The flag joined_ links three of them: HearJoin sets it, HearOwnCharacter reads it
 * to tell a fresh start from a change of place, and HearOwnId clears it. Changes go through
 * ChangeOwn, which is given the parts they touch.
 */
#include "net/session/agent_steps.h"

#include <fmt/format.h>
#include <optional>

#include "net/records/academy.h"
#include "net/records/capes.h"
#include "net/records/characters.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/login.h"
#include "net/records/party.h"
#include "net/records/quest_talks.h"
#include "net/records/world.h"
#include "net/session/game_session.h"
#include "net/session/gateway_steps.h"
#include "net/session/own_changed.h"
#include "net/session/refusal_texts.h"

namespace net {
namespace {

// What somebody has can't be less than nothing. Gold is reckoned with signs, too.
bool CanBe(const OwnValue& value) {
  using enum OwnValue::Which;
  // Only these five kinds are held to zero or more: SkillPoints of -1 is turned down, while -1 for
  // any other kind passes.
  const bool has = value.Kind == Gold || value.Kind == StorageGold || value.Kind == SkillPoints ||
                   value.Kind == StatPoints || value.Kind == BagSize;
  return !has || value.Value >= 0;
}

}  // namespace

AgentSteps::AgentSteps(GameSession& session) : session_(session) {
  // The message type is deduced from the parameter of the method, so a step needs no more than its
  // name here. What On returns is kept in heard_ with the others.
  auto hear = [this]<class Message>(void (AgentSteps::*step)(const Message&)) {
    heard_.push_back(
        session_.On<Message>([this, step](const Message& message) { (this->*step)(message); }));
  };
  hear(&AgentSteps::HearAuthentication);
  hear(&AgentSteps::HearCharacters);
  hear(&AgentSteps::HearJoin);
  hear(&AgentSteps::HearOwnCharacter);
  hear(&AgentSteps::HearOwnId);
  hear(&AgentSteps::HearPlace);
  hear(&AgentSteps::HearValue);
  heard_.push_back(session_.On<AgentIdentity>([this](const AgentIdentity& server) {
    // Servers of any other name are left to other listeners; the ticket is taken only for the
    // agent.
    if (server.Name != "AgentServer") return;
    auto ticket = session_.gatewaySteps_->TakeTicket();
    const auto& settings = session_.Settings;
    session_.Send(Authenticate{ticket.Token, ticket.User, ticket.Password, settings.ContentId,
                               settings.Device});
    session_.SetState(SessionState::Authenticating);
  }));
  heard_.push_back(session_.On<OwnStats>([this](const OwnStats& stats) {
    OwnCharacterState& own = session_.ChangeOwn({});
    // Only the two maxima are taken over; the rest of the stats isn't stored here.
    own.MaxHp = stats.MaxHp;
    own.MaxMp = stats.MaxMp;
  }));
  heard_.push_back(session_.On<PingAnswer>([this](const PingAnswer&) {
    // Any answer will do, as its Stamp isn't compared. It ends the wait for this ping, and
    // answersPings_ remembers that this server answers at all.
    answersPings_ = true;
    pinged_ = false;
  }));
  heard_.push_back(session_.On<PartyReceived>(
      [this](const PartyReceived& party) { *session_.ChangeOwn({OwnPart::Party}).Party = party; }));
  heard_.push_back(session_.On<GuildReceived>(
      [this](const GuildReceived& guild) { *session_.ChangeOwn({OwnPart::Guild}).Guild = guild; }));
  heard_.push_back(session_.On<GuildMemberChanged>([this](const GuildMemberChanged& change) {
    // Changes to one member are worked into the stored guild, whereas GuildReceived replaces it
    // whole. Party and friends follow the same pattern.
    ApplyChange(*session_.ChangeOwn({OwnPart::Guild}).Guild, change);
  }));
  heard_.push_back(session_.On<AcademyReceived>([this](const AcademyReceived& academy) {
    *session_.ChangeOwn({OwnPart::Academy}).Academy = academy;
  }));
  heard_.push_back(session_.On<FriendList>([this](const FriendList& friends) {
    *session_.ChangeOwn({OwnPart::Friends}).Friends = friends;
  }));
  heard_.push_back(session_.On<FriendChanged>([this](const FriendChanged& one) {
    session_.ChangeOwn({OwnPart::Friends}).Friends->Put(one);
  }));
  heard_.push_back(session_.On<FriendDeleted>([this](const FriendDeleted& gone) {
    // A refused deletion leaves the list as it is.
    if (gone.Result.Done()) session_.ChangeOwn({OwnPart::Friends}).Friends->Remove(gone.Number);
  }));
  heard_.push_back(session_.On<PartyMemberChanged>([this](const PartyMemberChanged& change) {
    ApplyChange(*session_.ChangeOwn({OwnPart::Party}).Party, change);
  }));
  heard_.push_back(session_.On<QuestMarksReceived>([this](const QuestMarksReceived& marks) {
    session_.ChangeOwn({OwnPart::Quests}).QuestMarks = marks.Marks;
  }));
  heard_.push_back(session_.On<QuestChanged>([this](const QuestChanged& change) {
    ApplyQuestChange(session_.ChangeOwn({OwnPart::Quests}), change);
  }));
  heard_.push_back(session_.On<CapeChanged>([this](const CapeChanged& change) {
    OwnCharacterState& own = session_.ChangeOwn({});
    // The message names whose cape it is, and only the own one is kept.
    if (change.UniqueId == own.UniqueId) own.CapeKind = change.Cape;
  }));
  heard_.push_back(session_.On<LogoutDone>([this](const LogoutDone&) { session_.Close(); }));
}

void AgentSteps::HearAuthentication(const AuthenticateAnswer& answer) {
  MeetServer();
  // Only 1 is a success; any other result closes the session and shows the reason.
  if (answer.Result != 1) {
    session_.Log(fmt::format("Agent authentication refused, code {}", answer.Code));
    session_.Close();
    session_.ShowError(EntryRefusal(answer.Code));
    return;
  }
  // The gateway connection is held until the agent has accepted, and a refusal returns before this
  // line.
  session_.gateway_.reset();
  if (!session_.Settings.GuardDevice.empty())
    session_.Send(GuardDevice{session_.Settings.GuardDevice});
  // A CharacterOp with its defaults asks for the list, here and again after a character was
  // changed.
  session_.Send(CharacterOp{});
  session_.SetState(SessionState::CharacterListAsked);
}

void AgentSteps::HearCharacters(const CharacterAnswer& answer) {
  switch (answer.Action) {
    case CharacterAction::List:
      if (!answer.Result.Done()) {
        session_.Log(fmt::format("Character list failed (code {})", answer.Result.Code));
        session_.ShowError(CharacterRefusal(answer.Result.Code));
      } else {
        // JoinGame works in this state alone, so a list that failed leaves no way to join.
        session_.SetState(SessionState::CharacterSelection);
      }
      return;
    case CharacterAction::Create:
    case CharacterAction::Delete:
    case CharacterAction::Restore:
      // The list is asked for anew, as the one at hand is out of date. A success then falls
      // through without effect, and a failure gets the same error text as a refused name.
      if (answer.Result.Done()) session_.Send(CharacterOp{});
      [[fallthrough]];
    case CharacterAction::CheckName:
      if (!answer.Result.Done()) session_.ShowError(CharacterRefusal(answer.Result.Code));
      return;
  }
  // Reached only by a value that is none of the named actions.
  session_.Log(fmt::format("Unexpected character action {}", static_cast<int>(answer.Action)));
}

void AgentSteps::JoinGame(const std::string& character) {
  // A second call while the first join is under way ends here, since the state is JoiningGame by
  // then.
  if (session_.State() != SessionState::CharacterSelection) {
    session_.Log(fmt::format("Not at character selection (state {})", NameOf(session_.State())));
    return;
  }
  session_.Log("Joining game as " + character);
  // The namespace is needed: inside this class, plain JoinGame is the method.
  session_.Send(net::JoinGame{character});
  session_.SetState(SessionState::JoiningGame);
}

void AgentSteps::HearJoin(const JoinAnswer& answer) {
  if (!answer.Result.Done()) {
    session_.ShowError(CharacterRefusal(answer.Result.Code));
    // Back to the selection, so that the player can choose again.
    session_.SetState(SessionState::CharacterSelection);
    return;
  }
  // Stays set until HearOwnId, and so covers the character data that arrives in between.
  joined_ = true;
  session_.SetState(SessionState::LoadingWorld);
}

void AgentSteps::HearOwnCharacter(const OwnCharacterReceived& character) {
  auto& own = session_.ChangeOwn(OwnChanged::All());
  // Without this, whatever lies outside OwnCharacterData would survive from the character before.
  // After a change of place it is kept on purpose.
  if (joined_) own = {};  // somebody else, or a new beginning
  // The client's are newer: the server hears of a change only some seconds later.
  auto slots =
      !joined_ && own.Name == character.Name ? std::optional(own.QuickSlots) : std::nullopt;
  // Assigns the received part alone; the other members of the state stay untouched.
  static_cast<OwnCharacterData&>(own) = character;
  // An amount too large for a signed 64-bit number turns negative in the cast, 2^63 into -2^63,
  // and is then set to 0.
  if (!CanBe({OwnValue::Which::Gold, static_cast<std::int64_t>(own.Gold)})) {
    session_.Log("!! Gold that can't be in the character data");
    own.Gold = 0;
  }
  // Has to follow the assignment above, which brought the server's older slots.
  if (slots) own.QuickSlots = std::move(*slots);
  session_.Log(
      fmt::format("Character lists: {} items, {} avatar items, {} masteries, {} skills, {} buffs, "
                  "{} hotkeys, run "
                  "{}",
                  own.Inventory.size(), own.AvatarItems.size(), own.Masteries.size(),
                  own.Skills.size(), own.Buffs.size(), own.QuickSlots.size(), own.RunSpeed));
  if (own.PositionValid) {
    // The region is shown as its low byte, then the rest: 0x6087 gives 135,96.
    session_.Log(fmt::format("Position: region {},{} ({:.1f}, {:.1f}, {:.1f}) angle {}",
                             own.Position.Region & 0xFF, own.Position.Region >> 8, own.Position.X,
                             own.Position.Y, own.Position.Z, own.Angle));
  } else {
    session_.Log("!! Position not found in the character data");
  }
}

void AgentSteps::HearPlace(const PlaceChanged& place) {
  session_.Log(fmt::format("Changing place: region {}", place.Region));
  // joined_ is not set here, so the next character data keeps the quick slots and the next id
  // sends no EnterDone.
  session_.SetState(SessionState::LoadingWorld);
}

void AgentSteps::HearOwnId(const OwnIdReceived& id) {
  session_.ChangeOwn({}).UniqueId = id.UniqueId;
  session_.Log("In game!");
  session_.Send(WorldReady{});
  // Reads and clears the flag in one step, so EnterDone goes out once for each join.
  if (std::exchange(joined_, false)) session_.Send(EnterDone{});
  // Before the state is told: whoever opens the world at once may release it again.
  session_.BeginAgentHold();
  session_.SetState(SessionState::InGame);
}

void AgentSteps::HearValue(const OwnValue& change) {
  // Checked before ChangeOwn, so a value that can't be leaves no trace but the line in the log.
  if (!CanBe(change))
    return session_.Log(
        fmt::format("!! Own value {} can't be {}", static_cast<int>(change.Kind), change.Value));
  auto& own = session_.ChangeOwn({});
  // Converts to whatever type the field has, which spares a cast in each case below.
  auto set = [&]<class Number>(Number& field) { field = static_cast<Number>(change.Value); };
  switch (change.Kind) {
    case OwnValue::Which::Gold:
      // Called again only to name the bag as changed; the value is still written through own.
      session_.ChangeOwn({OwnPart::Bag});
      return set(own.Gold);
    case OwnValue::Which::SkillPoints:
      return set(own.SkillPoints);
    case OwnValue::Which::StatPoints:
      return set(own.StatPoints);
    case OwnValue::Which::BerserkGauge:
      return set(own.BerserkGauge);
    case OwnValue::Which::GuildPointBalance:
      return set(own.GuildPointBalance);
    case OwnValue::Which::BagSize:
      session_.ChangeOwn({OwnPart::Bag});
      return set(own.BagSize);
    case OwnValue::Which::StorageGold:
      session_.ChangeOwn({OwnPart::Storage});
      // The storage's gold lives with the bag of that kind, apart from the gold that the character
      // carries.
      return set(own.Bags[{BagKind::Storage}].Gold);
    case OwnValue::Which::BerserkLevel:
      return set(own.BerserkLevel);
    case OwnValue::Which::PkCount:
      set(own.PkToday);
      // A count of 0 wipes the penalty and its level too; any other count leaves both as they are.
      if (change.Value == 0) own.PkPenalty = own.PkPenaltyLevel = 0;
      return;
    case OwnValue::Which::TradeFlag:
      return set(own.TradeFlag);
    case OwnValue::Which::TradeValue:
      return set(own.TradeValue);
    case OwnValue::Which::OptionFlags:
      return set(own.OptionFlags);
    case OwnValue::Which::ZoneByte:
      return set(own.ZoneByte);
    case OwnValue::Which::Team:
      return set(own.Team);
    case OwnValue::Which::ServerTime:
      return set(own.ServerTime);
  }
}

}  // namespace net
