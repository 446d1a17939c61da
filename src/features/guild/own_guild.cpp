/*
 * Keeps the player's side of guild membership: what his post allows, the questions before each
 * deed, and the news that comes back. The guild's data lives in the session's record of the own
 * character and is read afresh through CurrentGuild, Self and Find. Window, player menu and desk
 * call in here; a deed is checked against the rules, usually confirmed in a box, and sent. Results
 * and failures return as messages, while OwnChanged refreshes the window and tells of a new post.
 * OnSession must come before the deeds; the HUD may be absent.
 */
#include "features/guild/own_guild.h"

#include <algorithm>
#include <iterator>
#include <set>
#include <stdexcept>
#include <utility>

#include "features/messages/game_messages.h"
#include "features/players/people_in_view.h"
#include "features/players/player_questions.h"
#include "gamedata/store/game_data_context.h"
#include "hud/game_hud.h"
#include "hud/kit/post_name.h"
#include "hud/windows/amount/store_amount_box.h"
#include "hud/windows/player_menu/player_menu_panel.h"
#include "net/records/own_character.h"
#include "net/records/own_groups.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"

namespace features {

using net::GuildMember, net::GuildPost, rules::GuildDeed;

namespace {

constexpr std::uint8_t Refusals = 16;  // the category of their texts

}  // namespace

OwnGuild::OwnGuild(const Services& services) : services_(services), window_(services.Kit) {
  services_.Questions.On(net::InvitationKind::Guild,
                         [this](const net::Invited& asks) -> std::optional<PlayerQuestions::Words> {
                           const std::string guild = services_.People.GuildOf(asks.AskerId);
                           if (guild.empty()) return std::nullopt;  // he has gone out of view
                           return PlayerQuestions::Words{
                               services_.People.ShownNameOf(asks.AskerId),
                               services_.Messages.TextOf("TVM_GUILD_JOIN_QUESTION", {guild})};
                         });
  SetUpGuildWindow();
}

void OwnGuild::SetUpGuildWindow() {
  // CurrentGuild dereferences the session unchecked, so the window gets null until there is one.
  window_.Guild = [this] { return session_ ? &CurrentGuild() : nullptr; };
  window_.MostMembers = [](int level) { return static_cast<int>(rules::MostGuildMembers(level)); };
  // Worked out from the current post whenever the window asks, so a changed post needs no copy of
  // the rights to be updated.
  window_.Rights = [this] {
    return hud::GuildRights{.Invite = May(GuildDeed::Invite),
                            .Notice = May(GuildDeed::WriteNotice),
                            .Nicknames = May(GuildDeed::GiveNicknames),
                            .Posts = May(GuildDeed::GivePosts),
                            .PassMaster = May(GuildDeed::PassMaster),
                            .Unions = May(GuildDeed::Unite),
                            .Wars = May(GuildDeed::WageWar)};
  };
  window_.MayExpel = [this](std::uint32_t member) {
    const GuildMember *self = Self(), *whom = Find(member);
    if (!self || !whom) return false;
    // Whoever expels others reads why it can't be himself or the master.
    const std::uint16_t code = rules::WhyNotExpelled(*self, *whom);
    // For NeverExpelled the choice stays available, and AskExpulsion then refuses with that same
    // code. Other codes take the choice away.
    return code == 0 || (code == net::NeverExpelled && May(GuildDeed::Expel));
  };
  window_.FacesSomebody = [this] { return services_.People.FacedPlayer() != 0; };
  // This passes whatever is faced, which need not be a player; InviteToGuild turns it into a
  // player's id or refuses.
  window_.Invite = [this] { InviteToGuild(services_.People.Faced()); };
  window_.Expel = [this](std::uint32_t member) { AskExpulsion(member); };
  window_.GiveNickname = [this](std::uint32_t member) { AskNickname(member); };
  window_.GivePost = [this](std::uint32_t member) { AskPost(member); };
  window_.Elect = [this](std::uint32_t member) { AskElection(member); };
  window_.Donate = [this] { AskDonation(); };
  window_.WriteNotice = [this] { EditNotice(); };
  window_.Leave = [this] { ConfirmGuildLeave(); };
  window_.MayGrantName = [this] { return May(GuildDeed::GiveNicknames); };
  window_.GrantName = [this] { GrantName(); };
  services_.Kit.Show(window_);
}

void OwnGuild::OnHud(hud::GameHud& hud) {
  hud_ = &hud;
  hud.PlayerMenu->InviteToGuild = [this](std::uint32_t id) { InviteToGuild(id); };
  hud.PlayerMenu->MayInviteToGuild = [this] { return May(GuildDeed::Invite); };
}

void OwnGuild::OnSession(net::GameSession& session) {
  session_ = &session;
  heard_.clear();
  // The message type is deduced from the handler's signature, so a handler is subscribed by naming
  // it. Its parameter must be a const reference to the message.
  const auto hear = [&]<class Message>(void (OwnGuild::*act)(const Message&)) {
    heard_.push_back(
        session.On<Message>([this, act](const Message& message) { (this->*act)(message); }));
  };
  hear(&OwnGuild::HearResult);
  hear(&OwnGuild::HearFailed);
  hear(&OwnGuild::HearNickname);
  heard_.push_back(
      session.On<net::GuildPointsDonated>([this](const net::GuildPointsDonated& given) {
        services_.Messages.AddSystemLogLine(services_.Messages.TextOf(
            "UIIT_MSG_GUILD_GP_SUBSCRIPION_RESULT", {std::to_string(given.Amount)}));
      }));
  heard_.push_back(session.On<net::GuildLeavePenalty>(
      [this](const net::GuildLeavePenalty& told) { OnGuildLeavePenalty(told.Seconds); }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (!changed.Has(net::OwnPart::Guild)) return;
    window_.Changed();
    FollowPost();
    // What he was about to do for it is off.
    if (!CurrentGuild().InGuild) services_.Kit.Questions.CloseBoxByKey(this);
  }));
}

