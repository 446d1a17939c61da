#pragma once

namespace net {

// What the player says to an `Invited` of the kinds that have an answer of their own.
struct GroupAnswer {
  bool Accepts = false;
  void Fields(auto& f) { f("Accepts", Accepts); }
};
struct AnswerGuildInvitation : GroupAnswer {};
struct AnswerUnionInvitation : GroupAnswer {};
struct AnswerAcademyInvitation : GroupAnswer {};

}  // namespace net
