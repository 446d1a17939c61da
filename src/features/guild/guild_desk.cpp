/*
 * Runs the guild business done with an NPC: a menu option opens a page whose rows depend on the
 * player's membership and post, and a picked row asks, opens a window or sends a request. The
 * guild's data isn't altered here; a request goes out through the session, and OwnChanged later
 * brings menu and window up to date. The session must be set before a row that sends is picked.
 * Other features can add rows of their own to the page.
 */
#include "features/guild/guild_desk.h"

#include <utility>

#include "engine/platform/texts.h"
#include "features/guild/own_guild.h"
#include "features/messages/game_messages.h"
#include "features/npc/npc_menu.h"
#include "features/npc/npc_talk.h"
#include "features/npc/storage.h"
#include "gamedata/store/game_data_context.h"
#include "hud/hud_kit.h"
#include "net/records/own_character.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "rules/guilds.h"

namespace features {

using rules::GuildDeed;

GuildDesk::GuildDesk(const Services& services) : services_(services), window_(services.Kit) {
  window_.Next = [this] { return NextLevel(); };
  // The NPC's id is read when the player confirms, not when the window opens, so the request names
  // whoever is talked to at that moment.
  window_.Confirm = [this] { session_->Send(net::LevelUpGuild{{services_.Talk.NpcId()}}); };
  services_.Talk.Keep(window_);
  services_.Menu.Offer(net::TalkOption::Guild, {.Pick = [this] { ShowServices(); }});
  services_.Kit.Show(window_);
}

void GuildDesk::OnSession(net::GameSession& session) {
  session_ = &session;
  // Subscriptions of an earlier session go before the new ones are added, so that heard_ holds one
  // set, for the session in session_.
  heard_.clear();
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    // The level window shows the player's own gold beside the guild's points, so it hears of bag
    // changes too. The menu and the closing below follow the guild part alone.
    if (changed.HasAny({net::OwnPart::Guild, net::OwnPart::Bag})) window_.Changed();
    if (!changed.Has(net::OwnPart::Guild)) return;
    services_.Menu.Refresh();
    // False once the post is lost, the guild is gone or the highest level is reached. After a
    // raise to a lower level it stays true, and the window remains open with new figures.
    const bool rises = services_.Guild.May(GuildDeed::LevelUp) &&
                       services_.Guild.CurrentGuild().Level < rules::HighestGuildLevel;
    if (window_.Open && services_.Talk.Current() && !rises) window_.Close();
  }));
}

void GuildDesk::ShowServices() {
  const OwnGuild& guild = services_.Guild;
  const net::GuildMember* self = guild.Self();
  NpcMenu::Rows rows;
  // The key serves twice, to look up the row's text and as the row's own identifier.
  const auto add = [&](std::string_view key, std::function<void()> act) {
    rows.push_back({services_.Messages.TextOf(key), std::string(key), std::move(act)});
  };
  if (!self) add("TVM_GUILD_FOUND", [this] { AskGuildName(); });
  // May comes first on purpose: it is false without a session or membership, and CurrentGuild,
  // which needs a session, is then not reached.
  if (guild.May(GuildDeed::LevelUp) && guild.CurrentGuild().Level < rules::HighestGuildLevel)
    add("TVM_GUILD_RAISE", [this] {
      services_.Kit.Open<hud::GuildLevelUpWindow>();
      services_.Menu.Window().Close();
    });
  if (self)
    rows.push_back({std::string(services_.Menu.Word("UIIT_STT_GUILD_WAREHOUSE", "Guild storage")),
                    "UIIT_STT_GUILD_WAREHOUSE", [this] { services_.Storage.OpenGuilds(); }});
  // Whoever may disband gets that row in place of leaving; other members get leaving, and somebody
  // without a guild gets neither.
  if (guild.May(GuildDeed::Disband))
    add("TVM_GUILD_DISBAND", [this] { ConfirmGuildDisband(); });
  else if (self)
    add("TVM_GUILD_LEAVE", [this] { services_.Guild.ConfirmGuildLeave(services_.Talk.NpcId()); });
  // Rows from other features go between the guild's own and the way back, in the order in which
  // they were added.
  for (const auto& addMore : more_) addMore(rows);
  rows.push_back(services_.Menu.Back());
  // The method hands itself over along with the page, so the page can be built anew from the
  // current guild, with rows that fit a changed post.
  services_.Menu.ShowPage({self ? guild.CurrentGuild().Name
                                : std::string(services_.Kit.Skin().Word("You are in no guild.")),
                           {}},
                          std::move(rows), [this] { ShowServices(); });
}

void GuildDesk::AskGuildName() {
  services_.Kit.Questions.AskText(
      services_.Messages.TextOf("UIIT_MSG_GUILD_NAME_INPUT"), "", rules::LongestGuildName,
      hud::QuestionBoxes::TextMode::Plain,
      [this](const std::string& name) { ConfirmGuildName(std::string(engine::Trim(name))); });
}

// True means rejected, and the reason has then been shown; code 0 means that the name will do.
bool GuildDesk::RejectBadGuildName(const std::string& name) {
  const std::uint16_t code = rules::WhyNoGuildName(services_.Kit.Skin().Data().Data(), name);
  if (code != 0) services_.Guild.Refuse(code);
  return code != 0;
}

// The talk can end while the name is being typed, hence the test before anything else. The two
// questions are chained, and each closure keeps its own copy of the name, because the parameter is
// gone by the time they are answered.
void GuildDesk::ConfirmGuildName(std::string name) {
  if (!services_.Talk.Current()) return services_.Guild.Refuse(net::NobodyForGuild);
  if (RejectBadGuildName(name)) return;
  const GameMessages& messages = services_.Messages;
  services_.Talk.AskYesNo(
      messages.TextOf("UIIT_MSG_GUILD_QUESTION_NAME_CONFIRM", {name}), {}, [this, name] {
        services_.Talk.AskYesNo(services_.Messages.TextOf("UIIT_MSG_GUILD_QUESTION_CREATE", {name}),
                                services_.Messages.TextOf("UIIT_MSG_GUILD_QUESTION_CREATE_CONFIRM"),
                                [this, name] {
                                  session_->Send(net::CreateGuild{services_.Talk.NpcId(), name});
                                });
      });
}

void GuildDesk::ConfirmGuildDisband() {
  services_.Talk.AskYesNo(services_.Messages.TextOf("UIIT_MSG_GUILD_BREAK_CONFIRM"), {},
                          [this] { session_->Send(net::DisbandGuild{{services_.Talk.NpcId()}}); });
}

// Sets the present level beside the next one: at level 3, Members is the limit for 3, while
// MembersThen, Gold and Points belong to 4. Without a guild the contents are empty.
hud::GuildLevelUpWindow::Contents GuildDesk::NextLevel() const {
  if (!services_.Guild.Self()) return {};
  const net::GuildInfo& guild = services_.Guild.CurrentGuild();
  const rules::GuildLevelPrice price = rules::PriceOfGuildLevel(guild.Level + 1);
  return {.Guild = guild.Name,
          .Level = guild.Level,
          .Members = static_cast<int>(rules::MostGuildMembers(guild.Level)),
          .MembersThen = static_cast<int>(rules::MostGuildMembers(guild.Level + 1)),
          .Gold = price.Gold,
          .OwnGold = session_->OwnCharacter().Gold,
          .Points = price.Points,
          .GuildPoints = guild.Points};
}

}  // namespace features
