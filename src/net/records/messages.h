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

}  // namespace net
