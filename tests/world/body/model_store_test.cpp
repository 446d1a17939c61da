/*
 * Checks when ModelStore reads models, keeps them and lets them go. Three small boxes, each with a
 * picture of its own, are written to a folder and read through an archive that counts what the
 * main thread opens. Weak pointers and the number of live textures show what has been dropped. The
 * last test uses the sample game to change the detail of pictures and the mirrors on materials
 * that are already in use.
 */
#include "world/body/model_store.h"

#include <algorithm>
#include <atomic>
#include <iterator>
#include <thread>

#include "engine/graphics/texture.h"
#include "model_tester.h"
#include "sample/files/models/model_files.h"
#include "sample/files/paint/canvas.h"
#include "sample/files/paint/picture_file.h"
#include "support/until.h"

namespace world {
namespace {

// Counts what the main thread reads.
class Watched final : public gamedata::GameArchive {
 public:
  explicit Watched(std::shared_ptr<const gamedata::GameArchive> archive)
      : archive_(std::move(archive)) {}
  std::string Name() const override { return archive_->Name(); }
  bool Exists(std::string_view path) const override { return archive_->Exists(path); }
  std::optional<gamedata::FileSlice> TryOpenFile(std::string_view path) const override {
    // Only opening a file counts; asking whether it exists doesn't.
    if (std::this_thread::get_id() == main_) ++ReadHere;
    return archive_->TryOpenFile(path);
  }
  // Mutable because files are opened through a const method, and atomic because several threads
  // may do so at once.
  mutable std::atomic<int> ReadHere = 0;

 private:
  std::shared_ptr<const gamedata::GameArchive> archive_;
  // Taken when the object is made, so a Watched has to be made on the thread whose reads it shall
  // count.
  std::thread::id main_ = std::this_thread::get_id();
};

// A box with a picture of its own.
void AddBox(sample::GameFiles& files, const std::string& name) {
  // The material and the picture are both named after the box. As no two boxes share a file,
  // dropping one model frees exactly its own picture.
  const std::string paint = "prim/mtrl/" + name;
  gamedata::MaterialFile materials;
  materials.Materials.push_back({.Name = "paint", .Texture = paint + ".ddj"});
  sample::Shape box(name);
  box.Box({"paint"}, {-1, 0, -1}, {1, 2, 1});
  std::ranges::move(sample::ModelFiles(name, {.Materials = {paint + ".bmt"}}, {box}),
                    std::back_inserter(files));
  files.push_back(sample::DataFile(paint + ".bmt", materials));
  files.push_back({paint + ".ddj", sample::PictureFile(sample::Canvas(8, 8)), sample::Place::Data});
}

class ModelStoreTest : public tests::ModelTester {
 protected:
  ModelStoreTest() {
    sample::GameFiles files;
    for (const char* name : {"red", "blue", "green"}) AddBox(files, name);
    // Written returns a snapshot that can't be changed, so a copy is made whose archive can be
    // replaced. This has to happen before Use, or the store would read past the counter.
    auto snapshot = std::make_shared<gamedata::GameSnapshot>(*Written(files, folder_));
    archive_ = std::make_shared<Watched>(snapshot->Data);
    snapshot->Data = archive_;
    Use(snapshot);
  }
  static bool HasPicture(const Model& model) {
    return model.Parts()[0].Material->TextureOf("_MainTex").Get() != nullptr;
  }
  std::shared_ptr<Watched> archive_;
};

TEST_F(ModelStoreTest, ReadsFilesAndPicturesBesideTheFrames) {
  while (!models_.IsReady("res/red.bsr")) std::this_thread::yield();
  // Asked only once the model is ready. The reading was then done by other threads, and Get has
  // nothing left to open here.
  const auto model = models_.Get("res/red.bsr", error_);
  ASSERT_NE(model, nullptr) << error_;
  EXPECT_TRUE(HasPicture(*model));
  EXPECT_EQ(archive_->ReadHere, 0);
}

TEST_F(ModelStoreTest, ForgetsWhatNobodyShowsOnceItTakesTooMuchRoom) {
  // Held until the end of the test, so red may never be dropped, however little room there is.
  const auto red = models_.Get("res/red.bsr", error_);
  const std::size_t before = engine::Texture::LiveCount();
  // Nobody but the store holds blue, so it lives only as long as the store keeps it.
  const std::weak_ptr<const Model> blue = models_.Get("res/blue.bsr", error_);
  EXPECT_FALSE(blue.expired()) << "There is room enough";

  // Any picture is larger than one byte, so the next Get has to clear away what nobody holds.
  models_.MostPictureBytes = 1;
  models_.Get("res/green.bsr", error_);
  EXPECT_TRUE(blue.expired());
  // The count before was taken with red alone. One more is green's, so blue's picture went with
  // its model.
  EXPECT_EQ(engine::Texture::LiveCount(), before + 1)
      << "Red is shown, green has just been asked for";
  // The very same object, not one that was read again.
  EXPECT_EQ(models_.Get("res/red.bsr", error_), red);
  EXPECT_TRUE(HasPicture(*red));
  // What was dropped can be had again; it is simply read anew.
  const auto again = models_.Get("res/blue.bsr", error_);
  ASSERT_NE(again, nullptr) << error_;
  EXPECT_TRUE(HasPicture(*again));
}

TEST_F(ModelStoreTest, PicturesAreAsFineAsThePlayerWantsThem) {
  UseSampleGame();
  const auto sword = models_.Get("res/item/weapon/sword.bsr", error_);
  ASSERT_NE(sword, nullptr) << error_;
  const auto& material = sword->Parts()[0].Material;
  const auto picture = textures_.DataTexture("prim/mtrl/people.ddj");
  const int whole = picture->Width();
  ASSERT_GT(whole, 512);
  // It changes where it is, while whoever shows it goes on.
  const auto becomes = [&](int detail, int width) {
    return tests::Until([&] { return picture && picture->Width() == width; },
                        [&] { textures_.SetModelDetail(detail); });
  };
  EXPECT_TRUE(becomes(1, whole / 2));
  EXPECT_TRUE(becomes(0, whole / 4));
  EXPECT_TRUE(becomes(2, whole));

  // Remembered because switching the mirrors back on has to restore the material's own value and
  // not some fixed one.
  const float mirrors = material->Float("_SPHEREMAP");
  EXPECT_GT(mirrors, 0);
  models_.ShowMirrors(false);
  EXPECT_EQ(material->Float("_SPHEREMAP"), 0);
  EXPECT_EQ(
      models_.Get("res/item/weapon/spear.bsr", error_)->Parts()[0].Material->Float("_SPHEREMAP"), 0)
      << "also those that come later";
  models_.ShowMirrors(true);
  EXPECT_EQ(material->Float("_SPHEREMAP"), mirrors);
}

}  // namespace
}  // namespace world
