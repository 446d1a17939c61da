#pragma once

namespace net {

class OpcodeTable;

// The rows of each feature, beside its records.
void AddLoginRows(OpcodeTable& table);
void AddCharacterRows(OpcodeTable& table);
void AddSystemRows(OpcodeTable& table);
void AddMovementRows(OpcodeTable& table);
void AddEntityRows(OpcodeTable& table);
void AddChatRows(OpcodeTable& table);

inline constexpr void (*FeatureRows[])(OpcodeTable&) = {
    AddLoginRows, AddCharacterRows, AddSystemRows, AddMovementRows, AddEntityRows, AddChatRows,
};

}  // namespace net
