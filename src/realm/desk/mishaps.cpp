#include <fmt/format.h>
#include <map>

#include "net/records/result.h"
#include "net/records/world.h"
#include "realm/realm.h"

// What goes wrong with the next answer, for whoever wants to see what his client makes of it.
namespace realm {
namespace {

struct Mishap {
  enum class Kind { Late, Twice, Never, Refused } What = Kind::Never;
  std::uint32_t Number = 0;  // milliseconds, or the code of the refusal
};

// Answers have their request's number in a range of their own.
std::uint16_t AnswerTo(std::uint16_t request) {
  constexpr std::uint16_t Own = 0x8000, OwnAnswers = 0x4000, Step = 0x4000;
  return static_cast<std::uint16_t>((request & 0xF000) == Own ? request - Own + OwnAnswers
                                                              : request + Step);
}

net::Packet RefusalOf(const net::OpcodeRow& row, std::uint16_t code) {
  net::Packet refusal(AnswerTo(row.Opcode));
  refusal.WriteUInt8(2);
  refusal.WriteUInt16(code);
  refusal.Lock();
  const auto* answer = net::OpcodeTable::Game().FindEvent(net::ServerKind::Agent, refusal);
  try {
    // Not every answer begins with a result, and not every request has one.
    if (answer && answer->Describe(refusal.GetBytes(), nullptr) ==
                      fmt::format("Result {{Value 2, Code {}}}", code))
      return refusal;
  } catch (const std::exception&) {
  }
  return net::OpcodeTable::Game().Build(net::RequestRefused{row.Opcode, row.Category, code});
}

class Mishaps {
 public:
  explicit Mishaps(Realm& realm) : realm_(realm) {}

  // "!next ItemMove late 2000", "... twice", "... never", "... refuse 6151"
  void Plan(const Client& client, const Order& order) {
    if (order.Words.size() < 2) return;
    const std::string_view how = order.Words[1];
    Mishap mishap{.Number = order.Number(2)};
    if (how == "late")
      mishap.What = Mishap::Kind::Late;
    else if (how == "twice")
      mishap.What = Mishap::Kind::Twice;
    else if (how == "refuse")
      mishap.What = Mishap::Kind::Refused;
    planned_[{client.Number, std::string(order.Words[0])}] = mishap;
  }

  bool Befalls(Client& client, const net::OpcodeRow& row, const net::Packet& packet) {
    const auto found = planned_.find({client.Number, std::string(row.Name)});
    if (found == planned_.end()) return false;
    const Mishap mishap = found->second;
    planned_.erase(found);
    switch (mishap.What) {
      case Mishap::Kind::Late:
        realm_.Clock.After(std::chrono::milliseconds(mishap.Number),
                           [this, number = client.Number, &row, packet] {
                             if (Client* asker = realm_.FindClient(number))
                               realm_.GiveAnswer(*asker, row, packet);
                           });
        break;
      case Mishap::Kind::Twice:
        // Done twice, too: else it would tell of changes that never were.
        for (int times = 0; times < 2; ++times) realm_.GiveAnswer(client, row, packet);
        break;
      case Mishap::Kind::Refused:
        client.SendPacket(RefusalOf(row, static_cast<std::uint16_t>(mishap.Number)));
        break;
      case Mishap::Kind::Never:
        break;
    }
    return true;
  }

 private:
  Realm& realm_;
  std::map<std::pair<int, std::string>, Mishap> planned_;  // by client and request
};

}  // namespace

void AddMishaps(Realm& realm) {
  auto& mishaps = realm.Use<Mishaps>();
  realm.Intercepts = [&mishaps](Client& client, const net::OpcodeRow& row,
                                const net::Packet& packet) {
    return mishaps.Befalls(client, row, packet);
  };
  realm.OnOrder("next",
                [&mishaps](Client& client, const Order& order) { mishaps.Plan(client, order); });
  // "!send 4283 ...": any message with any body, in hex.
  realm.OnOrder("send", [&realm](Client& client, const Order& order) {
    try {
      client.SendPacket(ParseMessage(order.Text));
    } catch (const std::exception& error) {
      realm.Settings.Log(fmt::format("!send {}: {}", order.Text, error.what()));
    }
  });
  // "!later 60": so many seconds pass at once.
  realm.OnOrder("later", [&realm](Client&, const Order& order) {
    realm.LetPass(std::chrono::seconds(order.Number(0)));
  });
  // "!dice 0 3": what falls next.
  realm.OnOrder("dice", [&realm](Client&, const Order& order) {
    for (std::size_t i = 0; i < order.Words.size(); ++i) realm.Dice.Lay(order.Number<int>(i));
  });
}

}  // namespace realm
