#pragma once

#include <algorithm>
#include <cstdint>
#include <functional>
#include <limits>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <utility>
#include <vector>

#include "dice/client.h"
#include "dice/world.h"
#include "engine/core/event.h"
#include "engine/gui/gui_system.h"
#include "net/session/game_session.h"
#include "net/session/message_events.h"
#include "net/session/opcode_table.h"

namespace dice {

// Watches somebody play: what he asks for, what he is told, and whether what he has been promised
// comes. For the rules, and for whoever does a deed.
class Witness {
 public:
  using Picture = std::span<const engine::GuiShown>;
  Witness(World& world, dice::Client& client);

  dice::Client& Client;

  void Join();  // after each start of the client, which ends whatever was promised
  void Step();  // after each frame; throws a `Finding`
  void Look(Picture shown);

  // Both are heard until the client ends. What he asks for is heard before it goes out.
  template <class Message>
  void Hears(std::function<void(const Message&)> listener) {
    heard_.push_back(Client.Session().On<Message>(std::move(listener)));
  }
  template <class Message>
  void Asks(std::function<void(const Message&)> listener) {
    heard_.push_back(asks_.On<Message>(std::move(listener)));
  }
  void EachFrame(std::function<void()> look) { frames_.push_back(std::move(look)); }
  void Keep(engine::Subscription heard) { heard_.push_back(std::move(heard)); }  // as long
  // Some times a minute, with all that shows then.
  void EachPicture(std::function<void(Picture)> look) { pictures_.push_back(std::move(look)); }
  // Before such a message is heard by anybody: all is as it was until then.
  template <class Message>
  void Before(std::function<void()> look) {
    before_.emplace(net::OpcodeTable::Game().RowOf<Message>().Opcode, std::move(look));
  }

  // Seconds in the world without bad luck and what it leaves behind; 0 while that lasts.
  double Quiet() const;
  bool IsQuiet() const { return Quiet() > 5; }
  double HarmedUntil() const { return std::max(harmUntil_, world_.HarmedUntil()); }
  double Now() const { return world_.Seconds(); }
  // Seconds since he did anything himself: what is asked long after that is the client's idea.
  double HandsIdle() const;
  // Seconds since he has asked for this, or has been told it; without end if that never was.
  template <class Message>
  double Since() const {
    const auto last = last_.find(net::KeyOf<Message>());
    return last == last_.end() ? std::numeric_limits<double>::infinity() : Now() - last->second;
  }
  // Is another one as soon as he is told something in words: a line, a notice or a question.
  std::uint64_t Words();
  double HandsWereIdle() const { return Now() - handBefore_; }  // before this deed
  RealmView Realm();  // what the server takes him to be; dear, for whoever has a reason to doubt

  // Must come true within so many seconds; until then he does nothing else. Bad luck, a fall and
  // whatever takes him out of the world release everybody from it. Nothing is promised unless it is
  // quiet.
  void Expect(std::string what, std::function<bool()> came, double within = 3);
  // The next request of this kind is like this, and comes soon; `Maybe`: something else may come
  // between, and then there is none.
  enum class Comes : std::uint8_t { Surely, Maybe };
  template <class Message>
  void ExpectAsk(std::string what, std::function<bool(const Message&)> fits,
                 Comes comes = Comes::Surely, double within = 3) {
    struct Answer {
      bool Came = false;
      engine::Subscription Asked;
    };
    const auto answer = std::make_shared<Answer>();
    answer->Asked = asks_.On<Message>(
        [this, answer = answer.get(), what, fits = std::move(fits)](const Message& message) {
          if (!std::exchange(answer->Came, true) && !fits(message)) Fail(Broken(what));
        });
    const double until = Now() + within;
    Expect(
        std::move(what),
        [this, answer, comes, until] {
          return answer->Came || IsDisturbed() || (comes == Comes::Maybe && Now() >= until);
        },
        within);
  }
  bool Expects() const { return !promises_.empty(); }
  // One after another, and each may do something for the next one. `Off`: it can't come to that,
  // and nobody is to blame.
  enum class Turn : std::uint8_t { Waits, Comes, Off };
  void ExpectInTurn(std::string what, std::vector<std::function<Turn()>> steps, double within = 3);
  // Both answer whether he has asked for such a thing since, or has been told it.
  template <class Message>
  std::function<bool()> Asked(std::function<bool(const Message&)> fits) {
    return CameBy<Message>(asks_, std::move(fits));
  }
  template <class Message>
  std::function<bool()> Heard(std::function<bool(const Message&)> fits) {
    return CameBy<Message>(Client.Session(), std::move(fits));
  }
  bool IsDisturbed() const;  // somebody asks him something, and that stands before all else

  void Fail(std::string what);  // a finding, from within a listener too

  // He does nothing for so many seconds, and looks on: what goes on by itself has its time.
  void LookOn(double seconds) { looksOn_ = seconds; }
  double TakeRest() { return std::exchange(looksOn_, 0.0); }

  void MoveHand() { handBefore_ = std::exchange(handAt_, Now()); }
  void HandWasStill() { handAt_ = handBefore_; }  // there was nothing to do
  void Harm(double until) { harmUntil_ = std::max(harmUntil_, until); }

 private:
  struct Promise {
    std::string What;
    std::function<bool()> Came;
    double Until;
  };
  template <class Message>
  static std::function<bool()> CameBy(auto& messages, std::function<bool(const Message&)> fits) {
    struct Answer {
      bool Came = false;
      engine::Subscription Heard;
    };
    const auto answer = std::make_shared<Answer>();
    answer->Heard = messages.template On<Message>(
        [answer = answer.get(), fits = std::move(fits)](const Message& message) {
          answer->Came |= fits(message);
        });
    return [answer] { return answer->Came; };
  }
  static std::string Broken(const std::string& what) { return "It hasn't come true: " + what; }
  bool IsAwake() const;  // in the world, on his feet or not
  void HearPacket(const net::Packet& packet, bool sent);

  World& world_;
  net::MessageEvents asks_;
  std::vector<engine::Subscription> heard_;
  std::vector<std::function<void()>> frames_;
  std::vector<std::function<void(Picture)>> pictures_;
  std::multimap<std::uint16_t, std::function<void()>> before_;  // by the message
  std::vector<Promise> promises_;
  std::unordered_map<net::MessageKey, double> last_;  // when each message was on its way
  std::vector<std::string> failures_;
  double harmUntil_ = 0, absentUntil_ = 0, handAt_ = 0, handBefore_ = 0, looksOn_ = 0;
  bool fallen_ = false;
};

}  // namespace dice
