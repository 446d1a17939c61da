/*
 * Gives a stand to each character whose spawn record has a stall title. The model path is chosen
 * when the attachment is made; the attachment then asks the model store on each Follow, builds its
 * body once the file is ready, and from there on copies position, rotation and opacity from the
 * keeper.
 */
#include "world/entities/stall_stands.h"

#include <string>
#include <utility>

#include "gamedata/tables/object_row.h"
#include "world/body/body_model.h"
#include "world/entities/worn_look.h"

namespace world {

namespace {

constexpr std::string_view ChineseStand = "res/item/china/item/cj_store.bsr",
                           EuropeanStand = "res/item/europe/item/euro_streetstall01.bsr";

// A decoration that the game data don't know falls through to the country's stand, and a keeper
// whose own row is unknown gets the Chinese one.
std::string StandOf(const net::SpawnRecord& keeper, const ModelStore& models) {
  if (keeper.StallDecoration != 0)
    if (const gamedata::ObjectRow* chosen = FindObject(models, keeper.StallDecoration))
      return "res/" + std::string(chosen->Model);
  const gamedata::ObjectRow* row = FindObject(models, keeper.RefId);
  const bool european = row && row->Country == gamedata::ObjectRow::Origin::European;
  return std::string(european ? EuropeanStand : ChineseStand);
}

// Stands where its keeper sits. It comes as soon as its model has been read.
class Stand final : public Attachment {
 public:
  Stand(ModelStore& models, std::string path) : models_(models), path_(std::move(path)) {}

  void Follow(Figure& of) override {
    // Build empties the path, so loading is tried once: a model that fails leaves no body, and
    // later calls end at the next line.
    if (!path_.empty() && models_.IsReady(path_)) Build(of);
    if (!body_) return;
    const engine::Object& keeper = of.Body->Root();
    engine::Object& root = body_->Root();
    if (root.LocalPosition() != of.Position) root.SetPosition(of.Position);
    if (root.LocalRotation() != keeper.Rotation()) root.SetRotation(keeper.Rotation());
    const float shown = of.Body->Alpha();
    // The last value starts at 1, so nothing is set until the keeper's opacity first differs from
    // that.
    if (shown != shown_) body_->SetSight(BodyModel::Sight::Presence, shown_ = shown);
  }

 private:
  void Build(const Figure& of) {
    std::string error;
    body_ = BodyModel::LoadBody(models_, std::exchange(path_, {}), error, of.UniqueId());
    if (body_) body_->SelectClip(0);
  }

  ModelStore& models_;
  std::string path_;  // empty: it is there, or can't be read
  std::unique_ptr<BodyModel> body_;
  float shown_ = 1;
};

}  // namespace

Attachments::Kind StallStands(ModelStore& models) {
  return {.Wanted =
              [](const Figure& of, Attachments::Numbers& carries) {
                const net::SpawnRecord& keeper = of.Spawn;
                // The number is pushed even when it is 0, so a keeper without a decoration still
                // carries a stand.
                if (keeper.Kind == net::EntityKind::Character && !keeper.StallTitle.empty())
                  carries.push_back(keeper.StallDecoration);
              },
          .PutOn = [&models](Figure& on, std::uint64_t) -> std::unique_ptr<Attachment> {
            return std::make_unique<Stand>(models, StandOf(on.Spawn, models));
          }};
}

}  // namespace world
