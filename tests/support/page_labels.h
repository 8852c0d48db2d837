// The names of pages as a sibling plug-in knows them, over "PageLabels" in the document's catalog.
#pragma once

#include <type_traits>

#include "platform/interface/function_tables.h"

namespace test {

template <typename Signature>
void SetEntry(QN_HFT* table, TableEntry<Signature> entry, std::type_identity_t<Signature>* procedure) {
  HFTManagerSetEntry(table, entry.index, reinterpret_cast<void*>(procedure));
}

void SetPageLabelEntries(QN_HFT* table);

}  // namespace test
