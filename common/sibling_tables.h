// Function tables of the host's other plug-ins. Each of those may be absent; what needs it is then skipped.
#pragma once

#include "platform/interface/function_tables.h"

namespace accessibility_plugin {

/// The tables as they were found last; null while the plug-in is absent.
struct SiblingTables {
  QN_HFT* sabrin = nullptr;   // bookmarks
  QN_HFT* morvel = nullptr;   // document processing
  QN_HFT* gannix = nullptr;   // text recognition
  QN_HFT* ruskel = nullptr;   // optimisation
  QN_HFT* tambrel = nullptr;  // page organising
};
extern SiblingTables siblingTables;

void FindSiblingTables();

// Load the plug-in when its table is not known yet, and answer whether it is known now.
bool EnsureMorvelTable();
bool EnsureGannixTable();
bool EnsureRuskelTable();
bool EnsureTambrelTable();

/// The procedure of one entry; null when the table or the entry is absent.
template <typename Signature>
Signature* FindSiblingEntry(QN_HFT* table, TableEntry<Signature> entry) {
  return table ? reinterpret_cast<Signature*>(HFTManagerGetEntry(table, entry.index)) : nullptr;
}

}  // namespace accessibility_plugin
