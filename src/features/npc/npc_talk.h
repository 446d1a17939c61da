#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/callback.h"
#include "engine/core/event.h"
#include "engine/core/geometry.h"
#include "net/records/selection.h"
#include "world/player/surroundings.h"

namespace hud {
class HudKit;
class HudWindow;
}  // namespace hud
namespace net {
class GameSession;
}

namespace features {

// The way to an NPC or a gate that was tapped: near enough, then the question to the server. One
// that refuses from afar is asked once more from beside it. The talk that follows lasts as long as
// one of its windows is open and the player stays there, and both sides know when it ends. Owned by
// the app; main thread only.
class NpcTalk {
 public:
  static constexpr bool RunsInBackground = true;

  explicit NpcTalk(hud::HudKit& kit) : kit_(kit) {}

  // Shows what he offers. Whoever opens no window ends the talk.
  engine::Callback<void(const net::NpcSelectAnswer& answer)> Opened;
  // The straight way there is blocked: leads him around, or says that nobody can.
  engine::Callback<bool(engine::Vec3 point, std::function<void()> arrived)> GoAround;
  // A stall is reached in the same way, and asked for something else.
  engine::Callback<bool()> MayVisit;
  engine::Callback<void(std::uint32_t keeper)> AtStall;
  // They close with the talk, and it ends when all of them are closed.
  void Keep(hud::HudWindow& window) { windows_.push_back(&window); }
  engine::Event<> Ended;

  void OnSession(net::GameSession& session);
  void OnRegistry(world::EntityManager& registry);
  void OnWorld(const world::Surroundings& around) { around_ = around; }
  void Tick(double now);
  void OnLeaveWorld();
  void Check() const;  // no window outlasts its talk

  static float ReachOf(net::EntityKind kind);  // from how far one talks, in units
  void TalkTo(std::uint32_t id);
  void VisitStall(std::uint32_t keeper);
  void EndTalk();
  // A talk needs no open window for as long as somebody keeps this.
  std::shared_ptr<void> Hold() { return hold_; }
  void CallOff();  // the way to somebody, and what was asked of him; a talk goes on
  // About what he offers: it closes with the talk.
  void AskYesNo(std::string text, std::string second, std::function<void()> yes);

  // Whom one talks to; null and 0: nobody.
  const net::NpcSelectAnswer* Current() const { return partner_ ? &partner_->Answer : nullptr; }
  std::uint32_t NpcId() const { return partner_ ? partner_->Answer.UniqueId : 0; }
  std::uint32_t NpcRef() const { return partner_ ? partner_->RefId : 0; }
  bool Offers(net::TalkOption option) const;
  // The talk is over here, and the server doesn't know it yet: what it says belongs to that one.
  bool IsEnding() const;
  std::optional<float> PartnerOnScreen() const;  // pixels from its left edge; none: out of sight
  // On his way there, or waiting for the answer.
  bool IsPending() const { return way_ || (asked_ && !asked_->Missed); }

 private:
  struct Asked {
    std::uint32_t Id;
    bool Near;
    double When;
    bool Missed = false;  // the player knows that no answer has come; one may still do
  };
  struct Way {
    std::uint32_t Id;
    float Reach;
    engine::Vec3 Goal;
  };
  struct Partner {
    net::NpcSelectAnswer Answer;
    std::uint32_t RefId = 0;
    bool WasSelected = false;
  };
  void Approach(std::uint32_t id, float reach);
  void Arrive();
  void AskFromHere(std::uint32_t id, float reach);
  void Ask(std::uint32_t id, float reach);
  void Hear(const net::NpcSelectAnswer& answer);
  void HearRefused(std::uint16_t code);
  void HearEnded();
  bool GoesOn();
  bool GoesElsewhere() const;
  void Drop();    // whatever has begun
  void Forget();  // without a word to the server

  hud::HudKit& kit_;
  net::GameSession* session_ = nullptr;
  std::vector<engine::Subscription> heard_;
  world::Surroundings around_;
  engine::Subscription taken_, turned_;
  std::vector<hud::HudWindow*> windows_;
  std::optional<Way> way_;
  std::optional<Asked> asked_;
  std::optional<Partner> partner_;
  const std::shared_ptr<int> hold_ = std::make_shared<int>();
  std::vector<double> ends_;  // asked for, not answered yet
  double now_ = 0;
};

}  // namespace features
