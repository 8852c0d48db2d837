// The accessibility plug-in as another plug-in sees it: a table that is found by its name, and nothing else.
//
//   test::Call(kGetRootKey, document, out.Address());
#pragma once

#include "platform/interface/extension_entries.h"

namespace test {

template <typename Signature, typename... Arguments>
auto Call(TableEntry<Signature> entry, Arguments... arguments) {
  QN_HFT* table = HFTManagerFindTable(lumarch_extension::kTableName, lumarch_extension::kTableVersion);
  return reinterpret_cast<Signature*>(HFTManagerGetEntry(table, entry.index))(arguments...);
}

}  // namespace test
