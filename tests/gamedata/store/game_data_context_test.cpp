/*
 * Runs `GameDataContext` against small archives written to a temporary folder, from the first load
 * through language changes, patches and failures to unloading. A test writes its files, asks the
 * store for work, and lets `Wait` call `Tick` until that work is through, since loads run beside
 * the frames and their results show up as the store ticks. The fixture's `places_` tells the store
 * where to look, and it can be changed between loads. Texture handles and row pointers kept across
 * a step show whether the data behind them was replaced.
 */
#include "gamedata/store/game_data_context.h"

#include <gmock/gmock.h>
#include <thread>

#include "engine/core/counters.h"
#include "engine/platform/files.h"
#include "engine/text/text_engine.h"
#include "gamedata/archives/game_archive.h"
#include "gamedata/store/reference_data.h"
#include "gamedata/tables/object_row.h"
#include "gamedata/texts/game_texts.h"
#include "gamedata/version_file.h"
#include "sample/files/archive_writer.h"
#include "sample/files/paint/canvas.h"
#include "sample/files/paint/lettering.h"
#include "sample/files/paint/picture_file.h"
#include "sample/files/table_writer.h"
#include "support/screen_test.h"
#include "support/temporary_folder.h"
#include "support/until.h"

namespace gamedata {
namespace {

using sample::ArchiveWriter;
using sample::TableWriter;
using testing::MatchesRegex;

constexpr const char* Sword = "icon/item/sword.ddj";

engine::Bytes Icon(sample::Colour colour) {
  sample::Canvas canvas(32, 32, 1);
  canvas.Fill(sample::Outline::Box(0, 0, 32, 32), colour);
  return sample::PictureFile(canvas);
}

void AddTable(ArchiveWriter& archive, const std::string& name, const TableWriter& table) {
  archive.Add(std::string(TextDataFolder) + name, table.Bytes());
}

class GameDataContextTest : public tests::ScreenTest {
 protected:
  GameDataContextTest() : tests::ScreenTest(64, 64) {}

  // The smallest game that loads, with some gaps on purpose: "gone.txt" is listed but not in the
  // archive, item 72 has no icon, and "broken.ddj" is no picture. None of these may stop a load.
  // Tests that need more add to the writer before they write it.
  ArchiveWriter Media() {
    ArchiveWriter media;
    AddTable(media, "characterdata.txt", TableWriter().Row({"characters_1.txt"}).Row({"gone.txt"}));
    AddTable(media, "characters_1.txt", TableWriter().Row({"1", 1907, "CHAR"}));
    AddTable(media, "itemdata.txt", TableWriter().Row({"items_1.txt"}));
    TableWriter items;
    items.Row().Set(0, {"1", 71, "SWORD"}).Set(ObjectColumn::Icon, "item\\sword.ddj");
    items.Row().Set(0, {"1", 72, "BARE"});
    AddTable(media, "items_1.txt", items);
    TableWriter texts;
    texts.Row().Set(0, {"1", "SN_SWORD"}).Set(2, "검").Set(8, "Sword");
    AddTable(media, "textdata_object.txt", texts);
    media.Add(Sword, Icon(sample::Rgb(0xff0000)));
    media.Add("icon/icon_default.ddj", Icon(sample::Rgb(0x00ff00)));
    media.Add("icon/broken.ddj", "no picture");
    media.Add(VersionFilePath, EncodeVersionFile(188, {}));
    return media;
  }
  void WriteGame() {
    Media().Write(game_ / "Media.pk2");
    ArchiveWriter().Write(game_ / "Data.pk2");
  }
  // Frames go on until the load is through.
  void Wait() {
    // The tick comes before the question, so work that was just asked for gets a frame before the
    // state is judged. There is no time limit: a load that never ends hangs the test.
    do {
      store_.Tick();
      std::this_thread::yield();
    } while (store_.State() == StoreState::Loading || store_.IsReloading());
  }

