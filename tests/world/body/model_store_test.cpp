#include "world/body/model_store.h"

#include <atomic>
#include <thread>

#include "model_tester.h"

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
    if (std::this_thread::get_id() == main_) ++ReadHere;
    return archive_->TryOpenFile(path);
  }
  mutable std::atomic<int> ReadHere = 0;

 private:
  std::shared_ptr<const gamedata::GameArchive> archive_;
  std::thread::id main_ = std::this_thread::get_id();
};

class ModelStoreTest : public tests::ModelTester {
 protected:
  ModelStoreTest() {
    UseSampleGame();
    auto files = std::make_shared<gamedata::GameSnapshot>(*models_.Data());
    archive_ = std::make_shared<Watched>(files->Data);
    files->Data = archive_;
    Use(files);
  }
  static constexpr const char* Paths[] = {"res/mob/china/mangnyang.bsr", "res/cos/horse.bsr",
                                          "res/char/man_01.bsr"};
  std::shared_ptr<Watched> archive_;
};

TEST_F(ModelStoreTest, ReadsFilesAndPicturesBesideTheFrames) {
  for (const char* path : Paths) {
    while (!models_.IsReady(path)) std::this_thread::yield();
    const auto model = models_.Get(path, error_);
    ASSERT_NE(model, nullptr) << error_;
    EXPECT_TRUE(model->Parts()[0].Material);
  }
  EXPECT_EQ(archive_->ReadHere, 0);
}

TEST_F(ModelStoreTest, ForgetsWhatNobodyShowsOnceItTakesTooMuchRoom) {
  const auto horse = models_.Get(Paths[1], error_);
  std::weak_ptr<const Model> beast = models_.Get(Paths[0], error_);
  ASSERT_FALSE(beast.expired()) << "There is room enough";
  const auto picture = beast.lock()->Parts()[0].Material->TextureOf("_MainTex");
  EXPECT_TRUE(picture);

  models_.MostPictureBytes = 1;
  models_.Get(Paths[2], error_);
  EXPECT_TRUE(beast.expired());
  EXPECT_FALSE(picture);
  EXPECT_TRUE(horse->Parts()[0].Material->TextureOf("_MainTex"));
  EXPECT_EQ(models_.Get(Paths[1], error_), horse) << "Somebody shows it";
  EXPECT_NE(models_.Get(Paths[0], error_), nullptr) << "It is read again";
}

}  // namespace
}  // namespace world
