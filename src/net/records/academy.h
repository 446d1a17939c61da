#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "net/guard/guard_values.h"
#include "net/records/invitations.h"
#include "net/records/result.h"

namespace net {

// What it costs to found one, in gold.
inline constexpr GuardFeature AcademyCost{0x7F000009};
// Somebody asks to be taken into an academy that he has found on the board: by a message of its
// own.
inline constexpr InvitationKind AskedOnAcademyBoard{12};

enum AcademyGrade : std::uint8_t { Guardian, Assistant, Student, Graduated };

struct AcademyMember {
  std::uint32_t Number = 0;
  std::string Name;
  std::uint32_t RefId = 0;
  std::uint8_t Level = 0;
  std::uint8_t Grade = AcademyGrade::Student;
  bool Online = false;
  std::uint32_t Points = 0;
  void Fields(auto& f) {
    f("Number", Number);
    f("Name", Name);
    f("RefId", RefId);
    f("Level", Level);
    f("Grade", Grade);
    f("Online", Online);
    f("Points", Points);
  }
};

struct AcademyBuff {
  std::uint32_t Id = 0, SecondsLeft = 0;
  void Fields(auto& f) {
    f("Id", Id);
    f("SecondsLeft", SecondsLeft);
  }
};

struct AcademyInfo {
  bool InAcademy = false;
  std::uint32_t AcademyId = 0, Honour = 0;
  std::int64_t Created = 0;  // Unix seconds
  std::string Guardian, NoticeTitle, NoticeText;
  std::vector<AcademyMember> Members;
  std::vector<AcademyBuff> Buffs;
  bool MayPassBuff = false;
  void Fields(auto& f) {
    f("InAcademy", InAcademy);
    if (!InAcademy) return;
    f("AcademyId", AcademyId);
    f("Honour", Honour);
    f("Created", Created);
    f("Guardian", Guardian);
    f.Chat("NoticeTitle", NoticeTitle);
    f.Chat("NoticeText", NoticeText);
    f("Members", Members);
    f("Buffs", Buffs);
    f("MayPassBuff", MayPassBuff);
  }
};
struct AcademyReceived : AcademyInfo {};

// What a guardian looks for on the board.
struct AcademyTerms {
  static constexpr std::size_t LongestTitle = 40;  // letters
  static constexpr std::uint8_t Students = 0, Assistants = 1;
  std::uint8_t Kind = Students;
  std::string Title;
  void Fields(auto& f) {
    f("Kind", Kind);
    f.Chat("Title", Title);
  }
};
struct RegisterAcademy : AcademyTerms {};
struct ModifyAcademy {
  std::uint32_t Number = 0;
  AcademyTerms Terms;
  void Fields(auto& f) {
    f("Number", Number);
    f("Terms", Terms);
  }
};

struct AcademyMatchEntry {
  std::uint32_t Number = 0, AcademyId = 0, Honour = 0, MemberCount = 0;
  std::string Guardian, Title;
  // The guardian's level; what is looked for, as in `AcademyTerms`; and who may come.
  std::uint8_t Level = 0, Rank = 0, MinLevel = 0, MaxLevel = 0;
  void Fields(auto& f) {
    f("Number", Number);
    f("AcademyId", AcademyId);
    f("Honour", Honour);
    f("MemberCount", MemberCount);
    f("Guardian", Guardian);
    f.Chat("Title", Title);
    f("Level", Level);
    f("Rank", Rank);
    f("MinLevel", MinLevel);
    f("MaxLevel", MaxLevel);
  }
};

struct AcademyPage {
  std::uint8_t Page = 0;
  void Fields(auto& f) { f("Page", Page); }
};
// Whoever has a listing finds it on each page.
struct AcademyMatchBoard {
  std::uint8_t Pages = 1, Page = 0;
  bool OwnListing = false;
  std::vector<AcademyMatchEntry> Listings;
  void Fields(auto& f) {
    f("Pages", Pages);
    f("Page", Page);
    f("OwnListing", OwnListing);
    f("Listings", Listings);
  }
};
struct AcademyPageReceived : AcademyMatchBoard {};

struct AcademyListingNumber {
  std::uint32_t Number = 0;
  void Fields(auto& f) { f("Number", Number); }
};
struct DeleteAcademyListing : AcademyListingNumber {};
struct JoinAcademy : AcademyListingNumber {};
struct AcademyListingDeleted {
  net::Result Result;
  std::uint32_t Number = 0;
  void Fields(auto& f) {
    f("Result", Result);
    if (Result.Done()) f("Number", Number);
  }
};

// Somebody has found the own academy on the board.
struct AcademyJoinRequest {
  std::uint32_t RequestId = 0, SecondId = 0, AskerId = 0, Number = 0, RefId = 0;
  std::uint8_t Level = 0, HighestLevel = 0;
  std::string Name;
  void Fields(auto& f) {
    f("RequestId", RequestId);
    f("SecondId", SecondId);
    f("AskerId", AskerId);
    f("Number", Number);
    f("RefId", RefId);
    f("Level", Level);
    f("HighestLevel", HighestLevel);
    f("Name", Name);
  }
};
struct AcademyJoinAsked : AcademyJoinRequest {};
struct AnswerAcademyJoin {
  std::uint32_t RequestId = 0, SecondId = 0;
  bool Accepts = false;
  void Fields(auto& f) {
    f("RequestId", RequestId);
    f("SecondId", SecondId);
    f("Accepts", Accepts);
  }
};

struct InviteToAcademy {
  std::uint32_t UniqueId = 0;
  void Fields(auto& f) { f("UniqueId", UniqueId); }
};

struct LeaveAcademy : Empty {};
struct DissolveAcademy : Empty {};
struct PassAcademyBuff : Empty {};

struct AboutAcademyMember {
  std::string Name;
  void Fields(auto& f) { f("Name", Name); }
};
struct ExpelFromAcademy : AboutAcademyMember {};
struct Graduate : AboutAcademyMember {};

struct SetAcademyGrade {  // the own one
  std::uint8_t Grade = AcademyGrade::Graduated;
  void Fields(auto& f) { f("Grade", Grade); }
};
struct SetAcademyNotice {
  std::string Title, Text;
  void Fields(auto& f) {
    f.Chat("Title", Title);
    f.Chat("Text", Text);
  }
};

struct AcademyService {
  std::uint32_t NpcId = 0;
  void Fields(auto& f) { f("NpcId", NpcId); }
};
struct FoundAcademy {
  std::uint32_t NpcId = 0, Cost = 0;
  void Fields(auto& f) {
    f("NpcId", NpcId);
    f("Cost", Cost);
  }
};

// What has become of a request or a listing, by the key of a text; empty: nothing to say.
struct AcademyMatchResult {
  static constexpr std::string_view Declined = "UIIT_MSG_TC_JOIN_CANCEL",
                                    NoReply = "UIIT_MSG_TC_JOIN_NOREPLY",
                                    Board = "UIIT_STT_TC_MACHING_";  // how those of the board begin
  std::string Key;
  bool EndsWaiting = false;
  void Fields(auto& f) {
    f("Key", Key);
    f("EndsWaiting", EndsWaiting);
  }
};

// With a second key its text is the first value of the other one's.
struct AcademyMessage {
  enum class Place : std::uint8_t { None, Line, Notice };
  Place Kind = Place::Line;
  std::string Key, SecondKey, Argument;
  std::uint16_t Number = 0;
  std::uint32_t Value = 0;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("Key", Key);
    f("SecondKey", SecondKey);
    f("Argument", Argument);
    f("Number", Number);
    f("Value", Value);
  }
};

// Refusals, as the game messages of academies know them.
enum AcademyRefusal : std::uint16_t {
  AcademyInvitationRefused = 1,
  AcademyInvitationUnanswered = 2,
  HasNoAcademy = 3,
  HasAnAcademy = 4,
  NotForHisGrade = 5,
  AcademyIsFull = 6,
  LevelNotForAcademy = 7,
  NoSuchAcademyMember = 8,
  TooLittleGoldForAcademy = 9,
  NobodyForAcademy = 10,  // who could be asked, or who keeps the academies' books
  AcademyListingEnded = 11,
  BadAcademyListing = 12,
  GuardianIsAsked = 13,  // by somebody else, now
  BuffIsPassed = 14,     // today
  GuardianStays = 15,
  AcademyCostChanged = 16,
};
struct AcademyFailed {
  std::uint16_t Request = 0, Code = 0;  // the first is an opcode
  void Fields(auto& f) {
    f("Request", Request);
    f("Code", Code);
  }
};

}  // namespace net
