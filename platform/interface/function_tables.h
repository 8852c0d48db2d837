// The function tables that plug-ins publish for each other, and the loader that brings another plug-in in.
//
// A plug-in makes a table, sets its entries and publishes it. Others find it by name and version, and call an entry by
// its index and type, which a header of both says once as a `TableEntry`.
#pragma once

#include "platform/interface/host_operation.h"
#include "platform/interface/types.h"

/// A new table with empty entries, kept for as long as the editor runs; null on failure.
inline constexpr HostOperation<0, 0, QN_HFT*(int entryCount)> HFTManagerNewTable{{"HFTManagerNewTable"}};

/// Publishes the table. Only the answer 1 means that it was accepted; the name and version may be taken.
inline constexpr HostOperation<0, 1, int(const char* name, int version, QN_HFT* table)> HFTManagerRegisterTable{
    {"HFTManagerRegisterTable"}};

/// The table with that name and version; null while no plug-in publishes it.
inline constexpr HostOperation<0, 2, QN_HFT*(const char* name, int version)> HFTManagerFindTable{
    {"HFTManagerFindTable"}};

/// Sets one entry.
inline constexpr HostOperation<0, 3, void(QN_HFT* table, int index, void* procedure)> HFTManagerSetEntry{
    {"HFTManagerSetEntry"}};

/// The procedure at the index; null when there is none.
inline constexpr HostOperation<0, 4, void*(QN_HFT* table, int index)> HFTManagerGetEntry{{"HFTManagerGetEntry"}};

/// A procedure of such a table: its index and its type, said once for the plug-in that provides it and those that call
/// it.
template <typename Signature>
struct TableEntry {
  int index;
};

/// Finds a table of the named plug-in, in the same way as HFTManagerFindTable.
inline constexpr HostOperation<0, 5, QN_HFT*(const char* name, int version, const char16_t* pluginName)>
    HFTManagerFindTableFor{{"HFTManagerFindTableFor"}};

/// Loads another plug-in by its internal name, unless it is loaded. Nothing happens when it is not installed.
inline constexpr HostOperation<275, 0, void(const char16_t* pluginName)> PluginLoaderLoad{{"PluginLoaderLoad"}};
