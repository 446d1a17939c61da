/*
 * Ties the font chain, letter sheets, text setter and layout cache together behind `TextEngine`.
 */
#pragma once

#include <memory>
#include <vector>

#include "engine/text/font.h"
#include "engine/text/font_chain.h"
#include "engine/text/layout_cache.h"
#include "engine/text/letter_sheets.h"
#include "engine/text/text_engine.h"
#include "engine/text/text_setter.h"

namespace engine {

// What a `TextEngine` owns; only its own sources include this.
struct TextEngine::Internals {
  Font& FontOf(TextEngine& engine, const TextStyle& style);
  LayoutCache::Entry& Find(TextEngine& engine, const TextStyle& style, LayoutCache::Query query);
  void Set(const Font& font, LayoutCache::Entry& entry, bool rims, TextLayout& layout);

  std::vector<std::unique_ptr<Font>> BuiltIn;
  Handle<Font> DefaultFont;
  FontChain Chain;
  LetterSheets Sheets;
  // Keeps references to `Chain` and `Sheets`, which therefore must be declared above it: members
  // are built in this order and destroyed in reverse.
  TextSetter Setter{Chain, Sheets};
  LayoutCache Layouts;
};

}  // namespace engine
