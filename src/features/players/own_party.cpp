/*
 * Runs the player's party: inviting, leaving and expelling, the terms, the party window and the
 * log lines about mates and finds. The window and the player menu call in through callbacks, and
 * requests go out through the session. Nothing here changes the party itself; the session does,
 * and its events bring refusals, notices and the call to redraw. Terms travel as one byte of bits,
 * for the current party as well as for the next one he forms. OnSession has to come before the
 * calls that read the party, as the session pointer is used unchecked.
 */
#include "features/players/own_party.h"

#include <algorithm>
#include <fmt/format.h>

#include "features/messages/game_messages.h"
#include "features/messages/message_catalog.h"
#include "features/players/party_kind.h"
#include "features/players/party_rows.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/texts/format_game_text.h"
#include "hud/game_hud.h"
#include "hud/kit/grouped_amount.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "options/options_store.h"
#include "rules/parties.h"

namespace features {
namespace {

constexpr std::uint8_t Refusals = 2;  // the category of their texts

}  // namespace

OwnParty::OwnParty(const Services& services) : services_(services), window_(services.Kit) {
  // Gives the words for an invitation: who asks, and the terms he would join under. The option is
  // read at each invitation, so a change counts from the next one; with it off there are no words.
  services_.Questions.On(net::InvitationKind::Party,
                         [this](const net::Invited& asks) -> std::optional<PlayerQuestions::Words> {
                           if (!services_.Options.Current().PartyInvites) return std::nullopt;
                           return PlayerQuestions::Words{
                               fmt::format("{}\n{}", services_.People.ShownNameOf(asks.AskerId),
                                           services_.Kit.Skin().Word("Join this party?")),
                               TermsOf(asks.PartyKind)};
                         });
  SetUpPartyWindow();
}

void OwnParty::SetUpPartyWindow() {
  window_.Mates = [this] { return services_.Rows.Mates(); };
  window_.Terms = [this] {
    // Within a party its own terms are shown, otherwise those that a new one would get.
    return TermsOf(CurrentParty().InParty ? CurrentParty().Kind : services_.Kind.OfNewParty());
  };
  window_.InviteLabel = [this] {
    const std::uint32_t faced = services_.People.FacedPlayer();
    const net::OwnCharacterState& own = session_->OwnCharacter();
    // An empty label stands for "can't invite": either the rules give a code other than 0, or the
    // faced player is in the party already.
    const bool may =
        rules::WhyNoInvitation(own) == 0 && !net::IsInOwnParty(own, services_.People.NameOf(faced));
    return may ? services_.People.ShownNameOf(faced) : std::string();
  };
  window_.Leads = [this] { return rules::IsOwnPartyLeader(session_->OwnCharacter()); };
  window_.MayChangeTerms = [this] { return !services_.Kind.IsDecided(); };
  window_.Choose = [this](std::uint32_t member) { services_.Rows.Choose(member); };
  window_.Invite = [this] { InviteSelectedToParty(); };
  window_.Expel = [this](std::uint32_t member) { ExpelFromParty(member); };
  window_.Leave = [this] { LeaveParty(); };
  window_.Settings = [this] { AskTerms(); };
  services_.Kit.Show(window_);
}

// Each bit picks one of two phrases. With only SharesItems set, the line reads "own experience,
// shared finds, the leader invites".
std::string OwnParty::TermsOf(std::uint8_t kind) const {
  const auto& skin = services_.Kit.Skin();
  const auto word = [&](std::uint8_t bit, std::string_view with, std::string_view without) {
    return skin.Word((kind & bit) != 0 ? with : without);
  };
  return fmt::format("{}, {}, {}",
                     word(net::SharesExperience, "shared experience", "own experience"),
                     word(net::SharesItems, "shared finds", "own finds"),
                     word(net::AnyoneInvites, "everybody invites", "the leader invites"));
}

// They hold for the next party that he forms.
void OwnParty::AskTerms() {
  // The answer comes back as places in this array, so the choices must be made in the same order.
  constexpr std::pair<std::uint8_t, std::string_view> Terms[] = {
      {net::SharesExperience, "All learn by each kill"},
      {net::SharesItems, "All may pick up what falls"},
      {net::AnyoneInvites, "All may invite"}};
  const auto& skin = services_.Kit.Skin();
  std::vector<hud::GameMessageBox::Choice> choices;
  for (const auto& [bit, words] : Terms)
    choices.push_back({.Text = std::string(skin.Word(words)),
                       .Ticked = (services_.Kind.OfNewParty() & bit) != 0});
  services_.Kit.Questions.AskTicks(std::string(skin.Word("Terms of your next party")),
                                   std::move(choices), [this](const std::vector<int>& ticked) {
                                     // Built up from 0, so a term without a tick is cleared. Ticks
                                     // at 0 and 2 give SharesExperience and AnyoneInvites
                                     // together.
                                     std::uint8_t kind = 0;
                                     for (const int term : ticked) kind |= Terms[term].first;
                                     services_.Kind.SetOfNewParty(kind);
                                     // Outside a party the window shows these terms, so it has to
                                     // be redrawn.
                                     window_.Changed();
                                   });
}

void OwnParty::OnSession(net::GameSession& session) {
  session_ = &session;
  // Drops the subscriptions to the session before, so that no event is handled twice.
  heard_.clear();
  heard_.push_back(
      session.On<net::PartyRequestAnswer>([this](const net::PartyRequestAnswer& answer) {
        // Success needs no message here: a change of the party shows through OwnChanged.
        if (!answer.Result.Done()) services_.Messages.ShowGameMessage(Refusals, answer.Result.Code);
      }));
  heard_.push_back(session.On<net::PartyInviteFailed>([this](const net::PartyInviteFailed& failed) {
    services_.Messages.ShowGameMessage(Refusals, failed.Code);
  }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.Has(net::OwnPart::Party)) window_.Changed();
  }));
  heard_.push_back(session.On<net::PartyItemRecord>(
      [this](const net::PartyItemRecord& found) { OnPartyItemGain(found); }));
  heard_.push_back(session.On<net::PartyMemberChanged>(
      [this](const net::PartyMemberChanged& change) { TellFall(change); }));
  heard_.push_back(session.On<net::PartyNotice>([this](const net::PartyNotice& notice) {
    const std::string text = services_.Messages.TextOf(notice.Key, {notice.Argument});
    // A notice whose text is empty adds no line.
    if (!text.empty()) services_.Messages.AddSystemLogLine(text, hud::SystemLogPanel::Party);
  }));
}

