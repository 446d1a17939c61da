#include "net/guard/guard_messages.h"

#include "net/guard/duels.h"
#include "net/guard/exp_boost.h"
#include "net/guard/guard_rows.h"
#include "net/guard/guard_settings.h"
#include "net/guard/guard_values.h"
#include "net/guard/map_pings.h"
#include "net/guard/shared_locations.h"
#include "net/guard/skill_pause.h"

namespace net {

void AddGuardRows(OpcodeTable& table) {
  using enum SessionState;
  constexpr StateSet joining{CharacterListAsked, CharacterSelection, JoiningGame};
  constexpr StateSet loggedIn{CharacterListAsked, CharacterSelection, JoiningGame, LoadingWorld,
                              InGame};

  constexpr std::uint8_t accountPin = 95;
  table.Request<DeviceToken>(GuardRow(accountPin, 1, "DeviceToken", joining));
  table.Event<PasscodeAsk>(GuardRow(accountPin, 2, "PasscodeAsk", AnyState));
  table.Request<EnterPin>(GuardRow(accountPin, 3, "EnterPin", joining));
  table.Request<GiveUpPin>(GuardRow(accountPin, 4, "GiveUpPin", joining));
  table.Event<PasscodeReply>(GuardRow(accountPin, 5, "PasscodeReply", AnyState));
  table.Request<CreatePin>(GuardRow(accountPin, 6, "CreatePin", joining));
  table.Request<ChangePin>(GuardRow(accountPin, 7, "ChangePin", loggedIn));

  constexpr std::uint8_t mapPings = 96;
  table.Request<PingGuild>(GuardRow(mapPings, 1, "PingGuild", InWorld));
  table.Event<GuildPinged>(GuardRow(mapPings, 2, "GuildPinged", InWorld));
  table.Request<PingParty>(GuardRow(mapPings, 3, "PingParty", InWorld));
  table.Event<PartyPinged>(GuardRow(mapPings, 4, "PartyPinged", InWorld));
  constexpr std::uint8_t values = 1;
  table.Event<GuardValue>(GuardRow(values, 1, "GuardValue", AnyState));

  constexpr std::uint8_t duels = 84;
  table.Request<BountyChallenge>(GuardRow(duels, 1, "BountyChallenge", InWorld));
  table.Request<BountyAnswer>(GuardRow(duels, 2, "BountyAnswer", InWorld));
  table.Event<BountyChallengeRecord>(GuardRow(duels, 1, "BountyChallenged", InWorld));
  table.Event<BountyMessage>(GuardRow(duels, 2, "BountyMessage", InWorld));

  constexpr std::uint8_t locations = 126;
  table.Request<ShareLocation>(GuardRow(locations, 1, "ShareLocation", InWorld));
  table.Request<AskLocationPoint>(GuardRow(locations, 2, "AskLocationPoint", InWorld));
  table.Event<ShareLocationOffer>(GuardRow(locations, 1, "ShareLocationOffer", InWorld));
  table.Event<ShareLocationRefusal>(GuardRow(locations, 2, "ShareLocationRefusal", InWorld));
  table.Event<ShareLocationSentAnswer>(GuardRow(locations, 3, "ShareLocationSentAnswer", InWorld));
  table.Event<ShareLocationGone>(GuardRow(locations, 4, "ShareLocationGone", InWorld));
  table.Event<ShareLocationPoint>(GuardRow(locations, 5, "ShareLocationPoint", InWorld));

  constexpr std::uint8_t integrity = 101;
  table.Event<GuardChallenge>(GuardRow(integrity, 1, "GuardChallenge", AnyState));
  table.Request<GuardIntegrity>(GuardRow(integrity, 1, "GuardIntegrity", AnyState));

  constexpr std::uint8_t appBuild = 172;
  table.Event<MinimumBuild>(GuardRow(appBuild, 1, "MinimumBuild", AnyState));
  table.Event<MinimumBuildChanged>(GuardRow(appBuild, 2, "MinimumBuildChanged", AnyState));

  table.Event<ClearChat>(GuardRow(64, 0, "ClearChat", InWorld));
  table.Event<BoostRecord>(GuardRow(77, 1, "BoostRecord", InWorld));
  table.Event<SkillUpPaused>(GuardRow(165, 1, "SkillUpPaused", InWorld));
  table.Event<GuardFeatures>(GuardRow(167, 1, "GuardFeatures", AnyState));
  table.Event<ChatSettings>(GuardRow(169, 1, "ChatSettings", AnyState));
}

}  // namespace net
