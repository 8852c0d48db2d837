// Function tables that plug-ins publish for each other, and the loader that brings a sibling in.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new empty function table with that many entries, kept for the life of the process; 0 on failure.
inline constexpr HostOperation<0, 0, QN_HFT*(int entryCount)> HFTManagerNewTable{{"HFTManagerNewTable"}};

/// Publishes the table under name and version; exactly 1 means accepted, any other answer a refusal (the plug-in
/// then sets no entry).
inline constexpr HostOperation<0, 1, int(const char* name, int version, QN_HFT* table)> HFTManagerRegisterTable{
    {"HFTManagerRegisterTable"}};

/// The table that a sibling plug-in published under that name and version, borrowed; 0 while the sibling is
/// absent.
inline constexpr HostOperation<0, 2, QN_HFT*(const char* name, int version)> HFTManagerFindTable{
    {"HFTManagerFindTable"}};

/// Sets one entry; entries never set stay 0.
inline constexpr HostOperation<0, 3, void(QN_HFT* table, int index, void* procedure)> HFTManagerSetEntry{
    {"HFTManagerSetEntry"}};

/// The function at that index, borrowed; 0 when empty or out of range.
inline constexpr HostOperation<0, 4, void*(QN_HFT* table, int index)> HFTManagerGetEntry{{"HFTManagerGetEntry"}};

/// A procedure of such a table: its index and its type, said once for the plug-in that provides it and those that call
/// it.
template <typename Signature>
struct TableEntry {
  int index;
};

/// As HFTManagerFindTable, naming the plug-in that provides the table.
inline constexpr HostOperation<0, 5, QN_HFT*(const char* name, int version, const char16_t* pluginName)>
    HFTManagerFindTableFor{{"HFTManagerFindTableFor"}};

/// Loads a sibling plug-in by its internal name; nothing when it is absent.
inline constexpr HostOperation<275, 0, void(const char16_t* pluginName)> PluginLoaderLoad{{"PluginLoaderLoad"}};

/// Non-zero when it is loaded.
inline constexpr HostOperation<275, 1, int(const char16_t* pluginName)> PluginLoaderIsLoaded{{"PluginLoaderIsLoaded"}};
