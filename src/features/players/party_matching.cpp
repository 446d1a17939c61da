/*
 * Runs the party board: searches and turns its pages, asks leaders to take the player in, and
 * keeps the listing of his own party. The window's callbacks send requests through session_, and
 * the answers arrive in the Hear overloads, which update the state and redraw. Joining goes one
 * leader at a time: asked_ is the one waited for, round_ holds those still to be tried, and a
 * refusal or silence leads on to JoinNext. OnSession must come before anything that reads
 * session_, and waits run out only while Tick is called.
 */
#include "features/players/party_matching.h"

#include <fmt/format.h>
#include <stdexcept>

#include "engine/platform/texts.h"
#include "features/chat/chat.h"
#include "features/messages/game_messages.h"
#include "features/players/own_party.h"
#include "features/players/party_kind.h"
#include "features/players/player_questions.h"
#include "hud/hud_kit.h"
#include "net/records/own_character.h"
#include "net/records/party.h"
#include "net/session/game_session.h"
#include "net/session/own_changed.h"
#include "net/session/session_events.h"
#include "rules/parties.h"
#include "rules/party_match.h"

namespace features {
namespace {

using Kind = net::InvitationKind;

constexpr std::uint8_t Refusals = 2;        // the category of their texts
constexpr double Patience = 30, Grace = 5;  // seconds: a leader's, and until nothing comes any more
constexpr std::string_view NoAnswer = "UIIT_MSG_PARTYMATCH_JOIN_NOREPLY";

}  // namespace

PartyMatching::PartyMatching(const Services& services)
    : services_(services),
      pages_([this](std::uint8_t page) { session_->Send(net::AskMatchPage{page}); }),
      window_(services.Kit) {
  FillWindow();
}

void PartyMatching::FillWindow() {
  window_.Shown = [this] { return Shown(); };
  window_.Fits = [this](const Listing& listing) {
    return rules::WhyNoMatch(session_->OwnCharacter(), listing) == 0;
  };
  window_.Waits = [this]() -> std::optional<hud::BoardWait> {
    if (!asked_) return std::nullopt;
    // Grace is taken off again, so the window counts a leader's time alone. Asked at 100, Until is
    // 135: the window starts at 30 and reaches 0 at 130, while Tick waits on until 135.
    return hud::BoardWait{asked_->Leader, Patience, asked_->Until - Grace - now_};
  };
  window_.TermsOf = [this](std::uint8_t kind) { return services_.Party.TermsOf(kind); };
  const auto onlyLooks = [this] {  // and asks nobody by it
    // A round that still searches would take the pages of this new search for its own and start
    // asking. One that has its list already goes on.
    if (round_ && round_->Searches) round_.reset();
  };
  window_.Search = [this, onlyLooks](const auto& wish) {
    onlyLooks();
    Search(wish);
  };
  window_.TurnTo = [this, onlyLooks](int page) {
    onlyLooks();
    pages_.Turn(page);
    window_.Changed();
  };
  window_.Join = [this](std::uint32_t number) {
    // Picking one by hand ends the round, even if Join then does nothing because another leader is
    // still being waited for.
    round_.reset();
    if (const Listing* listing = pages_.Find(number)) Join(*listing);
  };
  window_.Whisper = [this](const std::string& leader) { services_.Talks.WhisperTo(leader); };
  window_.JoinAny = [this](const auto& wish) {
    // Set before the search, because Search looks at round_: a wish for everything then goes
    // through the filter too, instead of the plain paging.
    round_ = Round{true, {}};
    Search(wish);
  };
  window_.Register = [this](const net::MatchTerms& terms) { Register(terms); };
  window_.Delete = [this] {
    // Only noted here; own_ stays until the server says that the listing is gone.
    if (own_ && session_->Send(net::DeleteMatch{own_->Number})) withdrawn_ = own_->Number;
  };
  window_.AnswerJoin = [this](bool accepts) { return AnswerJoin(accepts); };
  services_.Kit.Show(window_);
}

void PartyMatching::OnSession(net::GameSession& session) {
  session_ = &session;
  Forget();
  heard_.clear();
  // The argument serves only to name the message type, which picks the matching Hear overload.
  const auto hear = [&]<class Message>(const Message&) {
    heard_.push_back(session.On<Message>([this](const Message& message) { Hear(message); }));
  };
  heard_.push_back(session.On<net::MatchRegistered>([this](const net::MatchRegistered& answer) {
    Hear(answer, "UIIT_MSG_PARTYMATCH_RECORD_COMPLETE");
  }));
  heard_.push_back(session.On<net::MatchModified>([this](const net::MatchModified& answer) {
    Hear(answer, "UIIT_MSG_PARTYMATCH_MODIFY_COMPLETE");
  }));
  hear(net::MatchDeleted());
  hear(net::MatchJoinAnswer());
  hear(net::PartyMatchJoinRequest());
  heard_.push_back(session.On<net::MatchPageReceived>([this](const net::MatchPageReceived& page) {
    if (!page.Result.Done()) return services_.Messages.ShowGameMessage(Refusals, page.Result.Code);
    const bool complete = pages_.Hear(page.Page, page.Pages, page.Listings);
    window_.Changed();
    if (!complete || !round_ || !round_->Searches) return;
    // Cleared before anyone is asked, so that pages which come later don't fill the round a second
    // time.
    round_->Searches = false;
    // Each one goes in at the front and JoinNext takes from the back, which keeps the board's
    // order: listings 4, 7, 9 become 9, 7, 4, and 4 is asked first.
    for (const Listing& listing : pages_.Listings)
      if (!IsOwn(listing.Number) && rules::WhyNoMatch(session_->OwnCharacter(), listing) == 0)
        round_->Left.insert(round_->Left.begin(), listing);
    JoinNext();
  }));
  heard_.push_back(session.On<net::OwnChanged>([this](const net::OwnChanged& changed) {
    if (changed.Has(net::OwnPart::Party)) FollowParty();
  }));
  // Nobody is left who could answer; what still stands on the board is told at the next login.
  heard_.push_back(session.On<net::SessionLost>([this](const auto&) { Forget(); }));
  heard_.push_back(session.On<net::SessionRestarted>([this](const auto&) { Forget(); }));
}

void PartyMatching::Forget() {
  pages_.Forget();
  own_.reset();
  asked_.reset();
  round_.reset();
  request_.reset();
  // 0 stands for none, which works because an own listing never has that number; Check insists on
  // it.
  withdrawn_ = 0;
  window_.Changed();
}

void PartyMatching::Check() const {
  if (own_ && own_->Number == 0) throw std::logic_error("the own listing has no number");
  // JoinNext leaves only with somebody asked or the round over, so a round with its list made and
  // nobody asked means that a path forgot to call it.
  if (round_ && !round_->Searches && !asked_)
    throw std::logic_error(fmt::format("{} parties wait to be asked", round_->Left.size()));
}

void PartyMatching::OpenWindow() {
  services_.Kit.Open<hud::PartyMatchWindow>();
}

hud::PartyMatchWindow::Board PartyMatching::Shown() const {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  hud::PartyMatchWindow::Board board{.Listings = pages_.Listings,
                                     .Page = pages_.Page,
                                     .Pages = pages_.Pages,
                                     .Waiting = pages_.Waiting,
                                     .Own = own_,
                                     .MayList = !own.Party->InParty || rules::IsOwnPartyLeader(own),
                                     .InParty = own.Party->InParty};
  if (!own_) return board;
  net::PartyInfo party = *own.Party;
  // Outside a party there are no terms of its own to reckon the most members from, so those of the
  // listing stand in, in this copy only.
  if (!party.InParty) party.Kind = own_->PartyKind;
  // A player without a party counts as one member.
  board.Own->Members = static_cast<std::uint8_t>(std::max<std::size_t>(1, party.Members.size()));
  board.Own->MaxMembers = static_cast<std::uint8_t>(rules::MostMembers(party));
  return board;
}

void PartyMatching::Search(const hud::PartyMatchWindow::Wish& wish) {
  const bool all = wish.Purpose == net::MatchPurpose::All && wish.Name.empty();
  if (all && !round_)
    pages_.Search({});
  else
    pages_.Search([wish](const Listing& listing) {
      // A listing whose purpose is All or above fits any wish; otherwise the two must be equal.
      const bool meant = wish.Purpose == net::MatchPurpose::All ||
                         listing.Purpose >= net::MatchPurpose::All ||
                         listing.Purpose == wish.Purpose;
      return meant && (engine::ContainsIgnoringCase(listing.LeaderName, wish.Name) ||
                       engine::ContainsIgnoringCase(listing.Title, wish.Name));
    });
  window_.Changed();
}

void PartyMatching::Join(const Listing& listing) {
  // One request at a time. The returns below leave asked_ empty, by which JoinNext knows that it
  // has to try the next one.
  if (asked_ || IsOwn(listing.Number)) return;
  if (const std::uint16_t code = rules::WhyNoMatch(session_->OwnCharacter(), listing))
    return services_.Messages.ShowGameMessage(Refusals, code);
  if (!session_->Send(net::JoinMatch{listing.Number})) return;
  // Set only once the request is sent. now_ is the time of the last Tick.
  asked_ = Waiting{listing.LeaderName, now_ + Patience + Grace};
  services_.Messages.AddSystemLogLine(
      services_.Messages.TextOf("TVM_BOARD_ASKED", {listing.LeaderName}),
      hud::SystemLogPanel::Party);
}

void PartyMatching::JoinNext() {
  // Loops because Join may turn a listing down without asking anybody. Each pass takes one entry
  // off the list, so it ends with a leader asked or the round over.
  while (round_ && !asked_) {
    if (session_->OwnCharacter().Party->InParty) {
      round_.reset();
      return services_.Messages.ShowGameMessage(Refusals, net::InAnotherParty);
    }
    if (round_->Left.empty()) {
      round_.reset();
      return services_.Messages.Tell(services_.Messages.TextOf("TVM_BOARD_NOBODY"));
    }
    // Taken out before the pop, since Join gets a reference and the entry in the vector is gone by
    // then.
    const Listing next = std::move(round_->Left.back());
    round_->Left.pop_back();
    Join(next);
  }
}

void PartyMatching::EndWaiting(std::string_view why) {
  // Has to be empty before JoinNext, which does nothing while somebody is asked.
  asked_.reset();
  Tell(why);
  JoinNext();
}

void PartyMatching::Tick(double now) {
  // Comes first: EndWaiting may ask the next leader at once, and his time is reckoned from now_.
  now_ = now;
  if (asked_ && now >= asked_->Until) EndWaiting(NoAnswer);
}

void PartyMatching::Register(net::MatchTerms terms) {
  if (services_.Talks.IsRefused(terms.Title))
    return services_.Messages.ShowGameMessage(Refusals, net::BadListing);
  // Whatever terms of sharing the window passed are replaced by those for a new party. own_
  // doesn't change here but with the server's answer, so a refused change leaves the old listing
  // standing.
  terms.PartyKind = services_.Kind.OfNewParty();
  own_ ? session_->Send(net::ModifyMatch{own_->Number, terms})
       : session_->Send(net::RegisterMatch{terms});
}

void PartyMatching::Hear(const net::MatchRegistered& answer, std::string_view news) {
  if (!answer.Result.Done())
    return services_.Messages.ShowGameMessage(Refusals, answer.Result.Code);
  // Made from what the server confirms, not from what was sent; this also serves for a listing
  // that nobody asked for in this session.
  own_ = Listing{.Number = answer.Number,
                 .LeaderName = session_->OwnCharacter().Name,
                 .Title = answer.Terms.Title,
                 .Purpose = answer.Terms.Purpose,
                 .PartyKind = answer.Terms.PartyKind,
                 .MinLevel = answer.Terms.MinLevel,
                 .MaxLevel = answer.Terms.MaxLevel};
  // On the way into the world he hears what stands there since before his line was lost.
  if (session_->IsInWorld()) Tell(news);
  if (window_.Open) pages_.Turn(pages_.Page);
  // The party may have filled up in the meantime, and then the listing is taken back right away.
  FollowParty();
}

void PartyMatching::Hear(const net::MatchDeleted& deleted) {
  if (!deleted.Result.Done())
    return services_.Messages.ShowGameMessage(Refusals, deleted.Result.Code);
  pages_.Remove(deleted.Number);
  // A listing that left the board needn't be asked any more in the round.
  if (round_)
    std::erase_if(round_->Left, [&](const Listing& one) { return one.Number == deleted.Number; });
  if (IsOwn(deleted.Number)) {
    const net::OwnCharacterState& own = session_->OwnCharacter();
    // Worked out before own_ is cleared, as it needs the listing. withdrawn_ alone can't tell the
    // player's wish from a full party, since both set it.
    const bool full =
        rules::PartyMatchLineToDelete(*own.Party, *own_, rules::IsOwnPartyLeader(own)) != 0;
    const bool byHimself = withdrawn_ == deleted.Number && !full;
    own_.reset();
    Tell(byHimself ? "UIIT_MSG_PARTYMATCH_DELETE_COMPLETE"
                   : "UIIT_MSG_PARTYMATCH_DELETE_COMPLETE2");
  }
  window_.Changed();
}

void PartyMatching::Hear(const net::MatchJoinAnswer& answer) {
  using Answer = net::MatchJoinAnswer;
  // Must come before EndWaiting, whose JoinNext would otherwise find him in a party and tell him
  // so as a refusal.
  if (answer.Heard() && answer.Code == Answer::Joined) round_.reset();
  if (answer.Heard())
    return EndWaiting(answer.Code == Answer::Joined     ? "UIIT_MSG_PARTYMATCH_JOIN_COMPLETE_MASTER"
                      : answer.Code == Answer::NoAnswer ? NoAnswer
                                                        : "UIIT_MSG_PARTYERR_CREATE_PARTY_REFUSED");
  // Here the request itself failed and no leader has spoken, so the code is shown as it is and the
  // round goes on.
  services_.Messages.ShowGameMessage(Refusals, answer.Code);
  asked_.reset();
  JoinNext();
}

void PartyMatching::Hear(const net::PartyMatchJoinRequest& request) {
  request_ = request;
  const auto& skin = services_.Kit.Skin();
  std::string note = fmt::format("{} {}", skin.Word("Level"), request.Level);
  if (!request.GuildName.empty()) note = request.GuildName + ", " + note;
  services_.Questions.Ask(
      Kind::Match,
      {{services_.Messages.TextOf("TVM_BOARD_REQUEST", {request.Name}), std::move(note)},
       [this](bool accepts) { SendAnswer(accepts); },
       Patience,
       services_.Messages.TextOf("UIIT_PAG_PARTYMATCH_PSEARCH")});
}

bool PartyMatching::AnswerJoin(bool accepts) {
  if (!services_.Questions.IsAsked(Kind::Match)) return false;
  // The box goes away as the window has answered in its place.
  services_.Questions.CallOff(Kind::Match);
  SendAnswer(accepts);
  return true;
}

void PartyMatching::SendAnswer(bool accepts) {
  // Emptied as it is read, so a request gets one answer at most, whether from the box or from the
  // window.
  if (const auto request = std::exchange(request_, std::nullopt))
    session_->Send(net::AnswerMatchJoin{request->RequestId, request->Number, accepts});
}

// A full party looks for nobody.
void PartyMatching::FollowParty() {
  const net::OwnCharacterState& own = session_->OwnCharacter();
  // Party changes keep coming while a deletion is under way; without this test each would send
  // another. A failed Send leaves withdrawn_ alone, so the next change tries again.
  if (own_ && withdrawn_ != own_->Number) {
    const std::uint32_t full =
        rules::PartyMatchLineToDelete(*own.Party, *own_, rules::IsOwnPartyLeader(own));
    if (full != 0 && session_->Send(net::DeleteMatch{full})) withdrawn_ = full;
  }
  const std::size_t members = own.Party->Members.size();
  // The exchange stands first so that the count is kept up even while the window is closed. Only a
  // changed number of members asks for the page again, not each change of health.
  if (std::exchange(members_, members) != members && window_.Open) pages_.Turn(pages_.Page);
  window_.Changed();
}

void PartyMatching::Tell(std::string_view key) {
  const std::string text = services_.Messages.TextOf(key);
  // A key without a text says nothing, rather than adding blank lines.
  if (text.empty()) return;
  services_.Messages.AddNoticeLine(text);
  services_.Messages.AddSystemLogLine(text, hud::SystemLogPanel::Party);
}

}  // namespace features
