#pragma once

#include <deque>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <utility>
#include <vector>

#include "dice/client.h"
#include "dice/world.h"
#include "engine/core/event.h"
#include "engine/gui/gui_system.h"
#include "net/session/game_session.h"
#include "net/session/message_events.h"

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
  // Some times a minute, with all that shows then.
  void EachPicture(std::function<void(Picture)> look) { pictures_.push_back(std::move(look)); }

  // Seconds in the world without bad luck and what it leaves behind; 0 while that lasts.
  double Quiet() const;
  bool IsQuiet() const { return Quiet() > 5; }
  double Now() const { return world_.Seconds(); }
  // Seconds since he did anything himself: what is asked long after that is the client's idea.
  double HandsIdle() const { return Now() - handAt_; }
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
  bool IsDisturbed() const;  // somebody asks him something, and that stands before all else

  void Fail(std::string what);  // a finding, from within a listener too

  void MoveHand() { handAt_ = Now(); }
  void Harm(double until) { harmUntil_ = std::max(harmUntil_, until); }

 private:
  struct Promise {
    std::string What;
    std::function<bool()> Came;
    double Until;
  };
  static std::string Broken(const std::string& what) { return "It hasn't come true: " + what; }
  bool IsAwake() const;  // in the world, on his feet or not
  void HearAsk(const net::Packet& packet);

  World& world_;
  net::MessageEvents asks_;
  std::vector<engine::Subscription> heard_;
  std::vector<std::function<void()>> frames_;
  std::vector<std::function<void(Picture)>> pictures_;
  std::vector<Promise> promises_;
  std::vector<std::string> failures_;
  double harmUntil_ = 0, handAt_ = 0;
  bool fallen_ = false;
};

}  // namespace dice