// The session has changed the party already: what was before is in the rows.
void OwnParty::TellFall(const net::PartyMemberChanged& change) const {
  // Other changes, and gauges of a living member, are no fall.
  if (change.What != net::PartyMemberChanged::Change::Gauges || !change.Member.Dead) return;
  const auto mates = services_.Rows.Mates();
  const auto mate = std::ranges::find(mates, change.Member.MemberId, &hud::PartyMate::Number);
  // Gauges may come again for somebody who is dead already. The line is written only while the
  // rows still show him alive, so one fall isn't told repeatedly. A member without a row is passed
  // over.
  if (mate == mates.end() || mate->Dead) return;
  services_.Messages.AddSystemLogLine(services_.Messages.TextOf("TVM_PARTY_FALLEN", {mate->Name}),
                                      hud::SystemLogPanel::Party);
}

void OwnParty::OnPartyItemGain(const net::PartyItemRecord& found) {
  const gamedata::GameDataContext& data = services_.Kit.Skin().Data();
  // Gold has no object row, so a missing row stops only items: without it there is no name to
  // print.
  const gamedata::ObjectRow* row = found.Gold ? nullptr : data.Data().ObjectById(found.RefId);
  if (!found.Gold && !row) return;
  const auto& members = CurrentParty().Members;
  const auto finder = std::ranges::find(members, found.UniqueId, &net::PartyMember::UniqueId);
  // A finder who isn't among the members leaves the name empty, but the line is still written.
  const std::string name = finder == members.end() ? std::string() : finder->Name;
  const bool own = found.UniqueId == session_->OwnCharacter().UniqueId;
  // Gold is tested first, so his own gold uses the party's text as well; only for items does his
  // own find have a text of its own.
  const std::string_view text = data.LookUpTextOr(found.Gold ? "UIIT_MSG_PARTYGET_GOLD"
                                                  : own      ? "UIIT_MSG_STATE_GET_ITEM_EXPENDABLE"
                                                             : "UIIT_MSG_PARTYGET_ITEM_EXPENDABLE",
                                                  "");
  std::string line =
      found.Gold ? gamedata::FormatGameText(text, {hud::GroupedAmount(found.Amount), name})
                 : gamedata::FormatGameText(
                       text, {data.LookUpText(row->NameKey), std::to_string(found.Amount), name});
  // The panel depends on the finder alone: gold that he found himself has the party's wording but
  // stands among his gains.
  if (!line.empty())
    services_.Messages.AddSystemLogLine(
        std::move(line), own ? hud::SystemLogPanel::Gain : hud::SystemLogPanel::Party);
}

