/*
 * Turns a short text into character entries for looking at the screen without a server. The text
 * is cut at semicolons, each piece at its first colon and the rest at commas. A piece whose model
 * is no number is skipped and uses up no number.
 */
#include "login/characters/staged_characters.h"

#include "engine/platform/numbers.h"
#include "engine/platform/texts.h"

namespace login {
namespace {

constexpr std::string_view Weapons = "1907:3632;1920:3633;1911:3634;1925:3635;1913:3636";

}  // namespace

std::vector<net::CharacterEntry> StageCharacters(std::string_view text, bool withDeletion) {
  std::vector<net::CharacterEntry> characters;
  for (const std::string_view piece : engine::Split(text == "weapons" ? Weapons : text, ';')) {
    const std::size_t colon = piece.find(':');
    const auto model = engine::ParseInteger<std::uint32_t>(piece.substr(0, colon));
    if (!model) continue;
    net::CharacterEntry entry;
    // Counted from what is stored already. The first gets level 20 + 7 = 27, so 1620 HP and 1350
    // MP.
    const int number = static_cast<int>(characters.size()) + 1;
    entry.ModelId = *model;
    entry.Name = number == 1 ? "Maren" : "Tornvale" + std::to_string(number);
    entry.Level = static_cast<std::uint8_t>(20 + number * 7);
    entry.Hp = entry.Level * 60u;
    entry.Mp = entry.Level * 50u;
    // Without a colon the whole piece was the model, and nothing is worn.
    if (colon != std::string_view::npos)
      for (const std::string_view item : engine::Split(piece.substr(colon + 1), ','))
        if (const auto id = engine::ParseInteger<std::uint32_t>(item)) entry.Worn.push_back({*id});
    characters.push_back(std::move(entry));
  }
  if (withDeletion && !characters.empty()) {
    characters.back().Deleting = true;
    characters.back().MinutesToDeletion = 7400;
  }
  return characters;
}

}  // namespace login
