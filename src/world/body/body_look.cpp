// What a `BodyModel` wears, and how it shows.

#include <algorithm>
#include <fmt/format.h>
#include <utility>

#include "engine/core/clock.h"
#include "engine/core/engine.h"
#include "engine/log/app_log.h"
#include "engine/platform/maths.h"
#include "gamedata/tables/look_rows.h"
#include "gamedata/tables/object_row.h"
#include "world/body/body_model.h"

namespace world {

// Lives on the body's root object only while a fade runs: it destroys itself once `Fade` says that
// every part has reached its goal, or when the body is gone.
class BodyModel::Fader : public engine::Component {
 public:
  explicit Fader(BodyModel& body) : body_(body) {}
  void OnLateStep() override {
    if (!body_ || !body_->Fade(static_cast<float>(OwnEngine().Time().FrameTime()))) Destroy();
  }

 private:
  engine::Handle<BodyModel> body_;
};

// The bare body comes first, with a null `Worn`; visitors tell skin from clothes by that. An empty
// body has no bare model and starts with what it wears.
template <class Visit>
void BodyModel::VisitModels(const Visit& visit) const {
  if (bare_) visit(*bare_, nullptr);
  for (const Worn& worn : worn_)
    for (const ShownModel& model : worn.Models) visit(model, &worn);
}

// Reaches the renderers of single parts and those of the two joined skins, so that a tint or an
// alpha misses neither.
template <class Visit>
void BodyModel::VisitRenderers(const Visit& visit) const {
  VisitModels([&](const ShownModel& model, const Worn*) {
    for (const ShownModel::Drawn& part : model.Parts())
      if (part.Renderer) visit(*part.Renderer);
  });
  for (const JoinedSkin* joined : {&skin_, &clothes_})
    for (const auto& renderer : joined->Renderers()) visit(*renderer);
}

bool BodyModel::IsWoman() const {
  return model_ && model_->File().AnimationGroup == "woman";
}

// Adds without removing, so callers clear the slot first where it should hold one thing, and call
// `RefreshParts` afterwards.
void BodyModel::PutOn(int slot, std::string code, int plus,
                      const std::vector<std::shared_ptr<const Model>>& models) {
  Worn& worn = worn_.emplace_back(Worn{std::move(code), slot, plus, {}});
  for (const auto& model : models) {
    const std::string& bone = model->File().WornOn;
    engine::Object* hand = bone.empty() ? nullptr : FindBone(bone);
    // A model with a bone hangs on that bone's object and gets no poser; one without a bone, or
    // whose bone isn't found, sits at the root and is given the body's poser.
    worn.Models.emplace_back(model, hand ? *hand : *root_, hand ? nullptr : poser_.Get());
    // Drawn once more over itself.
    if (const auto glow = models_.OptionGlow(plus))
      for (const ShownModel::Drawn& part : worn.Models.back().Parts())
        part.Renderer->SetMaterial(glow, 1);
  }
  models_.Worn.Raise(this, worn.Code, plus, worn.Models);
}

bool BodyModel::Remove(int slot) {
  // Takes off everything in the slot, not just the first entry; `VisualSlot` and `CompoundSlot`
  // can hold several.
  return std::erase_if(worn_, [&](const Worn& worn) { return worn.Slot == slot; }) > 0;
}

void BodyModel::TakeOff(int slot) {
  Remove(slot);
  if (slot == WeaponSlot) SetStance(0, true);
  RefreshParts();
}

bool BodyModel::WearItem(const gamedata::ObjectRow& item, int slot, int plus) {
  // Read before the old item goes, so an item without models leaves the slot as it was.
  const auto models = ModelsOf(models_, item, slot, IsWoman());
  if (models.empty()) return false;
  // The files are chosen by the slot passed in, but the item is kept under this one, which for a
  // costume differs.
  const int place = DressSlotOf(item, slot);
  Remove(place);
  PutOn(place, std::string(item.CodeName), plus, models);
  if (place == WeaponSlot && item.AsItem()) SetStance(item.AsItem()->WeaponKind, true);
  RefreshParts();
  return true;
}

// Works in three steps: sort the wanted items into kept and new ones and read the models of the
// new, take off what is gone, put on what is new. All that can refuse lies in the first step,
// which changes nothing on the body.
bool BodyModel::ApplyLookInPlace(std::span<const WornItem> items, LookChange& change) {
  struct New {
    const WornItem* Item;
    int Slot;
    std::vector<std::shared_ptr<const Model>> Models;
  };
  const engine::Stopwatch reading;
  std::vector<New> added;
  std::vector<const Worn*> kept;
  int stance = 0;
  for (const WornItem& item : items) {
    const int slot = DressSlotOf(*item.Item, item.Slot);
    if (slot == WeaponSlot && item.Item->AsItem()) stance = item.Item->AsItem()->WeaponKind;
    // Slot, code and plus must all agree; the same item with another plus is put on anew, since
    // its glow depends on it.
    const auto same = std::ranges::find_if(worn_, [&](const Worn& worn) {
      return worn.Slot == slot && worn.Code == item.Item->CodeName && worn.Plus == item.Plus;
    });
    if (same != worn_.end()) {
      // Points into `worn_`, so it holds only until the first `Remove`.
      kept.push_back(&*same);
      continue;
    }
    New one{&item, slot, ModelsOf(models_, *item.Item, item.Slot, IsWoman())};
    for (const auto& model : one.Models)
      if (model->File().Use == gamedata::ModelFile::Purpose::Body) {
        engine::LogGame(
            fmt::format("rewear in place: {} is a body of its own", item.Item->CodeName));
        return false;
      }
    added.push_back(std::move(one));
  }
  change.SecondsOn = reading.Seconds();

  const engine::Stopwatch taking;
  // The slots are gathered first, because removing moves the entries that `kept` points to. Models
  // of visual rows and parts of a compound, from 200 up, stay.
  std::vector<int> gone;
  for (const Worn& worn : worn_)
    if (worn.Slot < VisualSlot && std::ranges::find(kept, &worn) == kept.end())
      gone.push_back(worn.Slot);
  for (const int slot : gone) Remove(slot);
  change.RowsOff = static_cast<int>(gone.size());
  change.SecondsOff = taking.Seconds();

  const engine::Stopwatch putting;
  for (const New& one : added) {
    if (one.Models.empty()) continue;
    PutOn(one.Slot, std::string(one.Item->Item->CodeName), one.Item->Plus, one.Models);
    ++change.RowsOn;
    // `PutOn` has just added its entry at the end, so `back()` is that one.
    for (const ShownModel& model : worn_.back().Models)
      change.Parts += static_cast<int>(model.Parts().size());
  }
  // `stance` is still 0 if no weapon was among the items, so laying one down counts as a change
  // too.
  change.StanceSwapped = stance != stance_;
  if (change.StanceSwapped) SetStance(stance, true);
  RefreshParts();
  // Added to the time for reading, which was stored above, so that `SecondsOn` covers both.
  change.SecondsOn += putting.Seconds();
  return true;
}

void BodyModel::ApplyVisualRow(const gamedata::VisualChangeRow& row, bool replace) {
  const BodySettings& settings = models_.Settings();
  // The others are forgotten even when the new row is then dropped.
  if (replace) visualRows_.clear();
  const bool dropped = settings.NoFullSet && !row.FullSet.empty();
  if (settings.LogEquipment)
    engine::LogGame(fmt::format("VISUALROW {} {}", row.Code, dropped ? "dropped" : "kept"));
  if (!dropped)
    visualRows_.push_back({.Code = std::string(row.Code),
                           .Model = std::string(row.Model),
                           .FullSet = std::string(row.FullSet),
                           .Priority = row.Priority,
                           .HiddenSlots = row.HiddenSlots});
  ChooseVisualRows();
}

void BodyModel::ClearVisualRows() {
  if (visualRows_.empty()) return;
  visualRows_.clear();
  ChooseVisualRows();
}

// Goes from the highest priority down, and a row is drawn only if none of its slots is taken. Say
// priority 5 hides slots 0 and 1, priority 3 hides 1 and 2, priority 1 hides 2: the first and the
// last are drawn, as a row that lost takes no slots. Among equals the one applied earlier wins,
// since the sort is stable.
void BodyModel::ChooseVisualRows() {
  std::ranges::stable_sort(visualRows_, std::greater(), &VisualRow::Priority);
  unsigned taken = 0;
  for (VisualRow& row : visualRows_) {
    row.Drawn = (row.HiddenSlots & taken) == 0;
    if (row.Drawn) taken |= row.HiddenSlots;
    if (models_.Settings().LogVisualRows)
      engine::LogGame(fmt::format(
          "{}: {}", row.Code,
          row.Drawn ? "drawn" : "not drawn (its charactervisualchange row lost a clash)"));
  }
  const auto drawn = [](const VisualRow& row) { return row.Drawn && !row.Model.empty(); };
  // Only models whose row is no longer drawn go, and the loop below skips those already worn, so
  // what stays isn't built again.
  std::erase_if(worn_, [&](const Worn& worn) {
    return worn.Slot == VisualSlot && std::ranges::none_of(visualRows_, [&](const VisualRow& row) {
             return drawn(row) && row.Code == worn.Code;
           });
  });
  for (const VisualRow& row : visualRows_) {
    if (!drawn(row) || std::ranges::any_of(worn_, [&](const Worn& worn) {
          return worn.Slot == VisualSlot && worn.Code == row.Code;
        }))
      continue;
    std::string error;
    if (const auto model = models_.Get(FittedPath(models_, "res/" + row.Model, IsWoman()), error))
      PutOn(VisualSlot, row.Code, 0, {model});
    else
      engine::LogGame(fmt::format("{}: {}", row.Code, error));
  }
  RefreshParts();
}

// True for a worn item when a visual row's model with the very same code is worn as well; the item
// then stays in `worn_` but isn't drawn.
bool BodyModel::IsReplaced(const Worn& worn) const {
  return worn.Slot < VisualSlot && std::ranges::any_of(worn_, [&](const Worn& other) {
           return other.Slot == VisualSlot && other.Code == worn.Code;
         });
}

std::string BodyModel::LookGroup() const {
  // The rows are sorted by priority, so the first match is the highest one.
  for (const VisualRow& row : visualRows_)
    if (row.Drawn && !row.FullSet.empty()) return row.FullSet;
  return "";
}

void BodyModel::SetLook(std::uint8_t look) {
  look_ = look;
  RefreshParts();
}

void BodyModel::EmptyHands(int hands) {
  if (std::exchange(emptyHands_, hands) != hands) RefreshParts();
}

// Goes by the bone that the model hangs on, not by its slot, so a shield counts as well. With
// `emptyHands_` at 3 both hands are empty.
bool BodyModel::IsPutAway(const ShownModel& held) const {
  const std::string& bone = held.Shape().File().WornOn;
  return ((emptyHands_ & 1) != 0 && bone.find(" R Hand") != std::string::npos) ||
         ((emptyHands_ & 2) != 0 && bone.find(" L Hand") != std::string::npos);
}

// Some change in every frame.
void BodyModel::SetTint(engine::Color tint) {
  if (tint_ == tint) return;
  tint_ = tint;
  VisitRenderers([&](engine::Renderer& part) { part.Values.Set("_ExTint", tint_); });
}

void BodyModel::SetSight(Sight cause, float part) {
  SightPart& one = sight_[static_cast<std::size_t>(cause)];
  if (one.Now == part && one.Goal == part) return;
  // Sets the goal too, which ends a fade of this cause that still runs; otherwise the next frame
  // would move it away again.
  one = {part, part};
  RefreshSight();
}

void BodyModel::FadeSight(Sight cause, float part) {
  sight_[static_cast<std::size_t>(cause)].Goal = part;
  // One fader serves all causes, so a second fade meanwhile only changes its goal.
  if (!fader_ && root_) fader_ = root_->Add<Fader>(*this);
}

bool BodyModel::Fade(float seconds) {
  bool fades = false;
  for (SightPart& part : sight_) {
    // Goes by time, not by frames: from 1 to 0 at 1.8 a second takes about 0.56 seconds.
    part.Now = engine::MoveToward(part.Now, part.Goal, FadeSpeed * seconds);
    fades = fades || part.Now != part.Goal;
  }
  RefreshSight();
  return fades;
}

void BodyModel::RefreshSight() {
  float alpha = 1;
  // The causes multiply: two at 0.5 leave 0.25, and a single 0 hides the body whatever the others
  // say.
  for (const SightPart& part : sight_) alpha *= part.Now;
  if (std::exchange(alpha_, alpha) != alpha) RefreshColor();
}

void BodyModel::SetCulled(bool culled) {
  // Comes before the early return, so the companion is told even when this body's own state
  // doesn't change.
  if (Companion) Companion->SetCulled(culled);
  if (culled == group_.Hidden()) return;
  group_.SetHidden(culled);
  const auto cull = [culled](engine::Body* poser) {
    if (!poser) return;
    poser->Culled = culled;
    if (!culled) poser->SampleNow();
  };
  cull(poser_.Get());
  // Worn models with nodes of their own are posed apart from the body, so they must be stopped and
  // woken too.
  VisitModels([&](const ShownModel& model, const Worn*) { cull(model.OwnNodes()); });
}

void BodyModel::SetPatience(float leastMove, float leastWait) {
  constexpr float Same = 0.1f;  // of the move
  if (!poser_ || (leastWait == leastWait_ && std::abs(leastMove - leastMove_) <= leastMove_ * Same))
    return;
  const bool closer = leastMove < leastMove_ || leastWait < leastWait_;
  leastMove_ = leastMove;
  leastWait_ = leastWait;
  // From a length in the world to one in the body's own measure: 0.1 at a scale of 2 becomes 0.05.
  poser_->LeastMove = leastMove / root_->LocalScale().y;
  poser_->LeastWait = leastWait;
  // A finer limit shows at once instead of after the old wait.
  if (closer && !poser_->PoseWaits()) poser_->SampleNow();
}

// Decides anew for every part, from scratch: the first pass gathers which slots are hidden or
// covered, the second shows or hides by that. Two passes are needed because a later item can hide
// an earlier one. Call it after any change to `worn_`, the visual rows, the look or the hands.
void BodyModel::RefreshParts() {
  // By slot: clothes that don't show, skin that doesn't.
  unsigned withoutClothes = 0, covered = 0;
  for (const VisualRow& row : visualRows_)
    if (row.Drawn) withoutClothes |= row.HiddenSlots;
  // Only what the visual rows hide, copied before the models below add their own slots to
  // `withoutClothes`.
  const unsigned undressed = withoutClothes;
  VisitModels([&](const ShownModel& model, const Worn* worn) {
    if (!worn || IsReplaced(*worn)) return;
    withoutClothes |= model.Shape().File().HiddenSlots;
    covered |= model.Shape().File().HiddenSlots;
    // Something worn on the chest, slot 1, sets bit 1 and so hides the bare "chest". If a visual
    // row hides that slot, the garment isn't drawn and doesn't count as cover by itself. Costumes,
    // from 100 up, cover only through their `HiddenSlots`.
    if (worn->Slot < FirstCostumeSlot) covered |= 1u << worn->Slot & ~undressed;
  });
  std::vector<ShownModel::Drawn> skin, clothes;
  VisitModels([&](const ShownModel& model, const Worn* worn) {
    const bool hidden =
        worn && (IsReplaced(*worn) || IsPutAway(model) ||
                 (worn->Slot < FirstCostumeSlot && (withoutClothes >> worn->Slot & 1) != 0));
    for (const ShownModel::Drawn& part : model.Parts()) {
      if (!part.Renderer) continue;
      // Parts with `Look` 0 belong to every shape; the others show only in theirs.
      bool shows = !hidden && (part.Part->Look == 0 || part.Part->Look == look_);
      // A bare part gives way to what is worn there.
      if (!worn) {
        const auto* name = std::ranges::find(SlotNames, part.Part->Name);
        // The place in `SlotNames` is the bit in `covered`. A bare part with another name is never
        // covered.
        if (name != std::end(SlotNames)) shows = shows && (covered >> (name - SlotNames) & 1) == 0;
      }
      // A part that can be joined is handed to `skin_` or `clothes_`; the rest are switched on or
      // off by themselves.
      if (shows && JoinedSkin::Takes(model, part))
        (worn ? clothes : skin).push_back(part);
      else
        part.Renderer->SetEnabled(shows);
    }
  });
  if (poser_) {
    // There are many faces to few clothes: apart, more bodies share a mesh.
    skin_.Show(skin, *poser_, models_.JoinedSkins);
    clothes_.Show(clothes, *poser_, models_.JoinedSkins);
    if (!poser_->Culled) poser_->SampleNow();  // also what shows again
  }
  // Comes after both `Show` calls, so that the renderers the joined skins now hold get the group,
  // the tint and the alpha too.
  RefreshColor();
}

void BodyModel::RefreshColor() {
  VisitRenderers([this](engine::Renderer& part) {
    part.SetGroup(&group_);
    // Kept apart from `SetEnabled`, so that fading out and in again doesn't disturb what
    // `RefreshParts` chose.
    part.Hidden = alpha_ <= 0;
    part.Values.Set("_ExTint", tint_);
    part.Values.Set("_ExAlpha", alpha_);
  });
}

}  // namespace world
