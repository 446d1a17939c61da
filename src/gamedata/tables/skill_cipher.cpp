/*
 * Undoes the cipher of a skill table by XOR with a repeating table of bytes, unless a byte order
 * mark shows that the text is plain.
 */
#include "gamedata/tables/skill_cipher.h"

#include <stdexcept>

#include "gamedata/format_keys.h"

namespace gamedata {

bool DecipherSkillData(engine::Bytes& file, const FormatKeys& keys) {
  const std::string_view text = engine::AsText(file);
  if (text.starts_with("\xff\xfe") || text.starts_with("\xef\xbb\xbf")) return true;
  if (keys.SkillDataCipher.empty()) return false;
  const auto table = engine::FromHex(keys.SkillDataCipher);
  if (!table || table->size() != FormatKeys::SkillCipherSize)
    throw std::runtime_error("The cipher of the skill tables isn't 990 hexadecimal digits");
  // 990 digits make 495 bytes, so byte 495 of the file meets the table's first byte again.
  for (std::size_t i = 0; i < file.size(); ++i) file[i] ^= (*table)[i % table->size()];
  return true;
}

}  // namespace gamedata
