#pragma once

#include <cstddef>
#include <cstdint>

namespace net {
struct AcademyInfo;
struct AcademyMatchEntry;
struct AcademyMember;
struct AcademyTerms;
struct OwnCharacterState;
}  // namespace net

// Who may found, join and lead an academy. Refusals are those of `net::AcademyRefusal`; 0: none.
namespace rules {

inline constexpr int FirstGuardianLevel = 60, LastStudentLevel = 39;
inline constexpr std::size_t MostAcademyMembers = 50, MostAssistants = 2;
inline constexpr std::size_t LongestAcademyTitle = 60, LongestAcademyNotice = 1'000;
// What a pupil earns his academy with each level, and once he has outgrown it.
inline constexpr std::uint32_t HonourOfLevel = 1, HonourOfGraduate = 20;

std::uint16_t WhyNoAcademyFounder(const net::OwnCharacterState& founder, std::uint64_t cost);
std::uint16_t WhyNotInAcademy(int level, std::uint8_t grade);  // whoever wants to be that there
std::uint16_t WhyNoAcademyListing(const net::AcademyTerms& terms);
std::uint16_t WhyNoAcademyMatch(const net::OwnCharacterState& own,
                                const net::AcademyMatchEntry& listing);

std::size_t CountOfGrade(const net::AcademyInfo& academy, std::uint8_t grade);
// Whether an academy has all whom a listing of that kind looks for.
bool HasEnough(const net::AcademyInfo& academy, std::uint8_t kind);
// Null: he is in none.
const net::AcademyMember* OwnPupilage(const net::OwnCharacterState& own);
bool IsGuardian(const net::OwnCharacterState& own);

}  // namespace rules