  tests::TemporaryFolder game_;
  engine::TextEngine texts_;
  GamePlaces places_{.Candidates = {game_ / "none", game_.Path()},
                     .Patch = game_ / "patch",
                     .Repair = game_ / "repair"};
  std::optional<std::uint32_t> archiveVersion_;
  // Stands last among the members, so it is destroyed first, while the places, the texts and the
  // version that its callbacks reach through `this` still exist. `Places` reads `places_` anew at
  // each call, which lets a test change them before the next load.
  GameDataContext store_{{.Places = [this] { return places_; },
                          .CheckLayers = [this](const auto&, const auto&,
                                                auto version) { archiveVersion_ = version; }},
                         texts_};
};

TEST_F(GameDataContextTest, LoadsBesideTheFramesAndSaysWhatItGot) {
  WriteGame();
  // Before the first load the store already answers: the data is empty, and texts come from the
  // client's own words.
  EXPECT_FALSE(store_.Data().ObjectById(71));
  EXPECT_EQ(store_.LookUpText("TVM_REGION"), "Region");
  store_.BeginLoad(TextLanguage::English);
  EXPECT_EQ(store_.State(), StoreState::Loading);
  // Unloading is refused while a load runs.
  EXPECT_FALSE(store_.Unload());
  Wait();

  EXPECT_EQ(store_.State(), StoreState::Ready);
  // `WriteGame` writes no Map.pk2, so the load succeeds without a world. The character list names
  // two files but one is there, which leaves 1 character.
  EXPECT_THAT(store_.Status(),
              MatchesRegex("Game data: 1 characters, 2 items, [0-9,]+ texts \\([0-9]+ ms\\)"
                           " \\+ Data.pk2 \\(no Map.pk2: world off\\)"));
  EXPECT_EQ(store_.Progress(), 1);
  EXPECT_EQ(store_.Generation(), 1u);
  EXPECT_EQ(archiveVersion_, 188u);
  EXPECT_EQ(store_.Data().ObjectByCodeName("SWORD")->Id, 71u);
  EXPECT_EQ(store_.LookUpText("SN_SWORD"), "Sword");
  EXPECT_EQ(store_.LookUpText("NO_KEY"), "NO_KEY");
  // An error text has the form "@key|fallback": the words after the bar count only when the key is
  // unknown. `LookUpText` has no such fallback and gives back the key itself.
  EXPECT_EQ(store_.LookUpError("@NO_KEY|English"), "English");
  EXPECT_EQ(store_.LookUpError("@SN_SWORD|English"), "Sword");
  EXPECT_TRUE(store_.DataArchive());
  EXPECT_FALSE(store_.Map());
}

TEST_F(GameDataContextTest, ChangesTheLanguageAndNothingElse) {
  WriteGame();
  store_.BeginLoad(TextLanguage::English);
  store_.ChangeLanguage(TextLanguage::Korean);  // comes after the load
  Wait();
  EXPECT_EQ(store_.LookUpText("SN_SWORD"), "검");
  // The row's address and the icon must outlive the change of language: only the texts are read
  // again. Turkish has no word for the sword here, so English steps in.
  const ObjectRow* sword = store_.Data().ObjectById(71);
  const auto icon = store_.Textures().ItemIcon(71);
  store_.ChangeLanguage(TextLanguage::Turkish);
  Wait();
  EXPECT_EQ(store_.LookUpText("SN_SWORD"), "Sword");
  EXPECT_EQ(store_.Data().ObjectById(71), sword);
  EXPECT_TRUE(icon);
}

TEST_F(GameDataContextTest, APatchThatComesWhileTextsAreReadIsReadAfterThem) {
  WriteGame();
  store_.BeginLoad(TextLanguage::English);
  Wait();
  store_.ChangeLanguage(TextLanguage::Korean);
  // The archive is replaced and the reload asked for before any tick has finished the Korean
  // texts. Both requests must take effect, so neither may push the other out.
  ArchiveWriter media = Media();
  media.Add("new", "file");
  media.Write(game_ / "Media.pk2");
  store_.ReloadAfterPatch(TextLanguage::Korean);
  Wait();
  EXPECT_TRUE(store_.Media()->Exists("new"));
  EXPECT_EQ(store_.LookUpText("SN_SWORD"), "검");
}

TEST_F(GameDataContextTest, TakesTextsFromAFolderThatHidesTheArchives) {
  WriteGame();
  TableWriter texts;
  texts.Row().Set(0, {"1", "SN_SWORD"}).Set(8, "Blade");
  std::filesystem::create_directories(game_ / "own");
  engine::WriteFile(game_ / "own/textdata_object.txt", texts.Bytes());
  // The same store loads twice with another override each time. A folder that doesn't exist is no
  // failure; the archive's text is used instead.
  for (const auto& [folder, text] : {std::pair("own", "Blade"), {"absent", "Sword"}}) {
    places_.TextOverride = game_ / folder;
    store_.BeginLoad(TextLanguage::English);
    Wait();
    EXPECT_EQ(store_.LookUpText("SN_SWORD"), text);
  }
}

TEST_F(GameDataContextTest, GivesTheGamesFontsElseItsOwn) {
  ArchiveWriter media = Media();
  media.Add(std::string(FontPaths[1]),
            engine::ReadFile(sample::SystemFont("liberation/LiberationSans-Bold.ttf")));
  media.Add(std::string(FontPaths[2]), "no font");
  media.Write(game_ / "Media.pk2");
  const auto builtIn = texts_.BuiltIn("Fonts/TornvaleGdi12");
  EXPECT_EQ(store_.Fonts().GameFont(1), builtIn);
  store_.BeginLoad(TextLanguage::English);
  Wait();
  EXPECT_EQ(store_.Fonts().GameFont(1)->Name(), "GameFont1");
  // Number 1 has a real font, 2 has bytes that are none, 0 has no file, and -1 is no place in the
  // list. Whatever the reason, the built-in font stands in, and the load goes on.
  for (int number : {-1, 0, 2, 3}) EXPECT_EQ(store_.Fonts().GameFont(number), builtIn) << number;
}

TEST_F(GameDataContextTest, DeciphersSkillsWithTheOperatorsKey) {
  TableWriter skills;
  skills.Row()
      .Set(0, {"1", 10})
      .Set(SkillColumn::CodeName, "SMASH")
      .Set(SkillColumn::SecondCode, "xxx");
  engine::Bytes enciphered = skills.Bytes(), key(FormatKeys::SkillCipherSize);
  for (std::size_t i = 0; i < key.size(); ++i) key[i] = std::byte(i * 7 + 1);
  // XOR with the repeated key enciphers the table, and the same step undoes it, so the loader
  // needs just the key, given as hex.
  for (std::size_t i = 0; i < enciphered.size(); ++i) enciphered[i] ^= key[i % key.size()];
  ArchiveWriter media = Media();
  AddTable(media, "skilldataenc.txt", TableWriter().Row({"plain.txt"}).Row({"enciphered.txt"}));
  media.Add(std::string(TextDataFolder) + "enciphered.txt", std::move(enciphered));
  TableWriter plain;
  plain.Row()
      .Set(0, {"1", 11})
      .Set(SkillColumn::CodeName, "GUARD")
      .Set(SkillColumn::SecondCode, "xxx");
  AddTable(media, "plain.txt", plain);
  media.Write(game_ / "Media.pk2");

  for (const bool hasKey : {true, false}) {
    FormatKeys keys;
    if (hasKey) keys.SkillDataCipher = engine::ToHex(key);
    LoadRequest request{.Places = places_, .Keys = keys};
    // `GameLoad` is run directly, without the store and its frames. Without a key the enciphered
    // skill is missing, but the load still succeeds and the plain file in the same list is read.
    const auto snapshot = GameLoad("GameAssets", request).Result();
    EXPECT_EQ(snapshot->Reference->SkillByCodeName("SMASH") != nullptr, hasKey);
    EXPECT_TRUE(snapshot->Reference->SkillByCodeName("GUARD"));
  }
}

TEST_F(GameDataContextTest, AReloadReplacesEverythingAtOnceWhileIconsAreAskedFor) {
  WriteGame();
  store_.BeginLoad(TextLanguage::English);
  Wait();
  const auto before = store_.Textures().ItemIcon(71);
  const auto held = store_.Snapshot();
  ASSERT_TRUE(before);
  // Paths are brought to one form before the lookup: a leading backslash, capitals and mixed
  // slashes lead to the same texture.
  EXPECT_EQ(store_.Textures().InterfaceTexture("\\ICON/item/Sword.ddj"), before);

  std::filesystem::create_directories(game_ / "patch/Media/icon/item");
  engine::WriteFile(game_ / "patch/Media" / Sword, Icon(sample::Rgb(0x0000ff)));
  const auto generation = store_.Generation();
  store_.ReloadAfterPatch(TextLanguage::English);
  // Between frames the old data must stay in full use: the state never falls back to `Loading`,
  // and icons can be asked for until the tick that swaps everything.
  while (store_.IsReloading()) {
    EXPECT_EQ(store_.State(), StoreState::Ready);
    EXPECT_TRUE(store_.Textures().ItemIcon(71));
    store_.Tick();
  }
  EXPECT_EQ(store_.Generation(), generation + 1);
  // The swap drops the old textures, so a handle taken before it turns empty and has to be fetched
  // again. A snapshot that is held keeps its own reference data alive.
  EXPECT_FALSE(before);
  EXPECT_TRUE(store_.Textures().ItemIcon(71));
  EXPECT_NE(store_.Textures().ItemIcon(71), before);
  EXPECT_EQ(held->Reference->ObjectById(71)->CodeName, "SWORD");  // old data live while held
}

TEST_F(GameDataContextTest, AFailedReloadKeepsTheOldData) {
  WriteGame();
  store_.BeginLoad(TextLanguage::English);
  Wait();
  const auto icon = store_.Textures().ItemIcon(71);
  engine::ReplaceFile(game_ / "Media.pk2", engine::AsBytes("cut"));
  store_.ReloadAfterPatch(TextLanguage::English);
  Wait();
  // A failed reload shows in the status alone. State, generation and handles stay as they were,
  // and the icon goes empty only with `Unload`.
  EXPECT_EQ(store_.State(), StoreState::Ready);
  EXPECT_EQ(store_.Generation(), 1u);
  EXPECT_EQ(store_.Status(), "Could not load game files: Media.pk2 is not a PK2 archive");
  EXPECT_TRUE(icon);
  EXPECT_TRUE(store_.Unload());
  EXPECT_EQ(store_.State(), StoreState::NotLoaded);
  EXPECT_FALSE(store_.Data().ObjectById(71));
  EXPECT_FALSE(icon);
}

TEST_F(GameDataContextTest, SaysWhyItCantLoad) {
  const std::string characters = std::string(TextDataFolder) + "characterdata.txt";
  // The cases share one folder and one store, so their order matters: each damage builds on the
  // files of the one before. The first needs an empty folder, and the last calls `WriteGame` so
  // that Map.pk2 is the one broken file. A failed load may be followed by another `BeginLoad`.
  const struct {
    const char* What;
    std::function<void()> Damage;
    StoreState State;
    std::string Status;
  } cases[] = {
      {"no game", [] {}, StoreState::MediaMissing,
       "Media.pk2 not found. Copy it to:\n" + (game_ / "none").string()},
      {"a wrong key",
       [&] {
         ArchiveWriter other({.ArchiveKey = "other"});
         other.Add("a", "b");
         other.Write(game_ / "Media.pk2");
       },
       StoreState::Failed,
       "Could not load game files: Media.pk2: PK2 block outside file at 8624929476170160229 "
       "(wrong key?)"},
      {"a missing list", [&] { ArchiveWriter().Write(game_ / "Media.pk2"); }, StoreState::Failed,
       "Could not load game files: Media.pk2: " + characters},
      {"a table that reaches beyond the file",
       [&] {
         ArchiveWriter media;
         // The entry claims 1 << 31 = 2147483648 bytes that the archive doesn't have, so the size
         // must be checked against the file before it is read.
         media.AddOdd(TextDataFolder, {.Name = "characterdata.txt", .Size = 1u << 31});
         media.Write(game_ / "Media.pk2");
       },
       StoreState::Failed,
       "Could not load game files: Media.pk2 ends before " + characters + " (2147483648 bytes)"},
      {"a damaged archive beside a sound one",
       [&] {
         WriteGame();
         engine::ReplaceFile(game_ / "Map.pk2", engine::AsBytes("cut"));
       },
       StoreState::Failed, "Could not load game files: Map.pk2 is not a PK2 archive"},
  };
  for (const auto& test : cases) {
    SCOPED_TRACE(test.What);
    test.Damage();
    store_.BeginLoad(TextLanguage::English);
    Wait();
    EXPECT_EQ(store_.State(), test.State);
    EXPECT_EQ(store_.Status(), test.Status);
    EXPECT_FALSE(store_.Data().ObjectById(71));
  }
}

TEST_F(GameDataContextTest, MayEndInTheMiddleOfALoad) {
  WriteGame();
  // Nothing ticks or waits here, so the destructor meets a load that may still be running and has
  // to end it without a hang or crash. `CheckLayers` is left out, as it may be.
  GameDataContext other({.Places = [this] { return places_; }}, texts_);
  other.BeginLoad(TextLanguage::English);
}

TEST_F(GameDataContextTest, PicturesThatFailAreMissingOnes) {
  GameTextures& textures = store_.Textures();
  EXPECT_TRUE(textures.InterfaceTexture("any"));  // a placeholder, until there's a game
  WriteGame();
  store_.BeginLoad(TextLanguage::English);
  Wait();
  EXPECT_FALSE(textures.InterfaceTexture("icon/absent.ddj"));
  EXPECT_FALSE(textures.InterfaceTexture("icon/broken.ddj"));
  // An item without an icon and an item that doesn't exist both get the default icon, whereas a
  // path that can't be read gives an empty handle.
  EXPECT_EQ(textures.ItemIcon(72), textures.InterfaceTexture("icon/icon_default.ddj"));
  EXPECT_EQ(textures.ItemIcon(99), textures.ItemIcon(72));

  // From here on a picture is decoded beside the caller, so the first requests may come back empty
  // and the loop asks again. The sword's picture wasn't asked for earlier in this test, so it
  // isn't there yet.
  textures.DecodeAside(true);
  while (!textures.InterfaceTexture(Sword)) std::this_thread::yield();
  EXPECT_EQ(textures.InterfaceTexture(Sword)->Width(), 32);
}

TEST_F(GameDataContextTest, APictureIsWaitedForUntilItIsRead) {
  WriteGame();
  store_.BeginLoad(TextLanguage::English);
  Wait();
  GameTextures& textures = store_.Textures();
  // The result is dropped on purpose: the counter has to return to 0 once the picture is read,
  // even if the caller never asks again.
  textures.InterfaceTextureWhenReady(Sword);
  const auto none = [] { return engine::Counters::Read("pictures waited for") == 0; };
  EXPECT_TRUE(tests::Until(none, [] {})) << "though nobody comes for it";
  EXPECT_TRUE(tests::Until([&] { return bool(textures.InterfaceTextureWhenReady(Sword)); }, [] {}));
}

}  // namespace
}  // namespace gamedata
