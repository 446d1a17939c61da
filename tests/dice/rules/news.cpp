/*
 * Turns news and refusals from the server, and the player's own requests, into texts that he has
 * to be able to read. The handlers build each text from its key, or from a category and a code,
 * and pass it to one shared News, which lays an expectation on the witness. Whether it is met is
 * answered from what News has gathered by looking in each frame, so the frame hook is as needed as
 * the handlers.
 */
#include <algorithm>
#include <fmt/format.h>
#include <memory>

#include "app/world/world_hud.h"
#include "dice/rules.h"
#include "dice/rules/read_lately.h"
#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "gamedata/store/game_data_context.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "hud/game_hud.h"
#include "hud/kit/grouped_amount.h"
#include "net/records/academy.h"
#include "net/records/friends.h"
#include "net/records/guild.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/records/party_match.h"
#include "world/terrain/view_state.h"

namespace dice {
namespace {

// What the server tells him of others, or refuses him, he can read.
class News {
 public:
  explicit News(Witness& see) : see_(see) {}

  const features::GameMessages& Texts() const { return see_.Client.Get<features::GameMessages>(); }

  // `waits`: in a box, which may have to wait behind another one. What was to stand large over the
  // world, and came before he looked there again, is over.
  void MustRead(std::string text, bool waits = false) {
    // Without a text for the key or the code there is nothing to look for.
    if (text.empty()) return;
    const auto& view = see_.Client.Get<world::ViewState>();
    // Whether the world was out of sight is settled now, when the news comes, and not when the
    // condition is asked. The condition also keeps `this`, so News has to outlive it; the hooks
    // share its ownership.
    see_.Expect(fmt::format("He can read \"{}\"", text),
                [this, text, waits, &view, unseen = !view.IsSeen()] {
                  const hud::GameHud* hud = see_.Client.Get<app::WorldHud>().Hud();
                  // Three ways to be met: the text was read, the world was out of sight when it
                  // came and is seen again, or it may wait and a question is still open in front
                  // of it.
                  return lately_.Has(text) || (unseen && view.IsSeen()) ||
                         (waits && hud && hud->Questions.IsOpen());
                });
  }
  // What a mate has found, and who he is, wherever he is.
  void MustReadOfFind(const net::PartyItemRecord& found) {
    const auto& members = see_.Client.Session().OwnCharacter().Party->Members;
    // The finder is known by id only; his name comes from the party's list, so nothing is expected
    // of somebody who isn't in it.
    const auto mate = std::ranges::find(members, found.UniqueId, &net::PartyMember::UniqueId);
    const auto& data = see_.Client.Get<gamedata::GameDataContext>();
    // Gold has no row of its own. For anything else the row has to exist, or the name below
    // couldn't be taken from it.
    const auto* row = found.Gold ? nullptr : data.Data().ObjectById(found.RefId);
    if (mate == members.end() || (!found.Gold && !row)) return;
    const std::string what =
        found.Gold ? hud::GroupedAmount(found.Amount) : std::string(data.LookUpText(row->NameKey));
    // Name and find are looked for as two pieces, so the words between them are free. Both are
    // copied, as the party may have changed by the time the condition is asked.
    see_.Expect(fmt::format("He can read that {} has found {}", mate->Name, what),
                [this, name = mate->Name, what] { return lately_.Has(name, what); });
  }
  // Has to run in each frame: a text that comes and goes between two looks would count as unread.
  void Look() { lately_.Look(see_); }

