/*
 * Gives the fuzzer a table of file formats, each with a name, a function that reads arbitrary
 * bytes and, for some, well-formed samples to start from. Several functions don't stop at parsing:
 * they hand the result to the engine or the world as the game would, so values that parse but make
 * no sense are tried there too. Exceptions pass out of the functions to their caller, save for
 * those from single entries of an archive.
 */
#include <memory>

#include "engine/bodies/clip_player.h"
#include "engine/graphics/game_picture.h"
#include "engine/graphics/picture.h"
#include "engine/sound/sound_clip.h"
#include "engine/sound/sound_stream.h"
#include "engine/space/triangle_tree.h"
#include "fuzz/rows.h"
#include "gamedata/archives/archive_file.h"
#include "gamedata/formats/animation_file.h"
#include "gamedata/formats/client_cursors.h"
#include "gamedata/formats/dungeon_file.h"
#include "gamedata/formats/effect_file_reader.h"
#include "gamedata/formats/map_lists.h"
#include "gamedata/formats/material_file.h"
#include "gamedata/formats/mesh_file.h"
#include "gamedata/formats/model_file.h"
#include "gamedata/formats/region_file.h"
#include "gamedata/formats/skeleton_file.h"
#include "gamedata/formats/walking_file.h"
#include "render/scene/quest_scene_script.h"
#include "sample/files/archive_writer.h"
#include "sample/files/models/format_writer.h"
#include "support/client_program.h"
#include "support/temporary_folder.h"
#include "world/terrain/terrain_collider.h"
#include "world/terrain/walking_cells.h"

