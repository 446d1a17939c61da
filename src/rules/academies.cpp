/*
 * Checks the rules of academies against the records of the own character, an academy or a listing,
 * without changing them. The refusals test one reason after another and return the first that
 * applies. Callers must make sure that `Academy` is set, since it is read without a test.
 */
#include "rules/academies.h"

#include <algorithm>

#include "engine/platform/texts.h"
#include "net/records/academy.h"
#include "net/records/own_character.h"

namespace rules {

using net::AcademyTerms;

std::uint16_t WhyNoAcademyFounder(const net::OwnCharacterState& founder, std::uint64_t cost) {
  if (founder.Academy->InAcademy) return net::HasAnAcademy;
  if (founder.Level < FirstGuardianLevel) return net::LevelNotForAcademy;
  return founder.Gold < cost ? net::TooLittleGoldForAcademy : 0;
}

// Students must be young and all other grades must not: level 39 passes as a student, level 40
// only as something else.
std::uint16_t WhyNotInAcademy(int level, std::uint8_t grade) {
  const bool young = level <= LastStudentLevel;
  return young == (grade == net::AcademyGrade::Student) ? 0 : net::LevelNotForAcademy;
}

std::uint16_t WhyNoAcademyListing(const AcademyTerms& terms) {
  const std::size_t letters = engine::CountLetters(terms.Title);
  const bool good = letters > 0 && letters <= AcademyTerms::LongestTitle &&
                    terms.Kind <= AcademyTerms::Assistants;
  return good ? 0 : net::BadAcademyListing;
}

std::uint16_t WhyNoAcademyMatch(const net::OwnCharacterState& own,
                                const net::AcademyMatchEntry& listing) {
  if (own.Academy->InAcademy) return net::HasAnAcademy;
  // Both bounds belong to the range, so a listing for 20 to 30 takes level 30.
  if (own.Level < listing.MinLevel || own.Level > listing.MaxLevel) return net::LevelNotForAcademy;
  return listing.MemberCount >= MostAcademyMembers ? net::AcademyIsFull : 0;
}

std::size_t CountOfGrade(const net::AcademyInfo& academy, std::uint8_t grade) {
  return static_cast<std::size_t>(
      std::ranges::count(academy.Members, grade, &net::AcademyMember::Grade));
}

// A full academy needs nobody of any kind; below 50 members only the search for assistants can be
// complete, with two of them.
bool HasEnough(const net::AcademyInfo& academy, std::uint8_t kind) {
  return academy.Members.size() >= MostAcademyMembers ||
         (kind == AcademyTerms::Assistants &&
          CountOfGrade(academy, net::AcademyGrade::Assistant) >= MostAssistants);
}

// Points into the member list, so it holds only while that list stays unchanged.
const net::AcademyMember* OwnPupilage(const net::OwnCharacterState& own) {
  const auto& members = own.Academy->Members;
  const auto self = std::ranges::find(members, own.Name, &net::AcademyMember::Name);
  return !own.Academy->InAcademy || self == members.end() ? nullptr : &*self;
}

// The test for an empty name keeps a character without one from matching an academy whose guardian
// is empty, too.
bool IsGuardian(const net::OwnCharacterState& own) {
  return own.Academy->InAcademy && !own.Name.empty() && own.Academy->Guardian == own.Name;
}

}  // namespace rules