 private:
  Witness& see_;
  ReadLately lately_;
};

// The categories of refusals.
constexpr std::uint8_t OfParties = 2, OfGuilds = 16, OfFriends = 19, OfAcademies = 29;

using Reader = std::shared_ptr<News>;

// The arguments are filled in before the text is expected, so it is the finished sentence with its
// names that has to be read, not just its pattern.
void HearNews(Witness& see, const Reader& news) {
  see.Hears<net::PartyNotice>([news](const net::PartyNotice& told) {
    news->MustRead(news->Texts().TextOf(told.Key, {told.Argument}));
  });
  see.Hears<net::PartyItemRecord>([news](const auto& found) { news->MustReadOfFind(found); });
  see.Hears<net::GuildResult>([news](const net::GuildResult& told) {
    news->MustRead(news->Texts().TextOf(told.Key, {told.Argument}));
  });
  // Only the Concluded message is allowed to wait behind an open question.
  see.Hears<net::FriendMessage>([news](const net::FriendMessage& told) {
    news->MustRead(news->Texts().TextOf(told.Key, {told.Argument}),
                   told.Key == net::FriendMessage::Concluded);
  });
  see.Hears<net::AcademyMessage>([news](const net::AcademyMessage& told) {
    const auto& texts = news->Texts();
    // This kind has no place on the screen, so nothing can be expected of it.
    if (told.Kind == net::AcademyMessage::Place::None) return;
    // A second key is looked up first and becomes the first argument, which moves the told
    // argument to second place.
    news->MustRead(told.SecondKey.empty()
                       ? texts.TextOf(told.Key, {told.Argument})
                       : texts.TextOf(told.Key, {texts.TextOf(told.SecondKey), told.Argument}));
  });
  see.Hears<net::AcademyMatchResult>([news](const net::AcademyMatchResult& told) {
    news->MustRead(news->Texts().TextOf(told.Key));
  });
  // The record brings only the amount, so the key is fixed here. The number goes in ungrouped:
  // 1500 as "1500".
  see.Hears<net::GuildPointsDonated>([news](const net::GuildPointsDonated& told) {
    news->MustRead(news->Texts().TextOf("UIIT_MSG_GUILD_GP_SUBSCRIPION_RESULT",
                                        {std::to_string(told.Amount)}));
  });
  // An empty nickname means that it was taken away, which has a text of its own with the member
  // alone.
  see.Hears<net::NicknameGranted>([news](const net::NicknameGranted& told) {
    news->MustRead(told.Nickname.empty()
                       ? news->Texts().TextOf("TVM_GUILD_NICKNAME_GONE", {told.Member})
                       : news->Texts().TextOf("UIIT_MSG_GUILD_NAME_GRANT_RESULT",
                                              {told.Member, told.Nickname}),
                   true);
  });
}

void HearRefusals(Witness& see, const Reader& news) {
  // An answer that reports success asks for no text. Otherwise category and code together pick the
  // reason, so each record needs the category it belongs to.
  const auto refused = [news](std::uint8_t category, const net::Result& result) {
    if (!result.Done()) news->MustRead(news->Texts().ReasonOf(category, result.Code));
  };
  see.Hears<net::PartyRequestAnswer>(
      [refused](const net::PartyRequestAnswer& told) { refused(OfParties, told.Result); });
  // This one carries a bare code and no result: that it comes at all is the refusal.
  see.Hears<net::PartyInviteFailed>([news](const net::PartyInviteFailed& told) {
    news->MustRead(news->Texts().ReasonOf(OfParties, told.Code));
  });
  see.Hears<net::MatchRegistered>(
      [refused](const net::MatchRegistered& told) { refused(OfParties, told.Result); });
  see.Hears<net::MatchModified>(
      [refused](const net::MatchModified& told) { refused(OfParties, told.Result); });
  see.Hears<net::MatchDeleted>(
      [refused](const net::MatchDeleted& told) { refused(OfParties, told.Result); });
  see.Hears<net::FriendFailed>([news](const net::FriendFailed& told) {
    news->MustRead(news->Texts().ReasonOf(OfFriends, told.Code));
  });
  see.Hears<net::FriendDeleted>(
      [refused](const net::FriendDeleted& told) { refused(OfFriends, told.Result); });
  // Refusals of guilds may wait behind an open question, unlike the others here.
  see.Hears<net::GuildFailed>([news](const net::GuildFailed& told) {
    news->MustRead(news->Texts().ReasonOf(OfGuilds, told.Code), true);
  });
  see.Hears<net::AcademyFailed>([news](const net::AcademyFailed& told) {
    news->MustRead(news->Texts().ReasonOf(OfAcademies, told.Code));
  });
}

// Whoever has asked somebody reads so, and waits.
void HearOwnQuestions(Witness& see, const Reader& news) {
  // The request names the other by id, and the name is looked up at the moment of asking. If none
  // is known, nothing is expected.
  const auto asked = [&see, news](std::string_view key, std::uint32_t whom) {
    const std::string name = see.Client.Get<features::PeopleInView>().ShownNameOf(whom);
    if (!name.empty()) news->MustRead(news->Texts().TextOf(key, {name}));
  };
  see.Asks<net::FormParty>([asked](const net::FormParty& ask) {
    asked("UIIT_STT_PARTY_PROPOSAL_PENDING", ask.UniqueId);
  });
  see.Asks<net::InviteToParty>([asked](const net::InviteToParty& ask) {
    asked("UIIT_STT_PARTY_PROPOSAL_PENDING", ask.UniqueId);
  });
  see.Asks<net::InviteToGuild>(
      [asked](const net::InviteToGuild& ask) { asked("TVM_GUILD_ASKED", ask.UniqueId); });
  see.Asks<net::InviteToAcademy>([asked](const net::InviteToAcademy& ask) {
    asked("UIIT_STT_TC_PROPOSAL_PENDING", ask.UniqueId);
  });
  // This request carries the name itself, so it needs nobody in view.
  see.Asks<net::AskFriend>([news](const net::AskFriend& ask) {
    news->MustRead(news->Texts().TextOf("TVM_FRIEND_ASKED", {ask.Name}));
  });
}

void ReadsNews(Witness& see) {
  // One News serves all the handlers, so whatever the frame hook has read counts for each of them.
  const auto news = std::make_shared<News>(see);
  see.EachFrame([news] { news->Look(); });
  HearNews(see, news);
  HearRefusals(see, news);
  HearOwnQuestions(see, news);
}

constexpr Rule Rows[] = {ReadsNews};

}  // namespace

std::span<const Rule> NewsRules() {
  return Rows;
}

}  // namespace dice