namespace fuzz {
namespace {

using engine::Bytes;
using engine::ByteView;
using engine::Vec3;

template <class File>
void Read(ByteView bytes) {
  gamedata::ReadFormat<File>(bytes);
}
// A default file written out in its own format: the smallest start that has the right header, so
// that changed bytes get past the first checks.
template <class File>
std::vector<Bytes> Empty() {
  return {sample::WriteFormat(File{})};
}

void ReadAnimation(ByteView bytes) {
  const auto file = gamedata::ReadFormat<gamedata::AnimationFile>(bytes);
  auto clip = std::make_shared<engine::AnimationClip>(file.Name, file.Seconds, file.Loops);
  // Half the length comes from the file as well, so an odd length gives the event an odd time.
  clip->AddEvent(file.Seconds / 2, "step");
  for (const auto& track : file.Tracks) {
    std::vector<engine::AnimationClip::Key> keys;
    for (const auto& key : track.Keys) keys.push_back({key.Time, {key.Rotation, key.Position}});
    // The skeleton below has one node, so every track goes to node 0, and the poses need room for
    // just one.
    clip->SetTrack(0, keys);
  }
  engine::Skeleton skeleton;
  skeleton.Add("root", -1, {});
  engine::ClipPlayer player;
  // At this speed a step of 0.1 is 10 seconds of the clip, so three frames run past the end of
  // short clips and into their looping.
  player.Play(clip).Speed = 100;
  engine::NodePose pose, scratch;
  for (int frame = 0; frame < 3; ++frame) {
    player.Advance(0.1, [](const auto&, const auto&) {});
    player.Sample(skeleton, {&pose, 1}, {&scratch, 1});
  }
}

void ReadMesh(ByteView bytes) {
  const auto file = gamedata::ReadFormat<gamedata::MeshFile>(bytes);
  const std::vector<std::uint32_t> indices(file.Indices.begin(), file.Indices.end());
  const engine::TriangleTree tree(file.Positions, indices);
  // Building the tree is only half of it: a ray straight down and a touch round the origin also
  // walk through it.
  tree.All({{0, 100, 0}, {0, -1, 0}}, 1000);
  tree.Touches({0, 0, 0}, 10, engine::Mat4(1));
}

void ReadRegion(ByteView bytes) {
  auto file =
      std::make_shared<gamedata::RegionFile>(gamedata::ReadFormat<gamedata::RegionFile>(bytes));
  gamedata::WalkingFile floor;
  // The floor is fixed and sound, so whatever goes wrong below comes from the scales and positions
  // in the file.
  floor.Triangles = {{{{0, 0, 0}, {100, 0, 0}, {0, 0, 100}}}};
  world::WalkingCells cells;
  for (const auto& model : file->Objects) {
    engine::Mat4 place(model.Scale);
    place[3] = engine::Vec4(model.Position, 1);
    cells.Add(floor, place, model.ObjectId, 1);
  }
  // The file is moved away here, so the loop over its objects has to come first.
  const world::TerrainCollider ground({{0, 0}, {0, 0, 0}, std::move(file)});
  ground.Nearest({{300, 5000, 300}, {0.1f, -1, 0.2f}}, 10'000);
  ground.Touches({500, 0, 500}, 50);
}

void ReadWalking(ByteView bytes) {
  const auto file = gamedata::ReadFormat<gamedata::WalkingFile>(bytes);
  world::WalkingCells cells;
  // The same triangles at two sizes, so that they cover few cells and then many.
  for (const float scale : {1.0f, 100.0f}) cells.Add(file, engine::Mat4(scale), 1, 1);
  cells.FirstWall({0, 0}, {50, 50}, [](const auto&) { return true; });
}

void ReadEffect(ByteView bytes) {
  const auto file = gamedata::EffectFileReader::Read(bytes);
  file.LengthTicks(file.RootLife);
}

void ReadArchive(ByteView bytes) {
  // Made on the first call and kept for all later ones, each of which writes over the same file.
  // Two calls at the same time would therefore disturb each other.
  static const tests::TemporaryFolder folder;
  const auto path = folder / "archive.pk2";
  engine::WriteFile(path, bytes);
  const gamedata::ArchiveFile archive(path, {});
  for (const auto& entry : archive.AllEntries())
    if (!entry.IsFolder && entry.Size < 100'000) try {
        archive.ReadEntry(entry);
      } catch (const std::runtime_error&) {
        // Its place is damaged; the others may be whole.
      }
  // Looked up by name and with a backslash, while SmallArchive packs it with a slash; in a damaged
  // archive it may not be found.
  archive.TryReadFile("icon\\sword.ddj");
}
std::vector<Bytes> SmallArchive() {
  sample::ArchiveWriter archive;
  archive.Add("icon/sword.ddj", "a picture");
  archive.Add("text/itemdata.txt", "1\t2\t3");
  return {archive.Pack()};
}

void ReadSound(ByteView bytes) {
  const auto stream =
      engine::SoundClip::Open(engine::SoundClip::FromFile("sound", {bytes.begin(), bytes.end()}));
  // Room for 1024 frames of two channels, which is the count asked of each Read.
  float stereo[2 * 1024];
  for (int part = 0; part < 4; ++part) stream->Read(stereo, 1024, part % 2 == 0);
}

void ReadScene(ByteView bytes) {
  render::QuestSceneScript script(render::ParseQuestScript(engine::AsText(bytes)).Commands, 1);
  // At most 20 steps of half a second: a script may never end by itself, and the run has to.
  for (int frame = 0; frame < 20 && !script.Ended(); ++frame) script.Advance(0.5);
}
// Well-formed lines for many commands, so that changes start from words the parser knows.
std::vector<Bytes> SceneLines() {
  const auto lines = engine::AsBytes(
      "length 20\nalso a\nbars 90 700\ncamera 25000 1 2 3 4 5 6 7\nmove 900 1 2 3 4 5 6 7\nshake "
      "60 5\nlabel a\nwait 900\npicture p r 1 2 3 4 5 x.ddj\nnopicture p 9\ncaption c c 1 2 3 4 5 "
      "F2B950 KEY\nnocaption c\nat 19200\nfree\ndistance 45\nmode 3\nhide 1\nend\n");
  return {Bytes(lines.begin(), lines.end())};
}

constexpr Row Rows[] = {
    {"animation", ReadAnimation, Empty<gamedata::AnimationFile>},
    {"archive", ReadArchive, SmallArchive},
    {"client-cursors", [](ByteView bytes) { gamedata::ParseClientCursors(bytes); },
     [] { return std::vector<Bytes>{tests::ClientProgram().Bytes}; }},
    {"compound", Read<gamedata::CompoundFile>, Empty<gamedata::CompoundFile>},
    {"dungeon", Read<gamedata::DungeonFile>, Empty<gamedata::DungeonFile>},
    {"effect", ReadEffect},
    {"map-info", [](ByteView bytes) { gamedata::ReadMapInfo(bytes); }},
    {"material", Read<gamedata::MaterialFile>, Empty<gamedata::MaterialFile>},
    {"mesh", ReadMesh, Empty<gamedata::MeshFile>},
    {"model", Read<gamedata::ModelFile>, Empty<gamedata::ModelFile>},
    {"picture", [](ByteView bytes) { engine::DecodePicture(bytes, 1 << 20); }},
    {"game-picture",
     [](ByteView bytes) {
       // Turning over is tried only where the blocks allow it; the picture is decoded in either
       // case.
       const auto blocks = engine::ReadGamePictureBlocks(bytes);
       if (blocks.CanBeTurnedOver()) blocks.TurnedOver(0);
       engine::DecodeGamePicture(bytes);
     }},
    {"region", ReadRegion},
    {"scene", ReadScene, SceneLines},
    {"skeleton", Read<gamedata::SkeletonFile>, Empty<gamedata::SkeletonFile>},
    {"sound", ReadSound},
    {"walking", ReadWalking, Empty<gamedata::WalkingFile>},
};

}  // namespace

// The span points into a static table, so it stays valid for as long as the program runs.
std::span<const Row> FileRows() {
  return Rows;
}

}  // namespace fuzz
