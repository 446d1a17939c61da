#pragma once

#include <cstdint>
#include <string>

// What the server has to say in words of the game's own texts.
namespace net {

struct CodedMessage {
  std::uint8_t Category = 0;
  std::uint16_t Code = 0;
  void Fields(auto& f) {
    f("Category", Category);
    f("Code", Code);
  }
};

// Its words stand in the client, under the code.
struct TextMessage {
  std::uint16_t Code = 0;
  std::string Text;  // put into them
  void Fields(auto& f) {
    f("Code", Code);
    f("Text", Text);
  }
};

// The same, large.
struct ServerText {
  std::uint16_t Code = 0;
  void Fields(auto& f) { f("Code", Code); }
};

// How a merchant's safe trades go, in words that the client picks.
struct NpcMessage {
  std::uint8_t Large = 0, Done = 0, Goal = 0;
  void Fields(auto& f) {
    f("Large", Large);
    f("Done", Done);
    f("Goal", Goal);
  }
};

struct SystemText {
  std::string Key, Argument;
  void Fields(auto& f) {
    f("Key", Key);
    f("Argument", Argument);
  }
};

struct NumberNotice {
  std::string Key;
  std::int64_t Number = 0;
  std::uint8_t LogKind = 0;
  void Fields(auto& f) {
    f("Key", Key);
    f("Number", Number);
    f("LogKind", LogKind);
  }
};

// A unique monster has come or fallen, and everybody hears of it.
struct UniqueMonsterNotice {
  enum class News : std::uint16_t { Appeared = 0x0C05, Killed = 0x0C06 };  // else a game message
  static constexpr const char* Unknown = "???";                            // as a killer
  News Kind = News::Appeared;
  std::uint32_t RefId = 0;
  std::string Killer;
  bool General = false;  // a text of its own
  bool Anyone = false;   // nobody is named as the killer
  std::string Text;      // its key
  void Fields(auto& f) {
    f("Kind", Kind);
    f("RefId", RefId);
    f("Killer", Killer);
    f("General", General);
    f("Anyone", Anyone);
    f.Constant(std::uint8_t{0});
    f("Text", Text);
  }
};

// Its kinds have no texts.
struct CodedNotice {
  std::uint8_t Kind = 0, Second = 0;
  std::uint32_t Value = 0;
  void Fields(auto& f) {
    f("Kind", Kind);
    f("Second", Second);
    f("Value", Value);
  }
};

}  // namespace net
