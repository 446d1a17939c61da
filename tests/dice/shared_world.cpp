/*
 * Lets players in processes of their own share one realm by messages through pipes. SharedWorld
 * turns what its client asks for into messages; in the process of the realm a Guest for each
 * player carries them out on the RealmWorld. A player has the turn until he sends Waits; Serve
 * then picks whoever waits for the earliest time, brings the realm there, and GoOn sends him what
 * has come, with Passed at the end. Messages carry no names for their fields, so a reader must
 * take them in the order in which they were written.
 */
#include "dice/shared_world.h"

#include <algorithm>
#include <deque>

#include "dice/finding.h"

namespace dice {
namespace {

// Used as opcodes between the processes; a packet of the game goes inside, its own opcode among
// the data, so the two don't mix.
enum Message : std::uint16_t {
  // of a player
  Dials,    // a line of that number
  Speaks,   // through one
  HangsUp,  // one
  Strikes,
  Looks,
  Asks,   // what somebody has lived through
  Waits,  // until then
  // of the realm
  Hears,   // through a line
  Ended,   // one
  Passed,  // it is as late as he waited for
  Answer,
  Ends
};

void WriteText(net::Packet& to, std::string_view text) {
  to.WriteUInt32(static_cast<std::uint32_t>(text.size()));
  to.WriteUInt8Array(engine::AsBytes(text));
}
std::string ReadText(net::Packet& from) {
  const std::uint32_t length = from.ReadUInt32();
  return std::string(engine::AsText(from.ReadUInt8Array(length)));
}

// A packet of the game within a message.
net::Packet Wrap(Message kind, std::uint32_t line, const net::Packet& packet) {
  net::Packet message(kind);
  message.WriteUInt32(line);
  message.WriteUInt16(packet.Opcode());
  message.WriteBool(packet.Encrypted());
  message.WriteBool(packet.Massive());
  // Goes without a length, so it has to be the last: Unwrap takes all that remains, once the
  // line's number has been read.
  message.WriteUInt8Array(packet.GetBytes());
  return message;
}
net::Packet Unwrap(net::Packet& message) {
  const std::uint16_t opcode = message.ReadUInt16();
  const bool encrypted = message.ReadBool(), massive = message.ReadBool();
  return net::Packet(opcode, encrypted, massive, message.ReadUInt8Array(message.RemainingRead()));
}

net::Packet Write(const RealmView& view) {
  net::Packet message(Answer);
  for (const auto& [what, amount] : view.Counted) {
    WriteText(message, what);
    message.WriteDouble(amount);
  }
  // An empty name ends the counted things, which have no number in front; so none of them may have
  // an empty name itself.
  WriteText(message, {});
  message.WriteBool(view.Casts);
  message.WriteUInt32(static_cast<std::uint32_t>(view.Own.size()));
  for (const auto& [name, text] : view.Own) {
    WriteText(message, name);
    WriteText(message, text);
  }
  message.WriteUInt32(static_cast<std::uint32_t>(view.Around.size()));
  for (const auto& [id, one] : view.Around) {
    message.WriteUInt32(id);
    WriteText(message, one.Name);
    WriteText(message, one.Look);
    message.WriteBool(one.IsThing);
    message.WriteUInt16(one.At.Region);
    for (const float value : {one.At.X, one.At.Y, one.At.Z}) message.WriteSingle(value);
  }
  return message;
}

RealmView ReadView(net::Packet message) {
  RealmView view;
  for (std::string what; !(what = ReadText(message)).empty();)
    view.Counted[what] = message.ReadDouble();
  view.Casts = message.ReadBool();
  for (std::uint32_t left = message.ReadUInt32(); left > 0; --left) {
    // Read before the assignment, whose right side is evaluated first: in one statement the text
    // would be taken for the name.
    std::string name = ReadText(message);
    view.Own[std::move(name)] = ReadText(message);
  }
  for (std::uint32_t left = message.ReadUInt32(); left > 0; --left) {
    Neighbour& one = view.Around[message.ReadUInt32()];
    one.Name = ReadText(message);
    one.Look = ReadText(message);
    one.IsThing = message.ReadBool();
    one.At.Region = message.ReadUInt16();
    for (float* value : {&one.At.X, &one.At.Y, &one.At.Z}) *value = message.ReadSingle();
  }
  return view;
}

}  // namespace

class SharedWorld::Line final : public net::Line {
 public:
  Line(std::shared_ptr<Pipe> realm, std::uint32_t number)
      : realm_(std::move(realm)), number_(number) {}
  Line(const Line&) = delete;
  Line& operator=(const Line&) = delete;
  // Tells the realm as soon as nobody holds the line; its share in the pipe lets it do so even
  // after the SharedWorld is gone.
  ~Line() override {
    net::Packet message(HangsUp);
    message.WriteUInt32(number_);
    realm_->Send(message);
  }

