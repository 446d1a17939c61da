#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

#include "world/body/model_store.h"
#include "world/entities/body_choice.h"
#include "world/entities/entity_scope.h"
#include "world/entities/entity_service.h"

namespace world {

// Gives everybody a body once its model has been read, shows it where its record says, and lets it
// fade when it leaves.
class EntityBodies final : public EntityService {
 public:
  EntityBodies(EntityScope& scope, ModelStore& models, engine::Random& dice,
               const engine::Clocks& time)
      : scope_(scope), models_(models), choice_(dice), time_(time) {}

  engine::Handle<engine::Object> Home;  // that all bodies stand below
  // Reads the models of somebody who will come.
  void Prepare(const net::SpawnRecord& spawn);
  std::function<void(Figure&)> OnBody;  // a body was made
  // Makes it anew, from the record as it is then: now, or when somebody looks.
  void Rebuild(Figure& figure);
  void TellBody(Figure& figure);  // that was made by somebody else
  void FadeOut(std::unique_ptr<BodyModel> body, double now);
  void DropFading() { fading_.clear(); }
  std::size_t Fading() const { return fading_.size(); }
  bool IsBuilding() const { return !waiting_.empty(); }  // somebody has none yet

  void Came(EntityRecord& entity) override;
  void Show(double now, float seconds) override;
  void LateShow(double now, float seconds) override;
  void SightChanged(bool seen) override;
  void Forget(std::uint32_t uniqueId) override;

 private:
  struct Waiting {
    std::uint32_t UniqueId;
    BodyChoice::Look Look;
    std::vector<std::string> Models;  // still being read
    bool Fades;                       // into view
  };
  struct FadingBody {
    std::unique_ptr<BodyModel> Body;
    double End;
  };
  // Asks for all of them; drops those that are there. Whether all are.
  bool AreReady(std::vector<std::string>& models) const;
  void Dress(Figure& figure, bool fades = true);
  void Make(Figure& figure, const BodyChoice::Look& look, bool fades);
  void MakeNow(Figure& figure, const BodyChoice::Look& look, bool fades);
  bool HasTime() const;  // to make another one in this frame
  std::unique_ptr<BodyModel> Load(const Figure& figure, const std::string& model);
  static void Place(EntityRecord& entity);

  EntityScope& scope_;
  ModelStore& models_;
  BodyChoice choice_;
  const engine::Clocks& time_;
  std::map<std::uint64_t, Waiting> waiting_;  // for their models or their turn, by its number
  std::unordered_map<std::uint32_t, std::uint64_t> turns_;  // the same, by whose it is
  std::uint64_t lastTurn_ = 0;
  int newBodies_ = 0;    // made since the last step
  double dressing_ = 0;  // seconds that this took
  std::vector<FadingBody> fading_;
  std::vector<std::uint32_t> changed_;  // whose body is to be made anew once somebody looks
};

}  // namespace world
