#pragma once

#include <cstdint>
#include <string>

// What players ask each other, and what is said to it.
namespace net {

enum class InvitationKind : std::uint8_t {
  Exchange = 1,
  Party = 2,
  Guild = 3,
  Union = 4,
  Academy = 5,
  // These come by messages of their own.
  War = 6,
  Duel = 7,
  Friend = 8,
  Match = 9,  // into a party that he has found on the board
  Recall = 10,
  Instance = 11  // by the server itself
};
// One answer stands for both: the server takes it for the newest question of either kind, and a
// newer one makes the older one void.
constexpr InvitationKind AnsweredAs(InvitationKind kind) {
  return kind == InvitationKind::Exchange ? InvitationKind::Party : kind;
}

// Somebody asks the player to join in.
struct Invited {
  InvitationKind Kind = InvitationKind::Party;
  std::uint32_t AskerId = 0;
  std::uint8_t PartyKind = 0;
  std::string AcademyName;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("AskerId", AskerId);
    if (Kind == InvitationKind::Party) f("PartyKind", PartyKind);
    if (Kind == InvitationKind::Academy) f("AcademyName", AcademyName);
  }
};

// It can't be answered any more: its time is over, or who has asked is gone.
struct InvitationVoid {
  InvitationKind Kind = InvitationKind::Party;
  void Fields(auto& f) { f("Kind", Kind); }
};

// To the last question about an exchange or a party.
struct AnswerInvitation {
  static constexpr std::uint16_t Refused = 0x2C0C, NoAnswer = 0x2C10;
  static constexpr std::uint16_t Over = 0x2C2A;  // whoever has asked can't take him along any more
  bool Accepts = false;
  std::uint16_t Code = 0;  // of a refused party
  void Fields(auto& f) {
    f.Constant(std::uint8_t{1});
    f("Accepts", Accepts);
    if (!Accepts && f.More(Code != 0)) f("Code", Code);
  }
};

// The other kinds have an answer of their own.
struct GroupAnswer {
  static constexpr std::uint16_t Over = 3;  // either is in another guild by now, or in none
  bool Accepts = false;
  void Fields(auto& f) { f("Accepts", Accepts); }
};
struct AnswerGuildInvitation : GroupAnswer {};
struct AnswerUnionInvitation : GroupAnswer {};
struct AnswerAcademyInvitation : GroupAnswer {};

}  // namespace net
