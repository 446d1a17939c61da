#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/graphics/material.h"
#include "engine/graphics/picture_sheet.h"
#include "gamedata/formats/effect_file.h"
#include "render/effects/effect_geometry.h"
#include "render/effects/effect_random.h"

namespace engine {
class Object;
}
namespace gamedata {
struct GameSnapshot;
class GameTextures;
}  // namespace gamedata

namespace render {

class EffectPlayer;

// What all effects share: their files, meshes and materials, each made once, and the chance that
// they draw from. Owned by the app, which also hands it each new load of the game data; outlives
// every `EffectPlayer`. Main thread only.
class EffectStore {
 public:
  explicit EffectStore(gamedata::GameTextures& textures) : textures_(textures) {}
  ~EffectStore();

  // Files are read anew from now on; what plays keeps its own.
  void Use(std::shared_ptr<const gamedata::GameSnapshot> snapshot);

  // Null when the file is missing or broken; the latter is logged, once.
  std::shared_ptr<const gamedata::EffectFile> LoadEffectFile(std::string_view name);
  std::shared_ptr<const EffectMesh> LoadEffectMeshCached(std::string_view name);
  // One for all parts that are drawn alike; none while its picture is being read. `glow`: over
  // everything, whatever stands before it.
  engine::Handle<engine::Material> GetEffectMaterial(const EffectRenderPart& part, bool depthWrite,
                                                     bool glow);

  // On the sheet that most effects share, as long as its edition holds; not shared: its picture
  // isn't there (yet), or `glow` wants a material of its own.
  EffectInk InkOf(const EffectRenderPart& part, bool glow);
  EffectInk InkOf(const engine::Handle<engine::Texture>& picture, bool onlyAdds);
  int SheetEdition() { return sheet_.Edition(); }
  engine::Handle<engine::Material> SheetMaterial();

  // An effect that is over rests, and plays the same file again somewhere else. Null: none is free.
  EffectPlayer* TakeRested(const gamedata::EffectFile& file);
  bool KeepRested(const gamedata::EffectFile& file, EffectPlayer& played);  // false: enough do
  void DropRested();

  // How far its pieces go from where it plays, in its own unit of length, and how many ticks it
  // lasts when it plays once.
  struct Extent {
    float Reach = 0;
    int Ticks = 1;
  };
  Extent ExtentOf(const std::shared_ptr<const gamedata::EffectFile>& file);

  // Whoever comes into view in this frame shares what can be made up for; false: the next frame
  // has some again.
  bool TakeTicksToMakeUp(int ticks, std::int64_t frame);
  // Whether nothing may be left out of what nobody sees.
  bool WorksOutAll() const { return !SparesUnseen || FixedEffectTime >= 0 || DefaultSeed >= 0; }

  EffectRandomTable Chance;
  bool SparesUnseen = true;  // false: for films

  // For developers' tools.
  double FixedEffectTime = -1;  // from 0 on, the clock of all effects stands there
  int DefaultSeed = -1;         // from 0 on, each new effect has its own place in the chance
  bool NoDepth = false;         // as if everything glowed
  bool NoImpact = false;        // what flies arrives without an effect
  bool ElementFirst = true;     // order of drawing
  // Told of everything that is to be played; `drawable`: there is something to see.
  std::function<void(std::string_view name, engine::Object& parent, bool drawable)> OnPlay;

 private:
  struct PaintedMaterial {
    std::unique_ptr<engine::Material> Material;
    engine::Handle<engine::Texture> Picture;
  };
  struct Hash {
    using is_transparent = void;
    std::size_t operator()(std::string_view text) const {
      return std::hash<std::string_view>()(text);
    }
  };
  template <class Value>
  using ByName = std::unordered_map<std::string, Value, Hash, std::equal_to<>>;
  template <class File>
  std::shared_ptr<const File> Load(ByName<std::shared_ptr<const File>>& cache,
                                   std::string_view name, std::string_view kind,
                                   File (*read)(engine::ByteView));
  void LogUnknownNames(const gamedata::EffectFile& file);

  gamedata::GameTextures& textures_;
  engine::PictureSheet sheet_;
  std::unique_ptr<engine::Material> sheetMaterial_;
  std::shared_ptr<const gamedata::GameSnapshot> snapshot_;
  ByName<std::shared_ptr<const gamedata::EffectFile>> files_;
  ByName<std::shared_ptr<const EffectMesh>> meshes_;
  ByName<PaintedMaterial> materials_;
  std::unordered_set<std::string> loggedNames_;
  std::unordered_map<const gamedata::EffectFile*, std::vector<engine::Handle<EffectPlayer>>>
      rested_;
  std::unordered_map<const gamedata::EffectFile*, Extent> extents_;
  std::int64_t makesUpIn_ = -1;  // that frame
  int madeUp_ = 0;               // ticks in it
};

}  // namespace render
