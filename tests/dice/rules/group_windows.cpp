/*
 * Compares the windows of guild, academy, friends and party with the records behind them, and the
 * rows of the quick party panel with the entities around him. TellsOfGroups searches the texts of
 * a picture for words in the game's language, so it judges what can be read there. SeesHisMates
 * takes the rows from the panel itself and lets a fault stand for a moment before it fails. In the
 * helpers an empty string means that there is nothing to judge or nothing wrong.
 */
#include <algorithm>
#include <cmath>
#include <fmt/format.h>
#include <glm/geometric.hpp>

#include "app/session/session_owner.h"
#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "hud/game_hud.h"
#include "hud/windows/academy/academy_window.h"
#include "hud/windows/friends/friends_window.h"
#include "hud/windows/guild/guild_window.h"
#include "hud/windows/party/party_quick_panel.h"
#include "hud/windows/party/party_window.h"
#include "net/records/academy.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "world/entities/entity_manager.h"
#include "world/terrain/view_state.h"

namespace dice {
namespace {

using Picture = Witness::Picture;

// Finds the text anywhere inside a single piece, but not where it is split over two.
bool Shows(Picture shown, std::string_view text) {
  return std::ranges::any_of(shown, [text](const engine::GuiShown& one) {
    return one.What.find(text) != std::string::npos;
  });
}

// The line that begins with these words, in the language of the game; empty: it doesn't show.
std::string LineOf(Picture shown, const hud::GameHud& hud, std::string_view word) {
  // The colon and the blank belong to the beginning, so a longer label that merely starts with the
  // same word doesn't match.
  const std::string begin = fmt::format("{}: ", hud.Skin().Word(word));
  const auto line = std::ranges::find_if(
      shown, [&begin](const engine::GuiShown& one) { return one.What.starts_with(begin); });
  return line == shown.end() ? std::string() : line->What;
}

// How many there are, how many of them are here, and what they have been told last.
void TellsOfGroups(Witness& see) {
  see.EachPicture([&see](Picture shown) {
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    if (!hud || !hud->Guild || !hud->Academy || !hud->Friends || !hud->Party) return;
    const net::OwnCharacterState& own = see.Client.Session().OwnCharacter();
    // With 12 in all and 5 here, the line must contain ": 12 " and end with the word for online
    // and ": 5". The blank after the total keeps 12 from matching 120. A line that doesn't show
    // passes, and a negative number here leaves out the second half.
    const auto check = [&](std::string_view window, const std::string& line, std::size_t all,
                           std::ptrdiff_t here) {
      const std::string online = fmt::format("{}: {}", hud->Skin().Word("online"), here);
      if (!line.empty() && (line.find(fmt::format(": {} ", all)) == std::string::npos ||
                            (here >= 0 && !line.ends_with(online))))
        see.Fail(fmt::format("The window {} says \"{}\" of {}, {} of them here", window, line, all,
                             here));
    };
    // The title is the sign that the notice is on the screen; without it nothing is asked. Of the
    // text only the part before the first line break is looked for, or all of it if there is none.
    const auto notice = [&](const std::string& title, const std::string& text) {
      const std::string first = text.substr(0, text.find('\n'));
      if (!title.empty() && !first.empty() && Shows(shown, title) && !Shows(shown, first))
        see.Fail(fmt::format("He reads the notice \"{}\" without \"{}\"", title, first));
    };
    const auto here = [](const auto& people, auto online) {
      return std::ranges::count(people, true, online);
    };
    // Guild and academy both label their line "Members". With both windows open LineOf couldn't
    // tell whose line it has found, so each is checked only while the other is closed.
    if (hud->Guild->Open && !hud->Academy->Open && own.Guild->InGuild) {
      check("Guild", LineOf(shown, *hud, "Members"), own.Guild->Members.size(),
            here(own.Guild->Members, &net::GuildMember::Online));
      notice(own.Guild->NoticeTitle, own.Guild->NoticeText);
    }
    if (hud->Academy->Open && !hud->Guild->Open && own.Academy->InAcademy) {
      // Only the total is compared here; -1 switches off the part about who is online.
      check("Academy", LineOf(shown, *hud, "Members"), own.Academy->Members.size(), -1);
      notice(own.Academy->NoticeTitle, own.Academy->NoticeText);
    }
    if (hud->Friends->Open && !own.Friends->Friends.empty())
      check("Community", LineOf(shown, *hud, "Friends"), own.Friends->Friends.size(),
            here(own.Friends->Friends, &net::FriendEntry::Online));
    if (hud->Party->Open && own.Party->InParty && Shows(shown, hud->Skin().Word("Terms")))
      for (const net::PartyMember& mate : own.Party->Members)
        if (!Shows(shown, mate.Name)) see.Fail(mate.Name + " isn't in the window of his party");
  });
}

// What the row of a mate is wrong about; empty: nothing.
std::string FaultOf(const hud::PartyMate& mate, const net::PartyMember& member,
                    const world::EntityManager& around) {
  constexpr float UnitsOfMetre = 10, Near = 15;
  const world::EntityRecord* seen = around.Entities.Find(member.UniqueId);
  std::vector<std::uint32_t> buffs;
  if (seen)
    for (const net::SpawnBuff& buff : seen->Spawn.Buffs) buffs.push_back(buff.SkillId);
  // The lists are compared in order, so the same skills in another order are a fault too.
  if (mate.Buffs != buffs)
    return fmt::format("{} is under {} skills, and {} show", mate.Name, buffs.size(),
                       mate.Buffs.size());
  // A mate whose id is 0 can't be chosen; without this test he would seem so whenever nothing is
  // selected.
  if (mate.Chosen != (member.UniqueId != 0 && around.Selected == member.UniqueId))
    return fmt::format("{} is {}chosen, and his row says otherwise", mate.Name,
                       mate.Chosen ? "not " : "");
  if (!seen || !around.OwnFigure()) return {};
  // Ten units make a metre: at 200 units he is 20 m away, and the row may show anything between 5
  // and 35.
  const float away = glm::distance(seen->Position, around.OwnFigure()->Position) / UnitsOfMetre;
  return std::abs(away - mate.Distance) < Near
             ? std::string()
             : fmt::format("{} is {:.0f} m away, and {:.0f} show", mate.Name, away, mate.Distance);
}

// The rows of the others beside the own frame follow what he sees of them.
void SeesHisMates(Witness& see) {
  see.EachFrame([&see, rightAt = 0.0]() mutable {
    constexpr double Late = 1.5;
    const hud::GameHud* hud = see.Client.Get<app::WorldHud>().Hud();
    const auto* around = see.Client.Get<app::SessionOwner>().Registry();
    const auto& members = see.Client.Session().OwnCharacter().Party->Members;
    std::string wrong;
    if (hud && hud->PartyQuick && around && see.IsQuiet() &&
        see.Client.Get<world::ViewState>().IsSeen())
      for (const hud::PartyMate& mate : hud->PartyQuick->Mates()) {
        // Rows and members are matched by number. A row whose number is no longer in the party is
        // passed over, and so is his own.
        const auto member = std::ranges::find(members, mate.Number, &net::PartyMember::MemberId);
        if (!mate.Own && member != members.end() && wrong.empty())
          wrong = FaultOf(mate, *member, *around);
      }
    // Any fault keeps the clock running, even if another one takes its place. Wrong from 20.0 on,
    // the rows fail after 21.5 with the fault of that frame; one frame without a fault restarts
    // it.
    if (wrong.empty()) rightAt = see.Now();
    if (see.Now() - rightAt > Late) see.Fail(wrong);
  });
}

constexpr Rule Rows[] = {TellsOfGroups, SeesHisMates};

}  // namespace

std::span<const Rule> GroupWindowRules() {
  return Rows;
}

}  // namespace dice