  void Send(net::Packet packet) override {
    sent_.push_back(packet.Opcode());
    realm_->Send(Wrap(Speaks, number_, packet));
  }
  std::optional<net::Packet> TryTakeReceived() override {
    if (Coming.empty()) return std::nullopt;
    std::optional<net::Packet> first(std::move(Coming.front()));
    Coming.pop_front();
    return first;
  }
  std::size_t PendingCount() const override { return Coming.size(); }
  std::optional<std::string> CloseReason() const override { return Closed; }
  std::vector<std::uint16_t> TakeSentOpcodes() override { return std::exchange(sent_, {}); }

  // Step fills this and `Closed`; what had come before the end can still be taken after it.
  std::deque<net::Packet> Coming;
  std::optional<std::string> Closed;

 private:
  const std::shared_ptr<Pipe> realm_;
  const std::uint32_t number_;
  std::vector<std::uint16_t> sent_;
};

SharedWorld::SharedWorld(Pipe realm, std::filesystem::path game)
    : World(std::move(game)), realm_(std::make_shared<Pipe>(std::move(realm))) {}

std::shared_ptr<net::Line> SharedWorld::Dial(net::ServerKind server) {
  net::Packet message(Dials);
  // The player counts his lines himself and needs no answer; each Guest has a map of its own, so
  // two players may use the same number.
  message.WriteUInt32(++lastLine_);
  message.WriteUInt8(static_cast<std::uint8_t>(server));
  realm_->Send(message);
  const auto line = std::make_shared<Line>(realm_, lastLine_);
  lines_[lastLine_] = line;
  return line;
}

void SharedWorld::Strike(Disaster what, double seconds) {
  net::Packet message(Strikes);
  message.WriteUInt8(static_cast<std::uint8_t>(what));
  message.WriteDouble(seconds);
  realm_->Send(message);
}

RealmView SharedWorld::Look(const std::string& name) {
  net::Packet message(Looks);
  WriteText(message, name);
  realm_->Send(message);
  // The next message has to be the answer, as the realm sends Hears and Ended only once this
  // player waits.
  return ReadView(Take());
}

std::map<std::string, int> SharedWorld::Lived(const std::string& name) {
  net::Packet message(Asks);
  WriteText(message, name);
  realm_->Send(message);
  net::Packet answer = Take();
  std::map<std::string, int> lived;
  // No count goes ahead; the end of the message is the end of the list.
  while (answer.RemainingRead() > 0) {
    std::string what = ReadText(answer);
    lived[std::move(what)] = answer.ReadInt32();
  }
  return lived;
}

net::Packet SharedWorld::Take() const {
  // Nothing to take, or Ends, which Serve sends to all once it stops: either way there is no realm
  // to go on with.
  auto message = realm_->Take();
  if (!message || message->Opcode() == Message::Ends) throw Over();
  return std::move(*message);
}

void SharedWorld::Step() {
  net::Packet until(Waits);
  until.WriteDouble(Seconds());
  realm_->Send(until);
  while (true) {
    net::Packet message = Take();
    if (message.Opcode() == Passed) {
      harmedUntil_ = message.ReadDouble();
      return;
    }
    const auto line = lines_[message.ReadUInt32()].lock();
    // He has let go of the line while this was under way.
    if (!line) continue;
    if (message.Opcode() == Ended) {
      line->Closed = ReadText(message);
    } else {
      line->Coming.push_back(Unwrap(message));
      line->Coming.back().Lock();
    }
  }
}

namespace {

// A player as the realm has him.
class Guest {
 public:
  explicit Guest(Pipe door) : door_(std::move(door)) {}

