/*
 * Reads text tables into parts and merges those parts into one table of texts for one language.
 * ReadTextPart picks a text for each row, keeps it in the part's own memory and counts the
 * translations of all languages on the way. The constructor of GameTexts then puts in the rows of
 * the parts in order, fills gaps with the built-in words and resolves the aliases last. Keys are
 * there only as hashes, and texts are views, so the memory of each part moves along into
 * GameTexts.
 */
#include "gamedata/texts/game_texts.h"

#include <algorithm>
#include <string>
#include <utility>

#include "gamedata/tables/text_table_reader.h"
#include "gamedata/texts/app_texts.h"

namespace gamedata {
namespace {

constexpr int KeyColumn = 1;
// The values of TextLanguage are used as column numbers of the table as they are.
constexpr int FirstText = 2;

bool IsText(std::string_view field) {
  // A field of "0" counts as having no text, just as an empty one does.
  return !field.empty() && field != "0";
}

std::string_view TextWithFallback(const TextTableReader& row, TextLanguage language) {
  // The wanted language first, then English, then Korean. The view found is into the reader's
  // current row, so the caller has to keep it before it reads on.
  for (TextLanguage wanted : {language, TextLanguage::English, TextLanguage::Korean})
    if (const auto text = row.Field(static_cast<int>(wanted)); IsText(text)) return text;
  return {};
}

// The guard product asks for its texts under its newer name.
void AddGuardAlias(std::string_view key, std::vector<TextPart::Alias>& aliases) {
  constexpr std::string_view oldName = "OBPLUS_", newName = "OMBRELIS_";
  if (!key.starts_with(oldName)) return;
  const std::string renamed = std::string(newName) + std::string(key.substr(oldName.size()));
  // Key is the hash of the new name, Of that of the old one, under which the text stands.
  aliases.push_back({NumberIndex::HashOf(std::string_view(renamed)), NumberIndex::HashOf(key)});
}

}  // namespace

TextPart ReadTextPart(TextTableReader& table, TextLanguage language) {
  TextPart part;
  while (table.Next()) {
    // A row needs at least three fields to have a text at all.
    if (!table.InService() || table.Fields() <= FirstText) continue;
    const std::string_view english = table.Field(static_cast<int>(TextLanguage::English));
    // Rows may be shorter than the known columns or longer. The lower bound of the two keeps both
    // the row and Translations within range.
    for (int column = FirstText; column < std::min(table.Fields(), TextColumns); ++column) {
      const std::string_view text = table.Field(column);
      // A column that repeats the English text isn't translated. With "Sword" in English and
      // German and another word in Turkish, the row counts for English and Turkish but not for
      // German.
      const bool isOwn = column == static_cast<int>(TextLanguage::English) || text != english;
      part.Translations[column] += isOwn && IsText(text);
    }
    // A row without a text in any of the three languages is left out, so that a built-in text can
    // still take its key.
    if (const auto text = TextWithFallback(table, language); !text.empty()) {
      const std::string_view key = table.Field(KeyColumn);
      // The row changes with the next call of Next, so Rows gets the view that Memory returns.
      // Memory must live as long as that view.
      part.Rows.push_back({NumberIndex::HashOf(key), part.Memory.Keep(text)});
      AddGuardAlias(key, part.Aliases);
    }
  }
  return part;
}

GameTexts::GameTexts(std::vector<TextPart> parts, std::size_t counted, TextLanguage language)
    : language_(language) {
  std::size_t count = 0;
  // Counts the rows of files only, and a key in several parts more than once. It's a guess at the
  // size: built-in words and aliases may go beyond it.
  for (const TextPart& part : parts) count += part.Rows.size();
  texts_.reserve(count);
  numbers_.Reserve(count);
  std::vector<TextPart::Alias> aliases;
  for (std::size_t i = 0; i < parts.size(); ++i) {
    // Taking the rows out of the part frees them as soon as they are put in, instead of holding
    // every part's rows until the end. Put replaces here, which is what lets later parts win.
    for (const TextPart::Row& row : std::exchange(parts[i].Rows, {})) Put(row, true);
    aliases.insert(aliases.end(), parts[i].Aliases.begin(), parts[i].Aliases.end());
    for (int column = 0; column < TextColumns && i < counted; ++column)
      translations_[column] += parts[i].Translations[column];
    // The texts just put in still point into this memory. It is kept as long as the table.
    memory_.push_back(std::move(parts[i].Memory));
  }
  EachBuiltInText(language, [&](std::string_view key, std::string_view text) {
    // Doesn't replace: a built-in text only fills a key that no file has.
    Put({NumberIndex::HashOf(key), text}, false);
    AddGuardAlias(key, aliases);
  });
  // After all texts, so that an alias gets the one that won. Find can't return null here, as each
  // alias was noted together with a row or a built-in text of its old key. A text that stands
  // under the new name itself stays.
  for (const TextPart::Alias& alias : aliases) Put({alias.Key, Find(alias.Of)->Text}, false);
}

// The index gives positions in texts_, and the callback confirms that the row there has this key.
// The pointer holds only until the next Put, which may move the rows.
const TextPart::Row* GameTexts::Find(std::uint64_t key) const {
  const auto found =
      numbers_.Find(key, [&](std::uint32_t number) { return texts_[number].Key == key; });
  return found ? &texts_[*found] : nullptr;
}

void GameTexts::Put(const TextPart::Row& row, bool replaces) {
  const auto found =
      numbers_.Find(row.Key, [&](std::uint32_t number) { return texts_[number].Key == row.Key; });
  if (found) {
    // Changes the row where it is, so its position in the index stays right.
    if (replaces) texts_[*found].Text = row.Text;
    return;
  }
  // The new row's number is the place it's about to take, so the push_back must follow directly.
  // Until then the callback can only answer for rows that were there before.
  numbers_.Add(row.Key, static_cast<std::uint32_t>(texts_.size()),
               [this](std::uint32_t number) { return texts_[number].Key; });
  texts_.push_back(row);
}

}  // namespace gamedata
