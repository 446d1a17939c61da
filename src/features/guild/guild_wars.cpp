/*
 * Lets the player declare wars, answer declarations, give wars up and collect compensation. The
 * constructor hooks this into the war page of the guild window and into the desk's rows; the
 * session brings in what others declare and what gold is due. Actions that bind the player go
 * through a question first, and the message is sent from its answer. Compensation takes two
 * messages: the row asks, the told amount becomes a question, and a yes asks for the gold itself.
 */
#include "features/guild/guild_wars.h"

#include <algorithm>
#include <stdexcept>
#include <utility>

#include "engine/platform/texts.h"
#include "features/guild/guild_desk.h"
#include "features/guild/own_guild.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_talk.h"
#include "features/own/server_time.h"
#include "features/players/player_questions.h"
#include "hud/hud_kit.h"
#include "hud/kit/short_text.h"
#include "net/records/guild_relations.h"
#include "net/session/game_session.h"
#include "rules/guild_relations.h"

namespace features {

using rules::GuildDeed;

namespace {

// The view refers to a temporary that lives until the end of the statement, so its text is copied
// into a string before that.
std::string Grouped(std::uint64_t gold) {
  return std::string(std::string_view(hud::GroupedNumber(static_cast<std::int64_t>(gold))));
}

}  // namespace

GuildWars::GuildWars(const Services& services) : services_(services) {
  hud::WarPage& page = services_.Guild.Window().Wars;
  page.Declare = [this](const hud::WarPage::Terms& terms) { AskDeclaration(terms); };
  page.GiveUp = [this](std::uint32_t guild) { AskGivingUp(guild); };
  page.Now = [this] { return services_.Time.Now(); };
  // The desk calls this each time it builds its page, so the row comes and goes with the right to
  // wage war.
  services_.Desk.AddRows([this](std::vector<hud::NpcWindow::Row>& rows) {
    if (!services_.Guild.May(GuildDeed::WageWar)) return;
    rows.push_back({services_.Messages.TextOf("TVM_WAR_GOLD"), "TVM_WAR_GOLD", [this] {
                      // The false marks the first step, which only asks. The amount arrives as
                      // WarCompensationTold, and OfferGold then sends the same message with true.
                      session_->Send(net::WarCompensation{services_.Talk.NpcId(), false});
                    }});
  });
}

void GuildWars::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  heard_.push_back(
      session.On<net::WarDeclared>([this](const net::WarDeclared& asks) { HearDeclared(asks); }));
  heard_.push_back(session.On<net::WarCompensationTold>(
      [this](const net::WarCompensationTold& told) { OfferGold(told.Amount); }));
}

// Throws when an opponent is the own guild or one of its union. With own guild 5 and union guilds
// 5 and 8, a war against 8 throws and one against 9 passes. Before there is a session it does
// nothing.
void GuildWars::Check() const {
  if (!session_) return;
  const net::GuildInfo& guild = services_.Guild.CurrentGuild();
  for (const net::GuildWar& war : guild.WarOpponents)
    if (war.GuildId == guild.GuildId ||
        std::ranges::count(guild.UnionGuilds, war.GuildId, &net::UnionGuild::GuildId) > 0)
      throw std::logic_error("The guild is at war with " + war.Name + " and stands with it");
}

// Serves declarations made and received alike, so both are worded the same way. A stake of 0 picks
// the text that names the hours alone.
std::string GuildWars::Describe(const net::WarTerms& terms) const {
  const std::string hours = std::to_string(terms.Hours);
  return terms.Stake == 0
             ? services_.Messages.TextOf("TVM_WAR_TERMS_HONOUR", {hours})
             : services_.Messages.TextOf("TVM_WAR_TERMS_STAKE", {hours, Grouped(terms.Stake)});
}

void GuildWars::AskDeclaration(const hud::WarPage::Terms& wish) {
  if (!services_.Guild.Allows(GuildDeed::WageWar)) return;
  // The wish goes through TermsOf before the question is put, so the player confirms exactly the
  // terms that will be sent.
  const net::DeclareWar war{rules::TermsOf(static_cast<std::uint32_t>(wish.Hours),
                                           static_cast<std::uint64_t>(wish.Stake)),
                            std::string(engine::Trim(wish.Guild))};
  // The guild's address is the key of the box. OwnGuild closes boxes under that key when the
  // player is no longer in a guild, and a pending declaration goes with them.
  services_.Kit.Questions.AskYesNoTimed(
      &services_.Guild, 0, services_.Messages.TextOf("TVM_WAR_DECLARE_QUESTION", {war.Guild}),
      Describe(war), [this, war] {
        // The log line claims that the other guild was asked, so it waits for Send to report
        // success.
        if (session_->Send(war))
          services_.Messages.AddSystemLogLine(
              services_.Messages.TextOf("TVM_WAR_ASKED", {war.Guild}));
      });
}

// The war is looked up before the right is tested, so a war that has ended meanwhile passes
// without a word. The closure keeps the guild's number and not the iterator, since the list can
// change before the answer.
void GuildWars::AskGivingUp(std::uint32_t guild) {
  const auto& wars = services_.Guild.CurrentGuild().WarOpponents;
  const auto war = std::ranges::find(wars, guild, &net::GuildWar::GuildId);
  if (war == wars.end() || !services_.Guild.Allows(GuildDeed::WageWar)) return;
  services_.Kit.Questions.AskYesNoTimed(
      &services_.Guild, 0, services_.Messages.TextOf("TVM_WAR_GIVE_UP_QUESTION", {war->Name}),
      services_.Messages.TextOf("TVM_WAR_GIVE_UP_NOTE"), [this, guild] {
        session_->Send(
            net::GuildService{.Service = net::GuildService::What::GiveUpWar, .Number = guild});
      });
}

// A no is sent as well as a yes, so the asking side gets an answer in both cases.
void GuildWars::HearDeclared(const net::WarDeclared& asks) {
  services_.Questions.Ask(
      net::InvitationKind::War,
      {{services_.Messages.TextOf("TVM_WAR_QUESTION", {asks.Guild}), Describe(asks)},
       [this](bool accepts) { session_->Send(net::AnswerWar{{accepts}}); }});
}

// The NPC's id is fixed when the question is put, so a yes goes to the one who named the amount
// even if the talk has moved on.
void GuildWars::OfferGold(std::uint32_t amount) {
  const std::uint32_t npc = services_.Talk.NpcId();
  if (npc == 0) return;  // he has gone on meanwhile
  services_.Talk.AskYesNo(services_.Messages.TextOf("TVM_WAR_GOLD_QUESTION", {Grouped(amount)}), {},
                          [this, npc] {
                            session_->Send(net::WarCompensation{npc, true});
                          });
}

}  // namespace features
