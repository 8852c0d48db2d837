// Which of the plug-in's export types the host offers.
#pragma once

#include <map>

#include "engine/export/exports.h"

namespace accessibility_plugin {

/// Knows the ribbon's entry for each type, and asks the ribbon anew each time: the entries follow the active document.
class ExportTypeEnableTable {
 public:
  static ExportTypeEnableTable& Instance();

  /// The state of this entry counts for the type from now on.
  void SetState(lumarch::ExportKind kind, QN_RibbonElement* entry) { entries_[kind] = entry; }
  /// False when both its entry and the host's other formats in the File menu are disabled.
  bool IsEnabled(lumarch::ExportKind kind) const;

 private:
  std::map<lumarch::ExportKind, QN_RibbonElement*> entries_;
};

}  // namespace accessibility_plugin
