/*
 * Gathers the functions that fill the opcode table, one for each feature, into a single constant
 * array, so that whoever builds the table can walk the array instead of naming the features. Each
 * function gets the table by reference and adds its rows to it. A new feature needs both a
 * declaration and an entry in the array: with the declaration alone everything still compiles, but
 * a walk over the array leaves its opcodes out.
 */
#pragma once

namespace net {

// The name is enough here because the table is passed by reference; including this header doesn't
// pull in the table's own.
class OpcodeTable;

// The rows of each feature, beside its records.
void AddFortressRows(OpcodeTable& table);
void AddPetRows(OpcodeTable& table);
void AddLoginRows(OpcodeTable& table);
void AddCharacterRows(OpcodeTable& table);
void AddWorldRows(OpcodeTable& table);
void AddMovementRows(OpcodeTable& table);
void AddEntityRows(OpcodeTable& table);
void AddChatRows(OpcodeTable& table);
void AddMessageRows(OpcodeTable& table);
void AddPartyRows(OpcodeTable& table);
void AddPartyMatchRows(OpcodeTable& table);
void AddServerQuestionRows(OpcodeTable& table);
void AddInvitationRows(OpcodeTable& table);
void AddFriendRows(OpcodeTable& table);
void AddAcademyRows(OpcodeTable& table);
void AddDownloadRows(OpcodeTable& table);
void AddGameEventRows(OpcodeTable& table);
void AddGuardRows(OpcodeTable& table);
void AddGrowthRows(OpcodeTable& table);
void AddGuildRows(OpcodeTable& table);
void AddGuildRelationRows(OpcodeTable& table);
void AddItemRows(OpcodeTable& table);
void AddActionRows(OpcodeTable& table);
void AddSelectionRows(OpcodeTable& table);
void AddBuffRows(OpcodeTable& table);
void AddExchangeRows(OpcodeTable& table);
void AddStallRows(OpcodeTable& table);
void AddStallNetworkRows(OpcodeTable& table);
void AddMarketRows(OpcodeTable& table);
void AddMallRows(OpcodeTable& table);
void AddMerchantRows(OpcodeTable& table);
void AddPetOrderRows(OpcodeTable& table);
void AddProgressRows(OpcodeTable& table);
void AddOutwardChangeRows(OpcodeTable& table);
void AddCapeRows(OpcodeTable& table);

// Being inline, it is one array for all source files that include it. Its length follows from the
// list, so a range loop needs no count.
inline constexpr void (*FeatureRows[])(OpcodeTable&) = {
    AddFortressRows,     AddPetRows,        AddLoginRows,          AddCharacterRows,
    AddWorldRows,        AddMovementRows,   AddEntityRows,         AddChatRows,
    AddDownloadRows,     AddGuardRows,      AddGameEventRows,      AddGuildRows,
    AddGrowthRows,       AddItemRows,       AddMessageRows,        AddInvitationRows,
    AddPartyRows,        AddFriendRows,     AddAcademyRows,        AddActionRows,
    AddSelectionRows,    AddBuffRows,       AddExchangeRows,       AddMallRows,
    AddPetOrderRows,     AddProgressRows,   AddMerchantRows,       AddOutwardChangeRows,
    AddCapeRows,         AddPartyMatchRows, AddServerQuestionRows, AddStallRows,
    AddStallNetworkRows, AddMarketRows,     AddGuildRelationRows,
};

}  // namespace net
