#pragma once

#include <cstdint>

#include "net/records/result.h"

// What the server asks by itself, or for a guild.
namespace net {

// Whether he goes into the place of a quest.
struct InstanceQuestion {
  std::uint32_t Number = 0;
  void Fields(auto& f) { f("Number", Number); }
};
struct AnswerInstance {
  bool Enters = false;
  void Fields(auto& f) { f("Enters", Enters); }
};

// Somebody of his guild calls him to his side.
struct GuildRecallRecord {
  std::uint32_t RecallId = 0, CallerId = 0, Seconds = 0;  // until he is there
  void Fields(auto& f) {
    f("RecallId", RecallId);
    f("CallerId", CallerId);
    f("Seconds", Seconds);
  }
};
struct RecallAsked : GuildRecallRecord {};
struct AnswerRecall {
  GuildRecallRecord Recall;
  bool Accepts = false;
  void Fields(auto& f) {
    f("Recall", Recall);
    f("Accepts", Accepts);
  }
};
struct RecallStarted : Empty {};
struct RecallEnded : Empty {};
struct RecallFailed {
  std::uint8_t Category = 0;
  std::uint16_t Code = 0;
  void Fields(auto& f) {
    f("Category", Category);
    f("Code", Code);
  }
};

}  // namespace net