// Member numbers must be unique and there may be at most one master. No master passes, as with an
// empty member list.
void OwnGuild::Check() const {
  if (!session_) return;
  std::set<std::uint32_t> known;
  int masters = 0;
  for (const GuildMember& member : CurrentGuild().Members) {
    if (!known.insert(member.Number).second)
      throw std::logic_error(member.Name + " is in the guild twice");
    masters += member.Authority == GuildPost::Master ? 1 : 0;
  }
  if (masters > 1) throw std::logic_error("The guild has two masters");
}

// Needs a session. A true May or a Self that isn't null proves that there is one; code that has
// tested neither must make sure itself.
const net::GuildInfo& OwnGuild::CurrentGuild() const {
  return *session_->OwnCharacter().Guild;
}

// Null stands for no session as well as for no guild, so one test covers both.
const GuildMember* OwnGuild::Self() const {
  return session_ ? net::OwnMembership(session_->OwnCharacter()) : nullptr;
}

// The pointer leads into the session's member list, which can change with the next message.
// Closures that run later therefore keep the member's number and look it up again.
const GuildMember* OwnGuild::Find(std::uint32_t member) const {
  const auto& members = CurrentGuild().Members;
  const auto found = std::ranges::find(members, member, &GuildMember::Number);
  return found == members.end() ? nullptr : &*found;
}

bool OwnGuild::May(GuildDeed deed) const {
  const GuildMember* self = Self();
  return self && rules::MayInGuild(self->Authority, deed);
}

// May only tells; this also shows the reason, which differs between a member whose post is too low
// and somebody without a guild. Use it where the player has just tried something.
bool OwnGuild::Allows(GuildDeed deed) {
  if (!May(deed)) Refuse(Self() ? net::NotForHisPost : net::HasNoGuild);
  return May(deed);
}

