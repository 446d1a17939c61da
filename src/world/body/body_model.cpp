/*
 * Makes bodies from model files, finds nodes on them and takes them apart again. A plain path
 * gives one model, which `Build` gives bones, a bare mesh and a first clip; a ".cpd" path gives
 * several, of which one carries the rest. All models are fetched before the body is made, so a
 * failure leaves no object in the scene. Everything hangs on `root_`, which the constructor
 * creates and `Dispose` destroys.
 */
#include "world/body/body_model.h"

#include <fmt/format.h>

#include "engine/core/scene.h"
#include "engine/log/app_log.h"
#include "engine/platform/maths.h"
#include "gamedata/archives/game_archive.h"

namespace world {
namespace {

// Keeps `OutermostBody` from running forever if bodies are attached in a ring.
constexpr int MostLinks = 64;

}  // namespace

BodyModel::BodyModel(ModelStore& store, std::string_view path, std::uint32_t uniqueId)
    : models_(store), path_(path), uniqueId_(uniqueId), root_(store.Objects().Create(path_)) {}

BodyModel::~BodyModel() {
  Dispose();
}

// The shown models go before the root whose objects they were built on. The destructor calls this
// again after an early call, hence the test of `root_`.
void BodyModel::Dispose() {
  skin_.Clear();
  clothes_.Clear();
  worn_.clear();
  bare_.reset();
  if (root_) root_->Destroy();
}

std::unique_ptr<BodyModel> BodyModel::NewEmptyBody(ModelStore& store, std::string_view name) {
  return std::unique_ptr<BodyModel>(new BodyModel(store, name, 0));
}

std::unique_ptr<BodyModel> BodyModel::LoadBody(ModelStore& store, std::string_view path,
                                               std::string& error, std::uint32_t uniqueId) {
  if (path.ends_with(".cpd")) return LoadCompoundBody(store, path, error, uniqueId);
  auto model = store.Get(path, error);
  if (!model) return nullptr;
  std::unique_ptr<BodyModel> body(new BodyModel(store, path, uniqueId));
  body->Build(std::move(model));
  return body;
}

std::unique_ptr<BodyModel> BodyModel::LoadCompoundBody(ModelStore& store, std::string_view path,
                                                       std::string& error, std::uint32_t uniqueId) {
  const auto paths = store.ReadCompound(path, error);
  if (!error.empty()) return nullptr;
  if (paths.empty()) {
    error = "CPD without resources";
    return nullptr;
  }
  std::vector<std::shared_ptr<const Model>> models;
  for (const std::string& part : paths) {
    auto model = store.Get(part, error);
    // One missing part fails the whole compound; what was read so far is simply let go.
    if (!model) return nullptr;
    models.push_back(std::move(model));
  }
  // The one with bones carries the others.
  const auto base = std::ranges::find_if(
      models, [](const auto& one) { return one->Skeleton() && one->File().WornOn.empty(); });
  std::unique_ptr<BodyModel> body(new BodyModel(store, path, uniqueId));
  // The carrier leaves the list, or it would be put on a second time below. Without one the body
  // has no model and no poser, and its parts hang on the bare root.
  if (base != models.end()) {
    auto carrier = *base;
    models.erase(base);
    body->Build(std::move(carrier));
  }
  for (const auto& model : models) body->PutOn(CompoundSlot, model->Path(), 0, {model});
  engine::LogGame(fmt::format("CPD: {} compound parts worn", models.size()));
  return body;
}

// The poser must exist before the bare model, which is given it, and before any clip can play. A
// model without a skeleton gets none.
void BodyModel::Build(std::shared_ptr<const Model> model) {
  model_ = std::move(model);
  if (model_->Skeleton()) {
    poser_ = root_->Add<engine::Body>(model_->Skeleton());
    poser_->OnClipEvent = [this](const auto& clip, const auto& event) { Hear(clip, event); };
  }
  bare_ = std::make_unique<ShownModel>(model_, *root_, poser_.Get());
  // Tries the `Stand` clip by its number, then an idle one by its name, then the model's own
  // motion. There is no fade, as there is no earlier pose to come from.
  if (!PlayClipWithFade(ClipId::Stand, 0)) {
    if (const int idle = FindIdleClip(); idle >= 0) {
      PlayAt(idle, 0);
    } else if (model_->OwnMotion()) {
      poser_->Clips.Play(model_->OwnMotion());
      poser_->SampleNow();
    }
  }
  RefreshParts();
}

// Falls back to the root object when there is no poser or it has no nodes.
engine::Object& BodyModel::BodyRoot() const {
  return poser_ && !poser_->Nodes().Nodes().empty() ? poser_->ObjectOf(0) : *root_;
}

engine::Object* BodyModel::FindBone(std::string_view name) const {
  // The body's own bones come first, so a worn model with a node of the same name can't hide them;
  // after that, things are asked in the order they were put on.
  if (engine::Object* found = FindNodeObject(poser_.Get(), name)) return found;
  for (const Worn& worn : worn_)
    for (const ShownModel& model : worn.Models)
      if (engine::Object* found = model.FindOwnNode(name)) return found;
  return nullptr;
}

// Follows `AttachedTo` from rider to mount until a body is attached to nothing. Null gives null.
BodyModel* BodyModel::OutermostBody(BodyModel* body) {
  for (int i = 0; i < MostLinks && body && body->AttachedTo; ++i) body = body->AttachedTo.Get();
  return body;
}

}  // namespace world
