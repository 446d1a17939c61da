/*
 * Checks where a text comes from and what is done to it: the game's tables, the client's built-in
 * words, and the marks inside a text. `Part` reads one table for a language, and `GameTexts` joins
 * the parts, with later ones winning. Other tests walk through the built-in words to keep keys
 * unique and placeholders equal across languages. `ParseGameText` is checked last, by writing its
 * spans out as short strings.
 */
#include "gamedata/texts/game_texts.h"

#include <gmock/gmock.h>
#include <set>

#include "engine/platform/files.h"
#include "engine/platform/texts.h"
#include "gamedata/tables/text_table_reader.h"
#include "gamedata/texts/app_texts.h"
#include "gamedata/texts/game_text.h"
#include "gamedata/texts/word_files.h"
#include "sample/files/table_writer.h"
#include "support/temporary_folder.h"

namespace gamedata {
namespace {

using sample::TableWriter;

TextPart Part(const TableWriter& writer, TextLanguage language) {
  TextTableReader table(writer.Bytes());
  return ReadTextPart(table, language);
}

TEST(GameTextsTest, FallBackToEnglishThenKoreanAndLetLaterFilesWin) {
  constexpr int ko = 2, en = 8, tr = 12;
  // In these columns "0" or an empty field means that there is no translation. German stands in
  // column 15 of "NONE" and must not be used, as only English and Korean step in.
  TableWriter first, second;
  first.Row().Set(0, {"1", "OWN"}).Set(ko, "k").Set(en, "e").Set(tr, "t");
  first.Row().Set(0, {"1", "ENGLISH"}).Set(ko, "k").Set(en, "e").Set(tr, "0");
  first.Row().Set(0, {"1", "KOREAN"}).Set(ko, "k").Set(en, "0");
  first.Row().Set(0, {"1", "SAME"}).Set(en, "e").Set(tr, "e");
  first.Row().Set(0, {"1", "NONE"}).Set(ko, "").Set(en, "0").Set(15, "german");
  first.Row().Set(0, {"0", "OUT"}).Set(ko, "k");
  first.Row({"1", "SHORT"});
  first.Row().Set(0, {"1", "TVM_INST_DONE"}).Set(en, "the game's");
  first.Row().Set(0, {"1", "OBPLUS_A"}).Set(en, "a");
  first.Row().Set(0, {"1", "OBPLUS_B"}).Set(en, "b");
  first.Row().Set(0, {"1", "OMBRELIS_B"}).Set(en, "own b");
  second.Row().Set(0, {"1", "OWN"}).Set(ko, "later").Set(tr, "t");
  // A later row replaces the earlier one whole: the Turkish "t" of the rows before is gone, so the
  // Korean word is what remains.
  second.Row().Set(0, {"1", "OWN"}).Set(ko, "latest");
  std::vector<TextPart> parts;
  parts.push_back(Part(first, TextLanguage::Turkish));
  parts.push_back(Part(second, TextLanguage::Turkish));
  // The 1 limits the counting of translations to the first part, while texts are taken from both.
  const GameTexts texts(std::move(parts), 1, TextLanguage::Turkish);

  const std::pair<const char*, const char*> expected[] = {
      {"OWN", "latest"},
      {"ENGLISH", "e"},
      {"KOREAN", "k"},
      {"SAME", "e"},
      {"NONE", ""},
      {"OUT", ""},
      {"SHORT", ""},
      {"OMBRELIS_A", "a"},
      {"OMBRELIS_B", "own b"},
      {"TVM_INST_DONE", "the game's"},
      {"TVM_REGION", "Bölge"},  // the client's own
  };
  for (const auto& [key, text] : expected) EXPECT_EQ(texts.Text(key), text) << key;
  EXPECT_EQ(texts.Translations(tr), 1);  // neither "0", nor the English words, nor the last file
  // The Korean words of "OWN", "ENGLISH" and "KOREAN" count; the row out of service doesn't.
  EXPECT_EQ(texts.Translations(ko), 3);
  EXPECT_EQ(texts.Translations(99), 0);
}

TEST(GameTextsTest, TranslatorsSeeTheirWordsWithoutABuild) {
  const tests::TemporaryFolder folder;
  engine::MakeFolders(folder / "storage");
  engine::WriteFile(folder / "storage/english.txt", engine::AsBytes("TVM_NEW_WORD | A new word\n"));
  engine::WriteFile(folder / "storage/german.txt", engine::AsBytes("TVM_NEW_WORD | Ein neues\n"));
  // `BuiltInText` takes no store or folder, so the words read here are held outside this test.
  // They add to the built-in ones, as "TVM_REGION" shows. Thai has no file here and gets the
  // English word.
  ReadWords(folder.Path());
  EXPECT_EQ(BuiltInText("TVM_NEW_WORD", TextLanguage::German), "Ein neues");
  EXPECT_EQ(BuiltInText("TVM_NEW_WORD", TextLanguage::Thai), "A new word");
  EXPECT_EQ(BuiltInText("TVM_REGION", TextLanguage::Turkish), "Bölge");
}

TEST(GameTextsTest, TheClientsOwnWordsFallBackToEnglish) {
  EXPECT_EQ(BuiltInText("TVM_REGION", TextLanguage::English), "Region");
  // An unknown key gives an empty text here, and it's the store's `LookUpText` that shows the key
  // instead.
  EXPECT_EQ(BuiltInText("NO_SUCH_KEY", TextLanguage::English), "");
}

// Of two lines with one key the later one would win unseen.
TEST(GameTextsTest, EachOfTheClientsOwnWordsStandsOnceInALanguage) {
  std::set<std::pair<std::string_view, std::string_view>> seen;
  for (const WordFile& file : WordFiles)
    for (const std::string_view line : engine::SplitLines(file.Words)) {
      if (line.empty()) continue;
      const std::size_t bar = line.find(" | ");
      EXPECT_TRUE(bar != line.npos && bar > 0) << file.Language << ": " << line;
      // The language is part of the entry, so the same key may stand in other languages. The key
      // ends at the first " | ", and a later bar belongs to the text.
      EXPECT_TRUE(seen.emplace(file.Language, line.substr(0, bar)).second)
          << file.Language << ": " << line;
    }
}

// "%d {0 " of "Try %d, {0}".
std::string Placeholders(std::string_view text) {
  // Takes the two characters from each "%" or "{" on, in the order of the text. Order therefore
  // counts: a translation that puts {1} before {0} differs from its English text.
  std::string marks;
  for (std::size_t at = text.find_first_of("%{"); at != text.npos;
       at = text.find_first_of("%{", at + 1))
    marks += std::string(text.substr(at, 2)) + " ";
  return marks;
}

TEST(GameTextsTest, EveryLanguageTranslatesTheStartScreensAndKeepsTheirPlaceholders) {
  using enum TextLanguage;
  // English is left out because it's what the others are measured against. A word equal to the
  // English one is allowed but doesn't count as translated.
  for (auto language :
       {Korean, Chinese, Japanese, Vietnamese, Thai, Russian, Turkish, Spanish, Arabic, German}) {
    SCOPED_TRACE(static_cast<int>(language));
    int translated = 0;
    EachBuiltInText(language, [&](std::string_view key, std::string_view text) {
      const std::string_view english = BuiltInText(key, English);
      EXPECT_NE(english, "") << key;
      EXPECT_EQ(Placeholders(text), Placeholders(english)) << key;
      translated += text != english;
    });
    EXPECT_GT(translated, 70);
  }
}

// Plain text gets no span. An inner colour ends with its own mark and the outer one takes over
// again, unknown marks and a lone `</b>` vanish, and a mark left open reaches to the end of the
// text.
TEST(ParseGameTextTest, TurnsMarksIntoSpans) {
  const struct {
    const char* Text;
    const char* Plain;
    const char* Spans;  // the words, then b, s or the colour's red
  } cases[] = {
      {"plain", "plain", ""},
      {"one<br>two\\nthree", "one\ntwo\nthree", ""},
      {"a <b>bold</b> word", "a bold word", "[bold b]"},
      {"<sml2>small<br>print</sml2>", "small\nprint", "[small\nprint s]"},
      {"<color=FF0000>red<color=000000>black</color>red</color>x", "redblackredx",
       "[red 1][black 0][red 1]"},
      {"<color=FF0000><b>both</b></color>", "both", "[both b1]"},
      {"<color=nonsense>x</color>", "x", ""},
      {"<font size=3>odd</font></b>", "odd", ""},
      {"1 < 2 > 0 <", "1 < 2 > 0 <", ""},
      {"<b>open", "open", "[open b]"},
      {"", "", ""},
  };
  for (const auto& test : cases) {
    const ParsedText parsed = ParseGameText(test.Text);
    std::string spans;
    for (const engine::TextSpan& span : parsed.Spans) {
      // A span counts places in the parsed text, without the marks, and its end lies one past the
      // last character.
      spans += "[" + parsed.Text.substr(span.Begin, span.End - span.Begin) + " ";
      if (span.Bold) spans += "b";
      if (span.SizeFactor < 1) spans += "s";
      // Black has a red of 0, so `OwnColor` is needed to tell it from a span without a colour.
      if (span.OwnColor) spans += std::to_string(static_cast<int>(span.Color.r));
      spans += "]";
    }
    EXPECT_EQ(parsed.Text, test.Plain);
    EXPECT_EQ(spans, test.Spans) << test.Text;
  }
}

}  // namespace
}  // namespace gamedata
