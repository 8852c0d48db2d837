#include "extension/extensions.h"

#include "engine/check/document_fixes.h"
#include "extension/command_line_check.h"
#include "platform/interface/function_tables.h"

namespace accessibility_plugin {

void SetExtensionEntries(QN_HFT* table) {
  constexpr int kApplyFix = 33;
  constexpr int kCommandLineCheck = 38;
  HFTManagerSetEntry(table, kApplyFix, reinterpret_cast<void*>(lumarch::ApplyFix));
  HFTManagerSetEntry(table, kCommandLineCheck, reinterpret_cast<void*>(RunCommandLineCheck));
}

}  // namespace accessibility_plugin
