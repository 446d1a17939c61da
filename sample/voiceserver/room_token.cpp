/*
 * Turns a room token into one word, made of the hex of its record text, a dot and the hex of an
 * HMAC-SHA256 over that text, and reads such a word back only when the seal matches under the same
 * key.
 */
#include "voiceserver/room_token.h"

#include <openssl/crypto.h>

#include "engine/platform/digests.h"
#include "engine/platform/json_record.h"

namespace sample {

std::string SignToken(const RoomToken& token, engine::ByteView key) {
  const std::string text = engine::RecordText(token);
  return engine::ToHex(engine::AsBytes(text)) + "." +
         engine::ToHex(engine::HmacSha256(key, engine::AsBytes(text)));
}

std::optional<RoomToken> ReadToken(std::string_view text, engine::ByteView key) {
  const auto dot = text.find('.');
  if (dot == text.npos) return std::nullopt;
  const auto said = engine::FromHex(text.substr(0, dot)),
             seal = engine::FromHex(text.substr(dot + 1));
  if (!said || !seal) return std::nullopt;
  const auto right = engine::HmacSha256(key, *said);
  // The sizes are compared first, because the compare reads right.size() bytes from both sides.
  if (seal->size() != right.size() || CRYPTO_memcmp(seal->data(), right.data(), right.size()) != 0)
    return std::nullopt;
  return engine::ReadRecord<RoomToken>(engine::AsText(*said));
}

}  // namespace sample