  double Until() const { return until_; }

  // Does what he wants until he waits; false: he has ended.
  bool Listen(RealmWorld& world) {
    while (auto message = door_.Take()) {
      if (message->Opcode() == Waits) {
        until_ = message->ReadDouble();
        return true;
      }
      Do(world, *message);
    }
    return false;
  }

  // It is as late as he has waited for.
  void GoOn(const RealmWorld& world) {
    for (auto& [number, line] : lines_) {
      while (const auto packet = line->TryTakeReceived()) door_.Send(Wrap(Hears, number, *packet));
      const auto why = line->CloseReason();
      if (!why) continue;
      net::Packet ended(Ended);
      ended.WriteUInt32(number);
      WriteText(ended, *why);
      door_.Send(ended);
    }
    // After the loop, since erasing within it would invalidate its iterator; once gone, a line is
    // not told as ended again.
    std::erase_if(lines_, [](const auto& one) { return one.second->CloseReason().has_value(); });
    net::Packet passed(Passed);
    passed.WriteDouble(world.HarmedUntil());
    door_.Send(passed);
  }

  void End() { door_.Send(net::Packet(Ends)); }

 private:
  void Do(RealmWorld& world, net::Packet& message) {
    switch (message.Opcode()) {
      case Dials: {
        const std::uint32_t number = message.ReadUInt32();
        lines_[number] = world.Dial(static_cast<net::ServerKind>(message.ReadUInt8()));
        return;
      }
      case Speaks:
        // He may still speak through a line that has ended and that GoOn has erased; this is
        // dropped.
        if (const auto line = lines_.find(message.ReadUInt32()); line != lines_.end())
          line->second->Send(Unwrap(message));
        return;
      case HangsUp:
        lines_.erase(message.ReadUInt32());
        return;
      case Strikes: {
        // In a statement of its own, since the order in which arguments are evaluated isn't fixed.
        const auto what = static_cast<Disaster>(message.ReadUInt8());
        return world.Strike(what, message.ReadDouble());
      }
      case Looks:
        return door_.Send(Write(world.Look(ReadText(message))));
      default: {  // Asks
        net::Packet answer(Answer);
        for (const auto& [what, count] : world.Lived(ReadText(message))) {
          WriteText(answer, what);
          answer.WriteInt32(count);
        }
        door_.Send(answer);
      }
    }
  }

  Pipe door_;
  double until_ = 0;
  std::map<std::uint32_t, std::shared_ptr<net::Line>> lines_;
};

}  // namespace

std::optional<std::string> Serve(RealmWorld& world, std::vector<Pipe> players) {
  std::vector<Guest> guests;
  for (Pipe& player : players) guests.emplace_back(std::move(player));
  std::optional<std::string> finding;
  // Everybody plays up to his first wait, in order of number; if one ends before it, those after
  // him are not heard.
  bool goesOn = std::ranges::all_of(guests, [&](Guest& one) { return one.Listen(world); });
  while (goesOn) {
    // At a tie the first in the list, so the order is the same each time: of 3.0, 2.5 and 2.5 the
    // second player goes on, and from 2.0 seconds the realm passes 0.5.
    Guest& next = *std::ranges::min_element(guests, {}, &Guest::Until);
    try {
      world.Pass(next.Until() - world.Seconds());
    } catch (const Finding& found) {
      finding = found.what();
      break;
    }
    next.GoOn(world);
    goesOn = next.Listen(world);
  }
  // This also reaches those who wait for their turn: their Take throws Over when it gets it.
  for (Guest& one : guests) one.End();
  return finding;
}

}  // namespace dice