void OwnGuild::Refuse(std::uint16_t why) {
  services_.Messages.ShowGameMessage(Refusals, why);
}

// Inviting oneself is ignored silently. The target is tested before the right, so facing nobody
// gives that reason even to a member who may not invite. Once Allows has passed, a session is
// certain, and Send can be called.
void OwnGuild::InviteToGuild(std::uint32_t id) {
  if (services_.People.IsOwn(id)) return;
  const std::uint32_t player = services_.People.PlayerIdForEntity(id);
  if (player == 0) return Refuse(net::NobodyForGuild);
  if (!Allows(GuildDeed::Invite)) return;
  if (session_->Send(net::InviteToGuild{player}))
    services_.Messages.AddSystemLogLine(
        services_.Messages.TextOf("TVM_GUILD_ASKED", {services_.People.ShownNameOf(player)}));
}

// The desk passes the NPC talked to, while the guild window names none. A master is turned away
// here and has to pass on his post first, which AskElection does.
void OwnGuild::ConfirmGuildLeave(std::uint32_t npc) {
  const GuildMember* self = Self();
  if (!self) return Refuse(net::HasNoGuild);
  if (self->Authority == GuildPost::Master) return Refuse(net::MasterStays);
  services_.Kit.Questions.AskYesNoTimed(
      this, 0, services_.Messages.TextOf("UIIT_MSG_GUILD_SECESSION_CONFIRM"),
      services_.Messages.TextOf("TVM_GUILD_LEAVE_NOTE"),
      [this, npc] { session_->Send(net::LeaveGuild{{npc}}); });
}

// Asks about one member and looks him up again when the answer is yes, because he may have left
// while the box was open; then the reason is shown and the deed isn't done. The box has this
// object as its key, so it closes if the player's own membership ends.
void OwnGuild::AboutMember(std::uint32_t member, std::string question, std::string note,
                           std::function<void(const GuildMember&)> yes) {
  services_.Kit.Questions.AskYesNoTimed(this, 0, std::move(question), std::move(note),
                                        [this, member, yes = std::move(yes)] {
                                          const GuildMember* one = Find(member);
                                          one ? yes(*one) : Refuse(net::NoSuchGuildMember);
                                        });
}

void OwnGuild::AskExpulsion(std::uint32_t member) {
  const GuildMember *self = Self(), *whom = Find(member);
  if (!self || !whom) return;
  // The menu may have offered the choice although the rule forbids it, so the rule decides again
  // here, and its code becomes the message.
  if (const std::uint16_t code = rules::WhyNotExpelled(*self, *whom)) return Refuse(code);
  AboutMember(
      member, services_.Messages.TextOf("UIIT_MSG_GUILD_QUESTION_EXPULSION_ANYONE", {whom->Name}),
      {}, [this](const GuildMember& one) { session_->Send(net::ExpelFromGuild{one.Name}); });
}

// The first of three steps: the text box, which starts with the present nickname, then
// AskGuildNameGrant, which checks what was typed, then the confirmation in AboutMember, which
// sends. Each step finds the member anew by number.
void OwnGuild::AskNickname(std::uint32_t member) {
  const GuildMember* whom = Find(member);
  if (!whom) return;
  services_.Kit.Questions.AskText(
      services_.Messages.TextOf("UIIT_MSG_GUILD_NAME_GRANT_INPUT", {whom->Name}), whom->Nickname,
      rules::LongestNickname, hud::QuestionBoxes::TextMode::Nickname,
      [this, member](const std::string& nickname) { AskGuildNameGrant(member, nickname); });
}