void OwnParty::OnHud(hud::GameHud& hud) {
  hud.PlayerMenu->InviteToParty = [this](std::uint32_t id) { InviteToParty(id); };
}

// Refers into the session's state, so use it at once and don't keep it.
const net::PartyInfo& OwnParty::CurrentParty() const {
  return *session_->OwnCharacter().Party;
}

// Takes the id of an entity in view, which is turned into a player's id before anything is sent.
// Inviting himself is ignored silently; nobody there, or a rule against it, is told, and nothing
// is sent.
void OwnParty::InviteToParty(std::uint32_t id) {
  if (services_.People.IsOwn(id)) return;
  GameMessages& messages = services_.Messages;
  const net::OwnCharacterState& own = session_->OwnCharacter();
  const std::uint32_t player = services_.People.PlayerIdForEntity(id);
  if (player == 0) return messages.Tell(messages.ServerTextOf(NobodyThere));
  if (const std::uint16_t code = rules::WhyNoInvitation(own))
    return messages.ShowGameMessage(Refusals, code);
  // Only forming a party sends terms. An invitation into an existing one carries the player alone,
  // since that party has its terms already.
  const bool sent = own.Party->InParty
                        ? session_->Send(net::InviteToParty{player})
                        : session_->Send(net::FormParty{player, services_.Kind.OfNewParty()});
  // Says only that the request is out. A refusal comes later, through the events heard in
  // OnSession.
  if (sent)
    messages.AddSystemLogLine(
        messages.TextOf("UIIT_STT_PARTY_PROPOSAL_PENDING", {services_.People.ShownNameOf(player)}),
        hud::SystemLogPanel::Party);
}

void OwnParty::InviteSelectedToParty() {
  // Faced gives the entity, as InviteToParty expects, and not the player's id that the window's
  // label works with.
  InviteToParty(services_.People.Faced());
}

void OwnParty::LeaveParty() {
  // He stays in the party here until the session reports the change, which then redraws the
  // window.
  session_->Send(net::LeaveParty{});
}

// Takes the member's number within the party, which is what MemberOf returns, and not an entity's
// or player's id.
void OwnParty::ExpelFromParty(std::uint32_t member) {
  session_->Send(net::ExpelFromParty{member});
}

// The name must match exactly, including case. 0 means that nobody in the party has it, so callers
// must test for that before they use the number.
std::uint32_t OwnParty::MemberOf(const std::string& name) const {
  const auto& members = CurrentParty().Members;
  const auto found = std::ranges::find(members, name, &net::PartyMember::Name);
  return found == members.end() ? 0 : found->MemberId;
}

}  // namespace features
