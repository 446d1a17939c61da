/*
 * Binds the academy messages of clients, and the written order "academy", to the one AcademyHall
 * of the realm, which decides and keeps everything. Most handlers only pass on the player's
 * character and his wish and hand back a code: 0 when it went well, else the reason, which is told
 * as AcademyFailed. Founding and the academy service first need the player to stand at the
 * scribe's.
 */
#include "realm/groups/academy_hall.h"
#include "realm/groups/group_requests.h"

// What players ask of their academies, at the scribe's and wherever they are.
namespace realm {
namespace {

// Deed returns the refusal code, and Wish must be named since it can't be deduced. For messages
// that are refused in another way, or not at all, realm.On is used instead.
template <class Wish, class Deed>
void Answer(Realm& realm, Deed deed) {
  AnswerOrRefuse<Wish, net::AcademyFailed>(realm, std::move(deed));
}

// "!academy found", "!as Isolde academy invite Corvin", "!as Isolde academy list Come and learn";
// "seek Who helps?" looks for assistants. Whoever nobody plays needs neither age nor gold to found
// one.
void Obey(Realm& realm, Entity& one, const Order& order) {
  // The first word chooses the deed and the rest is one text, spaces included: "list Come and
  // learn" gives the title "Come and learn". Codes that the hall returns are dropped here, so a
  // refused order gets no answer from this function.
  if (order.Words.empty()) return;
  auto& hall = realm.Use<AcademyHall>();
  PracticeCharacter& who = *one.Character;
  const std::string_view what = order.Words[0];
  const std::string rest = BehindFirstWord(order);
  // The rest read as a name. It is null when nobody is called so, as with most titles; "invite"
  // hands that null on to the hall, "joins" does nothing then.
  const PracticeCharacter* other = realm.Characters.Find(rest);
  if (what == "found") {
    // A played character founds by the hall's own rules and at its cost. For others the state is
    // written directly, with himself as guardian, and then enlisted; whoever already has an
    // academy is left as he is.
    if (one.Player) return void(hall.Found(who, AcademyHall::Cost));
    if (hall.Of(who)) return;
    who.State.Academy->InAcademy = true;
    who.State.Academy->Guardian = who.State.Name;
    hall.Enlist(who);
  } else if (what == "invite") {
    hall.Invite(who, other);
  } else if (what == "list") {
    hall.Register(who, {.Title = rest});
  } else if (what == "seek") {
    hall.Register(who, {net::AcademyTerms::Assistants, rest});
  } else if (what == "expel") {
    hall.Expel(who, rest);
  } else if (what == "leave") {
    hall.Leave(who);
  } else if (what == "dissolve") {
    hall.Dissolve(who);
  } else if (what == "bless") {
    hall.PassBuff(who);
  } else if (what == "joins" && other) {
    // 0 means that the other's academy isn't listed, and then there is nothing to ask for.
    if (const std::uint32_t listing = hall.ListingOf(*other)) hall.AskToJoin(who, listing);
  }
}

}  // namespace

void AddAcademies(Realm& realm) {
  auto& hall = realm.Use<AcademyHall>();
  Answer<net::FoundAcademy>(realm, [&](Client& client, const auto& wish) {
    // The hall isn't asked at all unless he stands at the scribe's. The cost is the one his client
    // names, and the hall gets it to judge.
    return IsAtScribe(realm, client, wish.NpcId) ? hall.Found(*client.Character, wish.Cost)
                                                 : std::uint16_t{net::NobodyForAcademy};
  });
  Answer<net::AcademyService>(realm, [&](Client& client, const auto& wish) {
    if (!IsAtScribe(realm, client, wish.NpcId)) return std::uint16_t{net::NobodyForAcademy};
    // Telling can't be refused, hence the fixed 0 after it.
    hall.Tell(*client.Character);
    return std::uint16_t{0};
  });
  Answer<net::InviteToAcademy>(realm, [&realm, &hall](Client& client, const auto& wish) {
    return hall.Invite(*client.Character, realm.Use<Invitations>().Whom(wish.UniqueId));
  });
  // For wishes that carry nothing the hall needs. The first argument only gives the type of the
  // message. The deed is captured by value, as the parameter is gone once this returns, while the
  // handler lives on; hall refers to the realm's own object and not to a local one.
  const auto alone = [&]<class Wish>(Wish, std::uint16_t (AcademyHall::*deed)(PracticeCharacter&)) {
    Answer<Wish>(realm, [&hall, deed](Client& client, const Wish&) {
      return (hall.*deed)(*client.Character);
    });
  };
  alone(net::LeaveAcademy(), &AcademyHall::Leave);
  alone(net::DissolveAcademy(), &AcademyHall::Dissolve);
  alone(net::PassAcademyBuff(), &AcademyHall::PassBuff);
  Answer<net::ExpelFromAcademy>(realm, [&hall](Client& client, const auto& wish) {
    return hall.Expel(*client.Character, wish.Name);
  });
  Answer<net::Graduate>(realm, [&hall](Client& client, const auto& wish) {
    return hall.LetGraduate(*client.Character, wish.Name);
  });
  Answer<net::SetAcademyGrade>(realm, [&hall](Client& client, const auto& wish) {
    return hall.ChangeGrade(*client.Character, wish.Grade);
  });
  Answer<net::SetAcademyNotice>(realm, [&hall](Client& client, const auto& wish) {
    return hall.WriteNotice(*client.Character, wish);
  });

  // A page is always answered with a page, so there is no code to tell.
  realm.On<net::AcademyPage>([&hall](Client& client, const net::AcademyPage& wish) {
    client.Send(net::AcademyPageReceived{hall.Page(*client.Character, wish.Page)});
  });
  Answer<net::RegisterAcademy>(realm, [&hall](Client& client, const auto& wish) {
    return hall.Register(*client.Character, wish);
  });
  Answer<net::ModifyAcademy>(realm, [&hall](Client& client, const auto& wish) {
    return hall.Modify(*client.Character, wish);
  });
  realm.On<net::DeleteAcademyListing>(
      [&hall](Client& client, const net::DeleteAcademyListing& wish) {
        // Only a refusal is answered from here, and with the message of the listing itself instead
        // of AcademyFailed.
        if (const std::uint16_t code = hall.Withdraw(*client.Character, wish.Number))
          client.Send(net::AcademyListingDeleted{net::Result::Refused(code)});
      });
  Answer<net::JoinAcademy>(realm, [&hall](Client& client, const auto& wish) {
    return hall.AskToJoin(*client.Character, wish.Number);
  });
  // This is the answer to somebody else's wish to join; nothing is told back to the one who gives
  // it from here.
  realm.On<net::AnswerAcademyJoin>([&hall](Client& client, const net::AnswerAcademyJoin& answer) {
    hall.Answer(*client.Character, answer);
  });
  // Runs for the entity that the order is given for, which may be a character nobody plays, as
  // with "!as Isolde".
  realm.OnDeed("academy", [&realm](Entity& one, const Order& order) { Obey(realm, one, order); });
}

}  // namespace realm
