#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/platform/bytes.h"

namespace gamedata {

struct FormatKeys;

// The game's version, which the client tells the server. It lies in Media at `VersionFilePath`.
// None for a file that holds no version.
std::optional<std::uint32_t> DecodeVersionFile(engine::ByteView file, const FormatKeys& keys);
engine::Bytes EncodeVersionFile(std::uint32_t version, const FormatKeys& keys);

// That of the launch switch, else that of the file, else the one this client was made for.
std::uint32_t ClientVersion(std::string_view switchText, const std::optional<engine::Bytes>& file,
                            const FormatKeys& keys);

}  // namespace gamedata