void OwnGuild::AskGuildNameGrant(std::uint32_t member, const std::string& nickname) {
  const GuildMember* whom = Find(member);
  if (!whom) return Refuse(net::NoSuchGuildMember);
  // An unchanged nickname ends here, without a question or a message to the server.
  if (nickname == whom->Nickname) return;
  const auto& data = services_.Kit.Skin().Data().Data();
  if (const std::uint16_t code = rules::WhyNoNickname(data, nickname)) return Refuse(code);
  const GameMessages& messages = services_.Messages;
  // An empty nickname means taking the present one away, so the question is worded for that.
  AboutMember(member,
              nickname.empty()
                  ? messages.TextOf("TVM_GUILD_NICKNAME_TAKE", {whom->Name})
                  : messages.TextOf("UIIT_MSG_GUILD_QUESTION_NAME_GRANT", {whom->Name, nickname}),
              {}, [this, nickname](const GuildMember& one) {
                session_->Send(net::GrantNickname{one.Number, nickname});
              });
}

// To whoever is faced or chosen in the window; else the window opens, to choose somebody.
void OwnGuild::GrantName() {
  if (!Allows(GuildDeed::GiveNicknames)) return;
  const auto& members = CurrentGuild().Members;
  // Whoever is faced is matched with the members by name. Somebody from outside the guild matches
  // none, and the choice in the window is tried next.
  const std::string faced = services_.People.NameOf(services_.People.FacedPlayer());
  const auto one = std::ranges::find(members, faced, &GuildMember::Name);
  if (one != members.end()) return AskNickname(one->Number);
  // A choice counts only while the window is open, so one left over from earlier, which the player
  // can't see, isn't used.
  if (window_.Open && window_.Chosen() != 0) return AskNickname(window_.Chosen());
  services_.Kit.Open<hud::GuildWindow>();
  services_.Messages.AddSystemLogLine(services_.Messages.TextOf("TVM_GUILD_CHOOSE_MEMBER"));
}

void OwnGuild::AskPost(std::uint32_t member) {
  // The box answers with an index, so the choices must be added in the order of this array: index
  // 2 is Commander in both. Being static, the array can be used in the closure without a capture
  // and outlives the call. Master is left out, since that post is passed on by AskElection.
  static constexpr GuildPost Posts[] = {GuildPost::None, GuildPost::Deputy, GuildPost::Commander,
                                        GuildPost::Smith, GuildPost::Trainer};
  const GuildMember* whom = Find(member);
  if (!whom) return;
  if (whom->Authority == GuildPost::Master) return Refuse(net::NotForHisPost);
  const auto& skin = services_.Kit.Skin();
  std::vector<hud::GameMessageBox::Choice> choices;
  for (const GuildPost post : Posts) {
    const std::string_view word = hud::NameOfPost(post);
    // The post he already has is listed but can't be picked. A post without a name of its own
    // shows as "No post".
    choices.push_back({.Text = std::string(skin.Word(word.empty() ? "No post" : word)),
                       .Enabled = post != whom->Authority});
  }
  services_.Kit.Questions.AskChoice(services_.Messages.TextOf("TVM_GUILD_POST_OF", {whom->Name}),
                                    std::move(choices), [this, member](int choice) {
                                      session_->Send(net::SetPositions{{{member, Posts[choice]}}});
                                    });
}

void OwnGuild::AskElection(std::uint32_t member) {
  const GuildMember* whom = Find(member);
  // Compares addresses, not numbers, and so counts on Self and Find pointing into the same member
  // list.
  if (!whom || whom == Self()) return;
  AboutMember(member, services_.Messages.TextOf("TVM_GUILD_ELECT", {whom->Name}),
              services_.Messages.TextOf("TVM_GUILD_ELECT_NOTE"),
              [this](const GuildMember& one) { session_->Send(net::PassMaster{one.Number}); });
}

void OwnGuild::AskDonation() {
  const std::uint32_t balance = session_->OwnCharacter().GuildPointBalance;
  if (balance == 0) return Refuse(net::TooFewGuildPoints);
  // The balance is given as the limit. It is a 32-bit number itself, so an amount within it
  // survives the cast below. An amount of 0 sends nothing.
  services_.Kit.StoreBox->AskAmount(
      std::string(services_.Kit.Skin().Word("Guild points")), balance, [this](std::int64_t amount) {
        if (amount > 0) session_->Send(net::DonateGuildPoints{static_cast<std::uint32_t>(amount)});
      });
}

