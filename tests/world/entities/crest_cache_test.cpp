/*
 * Hands crest pictures to the registry's crest cache and judges the outcome by two pixels of a
 * drawn interface. The fixture spawns one character of guild 7 with a union, and its listener
 * records the kind of each request, so a test can compare what was asked for with what shows.
 * Storage on disk is checked by a second cache that shares the folder and by listing the files
 * there.
 */
#include "world/entities/crest_cache.h"

#include <gmock/gmock.h>

#include "game_tester.h"
#include "interface_pass.h"

namespace world {
namespace {

using net::CrestKind;
using testing::ElementsAre;
using tests::Pixel;

constexpr Pixel Red{255, 0, 0, 255}, Blue{0, 0, 255, 255}, Nothing{0, 0, 0, 255};

engine::Bytes Plain(Pixel color, int size = 8) {
  engine::Picture picture{.width = size, .height = size};
  for (int i = 0; i < size * size; ++i)
    for (const int value : color) picture.Rgba.push_back(static_cast<std::uint8_t>(value));
  return engine::EncodePng(picture);
}

class CrestCacheTest : public tests::GameTester {
 protected:
  CrestCacheTest() : GameTester(100, 40) {
    registry_.World = &ground_;
    net::SpawnRecord player = tests::Somebody(1, net::EntityKind::Character);
    player.GuildId = 7;
    player.GuildName = "Weavers";
    player.UnionName = "Loom";
    registry_.SpawnOrQueue(player);
    Listen(registry_.GetCrestStore());
  }
  void Listen(CrestCache& crests) {
    crests.Ask = [this](const net::AskCrest& ask) {
      asked_.push_back(ask.Kind);
      return true;
    };
    crests.Folder = [this] { return folder_ / "crests"; };
  }
  // What shows left of the name: the union's and the guild's.
  std::vector<Pixel> Shown(CrestCache& crests) {
    // Nothing is opaque black because of this clear: a spot without a crest keeps the background.
    screen_.Clear({0, 0, 0, 1});
    tests::DrawInterface({100, 40}, [&](auto& gui) { crests.DrawCrest(gui, 1, {60, 10, 30, 20}); });
    const auto picture = screen_.Read();
    // Both points lie left of the name's box, which begins at x = 60, and halfway down its height
    // of 10 to 30. The union's is the outer one, so expectations read union first, guild second.
    return {tests::PixelAt(picture, 25, 20), tests::PixelAt(picture, 47, 20)};
  }

  tests::MadeGround ground_;
  std::vector<CrestKind> asked_;
};

TEST_F(CrestCacheTest, EachIsAskedForOnceAndThereAtOnceTheNextTime) {
  CrestCache& crests = registry_.GetCrestStore();
  EXPECT_THAT(Shown(crests), ElementsAre(Nothing, Nothing));
  // The second draw comes while both requests are still unanswered and must not repeat them.
  EXPECT_THAT(Shown(crests), ElementsAre(Nothing, Nothing));
  EXPECT_THAT(asked_, ElementsAre(CrestKind::Guild, CrestKind::Union));
  crests.Receive({.GuildId = 7, .Kind = CrestKind::Guild, .Stamp = 3, .Picture = Plain(Red)});
  crests.Receive({.GuildId = 7, .Kind = CrestKind::Union, .Stamp = 4, .Picture = Plain(Blue)});
  EXPECT_THAT(Shown(crests), ElementsAre(Blue, Red));

  CrestCache later(registry_);
  Listen(later);
  asked_.clear();
  // Stamp 3 is the one the guild's picture was stored with, so its file is current. No stamp is
  // given for the union: its stored picture shows at once but is asked for again.
  later.Remember(1, {.GuildName = "Weavers", .GuildId = 7, .GuildStamp = 3, .UnionId = 7});
  EXPECT_THAT(Shown(later), ElementsAre(Blue, Red));
  EXPECT_THAT(asked_, ElementsAre(CrestKind::Union)) << "the guild's is the newest one";
  later.Receive({.GuildId = 7, .Kind = CrestKind::Union, .Stamp = 5});
  EXPECT_THAT(Shown(later), ElementsAre(Nothing, Red)) << "the union has given its crest up";
}

TEST_F(CrestCacheTest, BrokenAndHugePicturesShowNothing) {
  CrestCache& crests = registry_.GetCrestStore();
  engine::Bytes cut = Plain(Red);
  // Half of a PNG can't be decoded, while the next picture is whole but 400 pixels wide and high.
  cut.resize(cut.size() / 2);
  crests.Receive({.GuildId = 7, .Kind = CrestKind::Guild, .Picture = cut});
  crests.Receive({.GuildId = 7, .Kind = CrestKind::Union, .Picture = Plain(Red, 400)});
  EXPECT_THAT(Shown(crests), ElementsAre(Nothing, Nothing));
}

TEST_F(CrestCacheTest, ThoseOfStrangersAreNotKeptAndOldFilesGo) {
  CrestCache& crests = registry_.GetCrestStore();
  const engine::Path folder = folder_ / "crests";
  // Nobody in view belongs to guild 8, so not even the folder is made.
  crests.Receive({.GuildId = 8, .Kind = CrestKind::Guild, .Stamp = 1, .Picture = Plain(Red)});
  EXPECT_FALSE(std::filesystem::exists(folder));
  engine::MakeFolders(folder);
  // These 600 files are over the limit, so storing one more has to trigger the clearing, which
  // must spare the newcomer.
  for (int guild = 100; guild < 700; ++guild)
    engine::WriteFile(folder / (std::to_string(guild) + "-1.crest"), {});
  crests.Receive({.GuildId = 7, .Kind = CrestKind::Guild, .Stamp = 1, .Picture = Plain(Red)});
  const std::vector<engine::Path> files = engine::ListFiles(folder, "*.crest");
  EXPECT_LE(files.size(), 400u);
  EXPECT_THAT(files, testing::Contains(folder / "7-1.crest"));
}

TEST_F(CrestCacheTest, OnlyWhoIsInViewCarriesOne) {
  CrestCache& crests = registry_.GetCrestStore();
  registry_.DespawnEntity(1, true);
  const CrestCache::Carrier gone{1, {.GuildName = "Weavers", .GuildId = 7}};
  crests.ApplyCrestList({&gone, 1}, nullptr);
  Shown(crests);
  EXPECT_TRUE(asked_.empty());
  registry_.SetOwnUniqueId(1);
  // The second argument carries the player's own crests. It names no union, hence the single
  // request.
  crests.ApplyCrestList({}, &gone.Crests);
  Shown(crests);
  EXPECT_THAT(asked_, ElementsAre(CrestKind::Guild));
}

}  // namespace
}  // namespace world
