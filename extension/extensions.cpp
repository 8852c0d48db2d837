#include "extension/extensions.h"

#include "extension/command_line_check.h"
#include "platform/interface/function_tables.h"

namespace accessibility_plugin {

void SetExtensionEntries(QN_HFT* table) {
  constexpr int kCommandLineCheck = 38;
  HFTManagerSetEntry(table, kCommandLineCheck, reinterpret_cast<void*>(RunCommandLineCheck));
}

}  // namespace accessibility_plugin
