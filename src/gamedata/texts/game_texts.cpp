#include "gamedata/texts/game_texts.h"

#include <algorithm>
#include <string>

#include "gamedata/tables/text_table_reader.h"
#include "gamedata/texts/app_texts.h"

namespace gamedata {
namespace {

constexpr int KeyColumn = 1;
constexpr int FirstText = 2;

bool IsText(std::string_view field) {
  return !field.empty() && field != "0";
}

std::string_view TextWithFallback(const TextTableReader& row, TextLanguage language) {
  for (TextLanguage wanted : {language, TextLanguage::English, TextLanguage::Korean})
    if (const auto text = row.Field(static_cast<int>(wanted)); IsText(text)) return text;
  return {};
}

}  // namespace

TextPart ReadTextPart(TextTableReader& table, TextLanguage language) {
  TextPart part;
  while (table.Next()) {
    if (!table.InService() || table.Fields() <= FirstText) continue;
    const std::string_view english = table.Field(static_cast<int>(TextLanguage::English));
    for (int column = FirstText; column < std::min(table.Fields(), TextColumns); ++column) {
      const std::string_view text = table.Field(column);
      const bool isOwn = column == static_cast<int>(TextLanguage::English) || text != english;
      part.Translations[column] += isOwn && IsText(text);
    }
    if (const auto text = TextWithFallback(table, language); !text.empty())
      part.Texts.emplace_back(part.Memory.Keep(table.Field(KeyColumn)), part.Memory.Keep(text));
  }
  return part;
}

GameTexts::GameTexts(std::vector<TextPart> parts, std::size_t counted, TextLanguage language)
    : language_(language) {
  std::size_t count = 0;
  for (const TextPart& part : parts) count += part.Texts.size();
  texts_.reserve(count);
  for (std::size_t i = 0; i < parts.size(); ++i) {
    for (const auto& [key, text] : parts[i].Texts) texts_.insert_or_assign(key, text);
    for (int column = 0; column < TextColumns && i < counted; ++column)
      translations_[column] += parts[i].Translations[column];
    memory_.push_back(std::move(parts[i].Memory));
  }
  EachBuiltInText(language, [this](std::string_view key, std::string_view text) {
    texts_.try_emplace(key, text);
  });
  AddGuardAliases();
}

// The guard product asks for its texts under its newer name.
void GameTexts::AddGuardAliases() {
  constexpr std::string_view oldName = "OBPLUS_", newName = "OMBRELIS_";
  std::vector<std::pair<std::string, std::string_view>> aliases;
  for (const auto& [key, text] : texts_)
    if (key.starts_with(oldName))
      aliases.emplace_back(std::string(newName) + std::string(key.substr(oldName.size())), text);
  TextArena& keys = memory_.emplace_back();
  for (const auto& [key, text] : aliases)
    if (!texts_.contains(key)) texts_.emplace(keys.Keep(key), text);
}

}  // namespace gamedata
