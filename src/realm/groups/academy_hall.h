#pragma once

#include <map>
#include <string>
#include <string_view>

#include "net/records/academy.h"
#include "realm/client.h"
#include "realm/desk/timetable.h"
#include "realm/groups/board.h"
#include "realm/groups/invitations.h"

namespace realm {

class Realm;

struct Academy {
  net::AcademyInfo Info;  // its members by their characters' numbers, online or not
  Time BlessesAgain{};

  net::AcademyMember* Find(std::uint32_t member);  // null: he isn't in it
  net::AcademyMember* Find(std::string_view name);
  const net::AcademyMember& Guardian() const;
};

// Academies are founded, filled, led and ended here, and look for people on their board. Each deed
// answers with a refusal, or 0 when it is done; then whoever is concerned has heard of it, and who
// is away finds it at his next login.
class AcademyHall {
 public:
  static constexpr std::int32_t Cost = 1'000'000;  // gold
  static constexpr std::uint32_t Blessing = 5501;  // the skill that a guardian passes on
  static constexpr std::chrono::hours BlessesFor{1}, BlessesEvery{24};

  explicit AcademyHall(Realm& realm);

  Academy* Of(const PracticeCharacter& one);  // null: he is in none

  // Somebody comes into the realm who says by his state whose academy he belongs to; his own, if it
  // is his name.
  void Enlist(PracticeCharacter& one);

  std::uint16_t Found(PracticeCharacter& founder, std::uint32_t cost);
  std::uint16_t Dissolve(PracticeCharacter& guardian);

  std::uint16_t Invite(PracticeCharacter& guardian, const PracticeCharacter* asked);
  std::uint16_t Join(PracticeCharacter& guardian, PracticeCharacter& guest, std::uint8_t grade);
  std::uint16_t Leave(PracticeCharacter& member);
  std::uint16_t Expel(PracticeCharacter& guardian, std::string_view member);
  std::uint16_t LetGraduate(PracticeCharacter& guardian, std::string_view member);
  // Whoever has graduated helps the guardian, or doesn't any more.
  std::uint16_t ChangeGrade(PracticeCharacter& member, std::uint8_t grade);
  std::uint16_t WriteNotice(PracticeCharacter& guardian, const net::SetAcademyNotice& notice);
  std::uint16_t PassBuff(PracticeCharacter& guardian);

  net::AcademyMatchBoard Page(const PracticeCharacter& reader, std::uint8_t page);
  // Whoever has a listing changes it.
  std::uint16_t Register(PracticeCharacter& guardian, const net::AcademyTerms& terms);
  std::uint16_t Modify(PracticeCharacter& guardian, const net::ModifyAcademy& wish);
  std::uint16_t Withdraw(PracticeCharacter& guardian, std::uint32_t listing);
  std::uint32_t ListingOf(const PracticeCharacter& guardian);  // its number; 0: none
  std::uint16_t AskToJoin(PracticeCharacter& asker, std::uint32_t listing);
  void Answer(PracticeCharacter& guardian, const net::AnswerAcademyJoin& answer);

  void Tell(const PracticeCharacter& one);  // all of his academy

 private:
  using Place = net::AcademyMessage::Place;
  using Listings = Board<net::AcademyTerms>;
  // Null when he leads none; then `refusal` says why.
  Academy* LedBy(const PracticeCharacter& one, std::uint16_t& refusal);
  // An academy asks somebody, or he asks there, and that is over before an answer.
  void TellOver(const PracticeCharacter& guardian, PracticeCharacter& guest, std::uint32_t academy,
                std::uint16_t request);
  std::uint16_t WhyNoNewcomer(const Academy& academy, const PracticeCharacter& guest,
                              std::uint8_t grade);
  Academy& Begin(PracticeCharacter& guardian);
  net::AcademyMember& Add(Academy& academy, PracticeCharacter& one, std::uint8_t grade);
  void Remove(Academy& academy, std::uint32_t member, std::string_view news);
  void End(Academy& academy);
  void LetGraduate(Academy& academy, net::AcademyMember& student);
  void Fill(PracticeCharacter& one);  // what his state and the list of characters know of it
  void TellAll(const Academy& academy);
  void TellNews(const Academy& academy, std::string_view key, const std::string& argument);
  void TellOne(PracticeCharacter& one, std::string_view key, std::string argument);
  void SetOnline(PracticeCharacter& one, bool online);
  bool Grow(Academy& academy, net::AcademyMember& member);  // true: something is new
  void Follow();
  void Delete(std::uint32_t listing);
  void CloseFilled(const Academy& academy);  // its listing, once nobody is looked for any more
  net::AcademyMatchEntry Describe(const Listings::Listing& listing);

  Realm& realm_;
  std::map<std::uint32_t, Academy> all_;
  std::uint32_t last_ = 0, lastRequest_ = 0;
  Listings board_;
};

}  // namespace realm
