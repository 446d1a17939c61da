#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/core/handle.h"
#include "engine/log/few_failures.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

// Something that shows on somebody, or beside him. It is gone at once when this object goes.
class Attachment {
 public:
  virtual ~Attachment() = default;

  // When all bodies stand: once a frame, less often for whoever is far away.
  virtual void Follow(Figure& /*of*/) {}
  // What it stands for is over, and he is still there: it may fade, or show its end.
  virtual void End(Figure& /*of*/) {}
  // He leaves, and his body fades: what hangs on that may go with it.
  virtual void Leave() {}
};

// Keeps what shows on people in line with what is so, for as long as it is: quests, capes, stalls,
// and whatever else has a kind here. Nobody puts one on or takes one off: a kind only says what
// somebody is to carry now, and each new body gets the same again. Main thread only.
class Attachments final : public EntityService {
 public:
  using Numbers = std::vector<std::uint64_t>;

  // One kind, whose things are told apart by numbers of its own: a colour, a skill that runs.
  struct Kind {
    // Adds what somebody is to carry now. Asked as often about everybody who has a body.
    std::function<void(const Figure& of, Numbers& carries)> Wanted;
    // Null: there is nothing to see, and this body is asked for no more.
    std::function<std::unique_ptr<Attachment>(Figure& on, std::uint64_t what)> PutOn;
  };

  explicit Attachments(const EntityScope& scope) : scope_(scope) {}

  void Add(Kind kind) { kinds_.push_back({std::move(kind), {}}); }
  // How many of all kinds somebody shows.
  std::size_t CountOn(std::uint32_t uniqueId) const;

  void LateShow(double now, float seconds) override;
  void Leaves(EntityRecord& entity, bool shown) override;
  void Forget(std::uint32_t uniqueId) override { carried_.erase(uniqueId); }

 private:
  struct Row {
    Attachments::Kind Kind;
    engine::FewFailures Failures;
  };
  struct Carried {
    const Row* Kind;
    std::uint64_t What;
    engine::Handle<BodyModel> On;
    std::unique_ptr<Attachment> Shown;  // null: nothing to see
  };
  void Keep(Figure& figure);
  void Keep(Row& kind, Figure& figure, std::vector<Carried>& carried);

  const EntityScope& scope_;
  std::deque<Row> kinds_;
  std::unordered_map<std::uint32_t, std::vector<Carried>> carried_;
  Numbers wanted_;
  std::vector<Carried> none_;
};

}  // namespace world
