// Which of the plug-in's export types the host offers.
#pragma once

#include <map>

#include "engine/export/exports.h"

namespace accessibility_plugin {

/// Keeps the ribbon's entry for each type, and asks it each time: its state follows the active document.
class ExportTypeEnableTable {
 public:
  static ExportTypeEnableTable& Instance();

  /// Makes this the entry whose state counts for the type.
  void SetState(lumarch::ExportKind kind, QN_RibbonElement* entry) { entries_[kind] = entry; }
  /// False when both the type's entry and the host's other formats in the File menu are disabled.
  bool IsEnabled(lumarch::ExportKind kind) const;

 private:
  std::map<lumarch::ExportKind, QN_RibbonElement*> entries_;
};

}  // namespace accessibility_plugin