void OwnGuild::EditNotice() {
  const net::GuildInfo& guild = CurrentGuild();
  // Both fields start with the present notice and are sent together, so changing only the title
  // sends the old text along with it.
  services_.Kit.Questions.EditTwoTexts(std::string(services_.Kit.Skin().Word("Notice")),
                                       guild.NoticeTitle, guild.NoticeText,
                                       [this](const std::string& title, const std::string& text) {
                                         session_->Send(net::SetGuildNotice{title, text});
                                       });
}

void OwnGuild::Announce(std::string text) {
  services_.Kit.Questions.Ask(
      {.Text = std::move(text),
       .Answers = {{std::string(services_.Kit.Skin().TextOr("UIIT_CTL_OK", "OK")), {}}},
       .Unexpected = true});
}

// A key without a text shows nothing at all. Otherwise the text goes to the log, to the notices if
// the HUD has been set, and into a box as well when the flag asks for it.
void OwnGuild::HearResult(const net::GuildResult& result) {
  const std::string text = services_.Messages.TextOf(result.Key, {result.Argument});
  if (text.empty()) return;
  if (hud_) hud_->Notices->Add(text, hud::NoticesPanel::Notice);
  services_.Messages.AddSystemLogLine(text);
  if ((result.Flags & net::GuildResult::InABox) != 0) Announce(text);
}

// What others have answered is no reason to stop whatever he does now.
void OwnGuild::HearFailed(const net::GuildFailed& failed) {
  constexpr std::uint16_t Answers[] = {net::GuildInvitationRefused, net::GuildInvitationUnanswered,
                                       net::WarRefused, net::WarUnanswered};
  // These four codes report how others answered, so they appear as a plain message; other failures
  // get a box that the player has to close.
  if (std::ranges::count(Answers, failed.Code) > 0) return Refuse(failed.Code);
  Announce(services_.Messages.ReasonOf(Refusals, failed.Code));
}

void OwnGuild::HearNickname(const net::NicknameGranted& granted) {
  const GameMessages& messages = services_.Messages;
  services_.Kit.Questions.ShowMessageBox(
      "UIIT_STT_CONFIRM_BOX", granted.Nickname.empty()
                                  ? messages.TextOf("TVM_GUILD_NICKNAME_GONE", {granted.Member})
                                  : messages.TextOf("UIIT_MSG_GUILD_NAME_GRANT_RESULT",
                                                    {granted.Member, granted.Nickname}));
}

// Splits the seconds into days, hours and minutes: 263400 gives 3 days, 73 % 24 = 1 hour and 4390
// % 60 = 10 minutes. Seconds left over are dropped, so anything under a minute reads as three
// zeros.
void OwnGuild::OnGuildLeavePenalty(std::uint32_t seconds) {
  constexpr std::uint32_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
  services_.Messages.AddSystemLogLine(
      services_.Messages.TextOf("UIIT_MSG_GUILD_SECESSION_PENALTY",
                                {std::to_string(seconds / Day), std::to_string(seconds / Hour % 24),
                                 std::to_string(seconds / Minute % 60)}));
}

// A newcomer has none, and who enters the world knows his.
void OwnGuild::FollowPost() {
  const GuildMember* self = Self();
  const auto now = self ? std::optional(self->Authority) : std::nullopt;
  // The new post is stored before the tests, so it is remembered even when nothing is said.
  // Joining has no post before and leaving has none after, and both stay silent; only a change
  // from one post to another is told.
  const auto before = std::exchange(post_, now);
  if (!before || !now || before == now) return;
  const std::string_view word = hud::NameOfPost(*now);
  services_.Messages.Tell(services_.Messages.TextOf(
      "TVM_GUILD_YOUR_POST",
      {std::string(services_.Kit.Skin().Word(word.empty() ? "No post" : word))}));
}

}  // namespace features
