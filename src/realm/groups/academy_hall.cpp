/*
 * Keeps the realm's academies in memory with their members and board listings, and brings changes
 * to the characters concerned. A member's own state holds just an extract that Fill writes, with
 * his own entry in it; Enlist builds the academies again from these extracts. A change goes into
 * the academy's Info first and TellAll comes after it, so that extracts and clients follow.
 * Newcomers come by Invite or AskToJoin, and both end in Join, which checks again because the
 * answer comes later. Once a second Follow takes over new levels and names and ends academies
 * whose guardian is gone.
 */
#include "realm/groups/academy_hall.h"

#include <algorithm>
#include <utility>

#include "engine/platform/texts.h"
#include "net/guard/guard_values.h"
#include "realm/life/buffs.h"
#include "realm/realm.h"
#include "realm/things/possessions.h"
#include "rules/academies.h"

namespace realm {
namespace {

using net::AcademyMember, net::AcademyTerms;
using enum net::AcademyGrade;

constexpr auto Question = net::AskedOnAcademyBoard;
constexpr std::uint8_t HighestLevel = 140;

// What he has to hear at his next login.
struct MissedInAcademy {
  std::vector<net::AcademyMessage> News;
};
// The second id of what he was asked last on the board.
struct AskedOnBoard {
  // The first question gets 1, as lastRequest_ is raised before it is used, so 0 matches no
  // question.
  std::uint32_t Id = 0;
};

// A body without a player is enough, so a character can count as online though no client is
// connected to him.
bool IsHere(const PracticeCharacter& one) {
  return one.Player || one.Body;
}

// Whatever isn't a search for assistants takes people in as students.
std::uint8_t GradeFor(const AcademyTerms& terms) {
  return terms.Kind == AcademyTerms::Assistants ? Assistant : Student;
}

}  // namespace

// The result points into the vector of members: adding or removing one makes it invalid, so take
// what is needed from it before that.
AcademyMember* Academy::Find(std::uint32_t member) {
  const auto found = std::ranges::find(Info.Members, member, &AcademyMember::Number);
  return found == Info.Members.end() ? nullptr : &*found;
}

AcademyMember* Academy::Find(std::string_view name) {
  const auto found = std::ranges::find(Info.Members, name, &AcademyMember::Name);
  return found == Info.Members.end() ? nullptr : &*found;
}

const AcademyMember& Academy::Guardian() const {
  // Begin adds him first, later members go to the end, and Leave and Expel refuse to take him out.
  // Whoever reorders the members breaks this.
  return Info.Members.front();  // who has founded it
}

AcademyHall::AcademyHall(Realm& realm) : realm_(realm) {
  // Guardians come first, because Enlist finds an academy by its guardian's name. A student who
  // came before his guardian would find none, and Fill would then wipe what his state says of it.
  for (const bool guardians : {true, false})  // the others belong to theirs
    realm.Characters.Each([&](PracticeCharacter& one) {
      if ((one.State.Academy->Guardian == one.State.Name) == guardians) Enlist(one);
    });
  realm.Keep(realm.Joined.Subscribe([this](Client& client) {
    PracticeCharacter& one = *client.Character;
    client.Send(net::GuardValue{static_cast<std::uint32_t>(net::AcademyCost), Cost});
    SetOnline(one, true);
    // The exchange empties the list as it is read, so each piece of news is sent at one login and
    // not again at the next.
    for (const auto& news : std::exchange(one.Kept.Of<MissedInAcademy>().News, {})) one.Send(news);
  }));
  realm.Keep(realm.Away.Subscribe([this](PracticeCharacter& one, bool) { SetOnline(one, false); }));
  realm.Clock.Every(std::chrono::seconds(1), [this] {
    Follow();
    return true;
  });
}

// Searches the members of one academy after the other. The answer is unambiguous because
// WhyNoNewcomer and Enlist take nobody in who is already in one.
Academy* AcademyHall::Of(const PracticeCharacter& one) {
  const auto found = std::ranges::find_if(
      all_, [&one](auto& academy) { return academy.second.Find(one.Number) != nullptr; });
  return found == all_.end() ? nullptr : &found->second;
}

Academy* AcademyHall::LedBy(const PracticeCharacter& one, std::uint16_t& refusal) {
  Academy* academy = Of(one);
  const bool leads = academy && academy->Guardian().Number == one.Number;
  // Success writes 0 here, so a caller may return `refusal` as its own answer, as Dissolve does.
  refusal = !academy ? net::HasNoAcademy : leads ? std::uint16_t{0} : net::NotForHisGrade;
  return leads ? academy : nullptr;
}

void AcademyHall::Fill(PracticeCharacter& one) {
  net::AcademyInfo& own = *one.State.Academy;
  // Cleared before the search, so whoever has left or lost his academy keeps nothing of it.
  own = {};
  Academy* academy = Of(one);
  const AcademyMember* self = academy ? academy->Find(one.Number) : nullptr;
  // 0 is no academy, 1 its guardian, 2 any other member, whether student, assistant or graduated.
  one.Entry.AcademyRank = !self ? 0 : self->Grade == Guardian ? 1 : 2;
  if (!self) return;
  own.InAcademy = true;
  own.AcademyId = academy->Info.AcademyId;
  own.Guardian = academy->Info.Guardian;
  // Only his own entry goes into his state. Enlist reads grade and points back from it as
  // Members[0].
  own.Members = {*self};
}

void AcademyHall::Tell(const PracticeCharacter& one) {
  const Academy* academy = Of(one);
  // An empty message tells the client that he is in no academy, which is how those removed learn
  // of it.
  if (!academy) return one.Send(net::AcademyReceived{});
  net::AcademyReceived told{academy->Info};
  // Worked out for each reader: true for the guardian alone, and only once the waiting time is
  // over.
  told.MayPassBuff =
      academy->Guardian().Number == one.Number && realm_.Now() >= academy->BlessesAgain;
  one.Send(told);
}

void AcademyHall::TellAll(const Academy& academy) {
  for (const AcademyMember& member : academy.Info.Members)
    if (PracticeCharacter* one = realm_.Characters.Find(member.Number)) {
      // Fill comes before Tell, so that the character's state already agrees with what he is sent.
      Fill(*one);
      Tell(*one);
    }
}

void AcademyHall::TellNews(const Academy& academy, std::string_view key,
                           const std::string& argument) {
  for (const AcademyMember& member : academy.Info.Members)
    if (const PracticeCharacter* one = realm_.Characters.Find(member.Number))
      one->Send(
          net::AcademyMessage{.Key = std::string(key), .SecondKey = {}, .Argument = argument});
}

void AcademyHall::TellOne(PracticeCharacter& one, std::string_view key, std::string argument) {
  net::AcademyMessage news{Place::Notice, std::string(key), {}, std::move(argument)};
  // Without a player there is nobody to send to, so the news waits in what is kept for him until
  // the Joined handler hands it over.
  if (one.Player)
    one.Send(news);
  else
    one.Kept.Of<MissedInAcademy>().News.push_back(std::move(news));
}

// Growing the vector may move the other members, so pointers and references to them from before
// this call are no longer valid.
AcademyMember& AcademyHall::Add(Academy& academy, PracticeCharacter& one, std::uint8_t grade) {
  AcademyMember& self = academy.Info.Members.emplace_back();
  self.Number = one.Number;
  self.Name = one.State.Name;
  self.RefId = one.State.RefObjId;
  self.Level = one.State.Level;
  self.Grade = grade;
  self.Online = IsHere(one);
  return self;
}

Academy& AcademyHall::Begin(PracticeCharacter& guardian) {
  // Numbers start at 1 and go up, also after an academy has ended. So a callback can hold a number
  // and ask later whether that very academy still exists. References into the map outlive changes
  // to other entries.
  Academy& academy = all_[++last_];
  academy.Info.InAcademy = true;
  academy.Info.AcademyId = last_;
  academy.Info.Created = realm_.Date();
  academy.Info.Guardian = guardian.State.Name;
  // The duration goes out in seconds: one hour becomes 3600.
  academy.Info.Buffs = {
      {Blessing, static_cast<std::uint32_t>(std::chrono::seconds(BlessesFor).count())}};
  Add(academy, guardian, Guardian);
  return academy;
}

void AcademyHall::Enlist(PracticeCharacter& one) {
  // A copy, because TellAll and Fill overwrite this very state before or while it is still needed.
  const net::AcademyInfo says = *one.State.Academy;
  if (says.InAcademy && !Of(one)) {
    const auto his = std::ranges::find_if(all_, [&says](const auto& academy) {
      return academy.second.Info.Guardian == says.Guardian;
    });
    // An academy that is already there wins; otherwise he begins one if the guardian's name is his
    // own. With neither, he falls through to Fill, which clears his claim.
    Academy* academy = his != all_.end()                 ? &his->second
                       : says.Guardian == one.State.Name ? &Begin(one)
                                                         : nullptr;
    if (academy) {
      AcademyMember* self = academy->Find(one.Number);
      if (!self) self = &Add(*academy, one, Student);
      // Add has made him a student for now; his saved entry gives back his real grade. The
      // guardian is left out, so an old entry can't take his grade from him.
      if (!says.Members.empty() && self->Grade != Guardian) self->Grade = says.Members[0].Grade;
      if (!says.Members.empty()) self->Points = says.Members[0].Points;
      // The honour is summed up from the members as they come: a guardian with 10 points and a
      // student with 5 make 15.
      academy->Info.Honour += self->Points;
      return TellAll(*academy);
    }
  }
  Fill(one);
}

std::uint16_t AcademyHall::Found(PracticeCharacter& founder, std::uint32_t cost) {
  // Brings his state up to date first, since the rule below judges by that state.
  Fill(founder);
  if (const std::uint16_t code = rules::WhyNoAcademyFounder(founder.State, Cost)) return code;
  // The price he agreed to must be the one in force, or he would pay a sum he hasn't seen.
  if (cost != Cost) return net::AcademyCostChanged;
  // Gold is taken last, after everything else that could refuse, so nobody pays for a refusal. A
  // founder without a player isn't charged.
  if (founder.Player && !realm_.Use<Possessions>().TakeGold(*founder.Player, Cost))
    return net::TooLittleGoldForAcademy;
  TellAll(Begin(founder));
  TellOne(founder, "TVM_ACADEMY_FOUNDED", {});
  return 0;
}

void AcademyHall::End(Academy& academy) {
  // A copy, because erasing destroys the academy while its members still have to be told;
  // `academy` mustn't be used after that.
  const net::AcademyInfo gone = academy.Info;
  // The listing goes while the guardian can still be read, as Describe relies on a listing's
  // leader having an academy.
  if (const auto* listing = board_.Of(academy.Guardian().Number)) Delete(listing->Number);
  all_.erase(gone.AcademyId);
  for (const AcademyMember& member : gone.Members) {
    PracticeCharacter* one = realm_.Characters.Find(member.Number);
    if (!one) continue;
    // Works only after the erasing: Fill now finds no academy for him and so clears his state.
    Fill(*one);
    Tell(*one);
    TellOne(*one, "TVM_ACADEMY_DISSOLVED", gone.Guardian);
  }
}

std::uint16_t AcademyHall::Dissolve(PracticeCharacter& guardian) {
  std::uint16_t refusal = 0;
  if (Academy* academy = LedBy(guardian, refusal)) End(*academy);
  return refusal;
}

std::uint16_t AcademyHall::WhyNoNewcomer(const Academy& academy, const PracticeCharacter& guest,
                                         std::uint8_t grade) {
  if (Of(guest)) return net::HasAnAcademy;
  if (const std::uint16_t code = rules::WhyNotInAcademy(guest.State.Level, grade)) return code;
  const std::uint8_t kind = grade == Assistant ? AcademyTerms::Assistants : AcademyTerms::Students;
  return rules::HasEnough(academy.Info, kind) ? net::AcademyIsFull : 0;
}

std::uint16_t AcademyHall::Invite(PracticeCharacter& guardian, const PracticeCharacter* asked) {
  // Nobody can invite himself; the addresses are compared, as a character is one object.
  if (!asked || asked == &guardian) return net::NobodyForAcademy;
  std::uint16_t refusal = 0;
  const Academy* academy = LedBy(guardian, refusal);
  if (!academy) return refusal;
  if (const std::uint16_t code = WhyNoNewcomer(*academy, *asked, Student)) return code;
  const std::uint32_t number = academy->Info.AcademyId;
  // The callbacks hold the academy's number instead of a pointer, because it may be dissolved
  // before the guest answers.
  realm_.Use<Invitations>().Ask(
      guardian, *realm_.Characters.Find(asked->Number),
      {.Kind = net::InvitationKind::Academy, .AcademyName = guardian.State.Name},
      [this, number](PracticeCharacter& host, PracticeCharacter& guest, Invitations::Reply reply) {
        using enum Invitations::Reply;
        const std::uint16_t request = net::OpcodeTable::Game().RowOf<net::InviteToAcademy>().Opcode;
        if (reply == Over) return TellOver(host, guest, number, request);
        // Only a yes changes anything. Join may still refuse, for instance when the last place was
        // taken in the meantime.
        const std::uint16_t code = reply == Yes  ? Join(host, guest, Student)
                                   : reply == No ? net::AcademyInvitationRefused
                                                 : net::AcademyInvitationUnanswered;
        if (code == 0) return;
        const net::AcademyFailed failed{request, code};
        host.Send(failed);
        if (reply == Yes) guest.Send(failed);  // he has agreed, and would wait for it
      },
      [this, number](const auto&, const auto& guest) {
        // The question makes sense only as long as the academy exists and the guest has joined
        // none.
        return all_.contains(number) && !Of(guest);
      });
  return 0;
}

// Of an academy that is dissolved its guardian has read already.
void AcademyHall::TellOver(const PracticeCharacter& guardian, PracticeCharacter& guest,
                           std::uint32_t academy, std::uint16_t request) {
  const Academy* his = Of(guest);
  if (!all_.contains(academy)) {
    if (!his) TellOne(guest, "TVM_ACADEMY_DISSOLVED", guardian.State.Name);
  } else if (!his || his->Info.AcademyId != academy) {
    const net::AcademyFailed failed{request, his ? net::HasAnAcademy : net::AcademyListingEnded};
    guardian.Send(failed);
    guest.Send(failed);
  }
}

// Much may have changed since he was asked.
std::uint16_t AcademyHall::Join(PracticeCharacter& guardian, PracticeCharacter& guest,
                                std::uint8_t grade) {
  std::uint16_t refusal = 0;
  Academy* academy = LedBy(guardian, refusal);
  if (!academy) return refusal;
  if (const std::uint16_t code = WhyNoNewcomer(*academy, guest, grade)) return code;
  Add(*academy, guest, grade);
  TellAll(*academy);
  TellNews(*academy, "TVM_ACADEMY_JOINED", guest.State.Name);
  // Last, because it counts the members with the newcomer among them.
  CloseFilled(*academy);
  return 0;
}

void AcademyHall::Remove(Academy& academy, std::uint32_t member, std::string_view news) {
  // Copied before the erasing destroys the entry, as the news needs it afterwards. The member must
  // be in the academy, and callers make sure that he isn't its guardian.
  const std::string name = academy.Find(member)->Name;
  std::erase_if(academy.Info.Members,
                [member](const AcademyMember& one) { return one.Number == member; });
  if (PracticeCharacter* one = realm_.Characters.Find(member)) {
    // He is no longer among the members, so TellAll below would pass him over.
    Fill(*one);
    Tell(*one);
  }
  TellAll(academy);
  TellNews(academy, news, name);
}

std::uint16_t AcademyHall::Leave(PracticeCharacter& member) {
  Academy* academy = Of(member);
  if (!academy) return net::HasNoAcademy;
  if (academy->Guardian().Number == member.Number) return net::GuardianStays;
  Remove(*academy, member.Number, "TVM_ACADEMY_LEFT");
  TellOne(member, "TVM_ACADEMY_YOU_LEFT", academy->Info.Guardian);
  return 0;
}

std::uint16_t AcademyHall::Expel(PracticeCharacter& guardian, std::string_view member) {
  std::uint16_t refusal = 0;
  Academy* academy = LedBy(guardian, refusal);
  if (!academy) return refusal;
  const AcademyMember* whom = academy->Find(member);
  if (!whom) return net::NoSuchAcademyMember;
  if (whom->Grade == Guardian) return net::GuardianStays;
  // Looked up before Remove, after which `whom` no longer points to him.
  PracticeCharacter* one = realm_.Characters.Find(whom->Number);
  Remove(*academy, whom->Number, "TVM_ACADEMY_EXPELLED");
  if (one) TellOne(*one, "TVM_ACADEMY_YOU_EXPELLED", academy->Info.Guardian);
  return 0;
}

void AcademyHall::LetGraduate(Academy& academy, AcademyMember& student) {
  student.Grade = Graduated;
  // A student let go earlier than that graduates too, but brings no honour to the academy or
  // points to its guardian.
  if (student.Level > rules::LastStudentLevel) {
    academy.Info.Honour += rules::HonourOfGraduate;
    academy.Info.Members.front().Points += rules::HonourOfGraduate;
  }
  // Only these two hear of it. Sending the changed academy to everybody is left to the caller.
  for (const std::uint32_t number : {academy.Guardian().Number, student.Number})
    if (PracticeCharacter* one = realm_.Characters.Find(number))
      TellOne(*one, "TVM_ACADEMY_GRADUATED", student.Name);
}

std::uint16_t AcademyHall::LetGraduate(PracticeCharacter& guardian, std::string_view member) {
  std::uint16_t refusal = 0;
  Academy* academy = LedBy(guardian, refusal);
  if (!academy) return refusal;
  AcademyMember* whom = academy->Find(member);
  if (!whom) return net::NoSuchAcademyMember;
  if (whom->Grade != Student) return net::NotForHisGrade;
  LetGraduate(*academy, *whom);
  TellAll(*academy);
  return 0;
}

std::uint16_t AcademyHall::ChangeGrade(PracticeCharacter& member, std::uint8_t grade) {
  Academy* academy = Of(member);
  if (!academy) return net::HasNoAcademy;
  AcademyMember& self = *academy->Find(member.Number);
  // Two changes are possible, from graduated to assistant and back. Anything else is refused,
  // which keeps students and the guardian out of this.
  const bool helps = self.Grade == Graduated && grade == Assistant;
  const bool rests = self.Grade == Assistant && grade == Graduated;
  if (!helps && !rests) return net::NotForHisGrade;
  if (helps) {
    if (const std::uint16_t code = rules::WhyNotInAcademy(member.State.Level, Assistant))
      return code;
    // He isn't counted yet, as his grade changes further down, so reaching the limit already means
    // that there is no place for him.
    if (rules::CountOfGrade(academy->Info, Assistant) >= rules::MostAssistants)
      return net::AcademyIsFull;
  }
  self.Grade = grade;
  TellAll(*academy);
  if (helps) TellNews(*academy, "TVM_ACADEMY_HELPS", self.Name);
  CloseFilled(*academy);
  return 0;
}

std::uint16_t AcademyHall::WriteNotice(PracticeCharacter& guardian,
                                       const net::SetAcademyNotice& notice) {
  std::uint16_t refusal = 0;
  Academy* academy = LedBy(guardian, refusal);
  if (!academy) return refusal;
  // Cut before it is stored, so members read the same shortened text that the academy keeps.
  academy->Info.NoticeTitle = engine::FirstLetters(notice.Title, rules::LongestAcademyTitle);
  academy->Info.NoticeText = engine::FirstLetters(notice.Text, rules::LongestAcademyNotice);
  TellAll(*academy);
  return 0;
}

std::uint16_t AcademyHall::PassBuff(PracticeCharacter& guardian) {
  std::uint16_t refusal = 0;
  Academy* academy = LedBy(guardian, refusal);
  if (!academy) return refusal;
  if (realm_.Now() < academy->BlessesAgain) return net::BuffIsPassed;
  // Set before TellAll, so that the guardian reads at once that he can't pass it on. Done at hour
  // 10, it is refused until hour 34.
  academy->BlessesAgain = realm_.Now() + BlessesEvery;
  for (const AcademyMember& member : academy->Info.Members) {
    const PracticeCharacter* one = realm_.Characters.Find(member.Number);
    // Members without a body at this moment miss it; they don't get it later.
    if (one && one->Body)
      realm_.Use<Buffs>().Begin(*one->Body, Blessing, BlessesFor, guardian.Body);
  }
  TellAll(*academy);
  TellNews(*academy, "TVM_ACADEMY_BLESSED", guardian.State.Name);
  // He may do it again without having to log in for that.
  realm_.Clock.After(BlessesEvery, [this, number = guardian.Number] {
    if (const PracticeCharacter* one = realm_.Characters.Find(number)) Tell(*one);
  });
  return 0;
}

void AcademyHall::SetOnline(PracticeCharacter& one, bool online) {
  Academy* academy = Of(one);
  // Also for those without an academy, whose rank and state have to be cleared.
  Fill(one);
  if (!academy) return;
  academy->Find(one.Number)->Online = online;
  TellAll(*academy);
}

bool AcademyHall::Grow(Academy& academy, AcademyMember& member) {
  // The character must exist; Follow has taken out the missing ones before it calls this.
  const PracticeCharacter& one = *realm_.Characters.Find(member.Number);
  if (one.State.Level == member.Level && one.State.Name == member.Name) return false;
  // Enlist finds an academy by this name, so it has to change along with the guardian's.
  if (member.Grade == Guardian) academy.Info.Guardian = one.State.Name;
  // Signed, because a level can also fall: from 23 to 20 gives -3, which earns nothing and takes
  // nothing away.
  const int levels = one.State.Level - member.Level;
  member.Name = one.State.Name;
  member.Level = one.State.Level;
  if (member.Grade != Student) return true;
  if (levels > 0) {
    // Several levels within one second all count: from 20 to 23 is three times HonourOfLevel, for
    // the student and the academy alike.
    const std::uint32_t honour = rules::HonourOfLevel * static_cast<std::uint32_t>(levels);
    member.Points += honour;
    academy.Info.Honour += honour;
  }
  // The new level must be stored by now, as LetGraduate reads it to decide on the honour.
  if (member.Level > rules::LastStudentLevel) LetGraduate(academy, member);
  return true;
}

// New levels and names, and whoever is deleted.
void AcademyHall::Follow() {
  for (auto next = all_.begin(); next != all_.end();) {
    // Moves on before the academy is looked at, because End erases it from the map and its
    // iterator with it.
    Academy& academy = (next++)->second;
    const auto isGone = [this](const AcademyMember& member) {
      return !realm_.Characters.Find(member.Number);
    };
    // Has to come before the erasing below: with the guardian taken out, the next member would
    // stand in front and pass for him.
    if (isGone(academy.Guardian())) {
      End(academy);
      continue;
    }
    bool changed = std::erase_if(academy.Info.Members, isGone) > 0;
    // `|=` calls Grow for every member, even when a change is already known; `||` would stop at
    // the first.
    for (AcademyMember& member : academy.Info.Members) changed |= Grow(academy, member);
    if (changed) TellAll(academy);
  }
}

net::AcademyMatchEntry AcademyHall::Describe(const Listings::Listing& listing) {
  // Neither result is checked for null: the leader must exist and be in an academy. Page runs
  // Follow first for that reason, and End deletes the listing along with the academy.
  const Academy& academy = *Of(*realm_.Characters.Find(listing.Leader));
  const bool assistants = listing.Says.Kind == AcademyTerms::Assistants;
  constexpr std::uint8_t FirstGrown = rules::LastStudentLevel + 1;
  return {.Number = listing.Number,
          .AcademyId = academy.Info.AcademyId,
          .Honour = academy.Info.Honour,
          .MemberCount = static_cast<std::uint32_t>(academy.Info.Members.size()),
          .Guardian = academy.Info.Guardian,
          .Title = listing.Says.Title,
          .Level = academy.Guardian().Level,
          .Rank = listing.Says.Kind,
          .MinLevel = assistants ? FirstGrown : std::uint8_t{1},
          .MaxLevel = assistants ? HighestLevel : std::uint8_t{rules::LastStudentLevel}};
}

net::AcademyMatchBoard AcademyHall::Page(const PracticeCharacter& reader, std::uint8_t page) {
  // Whoever is deleted is still on it for a moment.
  Follow();
  net::AcademyMatchBoard told{.Pages = board_.Pages(), .Listings = {}};
  // Pages is at least 1, so this doesn't go below 0. Of 3 pages the last is 2, and a wish for 9
  // shows that one.
  told.Page = std::min<std::uint8_t>(page, told.Pages - 1);
  const Listings::Listing* own = board_.Of(reader.Number);
  told.OwnListing = own != nullptr;
  for (const Listings::Listing& listing : board_.Page(told.Page)) {
    told.Listings.push_back(Describe(listing));
    // Comparing addresses works since the page is a view into the board's own listings, not a
    // copy.
    if (&listing == own) own = nullptr;
  }
  // His own listing is added when it stands on another page, so a full page of 6 can come with 7
  // entries.
  if (own) told.Listings.push_back(Describe(*own));
  return told;
}

std::uint16_t AcademyHall::Register(PracticeCharacter& guardian, const AcademyTerms& terms) {
  std::uint16_t refusal = 0;
  const Academy* academy = LedBy(guardian, refusal);
  if (!academy) return refusal;
  if (const std::uint16_t code = rules::WhyNoAcademyListing(terms)) return code;
  if (rules::HasEnough(academy->Info, terms.Kind)) return net::AcademyIsFull;
  // A leader has one listing at most. Changing it replaces only the terms, so it keeps its number
  // and its place on the board.
  Listings::Listing* listing = board_.Of(guardian.Number);
  guardian.Send(net::AcademyMatchResult{listing ? "UIIT_STT_TC_MACHING_MODIFY_COMPLETE"
                                                : "UIIT_STT_TC_MACHING_RECORD_COMPLETE"});
  if (listing)
    listing->Says = terms;
  else
    board_.Add(guardian.Number, terms);
  return 0;
}

std::uint16_t AcademyHall::Modify(PracticeCharacter& guardian, const net::ModifyAcademy& wish) {
  const auto* own = board_.Of(guardian.Number);
  // The number must be that of his present listing, so a wish for one that has ended since doesn't
  // change a newer one.
  return own && own->Number == wish.Number ? Register(guardian, wish.Terms)
                                           : std::uint16_t{net::AcademyListingEnded};
}

std::uint16_t AcademyHall::Withdraw(PracticeCharacter& guardian, std::uint32_t listing) {
  const auto* own = board_.Of(guardian.Number);
  if (!own || own->Number != listing) return net::AcademyListingEnded;
  Delete(listing);
  guardian.Send(net::AcademyMatchResult{"UIIT_STT_TC_MACHING_DELETE_COMPLETE"});
  return 0;
}

void AcademyHall::Delete(std::uint32_t listing) {
  board_.Remove(listing);
  // Everyone is told, as anybody may have the board open with this listing on it.
  realm_.Announce(net::AcademyListingDeleted{{}, listing});
}

void AcademyHall::CloseFilled(const Academy& academy) {
  const auto* listing = board_.Of(academy.Guardian().Number);
  // Only the grade that is looked for matters: a listing for assistants stays when the places for
  // students are filled.
  if (!listing || !rules::HasEnough(academy.Info, listing->Says.Kind)) return;
  Delete(listing->Number);
  if (const PracticeCharacter* one = realm_.Characters.Find(academy.Guardian().Number))
    one->Send(net::AcademyMatchResult{"UIIT_STT_TC_MACHING_FULL"});
}

std::uint32_t AcademyHall::ListingOf(const PracticeCharacter& guardian) {
  const auto* listing = board_.Of(guardian.Number);
  // The board's numbers begin at 1, so 0 can't be mistaken for a listing.
  return listing ? listing->Number : 0;
}

std::uint16_t AcademyHall::AskToJoin(PracticeCharacter& asker, std::uint32_t number) {
  const auto* listing = board_.Find(number);
  PracticeCharacter* guardian = listing ? realm_.Characters.Find(listing->Leader) : nullptr;
  if (!guardian || guardian == &asker) return net::AcademyListingEnded;
  const std::uint8_t grade = GradeFor(listing->Says);
  // The guardian has an academy as long as his listing stands, so Of isn't checked here.
  if (const std::uint16_t code = WhyNoNewcomer(*Of(*guardian), asker, grade)) return code;
  if (!IsHere(*guardian)) return net::NobodyForAcademy;
  auto& invitations = realm_.Use<Invitations>();
  if (invitations.IsAsked(*guardian, Question)) return net::GuardianIsAsked;
  // Only after every refusal above, so a request that fails leaves his earlier one standing.
  invitations.CallOff(asker, Question);  // one at a time
  // Kept with the guardian, so that Answer can tell this question from an earlier one by the same
  // asker.
  guardian->Kept.Of<AskedOnBoard>().Id = ++lastRequest_;
  guardian->Send(net::AcademyJoinAsked{{.RequestId = asker.Number,
                                        .SecondId = lastRequest_,
                                        .AskerId = asker.State.UniqueId,
                                        .Number = number,
                                        .RefId = asker.State.RefObjId,
                                        .Level = asker.State.Level,
                                        .HighestLevel = asker.State.HighestLevel,
                                        .Name = asker.State.Name}});
  invitations.Expect(
      asker, *guardian, Question,
      [this, grade, academy = Of(*guardian)->Info.AcademyId](
          PracticeCharacter& one, PracticeCharacter& host, Invitations::Reply reply) {
        using enum Invitations::Reply;
        // Join runs before the asker gets his result, but its refusal is sent after that. Yes and
        // Over leave the text of the result empty.
        const std::uint16_t code = reply == Yes ? Join(host, one, grade) : std::uint16_t{0};
        const std::string_view says = reply == No     ? net::AcademyMatchResult::Declined
                                      : reply == None ? net::AcademyMatchResult::NoReply
                                                      : std::string_view();
        one.Send(net::AcademyMatchResult{std::string(says), true});
        const std::uint16_t request = net::OpcodeTable::Game().RowOf<net::JoinAcademy>().Opcode;
        if (reply == Over) return TellOver(host, one, academy, request);
        if (code == 0) return;
        for (const PracticeCharacter* who : {&one, &host})
          who->Send(net::AcademyFailed{request, code});
      },
      [this, number](const auto& one, const auto&) { return board_.Find(number) && !Of(one); });
  return 0;
}

void AcademyHall::Answer(PracticeCharacter& guardian, const net::AnswerAcademyJoin& answer) {
  auto& invitations = realm_.Use<Invitations>();
  const PracticeCharacter* asker = invitations.AskerOf(guardian, Question);
  // Both ids must fit. If the same character asked as 4 and then again as 5, an answer that names
  // 4 is dropped without a word, and the question stays open.
  if (asker && asker->Number == answer.RequestId &&
      guardian.Kept.Of<AskedOnBoard>().Id == answer.SecondId)
    invitations.Answer(guardian, Question, answer.Accepts);
}

}  // namespace realm
