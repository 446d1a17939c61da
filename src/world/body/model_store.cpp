#include "world/body/model_store.h"

#include <algorithm>
#include <chrono>
#include <stdexcept>

#include "gamedata/archives/archive_path.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/game_snapshot.h"
#include "gamedata/store/game_textures.h"

namespace world {
namespace {

constexpr int kReaders = 2;
constexpr std::string_view kGlowTexture = "prim/mtrl/etc/option_glow.ddj";
constexpr int kMostPlus = 12;  // from here on the glow stays as it is

}  // namespace

ModelStore::ModelStore(engine::Scene& scene, gamedata::GameTextures& textures,
                       const BodySettings& settings)
    : scene_(scene), textures_(textures), settings_(settings), workers_("Models", kReaders) {}
ModelStore::~ModelStore() = default;

void ModelStore::Use(std::shared_ptr<const gamedata::GameSnapshot> snapshot) {
  snapshot_ = std::move(snapshot);
  entries_.clear();
  glows_.clear();
}

bool ModelStore::Exists(std::string_view path) const {
  return snapshot_ && snapshot_->Data && snapshot_->Data->Exists(path);
}

ModelStore::Entry& ModelStore::Find(std::string_view path) {
  const auto [found, isNew] = entries_.try_emplace(gamedata::NormalizePath(path));
  if (isNew)
    found->second.Reading = workers_.Run(
        [data = snapshot_->Data, name = std::string(path)] { return ReadModelParts(*data, name); });
  return found->second;
}

void ModelStore::Request(std::string_view path) {
  if (snapshot_ && snapshot_->Data) Find(path);
}

bool ModelStore::IsReady(std::string_view path) {
  if (!snapshot_ || !snapshot_->Data) return false;
  const Entry& entry = Find(path);
  return !entry.Reading.valid() ||
         entry.Reading.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

std::vector<std::string> ModelStore::ReadCompound(std::string_view path, std::string& error) const {
  if (!snapshot_ || !snapshot_->Data) {
    error = "Data.pk2 not loaded";
    return {};
  }
  try {
    if (const auto bytes = snapshot_->Data->TryReadFile(path))
      return gamedata::ReadFormat<gamedata::CompoundFile>(*bytes).Models;
    error = "Missing " + std::string(path);
  } catch (const std::exception& failure) {
    error = failure.what();
  }
  return {};
}

std::shared_ptr<const Model> ModelStore::Get(std::string_view path, std::string& error) {
  if (!snapshot_ || !snapshot_->Data) {
    error = "Data.pk2 not loaded";
    return nullptr;
  }
  Entry& entry = Find(path);
  if (entry.Reading.valid()) {
    try {
      entry.Ready = std::make_shared<Model>(entry.Reading.get(), textures_, settings_);
    } catch (const std::exception& failure) {
      entry.Error = failure.what();
    }
  }
  if (!entry.Ready) error = entry.Error;
  return entry.Ready;
}

engine::Handle<engine::Material> ModelStore::OptionGlow(int plus) {
  if (plus <= 0) return {};
  plus = std::min(plus, kMostPlus);
  auto& glow = glows_[plus];
  if (!glow) {
    const auto texture = textures_.DataTexture(kGlowTexture);
    if (!texture) return {};  // drawn without one, it would hide the item
    const auto strength = static_cast<float>(plus) / kMostPlus;
    glow = engine::Material::Make("Tornvale/ItemOption", "option +" + std::to_string(plus));
    glow->Set("_OptionTex", texture);
    glow->Set("_Scroll", engine::Vec4(0.05f, 0.1f + 0.2f * strength, 0, 0));
    glow->Set("_Gain", 0.15f + 0.75f * strength);
    glow->Set("_Period", 2.4f - strength);
    glow->Set("_From", 0.5f);
    glow->Set("_To", 1.0f);
  }
  return *glow;
}

}  // namespace world
